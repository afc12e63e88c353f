/*
 * Counts the gains of one currency toward a target and announces when it is reached. Inject has to
 * run first, since the methods use what it resolves. Activate writes the starting amount, then
 * either announces at once or subscribes to changes of the currency; OnCurrencyChanged adds gains
 * until the target is met, then unsubscribes and announces. Progress and the active flag live in
 * milestoneSavedData and are changed through dispatched actions, so that listeners such as
 * MilestoneTrack can react.
 */
namespace Plovent.Implementation;

/// <summary>Counts the gains of one currency while it is active, and says once that its amount is reached. Spending takes nothing back.</summary>
public class Milestone : IMilestone
{
    private IActionService _actionService = null!;
    private ICurrency _targetCurrency = null!;

    public Milestone(string instanceId, string staticDataId)
    {
        this.instanceId = instanceId;
        this.staticDataId = staticDataId;
    }

    public string instanceId { get; }
    public string staticDataId { get; }
    public IMilestoneData milestoneData { get; private set; } = null!;
    public IMilestoneSavedData milestoneSavedData { get; private set; } = null!;
    public double currentProgression => milestoneSavedData.progression;
    public double targetProgression => milestoneData.targetAmount;
    /// <summary>
    /// 30 of 120 gives 0.25. 150 of 120 is capped to 1, while currentProgression keeps the 150 from
    /// which SurplusFor takes the excess.
    /// </summary>
    public double normalizedProgress => Math.Clamp(currentProgression / targetProgression, 0, 1);
    public bool canClaim => normalizedProgress >= 1;
    public bool isActive => milestoneSavedData.isActive;

    public void Inject(IResolver resolver)
    {
        // The data comes first because its currencyId picks the currency below.
        milestoneData = resolver.Resolve<IMilestoneData>(staticDataId);
        milestoneSavedData = resolver.Resolve<IMilestoneSavedData>(instanceId);
        _actionService = resolver.Resolve<IActionService>();
        _targetCurrency = resolver.Resolve<ICurrency>(milestoneData.currencyId);
    }

    public void Initialize() { }

    public void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Has to precede the nulling, as it needs both _actionService and _targetCurrency.
        StopCounting();
        milestoneData = null!;
        milestoneSavedData = null!;
        _actionService = null!;
        _targetCurrency = null!;
    }

    public void Activate() => Activate(0);

    /// <summary>What was counted before is kept when it is more.</summary>
    public void Activate(double initialProgress)
    {
        // Drops an earlier subscription, so that activating twice does not count one gain twice.
        StopCounting();
        // With 40 saved and 30 passed in, 40 stays; with 0 saved, 30 is set. canClaim below reads
        // the result, so the dispatch must have applied it by then.
        Dispatch<SetMilestoneProgressStateAction>(Math.Max(currentProgression, initialProgress));
        if (canClaim)
        {
            PloventLog.Log($"Requirements for newly activated <b>{nameof(IMilestone)}: {instanceId}</b> already satisfied");
            SendMilestoneClaimableAction();
        }
        else
        {
            _actionService.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, _targetCurrency);
        }
        Toggle(true);
    }

    public void Deactivate()
    {
        StopCounting();
        Toggle(false);
    }

    public void Reset()
    {
        Deactivate();
        var reset = _actionService.Get<ResetEntitySavedDataStateAction>();
        reset.Initialize(milestoneSavedData);
        _actionService.Dispatch(reset, this);
    }

    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (action.difference <= 0)
            return;
        Dispatch<ProgressMilestoneStateAction>(action.difference);
        if (!canClaim)
            return;
        // Counting ends before the announcement, so that later gains do not announce the milestone
        // again.
        StopCounting();
        SendMilestoneClaimableAction();
    }

    /// <summary>
    /// Also runs while nothing is subscribed, so Unsubscribe has to accept that.
    /// </summary>
    private void StopCounting() => _actionService.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged, _targetCurrency);

    private void SendMilestoneClaimableAction()
    {
        var action = _actionService.Get<MilestoneClaimableAction>();
        action.milestone = this;
        _actionService.Dispatch(action, this);
    }

    /// <summary>
    /// TAction decides what the number means: ProgressMilestoneStateAction adds it,
    /// SetMilestoneProgressStateAction puts it in place of the old amount.
    /// </summary>
    private void Dispatch<TAction>(double progress) where TAction : ProgressMilestoneStateAction
    {
        var action = _actionService.Get<TAction>();
        action.Initialize(this, progress);
        _actionService.Dispatch(action, this);
    }

    private void Toggle(bool activate)
    {
        var action = _actionService.Get<ToggleMilestoneStateAction>();
        action.Initialize(this, activate);
        _actionService.Dispatch(action, this);
    }
}

/// <summary>
/// With 130 counted of 100, a next milestone in the same currency gets 30 and one in another
/// currency gets 0. The first milestone must have been reached, or the difference is negative.
/// </summary>
public static class MilestoneExtensions
{
    /// <summary>What a reached milestone has counted too much goes to the next one, if that counts the same currency.</summary>
    public static double SurplusFor(this IMilestone reached, IMilestone next) =>
        reached.milestoneData.currencyId == next.milestoneData.currencyId ? reached.currentProgression - reached.targetProgression : 0;
}

public class MilestoneException : Exception
{
    public MilestoneException(string message) : base(message) { }

    public MilestoneException(IMilestone milestone, string message) : base(message) => this.milestone = milestone;

    public MilestoneException(string message, Exception innerException) : base(message, innerException) { }

    /// <summary>
    /// Null unless the constructor that takes a milestone was used.
    /// </summary>
    public IMilestone? milestone { get; }
}

public class MilestoneNotFoundException(string message) : MilestoneException(message);
