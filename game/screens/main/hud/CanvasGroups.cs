/*
 * Fills the parts of the HUD and the screens with views of the entities that the resolvers know,
 * and empties them again. InitializeEntities gathers what a group needs beforehand, InitializeView
 * builds the views, and the cleanup methods undo both before handing on to the base class. Where
 * several parts are filled, WaitAll takes their routines together and reports to one progress
 * callback. The goal cards are also rebuilt in between, whenever an action tells that a goal was
 * activated or a slot completed.
 */
using System.Collections;

namespace Vessick.Presentation;

/// <summary>Shows the currencies of the loaded content: the main game's or the event's.</summary>
public class HUDContentCanvasGroup : IdleGameCanvasGroup
{
    [Stored] public CurrencyGroup[] mgCurrencyGroups = [];
    [Stored] public CurrencyGroup[] eventsCurrencyGroups = [];

    private IContent? _content;
    /// <summary>
    /// The set that InitializeView chose, kept so that CleanupView empties the same groups without
    /// asking again which content is loaded.
    /// </summary>
    private CurrencyGroup[] _filledGroups = [];

    public virtual int NumViewTypes => 1;
    public virtual int NumCurrencyGroupGroups => 2;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        _content = _resolver?.ResolveAll<IContent>().FirstOrDefault();
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        // Without a content the comparison gives false, so the groups of the main game are shown.
        var isEvent = _content?.IsEvent() == true;
        // Upgradeable currencies are left out here. Each group receives the whole remaining array
        // and picks its own by tag.
        var currencies = _entityResolver!.ResolveAll<ICurrency>().Where(static currency => currency is not IUpgradeableCurrency).ToArray();
        SetActive(eventsCurrencyGroups, isEvent);
        SetActive(mgCurrencyGroups, !isEvent);
        _filledGroups = isEvent ? eventsCurrencyGroups : mgCurrencyGroups;
        // This method is no iterator: the lines above run as soon as it is called, and only the
        // building of the views is left to the returned routine.
        return new WaitAll(this, onProgress, Array.ConvertAll(_filledGroups, group => group.CreateEntityViews(currencies, null)));
    }

    protected override void CleanupView()
    {
        foreach (var group in _filledGroups)
            group.CleanupEntityViews();
        // Emptied so that a second cleanup finds no groups to clear.
        _filledGroups = [];
        base.CleanupView();
    }

    protected override void CleanupEntities()
    {
        _content = null;
        base.CleanupEntities();
    }

    private static void SetActive(CurrencyGroup[] groups, bool active)
    {
        foreach (var group in groups)
            group.Object.Active = active;
    }
}

/// <summary>Shows the goals in play.</summary>
public class HUDStageCanvasGroup : IdleGameStageCanvasGroup
{
    [Stored] public ActiveGoalGroup? activeGoalGroup;

    /// <summary>
    /// Kept so that CleanupActiveGoalView can stop a rebuild that is still under way.
    /// </summary>
    private Routine? _refresh;
    private bool _isRefreshing;
    /// <summary>
    /// Set by a request and cleared at the start of a pass; if it is set again during that pass,
    /// Refresh goes round once more.
    /// </summary>
    private bool _isOutdated;

    public virtual int NumViewTypes => 1;

    /// <summary>The goals that have cards: in the order of their slots, without claimed ones.</summary>
    public IGoal[] GetActiveGoals() =>
        [.. (_stage?.activeGoals ?? []).OfType<IGoal>().Where(static goal => goal.goalSavedData is not { claimed: true })];

    /// <summary>Makes the cards anew; when a goal changes meanwhile, once more.</summary>
    public void RefreshActiveGoalView()
    {
        // Set before the check, so that a running Refresh picks the request up. Three requests
        // during one pass lead to a single further pass, not three.
        _isOutdated = true;
        if (!_isRefreshing)
            _refresh = StartRoutine(Refresh());
    }

    protected override IEnumerator PopulateStageCanvasGroup(Action<float>? onProgress) => PopulateActiveGoalView(onProgress);

    protected override void CleanupStageCanvasGroup() => CleanupActiveGoalView();

    /// <summary>
    /// As an iterator it subscribes when the routine first advances, not when the method is called.
    /// </summary>
    protected virtual IEnumerator PopulateActiveGoalView(Action<float>? onProgress)
    {
        _actionService?.Subscribe<GoalActivatedAction>(OnGoalActivated, 500);
        _actionService?.Subscribe<StageGoalSlotCompletedAction>(OnStageGoalSlotCompleted, 500);
        yield return activeGoalGroup?.CreateEntityViews(GetActiveGoals(), onProgress);
    }

    /// <summary>
    /// Unsubscribes first, so that no action can start a new rebuild, then stops the running one,
    /// and only then removes the cards it was making.
    /// </summary>
    protected virtual void CleanupActiveGoalView()
    {
        _actionService?.Unsubscribe<GoalActivatedAction>(OnGoalActivated);
        _actionService?.Unsubscribe<StageGoalSlotCompletedAction>(OnStageGoalSlotCompleted);
        StopRoutine(_refresh);
        _refresh = null;
        activeGoalGroup?.CleanupEntityViews();
    }

    protected virtual void OnGoalActivated(GoalActivatedAction action) => RefreshActiveGoalView();

    protected virtual void OnStageGoalSlotCompleted(StageGoalSlotCompletedAction action) => RefreshActiveGoalView();

    private IEnumerator Refresh()
    {
        _isRefreshing = true;
        try
        {
            while (_isOutdated)
            {
                // Has to be cleared before the goals are read: cleared after the build, it would
                // wipe out a request made meanwhile, and the cards would stay old.
                _isOutdated = false;
                activeGoalGroup?.CleanupEntityViews();
                yield return activeGoalGroup?.CreateEntityViews(GetActiveGoals(), null);
            }
        }
        finally
        {
            // In a finally block, so that an exception thrown in the loop does not leave the flag
            // set and block later refreshes.
            _isRefreshing = false;
        }
    }
}

/// <summary>Fills the screens that last as long as a content: the collection of characters, the store.</summary>
public class NavigationUIContentCanvasGroup : NavigationCanvasGroup
{
    [Stored] public CharacterUpgradableCurrencyPanel? characterUpgradableCurrencyPanel;

    /// <summary>
    /// A panel that is not assigned yields null here, which CreateSideBySide drops.
    /// </summary>
    protected override IEnumerator InitializeView(Action<float>? onProgress) => CreateSideBySide(
        onProgress, characterUpgradableCurrencyPanel?.CreateEntityViews(GetCards(), null), storePanel?.PopulateContentStoreCurrencyViews(null));

    protected override void CleanupView()
    {
        characterUpgradableCurrencyPanel?.CleanupEntityViews();
        // Clears the store's content part alone; its stage part belongs to
        // NavigationUIStageCanvasGroup.
        storePanel?.CleanupContentEntityViews();
        base.CleanupView();
    }
}

/// <summary>Fills the screens that are made anew for each episode: the collection of rooms, what the store sells of it.</summary>
public class NavigationUIStageCanvasGroup : NavigationCanvasGroup
{
    [Stored] public GeneratorUpgradableCurrencyPanel? generatorUpgradableCurrencyPanel;

    protected override IEnumerator InitializeView(Action<float>? onProgress) => CreateSideBySide(
        onProgress, generatorUpgradableCurrencyPanel?.CreateEntityViews(GetCards(), null), storePanel?.PopulateStageStoreCurrencyViews(null));

    protected override void CleanupView()
    {
        generatorUpgradableCurrencyPanel?.CleanupEntityViews();
        storePanel?.CleanupStageEntityViews();
        base.CleanupView();
    }
}

/// <summary>Fills a collection, which picks its cards from all there are, and the store.</summary>
public abstract class NavigationCanvasGroup : IdleGameCanvasGroup
{
    [Stored] public StandardStorePanel? storePanel;

    public virtual int NumViewTypes => 2;

    /// <summary>
    /// There is nothing to gather beforehand, so the step reports itself as complete at once.
    /// </summary>
    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    /// <summary>
    /// Sorting by id makes the order independent of the resolver and, being ordinal, of the
    /// player's language. It compares character by character: "card10" comes before "card2".
    /// </summary>
    protected IUpgradeableCurrency[] GetCards() =>
        [.. _entityResolver!.ResolveAll<IUpgradeableCurrency>().OrderBy(static card => card.instanceId, StringComparer.Ordinal)];

    /// <summary>
    /// OfType leaves out null routines, so with no store assigned it waits for the collection
    /// alone.
    /// </summary>
    protected IEnumerator CreateSideBySide(Action<float>? onProgress, params IEnumerator?[] routines) =>
        new WaitAll(this, onProgress, [.. routines.OfType<IEnumerator>()]);
}

/// <summary>Fills what lies over the screen: the offer to double the income, which stays hidden until it is asked for.</summary>
public class OverlayUIContentCanvasGroup : IdleGameCanvasGroup
{
    [Stored] public IncomeAdPanel? incomeAdPanel;

    public virtual int NumViewTypes => 1;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        if (incomeAdPanel is null)
            yield break;
        // This is an array of timed boosts seen as IBoost[]: reading is fine, but storing another
        // kind of boost in it would throw.
        IBoost[] boosts = _entityResolver!.ResolveAll<ITimedBoost>();
        yield return incomeAdPanel.CreateEntityViews(boosts, onProgress);
        // Hidden only after its views have been made, since the line above waits for them.
        incomeAdPanel.Object.Active = false;
    }

    protected override void CleanupView()
    {
        incomeAdPanel?.CleanupEntityViews();
        base.CleanupView();
    }
}
