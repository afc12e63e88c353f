using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>
/// Shows what an ad or a large download earned, one reward each time, and pays it however it is closed. What is still owed when the
/// game, its content or the episode goes is paid unseen; after a kill, with the next load.
/// </summary>
public class TaskCompletionRewardPanel : Panel, IInjectable
{
    /// <summary>The earnings of the absence are the player's already: the panel shows them together with the same again.</summary>
    private const int welcomeBackRewardDoubleMultiplier = 2;

    private const int BeforeSaving = 1000;
    private const int BeforeFlows = 1000;

    [Stored] public Label? titleText;
    [Stored] public Label? bodyText;
    [Stored] public CurrencyAmountView? currencyAmountView;
    [Stored] public PvPEnergyAmountView? pvpEnergyAmountView;

    private readonly Queue<OwedAdReward> _waiting = [];
    private IResolver _resolver = null!;
    private IStartup _startup = null!;
    private IActionService? _actionService;
    private OwedAdReward? _shown;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, BeforeFlows);
        _actionService.Subscribe<AdWatchRewardedAction>(OnAdWatchRewarded, 500);
        _actionService.Subscribe<AmbrelTerminatedAction>(PayAll, BeforeSaving);
        _actionService.Subscribe<PreClearContentAction>(PayAll, BeforeSaving);
        _actionService.Subscribe<AscensionStartAction>(PayAll, BeforeSaving);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _actionService?.Unsubscribe<AdWatchRewardedAction>(OnAdWatchRewarded);
        _actionService?.Unsubscribe<AmbrelTerminatedAction>(PayAll);
        _actionService?.Unsubscribe<PreClearContentAction>(PayAll);
        _actionService?.Unsubscribe<AscensionStartAction>(PayAll);
        _actionService = null;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (_waiting.TryDequeue(out var earned))
            Display(earned);
        else
            Hide();
    }

    protected override void ClosePanel()
    {
        PayShown();
        base.ClosePanel();
    }

    protected override void OnHide()
    {
        PayShown();
        currencyAmountView?.Cleanup();
        base.OnHide();
    }

    private void OnAdWatchRewarded(AdWatchRewardedAction action)
    {
        switch (action.TriggeredAdLocation)
        {
            case AdTriggerLocation.DoubleIncomeAd:
                break;
            case AdTriggerLocation.WelcomeBackDoublePayoutAd or AdTriggerLocation.SoftCurrencyAdProvider or AdTriggerLocation.PvpEnergyAd:
                _waiting.Enqueue(_resolver.Owe(action.CurrencyRewardAmount, action.TriggeredAdLocation));
                break;
            case AdTriggerLocation.None:
                throw new NotImplementedException("An ad without a location has no reward.");
            default:
                throw new ArgumentOutOfRangeException(nameof(action), action.TriggeredAdLocation, "This ad pays by itself.");
        }
    }

    private void Display(OwedAdReward earned)
    {
        _shown = earned;
        var (amount, location) = (earned.amount, earned.location);
        var isEnergy = location == AdTriggerLocation.PvpEnergyAd;
        pvpEnergyAmountView?.Object.Active = isEnergy;
        currencyAmountView?.Object.Active = !isEnergy;
        var factor = location == AdTriggerLocation.WelcomeBackDoublePayoutAd ? welcomeBackRewardDoubleMultiplier : 1;
        if (isEnergy)
            pvpEnergyAmountView?.Initialize(amount);
        else
            currencyAmountView?.Initialize(new CurrencyAmount(amount.currencyId, amount.currencyAmount * factor), _resolver);
        titleText?.Text = QvTranslation.Get(location == AdTriggerLocation.None ? "UIStatic/DownloadRewardPanel/Title" : "UIStatic/WelcomeBackRewardPanel/Title");
        var body = isEnergy ? "UIStatic/WelcomeBackRewardPanel/Match" : factor > 1 ? "UIStatic/WelcomeBackRewardPanel/InAll" : "UIDynamic/PurchaseSuccessPanel/Body";
        bodyText?.Text = QvTranslation.Say(body,
            _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(amount.currencyId), NumberFormatter.FormatDouble(amount.currencyAmount * factor));
    }

    private void PayShown()
    {
        if (_shown is not { amount: var amount, location: var location } earned)
            return;
        _shown = null;
        if (location != AdTriggerLocation.PvpEnergyAd)
        {
            DooberManager.Instance?.CreateDoober(
                amount.currencyId, Object, useTextToDisplayAmount: location != AdTriggerLocation.WelcomeBackDoublePayoutAd,
                DooberManager.ToWholeNumber(amount.currencyAmount), payoutAmount: 0, hasCanvasOrigin: true);
        }
        _resolver.Pay(earned);
    }

    private void PayAll(IAction action)
    {
        if (_shown is { } shown)
            _waiting.Enqueue(shown);
        _shown = null;
        while (_waiting.TryDequeue(out var earned))
            _resolver.Pay(earned);
        if (action is not AmbrelTerminatedAction && IsBeingPresented())
            Hide();
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        var download = AddressableDownloadExtensions.GetPendingRewardCurrency();
        // A kill may have come between the two steps below.
        var isEntered = _resolver.OwesForDownload();
        _resolver.PayAllOwed();
        if (download.currencyId.Length == 0)
            return;
        if (!isEntered)
            _waiting.Enqueue(_resolver.Owe(download, AdTriggerLocation.None));
        _resolver.Resolve<SerializationService>().TrySerializeSavedData();
        AddressableDownloadExtensions.CleanupPendingRewardCurrency();
    }
}
