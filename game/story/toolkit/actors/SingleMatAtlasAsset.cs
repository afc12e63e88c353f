using System.Text;

namespace StorySequence;

/// <summary>The parts of a figure that all lie on the main picture of one material, and are drawn with it.</summary>
public sealed record SingleMaterialAtlas(Material Material, IReadOnlyDictionary<string, Sprite> Regions);

/// <summary>Whatever page an atlas names, it is the main picture of the one material.</summary>
public class SingleMaterialTextureLoader(Material material)
{
    public const string MainTexture = "_MainTex";

    public SingleMaterialAtlas Load(IEnumerable<PictureEntry> regions) =>
        new(material, regions.ToDictionary(region => region.Name, region => Sprite.Listed(region, material.GetPicture(MainTexture)?.Page)));
}

/// <summary>An atlas for a figure that is not among the content. Its text lists the parts as a <see cref="Catalogue"/> lists pictures.</summary>
public class SingleMatAtlasAsset : DataAsset
{
    private SingleMaterialAtlas? _atlas;

    public string? atlasFile { get; set; }
    public Material[] materials { get; set; } = [];

    public static SingleMatAtlasAsset CreateRuntimeInstance(string? atlasText, Material[] materials) => new() { atlasFile = atlasText, materials = materials };

    public void Clear() => _atlas = null;

    /// <summary>None when it cannot be read; the log says why.</summary>
    public SingleMaterialAtlas? GetAtlas()
    {
        if (atlasFile is null)
            return Fail("Atlas file not set for atlas asset: " + Name);
        if (materials is not [var first, ..])
            return Fail("Materials not set for atlas asset: " + Name);
        try
        {
            return _atlas ??= new SingleMaterialTextureLoader(first).Load(Catalogue.Parse(Encoding.UTF8.GetBytes(atlasFile)).Pictures);
        }
        catch (Exception failure) when (failure is InvalidDataException or ArgumentException)
        {
            return Fail($"Error reading atlas file for atlas asset: {Name}\n{failure.Message}\n{failure.StackTrace}");
        }
    }

    private SingleMaterialAtlas? Fail(string reason)
    {
        Logs.Log(LogSeverity.Error, reason);
        Clear();
        return null;
    }
}
