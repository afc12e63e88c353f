namespace Vessick.Presentation;

/// <summary>Shows the place where the battle is fought.</summary>
public class BattleBackground : Component, IInjectable
{
    [Stored] public WorldSprite backgroundSpriteRenderer = null!;

    /// <summary>Mirror images that fill a wide screen.</summary>
    [Stored] public WorldSprite[] continuations = [];

    public void Inject(IResolver resolver)
    {
        var id = resolver.Resolve<IBattleProgressService>().LastSeenBattle!.Id;
        if (!resolver.Resolve<IBattleContextDatabase>().TryGetBattleBackground(id, out var background))
            Log.Error("No background found for battle: " + id);
        else if (background.Asset is not { } picture)
            Log.Error($"Expected background with {id} to be pre-loaded but it was not.");
        else
            Array.ForEach([backgroundSpriteRenderer, .. continuations], part => part.Sprite = picture);
    }
}
