using System.Globalization;

namespace Vessick.Presentation;

/// <summary>A small dialog about the Matches.</summary>
public abstract class PvpEnergyPanel : Panel, IInjectable
{
    [Stored] public PvpEnergyData pvpEnergyData = null!;

    protected IActionService _actionService = null!;
    protected IResolver _resolver = null!;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
    }

    protected IEnergy Energy => _resolver.Resolve<IEnergyService>().Get(pvpEnergyData.PvpEnergyId);

    protected string EnergyName => _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(pvpEnergyData.PvpEnergyId);
}

/// <summary>Offers a Match for an ad. It only reports how the ad ended: the reward's own panel pays.</summary>
public class PvpEnergyAdWatchPanel : PvpEnergyPanel
{
    [Stored] public Localize titleParams = null!;
    [Stored] public Localize quantityParams = null!;
    [Stored] public BaseButton acceptButton = null!;
    [Stored] public AdButton adButton = null!;

    protected override void Initialise()
    {
        base.Initialise();
        acceptButton.onClickActions += AcceptAdWatch;
    }

    protected override void OnShow()
    {
        base.OnShow();
        titleParams.SetParameter("CURRENCY_ID", EnergyName);
        quantityParams.SetParameter("CURRENCY_ID", EnergyName);
        quantityParams.SetParameter("CURRENCY_AMOUNT", pvpEnergyData.PvpEnergyRewardedAmountFromAd.ToString(CultureInfo.CurrentCulture));
    }

    private void AcceptAdWatch() => adButton.PlayAd(Report<AdWatchSuccessfulAction>, _ => Report<AdWatchFailedAction>(), Hide, null, "DefaultRewardedVideo");

    private void Report<TOutcome>() where TOutcome : AdWatchRewardedAction
    {
        _actionService.DispatchAdWatched<TOutcome>(AdTriggerLocation.PvpEnergyAd, new CurrencyAmount(pvpEnergyData.PvpEnergyId, pvpEnergyData.PvpEnergyRewardedAmountFromAd));
        Hide();
    }
}

/// <summary>Gives back the Match of a battle that ended after its day: once, and with the next load when the game ends over it.</summary>
public class PvpEnergyRefundPanel : PvpEnergyPanel
{
    [Stored] public BaseButton claimButton = null!;
    [Stored] public ButtonIdentifier claimButtonIdentifier = null!;

    private OwedAdReward? _owed;

    /// <summary>Only the button leads out of the battle.</summary>
    public override void OnBackPressed() { }

    protected override void Initialise()
    {
        base.Initialise();
        claimButton.onClickActions += OnClaimClicked;
    }

    protected override void OnShow()
    {
        base.OnShow();
        _owed = _resolver.Owe(new CurrencyAmount(pvpEnergyData.PvpEnergyId, 1), AdTriggerLocation.PvpEnergyAd);
    }

    private void OnClaimClicked()
    {
        if (_owed is not { } match)
            return;
        _owed = null;
        _resolver.Pay(match);
        _actionService.ReportClick(claimButtonIdentifier);
        ClosePanel();
    }
}

/// <summary>Asks whether an opponent who has cost a Match is really to be left standing. A flow does the leaving.</summary>
public class ExitPvpBattlePanel : PvpEnergyPanel
{
    [Stored] public Localize descriptionParams = null!;
    [Stored] public Localize warningParams = null!;
    [Stored] public BaseButton exitButton = null!;
    [Stored] public ButtonIdentifier exitButtonIdentifier = null!;

    protected override void Initialise()
    {
        base.Initialise();
        exitButton.onClickActions += OnExitButtonPressed;
    }

    protected override void OnShow()
    {
        base.OnShow();
        descriptionParams.SetParameter("PVP_ENERGY", EnergyName);
        warningParams.SetParameter("PVP_ENERGY", EnergyName);
        warningParams.SetParameter("PVP_ENERGY_AMOUNT", Energy.CurrentEnergy.ToString(CultureInfo.CurrentCulture));
    }

    private void OnExitButtonPressed()
    {
        _resolver.Resolve<IPvpService>().LeaveOpponent();
        _actionService.ReportClick(exitButtonIdentifier);
        HandleCloseButton();
    }
}
