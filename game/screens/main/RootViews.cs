using System.Collections;

namespace Vessick.Presentation;

/// <summary>The root view of a content: what of the screen lives as long as the main game or a live event is played.</summary>
public class GameContentView : IdleGameContentView<IContent>
{
    [Stored] public IdleGameCanvasGroup? hudContentGroup;
    [Stored] public IdleGameCanvasGroup? navigationUIContentGroup;
    [Stored] public IdleGameCanvasGroup? overlayUIContentGroup;
    [Stored] public IdleGameCanvasGroup? battleHubUIContentGroup;

    public override int NumContentViewTypes => 4;

    private ViewGroups Groups => new(navigationUIContentGroup, overlayUIContentGroup, hudContentGroup, battleHubUIContentGroup);

    protected override IEnumerator InitializeView(Action<float>? onProgress) => Groups.Create(this, onProgress);

    protected override void CleanupView() => Groups.Cleanup();

    protected override void CleanupEntities() { }
}

/// <summary>The root view of a stage: the world and all else that is built anew for each episode.</summary>
public class GameStageView : IdleGameStageView
{
    [Stored] public IdleGameCanvasGroup? worldStageGroup;
    [Stored] public IdleGameCanvasGroup? navigationUIStageGroup;
    [Stored] public IdleGameCanvasGroup? hudStageGroup;
    [Stored] public IdleGameCanvasGroup? battleHubUIStageGroup;

    private ViewGroups Groups => new(worldStageGroup, hudStageGroup, navigationUIStageGroup, battleHubUIStageGroup);

    protected override IEnumerator InitializeView(Action<float>? onProgress) => Groups.Create(this, onProgress);

    protected override void CleanupView()
    {
        Groups.Cleanup();
        base.CleanupView();
    }
}

public class GameContentGroup : IdleGameEntityGroup<IContent, GameContentView>;

public class GameStageGroup : IdleGameEntityGroup<IStage, GameStageView>;

/// <summary>The canvas groups of a root view, in the order in which they are made and cleaned up.</summary>
internal readonly struct ViewGroups(params IdleGameCanvasGroup?[] groups)
{
    private readonly IdleGameCanvasGroup[] _groups = [.. groups.OfType<IdleGameCanvasGroup>()];

    /// <summary>Side by side; none may count on another.</summary>
    public IEnumerator Create(Component owner, Action<float>? onProgress) =>
        new WaitAll(owner, onProgress, Array.ConvertAll(_groups, static group => group.CreateCanvasGroup(null)));

    public void Cleanup()
    {
        foreach (var group in _groups)
            group.Cleanup();
    }
}
