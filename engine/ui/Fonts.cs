using SkiaSharp;

namespace Engine;

/// <summary>The host's typefaces, by the names that text styles use.</summary>
public sealed class Fonts
{
    private readonly Dictionary<string, SKTypeface> _faces = new(StringComparer.Ordinal);

    /// <summary>Finds the pictures that texts name in their sprite tags.</summary>
    public Func<string, Sprite?> FindSprite { get; set; } = static _ => null;

    /// <summary>Adds a typeface from a TrueType or OpenType file.</summary>
    public void Add(string name, byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        _faces[name] = SKTypeface.FromData(data) ?? throw new InvalidDataException($"The font \"{name}\" cannot be read.");
    }
}
