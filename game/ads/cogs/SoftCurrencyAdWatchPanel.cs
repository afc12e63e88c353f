using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Names the Cogs that an ad is worth and plays it. The reward panel pays them.</summary>
public class SoftCurrencyAdWatchPanel : Panel, IInjectable
{
    [Stored] public string softCurrencyTag = "";
    [Stored] public SoftCurrencyAdData softCurrencyAdData = null!;
    [Stored] public Localize titleParams = null!;
    [Stored] public Localize quantityParams = null!;
    [Stored] public BaseButton acceptButton = null!;
    [Stored] public AdButton adButton = null!;
    [Stored] public Image softCurrencyIcon = null!;

    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private CurrencyAmount _softCurrencyEarned;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
    }

    public void AcceptAdWatch() => adButton.PlayAd(Finish<AdWatchSuccessfulAction>, _ => Finish<AdWatchFailedAction>(), Hide, null, AdManager.DefaultRewardedVideo);

    protected override void Initialise()
    {
        base.Initialise();
        acceptButton.onClickActions += AcceptAdWatch;
    }

    protected override void Deinitialise()
    {
        acceptButton.onClickActions -= AcceptAdWatch;
        _actionService = null;
        base.Deinitialise();
    }

    /// <summary>Filled whenever it is shown, so that it follows the content and the language.</summary>
    protected override void OnShow()
    {
        base.OnShow();
        if (SoftCurrencyAdProvider.FindSoftCurrency(_resolver, softCurrencyTag, this) is not { } currency)
            return;
        var name = _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(currency.instanceId);
        _softCurrencyEarned = new CurrencyAmount(currency.instanceId, softCurrencyAdData.SoftCurrencyRewardedAmount, false);
        titleParams.SetParameter("CURRENCY_ID", name);
        quantityParams.SetParameter("CURRENCY_AMOUNT", softCurrencyAdData.SoftCurrencyRewardedAmount.ToString(CultureInfo.CurrentCulture));
        quantityParams.SetParameter("CURRENCY_ID", name);
        softCurrencyIcon.Sprite = _resolver.FindAdIcon(currency.instanceId) ?? softCurrencyIcon.Sprite;
    }

    private void Finish<TAction>() where TAction : AdWatchRewardedAction
    {
        _actionService?.DispatchAdWatched<TAction>(AdTriggerLocation.SoftCurrencyAdProvider, _softCurrencyEarned);
        if (IsBeingPresented())
            Hide();
    }
}
