namespace Vessick.Spine;

/// <summary>A picture of a figure, by its name, and a finer one that can take its place.</summary>
[Record]
public struct TextureSwapData
{
    [Stored] public string originalTextureName;
    [Stored] public AssetReference<Sprite>? highResTexture;
}

/// <summary>Puts finer pictures on the figure of its object, for a close look; other figures of the same kind keep theirs.</summary>
public class SpineTextureSwapper : Component
{
    [Stored] private List<TextureSwapData> swapTextures = [];

    public void SetSwapData(List<TextureSwapData> swapData) => swapTextures = swapData;

    /// <summary>Goes through the figure's pictures in their order, as far as the table knows them.</summary>
    public void LoadHighResTexture()
    {
        if (Object.Get<Skeleton>() is not { } figure)
            return;
        foreach (var picture in figure.Pictures)
        {
            if (GetMatchingTexture(picture.Name) is not { Id: { } id } || Engine.Assets.System.Find(id) is not Sprite finer)
                return;
            figure.Swap(picture, finer);
        }
    }

    public AssetReference<Sprite>? GetMatchingTexture(string textureName) =>
        swapTextures.Find(entry => entry.originalTextureName == textureName && entry.highResTexture is { HasId: true }).highResTexture;

    protected override void Destroyed()
    {
        foreach (var entry in swapTextures)
            entry.highResTexture?.Release();
    }
}
