/*
 * Turns a shader's source text into a program that a material can be drawn with. Find keeps one
 * instance per name, whose constructor reads the parameters, their order and their starting values
 * out of the text. Compiling waits until Prepare first needs the effect. HasEffect compares a
 * material with the neutral values, and Prepare packs its numbers and pictures in declaration
 * order for LayerShader.Set.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A shader of the game, compiled when it is first used, with the values that its parameters have until they are set. Those stand beside
/// the parameters in its file: at the "neutral" ones nothing is seen of the shader, the "default" ones only say how it looks.
/// </summary>
internal sealed partial class ShaderProgram
{
    public const string Tint = "_Color";

    private static readonly ConcurrentDictionary<string, ShaderProgram> Known = new(StringComparer.Ordinal);
    private static readonly string Common = ReadFile("Common");

    private readonly Lazy<SKRuntimeEffect> _effect;
    private readonly List<(string Name, Vector4 Value)> _neutral = [];
    private readonly (string Name, int Count)[] _numbers;
    private readonly string[] _pictures;

    private ShaderProgram(string name, string code)
    {
        // Set first, so that a marked line of the same name in the shader's text replaces it.
        Defaults[Tint] = Vector4.One;
        foreach (Match line in Uniform().Matches(code))
        {
            if (!line.Groups["kind"].Success)
                continue;
            var value = ParseNumbers(line.Groups["value"].Value);
            Defaults[line.Groups["name"].Value] = value;
            if (line.Groups["kind"].Value == "neutral")
                _neutral.Add((line.Groups["name"].Value, value));
        }
        var parameters = Uniform().Matches(Common + code).ToLookup(static line => line.Groups["type"].Value == "shader");
        _pictures = [.. parameters[true].Select(static line => line.Groups["name"].Value)];
        // Prepare packs by this order, Common's parameters first. A float takes one number and any
        // other type four, so float, float4, float start at 0, 1 and 5.
        _numbers = [.. parameters[false].Select(static line => (line.Groups["name"].Value, line.Groups["type"].Value == "float" ? 1 : 4))];
        // A plain text search: without exactly "time *" somewhere, Recorder hands the shader a
        // time of 0.
        LivesOn = (Common + code).Contains("time *", StringComparison.Ordinal);
        // Lazy keeps a failure too: each later use throws the same exception.
        _effect = new(() => SKRuntimeEffect.CreateShader(Common + code, out var errors)
            ?? throw new InvalidOperationException($"The shader {name} cannot be compiled: {errors}"));
    }

    public Dictionary<string, Vector4> Defaults { get; } = new(StringComparer.Ordinal);

    /// <summary>Whether its picture changes with time even when no parameter does.</summary>
    public bool LivesOn { get; }

    /// <summary>
    /// Two threads may both build a program, but only one is kept; a name without a file throws and
    /// is not stored.
    /// </summary>
    public static ShaderProgram Find(string name) => Known.GetOrAdd(name, static name => new ShaderProgram(name, ReadFile(name)));

    /// <summary>
    /// All four components must match exactly; with no neutral parameters the answer is false.
    /// </summary>
    public bool HasEffect(Material material)
    {
        foreach (var (name, value) in _neutral)
            if (material.GetVector(name) != value)
                return true;
        return false;
    }

    /// <summary>Has a paint show a layer's surface, which begins at a point of the screen, as the material wants it.</summary>
    public void Prepare(SKPaint paint, in LayerEffect effect, SKSurface surface, SKPoint origin, GRContext? card)
    {
        var (material, area, table) = (effect.Material!, effect.Area, Vector4.Zero);
        Span<nint> pictures = stackalloc nint[_pictures.Length];
        // Slot 0 stays zero, as the layer's surface goes to Set separately.
        for (var i = 1; i < pictures.Length; i++)
        {
            var sprite = material.GetPicture(_pictures[i]);
            pictures[i] = (sprite?.Page ?? Placeholder.Page).Shader(card).Handle;
            // One table serves all pictures, so the last sprite with a page sets it.
            if (sprite?.Page is not null)
                table = new Vector4(sprite.Source.Left, sprite.Source.Top, sprite.Source.Width, sprite.Source.Height);
        }
        // CopyTo writes four floats even where one counts, and the next value overwrites the
        // surplus. Four places each leave room for the last: a third value starting at 5 ends at
        // 8, of 12.
        Span<float> numbers = stackalloc float[4 * _numbers.Length];
        var length = 0;
        foreach (var (name, count) in _numbers)
        {
            var value = name switch
            {
                "area" => new Vector4(area.Left - origin.X, area.Top - origin.Y, area.Width, area.Height),
                "pixel" => new Vector4(effect.PixelSize),
                "time" => new Vector4(effect.Time),
                "table" => table,
                _ => material.GetVector(name),
            };
            value.CopyTo(numbers[length..]);
            length += count;
        }
        LayerShader.Set(paint, _effect.Value, numbers[..length], pictures, surface, origin);
    }

    /// <summary>
    /// Numbers left out stay 0, so "1 0.5" gives (1, 0.5, 0, 0); a fifth would throw.
    /// </summary>
    private static Vector4 ParseNumbers(string text)
    {
        var value = Vector4.Zero;
        var numbers = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < numbers.Length; i++)
            value[i] = float.Parse(numbers[i], CultureInfo.InvariantCulture);
        return value;
    }

    private static string ReadFile(string name)
    {
        using var file = typeof(ShaderProgram).Assembly.GetManifestResourceStream($"{name}.sksl")
            ?? throw new ArgumentException($"There is no shader \"{name}\".", nameof(name));
        using var reader = new StreamReader(file);
        return reader.ReadToEnd();
    }

    /// <summary>
    /// A declaration must start its line, and each number needs one space before it.
    /// </summary>
    [GeneratedRegex(@"^uniform (?<type>\w+) (?<name>\w+);(\s*// (?<kind>neutral|default)(?<value>( -?[\d.]+)+))?", RegexOptions.Multiline)]
    private static partial Regex Uniform();
}
