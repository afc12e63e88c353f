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

/// <summary>Counts the cards still to be shown and lets the player skip them.</summary>
public class CardsRemainingContainer : Component
{
    public Action? onSkipCards;

    public void Configure(IReward reward, CurrencyAmount[] payouts) { }

    public void UpdateLabel(int count) { }

    public void Hide() { }
}

/// <summary>Cracks the battle's floor.</summary>
public class GridCrackingEffect : Component
{
    /// <summary>Calls back at once when no floor is in the scene.</summary>
    public static void PlayEffect(Action? onComplete) => onComplete?.Invoke();
}
