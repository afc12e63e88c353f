using System.Collections;

namespace Vessick.Presentation;

/// <summary>The battle hub's layer of a content.</summary>
public class BattleHubUIContentCanvasGroup : IdleGameCanvasGroup
{
    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }
}

/// <summary>The battle hub's layer of a stage.</summary>
public class BattleHubUIStageCanvasGroup : IdleGameStageCanvasGroup
{
    protected override IEnumerator PopulateStageCanvasGroup(Action<float>? onProgress)
    {
        yield break;
    }

    protected override void CleanupStageCanvasGroup() { }
}

/// <summary>Covers the way into a battle.</summary>
public class BattleLoadingPanel : Panel
{
    [Stored] public Slider? progressSlider;

    public void SetProgress(float progress) { }
}

/// <summary>Cracks the battle's floor.</summary>
public class GridCrackingEffect : Component
{
    /// <summary>Calls back at once when no floor is in the scene.</summary>
    public static void PlayEffect(Action? onComplete) => onComplete?.Invoke();
}
