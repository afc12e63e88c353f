/*
 * Runs a store panel whose entries are built during loading, so that showing it only lifts a veil,
 * scrolls and starts the music. Loading code runs the two populate routines; both go through
 * Build, which switches the object on behind the veil, waits for the group manager and records the
 * finished half in a flag. Once both flags are set the object is switched off until it is shown.
 * Clearing the content resets both flags, advancing the stage resets only the stage's, and both
 * close a store that is open. The battle store skips building altogether for events.
 */
using System.Collections;

namespace Vessick.Presentation;

public enum StoreType
{
    Standard = 0,
    Battle = 1,
}

/// <summary>What a store can be scrolled to.</summary>
public enum StoreItem
{
    SoftCurrency = 0,
    TimeSkip = 1,
    IAP = 2,
    BattleCurrency = 3,
    FreeGacha = 4,
    TimedGacha = 5,
}

/// <summary>A store; its entries are made while contents and stages load, and opening it builds nothing.</summary>
public abstract class StorePanel : Panel, IInjectable
{
    [Stored] public StoreEntityGroupManager _entityGroupManager = null!;
    [Stored] public Box? onShowSnapTarget;
    [Stored] public PanelScroller? panelScroller;
    [Stored] public ButtonIdentifier? closeButtonIdentifier;
    [Stored] public string storeMusic = "";

    /// <summary>Hides the store while it has to be switched on to be built.</summary>
    [Stored] public CanvasGroup veil = null!;

    private IActionService? _actionService;
    /// <summary>
    /// These two flags tell Build when the object may be switched off; a flag falls again when its
    /// content or stage goes, so the next load has to set it anew.
    /// </summary>
    private bool _isContentBuilt;
    private bool _isStageBuilt;

    /// <summary>
    /// A value other than Battle gives the standard store. The result is null while there is no
    /// PanelManager instance.
    /// </summary>
    public static StorePanel? GetStorePanel(StoreType storeType) =>
        storeType == StoreType.Battle ? PanelManager.Instance?.GetPanel<BattleStorePanel>() : PanelManager.Instance?.GetPanel<StandardStorePanel>();

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContentAction);
        _actionService.Subscribe<AdvanceStageStateAction>(OnStageGoes);
    }

    /// <summary>
    /// PopulateContentViews is an iterator, so calling it here runs none of its body; that starts
    /// inside Build, after the object is switched on. The flag is set by a callback so that it
    /// marks the end of the work and not its start.
    /// </summary>
    public virtual IEnumerator PopulateContentStoreCurrencyViews(Action<float>? onProgress) =>
        Build(_entityGroupManager.PopulateContentViews(onProgress), () => _isContentBuilt = true);

    public virtual IEnumerator PopulateStageStoreCurrencyViews(Action<float>? onProgress) =>
        Build(_entityGroupManager.PopulateStageViews(onProgress), () => _isStageBuilt = true);

    public void CleanupContentEntityViews() => _entityGroupManager.CleanUpContentViews();

    public void CleanupStageEntityViews() => _entityGroupManager.CleanUpStageViews();

    /// <summary>
    /// An item that this store does not show, such as TimeSkip in the battle store, leaves the
    /// scroll position alone and logs a warning.
    /// </summary>
    public void SnapToTarget(StoreItem storeItem)
    {
        if (_entityGroupManager.TryGetViewRectTransform(storeItem, out var target))
            panelScroller?.SnapToTarget(target);
        else
            Log.Warning($"[StorePanel] Warning: Unable to snap to store item {storeItem}");
    }

    public void EnableTutorialCrate(bool enabled) => _entityGroupManager.PurchaseableGachaGroup?.EnableTutorialCrate(enabled);

    public void EnableGoldCrate(bool enabled) => _entityGroupManager.PurchaseableGachaGroup?.EnableGoldCrate(enabled);

    public void EnableSoftCurrencyGroup(bool enabled) => _entityGroupManager.PurchaseableCurrencyGroup.SetCanvasGroupInteractableState(enabled);

    /// <summary>
    /// Only the standard store has time skips; in another store the cast gives null and nothing
    /// happens.
    /// </summary>
    public void EnableTimeSkipCurrencyGroup(bool enabled) =>
        (_entityGroupManager as StandardStoreEntityGroupManager)?.TimeSkipGroup.SetCanvasGroupInteractableState(enabled);

    protected virtual void OnPreClearContentAction(PreClearContentAction action)
    {
        _isContentBuilt = false;
        // A stage cannot outlast its content, so the stage's flag falls too and an open store
        // closes.
        OnStageGoes(action);
    }

    protected override void OnShow()
    {
        // Build leaves the veil hiding the panel, so it has to be lifted on showing or the store
        // would stay invisible.
        veil.SetVisibility(true);
        if (onShowSnapTarget is not null)
            panelScroller?.SnapToTarget(onShowSnapTarget);
        AudioManager.BGM.Play(storeMusic);
        base.OnShow();
    }

    protected override void OnHide()
    {
        AudioManager.BGM.Default.Resume();
        base.OnHide();
    }

    protected override void HandleCloseButton()
    {
        base.HandleCloseButton();
        _actionService?.ReportClick(closeButtonIdentifier);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<PreClearContentAction>(OnPreClearContentAction);
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnStageGoes);
        _actionService = null;
        _entityGroupManager.CleanUpContentViews();
        base.Deinitialise();
    }

    /// <summary>
    /// The parameter is a plain IAction so that one method can handle the stage action and also be
    /// called with the content action. The flag falls before the early return, because a store that
    /// is not open has to be rebuilt as well.
    /// </summary>
    private void OnStageGoes(IAction action)
    {
        _isStageBuilt = false;
        if (!IsBeingPresented())
            return;
        Hide();
        FinishClosing();
    }

    /// <summary>
    /// The veil goes down before the object is switched on, so the unfinished store is not seen. On
    /// a first load the content ends with the stage flag still false and the object stays on; the
    /// stage then sets the second flag and switches it off. After a mere change of stage the
    /// content flag still stands, so the stage round alone is enough.
    /// </summary>
    private IEnumerator Build(IEnumerator views, Action built)
    {
        veil.SetVisibility(false);
        Object.Active = true;
        yield return views;
        built();
        if (_isContentBuilt && _isStageBuilt)
            Object.Active = false;
    }
}

/// <summary>The store of the tower.</summary>
public class StandardStorePanel : StorePanel
{
    private Routine? _release;

    protected override void OnShow()
    {
        base.OnShow();
        _entityGroupManager.HandleViewsOnShow();
    }

    /// <summary>The tower makes no garbage, so what the store has left would never be collected.</summary>
    protected override void OnHide()
    {
        base.OnHide();
        // A release still running from an earlier closing is stopped first, so that two do not
        // overlap.
        _release?.Stop();
        _release = Routine.StartKept(Engine.Assets.System.ReleaseUnusedAtRest());
    }
}

/// <summary>The store of weapons and Medals. Live events have no battles, and so it stays empty there.</summary>
public sealed class BattleStorePanel : StorePanel
{
    private IResolver _resolver = null!;

    /// <summary>
    /// Without current content the comparison with true gives false, so the store is then built as
    /// usual.
    /// </summary>
    private bool IsEnteringEvent => _resolver.CurrentContent()?.IsEvent() == true;

    public override void Inject(IResolver resolver)
    {
        _resolver = resolver;
        base.Inject(resolver);
    }

    /// <summary>
    /// For an event Build is not entered: the object is not switched on and no flag is set, while
    /// Done still reports a progress of 1.
    /// </summary>
    public override IEnumerator PopulateContentStoreCurrencyViews(Action<float>? onProgress) =>
        IsEnteringEvent ? StoreViews.Done(onProgress) : base.PopulateContentStoreCurrencyViews(onProgress);

    public override IEnumerator PopulateStageStoreCurrencyViews(Action<float>? onProgress) =>
        IsEnteringEvent ? StoreViews.Done(onProgress) : base.PopulateStageStoreCurrencyViews(onProgress);
}
