using System.Numerics;

namespace Engine;

/// <summary>A short text that pops up in the world, rises, fades and is gone: a number of damage, the word for a sound.</summary>
public sealed class FloatingNumber : Component
{
    private const float SmallestScale = 0.4f;

    /// <summary>Below this object, which carries a canvas in the world.</summary>
    [Stored] public Label Label = null!;

    /// <summary>In seconds, both fades included.</summary>
    [Stored] public float Lifetime = 0.7f;

    [Stored] public float FadeInDuration = 0.09f;
    [Stored] public float FadeOutDuration = 0.15f;

    /// <summary>How far it rises in its life, in design pixels.</summary>
    [Stored] public float Rise = 90;

    /// <summary>How far it trembles from side to side while it comes and goes, in design pixels.</summary>
    [Stored] public float Shake;

    /// <summary>Tremors a second.</summary>
    [Stored] public float ShakeFrequency = 20;

    private FloatingNumber? _original;
    private float _age;

    /// <summary>How fast its life passes: 2 takes half the time.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Shows a copy of this one at a place in the world. Copies that are over wait under their parent to be shown again.</summary>
    public FloatingNumber Spawn(SceneObject parent, Vector2 position, string text, float speed = 1)
    {
        var copy = FindSpare(parent) ?? Template.Instantiate(this, parent);
        (copy._original, copy._age, copy.Object.Active) = (this, 0, true);
        (copy.Object.Position, copy.Label.Text, copy.Speed) = (position, text, speed);
        copy.Show();
        return copy;
    }

    public void End() => Object.Active = false;

    protected internal override void Update()
    {
        _age += GameTime.Delta * Speed;
        if (_age < Lifetime)
            Show();
        else
            End();
    }

    private FloatingNumber? FindSpare(SceneObject parent)
    {
        for (var i = 0; i < parent.Children.Count; i++)
            if (parent.Children[i] is { Active: false } child && child.Get<FloatingNumber>() is { } spare && spare._original == this)
                return spare;
        return null;
    }

    private void Show()
    {
        var come = MathF.Min(1, _age / FadeInDuration);
        var left = MathF.Min(1, (Lifetime - _age) / FadeOutDuration);
        var aside = come < 1 || left < 1 ? Shake * MathF.Sin(_age * ShakeFrequency * MathF.Tau) : 0;
        Label.Object.LocalScale = new Vector2(float.Lerp(SmallestScale, 1, Ease.OutBack.At(come)));
        Label.Object.LocalPosition = new Vector2(aside, Rise * Ease.OutQuad.At(_age / Lifetime));
        Label.Alpha = left;
    }
}
