using Vessick.Presentation;

namespace Tests.Screens.Main;

public sealed class FadeControllerTests : IDisposable
{
    private readonly GameHost _host = new(new ManualClock());

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Nothing_fades_before_the_controller_is_ready() => _host.Run(() =>
    {
        var fader = new SceneObject("Asleep").Add<Fader>();
        fader.TweenFadeIn();
        fader.TweenFadeOut();
        Assert.Null(fader.Last);
    });

    /// <summary>Out, in and in again: how long each takes, and the lowest opacity on its way.</summary>
    [Theory]
    [InlineData(true, false, new[] { 1.7f, 1.7f, 1.7f }, new[] { 0f, 0, 0 })]
    [InlineData(true, true, new[] { 1, 1, 1.7f }, new[] { 1f, 1, 0 })]
    [InlineData(false, false, new[] { 1f, 1, 1 }, new[] { 1f, 1, 1 })]
    public void A_suppression_keeps_the_picture_opaque_for_one_fade_out_and_in(bool fadesAlpha, bool isSuppressed, float[] seconds, float[] opacities) => _host.Run(() =>
    {
        var fader = _host.Scenes.Active.Add("Room").Add<Fader>();
        fader.applyAlphaFade = fadesAlpha;
        if (isSuppressed)
            fader.SuppressNextAlphaFade();
        for (var i = 0; i < 3; i++)
        {
            (i == 0 ? (Action)fader.TweenFadeOut : fader.TweenFadeIn)();
            var lowest = fader.Material.GetFloat("_UpgradeFade");
            Assert.Equal(seconds[i], fader.Last!.TotalSeconds, 3);
            for (var frame = 0; frame < 18; frame++)
            {
                _host.Step(0.1);
                lowest = MathF.Min(lowest, fader.Material.GetFloat("_UpgradeFade"));
            }
            Assert.Equal((opacities[i], i == 0 ? 1 : 0, i + 1), (lowest, fader.Material.GetFloat("_UpgradeColOverride"), fader.Ends));
        }
    });

    private sealed class Fader : BaseFadeController
    {
        public Material Material { get; } = new(Shaders.Picture);
        public Tween? Last { get; private set; }
        public int Ends { get; private set; }

        protected override void DoFadeIn() => Last = TweenFadeInMaterial(Material, _ => Ends++);

        protected override void DoFadeOut() => Last = TweenFadeOutMaterial(Material, _ => Ends++);

        protected override void ResetFadeController() => SetFadedIn(Material);
    }
}
