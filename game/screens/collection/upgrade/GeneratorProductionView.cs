/*
 * Shows on a card what its room earns, and opens the room's modifiers when the button is pressed.
 * SetVisualState does the work: it looks up the generator that belongs to the card and passes it
 * to the labels and the tints. The lookup needs both the card's data and the resolver; without
 * data nothing is redrawn, and without a resolver the card is shown as having no generator.
 */
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>What a room earns, on its card: each second once it works by itself, each round, and how long that takes.</summary>
public class GeneratorProductionView : UpgradableCurrencySubView
{
    /// <summary>
    /// Used for the label and the icon while the room is not automated; backgroundTintColor does
    /// the same for the background.
    /// </summary>
    [Stored] public Color fontTintColor = Color.White;
    [Stored] public Color backgroundTintColor = Color.White;
    [Stored] public Label? automationLabel;
    [Stored] public Image? automationBackground;
    [Stored] public Image? automationIcon;
    [Stored] public Localize? productionPerSecondTitle;
    [Stored] public Label? productionPerSecondLabel;
    [Stored] public Label? productionTimeLabel;
    [Stored] public Label? totalProductionValueLabel;

    /// <summary>Opens all that makes the room better.</summary>
    [Stored] public BaseButton? allStatsButton;

    private readonly Dictionary<Graphic, Color> _originalTints = [];
    private IEntityResolver? _entityResolver;

    public override void Cleanup()
    {
        base.Cleanup();
        _entityResolver = null;
    }

    protected override void Created()
    {
        if (productionPerSecondTitle is not null)
            productionPerSecondTitle.Term = "UIDynamic/GeneratorItemView/ProductionView/Title";
        // The colours must be read before SetAutomationState first changes them, or a tint would
        // be kept as the original. Missing parts are left out, so the loop there needs no null
        // check.
        foreach (var part in new Graphic?[] { automationLabel, automationBackground, automationIcon })
            if (part is not null)
                _originalTints[part] = part.Color;
        // Tied to creation and destruction, not to being switched on, so the handler is not added
        // again each time the card reappears.
        if (allStatsButton is not null)
            allStatsButton.onClickActions += ShowStats;
    }

    protected override void Enabled()
    {
        base.Enabled();
        SetVisualState();
    }

    protected override void Destroyed()
    {
        if (allStatsButton is not null)
            allStatsButton.onClickActions -= ShowStats;
    }

    protected override void ResolveDependencies(IResolver resolver) => _entityResolver = resolver.Resolve<IEntityResolver>();

    protected override void SetVisualState()
    {
        if (_data is null)
            return;
        // Looked up afresh on each redraw. A generator that is not found counts as not automated
        // and switches the button off.
        var generator = GetGeneratorEntity();
        if (allStatsButton is not null)
            allStatsButton.Interactable = generator is not null && _data.obtained;
        SetLabels(generator);
        SetAutomationState(generator?.IsAutomated() == true);
    }

    /// <summary>
    /// When the resolver is null the argument is not evaluated either, so _data is not touched.
    /// Otherwise _data must be set.
    /// </summary>
    private IGeneratorEntity? GetGeneratorEntity() => _entityResolver?.GetGeneratorOfCard(_data.instanceId);

    private void ShowStats()
    {
        if (GetGeneratorEntity() is { } generator)
            PanelManager.Instance.GetPanel<GeneratorModifiersPanel>()?.ShowAndSetData(generator);
    }

    /// <summary>
    /// There are three cases: no generator or a card not obtained gives "NA" in each value; a
    /// generator not yet bought gets the "Dark" title; a bought one is titled by whether it is
    /// automated. The last two both show time and payout.
    /// </summary>
    private void SetLabels(IGeneratorEntity? generator)
    {
        var unknown = QvTranslation.Get("UIStatic/NA");
        if (generator is null || !_data.obtained)
        {
            Write(unknown, unknown, unknown);
            if (automationLabel is not null)
                automationLabel.Text = QvTranslation.Get("UIStatic/GeneratorItemView/ProductionView/Absent");
            return;
        }
        var isAutomated = generator.IsAutomated();
        if (automationLabel is not null)
            automationLabel.Text = QvTranslation.Get(generator.IsBought()
                ? $"UIDynamic/GeneratorItemView/ProductionView/{(isAutomated ? "Automated" : "NotAutomated")}/Title"
                : "UIStatic/GeneratorItemView/ProductionView/Dark");
        // The stored rate is per millisecond, so 0.002 is shown as 2 a second. Without automation
        // there is no steady rate to show.
        Write(
            isAutomated ? NumberFormatter.FormatDouble(generator.payoutAmountPerMillisecond * 1000) : unknown,
            Utils.TimeFormat.Round(generator.duration),
            NumberFormatter.FormatDouble(generator.payoutAmount, true));
    }

    private void Write(string perSecond, string time, string total)
    {
        if (productionPerSecondLabel is not null)
            productionPerSecondLabel.Text = perSecond;
        if (productionTimeLabel is not null)
            productionTimeLabel.Text = time;
        if (totalProductionValueLabel is not null)
            totalProductionValueLabel.Text = total;
    }

    private void SetAutomationState(bool isAutomated)
    {
        // Goes back to the stored colour rather than the current one, so switching to and fro does
        // not lose it.
        foreach (var (part, original) in _originalTints)
            part.Color = isAutomated ? original : part == automationBackground ? backgroundTintColor : fontTintColor;
    }
}
