/*
 * Sorts the cards of a collection panel once they are created, and ties its subscriptions and the
 * marking of cards as seen to the panel being shown and hidden. CreateEntityViews waits for the
 * base class to fill _entityViews, sorts them and leaves the panel inactive. OnShow then
 * subscribes and fills in the pictures; OnHide removes the subscriptions, and Deinitialise does so
 * again before the services are let go. Subclasses supply HandleCurrencyBeingUpgraded, which hears
 * of upgrades made between OnShow and OnHide.
 */
using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>A collection of cards, in the order in which they deserved attention when it was filled; after that every card keeps its place.</summary>
public abstract class UpgradableCurrencyPanel<TView> : IdleGameUpgradableCurrencyPanel<IUpgradeableCurrency, TView> where TView : UpgradableCurrencyView
{
    [Stored] public ScrollView? scrollRect;

    protected IActionService? _actionService;
    protected IUIFlowService? _flowService;

    /// <summary>
    /// Set in OnShow and cleared in OnHide, so that a hide without a show before it marks no card
    /// as seen.
    /// </summary>
    private bool _wasShown;

    public bool HasEntities => _entityViews.Length > 0;

    /// <summary>Whether any card can be upgraded now.</summary>
    public bool UpgradesAvailable => Array.Exists(_entityViews, static view => view.Entity?.CanUpgrade() == true);

    public override IEnumerator CreateEntityViews(IUpgradeableCurrency[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(entities, onProgress);
        ReorderUpgradeableCurrencies();
        Object.Active = false;
    }

    protected virtual void Eject()
    {
        _actionService = null;
        _flowService = null;
    }

    protected virtual void SetupButtonListeners()
    {
        // Removing the handlers first means that repeated calls still leave one subscription for
        // each action.
        CleanupButtonListeners();
        _actionService?.Subscribe<PreClearContentAction>(OnPreClearContentAction, 500);
        _actionService?.Subscribe<AdvanceStageStateAction>(OnAdvanceStageStateAction, 500);
    }

    protected virtual void CleanupButtonListeners()
    {
        _actionService?.Unsubscribe<PreClearContentAction>(OnPreClearContentAction);
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnAdvanceStageStateAction);
    }

    protected virtual void OnPreClearContentAction(PreClearContentAction action) => CleanupButtonListeners();

    protected virtual void OnAdvanceStageStateAction(AdvanceStageStateAction action) => CleanupButtonListeners();

    protected virtual void SubscribeActivePanelActions()
    {
        UnsubscribeActivePanelActions();
        _actionService?.Subscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded, 500);
    }

    protected virtual void UnsubscribeActivePanelActions() => _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded);

    protected abstract void HandleCurrencyBeingUpgraded(IUpgradeableCurrency currency);

    protected override void OnInject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _flowService = resolver.Resolve<IUIFlowService>();
        base.OnInject(resolver);
    }

    protected override void Deinitialise()
    {
        // The removals go through _actionService with ?., so after Eject has set it to null they
        // would do nothing and the handlers would stay subscribed.
        CleanupButtonListeners();
        UnsubscribeActivePanelActions();
        Eject();
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        _wasShown = true;
        if (scrollRect is not null)
            scrollRect.NormalizedPosition = Vector2.One;
        SubscribeActivePanelActions();
        SetupButtonListeners();
        // False means that there was nothing to draw from, and the card is taken out of sight. A
        // single missing picture gets a placeholder instead.
        foreach (var view in _entityViews)
            if (!view.UpdateSourceVisuals())
                view.Object.Active = false;
    }

    /// <summary>Most players leave through the bar at the bottom.</summary>
    protected override void OnHide()
    {
        if (_wasShown)
            SetCardsSeen();
        _wasShown = false;
        CleanupButtonListeners();
        UnsubscribeActivePanelActions();
        base.OnHide();
    }

    /// <summary>Who leaves the collection has seen what is new in it.</summary>
    protected override void HandleCloseButton()
    {
        // Marked before the base class closes the panel; if closing leads to OnHide, the cards are
        // marked there once more.
        SetCardsSeen();
        base.HandleCloseButton();
    }

    private void SetCardsSeen()
    {
        foreach (var view in _entityViews)
            view.TrySetCurrencySeen();
    }

    /// <summary>
    /// The order comes from CompareTo: cards that can be upgraded, then owned ones, then available
    /// ones, then by id. An owned card that can be upgraded thus stands before an owned one that
    /// cannot.
    /// </summary>
    private void ReorderUpgradeableCurrencies()
    {
        // Cards of equal weight keep their places.
        _entityViews = [.. _entityViews.Order<TView>(Comparer<UpgradableCurrencyView>.Default)];
        // Sending each card to the end in turn gives the sorted order: for A, B, C, first A goes
        // last, then B behind it, then C. Running the loop backwards would reverse them.
        foreach (var view in _entityViews)
            view.Object.SiblingIndex = int.MaxValue;
    }

    private void OnCurrencyUpgraded(UpgradeCurrencyStateAction action) => HandleCurrencyBeingUpgraded(action.upgradeableCurrency);
}
