using System.Numerics;

namespace Engine;

/// <summary>A shader of the game with its parameters.</summary>
public class Material : IShared
{
    private readonly Dictionary<string, Vector4> _values = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Sprite?> _pictures = new(StringComparer.Ordinal);

    public Material(string shader) => Shader = shader;

    /// <summary>One of <see cref="Shaders"/>.</summary>
    public string Shader { get; }

    /// <summary>Counts up with every changed parameter.</summary>
    public int Version { get; private set; }

    public bool Has(string parameter) => _values.ContainsKey(parameter) || _pictures.ContainsKey(parameter);

    public float GetFloat(string parameter) => _values.GetValueOrDefault(parameter).X;

    public Vector4 GetVector(string parameter) => _values.GetValueOrDefault(parameter);

    public Color GetColor(string parameter)
    {
        var value = _values.GetValueOrDefault(parameter);
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    public Sprite? GetPicture(string parameter) => _pictures.GetValueOrDefault(parameter);

    public void Set(string parameter, float value) => Set(parameter, new Vector4(value, 0, 0, 0));

    public void Set(string parameter, Color value) => Set(parameter, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string parameter, Vector4 value)
    {
        if (_values.TryGetValue(parameter, out var old) && old == value)
            return;
        _values[parameter] = value;
        Version++;
    }

    public void Set(string parameter, Sprite? picture)
    {
        if (_pictures.TryGetValue(parameter, out var old) && old == picture)
            return;
        _pictures[parameter] = picture;
        Version++;
    }

    public Material Copy()
    {
        var copy = new Material(Shader);
        foreach (var (parameter, value) in _values)
            copy._values[parameter] = value;
        foreach (var (parameter, picture) in _pictures)
            copy._pictures[parameter] = picture;
        return copy;
    }
}

/// <summary>Names the shaders that materials can use.</summary>
public static class Shaders
{
    /// <summary>Pictures: tint, flash, fade, wipe, shutter, cut-off. Neutral until a parameter is set.</summary>
    public const string Picture = "Picture";

    /// <summary>Pictures that burn away from the edges of a noise: "_Cutoff" 0 to 1.</summary>
    public const string Dissolve = "Dissolve";

    /// <summary>Colour glitch "_GlitchColourControl" and hologram "_HoloGlitchControl"; 0 is no effect.</summary>
    public const string Glitch = "Glitch";

    /// <summary>Blur by "_Radius" design pixels.</summary>
    public const string Blur = "Blur";

    /// <summary>Colour grading of a camera: picture "_ColorGradingLUT", share "_LUTControl".</summary>
    public const string Grading = "Grading";

    /// <summary>The comic frame of a camera: "_FrameThickness", "_FrameColour", "_rotation".</summary>
    public const string Border = "Border";
}
