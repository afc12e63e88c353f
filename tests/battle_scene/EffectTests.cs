using System.Numerics;
using Vessick.Assets;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.BattleScene;

public sealed class EffectTests : IDisposable
{
    private const double Frame = 0.01;

    private static readonly BattleEffectColourPalette Own = new() { primaryColour = new Color(1, 0, 0) };

    private readonly GameHost _host = new(new ManualClock());
    private readonly SceneObject _lane;

    public EffectTests() => _lane = _host.Run(() => _host.Scenes.Active.Add("Lane"));

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Particles_at_double_speed_wait_and_last_half_as_long_in_the_colours_of_their_item()
    {
        var (effect, particles) = Make<ParticleSystemBattleSystemEffectObject>();
        var blue = new BattleEffectColourPalette { primaryColour = new Color(0, 0, 1) };
        _host.Run(() => effect.SetSpeedMultiplier(3));
        Play(new BattleSystemEffectItem { effect = effect, delay = 0.4f, battleColourPalette = blue, ScaleFollowsInitialFlipX = true }, speed: 2, isFlipped: true);

        Wait(0.18);
        Assert.Equal((0, 2, -1, blue.primaryColour), (particles.Count, particles.Speed, effect.Object.LocalScale.X, particles.StartColor));
        Wait(0.04);
        Assert.Equal(1, particles.Count);
        Wait(0.46);
        Assert.True(effect.IsAlive());
        Wait(0.05);
        Assert.False(effect.IsAlive());
    }

    [Fact]
    public void A_projectile_has_flown_a_quarter_of_its_way_at_half_its_time_with_its_top_ahead()
    {
        var (effect, _) = Make<ProjectileBattleSystemEffectObject>();
        _host.Step(Frame);
        Play(new BattleSystemEffectItem { effect = effect, offset = new Vector2(4, 0) });

        Wait(0.09);
        Assert.Equal(1, effect.Object.Position.X, 0.01);
        Assert.Equal(-90, effect.Object.Rotation, 0.01);
        Wait(0.13);
        Assert.Equal((new Vector2(4, 0), false), (effect.Object.LocalPosition, effect.IsAlive()));
    }

    [Fact]
    public void A_figure_beams_in_stays_and_beams_out()
    {
        var figure = _host.Run(() => new SceneObject("Figure", _lane) { LocalPosition = new Vector2(0, 2) });
        var beam = _host.Run(() => _lane.AddBeam<CombatCharacterBeamInEffect>(figure));
        _host.Run(() => beam.PlayEffectWithBeamOut(1));
        Assert.Equal(60, figure.LocalPosition.Y);

        Wait(1.02);
        Assert.Equal(2, figure.LocalPosition.Y);
        // Its light does not hide it for longer.
        Wait(0.5);
        Assert.Equal((0, true), (beam.teleportRenderer.Alpha, beam.Object.Active));
        Wait(4.18);
        Assert.Equal(2, figure.LocalPosition.Y);
        Wait(1.15);
        Assert.Equal((60, false), (figure.LocalPosition.Y, beam.Object.Active));
    }

    [Fact]
    public void A_number_that_is_over_is_shown_again_from_its_start_and_only_in_its_own_style()
    {
        var (plain, other) = _host.Run(static () => (Number(), Number()));
        var first = _host.Run(() => plain.Spawn(_lane, Vector2.Zero, "1"));
        Wait(0.5);
        Assert.NotSame(first, _host.Run(() => plain.Spawn(_lane, Vector2.Zero, "2")));
        Wait(0.3);
        Assert.NotSame(first, _host.Run(() => other.Spawn(_lane, Vector2.Zero, "3")));

        Assert.Same(first, _host.Run(() => plain.Spawn(_lane, Vector2.One, "4")));
        Wait(0.5);
        Assert.Equal((true, "4", 1, Vector2.One), (first.Object.Active, first.Label.Text, first.Label.Alpha, first.Object.Position));

        static FloatingNumber Number()
        {
            var number = new SceneObject("Number").Add<FloatingNumber>();
            number.Label = new SceneObject("Text", number.Object).Add<Label>();
            return number;
        }
    }

    private (T Effect, Particles Particles) Make<T>() where T : ParticleSystemBattleSystemEffectObject, new() => _host.Run(() =>
    {
        var particles = new SceneObject("Template").AddBurst("spark", 1, 5);
        var effect = particles.Object.Add<T>();
        (effect.parentParticleSystem, effect.primaryColouredEffectLayers) = (particles, [particles]);
        var copy = Template.Instantiate(effect, _lane);
        return (copy, copy.parentParticleSystem!);
    });

    private void Play(BattleSystemEffectItem item, float speed = 1, bool isFlipped = false) => _host.Run(() =>
    {
        item.effect.SetSpeedMultiplier(speed);
        item.effect.StartRoutine(item.effect.ConfigureBattleEffects(item, Own, Vector2.Zero, isFlipped, 0)!);
    });

    private void Wait(double seconds)
    {
        for (var frames = Math.Round(seconds / Frame); frames > 0; frames--)
            _host.Step(Frame);
    }
}
