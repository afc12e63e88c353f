/*
 * Checks what the game leaves on disk for its developers, and how little of it may pile up or go
 * wrong. The tests open hosts through Start on one temporary folder, so a second host there sees
 * the files of the first as a later run would. Errors logged inside a host become crash reports
 * once it is stepped, which is why a Step stands between logging and reading. Disposing a host
 * counts as a clean end of its run.
 */
using Services;

namespace Tests.Analytics;

/// <summary>The files that the game keeps for its developers: crash reports, the recording of events, the device id.</summary>
public sealed class LocalRecordsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("records").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void An_error_is_filed_once_and_only_the_newest_reports_and_breadcrumbs_stay()
    {
        using var host = Start(out var reports);
        host.Run(() =>
        {
            for (var i = 1; i <= 30; i++)
            {
                reports.LeaveBreadcrumb($"step {i}");
                Log.Warning("harmless");
                Log.Error($"fault {i}");
                // The repeated error must not be filed again. Of 30 different faults the newest 20
                // stay, 11 to 30, and the last report holds the newest 25 breadcrumbs, 6 to 30.
                Log.Error($"fault {i}");
            }
        });
        host.Step(0.1);

        var filed = host.Run(reports.Read);
        Assert.Equal(Enumerable.Range(11, 20).Select(i => $"fault {i}"), filed.Select(report => report.Message));
        Assert.Equal(Enumerable.Range(6, 25).Select(i => $"step {i}"), filed[^1].Breadcrumbs.Select(crumb => crumb.Message));
        Assert.Contains(filed[^1].Stack, line => line.Contains(nameof(LocalRecordsTests), StringComparison.Ordinal));
    }

    [Fact]
    public void The_error_of_another_thread_is_completed_by_the_main_thread_and_a_failing_callback_files_no_second_one()
    {
        using var host = Start(out var reports);
        var threads = new List<int>();
        // The callback both logs an error and throws, and neither may lead to another report or
        // another call.
        reports.OnSend += _ =>
        {
            threads.Add(Environment.CurrentManagedThreadId);
            Log.Error("from the callback");
            throw new InvalidOperationException();
        };
        var other = new Thread(() => host.Run(() => Log.Error("from afar")));
        other.Start();
        other.Join();
        host.Step(0.1);
        // A second step would bring out a report that the callback had wrongly caused.
        host.Step(0.1);

        Assert.Equal([Environment.CurrentManagedThreadId], threads);
        Assert.Equal("from afar", Assert.Single(host.Run(reports.Read)).Message);
    }

    [Fact]
    public void Only_a_run_without_a_clean_end_counts_as_crashed()
    {
        Start(out var first).Dispose();
        using (Start(out var second))
        {
            Assert.False(first.LastRunCrashed || second.LastRunCrashed);
            // Marks the run as crashed, and the orderly disposal that follows does not take this
            // back.
            second.FileCrash(new InvalidOperationException("the end"));
        }
        using var host = Start(out var third);
        Assert.True(third.LastRunCrashed);
        Assert.True(Assert.Single(host.Run(third.Read)).Unhandled);
    }

    [Fact]
    public void A_folder_that_takes_nothing_causes_no_further_error()
    {
        // Plain files under the names of the two folders make writing into them fail, with no need
        // to change access rights.
        File.WriteAllText(Path.Combine(_folder, "crashes"), "");
        File.WriteAllText(Path.Combine(_folder, "analytics"), "");
        using var host = Start(out _);
        var errors = 0;
        host.Logged += entry => errors += entry.Level >= LogLevel.Error ? 1 : 0;
        host.Run(() =>
        {
            // Without consent the recording would not try to write, and its failure would go
            // untested.
            Preferences.SetInt(AnalyticsConsent.Key, 1);
            Attribution.Current.ReportEvent("lost");
            Log.Error("fault");
        });
        host.Step(0.1);
        Assert.Equal(1, errors);
    }

    [Fact]
    public void The_recording_needs_a_yes_and_stays_within_two_files()
    {
        using var host = Start(out _);
        host.Run(() =>
        {
            var recording = AnalyticsRecording.Current;
            Attribution.Current.ReportAdRevenue("ads", "USD", 0.02);
            Assert.Empty(recording.Read());

            Preferences.SetInt(AnalyticsConsent.Key, 1);
            for (var i = 0; i < 35; i++)
                recording.Add("Test", $"event {i}", new Dictionary<string, string> { ["text"] = new('x', 99_000) });
            // Ten events of 99,000 characters go to a file. Of 10, 10, 10 and 5 the last two files
            // stay, which leaves events 20 to 34.
            Assert.Equal(Enumerable.Range(20, 15).Select(i => $"event {i}"), recording.Read().Select(line => line.Event));

            recording.Delete();
            Assert.Empty(Directory.GetFiles(Path.Combine(_folder, "analytics")));
        });
    }

    [Fact]
    public void The_device_id_stays_with_its_folder()
    {
        using GameHost first = Start(out _), again = Start(out _), elsewhere = new();
        // Both hosts are open at once on the same folder, whereas the third has no DataFolder set
        // and so gets an id of its own.
        Assert.Equal(first.Run(() => DeviceId.Current), again.Run(() => DeviceId.Current));
        Assert.NotEqual(first.Run(() => DeviceId.Current), elsewhere.Run(() => DeviceId.Current));
    }

    /// <summary>
    /// The caller has to dispose the host, or the next one on this folder finds a run without an
    /// end.
    /// </summary>
    private GameHost Start(out LocalCrashReports reports)
    {
        var host = new GameHost { DataFolder = _folder };
        reports = host.Part<LocalCrashReports>();
        host.Run(reports.Start);
        return host;
    }
}
