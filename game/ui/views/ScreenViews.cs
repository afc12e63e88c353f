/*
 * Provides the bases for views of currencies, active goals, contents and the fullscreen stage.
 * Each fills in the load steps of IdleGameEntityView: InitializeEntities subscribes to the
 * entity's actions where there are any to follow, and CleanupEntities removes them while _entity
 * is still set. Currency and goal views redraw from their handlers through abstract Update
 * methods, whereas a content view reports its own loading to others. Handlers attached in OnInject
 * or Initialise last until Deinitialise and so outlive a single binding.
 */
using System.Collections;

namespace Marrowby.UI;

/// <summary>A view of a currency's amount; it is drawn when a load run has ended, and with every change.</summary>
public abstract class IdleGameCurrencyView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, ICurrency
{
    [Stored] public Image? currencyImage;

    protected IStartup? _startup;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _startup = resolver.Resolve<IStartup>();
        // Needs the action service that base.OnInject has just resolved. The key is the startup
        // object and not the entity, so the subscription holds across rebinding and can fire while
        // nothing is bound.
        if (_startup is not null)
            _actionService?.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
    }

    protected override void Deinitialise()
    {
        // Must come before base.Deinitialise, which sets _actionService to null; after that the
        // call would be skipped silently and the handler would stay subscribed.
        if (_startup is not null)
            _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _startup = null;
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        if (_entity is not null)
            _actionService?.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, _entity, 500);
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        // Draws nothing on purpose of the load order: text and image wait for OnAsyncLoadComplete,
        // which checks that the saved data is there.
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupView()
    {
        if (currencyImage is not null)
            currencyImage.Sprite = null;
    }

    protected override void CleanupEntities()
    {
        if (_entity is not null)
            _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged, _entity);
    }

    protected abstract void UpdateCurrencyText();

    protected abstract void UpdateCurrencyImage();

    protected virtual void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        // Covers both an unbound view and a currency whose saved data is not there yet; the
        // subclass's Update methods are not called from here in either case.
        if (_entity?.currencySavedData is null)
            return;
        UpdateCurrencyText();
        UpdateCurrencyImage();
    }

    /// <summary>
    /// Redraws the amount only; the image is set when a load run ends.
    /// </summary>
    private void OnCurrencyChanged(CurrencyChangedAction action) => UpdateCurrencyText();
}

/// <summary>A view of a goal in progress, with its claim button.</summary>
public abstract class IdleGameActiveGoalView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, IGoal
{
    [Stored] public BaseButton? claimButton;

    protected override void Initialise()
    {
        base.Initialise();
        if (claimButton is not null)
            claimButton.onClickActions += HandleClaimClick;
    }

    protected override void Deinitialise()
    {
        if (claimButton is not null)
            claimButton.onClickActions -= HandleClaimClick;
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        if (_entity is not null)
        {
            // Both are tied to this goal, so the handlers need not check which goal an action is
            // about.
            _actionService?.Subscribe<ProgressGoalStateAction>(OnProgressGoal, _entity, 500);
            _actionService?.Subscribe<CreateGoalStateAction>(OnTargetSet, _entity, 250);
        }
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        UpdateVisuals();
        UpdateGoalState();
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupView() => ResetVisuals();

    protected override void CleanupEntities()
    {
        // Without an entity nothing was subscribed, and there is no key to unsubscribe with.
        if (_entity is null)
            return;
        _actionService?.Unsubscribe<ProgressGoalStateAction>(OnProgressGoal, _entity);
        _actionService?.Unsubscribe<CreateGoalStateAction>(OnTargetSet, _entity);
    }

    /// <summary>A goal that is measured by the rooms may get its target late.</summary>
    protected virtual void OnTargetSet(CreateGoalStateAction action)
    {
        UpdateVisuals();
        UpdateGoalState();
    }

    protected virtual void OnProgressGoal(ProgressGoalStateAction action) => UpdateGoalState();

    /// <summary>The claiming itself is the screen's work.</summary>
    protected virtual void HandleClaimClick()
    {
        // Reads canClaim again after the click: the button disappears only if the goal is no
        // longer claimable by then, otherwise it stays usable.
        if (_entity is not null)
            UpdateGoalState();
    }

    protected virtual void ResetVisuals()
    {
        // Blocks clicks between two bindings but leaves the button's visibility alone; the next
        // UpdateGoalState decides that.
        if (claimButton is not null)
            claimButton.Interactable = false;
    }

    protected virtual void UpdateVisuals()
    {
        UpdateGoalText();
        UpdateProgressText();
        // Comparing with true makes a missing entity count as not claimable. Visibility is not
        // touched here, so call UpdateGoalState when the claimable state may have changed.
        if (claimButton is not null)
            claimButton.Interactable = _entity?.canClaim == true;
    }

    protected void UpdateGoalState()
    {
        if (claimButton is not null)
        {
            claimButton.Interactable = _entity?.canClaim == true;
            // Shows the button only while it can be pressed: canClaim true gives a visible, active
            // button, and false or no entity hides it.
            claimButton.Object.Active = claimButton.Interactable;
        }
        UpdateVisuals();
    }

    protected abstract void UpdateGoalText();

    protected abstract void UpdateProgressText();
}

public abstract class IdleGameActiveGoalGroup<TEntity, TEntityView> : IdleGameEntityGroup<TEntity, TEntityView>
    where TEntity : class, IGoal
    where TEntityView : IdleGameActiveGoalView<TEntity>;

/// <summary>The root view of a content; others follow its loading through the actions that it dispatches on itself.</summary>
public abstract class IdleGameContentView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, IContent
{
    public abstract int NumContentViewTypes { get; }

    /// <summary>
    /// The caller's callbacks are combined first and so run before this view dispatches. Adding to
    /// a null delegate yields the other one alone, so the actions go out even if the caller passes
    /// none. Load called directly does not add them.
    /// </summary>
    public override void Initialize(string instanceId, Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
        base.Initialize(instanceId, onProgress + OnInitializationProgress, onComplete + OnInitializationComplete);

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // There is nothing to gather, but the step still reports itself as finished so that the
        // progress moves on.
        onProgress?.Invoke(1);
        yield break;
    }

    protected virtual void OnInitializationProgress(IAsyncLoadable loadable, float progress) => _actionService?.DispatchLoadProgress(this, loadable, progress);

    protected virtual void OnInitializationComplete(IAsyncLoadable loadable) => _actionService?.DispatchLoadComplete(this, loadable);
}

/// <summary>A view of the stage that covers the whole screen.</summary>
public abstract class IdleGameFullscreenView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, IStage
{
    public abstract int NumViewTypes { get; }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupView() { }

    /// <summary>
    /// Empty because InitializeEntities here acquires nothing; a subclass that subscribes or stores
    /// something there has to undo it in an override.
    /// </summary>
    protected override void CleanupEntities() { }
}
