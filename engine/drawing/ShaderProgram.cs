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
    private readonly string[] _floats;
    private readonly string[] _vectors;
    private readonly string[] _pictures;

    private ShaderProgram(string name, string code)
    {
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
        _floats = Names("float");
        _vectors = Names("float4");
        _pictures = Names("shader");
        LivesOn = (Common + code).Contains("time *", StringComparison.Ordinal);
        _effect = new(() => SKRuntimeEffect.CreateShader(Common + code, out var errors)
            ?? throw new InvalidOperationException($"The shader {name} cannot be compiled: {errors}"));

        string[] Names(string type) =>
            [.. Uniform().Matches(code).Where(line => line.Groups["type"].Value == type).Select(line => line.Groups["name"].Value)];
    }

    public Dictionary<string, Vector4> Defaults { get; } = new(StringComparer.Ordinal);

    /// <summary>Whether its picture changes with time even when no parameter does.</summary>
    public bool LivesOn { get; }

    public static ShaderProgram Find(string name) => Known.GetOrAdd(name, static name => new ShaderProgram(name, ReadFile(name)));

    public bool HasEffect(Material material)
    {
        foreach (var (name, value) in _neutral)
            if (material.GetVector(name) != value)
                return true;
        return false;
    }

    /// <summary>Makes what paints a layer's picture, which begins at a point of the screen, as the material wants it.</summary>
    public SKShader Paint(in LayerEffect effect, SKShader picture, SKPoint origin, GRContext? card)
    {
        var material = effect.Material!;
        var area = effect.Area;
        var program = _effect.Value;
        using var uniforms = new SKRuntimeEffectUniforms(program);
        using var children = new SKRuntimeEffectChildren(program);
        children["picture"] = picture;
        uniforms["area"] = (ReadOnlySpan<float>)[area.Left - origin.X, area.Top - origin.Y, area.Width, area.Height];
        uniforms["pixel"] = effect.PixelSize;
        uniforms["time"] = effect.Time;
        foreach (var name in _floats)
            uniforms[name] = material.GetFloat(name);
        foreach (var name in _vectors)
        {
            var value = material.GetVector(name);
            uniforms[name] = (ReadOnlySpan<float>)[value.X, value.Y, value.Z, value.W];
        }
        foreach (var name in _pictures)
        {
            var sprite = material.GetPicture(name);
            children[name] = (sprite?.Page ?? Placeholder.Page).Shader(card);
            if (sprite?.Page is not null)
                uniforms["table"] = (ReadOnlySpan<float>)[sprite.Source.Left, sprite.Source.Top, sprite.Source.Width, sprite.Source.Height];
        }
        return program.ToShader(uniforms, children, SKMatrix.CreateTranslation(origin.X, origin.Y));
    }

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

    [GeneratedRegex(@"^uniform (?<type>\w+) (?<name>\w+);(\s*// (?<kind>neutral|default)(?<value>( -?[\d.]+)+))?", RegexOptions.Multiline)]
    private static partial Regex Uniform();
}
