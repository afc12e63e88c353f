/*
 * Covers values that tell observers about changes, flags that store themselves in the preferences,
 * and the lookup of an observable by its name. The lookup goes from a type name to that type's
 * static Instance and then to a property on it, and ObserverText uses such names as placeholders
 * in its format. Wallet is the target of these lookups. Its Instance is static and outlives a
 * test, so the text test sets both amounts before reading them.
 */
using System.Globalization;
using Harrowdell.PlayerPrefs;

namespace Tests.Framework;

public sealed class ObservableTests : IDisposable
{
    private readonly GameHost _host = new();

    public ObservableTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Observers_hear_of_changes_only()
    {
        var heard = 0;
        var number = new Observable<int>(3);
        number.AddObserver(Hear);
        number.AddObserver(Hear);
        number.Value = 3;
        Assert.Equal(0, heard);
        number.Value = 4;
        // Hear was added twice and is therefore called twice for one change.
        Assert.Equal(2, heard);
        // Takes away one of the two registrations, so the next change adds 1 and the total is 3.
        number.RemoveObserver(Hear);
        number.Value = 5;
        Assert.Equal((3, 5, "5"), (heard, (int)number, number.ToString()));

        void Hear() => heard++;
    }

    [Fact]
    public void A_flag_writes_itself_when_it_changes() => _host.Run(() =>
    {
        var flags = new ObservablePrefDictionary<ObservablePrefBool, bool>("Shown/", true);
        Assert.True(flags["goal"].Value);
        // Reading the default must not store it; the key appears with the first change.
        Assert.False(QvPlayerPrefs.HasKey("Shown/goal"));
        flags["goal"].Value = false;
        // The fallback of -1 tells a stored false, which is 0, from a missing key.
        Assert.Equal(0, QvPlayerPrefs.GetInt("Shown/goal", -1));
        Assert.Same(flags["goal"], flags["goal"]);
        // A new dictionary has no cached entry, so it reads the stored false and ignores its
        // default of true.
        Assert.False(new ObservablePrefDictionary<ObservablePrefBool, bool>("Shown/", true)["goal"].Value);
    });

    /// <summary>
    /// The part after the last dot is the property, and all before it is the type. The rows fail
    /// one stage after another: the form of the name, the type, its static Instance, the property
    /// and at last its value.
    /// </summary>
    [Theory]
    [InlineData("Coins", typeof(ArgumentException), "Parameter must be of the form (Type.Property)")]
    [InlineData("Nowhere.Coins", typeof(ArgumentException), "Type (Nowhere) not defined")]
    [InlineData("Tests.Framework.ObservableTests.Coins", typeof(ArgumentException), "No public static property (Instance) found in (Tests.Framework.ObservableTests)")]
    [InlineData("Tests.Framework.Wallet.Stones", typeof(ArgumentException), "No public property (Stones) found in (Tests.Framework.Wallet)")]
    [InlineData("Tests.Framework.Wallet.Broken", typeof(InvalidCastException), "Property (Instance) in (Tests.Framework.Wallet) could not be cast to (Tests.Framework.Wallet)")]
    [InlineData("Tests.Framework.Wallet.Nothing", typeof(NullReferenceException), "Property (Nothing) in (Tests.Framework.Wallet) was null")]
    public void What_cannot_be_found_says_why(string name, Type kind, string message)
    {
        var failure = Assert.Throws(kind, () => Observable<int>.Find(name));
        Assert.Equal(message, failure.Message);
    }

    [Fact]
    public void A_text_shows_numbers_and_counts_up_to_them()
    {
        Wallet.Instance.Coins.Value = 1000;
        Wallet.Instance.Gems.Value = 7;
        var shown = _host.Run(() => _host.Scenes.Active.Add("text"));
        var label = _host.Run(shown.Add<Label>);
        var text = _host.Run(shown.Add<ObserverText>);
        _host.Run(() => text.FormatString = "{Tests.Framework.Wallet.Coins} coins, {Tests.Framework.Wallet.Gems} gems, {Nowhere.Coins}, {Tests.Framework.Wallet.Coins}!");
        // A name that cannot be found is shown as -1 and does not spoil the rest, and the same
        // name may occur twice.
        Assert.Equal("1,000 coins, 7 gems, -1, 1,000!", label.Text);

        _host.Run(() =>
        {
            text.ChangeStyle = TextChangeStyle.Tween;
            // An odd number above 2^24 has no exact float, so the label can show it only if the
            // count ends on the integer itself.
            Wallet.Instance.Coins.Value = 20_000_001;
        });
        _host.Step(0.2);
        // After 0.2 seconds the count must be under way, past the old 1000 and short of the
        // target.
        Assert.InRange(text.Value, 1001, 20_000_000);
        _host.Step(1);
        Assert.StartsWith("20,000,001 coins", label.Text);

        _host.Run(() =>
        {
            text.ChangeStyle = TextChangeStyle.Frozen;
            Wallet.Instance.Coins.Value = 5;
            Wallet.Instance.Gems.Value = 8;
        });
        // Frozen holds the counted number, the first placeholder, while the gems behind it still
        // follow their observable.
        Assert.StartsWith("20,000,001 coins, 8 gems", label.Text);
    }
}

/// <summary>
/// Public and not nested, so that its full name is plain Tests.Framework.Wallet, as the lookups
/// write it.
/// </summary>
public class Wallet
{
    public static Wallet Instance { get; } = new();

    public Observable<int> Coins { get; } = new();
    public Observable<int> Gems { get; } = new();
    public Observable<int>? Nothing => null;
    /// <summary>
    /// Throws when read, to show that Find reports a failing getter as an InvalidCastException.
    /// </summary>
    public Observable<int> Broken => throw new InvalidOperationException();
}
