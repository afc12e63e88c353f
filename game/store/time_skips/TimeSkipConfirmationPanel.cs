using Plovent.Tools.Common;

namespace Vessick.Presentation;

public enum TimeSkipButtonConfiguration
{
    None = 0,
    PuchaseTimeSkip = 1,
    UseTimeSkip = 2,
}

/// <summary>Asks before a time skip is used, or bought and used at once. What it shows is what is paid.</summary>
public class TimeSkipConfirmationPanel : PurchaseConfirmationPanel
{
    public const string BodyTerm = "UIStatic/TimeSkipConfirmationPanel/Body";

    [Stored] public string gameCurrencyTagId = "";
    [Stored] public TimeSkipCurrencyCardView timeSkipCurrencyCard = null!;
    [Stored] public Label durationText = null!;
    [Stored] public Label projectedEarningsQuantityText = null!;
    [Stored] public Image projectedGameCurrencyIcon = null!;
    [Stored] public Image confirmButtonIconRight = null!;
    [Stored] public Sprite? skipIcon;
    [Stored] public SceneObject benefitCurrencyContainer = null!;

    private ICurrency? _currencyTimeSkip;
    private CurrencyAmount _projectedEarnings;
    private TimeSkipButtonConfiguration timeSkipButtonConfiguration;
    private long _lastFrameRedeemed = -1;

    private bool IsUsing => timeSkipButtonConfiguration == TimeSkipButtonConfiguration.UseTimeSkip;

    private bool IsAutomated => _currencyTimeSkip.CanActiveTimeSkip(_resolver.Resolve<IEntityResolver>());

    public override void InitializeIdleGameReferences()
    {
        base.InitializeIdleGameReferences();
        var gameCurrency = _currencyService.GetCurrenciesWithTag(gameCurrencyTagId)[0];
        var end = _resolver.Resolve<ITimerService>().gameTime.AddSeconds(((ITimeSkipCurrency)_currencyTimeSkip!).timeSkipCurrencyData.secondsToSkip);
        _projectedEarnings = _resolver.Resolve<IProjectionService>().GetProjectedEarnings(gameCurrency, TimerUtil.ToTimestamp(end), refreshPayout: true);
        projectedEarningsQuantityText.Text = QvTranslation.Say(
            "UIDynamic/TimeSkip/CurrencyProjection", NumberFormatter.FormatDouble(_projectedEarnings.currencyAmount, true), NameOf(gameCurrency.instanceId));
        projectedGameCurrencyIcon.ShowCurrency(_resolver, gameCurrency.instanceId);
    }

    public override void CleanupIdleGameReferences()
    {
        (timeSkipButtonConfiguration, _currencyTimeSkip) = (TimeSkipButtonConfiguration.None, null);
        base.CleanupIdleGameReferences();
    }

    protected override bool IsValidCurrencyForConfirmationPanel(string currencyId) => _currencyService.GetCurrency(currencyId)?.IsTimeSkipCurrency() == true;

    protected override void ConfigureForAction(IAPPurchaseRewardDetails purchase)
    {
        (timeSkipButtonConfiguration, _currencyTimeSkip) = (TimeSkipButtonConfiguration.PuchaseTimeSkip, _currencyService.GetCurrency(purchase.RewardAmount.currencyId));
        base.ConfigureForAction(purchase);
    }

    protected override void OnUseTimeSkipPreConfirmation(UseTimeSkipPreConfirmationAction action)
    {
        FinishClosing();
        (timeSkipButtonConfiguration, _currencyTimeSkip) = (TimeSkipButtonConfiguration.UseTimeSkip, action.TimeSkipCurrency);
        base.ConfigureForAction(default);
    }

    protected override void SetTitleLocalize() =>
        title.Text = QvTranslation.Say(IsUsing ? "UIDynamic/TimeSkipConfirmationPanel/UseTimeSkip/Title" : TitleTerm, NameOf(timeSkipTagId));

    protected override void SetBodyLocalize()
    {
        benefitCurrencyContainer.Active = IsAutomated;
        body.Text = QvTranslation.Say(IsAutomated ? BodyTerm : "UIDynamic/TimeSkipConfirmationPanel/BodyWarning", NameOf(gameCurrencyTagId));
    }

    protected override void UpdateCardType()
    {
        timeSkipCurrencyCard.Configure(_resolver.Pictures().GetCurrencyLook(_currencyTimeSkip!.instanceId), _currencyTimeSkip, _themeLocalizationService);
        durationText.Text = _currencyTimeSkip.DescribeSkip();
    }

    protected override void UpdateConfirmButton()
    {
        confirmButtonIconRight.Object.Active = IsUsing;
        confirmButtonText.SetAsPrice(!IsUsing);
        if (!IsUsing)
        {
            base.UpdateConfirmButton();
            return;
        }
        confirmButtonIconLeft.Object.Active = true;
        confirmButtonIconLeft.Sprite = confirmButtonIconRight.Sprite = skipIcon;
        confirmButtonText.Text = QvTranslation.Get("UIStatic/TimeSkipConfirmationPanel/SkipTime");
        confirmButton.ShowAffordable(currencyBasedButtonStateUIData, true);
        SetConfirmButtonInteractableState(_currencyTimeSkip.HasTimeSkipCurrency(_currencyService) && IsAutomated);
    }

    protected override void OnPurchaseClicked()
    {
        if (!IsUsing)
        {
            base.OnPurchaseClicked();
        }
        else if (TryUseTimeSkip())
        {
            _currencyTimeSkip = null;
            Close();
        }
    }

    protected override void OnCurrencyChanged(CurrencyChangedAction action)
    {
        base.OnCurrencyChanged(action);
        // One that comes from elsewhere while the panel is open, with a late offer, is the player's to keep.
        if (timeSkipButtonConfiguration == TimeSkipButtonConfiguration.PuchaseTimeSkip && action.currency == _currencyTimeSkip
            && action.newValue > action.oldValue && action.subsource == Purchasable.GameOfferAnalyticsSubsource)
            TryUseTimeSkip();
    }

    private bool TryUseTimeSkip()
    {
        var error = _currencyTimeSkip is null ? "TryUseTimeSkip: _currencyTimeSkip is null!"
            : GameTime.Frame == _lastFrameRedeemed ? "TryUseTimeSkip: Trying to redeem multiple time skips on the same frame, this could lead to a stack overflow!"
            : !_currencyTimeSkip.HasTimeSkipCurrency(_currencyService) ? "TimeSkipConfirmationPanel.OnCurrencyChangedAction failed to use time skip! not enough currency"
            : null;
        if (error is not null)
        {
            Log.Error(error);
            return false;
        }
        _lastFrameRedeemed = GameTime.Frame;
        _currencyService.AddCurrencyAmount(_projectedEarnings, "", "", "", "");
        _currencyService.RemoveCurrencyAmount(_currencyTimeSkip!.instanceId, 1, "", "useTimeskip", "", "");
        var activated = _actionService!.Get<TimeSkipActivatedAction>();
        activated.Initialize(_currencyTimeSkip, _projectedEarnings);
        _actionService.Dispatch(activated);
        return true;
    }
}

internal static class TimeSkipTexts
{
    /// <summary>How much work a time skip stands for.</summary>
    public static string DescribeSkip(this ICurrency timeSkip) =>
        QvTranslation.Say("UIDynamic/TimeSkip/Duration", TimeSpan.FromSeconds(((ITimeSkipCurrency)timeSkip).timeSkipCurrencyData.secondsToSkip).TotalHours);
}
