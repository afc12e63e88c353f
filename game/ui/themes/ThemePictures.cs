namespace Marrowby.UI;

/// <summary>
/// Gives the pictures below it the colours of the tower: those of the theme, or of the episode. A tint cannot take the night out of a
/// drawing, so the content holds a copy of each such picture for every other tower; those that are not shown leave the memory by themselves.
/// </summary>
public class ThemePictures : Component, IInjectable
{
    private const string Folder = "themes/";

    private IResolver _resolver = null!;
    private IStartup _startup = null!;
    private IActionService? _actionService;

    /// <summary>The name of a picture's copy in the colours of a theme or an episode.</summary>
    public static string CopyOf(string picture, string towerId) => $"{Folder}{towerId}/{picture}";

    /// <summary>Takes a picture in any colours; one that has no copies stays as it is.</summary>
    public static Sprite? InCurrentTheme(Sprite? picture, string? stageId = null)
    {
        if (picture?.Name is not { } name)
            return picture;
        var original = name.StartsWith(Folder, StringComparison.Ordinal) ? name[(name.IndexOf('/', Folder.Length) + 1)..] : name;
        string[] copies = [CopyOf(original, stageId ?? ""), CopyOf(original, ThemeRecolourController.Instance?.CurrentThemeId ?? "")];
        var wanted = Array.Find(copies, Engine.Assets.System.HasPicture) ?? original;
        return wanted == name ? picture : Engine.Assets.Picture(wanted);
    }

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        // Last of all: the tower's top is only made at the end of a load.
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 0);
    }

    protected override void Destroyed() => _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);

    /// <summary>Gives all pictures below an object the colours of the current theme or, where it has some, of an episode.</summary>
    public static void Dress(SceneObject root, string? stageId)
    {
        foreach (var image in root.FindAllBelow<Image>(includeInactive: true))
            image.Sprite = InCurrentTheme(image.Sprite, stageId);
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => Dress(Object, _resolver.CurrentContent()?.currentStageId);
}
