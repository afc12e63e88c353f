/*
 * Draws a generator as it goes from being for sale to being collected by hand and then to running
 * automatically. UpdateButtons, UpdateRequirements and UpdateSliderText each choose what to show
 * from isForSale, isManual and isAutomatic. Clicks call the entity, and the row is redrawn when
 * actions about units, currencies or modifiers come in. Update moves the bars between these
 * redraws.
 */
namespace Plovent.Tools;

/// <summary>The row of a generator, with all that can be done with it: buy, collect, add units, automate.</summary>
public class CanvasGeneratorView : CanvasBaseCollectorView<IGeneratorEntity>
{
    /// <summary>A cycle of fewer milliseconds cannot be followed by eye: stripes run over a full bar instead.</summary>
    private const long ShortestShownCycle = 500;

    [Stored] public Label _generatorUnits = null!;
    [Stored] public FlatButton _buyUnitButton = null!;
    [Stored] public FlatButton _buyMaxUnitsButton = null!;
    [Stored] public FlatButton _automateButton = null!;
    [Stored] public Slider _autoProgressSlider = null!;
    [Stored] public Image _autoProgressSliderLines = null!;
    [Stored] public Label _requirementTitle = null!;

    /// <summary>
    /// The type of the state tells whether the generator is automated; there is no separate flag,
    /// and a null state gives false.
    /// </summary>
    private bool isAutomatic => entity.generatorState is IAutoCollectState;

    private IGeneratorBalanceData balance => entity.generatorBalanceData;

    /// <summary>What the player can pay, up to the next target while there is one.</summary>
    private int maxUnits => entity.generatorEntitySavedData.generatorUnitTargetHit == entity.generatorUnitTargetSequence.generatorUnitTargets.Length
        ? entity.GetMaxAffordableUnits(true, -1)
        : entity.GetAffordableUnitsToNextTarget(true);

    protected override void Created()
    {
        base.Created();
        _buyUnitButton.Clicked += HandleBuyUnitClick;
        _buyMaxUnitsButton.Clicked += HandleBuyMaxUnitsClick;
        _automateButton.Clicked += HandleAutomateClick;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield return base.InitializeEntities(Step(onProgress, 0, 2));
        ListenTo<IncrementGeneratorUnitStateAction>(entity, OnIncrementGeneratorUnit);
        // Listens to toggles of any modifier, since the action is not compared with this
        // generator.
        Listen<ModifierToggledAction>(OnModifierToggled);
        onProgress?.Invoke(1);
    }

    protected override void Update()
    {
        // Covers both a row without an entity and an entity that has no state yet.
        if (_entity?.generatorState is not { } state)
            return;
        if (isManual)
            _progressSlider.Value = state.progress;
        if (!isAutomatic)
            return;
        var lines = _autoProgressSliderLines;
        // With a limit of 500, a cycle of 400 milliseconds shows a full bar with moving stripes,
        // and one of 500 shows its real progress.
        lines.Object.Active = entity.duration < ShortestShownCycle;
        _autoProgressSlider.Value = lines.Object.Active ? 1 : state.progress;
        // Each call shifts the stripes by a hundredth of the sprite's width, and the remainder
        // brings them back: at a width of 50 they go from 49.5 to 0. A sprite has to be set, as
        // its size is read here.
        if (lines.Object.Active)
            lines.TileOffset = new Vector2((lines.TileOffset.X + 0.01f * lines.Sprite!.Size.X) % lines.Sprite.Size.X, 0);
    }

    protected virtual void OnModifierToggled(ModifierToggledAction action) => UpdateButtons();

    protected virtual void OnIncrementGeneratorUnit(IncrementGeneratorUnitStateAction action) => UpdateView();

    protected override void UpdateCurrencyChanged(string currencyId)
    {
        // While for sale, the base class decides what a currency change means. Afterwards the
        // buttons are redrawn just for currencies they depend on: the one for units and, until the
        // generator is automated, the automation currency and the cards that automation requires.
        if (isForSale)
            base.UpdateCurrencyChanged(currencyId);
        else if (currencyId == balance.generatorUnitCurrencyId
            || (isManual && (currencyId == balance.automateCurrencyId || Names(balance.upgradeableCurrencyAutomationRequirements, currencyId))))
            UpdateButtons();
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        UpdateUnitText();
    }

    protected virtual void UpdateUnitText() => _generatorUnits.Text =
        $"Units: {entity.generatorEntitySavedData.generatorUnit} (Target {entity.generatorEntitySavedData.generatorUnitTargetHit})";

    protected override void UpdateButtons()
    {
        // Without a state it cannot be told which buttons apply, so they are left as they are.
        if (entity.generatorState is null)
            return;
        UpdateOwnerButtons();
        _autoProgressSlider.Object.Active = isAutomatic;
        if (isManual)
            SetupButton(_automateButton, entity.CanAutomate(), $"Automate ({Amounts.Cost(entity.costToAutomate)} {balance.automateCurrencyId})");
        else
            HideButton(_automateButton);
        // The buy button and the two unit buttons exclude each other: a generator has to be bought
        // before units can be added.
        if (isForSale)
        {
            SetupButton(_buyButton, entity.CanBuy(), $"Buy Generator ({Amounts.Cost(entity.costToBuy)} {balance.buyCurrencyId})");
            HideButton(_buyUnitButton);
            HideButton(_buyMaxUnitsButton);

            // The row may have shown another generator before.
            _progressSlider.Value = 0;
            _progressSlider.Caption().Text = "";
        }
        else
        {
            HideButton(_buyButton);
            SetupUnitButtons();
        }
    }

    protected virtual void SetupUnitButtons()
    {
        var canBuyOne = entity.CanIncrementGeneratorUnit(1);
        // The word after the cost depends on the check: the currency's id if the unit can be
        // bought, "required" if it cannot.
        SetupButton(_buyUnitButton, canBuyOne, $"Buy Unit ({CostOf(1)} {(canBuyOne ? balance.buyCurrencyId : "required")})");
        // Read once, so that the check, the label and the cost speak of the same number. While the
        // targets hit are fewer than the targets in the sequence, the number goes no further than
        // the next target.
        var units = maxUnits;
        // The test for at least 1 comes first, so the entity is not asked about buying 0 units.
        // The cost of several units is likewise worked out just when they can be bought.
        var canBuyMore = units >= 1 && entity.CanIncrementGeneratorUnit(units);
        SetupButton(_buyMaxUnitsButton, canBuyMore, canBuyMore ? $"Buy {units} Units ({CostOf(units)} {balance.buyCurrencyId})" : "Buy Max Units");

        string CostOf(int count) => Amounts.Cost(entity.GetIncrementGeneratorUnitCost(count, true));
    }

    protected override void UpdateRequirements()
    {
        if (isForSale || isManual)
            _requirementTitle.Text = isForSale ? "Buy Requirements:" : "Automation Requirements:";
        // An automated generator has nothing left to require and gets an empty list; its title is
        // not written above.
        CreateRequirementViews(isForSale ? buyRequirements : isManual ? balance.upgradeableCurrencyAutomationRequirements : []);
    }

    protected override void UpdateSliderText(string payoutText)
    {
        // The bar of an automated generator lies over the other.
        _progressSlider.Caption().Text = isManual ? payoutText : "";
        // The rate is kept per millisecond and shown per second: 0.0025 becomes 2.5.
        if (isAutomatic)
            _autoProgressSlider.Caption().Text = $"{payoutText} ( {Amounts.Owned(entity.payoutAmountPerMillisecond * 1000, minDecimals: 2)} / sec ) ";
    }

    /// <summary>
    /// The row is not redrawn here; that happens when the IncrementGeneratorUnitStateAction for
    /// this entity arrives.
    /// </summary>
    protected virtual void HandleBuyUnitClick() => entity.IncrementGeneratorUnit(1);

    /// <summary>
    /// The number is worked out again at the click, so it follows what the player can pay at that
    /// moment and not the number on the label.
    /// </summary>
    protected virtual void HandleBuyMaxUnitsClick() => entity.IncrementGeneratorUnit(maxUnits);

    protected virtual void HandleAutomateClick() => entity.Automate();
}
