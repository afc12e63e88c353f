/*
 * Starts the local server again and again on one folder and checks what survives in backend.db,
 * and what happens when the file, the machine's date or the content is wrong. The usual path is to
 * start a host, close it, alter the file with Change, and start a second host that must cope. The
 * first host has to be closed before the next start, which is why hosts sit in using blocks. The
 * folder belongs to one test case, and Dispose deletes it with all that was written there.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Harrowdell.Networking.Exceptions;
using Microsoft.Data.Sqlite;
using Services;

namespace Tests.Online;

public class LocalBackendTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("backend").FullName;

    private string FilePath => Path.Combine(_folder, "backend.db");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Answers_come_on_a_later_frame_and_everything_is_there_at_the_next_start()
    {
        // Declared outside the blocks, since the id from the first start is compared with that of
        // the second.
        string? player;
        using (var game = new OnlineHost(_folder))
        {
            player = game.Player?.PlayerId;
            var save = game.Host.Run(() => game.Backend.Saves.Save(new Dictionary<string, object> { ["a"] = "text", ["b"] = true, ["c"] = new[] { "x" } }));
            // The task is looked at before any frame has passed; Await would step frames by itself
            // and hide an answer that came at once.
            Assert.False(save.IsCompleted);
            game.Host.Step(0.02);
            Assert.True(save.IsCompletedSuccessfully);
        }
        using (var game = new OnlineHost(_folder))
        {
            Assert.Equal(player, game.Player?.PlayerId);
            // Values come back as text: a string as it was, anything else here as JSON, so true
            // becomes "true" and the array ["x"].
            Assert.Equal(new Dictionary<string, string> { ["a"] = "text", ["b"] = "true", ["c"] = """["x"]""" }, game.Await(game.Backend.Saves.LoadAll));

            // Deleting ends the session as well, so the next sign-in makes a new player with a new
            // id and no saved items.
            Assert.True(game.Await(game.Authentication.DeleteUserAccount));
            Assert.Null(game.Player?.PlayerId);
            game.Await(() => game.Authentication.AuthenticateAnonymously(false));
            Assert.NotEqual(player, game.Player?.PlayerId);
            Assert.Empty(game.Await(game.Backend.Saves.LoadAll));
        }
    }

    /// <summary>Starts with eight hours between them, by how many hours the machine's date is wrong at each, and how many the server's time moves on until the next.</summary>
    [Theory]
    [InlineData(new double[] { 0, 0, 0 }, new double[] { 8, 8 })]
    [InlineData(new double[] { 0, -96_000, -96_000, 0, 0 }, new double[] { 0, 8, 16, 8 })]
    [InlineData(new double[] { 0, -96_000, -20, 0 }, new double[] { 0, 0, 24 })]
    [InlineData(new double[] { 0, 8760, 0, 0, 0 }, new double[] { 8768, 0, 8, 8 })]
    public void The_servers_time_never_goes_back_and_runs_on_while_the_date_is_behind_it(double[] errors, double[] passed)
    {
        var times = new List<DateTime>();
        for (var start = 0; start < errors.Length; start++)
        {
            var clock = new ManualClock();
            // The machine's date in hours is 8 * start + error. For errors 0, -96000, -96000, 0, 0
            // it reads 0, -95992, -95984, 24, 32. The server stays at 0, runs on by the 8 hours
            // between the two wrong dates, then catches up to 24 and 32: steps of 0, 8, 16, 8.
            clock.UtcNow += TimeSpan.FromHours(8 * start + errors[start]);
            // Disposed at the end of each turn, so the next start finds the file closed and has
            // only the file to remember the time by.
            using var host = new GameHost(clock) { DataFolder = _folder };
            var opened = host.Run(() => host.Part<LocalBackend>().Open("production"));
            host.Step(0.02);
            Assert.True(opened.IsCompletedSuccessfully);
            times.Add(host.Part<LocalBackend>().Now);
        }
        // Pairs each start with the next, so five starts give four steps. Rounding swallows the
        // short frames stepped in between.
        Assert.Equal(passed, times.Zip(times.Skip(1), static (one, next) => Math.Round((next - one).TotalHours)));
    }

    /// <summary>The player's progress does not depend on the file, so it must never keep anyone from playing.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4096)]
    public void A_damaged_file_is_put_aside(int bytesLeftWhole)
    {
        // A start and a stop leave a sound file to damage.
        new OnlineHost(_folder).Dispose();
        var bytes = File.ReadAllBytes(FilePath);
        // Overwrites everything from the given offset on: 0 destroys SQLite's header too, while
        // 4096 leaves it whole, so the file still looks like a database at first.
        bytes.AsSpan(bytesLeftWhole).Fill((byte)'?');
        File.WriteAllBytes(FilePath, bytes);
        using var game = new OnlineHost(_folder);

        Assert.NotNull(game.Player?.PlayerId);
        Assert.True(File.Exists(FilePath + ".damaged"));
        Assert.Contains(game.Log, entry => entry.Level == LogLevel.Error && entry.Message.Contains("damaged"));
    }

    /// <summary>What the file remembers is a help. Whatever it says instead, the game starts with the server's own settings and time.</summary>
    [Theory]
    [InlineData("REPLACE INTO device VALUES ('settings', '{\"a\":\"b\"')")]
    [InlineData("REPLACE INTO device VALUES ('settings', '{\"a\":null}')")]
    [InlineData("REPLACE INTO device VALUES ('clock', 'abc')")]
    [InlineData("REPLACE INTO device VALUES ('clock', '9000000000000000000')")]
    [InlineData("REPLACE INTO device VALUES ('time', '12x 34')")]
    [InlineData("REPLACE INTO device VALUES ('time', '3155378975999999999 639032112201666465')")]
    [InlineData("REPLACE INTO device VALUES ('time', '639042112201666465 7')")]
    [InlineData("ALTER TABLE setting RENAME COLUMN value TO valve", true)]
    [InlineData("DROP TABLE setting; CREATE VIEW setting AS WITH RECURSIVE r(key, value) AS (SELECT 'a', 'b' UNION ALL SELECT key || 'x', value FROM r) SELECT * FROM r", true)]
    public void Nonsense_in_the_file_is_forgotten(string sql, bool isPutAside = false)
    {
        string? player;
        using (var game = new OnlineHost(_folder))
            player = game.Player?.PlayerId;
        Change(FilePath, sql);
        using (var game = new OnlineHost(_folder))
        {
            // A bad value in device costs nothing and the player stays the same. A setting table
            // that cannot be used puts the whole file aside, and with it the account, so a new
            // player is expected. The recursive view is such a table: it has no last row.
            Assert.Equal(!isPutAside, player == game.Player?.PlayerId);
            Assert.Equal(isPutAside, File.Exists(FilePath + ".damaged"));
            Assert.Equal("1.0.0", game.Backend.Settings.Held["MinimumAppVersionAndroid"]);
            // Up to one day of difference is allowed, so a stored time that lies far off must not
            // have been taken over.
            Assert.Equal(0, (game.Backend.Now - game.Host.Clock.UtcNow).TotalDays, 1.0);
        }
    }

    [Fact]
    public void Content_that_could_not_be_read_once_is_read_when_it_can_and_nothing_else_is_told_of_it()
    {
        var built = ContentStore.FindFolder()!;
        var catalogue = Catalogue.Read(Path.Combine(built, Catalogue.FileName));
        // Cuts the catalogue down to the server's bundle, so that one file is enough for a content
        // folder.
        catalogue.Bundles.RemoveAll(static bundle => bundle.Name != "server");
        catalogue.Files.RemoveAll(static file => file.Bundle != "server");
        catalogue.Write(Path.Combine(_folder, Catalogue.FileName));
        var (from, bundle) = (Path.Combine(built, catalogue.Bundles[0].File), Path.Combine(_folder, catalogue.Bundles[0].File));
        File.Copy(from, bundle);
        using var host = new GameHost();
        host.SetPart(host.Run(() => new AssetSystem(_folder)));
        // The bundle goes only after the asset system was made with it in place, so it is the
        // opening that meets the missing file.
        File.Delete(bundle);
        var unheard = 0;
        TaskScheduler.UnobservedTaskException += Count;
        Assert.IsType<FileNotFoundException>(Open());
        File.Copy(from, bundle);
        // The same host tries again, so the first failure must not have been kept as the answer.
        Assert.Null(Open());
        // The runtime reports an unobserved exception only when the failed task is finalized, so
        // the collection is forced before counting.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The event is static and would otherwise go on calling this handler after the test.
        TaskScheduler.UnobservedTaskException -= Count;
        Assert.Equal(0, unheard);

        Exception? Open()
        {
            var opened = host.Run(() => host.Part<LocalBackend>().Open("production"));
            host.Step(0.02);
            // Reading Exception marks this task as observed, so only other tasks that failed along
            // with it can be counted. It is null when the opening succeeded.
            return opened.Exception?.InnerException;
        }

        // The event covers the whole process, so only failures about this very bundle count.
        void Count(object? sender, UnobservedTaskExceptionEventArgs failed) =>
            unheard += failed.Exception.InnerException is FileNotFoundException { FileName: { } missing } && missing == bundle ? 1 : 0;
    }

    /// <summary>The file may be full, or in the hands of another game: a call fails, and the next one works again.</summary>
    [Fact]
    public void A_file_that_cannot_be_written_is_a_server_with_trouble()
    {
        using var game = new OnlineHost(_folder);
        using (var other = new SqliteConnection($"Data Source={FilePath};Pooling=False"))
        {
            other.Open();
            // Not deferred, so the write lock is taken at once; a deferred transaction would hold
            // nothing until its first write.
            using var busy = other.BeginTransaction(System.Data.IsolationLevel.Serializable, deferred: false);
            Assert.Throws<NetworkingUnavailableException>(Save);
        }
        // Leaving the block rolled the transaction back and freed the lock; the same game must
        // save without a new start.
        Save();

        void Save() => game.Await(() => game.CloudSaves.ForceSaveItemsAsync(new() { ["a"] = "b" }));
    }

    /// <summary>The table refuses it, as a full disk would.</summary>
    [Fact]
    public void A_time_that_cannot_be_noted_keeps_nobody_out()
    {
        string? player;
        using (var game = new OnlineHost(_folder))
            player = game.Player?.PlayerId;
        // Replaces device by a table that refuses the key 'time'. The other rows are copied, so
        // the account can still be found; copying 'time' would break the new table's own check.
        Change(FilePath,
            """
            ALTER TABLE device RENAME TO willing;
            CREATE TABLE device (key TEXT PRIMARY KEY, value TEXT NOT NULL CHECK (key <> 'time'));
            INSERT INTO device SELECT * FROM willing WHERE key <> 'time';
            """);
        using (var game = new OnlineHost(_folder))
            Assert.Equal(player, game.Player?.PlayerId);
    }

    [Fact]
    public void Passwords_open_only_their_own_account_and_are_nowhere_in_the_file()
    {
        const string password = "correct horse";
        using (var game = new OnlineHost(_folder))
        {
            var owner = game.Player?.PlayerId;
            Assert.True(game.Await(() => game.Authentication.RegisterUsernamePassword("Mara", password)));
            game.Await(game.Authentication.DeleteUserAccount);
            game.Await(() => game.Authentication.AuthenticateAnonymously(false));
            // The deleted account has freed its name, so another player can register it.
            Assert.True(game.Await(() => game.Authentication.RegisterUsernamePassword("mara", password)));
            var other = game.Player?.PlayerId;
            Assert.NotEqual(owner, other);

            Assert.False(game.Await(() => game.Authentication.LogInUsernamePassword("mara", "wrong horse")));
            // Whoever was here before goes on playing.
            Assert.Equal(other, game.Player?.PlayerId);
            // Names match whatever their case: "MARA" finds the account registered as "mara".
            Assert.True(game.Await(() => game.Authentication.LogInUsernamePassword("MARA", password)));
            Assert.Equal(other, game.Player?.PlayerId);
            Assert.DoesNotContain(game.Log, entry => entry.Message.Contains(password) || entry.Message.Contains(game.Player!.AccessToken));
        }
        // Latin1 turns each byte into one character, so the binary file can be searched as text.
        Assert.DoesNotContain(password, Encoding.Latin1.GetString(File.ReadAllBytes(FilePath)), StringComparison.Ordinal);
    }

    /// <summary>Monday 10:00 and Thursday 18:00 an event begins, every day at 4:00 a battle; in between the next one is announced.</summary>
    [Theory]
    [InlineData("2026-01-05T05:59:59", "ev-SG_settings_52", "2026-01-01T18:00:00", "DailyBattle_02", "2026-01-05T04:00:00")]
    [InlineData("2026-01-05T06:00:00", "ev-LH_settings_53", "2026-01-05T10:00:00", "DailyBattle_02", "2026-01-05T04:00:00")]
    [InlineData("2026-01-08T14:00:00", "ev-SG_settings_53", "2026-01-08T18:00:00", "DailyBattle_02", "2026-01-08T04:00:00")]
    [InlineData("2026-01-09T03:30:00", "ev-SG_settings_53", "2026-01-08T18:00:00", "DailyBattle_03", "2026-01-09T04:00:00")]
    [InlineData("2026-12-07T12:00:00", "ev-LH_settings_02", "2026-12-07T10:00:00", "DailyBattle_02", "2026-12-07T04:00:00")]
    public void The_calendar_always_has_an_event_and_a_battle(string now, string activity, string start, string battle, string battleStart)
    {
        using var game = new OnlineHost(_folder);
        game.Backend.JumpClock(DateTime.Parse(now, CultureInfo.InvariantCulture) - game.Backend.Now);
        // Held keeps what the last fetch brought, so the fetch has to follow the jump.
        game.Await(() => game.Backend.Settings.Fetch());

        // An event stays until its end and the next is announced from then on. The one from 1
        // January 18:00 lasts 84 hours, to 5 January 06:00: at 05:59:59 it is still named, a
        // second later the one that starts at 10:00.
        Assert.Equal((activity, start), Read("EventSchedule"));
        Assert.Equal((battle, battleStart), Read("DailyBattleSchedule"));

        (string?, string?) Read(string key)
        {
            using var schedule = JsonDocument.Parse(game.Backend.Settings.Held[key]);
            return (schedule.RootElement.GetProperty("activityKey").GetString(), schedule.RootElement.GetProperty("startDate").GetString());
        }
    }

    [Fact]
    public void A_server_that_is_silent_leaves_the_settings_of_the_last_start()
    {
        using (var game = new OnlineHost(_folder))
        {
            game.Backend.ChangeSetting("MinimumAppVersionAndroid", "1.3.0");
            game.Await(() => game.Backend.Settings.Fetch());
            // Takes the change back without fetching, so the file still holds 1.3.0 while the
            // server is at 1.0.0 again.
            game.Backend.ChangeSetting("MinimumAppVersionAndroid", null);
        }
        using (var game = new OnlineHost(_folder))
        {
            game.Backend.Line.IsServerUp = false;
            var answers = new List<SettingsAnswer>();
            game.Backend.Settings.Fetched += answers.Add;
            // Await would rethrow an exception, so a failed fetch must end normally and tell of
            // the failure only through Fetched, once.
            game.Await(() => game.Backend.Settings.Fetch());
            Assert.Equal([new SettingsAnswer(SettingsStatus.Failed, SettingsOrigin.Cached)], answers);
            Assert.Equal("1.3.0", game.Backend.Settings.Held["MinimumAppVersionAndroid"]);

            game.Backend.Line.IsServerUp = true;
            game.Await(() => game.Backend.Settings.Fetch());
            Assert.Equal("1.0.0", game.Backend.Settings.Held["MinimumAppVersionAndroid"]);
        }
    }

    /// <summary>
    /// Runs one or more SQL statements on a server file over a connection of its own;
    /// LeaderboardTests uses it too.
    /// </summary>
    internal static void Change(string path, string sql)
    {
        // A pooled connection would keep the file open after it is disposed, in the way of the
        // next start and of deleting the folder.
        using var file = new SqliteConnection($"Data Source={path};Pooling=False");
        file.Open();
        using var command = file.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }
}
