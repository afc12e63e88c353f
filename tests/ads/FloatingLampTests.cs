using System.Text.Json;
using Marrowby.Framework.Experimental;
using Vessick.Networking;

namespace Tests.Ads;

public sealed class FloatingLampTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Rewards_are_drawn_by_their_weight() => _host.Run(() =>
    {
        EngineRandom.Seed(1);
        var data = FloatingAdData.CreateInstance(new FloatingAdSettings { rewards = [new() { chanceWeight = 1 }, new() { chanceWeight = 3 }] });
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => data.GetRandomReward().chanceWeight == 3), 700, 800);
    });

    [Fact]
    public void The_lamp_of_a_player_without_a_server_is_the_one_that_the_server_sends() => _host.Run(() =>
    {
        using var server = JsonDocument.Parse(Engine.Assets.Read("server/settings.json"));
        var remote = Records.Read<FloatingAdSettings>(System.Text.Encoding.UTF8.GetBytes(server.RootElement.GetProperty("DefaultFloatingAdData").GetRawText()), DataFormat.JSON)!;
        Assert.Equal(FloatingAdData.CreateInstance(remote).ToString(), AdManager.AdsData.OfType<FloatingAdData>().Single(static data => data.Enabled).ToString());
    });
}
