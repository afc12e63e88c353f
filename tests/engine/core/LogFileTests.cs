namespace Tests;

public class LogFileTests
{
    [Fact]
    public void A_folder_that_takes_nothing_costs_only_the_lines_written_meanwhile()
    {
        using var host = new GameHost();
        var path = Path.Combine(host.DataFolder, "log.txt");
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
}
