namespace Tests.EngineLayer;

public sealed class AssetReferenceTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<LogEntry> _log = [];
    private int _made;

    public AssetReferenceTests()
    {
        _host.Logged += _log.Add;
        _host.Run(() => Assets.System.Register("thing", name => name == "lamp" ? $"lamp {++_made}" : null));
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void An_asset_is_loaded_once_on_a_later_frame_and_kept_while_anyone_uses_it()
    {
        var (one, other) = (new AssetReference<string>("thing:lamp"), new AssetReference<string>("thing:lamp"));
        var loads = _host.Run(() => new[] { one.Load(), one.Load(), other.Load() });
        Assert.Equal((AssetState.Loading, null), (one.State, one.Asset));
        _host.Step(0.01);
        _host.Step(0.01);
        Assert.All(loads, load => Assert.Equal("lamp 1", load.Result));
        Assert.Equal((AssetState.Loaded, "lamp 1"), (one.State, one.CurrentAsset));

        _host.Run(one.Release);
        _host.Run(one.Release);
        Assert.Equal("lamp 1", LoadNow(one));
        _host.Run(one.Release);
        _host.Run(other.Release);
        Assert.Equal("lamp 2", LoadNow(one));
    }

    [Fact]
    public void One_that_is_released_on_its_way_is_not_kept()
    {
        var reference = new AssetReference<string>("thing:lamp");
        _host.Run(reference.Load);
        _host.Run(reference.Release);
        _host.Step(0.01);
        _host.Step(0.01);
        Assert.Equal(AssetState.None, reference.State);
        Assert.Equal("lamp 2", LoadNow(reference));
    }

    [Theory]
    [InlineData("thing:ghost", "There is no asset \"thing:ghost\".")]
    [InlineData("", "There is no asset \"\".")]
    [InlineData("picture:ui/logo", "\"picture:ui/logo\" is a Sprite, not a String.")]
    public void A_failed_load_answers_none_and_says_so_once(string id, string message)
    {
        var reference = new AssetReference<string>(id);
        Assert.Null(LoadNow(reference));
        Assert.Equal(AssetState.Failed, reference.State);
        Assert.Equal([message], _log.Select(entry => entry.Message));
    }

    private string? LoadNow(AssetReference<string> reference)
    {
        var load = _host.Run(reference.Load);
        _host.Step(0.01);
        _host.Step(0.01);
        return load.Result;
    }
}
