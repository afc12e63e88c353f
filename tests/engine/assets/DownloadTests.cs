using ContentBuilder;

namespace Tests.EngineLayer;

public sealed class DownloadTests : IDisposable
{
    private const string Square = """<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30" fill="#ff0000"/></svg>""";

    private readonly string _folder = Directory.CreateTempSubdirectory("downloads").FullName;
    private GameHost _host;
    private AssetSystem _assets;

    public DownloadTests()
    {
        Write("downloads.json", """{"files": ["rooms/later", "sounds/later"]}""");
        Write("rooms/first.svg", Square);
        Write("rooms/later.svg", Square);
        Write("sounds/later.ogg", "la la la");
        (_host, _assets) = Launch();
    }

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void What_is_missing_is_asked_for_fetched_and_there_for_good()
    {
        Assert.True(_assets.HasPicture("rooms/first"));
        Assert.False(_assets.HasPicture("rooms/later"));
        _host.Run(() => Assert.Null(_assets.Picture("rooms/later").Page));

        Assert.True(Wait(() => _assets.Downloads.FindUpdate()));
        _host.Run(_assets.Downloads.Update);
        var missing = _assets.Downloads.MissingBytes;
        var download = Fetch();
        Assert.Null(download.Failure);
        Assert.True(missing > 0);
        Assert.Equal((missing, missing, 0), (download.TotalBytes, download.DownloadedBytes, _assets.Downloads.MissingBytes));
        Assert.Equal("la la la"u8, _assets.Read("sounds/later.ogg")!);
        _host.Run(() => Assert.Equal(40, _assets.Picture("rooms/later").Source.Width));

        _host.Dispose();
        (_host, _assets) = Launch();
        Assert.True(_assets.HasPicture("rooms/later"));
        Assert.False(Wait(() => _assets.Downloads.FindUpdate()));

        // Damaged on the player's disk since: it is fetched again.
        var song = Directory.GetFiles(Path.Combine(_folder, "player", "downloads"), "sounds*").Single();
        File.WriteAllText(song, "la la lo");
        Wait(() => _assets.Downloads.FindUpdate());
        Assert.Equal("la la la".Length, _assets.Downloads.MissingBytes);
    }

    [Fact]
    public void A_download_comes_no_faster_than_told_and_tells_how_far_it_is()
    {
        Write("sounds/later.ogg", new string('x', 1_000_000));
        Build();
        Wait(() => _assets.Downloads.FindUpdate());
        _host.Run(_assets.Downloads.Update);
        _assets.Downloads.BytesPerSecond = 1_000_000;
        var start = _host.Clock.RealSeconds;
        var download = _host.Run(() => _assets.Downloads.Start());
        StepUntil(() => download.DownloadedBytes > 500_000);
        Assert.InRange(_host.Clock.RealSeconds - start, 0.4, 60);
        Assert.False(download.IsDone);
        StepUntil(() => download.IsDone);
        Assert.InRange(_host.Clock.RealSeconds - start, 0.9, 60);
    }

    [Fact]
    public void Every_step_can_fail_and_be_tried_again()
    {
        var source = new FaultySource(_assets.Downloads.Source);
        _assets.Downloads.Source = source;
        source.Fault = "catalogue.json";
        Assert.Throws<IOException>(() => Wait(() => _assets.Downloads.FindUpdate()));

        source.Fault = "sounds";
        Assert.True(Wait(() => _assets.Downloads.FindUpdate()));
        _host.Run(_assets.Downloads.Update);
        Assert.IsType<IOException>(Fetch().Failure);
        source.Fault = null;
        source.Damage = "sounds";
        Assert.IsType<InvalidDataException>(Fetch().Failure);
        // What arrived whole before is not fetched again.
        Assert.True(_assets.HasPicture("rooms/later"));
        Assert.Equal("la la la".Length, _assets.Downloads.MissingBytes);

        source.Damage = null;
        var downloads = Path.Combine(_folder, "player", "downloads");
        var song = Catalogue.Read(Path.Combine(downloads, Catalogue.FileName)).Bundles.Find(static bundle => bundle.Name.StartsWith("sounds", StringComparison.Ordinal))!;
        var obstacle = Directory.CreateDirectory(Path.Combine(downloads, song.File));
        Assert.IsType<DownloadNotKeptException>(Fetch().Failure);
        obstacle.Delete();
        Assert.Equal(2, Directory.GetFiles(downloads).Length);
        Assert.Null(Fetch().Failure);
        Assert.Equal(0, _assets.Downloads.MissingBytes);
    }

    [Fact]
    public void What_a_new_catalogue_no_longer_lists_goes_when_all_else_is_there()
    {
        Wait(() => _assets.Downloads.FindUpdate());
        _host.Run(_assets.Downloads.Update);
        Fetch();
        Write("sounds/later.ogg", "a new song");
        Build();
        Assert.True(Wait(() => _assets.Downloads.FindUpdate()));
        _host.Run(_assets.Downloads.Update);
        Assert.Equal("a new song".Length, _assets.Downloads.MissingBytes);
        Assert.Equal(2, Directory.GetFiles(Path.Combine(_folder, "player", "downloads"), "*.bundle").Length);
        Fetch();
        Assert.Equal("a new song"u8, _assets.Read("sounds/later.ogg")!);
        Assert.Equal(2, Directory.GetFiles(Path.Combine(_folder, "player", "downloads"), "*.bundle").Length);
    }

    [Theory]
    [InlineData("{}garbage")]
    [InlineData("{\"error\": \"Down for maintenance\"}")]
    [InlineData("{\"bundles\": [{\"name\": \"x\", \"file\": \"x.bundle\"}], \"files\": [{\"id\": \"a\", \"bundlf\": \"x\"}]}")]
    [InlineData("""{"bundles": [{"name": "x", "file": "../../x.bundle", "size": 1, "hash": "", "source": ""}]}""")]
    public void A_catalogue_that_makes_no_sense_is_refused_and_replaced_where_one_was_kept(string json)
    {
        var path = Path.Combine(_folder, "built", "downloads", "catalogue.json");
        var good = File.ReadAllBytes(path);
        File.WriteAllText(path, json);
        Assert.Throws<InvalidDataException>(() => Wait(() => _assets.Downloads.FindUpdate()));

        File.WriteAllBytes(path, good);
        _host.Dispose();
        var kept = Directory.CreateDirectory(Path.Combine(_folder, "player", "downloads"));
        File.WriteAllText(Path.Combine(kept.FullName, "catalogue.json"), json);
        (_host, _assets) = Launch();
        Assert.True(Wait(() => _assets.Downloads.FindUpdate()));
        _host.Run(_assets.Downloads.Update);
        Assert.Null(Fetch().Failure);
        Assert.True(_assets.HasPicture("rooms/later"));
    }

    private (GameHost, AssetSystem) Launch()
    {
        Build();
        var host = new GameHost { DataFolder = Path.Combine(_folder, "player") };
        return (host, host.Run(() => new AssetSystem(Path.Combine(_folder, "built"))));
    }

    private void Build() => ContentBuild.Run(Path.Combine(_folder, "source"), Path.Combine(_folder, "built"));

    private ContentDownload Fetch()
    {
        var download = _host.Run(() => _assets.Downloads.Start());
        StepUntil(() => download.IsDone);
        return download;
    }

    private T Wait<T>(Func<Task<T>> start)
    {
        var task = _host.Run(start);
        StepUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    private void StepUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        _host.Step(0.01);
        return condition();
    }, 60_000));

    private void Write(string name, string text)
    {
        var path = Path.Combine(_folder, "source", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>A server that fails, or sends something else, for files whose names begin so.</summary>
    private sealed class FaultySource(IContentSource real) : IContentSource
    {
        public string? Fault;
        public string? Damage;

        public async Task<Stream> Open(string file, CancellationToken cancel)
        {
            if (Fault is not null && file.StartsWith(Fault, StringComparison.Ordinal))
                throw new IOException("The line is dead.");
            return Damage is not null && file.StartsWith(Damage, StringComparison.Ordinal) ? new MemoryStream("la la lo"u8.ToArray()) : await real.Open(file, cancel);
        }
    }
}
