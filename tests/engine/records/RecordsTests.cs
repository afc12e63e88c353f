/*
 * Checks that Records writes, reads and copies objects without loss, in the binary and the JSON
 * format. Most tests write one of the nested classes, read it back and compare; others feed in
 * hand-written JSON or damaged bytes and expect a precise failure. The nested types at the end are
 * the test data: Everything holds the field kinds, Pet and its subclasses the polymorphic values,
 * OldForm and NewForm two versions of one record, and Node, Link and Links the shared references.
 */
using System.Globalization;
using System.Numerics;
using System.Text;

namespace Tests;

public class RecordsTests
{
    /// <summary>
    /// Supplies the format argument of the theories below, so each of them runs once per format.
    /// </summary>
    public static TheoryData<DataFormat> Formats => [DataFormat.Binary, DataFormat.JSON];

    [Theory, MemberData(nameof(Formats))]
    public void Every_kind_of_field_comes_back_exactly(DataFormat format)
    {
        // The values sit at the edges where a format tends to lose something: 0.1 + 0.2 needs 17
        // digits, Moment has one extra tick of 100 nanoseconds, Text holds quotes, a backslash, a
        // line break and non-ASCII letters, and Counts has an empty key. Names is deliberately
        // unsorted, so a changed order shows.
        var record = new Everything
        {
            Small = -7,
            Large = long.MaxValue,
            Least = long.MinValue,
            Exact = 0.1 + 0.2,
            Endless = double.PositiveInfinity,
            NoNumber = double.NaN,
            Share = 1f / 3,
            Money = 12.50m,
            Flag = true,
            Text = "\"Größe\" \\ \n 灯",
            Empty = "",
            None = null,
            Mood = Mood.Bright | Mood.Loud,
            Names = ["b", "a"],
            NoNames = null,
            Seen = ["x", "y"],
            Counts = new() { ["a b"] = 1, [""] = -1 },
            Maybe = 3,
            Never = null,
            Earliest = DateTime.MinValue,
            Latest = DateTime.MaxValue,
            Moment = new DateTime(2026, 3, 29, 2, 30, 0, DateTimeKind.Utc).AddTicks(1),
            Pause = TimeSpan.FromMilliseconds(1500),
            Place = new Vector2(1.5f, -2),
            Tint = Color.Parse("#10203040"),
            Price = new Price("soft", 1e300),
            Prices = [new Price("a", 1), new Price("b", 2)],
            Pet = new Dog("Rex", 4),
            Pets = [new Cat("Tom"), null, new Dog("Rex", 3)],
        };

        var copy = Records.Read<Everything>(Records.Write(record, format), format)!;

        AssertSame(record, copy);
    }

    [Fact]
    public void A_copy_is_equal_and_shares_nothing_that_can_change()
    {
        // Fields that are not set here stay null or zero, so the copy is also checked on absent
        // collections.
        var original = new Everything { Names = ["a"], Pets = [new Dog("Rex", 4)], Counts = new() { ["a"] = 1 }, Pet = new Cat("Tom") };
        var copy = Records.Copy(original);

        AssertSame(original, copy);
        Assert.NotSame(original.Names, copy.Names);
        Assert.NotSame(original.Counts, copy.Counts);
        // A new list is not enough: the pets inside it must be new objects too, or a change to one
        // would show in both trees.
        Assert.NotSame(original.Pets![0], copy.Pets![0]);
    }

    [Fact]
    public void References_inside_a_copied_tree_point_into_the_copy_and_others_stay()
    {
        // Node implements IShared, and a copy keeps such references instead of cloning their
        // targets, unless the map names a replacement.
        Node inside = new(), insideCopy = new(), outside = new();
        var links = new Links { Near = inside, Far = outside, All = [inside, outside], Wrapped = new Link { Target = inside } };

        // The map goes from original to copy and compares by reference, so only the very object
        // inside is replaced. It has no entry for outside, which therefore stays the same object
        // in Far and in All.
        var copy = Records.Copy(links, new Dictionary<object, object>(ReferenceEqualityComparer.Instance) { [inside] = insideCopy });

        Assert.Same(insideCopy, copy.Near);
        Assert.Same(outside, copy.Far);
        Assert.Equal([insideCopy, outside], copy.All);
        // The replacement has to reach into the struct as well, not just into fields and arrays of
        // Links itself.
        Assert.Same(insideCopy, copy.Wrapped.Target);
        Assert.Null(copy.NotStored);
    }

    [Fact]
    public void Json_is_what_a_designer_would_write()
    {
        // Written as Pet, the value needs "$type" to tell which subclass it is. The field of the
        // base class comes before that of Dog.
        var json = Encoding.UTF8.GetString(Records.Write<Pet>(new Dog("Rex", 4), DataFormat.JSON));
        Assert.Equal("""{"$type":"Dog","name":"Rex","legs":4}""", json);
    }

    [Theory, MemberData(nameof(Formats))]
    public void A_newer_version_reads_what_an_older_one_wrote(DataFormat format)
    {
        // Gone and Also have no counterpart in NewForm and must be skipped, including the nested
        // Dog. Amount was written as an int and is read into a double, 5 becoming 5.0.
        var bytes = Records.Write(new OldForm { Gone = ["x"], Amount = 5, Also = new Dog("Rex", 4) }, format);
        var read = Records.Read<NewForm>(bytes, format)!;
        Assert.Equal(5.0, read.Amount);
        // A field missing from the data keeps the value its initializer gave it, so Added is not
        // reset to null.
        Assert.Equal("as made", read.Added);
    }

    /// <summary>
    /// A null error means that the text must be accepted: field order is free, comments and
    /// trailing commas are allowed, and 4.0 counts as a whole number while 3.5 does not. "$type"
    /// has to come first, and a type that is registered but is no Pet is refused like an unknown
    /// one. 99999999999 exceeds the Int32 limit of 2147483647.
    /// </summary>
    [Theory]
    [InlineData("""{"$type":"Dog","legs":3,"name":"Rex"}""", null)]
    [InlineData("""{ "$type": "Dog", /* runs */ "legs": 4.0, }""", null)]
    [InlineData("""{"$type":"Dog","leg":3}""", "Line 1: Dog has no field \"leg\".")]
    [InlineData("{\"$type\":\"Dog\",\n\"legs\":3.5}", "Line 2: 3.5 is not a whole number.")]
    [InlineData("{\"$type\":\"Dog\",\n\n\"legs\":\"3\"}", "Line 3: expected a whole number, found text.")]
    [InlineData("""{"legs":3,"$type":"Dog"}""", "Line 1: a Pet must tell its \"$type\".")]
    [InlineData("""{"$type":"System.IO.FileInfo"}""", "Line 1: \"System.IO.FileInfo\" is no registered Pet.")]
    [InlineData("""{"$type":"Everything"}""", "Line 1: \"Everything\" is no registered Pet.")]
    [InlineData("""{"$type":"Dog","legs":99999999999}""", "Line 1: 99999999999 does not fit into Int32.")]
    public void Content_is_read_strictly_and_errors_tell_the_line(string json, string? error)
    {
        // Strict reading turns an unknown field into an error; the test of versions above reads
        // without it and has such fields skipped.
        var thrown = Record.Exception(() => Records.Read<Pet>(Encoding.UTF8.GetBytes(json), DataFormat.JSON, strict: true));
        Assert.Equal(error, thrown?.Message);
    }

    [Theory, MemberData(nameof(Formats))]
    public void A_record_of_a_class_that_is_gone_does_not_take_the_others_with_it(DataFormat format)
    {
        // Stranger is no Pet, so the entry "a" cannot be read as one and becomes null. The reader
        // must still step over its whole content, nested Dog included, to find "b" at the right
        // place.
        var bytes = Records.Write<object>(new Dictionary<string, object> { ["a"] = new Stranger { Owner = new Dog("Rex", 4) }, ["b"] = new Cat("Tom") }, format);
        var read = Records.Read<Dictionary<string, Pet?>>(bytes, format)!;
        Assert.Null(read["a"]);
        Assert.Equal("Tom", read["b"]!.Name);
    }

    [Theory, MemberData(nameof(Formats))]
    public void Loose_values_keep_their_own_types(DataFormat format)
    {
        // Neighbouring entries differ only by type, such as 1 and 1L or the text "1", so a format
        // that stored just the number would mix them up.
        var table = new Dictionary<string, object?>
        {
            ["int"] = 1,
            ["long"] = 1L,
            ["float"] = 0.1f,
            ["double"] = double.NegativeInfinity,
            ["decimal"] = 1.10m,
            ["enum"] = Mood.Loud,
            ["flag"] = false,
            ["text"] = "1",
            ["none"] = null,
            ["list"] = new List<object?> { 1, "a" },
            ["table"] = new Dictionary<string, object?> { ["x"] = 2L },
            ["pet"] = new Cat("Tom"),
        };
        var read = Records.Read<Dictionary<string, object?>>(Records.Write(table, format), format)!;
        Assert.Equivalent(table, read, strict: true);
        // Equivalence compares content, so the runtime types are compared separately; the null
        // entry gives null on both sides.
        Assert.All(table, entry => Assert.Equal(entry.Value?.GetType(), read[entry.Key]?.GetType()));
    }

    [Fact]
    public void No_damage_to_a_binary_file_goes_unnoticed()
    {
        var whole = Records.Write(new Everything { Text = "text", Pets = [new Cat("Tom")] }, DataFormat.Binary);
        // Each round makes two kinds of damage at position i: one flipped bit in that byte, and a
        // file cut off just before it. The cut lengths run from 0 to one byte short of the whole,
        // so the empty file is covered too.
        for (var i = 0; i < whole.Length; i++)
        {
            var flipped = (byte[])whole.Clone();
            flipped[i] ^= 0x10;
            Assert.Throws<RecordException>(() => Records.Read<Everything>(flipped, DataFormat.Binary));
            Assert.Throws<RecordException>(() => Records.Read<Everything>(whole.AsMemory(0, i), DataFormat.Binary));
        }
    }

    [Fact]
    public void A_record_that_holds_itself_is_refused()
    {
        var loop = new Loop();
        // The cycle must end in a RecordException; following it without a check would recurse
        // until the stack overflows, which a test cannot catch.
        loop.Next = loop;
        Assert.Throws<RecordException>(() => Records.Write(loop, DataFormat.Binary));
        // Nesting the same class is fine as long as the chain ends, so the check must go by object
        // and not by type.
        Assert.NotEmpty(Records.Write(new Loop { Next = new Loop() }, DataFormat.JSON));
    }

    [Fact]
    public void The_device_language_changes_nothing()
    {
        // The culture belongs to the thread and would leak into later tests, hence the finally
        // block.
        var before = CultureInfo.CurrentCulture;
        try
        {
            // German writes 1.5 as "1,5" and orders dates differently, so writing here and reading
            // under en-US fails if either side follows the culture.
            CultureInfo.CurrentCulture = new CultureInfo("de-DE");
            var bytes = Records.Write(new Everything { Exact = 1.5, Money = 2.5m, Moment = new DateTime(2026, 2, 1) }, DataFormat.JSON);
            CultureInfo.CurrentCulture = new CultureInfo("en-US");
            var read = Records.Read<Everything>(bytes, DataFormat.JSON)!;
            Assert.Equal((1.5, 2.5m, new DateTime(2026, 2, 1)), (read.Exact, read.Money, read.Moment));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void Every_registered_record_has_a_name_of_its_own_and_can_be_read()
    {
        Assert.All(RecordRegistry.All(), type =>
        {
            // Looking up a type's name must lead back to that type; two types sharing a name would
            // break this for at least one of them.
            Assert.Same(type, RecordRegistry.Find(RecordRegistry.NameOf(type)!));
            // Abstract classes, enums and open generics are left out, and the remaining types go
            // through CheckClass.
            if (type is { IsAbstract: false, IsEnum: false, ContainsGenericParameters: false }) Records.CheckClass(type);
        });
    }

    private static void AssertSame(Everything expected, Everything actual)
    {
        // GetFields returns public fields only, so a field added to Everything has to be public to
        // be compared here.
        foreach (var field in typeof(Everything).GetFields())
            Assert.Equivalent(field.GetValue(expected), field.GetValue(actual), strict: true);
        // DateTime equality looks at the ticks and ignores Kind, so a lost Utc mark would
        // otherwise pass.
        Assert.Equal(expected.Moment.Kind, actual.Moment.Kind);
        Assert.Equal(expected.NoNames == null, actual.NoNames == null);
    }

    /// <summary>
    /// The values are single bits, so Bright | Loud is 3, a combination without a name of its own
    /// that must survive as well.
    /// </summary>
    [Flags]
    [Record]
    public enum Mood { Calm = 0, Bright = 1, Loud = 2 }

    [Record]
    public class Everything
    {
        [Stored] public int Small;
        [Stored] public long Large, Least;
        [Stored] public double Exact, Endless, NoNumber;
        [Stored] public float Share;
        [Stored] public decimal Money;
        [Stored] public bool Flag;
        [Stored] public string? Text, Empty, None;
        [Stored] public Mood Mood;
        [Stored] public string[]? Names, NoNames;
        [Stored] public HashSet<string>? Seen;
        [Stored] public Dictionary<string, int>? Counts;
        [Stored] public int? Maybe, Never;
        [Stored] public DateTime Earliest, Latest, Moment;
        [Stored] public TimeSpan Pause;
        [Stored] public Vector2 Place;
        [Stored] public Color Tint;
        [Stored] public Price Price;
        [Stored] public Price[]? Prices;
        [Stored] public Pet? Pet;
        [Stored] public List<Pet?>? Pets;
    }

    /// <summary>
    /// A struct that is stored in place inside its owner, without a Record attribute.
    /// </summary>
    public struct Price(string currency, double amount)
    {
        [Stored] public string Currency = currency;
        [Stored] public double Amount = amount;
    }

    public abstract class Pet
    {
        /// <summary>
        /// Private and readonly, and declared in the base class, yet it has to be filled when a Dog
        /// or Cat is read.
        /// </summary>
        [Stored] private readonly string _name = "";

        protected Pet() { }

        protected Pet(string name) => _name = name;

        public string Name => _name;
    }

    [Record]
    public class Dog : Pet
    {
        [Stored] private int _legs;

        private Dog() { }

        public Dog(string name, int legs) : base(name) => _legs = legs;

        public int Legs => _legs;
    }

    [Record]
    public class Cat : Pet
    {
        private Cat() { }

        public Cat(string name) : base(name) { }
    }

    /// <summary>
    /// Registered but unrelated to Pet, so it can be written as an object and not be read as a Pet.
    /// </summary>
    [Record]
    public class Stranger
    {
        [Stored] public Pet? Owner;
    }

    public class OldForm
    {
        [Stored] public string[] Gone = [];
        [Stored] public int Amount;
        [Stored] public Pet? Also;
    }

    public class NewForm
    {
        [Stored] public double Amount;
        [Stored] public string Added = "as made";
    }

    /// <summary>
    /// Can point to itself, which makes the smallest possible cycle.
    /// </summary>
    public class Loop
    {
        [Stored] public Loop? Next;
    }

    public class Node : IShared
    {
        [Stored] public string Name = "";
    }

    public struct Link
    {
        [Stored] public Node? Target;
    }

    public class Links
    {
        [Stored] public Node? Near, Far;
        [Stored] public Node[] All = [];
        [Stored] public Link Wrapped;
        public object? NotStored;
    }
}
