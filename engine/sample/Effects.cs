using System.Numerics;

namespace Engine.Sample;

/// <summary>The sample's particles.</summary>
internal static class Effects
{
    /// <summary>A burst of sparks and a flash above everything else of a panel.</summary>
    public static Particles Sparks(SceneObject panel)
    {
        var flash = panel.Box("sparks").At(new Vector2(0.5f, 0.3f), Vector2.Zero, Vector2.Zero).Object.Add<Particles>();
        flash.Sprite = Shapes.Glow;
        flash.IsLight = true;
        (flash.PlaysAtOnce, flash.Loops, flash.Rate, flash.Burst) = (false, false, 0, 1);
        (flash.StartSize, flash.EndSize, flash.StartSpeed, flash.Lifetime) = (700, 1.6f, 0, 0.35f);
        flash.StartColor = Color.Parse("#FFE27A");

        foreach (var color in new[] { "#FFBE2E", "#2EDCCB", "#F4495A", "#5ACB3C", "#B05CF0" })
        {
            var sparks = new SceneObject(color, flash.Object).Add<Particles>();
            sparks.Sprite = Assets.Picture("ui/icon-star");
            (sparks.PlaysAtOnce, sparks.Loops, sparks.Rate, sparks.Burst) = (false, false, 0, 14);
            sparks.StartColor = Color.Parse(color);
            sparks.StartSize = new Spread(24, 56);
            sparks.StartSpeed = new Spread(500, 1400);
            sparks.Lifetime = new Spread(0.6f, 1.3f);
            sparks.Spin = new Spread(-400, 400);
            (sparks.Gravity, sparks.Drag) = (new Vector2(0, -900), 0.6f);
        }
        return flash;
    }

    /// <summary>Gives a visual a material of its own and moves one parameter; a hologram goes back afterwards.</summary>
    public static void Play(Visual visual, string shader, string parameter, float from, float to)
    {
        var material = visual.Material = new Material(shader);
        material.Set(parameter, from);
        material.FloatTo(parameter, to, 1.2f);
    }
}
