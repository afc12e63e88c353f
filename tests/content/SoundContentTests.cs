using Tests.EngineLayer;

namespace Tests.Content;

public class SoundContentTests
{
    [Fact]
    public void Every_sound_can_be_heard()
    {
        using var host = new GameHost();
        var device = new HandDevice();
        var failed = new List<string>();
        host.Logged += entry => failed.Add(entry.Message);
        host.Run(() =>
        {
            host.Part<SoundSystem>().Device = device;
            var source = host.Scenes.Active.Add("radio").Add<AudioSource>();
            var files = new ContentStore(ContentStore.FindFolder()!).Catalogue.Files.FindAll(file => file.Id.EndsWith(".ogg", StringComparison.Ordinal));
            Assert.NotEmpty(files);
            foreach (var file in files)
            {
                var name = file.Id["sounds/".Length..^".ogg".Length];
                source.PlayOneShot((AudioClip)Assets.System.Find($"sound:{name}")!);
                if (!SpinWait.SpinUntil(() => MathF.Abs(device.Play(0.01).Left) > 0.002f, TimeSpan.FromSeconds(20)))
                    failed.Add($"{name} is silent");
                source.Stop();
                device.Play(0.1);
            }
        });
        host.Step(0);
        Assert.Empty(failed);
    }
}
