using Plovent.Framework;
using Plovent.Implementation;
using Vessick.DataManagement;
using Vessick.Serialization;

namespace Tests.Framework;

/// <summary>Saved records on their whole way: changed, written by the autosave, and read by the next start.</summary>
public sealed class SavedDataTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("valkorim-saves-").FullName;
    private readonly List<LogEntry> _log = [];

    private static IEnumerable<Type> SavedClasses => Vessick.DependencyInjection.GameCode.Types
        .Where(static type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(ISavedData)) && type != typeof(UnreadSavedData));

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void The_autosave_writes_what_changed_and_the_next_start_reads_it()
    {
        Play(game =>
        {
            var user = game.Container.Resolve<IUserSavedData>();
            Assert.True(user.isNew);
            user.isNew = false;
            user.contentInstanceId = "mg_content";
            user.SetLastActivityTime(123);
            user.SetLastActivityTime(456);
            NewRecord<Purse>(game, "purse_a").SetAmount(1.5e300);
            Assert.Empty(Files());

            PlayToNextSave(game);
            Assert.Equal(["Default.bin", "Default.json", "User.bin", "User.json", "_last_saved.txt"], Files());
        });

        Play(game =>
        {
            var user = game.Container.Resolve<IUserSavedData>();
            Assert.Equal((false, "mg_content", 456L), (user.isNew, user.contentInstanceId, user.GetLastActivityTime()));
            var purse = NewRecord<Purse>(game, "purse_a");
            Assert.Equal(1.5e300, purse.Amount);
            Assert.Equal(TimerUtil.ToTimestamp(TestGame.Start), purse.timeModified);
            Assert.Equal(0, NewRecord<Purse>(game, "purse_b").timeModified);
        });
    }

    [Fact]
    public void Nothing_is_written_while_nothing_changes() => Play(game =>
    {
        NewRecord<Purse>(game, "purse").SetAmount(1);
        PlayToNextSave(game);
        var written = File.GetLastWriteTimeUtc(Path.Combine(_folder, "Default.bin"));
        game.Host.SetPaused(true);
        game.Host.SetPaused(false);
        for (var i = 0; i < 3; i++)
            PlayToNextSave(game);
        Assert.Equal(written, File.GetLastWriteTimeUtc(Path.Combine(_folder, "Default.bin")));
    });

    [Fact]
    public void An_autosave_with_nothing_to_write_allocates_nothing() => Play(game => Assert.Equal(0, Allocated.By(() => game.Step(0.5))));

    [Fact]
    public void Going_to_the_background_and_quitting_save_at_once() => Play(game =>
    {
        var purse = NewRecord<Purse>(game, "purse");
        purse.SetAmount(1);
        game.Host.SetPaused(true);
        Assert.Equal(1, Stored("purse").Amount);

        purse.SetAmount(2);
        game.Host.SetPaused(false);
        Assert.Equal(1, Stored("purse").Amount);
        game.Host.Quit();
        Assert.Equal(2, Stored("purse").Amount);
    });

    [Fact]
    public void A_save_that_goes_on_failing_is_told_every_ten_minutes_and_costs_the_frame_nothing() => Play(game =>
    {
        var (frames, told) = (0, 0);
        game.Actions.Subscribe<AmbrelUpdatedAction>(_ => frames++);
        NewRecord<Purse>(game, "purse").SetAmount(1);
        var obstacle = Directory.CreateDirectory(Path.Combine(_folder, "Default.bin.new"));
        for (var minute = 0; minute < 15; minute++)
        {
            game.Step(60);
            if (!FileTroubles.Current.HasUntold)
                continue;
            Assert.Equal(FileTroubles.SavingFailed, FileTroubles.Current.Take());
            told++;
        }
        Assert.Equal((15, 2), (frames, told));

        obstacle.Delete();
        PlayToNextSave(game);
        PlayToNextSave(game);
        Assert.Equal(1, Stored("purse").Amount);
        Assert.False(FileTroubles.Current.IsSavingRefused);
    });

    [Fact]
    public void One_refused_write_is_told_to_nobody() => Play(game =>
    {
        NewRecord<Purse>(game, "purse").SetAmount(1);
        var obstacle = Directory.CreateDirectory(Path.Combine(_folder, "Default.bin.new"));
        PlayToNextSave(game);
        PlayToNextSave(game);
        Assert.True(FileTroubles.Current.IsSavingRefused);
        obstacle.Delete();
        for (var i = 0; i < 6; i++)
            PlayToNextSave(game);
        Assert.Equal((1, false, false), (Stored("purse").Amount, FileTroubles.Current.IsSavingRefused, FileTroubles.Current.HasUntold));
    });

    [Fact]
    public void A_record_that_deletes_itself_goes_with_the_next_autosave_and_stores_nothing_half_done() => Play(game =>
    {
        var (goal, stage) = (NewRecord<Purse>(game, "goal"), NewRecord<Purse>(game, "stage"));
        goal.SetAmount(1);
        PlayToNextSave(game);
        goal.Delete();
        Assert.Equal(["goal"], Group("Default").Keys);
        stage.SetAmount(2);
        PlayToNextSave(game);
        Assert.Equal(["stage"], Group("Default").Keys);
    });

    [Fact]
    public void A_finished_events_records_are_deleted_with_one_write() => Play(game =>
    {
        var cache = game.Container.Resolve<SerializedDataCache>();
        var saving = game.Container.Resolve<SerializationService>();
        var user = game.Container.Resolve<IUserSavedData>();
        user.contentInstanceId = "ev-ab_content_1";
        foreach (var id in new[] { "a", "b" })
        {
            var savedId = saving.GenerateContentSpecificSavedId(id);
            NewRecord<Purse>(game, savedId).SetAmount(1);
            cache.TryAdd(user.contentInstanceId, savedId);
            cache.TryAdd(user.contentInstanceId, savedId);
        }
        PlayToNextSave(game);
        saving.ReloadSavedData();
        Assert.Equal(["ev-ab_content_1_a", "ev-ab_content_1_b"], Assert.Single(cache.savedDataIndices).saveIds);

        saving.DeleteContentSpecificSavedData("ev-ab_content_1");
        saving.DeleteContentSpecificSavedData("");
        Assert.Equal(2, game.Reports.Exceptions.Count);
        Assert.Equal(2, Group("ev-ab_content_1").Count);

        user.contentInstanceId = "mg_content";
        saving.DeleteContentSpecificSavedData("ev-ab_content_1");
        Assert.Empty(Group("ev-ab_content_1"));
        Assert.Empty(cache.savedDataIndices);
    });

    [Fact]
    public void Records_of_before_never_overwrite_a_cloud_save()
    {
        Play(game => game.Container.Resolve<IUserSavedData>().contentInstanceId = "from the cloud");
        var cloud = File.ReadAllBytes(Path.Combine(_folder, "User.bin"));
        Play(game =>
        {
            var user = game.Container.Resolve<IUserSavedData>();
            user.contentInstanceId = "from this device";
            File.WriteAllBytes(Path.Combine(_folder, "User.bin"), cloud);

            game.Container.Resolve<SerializationService>().ReloadSavedData();
            Assert.Equal("from the cloud", user.contentInstanceId);
            PlayToNextSave(game);
            Assert.Equal(cloud, File.ReadAllBytes(Path.Combine(_folder, "User.bin")));

            File.Delete(Path.Combine(_folder, "User.bin"));
            File.Delete(Path.Combine(_folder, "User.json"));
            game.Container.Resolve<SerializationService>().ReloadSavedData();
            Assert.Equal((true, ""), (user.isNew, user.contentInstanceId));
        });
    }

    [Fact]
    public void The_players_activity_list_does_not_grow_between_contents() => Play(game =>
    {
        var user = (UserSavedData)game.Container.Resolve<IUserSavedData>();
        user.SetLastActivityTime(1);
        Assert.False(game.Container.Resolve<ISerializer>().hasDirtyData);
        Assert.Equal(0, user.GetLastActivityTime());
    });

    [Fact]
    public void Every_saved_record_of_the_game_can_be_stored() =>
        Assert.All(SavedClasses, type => Assert.True(RecordRegistry.NameOf(type) != null, $"{type} must be marked [Record]."));

    /// <summary>Who gives a class or field another name marks it [Record("OldName")] or [Stored("oldName")].</summary>
    [Fact]
    public void Every_saved_record_of_the_game_is_found_by_the_names_that_towers_hold()
    {
        var file = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "framework", "saving", "saved_records.json"));
        var found = Records.Read<ISavedData[]>(file, DataFormat.JSON, strict: true)!;
        Assert.All(SavedClasses, type => Assert.True(Array.Exists(found, record => record.GetType() == type), $"{type} is not in saved_records.json yet."));
    }

    private void Play(Action<TestGame> play)
    {
        using var game = new TestGame(_folder);
        game.Host.Logged += _log.Add;
        game.Run(() =>
        {
            game.Container.Resolve<SerializationService>().Initialize();
            play(game);
        });
    }

    private static T NewRecord<T>(TestGame game, string savedId) where T : BaseSavedData
    {
        var record = (T)Activator.CreateInstance(typeof(T), savedId)!;
        record.Inject(game.Container);
        return record;
    }

    /// <summary>The game writes in the background; whoever looks at the files waits for it.</summary>
    private void PlayToNextSave(TestGame game)
    {
        game.Step(0.5);
        Files();
    }

    private string[] Files() => [.. new SaveFileManager(_folder).GetFilePathsWithPostFix("").Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal)];

    private Dictionary<string, ISavedData?> Group(string groupId) =>
        SaveDataManipulator.DeserializeObject(new SaveFileManager(_folder).ReadFromFile(groupId, ".bin"), DataFormat.Binary).data!;

    private Purse Stored(string savedId) => (Purse)Group("Default")[savedId]!;
}

[Record]
public class Purse : BaseSavedData
{
    [Stored] public double Amount;

    public Purse() { }

    public Purse(string savedId) : base(savedId) { }

    public void SetAmount(double amount)
    {
        Amount = amount;
        Save();
    }
}
