using System.Collections;

namespace Vessick.Presentation;

/// <summary>Fills what lies behind the hub. A live event has weapons to look at, but no store for them.</summary>
public abstract class BattleHubCanvasGroup : NavigationCanvasGroup
{
    [Stored] public BattleStorePanel? battleStorePanel;

    /// <summary>None in a live event. It is kept beyond the content, which is gone when the views are cleaned up.</summary>
    protected BattleStorePanel? FilledStore { get; private set; }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        FilledStore = _resolver!.CurrentContent()?.IsBattleSystemEnabled() == true ? battleStorePanel : null;
        return base.InitializeEntities(onProgress);
    }
}

/// <summary>The armoury, and what the battle store sells in every episode.</summary>
public class BattleHubUIContentCanvasGroup : BattleHubCanvasGroup
{
    [Stored] public WeaponUpgradableCurrencyPanel weaponUpgradableCurrencyPanel = null!;

    protected override IEnumerator InitializeView(Action<float>? onProgress) =>
        CreateSideBySide(onProgress, weaponUpgradableCurrencyPanel.CreateEntityViews(GetCards(), null), FilledStore?.PopulateContentStoreCurrencyViews(null));

    protected override void CleanupView()
    {
        weaponUpgradableCurrencyPanel.CleanupEntityViews();
        FilledStore?.CleanupContentEntityViews();
        base.CleanupView();
    }
}

/// <summary>What the battle store sells in this episode.</summary>
public class BattleHubUIStageCanvasGroup : BattleHubCanvasGroup
{
    public override int NumViewTypes => 1;

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        if (FilledStore is { } store)
            yield return store.PopulateStageStoreCurrencyViews(onProgress);
        else
            onProgress?.Invoke(1);
    }

    protected override void CleanupView()
    {
        FilledStore?.CleanupStageEntityViews();
        base.CleanupView();
    }
}
