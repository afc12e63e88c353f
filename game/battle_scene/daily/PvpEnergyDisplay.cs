using System.Globalization;

namespace Vessick.Presentation;

/// <summary>How many Matches the player has, when the next one comes, and the plus that offers one for an ad.</summary>
public class PvpEnergyDisplay : RegisteredHolmBehaviour
{
    [Stored] public BaseButton addEnergyButton = null!;
    [Stored] public Label currentAmount = null!;
    [Stored] public Label timeTillNextTick = null!;

    private IActionService? _actionService;
    private IEnergy? _energy;
    private bool _energyButtonOverrideStateValue;
    private TimeSpan? _shownWait;

    public void Initialize(IActionService actionService, IEnergy energy)
    {
        (_actionService, _energy, _energyButtonOverrideStateValue) = (actionService, energy, true);
        _actionService.Subscribe<EnergyChangedAction>(OnEnergyChanged);
        RefreshDisplay();
    }

    /// <summary>Switches the plus off although a Match is missing, and lets it be again.</summary>
    public void OverrideEnergyButtonActive(bool isActive) => _energyButtonOverrideStateValue = isActive;

    public void RefreshDisplay()
    {
        if (_energy is null)
            return;
        var isFull = _energy.CurrentEnergy >= _energy.MaxEnergy;
        currentAmount.Text = _energy.CurrentEnergy.ToString(CultureInfo.CurrentCulture);
        addEnergyButton.Interactable = !isFull && _energyButtonOverrideStateValue;
        // Without a term the countdown writes the label.
        timeTillNextTick.Get<Localize>()!.Term = isFull ? "UIStatic/Max/Upper" : "";
        _shownWait = null;
        Update();
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<EnergyChangedAction>(OnEnergyChanged);
        (_actionService, _energy) = (null, null);
        base.Deinitialise();
    }

    protected override void Update()
    {
        if (_energy is null || _energy.CurrentEnergy >= _energy.MaxEnergy)
            return;
        var wait = Utils.TimeFormat.AsShown(_energy.TimeUntilNextTick);
        if (wait == _shownWait)
            return;
        _shownWait = wait;
        timeTillNextTick.Text = Utils.TimeFormat.TimerOutput(wait);
    }

    private void OnEnergyChanged(EnergyChangedAction action) => RefreshDisplay();
}
