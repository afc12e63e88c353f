/*
 * Carries changes and announcements of milestones through the action service. A sender fills an
 * action through Initialize or the milestone setter; Apply of a state action then writes to the
 * milestone's saved data, and ResetAction clears what Initialize set. MilestoneClaimableAction
 * changes no state here and serves as an announcement.
 */
namespace Plovent.Implementation;

public abstract class MilestoneAction : EntityAction
{
    public IMilestone milestone
    {
        // Gives null, despite the non-null type, when entity is unset or is not a milestone.
        get => (entity as IMilestone)!;
        set => entity = value;
    }
}

public class MilestoneClaimableAction : MilestoneAction;

/// <summary>Adds to a milestone's progress.</summary>
public class ProgressMilestoneStateAction : BaseAction, IStateAction
{
    public IMilestone milestone { get; private set; } = null!;
    public double progress { get; private set; }

    public void Inject(IResolver resolver) { }

    public void Initialize(IMilestone milestone, double progress)
    {
        this.milestone = milestone;
        this.progress = progress;
    }

    public virtual void Apply() => milestone.milestoneSavedData.Progress(progress);

    public override void ResetAction()
    {
        milestone = null!;
        progress = 0;
    }
}

/// <summary>Sets the amount from which a milestone starts; listeners of progress hear it too.</summary>
public class SetMilestoneProgressStateAction : ProgressMilestoneStateAction
{
    /// <summary>
    /// Listing the base type lets MilestoneTrack, which subscribes to ProgressMilestoneStateAction,
    /// notice a milestone that is already reached when it starts. Such a listener must not take
    /// progress for a gain, as here it is the new total.
    /// </summary>
    public SetMilestoneProgressStateAction() => _typesToDispatchAs = [typeof(ProgressMilestoneStateAction), typeof(SetMilestoneProgressStateAction)];

    public override void Apply() => milestone.milestoneSavedData.SetProgression(progress);
}

/// <summary>Switches a milestone on or off.</summary>
public class ToggleMilestoneStateAction : ToggleActivatableStateAction
{
    private IMilestone _milestone = null!;

    public ToggleMilestoneStateAction() =>
        _typesToDispatchAs = [typeof(ToggleMilestoneStateAction), typeof(ToggleActivatableStateAction)];

    public IMilestone milestone => _milestone;

    public override void Inject(IResolver resolver) { }

    public void Initialize(IMilestone milestone, bool activate)
    {
        _milestone = milestone;
        _activate = activate;
    }

    public override void Apply()
    {
        if (_activate)
            _milestone.milestoneSavedData.Activate();
        else
            _milestone.milestoneSavedData.Deactivate();
    }

    public override void ResetAction()
    {
        _milestone = null!;
        _activate = false;
    }
}
