using Plovent.Framework;
using Plovent.Implementation;
using Tembrel.Implementation;
using Vessick.DataManagement;
using Vessick.Serialization;

namespace Tests.Framework;

public sealed class GroupedSerializerTests : IDisposable
{
    private const string EventPurse = "ev-ab_content_1_b";

    private readonly string _folder = Directory.CreateTempSubdirectory("valkorim-saves-").FullName;
    private readonly GameHost _host = new();
    private readonly List<LogEntry> _log = [];

    public GroupedSerializerTests() => _host.Logged += _log.Add;

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("ev-abc_content_12_goal_3", "ev-abc_content_12")]
    [InlineData("ev-abc_content_1_week2_goal", "ev-abc_content_1_week2")]
    [InlineData("mi-abc_content_spare2_week3_x", "mi-abc_content_spare2_week3")]
    [InlineData("ev-abc_content_3_4_x", "ev-abc_content_3_4")]
    [InlineData("ev-AB_content_01_gen_01", "ev-AB_content_01")]
    [InlineData("ev-AB_content_01_gen1", "ev-AB_content_01_gen1")]
    [InlineData("ev-abc_content_x", "Currency")]
    [InlineData("ev-ab1_content_1", "Currency")]
    [InlineData("EV-abc_content_1", "Currency")]
    [InlineData("xev-abc_content_1", "Currency")]
    [InlineData("ev-abc_content_spare_1", "Currency")]
    public void The_saved_id_places_the_records_of_live_events(string savedId, string groupId)
        => Assert.Equal(groupId, GroupedSerializer.GetSaveDataGroupId(savedId, new CurrencySavedData()));

    [Fact]
    public void The_class_places_all_others()
    {
        Assert.Equal("User", GroupOf(new UserSavedData()));
        Assert.Equal("SerializedDataCache", GroupOf(new SerializedDataCache()));
        Assert.Equal("Currency", GroupOf(new CurrencySavedData()));
        Assert.Equal("Currency", GroupOf(new TimeSkipCurrencySavedData()));
        Assert.Equal("UpgradeableCurrency", GroupOf(new UpgradeableCurrencySavedData()));
        Assert.Equal("Generator", GroupOf(new GeneratorEntitySavedData()));
        Assert.Equal("Default", GroupOf(new BaseCollectorEntitySavedData()));
        Assert.Equal("Stage", GroupOf(new StageSavedData()));
        Assert.Equal("Goal", GroupOf(new GoalSavedData()));
        Assert.Equal("Content", GroupOf(new StandardContentSavedData()));
        Assert.Equal("Default", GroupOf(new ContentSavedData()));
        Assert.Equal("Default", GroupOf(null));

        static string GroupOf(ISavedData? record) => GroupedSerializer.GetSaveDataGroupId("id", record);
    }

    [Fact]
    public void A_stored_record_of_another_class_is_not_handed_out() => _host.Run(() =>
    {
        var serializer = NewSerializer();
        serializer.MarkDirty("id", new Purse("id"));
        Wallet wallet = new(), slot = wallet;
        Assert.False(serializer.Deserialize("id", ref slot));
        Assert.Same(wallet, slot);
    });

    [Fact]
    public void A_deleted_record_is_gone_at_once_and_an_ambiguous_id_deletes_nothing() => _host.Run(() =>
    {
        Store(("a", 1), ("b", 2));
        var serializer = NewSerializer();
        serializer.MarkDirty("b", new CurrencySavedData("b"));
        serializer.Delete("a");
        serializer.Delete("b");
        serializer.Delete("nowhere");

        Assert.Null(Load("a"));
        Assert.Equal(2, Load("b"));
        Assert.Contains(_log, entry => entry.Message.EndsWith("Found in groups: Default,Currency"));
    });

    /// <summary>What a crash, a full disk or an older build may leave behind, and which amount the next start finds.</summary>
    [Theory]
    [InlineData("", 1.0)]
    [InlineData("empty .bin", 1.0)]
    [InlineData("cut .bin", 1.0)]
    [InlineData("empty .bin, empty .json", 1.0)]
    [InlineData("empty .bin, delete .json, lose backup", null)]
    [InlineData("empty .bin, empty .json, lose backup", null)]
    [InlineData("move .bin to .bin.new, delete .json", 1.0)]
    [InlineData("move .bin to .bin.old, delete .json", 1.0)]
    [InlineData("move .json to .json.old, empty .bin", 1.0)]
    [InlineData("move .bin to .bin.new, cut .bin.new, delete .json, lose backup", null)]
    [InlineData("delete .bin", 1.0)]
    [InlineData("delete .bin, delete .json", 1.0)]
    [InlineData("delete .bin, delete .json, lose backup", null)]
    public void The_next_start_finds_what_is_left(string accident, double? amount) => _host.Run(() =>
    {
        Store(("a", 1));
        foreach (var step in accident.Split(", ", StringSplitOptions.RemoveEmptyEntries)) Happen(step.Split(' '));
        Assert.Equal(amount, Load("a"));

        Store(("b", 2));
        Assert.Equal(amount, Load("a"));
        Assert.Equal(2, Load("b"));
        Assert.Equal(["Default.bin", "Default.json", "_last_saved.txt"], Directory.GetFiles(_folder).Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal));
    });

    [Theory]
    [InlineData(true, typeof(DamagedSaveException))]
    [InlineData(false, typeof(NotImplementedException))]
    public void A_file_that_cannot_be_read_is_never_written_over(bool isDamaged, Type error) => _host.Run(() =>
    {
        Store(("a", 1));
        File.Delete(PathOf(".json"));
        Happen(["lose", "backup"]);
        if (isDamaged) Happen(["cut", ".bin"]);
        else File.WriteAllBytes(PathOf(".bin"), Records.Write(new SaveDataGroupWrapper([]) { version = 2 }, DataFormat.Binary));
        var before = File.ReadAllBytes(PathOf(".bin"));

        var serializer = NewSerializer();
        Assert.IsType(error, Record.Exception(() => serializer.MarkDirty("b", new Purse("b"))));
        Assert.IsType(error, Record.Exception(() => Load("a")));
        serializer.SerializeDirty();
        Assert.Equal(before, File.ReadAllBytes(PathOf(".bin")));
        Assert.Contains(_log, entry => entry.Level == LogLevel.Exception);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Files_that_vanish_while_the_game_runs_are_written_again(bool isWholeFolder) => _host.Run(() =>
    {
        Store(("a", 1), (EventPurse, 2));
        var serializer = NewSerializer();
        serializer.LoadAllMainGameContent();
        serializer.MarkDirty(EventPurse, new Purse(EventPurse) { Amount = 3 });
        serializer.SerializeDirty();
        Directory.Delete(_folder, recursive: true);
        if (!isWholeFolder) Directory.CreateDirectory(_folder);

        serializer.MarkDirty(EventPurse, new Purse(EventPurse) { Amount = 4 });
        serializer.SerializeDirty();
        Assert.Equal((1, 4), (Load("a"), Load(EventPurse)));
        Assert.True(NewSerializer().hasBackup);
        Assert.False(SaveDoubt.IsRaised);
    });

    [Fact]
    public void A_group_that_is_gone_with_its_copies_and_the_backup_is_told_of_once_and_leaves_a_doubt() => _host.Run(() =>
    {
        Store(("a", 1), (EventPurse, 2));
        File.Delete(PathOf(".bin"));
        File.Delete(PathOf(".json"));
        Happen(["lose", "backup"]);
        Assert.Equal((null, 2), (Load("a"), Load(EventPurse)));
        Assert.True(SaveDoubt.IsRaised);
        Assert.Equal("SaveLost", FileTroubles.Current.Take());

        ((ManualClock)_host.Clock).Advance(3600);
        Store(("a", 1));
        Assert.Equal((1, 2), (Load("a"), Load(EventPurse)));
        Assert.False(FileTroubles.Current.HasUntold);
    });

    [Fact]
    public void A_folder_that_vanishes_while_the_game_loads_leaves_a_doubt() => _host.Run(() =>
    {
        Store(("a", 1), (EventPurse, 2));
        var serializer = NewSerializer();
        var purse = new Purse();
        Assert.True(serializer.Deserialize("a", ref purse));
        Directory.Delete(_folder, recursive: true);
        Assert.False(serializer.Deserialize(EventPurse, ref purse));
        Assert.True(SaveDoubt.IsRaised);
        Directory.CreateDirectory(_folder);
    });

    [Fact]
    public void A_file_that_another_program_holds_is_not_damaged() => _host.Run(() =>
    {
        Store(("a", 1), (EventPurse, 2));
        File.WriteAllText(Path.Combine(_folder, "ev-ab_content_1.bin"), "nonsense");
        File.WriteAllText(Path.Combine(_folder, "ev-ab_content_1.json"), "nonsense");
        using (Hold(".bin"))
        {
            using (Hold(".json"))
                Assert.Throws<LockedSaveException>(() => Load("a"));
            // The backup would replace what cannot be kept.
            Assert.Throws<LockedSaveException>(() => Load("a"));
        }
        Store(("a", 1));
        Assert.Equal((1, 2), (Load("a"), Load(EventPurse)));
        Assert.Contains(Directory.GetFiles(_folder, "Default.bin", SearchOption.AllDirectories), static path => path.Contains("replaced"));

        using (Hold(".bin")) Assert.Equal(1, Load("a"));
        Assert.Equal(GroupedSerializer.SaveSetBack, FileTroubles.Current.Take());
        Assert.False(FileTroubles.Current.HasUntold);
    });

    [Fact]
    public void A_record_of_an_unknown_class_outlasts_every_write_and_is_told_of_once() => _host.Run(() =>
    {
        const string future = """{"$type":"FutureSavedData","level":3,"share":0.5,"tags":["a",null,true],"inner":{"$type":"Other","name":"x"}}""";
        File.WriteAllText(PathOf(".json"), """{"version":1,"data":{"a":""" + future + "}}");
        Store(("b", 2));
        Assert.Equal([FileTroubles.FileMended, UnreadSavedData.SaveUnread], new[] { FileTroubles.Current.Take(), FileTroubles.Current.Take() });

        ((ManualClock)_host.Clock).Advance(3600);
        Store(("a", 1));
        Store(("b", 3));
        Assert.Equal(1, Load("a"));
        Assert.Contains(future, string.Concat(File.ReadAllText(PathOf(".json")).Where(letter => !char.IsWhiteSpace(letter))));
        Assert.False(FileTroubles.Current.HasUntold);
    });

    [Fact]
    public void A_lost_index_is_made_anew_from_the_files_of_the_live_events() => _host.Run(() =>
    {
        Store(("a", 1), ("ev-ab_content_1_b", 1));
        Store(("a", 2));
        File.WriteAllText(Path.Combine(_folder, "SerializedDataCache.bin"), "nonsense");

        var index = new SerializedDataCache();
        Assert.True(NewSerializer().Deserialize(SerializedDataCache.SavedId, ref index));
        var known = Assert.Single(index.savedDataIndices);
        Assert.Equal(("ev-ab_content_1", "ev-ab_content_1_b"), (known.contentId, Assert.Single(known.saveIds)));
        Assert.Equal(2, Load("a"));
    });

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 2)]
    public void The_emptied_files_of_a_live_event_go_once_the_backup_has_forgotten_it(bool isBackedUp, int filesLeft) => _host.Run(() =>
    {
        Store(("a", 1), ("ev-ab_content_1_b", 1), ("ev-ab_content_2_b", 1));
        var serializer = NewSerializer();
        serializer.mayBackUp = isBackedUp;
        serializer.MarkDirty("a", new Purse("a") { Amount = 2 });
        serializer.Delete("ev-ab_content_1_b");

        Assert.Equal((2, 2, 1), (Load("a"), Load("a"), Load("ev-ab_content_2_b")));
        Assert.Equal(filesLeft, Directory.GetFiles(_folder, "ev-ab_content_1*").Length);
    });

    [Fact]
    public void One_group_that_cannot_be_written_keeps_no_other_from_being_saved() => _host.Run(() =>
    {
        var serializer = NewSerializer();
        serializer.MarkDirty("loop", new Loop());
        serializer.MarkDirty("money", new CurrencySavedData("money"));
        Assert.Throws<RecordException>(serializer.SerializeDirty);
        Assert.True(File.Exists(Path.Combine(_folder, "Currency.bin")));
        Assert.False(File.Exists(PathOf(".bin")));
        Assert.IsType<Loop>(Assert.Single(serializer.dirtyData));
    });

    /// <summary>A kill before the list of files has its name, and after, when the first of them is in place.</summary>
    [Theory]
    [InlineData("_saving.txt.new", false, 1)]
    [InlineData("_saving.txt", true, 2)]
    public void A_write_that_was_cut_short_counts_for_all_groups_or_for_none(string list, bool hasBegun, double amount) => _host.Run(() =>
    {
        string[] ids = ["a", "ev-ab_content_1_b"];
        string[] files = ["Default.bin", "ev-ab_content_1.bin"];
        Store((ids[0], 2), (ids[1], 2));
        var newer = Array.ConvertAll(files, file => File.ReadAllBytes(Path.Combine(_folder, file)));
        Store((ids[0], 1), (ids[1], 1));
        File.WriteAllLines(Path.Combine(_folder, list), files);
        File.WriteAllBytes(Path.Combine(_folder, files[0] + (hasBegun ? "" : ".new")), newer[0]);
        File.WriteAllBytes(Path.Combine(_folder, files[1] + ".new"), newer[1]);

        Assert.All(ids, id => Assert.Equal(amount, Load(id)));
        Assert.Empty(Directory.GetFiles(_folder, "*.new").Concat(Directory.GetFiles(_folder, "_saving*")));
    });

    /// <summary>A folder in a file's place stands for another program that holds the file: nothing can replace it.</summary>
    [Fact]
    public void A_write_that_counts_is_read_whole_also_while_it_cannot_be_completed() => _host.Run(() =>
    {
        string[] ids = ["a", EventPurse, "ev-ab_content_2_b"];
        string[] files = ["Default.bin", "ev-ab_content_1.bin", "ev-ab_content_2.bin"];
        Store([.. ids.Select(static id => (id, 2.0))]);
        var newer = Array.ConvertAll(files, file => File.ReadAllBytes(Path.Combine(_folder, file)));
        Directory.Delete(_folder, recursive: true);
        Store((ids[0], 1), (ids[1], 1));

        // The first file is in place, the second waits, and the third has never been there.
        const string held = "_last_saved.txt";
        File.Move(Path.Combine(_folder, held), Path.Combine(_folder, held + ".new"));
        var holder = Directory.CreateDirectory(Path.Combine(_folder, held));
        File.WriteAllLines(Path.Combine(_folder, "_saving.txt"), [held, .. files]);
        File.WriteAllBytes(Path.Combine(_folder, files[0]), newer[0]);
        File.WriteAllBytes(Path.Combine(_folder, files[1] + ".new"), newer[1]);
        File.WriteAllBytes(Path.Combine(_folder, files[2] + ".new"), newer[2]);
        Assert.All(ids, id => Assert.Equal(2, Load(id)));

        // Whatever is saved while the file is held counts as well, and a write that was cut short takes nothing of it away.
        Store((ids[1], 3));
        Store((ids[0], 3));
        Store((ids[0], 4));
        Assert.Equal([4, 3, 2], ids.Select(Load));
        var list = Path.Combine(_folder, "_saving.txt");
        File.WriteAllLines(list + ".new", files.Select(static file => file + ".2").Concat(files));
        foreach (var file in files.Where(file => !File.Exists(Path.Combine(_folder, file + ".2.new"))))
            File.WriteAllText(Path.Combine(_folder, file + ".2.new"), "half of i");
        Assert.Equal([4, 3, 2], ids.Select(Load));

        holder.Delete();
        Store((ids[1], 5));
        Assert.Equal([4, 5, 2], ids.Select(Load));
        Assert.Empty(Directory.GetFiles(_folder, "*.new").Concat(Directory.GetFiles(_folder, "_saving*")));
        Assert.False(SaveDoubt.IsRaised);
    });

    [Fact]
    public void A_list_of_files_that_stays_unreadable_gives_way_to_the_backup() => _host.Run(() =>
    {
        Store(("a", 1));
        var list = Path.Combine(_folder, "_saving.txt");
        File.WriteAllText(list, "Default.bin");
        // Where locks are mandatory they still let the file be deleted, as a bad sector does.
        using var unreadable = new FileStream(list, FileMode.Open, FileAccess.Read, OperatingSystem.IsWindows() ? FileShare.Delete : FileShare.None);
        Assert.Throws<LockedSaveException>(() => Load("a"));
        Assert.True(NewSerializer().hasBackup);
        NewSerializer().GoBackToBackup();
        Assert.Equal(1, Load("a"));
    });

    [Fact]
    public void A_backup_that_still_stands_beside_its_place_can_be_gone_back_to() => _host.Run(() =>
    {
        Store(("a", 1));
        var backup = Assert.Single(Directory.GetFiles(Path.Combine(_folder, "backup")));
        var kept = File.ReadAllBytes(backup);
        Store(("a", 2));

        // The write that brought the first backup cannot be completed, because something is in the place of another of its files.
        File.Delete(backup);
        File.WriteAllBytes(backup + ".new", kept);
        File.Move(PathOf(".json"), PathOf(".json.new"));
        var holder = Directory.CreateDirectory(PathOf(".json"));
        File.WriteAllLines(Path.Combine(_folder, "_saving.txt"), ["Default.json", Path.GetRelativePath(_folder, backup)]);
        Assert.Equal(2, Load("a"));

        NewSerializer().GoBackToBackup();
        Assert.Equal(1, Load("a"));
        holder.Delete();
        Assert.Equal(1, Load("a"));
    });

    [Fact]
    public void A_disk_that_refuses_one_file_gets_none_until_it_takes_all() => _host.Run(() =>
    {
        const string other = "ev-ab_content_1_b";
        Store(("a", 1), (other, 1));
        var obstacle = Directory.CreateDirectory(Path.Combine(_folder, "ev-ab_content_1.json.new"));
        var serializer = NewSerializer();
        serializer.MarkDirty("a", new Purse("a") { Amount = 2 });
        serializer.MarkDirty(other, new Purse(other) { Amount = 2 });
        Assert.True(FileTroubles.IsRefusal(Record.Exception(serializer.SerializeDirty)!));
        Assert.Empty(Directory.GetFiles(_folder, "*.new"));
        Assert.Equal((1, 1), (Load("a"), Load(other)));

        obstacle.Delete();
        serializer.SerializeDirty();
        Assert.Equal((2, 2), (Load("a"), Load(other)));
    });

    [Fact]
    public void Cloud_text_is_checked_before_it_may_replace_a_file() => _host.Run(() =>
    {
        var group = new SaveDataGroupWrapper(new() { ["a"] = new Purse("a") });
        var text = Convert.ToBase64String(SaveDataManipulator.SerializeObject(group, DataFormat.Binary));
        Assert.True(SaveDataManipulator.ValidateAndPrepareCloudSaveDataForFileWrite(text, out var bytes));
        Assert.IsType<Purse>(SaveDataManipulator.DeserializeObject(bytes, DataFormat.Binary).data!["a"]);

        group.version = 2;
        var newer = Convert.ToBase64String(SaveDataManipulator.SerializeObject(group, DataFormat.Binary));
        Assert.False(SaveDataManipulator.TryExtractCloudSaveData(newer, out var read));
        Assert.Equal(2, read.version);
        foreach (var bad in new[] { newer, "no Base64!", "AAAA", text[..^8] })
        {
            _log.Clear();
            Assert.False(SaveDataManipulator.ValidateAndPrepareCloudSaveDataForFileWrite(bad, out bytes));
            Assert.Null(bytes);
            Assert.Equal(LogLevel.Error, Assert.Single(_log).Level);
        }
    });

    private GroupedSerializer NewSerializer() => new(_folder, new SaveFileManager(_folder)) { mayBackUp = true };

    private void Store(params (string Id, double Amount)[] purses)
    {
        var serializer = NewSerializer();
        foreach (var (id, amount) in purses) serializer.MarkDirty(id, new Purse(id) { Amount = amount });
        serializer.SerializeDirty();
    }

    private double? Load(string savedId)
    {
        var purse = new Purse();
        return NewSerializer().Deserialize(savedId, ref purse) ? purse.Amount : null;
    }

    private string PathOf(string postFix) => Path.Combine(_folder, "Default" + postFix);

    private FileStream Hold(string postFix) => new(PathOf(postFix), FileMode.Open, FileAccess.Read, FileShare.None);

    private void Happen(string[] step)
    {
        var path = PathOf(step[1]);
        switch (step[0])
        {
            case "empty": File.WriteAllBytes(path, []); break;
            case "cut": File.WriteAllBytes(path, File.ReadAllBytes(path)[..^5]); break;
            case "delete": File.Delete(path); break;
            case "lose": Directory.Delete(Path.Combine(_folder, step[1]), recursive: true); break;
            case "move": File.Move(path, PathOf(step[3])); break;
        }
    }

    [Record("TestLoop")]
    public class Loop : BaseSavedData
    {
        [Stored] private Loop? _next;

        public Loop() => _next = this;
    }

    [Record]
    public class Wallet : BaseSavedData;
}
