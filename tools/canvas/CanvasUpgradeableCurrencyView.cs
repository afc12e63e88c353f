/*
 * Shows one upgradeable currency with its level, requirements and a button of two uses.
 * InitializeEntities registers the listeners and, for standard content, takes the exchange rates
 * and the hard currency; every listener then redraws the row through UpdateUI. A click upgrades
 * when the entity allows it, and otherwise opens a dialog that offers the missing amounts for hard
 * currency. Button state, click and dialog all rely on GetExchanges, which works out the shortfall
 * anew from current balances. CompareTo lets a list of these rows be sorted.
 */
namespace Plovent.Tools;

/// <summary>The row of a card: its level, what the next one asks for, and a button that upgrades it or buys what is missing.</summary>
public class CanvasUpgradeableCurrencyView : CanvasModifierEntityView<IUpgradeableCurrency>, IComparable<CanvasUpgradeableCurrencyView>
{
    [Stored] public Label _currencyText = null!;
    [Stored] public Label _requirementsText = null!;
    [Stored] public Button _upgradeButton = null!;
    [Stored] public Label _upgradeText = null!;
    [Stored] public Image _background = null!;
    [Stored] public CanvasMissingResourcesDialog _missingResourcesDialog = null!;
    [Stored] public string _hardCurrencyId = "";
    [Stored] public Color _availableObtainedColor;
    [Stored] public Color _unavailableObtainedColor;
    [Stored] public Color _availableUnObtainedColor;
    [Stored] public Color _unavailableUnobtainedColor;
    [Stored] public Color _maxLevelColor;
    /// <summary>
    /// These colours mark the button as an upgrade, the next ones as a purchase of missing
    /// resources.
    /// </summary>
    [Stored] public ControlColors _upgradeColors = new();
    [Stored] public ControlColors _exchangeColors = new();

    /// <summary>
    /// Both multipliers stay null unless the content is an IStandardContent, and HasExchangeData
    /// then rules the exchange out.
    /// </summary>
    private IExchangeRateMultiplier? _softCurrencyRateMutiplier;
    private IExchangeRateMultiplier? _upgradeableCurrencyRateMutiplier;
    private ICurrency? _hardCurrency;
    private string? _availableStageId;

    /// <summary>What the next level asks for, each with its currency.</summary>
    private IEnumerable<(ICurrency Currency, double Required)> requirements => (entity.GetLevelUpgradeData(entity.level)?.upgradeRequirements ?? [])
        .Select(requirement => (_entityResolver!.Resolve<ICurrency>(requirement.requirementId), requirement.requiredAmount));

    public virtual int CompareTo(CanvasUpgradeableCurrencyView? other)
    {
        if (other?._entity is not { } theirs)
            return 1;
        if (_entity is not { } ours)
            return -1;
        // The sides are swapped to sort in descending order: a card that can be upgraded comes
        // before one that cannot, then obtained before not obtained, then available before
        // unavailable. If ours can be upgraded and theirs cannot, false is compared with true and
        // gives -1, so ours goes first. Full ties fall back to the id in ascending order.
        var order = (theirs.CanUpgrade(), theirs.obtained, theirs.available).CompareTo((ours.CanUpgrade(), ours.obtained, ours.available));
        return order != 0 ? order : string.Compare(ours.currencyData.id, theirs.currencyData.id, StringComparison.CurrentCulture);
    }

    protected override void Created()
    {
        base.Created();
        _upgradeButton.Clicked += () =>
        {
            // The choice is made at the click from the entity's present state, not from what the
            // button last displayed.
            if (entity.CanUpgrade())
                HandleUpgradeButtonClick();
            else
                HandleMissingResourcesExchange();
        };
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield return base.InitializeEntities(Step(onProgress, 0, 2));
        // This listener is not tied to the entity, since a change in a required currency or in the
        // hard currency also alters the requirements and the button.
        Listen<CurrencyChangedAction>(OnCurrencyChanged);
        ListenTo<UpgradeCurrencyStateAction>(entity, OnUpgradeCurrency);
        ListenTo<CurrencyAvailableAction>(entity, OnCurrencyAvailable);
        ListenTo<CurrencyObtainedAction>(entity, OnCurrencyObtained);
        // Looked up once here, as UpdateRequirements prints it on each redraw while the card is
        // unavailable.
        _availableStageId = CalculateAvailableStageId(content);
        if (content is IStandardContent standard)
            TakeExchangeData(standard);
        onProgress?.Invoke(1);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        UpdateUI();
        return Done(onProgress);
    }

    protected override void CleanupView()
    {
        _currencyText.Text = _requirementsText.Text = _upgradeText.Text = "";
        _upgradeButton.ControlInteractable = false;
        _background.Color = Color.White;
    }

    protected override void CleanupEntities()
    {
        (_softCurrencyRateMutiplier, _upgradeableCurrencyRateMutiplier, _hardCurrency, _availableStageId) = (null, null, null, null);
        base.CleanupEntities();
    }

    protected virtual void UpdateUI()
    {
        UpdateBackground();
        UpdateCurrencyText();
        UpdateRequirements();
        UpdateUpgradeButton();
    }

    protected virtual void OnCurrencyChanged(CurrencyChangedAction action) => UpdateUI();

    protected virtual void OnUpgradeCurrency(UpgradeCurrencyStateAction action) => UpdateUI();

    protected virtual void OnCurrencyAvailable(CurrencyAvailableAction action) => UpdateUI();

    protected virtual void OnCurrencyObtained(CurrencyObtainedAction action) => UpdateUI();

    protected virtual void UpdateCurrencyText() => _currencyText.Text = entity.obtained
        ? $"{entity.currencyData.id}: (Level {entity.level}/{entity.maxLevel} - Amount {Amounts.Owned(entity.Get())})"
        : entity.currencyData.id;

    /// <summary>
    /// Maximum level is tested first and hides the other differences; below it, obtained and
    /// available together choose one of four colours.
    /// </summary>
    protected virtual void UpdateBackground() => _background.Color = entity switch
    {
        { isMaxLevel: true } => _maxLevelColor,
        { obtained: true } => entity.available ? _availableObtainedColor : _unavailableObtainedColor,
        _ => entity.available ? _availableUnObtainedColor : _unavailableUnobtainedColor,
    };

    /// <summary>
    /// The first line tells availability, the second the state of the card. Requirements are listed
    /// only for an obtained card below its maximum level.
    /// </summary>
    protected virtual void UpdateRequirements() => _requirementsText.Text = (entity.available ? "Available." : "Available at " + _availableStageId) + "\n"
        + (!entity.obtained ? "Not Obtained." : entity.isMaxLevel ? "Max Level" : GetUpdateRequirements());

    protected virtual string GetUpdateRequirements() => "Requirements:" + string.Concat(requirements.Select(needed =>
    {
        // Owning exactly the required amount counts as met: 10 of 10 is met, 9 of 10 is not.
        var (owned, isMet) = (needed.Currency.Get(), needed.Currency.Get() >= needed.Required);
        return $"\n<color={(isMet ? Look.MetText : Look.UnmetText)}>"
            + $"{needed.Currency.currencyData.id}: {Amounts.Owned(owned)} / {Amounts.Cost(needed.Required)} {Amounts.Mark(isMet)}</color>";
    }));

    protected virtual string? CalculateAvailableStageId(IContent current)
    {
        // The first stage in the order of the content's stage ids that lists this currency wins.
        // If none does, the result is null and a message is logged.
        var stage = Array.Find(_dataResolver.ResolveAll<IStageData>(current.contentData.stageIds), stage => stage.availableCurrencyIds.Contains(entity.staticDataId));
        if (stage is null)
            PloventLog.Log($"<b>IUpgradeableCurrency</b> with id <b>{entity.staticDataId}</b> will never be made Available by any IStage or IContent");
        return stage?.id;
    }

    protected virtual void UpdateUpgradeButton()
    {
        // An upgrade takes precedence over an exchange. When neither is possible, the button keeps
        // the upgrade colours but is disabled.
        var exchanges = !entity.CanUpgrade() && CanExchange();
        _upgradeButton.Colors = exchanges ? _exchangeColors : _upgradeColors;
        _upgradeButton.ControlInteractable = exchanges || entity.CanUpgrade();
        _upgradeText.Text = exchanges ? "Buy Missing Resources" : entity.isMaxLevel ? "Max Level" : "Upgrade";
    }

    protected virtual void HandleUpgradeButtonClick() => entity.Upgrade();

    protected virtual void HandleMissingResourcesExchange()
    {
        // Balances may have changed since the button was drawn, so the offer is checked again
        // before the dialog opens.
        if (!CanExchange())
            return;
        // Computed once, so the text of the dialog and the exchanges handed to it agree.
        var exchanges = GetExchanges();
        _missingResourcesDialog.Show(string.Concat(exchanges.Select(exchange =>
            $"\n Exchange {Amounts.Cost(exchange.inputAmount.currencyAmount)} of {_hardCurrencyId} "
            + $"for {Amounts.Cost(exchange.outputAmount.currencyAmount)} of {exchange.outputAmount.currencyId}")), exchanges);
    }

    protected virtual bool CanExchange()
    {
        // Must come first: GetExchanges uses the hard currency and the multipliers without testing
        // them for null.
        if (!HasExchangeData())
            return false;
        var costs = GetExchanges().ConvertAll(exchange => exchange.inputAmount.currencyAmount);
        // One negative cost rules out the whole offer, even if the sum would be affordable. Costs
        // of 3 and 4 need at least 7 of the hard currency.
        return costs.TrueForAll(cost => cost >= 0) && costs.Sum() <= _hardCurrency!.Get();
    }

    /// <summary>
    /// Besides the rates and the hard currency, the card must be obtained and have upgrade data for
    /// its current level.
    /// </summary>
    protected virtual bool HasExchangeData() => _softCurrencyRateMutiplier is not null && _upgradeableCurrencyRateMutiplier is not null
        && _hardCurrency is not null && entity.obtained && entity.GetLevelUpgradeData(entity.level) is not null;

    /// <summary>The hard currency is spent in whole units.</summary>
    protected virtual double GetExchangeCost(ICurrency hardCurrency, ICurrency required, double amount) =>
        Math.Ceiling(GetExchangeRateMultiplier(required).GetRate(required, hardCurrency) * amount);

    /// <summary>
    /// The type of the required currency selects the rate, and callers depend on HasExchangeData
    /// having ruled out null.
    /// </summary>
    protected virtual IExchangeRateMultiplier GetExchangeRateMultiplier(ICurrency currency) =>
        currency is IUpgradeableCurrency ? _upgradeableCurrencyRateMutiplier! : _softCurrencyRateMutiplier!;

    /// <summary>
    /// Only shortfalls become exchanges: 100 required with 60 owned gives 40, while a requirement
    /// already met is left out. Each cost is rounded up by itself, so two shortfalls costing 1.5
    /// each come to 4 in total, not 3.
    /// </summary>
    private List<Exchange> GetExchanges() =>
    [
        .. from needed in requirements
           let missing = needed.Required - needed.Currency.Get()
           where missing > 0
           select new Exchange(
               new CurrencyAmount(_hardCurrencyId, GetExchangeCost(_hardCurrency!, needed.Currency, missing)),
               new CurrencyAmount(needed.Currency.instanceId, missing)),
    ];

    private void TakeExchangeData(IStandardContent standard)
    {
        _softCurrencyRateMutiplier = standard.softCurrencyMissingResourcesMultiplier;
        _upgradeableCurrencyRateMutiplier = standard.upgradeableCurrencyMissingResourcesMultiplier;
        // Without an id the hard currency stays null, which turns the exchange off while plain
        // upgrades keep working.
        if (_hardCurrencyId.Length == 0)
            PloventLog.LogWarning("Missing Resources Exchange will not be available as no Hard Currency id has been specified");
        else
            _hardCurrency = _entityResolver!.Resolve<ICurrency>(_hardCurrencyId);
        // A missing multiplier is logged but does not stop initialization; only the exchange is
        // lost.
        if (_softCurrencyRateMutiplier is null)
            PloventLog.LogError("SoftCurrencyMissingResourcesMultiplier is null in CanvasUpgradeableCurrencyView.InitializeEntities.");
        if (_upgradeableCurrencyRateMutiplier is null)
            PloventLog.LogError("UpgradeableCurrencyMissingResourcesMultiplier is null in CanvasUpgradeableCurrencyView.InitializeEntities.");
    }
}
