/*
 * Runs a shop whose hand of cards lasts for a fixed period and is kept in saved data. After
 * injection the owner calls SetSavedData and SetActiveStage, then runs
 * RefreshAvailableUpgradeableCurrencies, which shows the saved hand or takes a new one from the
 * pool manager, builds the views and starts the countdown. When the countdown ends,
 * OnTimerFinished renews the hand with a fade if the group is visible, or else only starts the
 * next period and leaves the dealing to Enabled. The flag refreshDueOnEnable carries that debt
 * between them. RefreshTimerDisplay turns the time left into text.
 */
using System.Collections;
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>The card shop: a hand of cards for the soft currency, dealt anew when its time is up.</summary>
public class PurchaseableUpgradeableCurrencyGroup : IdleGameEntityGroup<ICurrency, PurchaseableUpgradeableCurrencyView>
{
    [Stored] public PurchaseableUpgradeableCurrencyData data = null!;
    [Stored] public string softCurrencyTag = "shrd_tag_currency_soft";
    [Stored] public SceneObject noPurchasesAvailableExplainer = null!;
    [Stored] public RefreshTimerDisplay timerDisplay = null!;
    [Stored] public CanvasGroup purchaseViewCanvasGroup = null!;
    [Stored] public float fadeTimeDuringRefresh;

    private PurchaseableUpgradeableCurrencySavedData _currentPurchaseSaveData = null!;
    private Countdown? _timer;
    private bool refreshDueOnEnable;

    public UpgradeableCurrencyPoolManager? UpgradeableCurrencyPoolManager { get; private set; }

    private long Period => TimerUtil.SecondsToMilliseconds(data.maxTimeSecondsTillRefresh);

    public void SetSavedData(string saveDataId)
    {
        _currentPurchaseSaveData = new PurchaseableUpgradeableCurrencySavedData(saveDataId);
        _currentPurchaseSaveData.Inject(_resolver!);
    }

    public void SetActiveStage(IStage stage) => UpgradeableCurrencyPoolManager!.ConfigureForStage(stage.instanceId);

    public void ClearActiveStage()
    {
        UpgradeableCurrencyPoolManager?.Reset();
        _timer?.Stop();
    }

    /// <summary>Shows the hand that is saved, or deals one.</summary>
    public IEnumerator RefreshAvailableUpgradeableCurrencies(Action<float>? onProgress)
    {
        // Set before the work and cleared only after the views exist, so a refresh that is cut off
        // halfway is started again by the next Enabled with a valid pool.
        refreshDueOnEnable = true;
        var saved = _currentPurchaseSaveData;
        var hasCards = UpgradeableCurrencyPoolManager!.ShowableCurrencyCount > 0;
        timerDisplay.Object.Active = hasCards;
        noPurchasesAvailableExplainer.Active = !hasCards;
        if (!hasCards)
        {
            CleanupEntityViews();
            foreach (var child in Object.Children)
                child.Active = false;
            saved.LastActiveUpgradeableCurrencyIds = [];
            onProgress?.Invoke(1);
            yield break;
        }
        // StartPeriod also empties the saved hand, so an expired period leads straight into the
        // deal below, while a running one keeps its cards.
        if (!saved.IsPeriodRunning)
            saved.StartPeriod(Period);
        if (saved.LastActiveUpgradeableCurrencyIds.Length == 0)
            saved.LastActiveUpgradeableCurrencyIds =
                Array.ConvertAll(UpgradeableCurrencyPoolManager.GetCurrenciesToDisplay(data.maxNumCurrenciesToPurchase), static card => card.staticDataId);
        var entities = _resolver!.Resolve<IEntityResolver>();
        // Saved ids that no longer resolve are skipped, and are not replaced until the next deal.
        yield return CreateEntityViews(entities.ResolveAll<ICurrency>(Array.FindAll(saved.LastActiveUpgradeableCurrencyIds, entities.CanResolve<ICurrency>)), onProgress);
        refreshDueOnEnable = false;
        _timer!.RunUntil(saved.NextRefreshTimestamp);
    }

    public override IEnumerator CreateEntityViews(ICurrency[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(entities, onProgress);
        var softCurrency = _resolver!.Resolve<ITagService>().GetTaggedEntitiesWithTag<ICurrency>(softCurrencyTag).FirstOrDefault()
            ?? throw new InvalidOperationException($"No ICurrency with tag {softCurrencyTag} was found.");
        foreach (var view in _entityViews)
            view.ConfigureView(softCurrency.instanceId, _currentPurchaseSaveData);
    }

    protected override void OnInject(IResolver resolver)
    {
        // The manager of an earlier injection is reset first, which ends its subscriptions before
        // the property is overwritten; at the first injection there is neither manager nor timer
        // and nothing happens.
        ClearActiveStage();
        UpgradeableCurrencyPoolManager = new UpgradeableCurrencyPoolManager(resolver, data.allowedUpgradeableCurrencyTagIDs);
        _timer = new Countdown(resolver.Resolve<ITimerService>(), OnTimerFinished, ShowTimeLeft);
    }

    protected override void Enabled()
    {
        if (UpgradeableCurrencyPoolManager?.ValidPoolForCurrentStage != true)
            return;
        if (refreshDueOnEnable || !_timer!.IsActive)
            StartRoutine(RenewInSight());
        else
            _timer.RunUntil(_currentPurchaseSaveData.NextRefreshTimestamp);
    }

    protected override void Deinitialise()
    {
        ClearActiveStage();
        base.Deinitialise();
    }

    private void ShowTimeLeft(TimeSpan left)
    {
        if (Object.ActiveInHierarchy)
            timerDisplay.UpdateText(left);
    }

    /// <summary>
    /// Out of sight the new period starts at once, and its empty saved hand is filled by the
    /// refresh that Enabled starts later.
    /// </summary>
    private void OnTimerFinished()
    {
        refreshDueOnEnable = true;
        if (Object.ActiveInHierarchy)
            StartRoutine(RenewInSight());
        else
            _currentPurchaseSaveData.StartPeriod(Period);
    }

    private IEnumerator RenewInSight()
    {
        try
        {
            purchaseViewCanvasGroup.Interactable = false;
            yield return Fade(1, 0);
            yield return RefreshAvailableUpgradeableCurrencies(null);
            purchaseViewCanvasGroup.Interactable = true;
            yield return Fade(0, 1);
        }
        finally
        {
            // Runs also when a step throws or the routine is disposed, so visibility is restored
            // even then.
            purchaseViewCanvasGroup.SetVisibility(true);
        }
    }

    private IEnumerator Fade(float from, float to)
    {
        // A fade time of 0 skips the loop, so nothing is divided by zero and the end value is set
        // at once; with 0.5 seconds, a fade from 1 to 0 stands at 0.75 after 0.125.
        for (var time = 0f; time < fadeTimeDuringRefresh; time += GameTime.UnscaledDelta)
        {
            purchaseViewCanvasGroup.Alpha = float.Lerp(from, to, time / fadeTimeDuringRefresh);
            yield return Wait.Frame;
        }
        purchaseViewCanvasGroup.Alpha = to;
    }
}

/// <summary>Tells when the next hand comes.</summary>
public class RefreshTimerDisplay : Component
{
    [Stored] public Label tmp = null!;

    /// <summary>
    /// TotalHours picks the form and the parts fill it: 90 minutes give 01 and 30, while 59 minutes
    /// and 5 seconds give 59 and 05.
    /// </summary>
    public void UpdateText(TimeSpan left) => tmp.Text = left.TotalHours >= 1
        ? QvTranslation.Say("UIStatic/StorePanel/UCPoolRefreshExplainerHoursMinutes", TwoDigits(left.Hours), TwoDigits(left.Minutes))
        : QvTranslation.Say("UIStatic/StorePanel/UCPoolRefreshExplainerMinutesSeconds", TwoDigits(left.Minutes), TwoDigits(left.Seconds));

    private static string TwoDigits(int number) => number.ToString("00", CultureInfo.InvariantCulture);
}
