namespace Engine;

/// <summary>Has pictures read before they are seen, and keeps them while they are not: for what must show at a moment's notice.</summary>
public sealed class HeldPictures : Component
{
    [Stored] public Sprite[] Pictures = [];

    protected internal override void Enabled()
    {
        var isDrawn = GameHost.Current.Part<Renderer>().Target is not null;
        var halvings = AtlasPage.HalvingsFor(Canvas.ScreenScale(Screen.Size));
        foreach (var picture in Pictures)
        {
            picture.Page?.Holders += 1;
            if (isDrawn)
                picture.Page?.Show(halvings);
        }
    }

    protected internal override void Disabled()
    {
        foreach (var picture in Pictures)
            picture.Page?.Holders -= 1;
    }
}
