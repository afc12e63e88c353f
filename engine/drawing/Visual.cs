using System.Numerics;

namespace Engine;

/// <summary>Names the sorting layers, from back to front. A thing of a later layer covers all of an earlier one.</summary>
public static class SortingLayers
{
    public const string Default = "Default";
    public const string Foreground = "Foreground";
    public const string Blocker = "Blocker";

    public static readonly IReadOnlyList<string> BackToFront = [Default, Foreground, Blocker];
}

/// <summary>Everything that is drawn, in the world or on a canvas.</summary>
public abstract class Visual : Component
{
    [Stored] private Color _color = Color.White;
    [Stored] private Material? _material;

    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            Changed();
        }
    }

    public float Alpha
    {
        get => _color.A;
        set => Color = _color.WithAlpha(value);
    }

    /// <summary>How the picture is drawn when plain drawing does not do; shared by all who hold the same one.</summary>
    public Material? Material
    {
        get => _material;
        set
        {
            if (_material == value)
                return;
            _material = value;
            Changed();
        }
    }

    /// <summary>The rectangle that the thing covers in its object's own coordinates.</summary>
    public abstract Rect LocalBounds { get; }

    /// <summary>Told whenever something that is seen changed: what was kept for drawing is made anew.</summary>
    protected virtual void Changed() { }
}

/// <summary>A picture in the world: 192 of its pixels are one unit.</summary>
public class WorldSprite : Visual
{
    public const float PixelsPerUnit = 192;

    [Stored] private Sprite? _sprite;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value)
                return;
            _sprite = value;
            Changed();
        }
    }

    [Stored] public string SortingLayer = SortingLayers.Default;
    [Stored] public int SortingOrder;
    [Stored] public bool FlipX;
    [Stored] public bool FlipY;

    public override Rect LocalBounds =>
        _sprite is null ? default : new Rect(
            -_sprite.Pivot.X * _sprite.Size.X / PixelsPerUnit,
            -_sprite.Pivot.Y * _sprite.Size.Y / PixelsPerUnit,
            _sprite.Size.X / PixelsPerUnit,
            _sprite.Size.Y / PixelsPerUnit);
}

/// <summary>Sorts everything below its object as one thing among the others of its layer.</summary>
public class SortingGroup : Component
{
    [Stored] public string SortingLayer = SortingLayers.Default;
    [Stored] public int SortingOrder;
}

/// <summary>A shader of the game with its parameters.</summary>
public class Material : IShared
{
    private readonly Dictionary<string, Vector4> _values = new(StringComparer.Ordinal);

    public Material(string shader) => Shader = shader;

    public string Shader { get; }

    /// <summary>Counts up with every changed parameter.</summary>
    public int Version { get; private set; }

    public bool Has(string parameter) => _values.ContainsKey(parameter);

    public float GetFloat(string parameter) => _values.GetValueOrDefault(parameter).X;

    public Vector4 GetVector(string parameter) => _values.GetValueOrDefault(parameter);

    public Color GetColor(string parameter)
    {
        var value = _values.GetValueOrDefault(parameter);
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    public void Set(string parameter, float value) => Set(parameter, new Vector4(value, 0, 0, 0));

    public void Set(string parameter, Color value) => Set(parameter, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string parameter, Vector4 value)
    {
        if (_values.TryGetValue(parameter, out var old) && old == value)
            return;
        _values[parameter] = value;
        Version++;
    }

    public Material Copy()
    {
        var copy = new Material(Shader);
        foreach (var (parameter, value) in _values)
            copy._values[parameter] = value;
        return copy;
    }
}
