/*
 * Holds the cheats that act on something chosen from a dropdown. CanvasDebugListTool fills its
 * list on PloventInitializedAction and hands the chosen text to Use at a click, so its subclasses
 * supply only those two parts. CanvasDebugPlotPointTool stands apart and derives from
 * CanvasDebugTool directly, because its list follows the loading and clearing of plot points
 * instead.
 */
namespace Plovent.Tools;

/// <summary>A cheat that acts on one of a list, which is filled whenever a content is loaded. With an empty list it does nothing.</summary>
public abstract class CanvasDebugListTool : CanvasDebugTool
{
    [Stored] public Dropdown _dropdown = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _actionService.Subscribe<PloventInitializedAction>(OnPloventInitialized);
    }

    /// <summary>
    /// Nothing chosen means null, and then Use is not called, so subclasses may count on a real
    /// option.
    /// </summary>
    protected override void HandleButtonClick()
    {
        if (_dropdown.Chosen() is { } chosen)
            Use(chosen);
    }

    protected abstract void OnPloventInitialized(PloventInitializedAction action);

    protected abstract void Use(string option);
}

/// <summary>Switches a boost on or off, or extends a timed one.</summary>
public class CanvasDebugBoostTool : CanvasDebugListTool
{
    /// <summary>
    /// Kept in the order of the dropdown's options, because Use and the caption find a boost by
    /// index.
    /// </summary>
    private IBoost[] _boosts = [];
    private IModifierService _modifierService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _modifierService = resolver.Resolve<IModifierService>();
    }

    protected override void Created()
    {
        base.Created();
        _dropdown.ValueChanged += HandleDropdownValueChanged;
    }

    protected override void OnPloventInitialized(PloventInitializedAction action)
    {
        _boosts = _modifierService.GetAllModifiersOfType<IBoost>();
        _dropdown.SetOptions(_boosts.Select(boost => boost.staticDataId), chosen: 0);
        // Sets the caption for the first boost right away, without waiting for the user to choose.
        // The handler itself copes with an empty array.
        HandleDropdownValueChanged(0);
    }

    protected virtual void HandleDropdownValueChanged(int value)
    {
        if (_boosts.Length > 0)
            SetSelection(_boosts[value]);
    }

    protected override void Use(string option)
    {
        // The boost is found by position rather than by the option's text, so two boosts with the
        // same static id remain distinct.
        var boost = _boosts[_dropdown.Value];
        // Only an untimed boost that is active gets switched off. A timed one always goes to
        // Activate, which matches its "Increment" caption.
        var turnsOff = boost is not ITimedBoost && boost.isActive;
        if (turnsOff)
            boost.Deactivate();
        else
            boost.Activate();
        PloventLog.Log($"Debug: {(boost is ITimedBoost ? "Incrementing Timed" : turnsOff ? "Deactivating" : "Activating")} Boost {boost.instanceId}");
    }

    private void SetSelection(IBoost boost) => _button.Caption = boost is ITimedBoost ? "Increment" : "Toggle";
}

/// <summary>Goes to a content; one that live events run on is listed by those events.</summary>
public class CanvasDebugContentTool : CanvasDebugListTool
{
    private IStartup _startup = null!;
    private IEventService _eventService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _startup = resolver.Resolve<IStartup>();
        _eventService = resolver.Resolve<IEventService>();
    }

    /// <summary>
    /// A content without events stands for itself; one with events is replaced by their ids. If a
    /// has none and b has e1 and e2, the list reads a, e1, e2.
    /// </summary>
    protected override void OnPloventInitialized(PloventInitializedAction action) =>
        _dropdown.SetOptions(_startup.contentIds.SelectMany(id => _eventService.GetUniqueEventContentIds(id).DefaultIfEmpty(id)));

    protected override void Use(string option) => _startup.SwitchContentAndTell(option);
}

/// <summary>Grants a typed amount of a currency, or of every card.</summary>
public partial class CanvasDebugCurrencyTool : CanvasDebugListTool
{
    private const string ALL_UPGRADEABLE_OPTION = "All Upgradeable Currencies";

    [Stored] public TextField _inputField = null!;

    private ICurrencyService _currencyService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _currencyService = resolver.Resolve<ICurrencyService>();
    }

    protected override void OnPloventInitialized(PloventInitializedAction action)
    {
        var ids = _currencyService.GetAllCurrencies().ToLookup(currency => currency is IUpgradeableCurrency, currency => currency.staticDataId);
        // Ordinary currencies come first in the service's order, then the entry for all cards,
        // then the cards sorted by id.
        _dropdown.SetOptions([.. ids[false], ALL_UPGRADEABLE_OPTION, .. ids[true].Order()]);
        // Attached here, so characters are checked by ValidateInput once the first content has
        // been initialized.
        _inputField.Check = ValidateInput;
    }

    /// <summary>
    /// Judges the text with the new character at its end, and answers '\0' if the result does not
    /// fit. "12." fits, while ".5" does not, since a digit must come first.
    /// </summary>
    protected virtual char ValidateInput(string text, int charIndex, char charAdded) => Amount().IsMatch(text + charAdded) ? charAdded : '\0';

    protected override void Use(string option)
    {
        if (!Common.NumberFormatter.TryParse(_inputField.Text, out var amount))
        {
            PloventLog.Log($"Debug: {_inputField.Text} is an invalid value");
            return;
        }

        // An infinite amount becomes the largest finite double, so that balances are not handed
        // infinity.
        if (double.IsInfinity(amount))
            amount = double.MaxValue;
        // The entry for all cards is no currency id, so it has to be told apart before anything is
        // granted by id.
        if (option != ALL_UPGRADEABLE_OPTION)
        {
            _currencyService.Grant(option, amount);
            PloventLog.Log($"Debug: Granting Currency {option} x{amount:N0}");
            return;
        }

        foreach (var card in _currencyService.GetAllCurrencies<IUpgradeableCurrency>())
            _currencyService.Grant(card.instanceId, amount);
        PloventLog.Log($"Debug: Granting {ALL_UPGRADEABLE_OPTION} x{amount:N0}");
    }

    /// <summary>
    /// Digits, at most one point or comma, more digits, and then optionally letters up to the end.
    /// Which letters mean something is left to the number formatter.
    /// </summary>
    [System.Text.RegularExpressions.GeneratedRegex("(^[0-9]+[.,]?[0-9]*)($|[a-zKMBT]+$)")]
    private static partial System.Text.RegularExpressions.Regex Amount();
}

/// <summary>Grants a reward.</summary>
public class CanvasDebugRewardTool : CanvasDebugListTool
{
    private IRewardService _rewardService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _rewardService = resolver.Resolve<IRewardService>();
    }

    protected override void OnPloventInitialized(PloventInitializedAction action) =>
        _dropdown.SetOptions(_rewardService.GetAllRewards<IReward>().Select(reward => reward.staticDataId), chosen: 0);

    protected override void Use(string option)
    {
        // The option comes from the list of reward ids filled above, which is why a result is
        // taken for granted.
        var reward = _rewardService.GetReward<IReward>(option)!;
        if (reward.CanClaim(false))
            _actionService.Grant(reward);
        else
            PloventLog.Log($"Could not grant Reward {reward.rewardData?.id} because CanClaim() returned false.");
    }
}

/// <summary>Plays one of the stage's cutscenes.</summary>
public class CanvasDebugPlotPointTool : CanvasDebugTool
{
    private const string NotAvailable = "N/A";

    [Stored] public Dropdown _dropdown = null!;

    private IPlotPointDataProvider _plotPointDataProvider = null!;
    private IPlotPointController _plotPointController = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _plotPointDataProvider = resolver.Resolve<IPlotPointDataProvider>();
        _plotPointController = resolver.Resolve<IPlotPointController>();
        _actionService.Subscribe<PlotPointsLoadedAction>(OnPlotPointDatabaseLoaded);
        _actionService.Subscribe<PlotPointsClearedAction>(OnPlotPointsCleared);
        // Shows the placeholder and disables the button while no sequences are loaded.
        Offer([]);
    }

    protected virtual void OnPlotPointsCleared(PlotPointsClearedAction action) => Offer([]);

    protected virtual void OnPlotPointDatabaseLoaded(PlotPointsLoadedAction action) => Offer(_plotPointDataProvider.GetAllData<IPlotPointSequenceData>());

    protected override void HandleButtonClick()
    {
        if (_dropdown.Chosen() is not { Length: > 0 } id)
            return;
        _plotPointController.Play(_plotPointDataProvider.GetData<IPlotPointSequenceData>(id));
        PloventLog.Log("Debug: Playing Plot Point Sequence " + id);
    }

    /// <summary>
    /// Used for both filling and clearing, so the button can be pressed only while the list holds
    /// real ids.
    /// </summary>
    private void Offer(IPlotPointSequenceData[] sequences)
    {
        _dropdown.SetOptions(sequences.Select(sequence => sequence.id).DefaultIfEmpty(NotAvailable), chosen: 0);
        _button.ControlInteractable = sequences.Length > 0;
    }
}
