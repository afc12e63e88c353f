namespace Vessick.Presentation;

/// <summary>Shows the place where the battle is fought.</summary>
public class BattleBackground : Component, IInjectable
{
    [Stored] public WorldSprite backgroundSpriteRenderer = null!;

    /// <summary>What a wide screen shows beside it.</summary>
    [Stored] public WorldSprite[] continuations = [];

    public void Inject(IResolver resolver)
    {
        var id = resolver.Resolve<IBattleProgressService>().LastSeenBattle!.Id;
        if (!resolver.Resolve<IBattleContextDatabase>().TryGetBattleBackground(id, out var background))
            Log.Error("No background found for battle: " + id);
        else if (background.Asset is not { } picture)
            Log.Error($"Expected background with {id} to be pre-loaded but it was not.");
        else
            Show(picture);
    }

    private void Show(Sprite picture)
    {
        backgroundSpriteRenderer.Sprite = picture;
        var beside = picture.Beside();
        Array.ForEach(continuations, part => part.Sprite = beside);
    }
}
