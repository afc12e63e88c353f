/*
 * Carries on/off changes of boosts and timed activatables into their saved data. A concrete toggle
 * is filled by Initialize, and those that start a clock get their timer service through Inject;
 * both have to run before Apply, which writes to the saved data of the held entity. ResetAction
 * lets go of that entity, so nothing of the last use stays in the instance. The toggles also list
 * base action types in _typesToDispatchAs, beside their own type.
 */
namespace Plovent.Implementation;

/// <summary>Switches a boost on or off; heard as a change of a modifier.</summary>
public class ToggleBoostStateAction : ModifierToggledAction, IStateAction
{
    private IBoost _boost = null!;

    public ToggleBoostStateAction() => _typesToDispatchAs =
        [typeof(ToggleBoostStateAction), typeof(ModifierToggledAction), typeof(ModifierChangedAction), typeof(ModifierAction)];

    public IBoost boost => _boost;

    public void Inject(IResolver resolver)
    {
    }

    public void Initialize(IBoost boost, bool activate)
    {
        _boost = boost;
        // The boost is kept twice: typed in _boost for Apply, and as the inherited modifier for
        // code that only knows the base action.
        modifier = boost;
        active = activate;
    }

    public void Apply()
    {
        if (active)
            _boost.boostSavedData.Activate();
        else
            _boost.boostSavedData.Deactivate();
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _boost = null!;
    }
}

/// <summary>Starts, extends or ends a timed boost; heard as a change of a modifier.</summary>
public class ToggleTimedBoostStateAction : ModifierToggledAction, IStateAction
{
    private ITimedBoost _timedBoost = null!;
    private ITimerService _timerService = null!;

    public ToggleTimedBoostStateAction() => _typesToDispatchAs =
        [typeof(ToggleTimedBoostStateAction), typeof(ModifierToggledAction), typeof(ModifierChangedAction), typeof(ModifierAction)];

    public ITimedBoost timedBoost => _timedBoost;

    public void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public void Initialize(ITimedBoost timedBoost, bool activate)
    {
        _timedBoost = timedBoost;
        modifier = timedBoost;
        active = activate;
    }

    /// <summary>
    /// Switching on has two outcomes: a running boost is extended, an idle one gets a fresh end. At
    /// gameTimestamp 1,000,000 with a duration of 30,000, the fresh end is 1,030,000.
    /// </summary>
    public void Apply()
    {
        if (!active)
        {
            _timedBoost.timedBoostSavedData.Deactivate();
        }
        else if (_timedBoost.isActive)
        {
            IncrementEndTime();
        }
        else
        {
            _timedBoost.timedBoostSavedData.Activate();
            _timedBoost.timedBoostSavedData.SetEndTime(_timerService.gameTimestamp + _timedBoost.timedBoostData.duration);
        }
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _timedBoost = null!;
    }

    /// <summary>
    /// Moves the end by the time gained, with the remaining time capped at maxDuration. With 50,000
    /// remaining, a duration of 30,000 and a maximum of 60,000, extended is 60,000, so the end
    /// moves by 10,000 and not by 30,000.
    /// </summary>
    private void IncrementEndTime()
    {
        var data = _timedBoost.timedBoostData;
        var remaining = _timedBoost.timeRemaining;
        var extended = Math.Min(remaining + data.duration, data.maxDuration);
        _timedBoost.timedBoostSavedData.SetEndTime(_timedBoost.timedBoostSavedData.timeCompleted + extended - remaining);
    }
}

/// <summary>Switches something on or off.</summary>
public abstract class ToggleActivatableStateAction : BaseAction, IStateAction
{
    protected bool _activate;

    public bool activate => _activate;

    public abstract void Inject(IResolver resolver);
    public abstract void Apply();

    public override void ResetAction() => _activate = false;
}

/// <summary>Starts or ends the limited time of an activatable.</summary>
public class ToggleTimedActivatableStateAction : ToggleActivatableStateAction
{
    private ITimedActivatable _timedActivatable = null!;
    private ITimerService _timerService = null!;

    public ToggleTimedActivatableStateAction() =>
        _typesToDispatchAs = [typeof(ToggleTimedActivatableStateAction), typeof(ToggleActivatableStateAction)];

    public ITimedActivatable timedActivatable => _timedActivatable;

    public override void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public void Initialize(ITimedActivatable timedActivatable, bool activate)
    {
        _timedActivatable = timedActivatable;
        _activate = activate;
    }

    public override void Apply()
    {
        // Switching on while the time already runs changes nothing, unlike a timed boost, which is
        // extended.
        if (!_activate)
            _timedActivatable.timedActivatableSavedData.Deactivate();
        else if (!_timedActivatable.isActive)
            _timedActivatable.timedActivatableSavedData.SetEndTime(_timerService.gameTimestamp + _timedActivatable.timedActivatableData.duration);
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _timedActivatable = null!;
    }
}

public abstract class TimedActivatableAction : EntityAction
{
    /// <summary>
    /// A typed view of the inherited entity, without a field of its own; reading it throws
    /// InvalidCastException if entity holds something that is not an ITimedActivatable.
    /// </summary>
    public ITimedActivatable timedActivatable
    {
        get => (ITimedActivatable)entity;
        set => entity = value;
    }
}

/// <summary>The limited time of an activatable has run out.</summary>
public class TimedActivatableEndedAction : TimedActivatableAction;
