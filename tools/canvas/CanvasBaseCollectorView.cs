/*
 * Holds the base class for rows that show a collector or generator, and the small view for one
 * required card. A row subscribes in InitializeEntities, draws itself in InitializeView and then
 * redraws the parts that an action touches. Derived classes decide what the buttons, requirements
 * and slider text look like; this class decides when they are refreshed. Requirement views keep
 * their own subscriptions, so each Initialize needs a Cleanup before the next.
 */
using System.Text;

namespace Plovent.Tools;

/// <summary>What the rows of collectors and generators share: they follow their entity, buy it, collect from it and list the cards it asks for.</summary>
public abstract class CanvasBaseCollectorView<TEntity> : CanvasModifiableEntityView<TEntity> where TEntity : class, IBaseCollectorEntity
{
    [Stored] public Label _idText = null!;
    [Stored] public FlatButton _buyButton = null!;
    [Stored] public FlatButton _collectButton = null!;
    [Stored] public Slider _progressSlider = null!;
    [Stored] public SceneObject _requirementContainer = null!;

    /// <summary>
    /// The views from the latest CreateRequirementViews call, kept so that their subscriptions can
    /// be ended later.
    /// </summary>
    private CanvasUpgradeableCurrencyRequirementView[] _requirementViews = [];

    protected bool isForSale => entity.generatorState is IWaitToBuyState;

    /// <summary>Bought, and collected from by hand.</summary>
    protected bool isManual => entity.generatorState is IProduceState or IWaitToCollectState;

    protected UpgradeableCurrencyRequirement[] buyRequirements => entity.baseCollectorBalanceData.upgradeableCurrencyBuyRequirements;

    /// <summary>
    /// Tells whether one of the requirements asks for this currency; an empty list gives false.
    /// </summary>
    protected static bool Names(UpgradeableCurrencyRequirement[] requirements, string currencyId)
    {
        foreach (var requirement in requirements)
            if (requirement.upgradeableCurrencyId == currencyId)
                return true;
        return false;
    }

    protected override void Created()
    {
        base.Created();
        _buyButton.Clicked += HandleBuyButtonClick;
        _collectButton.Clicked += HandleCollectClick;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // The base class does its part first; the listeners are added after it.
        yield return base.InitializeEntities(Step(onProgress, 0, 2));
        // These two hear of every currency, so UpdateCurrencyChanged has to filter. The four below
        // are tied to this row's entity.
        Listen<CurrencyAction>(OnCurrencyAction);
        Listen<UpgradeCurrencyStateAction>(OnUpgradeCurrency);
        ListenTo<BaseCollectorInitializedAction>(entity, OnInitialized);
        ListenTo<BaseCollectorStateChangedAction>(entity, OnStateChanged);
        ListenTo<BaseCollectorPayoutChangedAction>(entity, OnPayoutChanged);
        ListenTo<BaseCollectorSpeedChangedAction>(entity, OnSpeedChanged);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        _idText.Text = $"{entity.GetType().Name} ID: {entity.baseCollectorEntityData.id}";
        UpdateView();
        return Done(onProgress);
    }

    /// <summary>
    /// Ends the subscriptions of the requirement views but keeps the array. CreateRequirementViews
    /// may clean the same views again, so their Cleanup has to bear being called twice.
    /// </summary>
    protected override void CleanupView()
    {
        foreach (var view in _requirementViews)
            view.Cleanup();
        _requirementContainer.Active = false;
    }

    protected virtual void OnCurrencyAction(CurrencyAction action) => UpdateCurrencyChanged(action.currency.currencyData.id);

    protected virtual void OnUpgradeCurrency(UpgradeCurrencyStateAction action) => UpdateCurrencyChanged(action.upgradeableCurrency.currencyData.id);

    protected virtual void UpdateCurrencyChanged(string currencyId)
    {
        // Just the currency that pays for the entity and the cards it requires can change whether
        // it may be bought; for others the buttons are left alone.
        if (currencyId == entity.baseCollectorBalanceData.buyCurrencyId || Names(buyRequirements, currencyId))
            UpdateButtons();
    }

    protected virtual void OnInitialized(BaseCollectorInitializedAction action) => UpdateView();

    /// <summary>
    /// The state decides which buttons are shown, so a new state redraws the whole row, while
    /// payout and speed touch the text alone.
    /// </summary>
    protected virtual void OnStateChanged(BaseCollectorStateChangedAction action) => UpdateView();

    protected virtual void OnPayoutChanged(BaseCollectorPayoutChangedAction action) => UpdatePayoutText();

    protected virtual void OnSpeedChanged(BaseCollectorSpeedChangedAction action) => UpdatePayoutText();

    protected virtual void UpdateView()
    {
        UpdatePayoutText();
        UpdateButtons();
        UpdateRequirements();
    }

    /// <summary>
    /// Builds the amount and the id of what is paid out, and leaves the final wording to the
    /// derived class. It also runs when the speed changes, so that a text with a duration in it can
    /// follow.
    /// </summary>
    protected virtual void UpdatePayoutText() => UpdateSliderText($"{Amounts.Owned(entity.payoutAmount)} {entity.baseCollectorBalanceData.payoutEntityId}");

    protected virtual void CreateRequirementViews(UpgradeableCurrencyRequirement[] requirements)
    {
        _requirementContainer.Active = requirements.Length > 0;
        if (requirements.Length == 0)
            return;
        // Initialize adds subscriptions without ending earlier ones, so a view used again without
        // this step would answer each action more than once.
        foreach (var view in _requirementViews)
            view.Cleanup();
        _requirementViews = Marrowby.Systems.ChildViews.Show<CanvasUpgradeableCurrencyRequirementView>(Object, requirements.Length, _resolver!, null);
        // View i shows requirement i, which relies on Show giving no more views than were asked
        // for.
        for (var i = 0; i < _requirementViews.Length; i++)
            _requirementViews[i].Initialize(requirements[i]);
    }

    /// <summary>
    /// Nothing is redrawn here; that is left to the listeners for state and currency.
    /// </summary>
    protected virtual void HandleBuyButtonClick() => entity.Buy();

    protected virtual void HandleCollectClick() => entity.Collect(1);

    /// <summary>
    /// Shows the button in any case: a disabled one stays visible with its text, and HideButton is
    /// the way to remove it.
    /// </summary>
    protected virtual void SetupButton(FlatButton button, bool interactable, string text) =>
        (button.Object.Active, button.ControlInteractable, button.Caption) = (true, interactable, text);

    protected virtual void HideButton(Button button) => button.Object.Active = false;

    /// <summary>Shows the info button once the entity is bought, and the collect button while it is collected from by hand.</summary>
    protected void UpdateOwnerButtons()
    {
        if (isForSale)
            HideButton(_infoButton);
        else
            SetupButton(_infoButton, _genericDialog is not null, "Info");
        // Waiting to be collected gives an enabled "Collect", producing gives a disabled
        // "Producing", and any other state, such as being for sale, hides the button.
        var isReady = entity.generatorState is IWaitToCollectState;
        if (isManual)
            SetupButton(_collectButton, isReady, isReady ? "Collect" : "Producing");
        else
            HideButton(_collectButton);
    }

    /// <summary>
    /// Runs on every full redraw and on each change of a relevant currency, so it must be fit to be
    /// repeated and should set each button from the current state.
    /// </summary>
    protected abstract void UpdateButtons();

    /// <summary>
    /// Runs with every UpdateView, thus also after each change of state, and not just once.
    /// </summary>
    protected abstract void UpdateRequirements();

    protected abstract void UpdateSliderText(string payoutText);

    protected override void BuildBody(StringBuilder builder)
    {
        BuildBodyId(builder);
        BuildBodyPayout(builder);
        BuildBodyModifiableInfo(builder);
    }

    protected virtual void BuildBodyPayout(StringBuilder builder) => builder.Append(
        $"Payout Entity \nId: {entity.payoutEntity.staticDataId} \nType: {entity.payoutEntity.GetType().Name} \nAmount: {Amounts.Owned(entity.payoutAmount)}  \n\n\n");
}

/// <summary>Shows a card's level against the one that is asked for.</summary>
public class CanvasUpgradeableCurrencyRequirementView : CanvasView
{
    [Stored] public Label _text = null!;
    [Stored] public Image _background = null!;
    [Stored] public Color _metColor;
    [Stored] public Color _unmetColor;

    private readonly Subscriptions _subscriptions = new();
    private UpgradeableCurrencyRequirement _requirement = null!;
    private IUpgradeableCurrency _currency = null!;
    private IActionService _actionService = null!;
    private ICurrencyService _currencyService = null!;

    /// <summary>
    /// Needs the services from OnInject, and an id that belongs to an upgradeable currency, since
    /// UpdateText reads it at once. The text is set before the view is shown, so no old text
    /// appears.
    /// </summary>
    public virtual void Initialize(UpgradeableCurrencyRequirement requirement)
    {
        _requirement = requirement;
        _currency = _currencyService.GetCurrency<IUpgradeableCurrency>(requirement.upgradeableCurrencyId)!;
        UpdateText();
        Object.Active = true;
        _subscriptions.Add<CurrencyChangedAction>(_actionService, OnCurrencyChanged, _currency);
        _subscriptions.Add<UpgradeCurrencyStateAction>(_actionService, OnUpgradeCurrency, _currency);
    }

    public virtual void Cleanup()
    {
        // Must come first: UpdateText reads the requirement and the currency, which are null after
        // the next step.
        _subscriptions.Clear();
        (_requirement, _currency) = (null!, null!);
        Object.Active = false;
    }

    protected override void OnInject(IResolver resolver) =>
        (_currencyService, _actionService) = (resolver.Resolve<ICurrencyService>(), resolver.Resolve<IActionService>());

    protected virtual void UpdateText()
    {
        var (id, required) = (_requirement.upgradeableCurrencyId, _requirement.upgradeableCurrencyLevel);
        // A card that is not obtained never meets the requirement, whatever its level. For a
        // required level of 5, an obtained card at level 3 reads 3/5 and is unmet, one at level 5
        // is met, and a missing one reads "Locked".
        var isMet = _currency.obtained && _currency.level >= required;
        _text.Text = $"{id}: {(_currency.obtained ? $"{_currency.level}/{required}" : "Locked")} {Amounts.Mark(isMet)}";
        _background.Color = isMet ? _metColor : _unmetColor;
    }

    protected virtual void OnCurrencyChanged(CurrencyChangedAction action) => UpdateText();

    protected virtual void OnUpgradeCurrency(UpgradeCurrencyStateAction action) => UpdateText();
}
