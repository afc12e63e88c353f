/*
 * Checks the log file from outside: each test attaches a LogFile to a host, logs inside Run,
 * leaves the inner using block so that the log is disposed, and only then reads the disk.
 */
namespace Tests;

public class LogFileTests
{
    [Fact]
    public void A_folder_that_takes_nothing_costs_only_the_lines_written_meanwhile()
    {
        using var host = new GameHost();
        var path = Path.Combine(host.DataFolder, "log.txt");
        // A directory at the log's own path keeps the file from being opened until it is deleted.
        var obstacle = Directory.CreateDirectory(path);
        using (var log = new LogFile(path))
        {
            log.Attach(host);
            host.Run(() => Log.Info("first"));
            obstacle.Delete();
            host.Run(() => Log.Info("second"));
        }
        Assert.EndsWith("Info: second", Assert.Single(File.ReadAllLines(path)));
    }

    [Fact]
    public void The_files_hold_the_last_lines_but_no_details_and_do_not_grow_without_end()
    {
        using var host = new GameHost();
        var path = Path.Combine(host.DataFolder, "log.txt");
        using (var log = new LogFile(path))
        {
            log.Attach(host);
            host.Run(() =>
            {
                // 160 messages of 100,000 characters make about 16 million, far above the upper
                // bound of 10.3 million bytes, so older text must have been dropped.
                for (var i = 0; i < 160; i++)
                    Log.Error(new string('x', 100_000));
                Log.Info("last");
                Log.Detail("a coin");
            });
        }
        Assert.EndsWith("Info: last", File.ReadLines(path).Last());
        Assert.InRange(Directory.GetFiles(host.DataFolder, "log*").Sum(file => new FileInfo(file).Length), 5_000_000, 10_300_000);
    }
}
