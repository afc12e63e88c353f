using System.Collections;

namespace Vessick.Presentation;

/// <summary>A panel that fills itself whenever a time skip has been used; a flow opens it.</summary>
public abstract class TimeSkipActivatedPanel : Panel, IInjectable
{
    [Stored] public Label title = null!;

    protected IResolver _resolver = null!;
    protected IActionService? _actionService;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<TimeSkipActivatedAction>(OnTimeSkipActivated);
    }

    protected abstract void OnTimeSkipActivated(TimeSkipActivatedAction action);

    protected string Say(string term, string namedId) => QvTranslation.Say(term, _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(namedId));

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<TimeSkipActivatedAction>(OnTimeSkipActivated);
        _actionService = null;
        base.Deinitialise();
    }
}

/// <summary>The glass turns over, and the panel goes by itself.</summary>
public class TimeSkipEffectPanel : TimeSkipActivatedPanel
{
    [Stored] public Image? picture;
    [Stored] public float seconds;

    protected override void OnTimeSkipActivated(TimeSkipActivatedAction action)
    {
        title.Text = Say("UIDynamic/TimeSkipEffectPanel/Title", action.TimeSkipCurrency!.instanceId);
        if (picture is not null)
            picture.Sprite = _resolver.Pictures().GetCurrencyLook(action.TimeSkipCurrency.instanceId).IconImage;
    }

    protected override void Enabled() => StartRoutine(HideLater());

    private IEnumerator HideLater()
    {
        yield return Wait.RealSeconds(seconds);
        Hide();
    }
}

/// <summary>Shows what a time skip paid, and lets it fly home.</summary>
public class TimeSkipSuccessfulPanel : TimeSkipActivatedPanel
{
    [Stored] public Label body = null!;
    [Stored] public CurrencyAmountView currencyAmountView = null!;

    private CurrencyAmount _payout;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _actionService!.Subscribe<ClearContentAction>(OnStageGoes);
        _actionService.Subscribe<AdvanceStageStateAction>(OnStageGoes);
    }

    protected override void OnTimeSkipActivated(TimeSkipActivatedAction action)
    {
        _payout = action.Payout;
        currencyAmountView.Initialize(_payout, _resolver);
        title.Text = Say("UIDynamic/TimeSkipSuccessfulPanel/Title", action.TimeSkipCurrency!.instanceId);
        body.Text = Say(TimeSkipConfirmationPanel.BodyTerm, _payout.currencyId);
    }

    protected override void HandleCloseButton()
    {
        if (_payout.currencyAmount > 0)
            DooberManager.Fly(_payout, Object);
        base.HandleCloseButton();
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnStageGoes);
        _actionService?.Unsubscribe<ClearContentAction>(OnStageGoes);
        base.Deinitialise();
    }

    private void OnStageGoes(IAction action) => _payout = default;
}
