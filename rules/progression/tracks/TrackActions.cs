/*
 * Changes the saved state of tracks and grants their rewards through the action service. The
 * sender sets the track or calls Initialize, then dispatches; Apply does the work, and ResetAction
 * drops the references that Initialize set. The claim actions do not test whether a claim is
 * allowed, so that check belongs to the ClaimRewards methods which send them. Where
 * _typesToDispatchAs is set, it also names base types, so that a listener can subscribe to the
 * general kind of action.
 */
namespace Plovent.Implementation;

public abstract class TrackAction : EntityAction
{
    public ITrack track
    {
        // Gives null, despite the non-null type, when entity is unset or is not a track.
        get => (entity as ITrack)!;
        set => entity = value;
    }
}

public class TrackCompletedAction : TrackAction;

/// <summary>Completes a milestone track, after which its rewards can be claimed.</summary>
public class CompleteMilestoneTrackStateAction : TrackCompletedAction, IStateAction
{
    public CompleteMilestoneTrackStateAction() =>
        _typesToDispatchAs = [typeof(CompleteMilestoneTrackStateAction), typeof(TrackCompletedAction)];

    public void Inject(IResolver resolver) { }
    /// <summary>
    /// A track that is not a milestone track is passed over without an error, as the cast then
    /// gives null.
    /// </summary>
    public void Apply() => (track as IMilestoneTrack)?.milestoneTrackSavedData.SetTrackComplete();
}

/// <summary>Switches a track on or off.</summary>
public class ToggleTrackStateAction : ToggleActivatableStateAction
{
    private ITrack _track = null!;

    public ToggleTrackStateAction() =>
        _typesToDispatchAs = [typeof(ToggleTrackStateAction), typeof(ToggleActivatableStateAction)];

    public ITrack track => _track;

    public override void Inject(IResolver resolver) { }

    public void Initialize(ITrack track, bool activate)
    {
        _track = track;
        _activate = activate;
    }

    public override void Apply()
    {
        // Writes the flag in the saved data and nothing more; starting or stopping the link in
        // play is left to Track.Activate and Deactivate.
        if (_activate)
            _track.trackSavedData.Activate();
        else
            _track.trackSavedData.Deactivate();
    }

    public override void ResetAction()
    {
        _track = null!;
        _activate = false;
    }
}

/// <summary>Moves a track on to its next goal or milestone.</summary>
public class ProgressTrackStateAction : BaseAction, IStateAction
{
    public ITrack track { get; private set; } = null!;

    public void Inject(IResolver resolver) { }
    public void Initialize(ITrack track) => this.track = track;
    /// <summary>
    /// Track.MoveOn reads the current link right after dispatching this, so the index must have
    /// advanced by then.
    /// </summary>
    public void Apply() => track.trackSavedData.CompleteCurrentActivatable();
    public override void ResetAction() => track = null!;
}

/// <summary>Claims a goal that belongs to a track.</summary>
public class ClaimTrackGoalStateAction : GrantGoalRewardStateAction
{
    public ClaimTrackGoalStateAction() => _typesToDispatchAs =
        [typeof(ClaimTrackGoalStateAction), typeof(GrantGoalRewardStateAction), typeof(GrantRewardStateAction)];

    /// <summary>
    /// Fills the inherited _goal, which has to be set before the action is dispatched.
    /// </summary>
    public void Initialize(IGoal goal) => _goal = goal;
}

/// <summary>Grants the rewards of a track of milestones.</summary>
public class ClaimMilestoneTrackRewardsStateAction : GrantRewardStateAction
{
    public ClaimMilestoneTrackRewardsStateAction() =>
        _typesToDispatchAs = [typeof(ClaimMilestoneTrackRewardsStateAction), typeof(GrantRewardStateAction)];

    public IMilestoneTrack track { get; private set; } = null!;

    public void Initialize(IMilestoneTrack track) => this.track = track;

    public override void Apply()
    {
        // The rewards are granted before the track is marked as claimed, so an exception while
        // granting leaves the claim open. The ids are read at this moment, not when the action was
        // filled.
        GrantRewards(track.GetRewardIds(), _randomService.GetRandomSeed(), "", "milestone", "", "");
        track.milestoneTrackSavedData.SetRewardsClaimed();
    }

    public override void ResetAction()
    {
        // The base clears its own state as well, so this call has to stay when fields are added
        // here.
        base.ResetAction();
        track = null!;
    }
}

/// <summary>Grants the rewards of a track that fills with time.</summary>
public class ClaimTimedTrackRewardsStateAction : GrantRewardStateAction
{
    public ClaimTimedTrackRewardsStateAction() =>
        _typesToDispatchAs = [typeof(ClaimTimedTrackRewardsStateAction), typeof(GrantRewardStateAction)];

    public ITimedTrack timedTrack { get; private set; } = null!;

    public void Initialize(ITimedTrack timedTrack) => this.timedTrack = timedTrack;

    public override void Apply()
    {
        // GetRewardIds comes from the concrete timed track: met goals for a goal track, passed
        // milestones for a milestone track. Marking as claimed again follows the grant.
        GrantRewards(timedTrack.GetRewardIds(), _randomService.GetRandomSeed(), "", "gachaReward", "timedGacha", "");
        timedTrack.timedTrackSavedData.SetRewardsClaimed();
    }

    public override void ResetAction()
    {
        base.ResetAction();
        timedTrack = null!;
    }
}
