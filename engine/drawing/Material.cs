using System.Numerics;

namespace Engine;

/// <summary>A shader of the game with its parameters. One that does nothing yet, or only tints, costs nothing.</summary>
public class Material : IShared
{
    private readonly Dictionary<string, Vector4> _values = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Sprite?> _pictures = new(StringComparer.Ordinal);

    public Material(string shader)
    {
        Shader = shader;
        Program = ShaderProgram.Find(shader);
    }

    /// <summary>One of <see cref="Shaders"/>.</summary>
    public string Shader { get; }

    /// <summary>Counts up with every changed parameter.</summary>
    public int Version { get; private set; }

    /// <summary>Whether anything of the shader can be seen; a mere tint needs none.</summary>
    public bool HasEffect { get; private set; }

    internal ShaderProgram Program { get; }

    /// <summary>How far the effect is seen beyond what it is applied to, in design pixels.</summary>
    internal float Reach => Shader switch
    {
        Shaders.Blur => 3 * GetFloat("_Radius"),
        Shaders.Glitch => 60,
        _ => 0,
    };

    internal Color Tint => GetColor(ShaderProgram.Tint);

    /// <summary>Whether the shader knows the parameter, or it was set.</summary>
    public bool Has(string parameter) =>
        Program.Defaults.ContainsKey(parameter) || _values.ContainsKey(parameter) || _pictures.ContainsKey(parameter);

    public float GetFloat(string parameter) => GetVector(parameter).X;

    /// <summary>What was set, or else the value at which the shader does nothing.</summary>
    public Vector4 GetVector(string parameter) =>
        _values.TryGetValue(parameter, out var value) ? value : Program.Defaults.GetValueOrDefault(parameter);

    public Color GetColor(string parameter)
    {
        var value = GetVector(parameter);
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
        HasEffect = Program.HasEffect(this);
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
        var copy = new Material(Shader) { HasEffect = HasEffect };
        foreach (var (parameter, value) in _values)
            copy._values[parameter] = value;
        foreach (var (parameter, picture) in _pictures)
            copy._pictures[parameter] = picture;
        return copy;
    }
}

/// <summary>Names the shaders that materials can use. All know the tint "_Color".</summary>
public static class Shaders
{
    /// <summary>
    /// Flash and fade: "_Black" lightens the dark parts, "_UpgradeColOverride" washes all to "_UpgradeColour", "_UpgradeFade" is the alpha.
    /// Wipe and beam: "_Effect" shows the picture from left (0) to right (1), "_Shutter" from its middle line (0) to its full width (1).
    /// </summary>
    public const string Picture = "Picture";

    /// <summary>
    /// A sweep of light, "_UpgradeColour": it comes in from the left while "_Effect" goes from -0.68 to -0.38, and leaves to the right
    /// from 0.38 to 0.68.
    /// </summary>
    public const string Sweep = "Sweep";

    /// <summary>Pictures that burn away from the edges of a noise: "_Cutoff" 0 to 1, their embers in "_EdgeColour".</summary>
    public const string Dissolve = "Dissolve";

    /// <summary>Uncovers a picture from its middle outwards: "_Cutoff" 0 to 1.</summary>
    public const string Reveal = "Reveal";

    /// <summary>Colour glitch "_GlitchColourControl" and hologram "_HoloGlitchControl"; 0 is no effect, 1 a full one.</summary>
    public const string Glitch = "Glitch";

    /// <summary>Blur by "_Radius" design pixels.</summary>
    public const string Blur = "Blur";

    /// <summary>Colour grading of a camera: picture "_ColorGradingLUT" (see <see cref="ColorTable"/>), share "_LUTControl".</summary>
    public const string Grading = "Grading";

    /// <summary>The comic frame of a camera: "_FrameThickness" in shares of the screen (below 0 is none), "_FrameColour", "_rotation" in degrees.</summary>
    public const string Border = "Border";
}
