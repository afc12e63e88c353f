/*
 * Tests how preferences reach the disk and come back, and how the QvPlayerPrefs layer above them
 * stores flags, lists and dates. The disk tests make hosts that share one temporary folder: one
 * host writes, a later one reads, and what the second sees must have come from files. Some open
 * the second host while the first still runs, which rules out that the write happened on quitting.
 * The last two tests use hosts without that folder.
 */
using System.Globalization;
using Harrowdell.PlayerPrefs;

namespace Tests;

public sealed class PreferencesTests : IDisposable
{
    /// <summary>
    /// Each test gets its own folder, because xUnit creates a new instance per test; Dispose
    /// removes it after the test's hosts are closed.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("valkorim-preferences-").FullName;

    private string FilePath => Path.Combine(_folder, "preferences.json");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Asking_to_save_writes_the_file_once_at_the_end_of_the_frame()
    {
        using var host = NewHost();
        host.Run(() =>
        {
            Preferences.SetInt("int", int.MinValue);
            Preferences.SetFloat("float", 1);
            Preferences.SetString("text", "a \"b\"");
        });
        host.Step(0.02);
        Assert.False(File.Exists(FilePath));

        // Save only asks for a write, so the file is still missing right after it; the end of the
        // next step writes it.
        host.Run(Preferences.Save);
        Assert.False(File.Exists(FilePath));
        host.Step(0.02);

        using var next = NewHost();
        next.Run(() =>
        {
            Assert.Equal((int.MinValue, 1f, "a \"b\""), (Preferences.GetInt("int"), Preferences.GetFloat("float"), Preferences.GetString("text")));
            // A key holds one value of one type: asking for another type gives the default, and
            // setting a text under "int" removes the number.
            Assert.Equal((7, "none"), (Preferences.GetInt("text", 7), Preferences.GetString("nothing", "none")));
            Preferences.SetString("int", "now a text");
            Assert.Equal((0, "now a text"), (Preferences.GetInt("int"), Preferences.GetString("int")));
            Preferences.Delete("int");
            Assert.False(Preferences.Has("int"));
        });
    }

    [Fact]
    public void Quitting_keeps_what_nobody_asked_to_save()
    {
        // Closing the host without any save call is what writes the value here.
        using (var host = NewHost()) host.Run(() => Preferences.SetInt("a", 1));
        using var next = NewHost();
        Assert.Equal(1, next.Run(() => Preferences.GetInt("a")));
    }

    [Fact]
    public void A_file_that_is_removed_under_the_running_game_is_there_again_afterwards()
    {
        using (var host = NewHost())
        {
            host.Run(() => Preferences.SetInt("a", 1));
            host.Run(Preferences.SaveNow);
            // All files go, including any copy, after the last change was already saved. Closing
            // the host must therefore write again although nothing is waiting to be saved.
            foreach (var file in Directory.GetFiles(_folder)) File.Delete(file);
        }
        using var next = NewHost();
        Assert.Equal(1, next.Run(() => Preferences.GetInt("a")));
    }

    [Fact]
    public void A_change_reaches_the_disk_unasked_and_also_after_the_disk_refused_it()
    {
        using var host = NewHost();
        var log = new List<LogEntry>();
        host.Logged += log.Add;
        // A directory with the name of the ".new" file makes writing that file fail, whatever
        // rights the test runs with.
        var obstacle = Directory.CreateDirectory(FilePath + ".new");
        host.Run(() => Preferences.SetInt("a", 1));
        // Twelve steps make 3.6 s of failing, yet only one log entry is allowed.
        for (var i = 0; i < 12; i++) host.Step(0.3);
        Assert.Single(log);
        Assert.Equal(FileTroubles.SavingFailed, host.Part<FileTroubles>().Take());

        obstacle.Delete();
        // No further change and no save call: within 0.9 s the earlier change must be tried again.
        // The first host is still open when the next one reads.
        for (var i = 0; i < 3; i++) host.Step(0.3);
        using var next = NewHost();
        Assert.Equal(1, next.Run(() => Preferences.GetInt("a")));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_the_game_starts()
    {
        // The JSON breaks off in the middle, as after an interrupted write. It is renamed rather
        // than deleted, and the key simply counts as absent.
        File.WriteAllText(FilePath, "{\"integers\":{\"a\":");
        using var host = NewHost();
        Assert.False(host.Run(() => Preferences.Has("a")));
        Assert.True(File.Exists(FilePath + ".damaged"));
    }

    [Fact]
    public void What_another_program_holds_is_read_from_the_copy_and_never_begun_anew()
    {
        using (var host = NewHost()) host.Run(() => Preferences.SetInt("a", 1));
        using (Hold(FilePath))
        {
            // Only the main file is held, so the value comes from the copy, and no trouble is left
            // to tell the player about.
            using (var host = NewHost())
            {
                Assert.Equal(1, host.Run(() => Preferences.GetInt("a")));
                Assert.False(host.Part<FileTroubles>().HasUntold);
            }
            // With the copy held too, even setting a value must throw: starting from nothing could
            // later overwrite the stored 1. IsType accepts exactly IOException, not a subclass,
            // and GetBaseException unwraps whatever surrounds it.
            using (Hold(Path.ChangeExtension(FilePath, ".copy.json")))
            using (var host = NewHost())
                Assert.IsType<IOException>(Record.Exception(() => host.Run(() => Preferences.SetInt("a", 2)))!.GetBaseException());
        }
        using var next = NewHost();
        Assert.Equal(1, next.Run(() => Preferences.GetInt("a")));

        // FileShare.None refuses other opens until the stream is disposed, which plays the part of
        // another program.
        static FileStream Hold(string path) => new(path, FileMode.Open, FileAccess.Read, FileShare.None);
    }

    [Fact]
    public void Flags_lists_and_dates_are_kept_as_the_game_expects()
    {
        using var host = new GameHost();
        var log = new List<LogEntry>();
        host.Logged += log.Add;
        host.Run(() =>
        {
            QvPlayerPrefs.SetInt("flag", 7);
            Assert.True(QvPlayerPrefs.GetBool("flag"));
            Assert.True(QvPlayerPrefs.GetBool("nothing", true));
            Assert.Equal([""], QvPlayerPrefs.GetStringArray("nothing"));

            // Items are joined with commas, so "b,c" comes back as two items; saving still goes
            // through and only warns.
            QvPlayerPrefs.SetStringArray("list", ["a", "b,c"]);
            Assert.Equal(["a", "b", "c"], QvPlayerPrefs.GetStringArray("list"));
            Assert.Equal("list: Values contain separator , and may not Get() correctly!", Assert.Single(log).Message);

            var before = CultureInfo.CurrentCulture;
            try
            {
                var date = new DateTime(2026, 2, 1, 13, 5, 9, DateTimeKind.Local);
                // Writing under one culture and reading under another shows that the stored text
                // does not depend on the culture. A value that is no date, such as the list, gives
                // the default.
                CultureInfo.CurrentCulture = new CultureInfo("en-US");
                QvPlayerPrefs.SetDate("date", date);
                CultureInfo.CurrentCulture = new CultureInfo("de-DE");
                Assert.Equal(date, QvPlayerPrefs.GetDate("date", default));
                Assert.Equal(date, QvPlayerPrefs.GetDate("list", date));
            }
            finally
            {
                // The culture outlives this lambda, so it is put back even when an assertion
                // fails.
                CultureInfo.CurrentCulture = before;
            }
        });
    }

    [Fact]
    public void Every_save_notes_who_saved_and_when()
    {
        using var host = new GameHost();
        host.Run(() =>
        {
            QvPlayerPrefs.Init();
            Assert.Equal((new Version(0, 0, 0), DateTime.MinValue), (QvPlayerPrefs.LastSavedVersion, QvPlayerPrefs.LastSavedDate));

            QvPlayerPrefs.SetInt("other", 1);
            // Clearing removes "other" but notes version and date anew, so it counts as a save
            // itself.
            QvPlayerPrefs.ClearPrefs();
            Assert.False(QvPlayerPrefs.HasKey("other"));
            Assert.Equal("1.8", QvPlayerPrefs.GetString("Qv_ShardCodeVersion"));
            Assert.Equal(GameTime.UtcNow, QvPlayerPrefs.GetDate("Qv_LastSaveDate", default).ToUniversalTime());
        });
    }

    private GameHost NewHost() => new() { DataFolder = _folder };
}
