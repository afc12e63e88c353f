/*
 * Waits, for each kind of offer condition, for the moment that meets it. Listen sets up the
 * waiting: most classes give MeetWhen an action type and a test, while others act at the end of
 * loading or when a Countdown runs out. Stage-specific classes call base.Listen first and also
 * require IsCorrectStage. The two timed classes keep their Countdown in a field, so that
 * UnsubscribeListener can stop what Listen began.
 */
using System.Globalization;

namespace Vessick.Offers;

public class GeneratorPurchaseOfferCondition(string instanceId, string staticDataId)
    : StageSpecificOfferCondition<IGeneratorPurchaseOfferConditionData>(instanceId, staticDataId)
{
    protected override void Listen()
    {
        base.Listen();
        // The list pattern takes the first associated card and ignores further ones; a room with
        // no cards doesn't match.
        MeetWhen<BuyGeneratorStateAction>(action => IsCorrectStage()
            && action.baseCollectorEntity.baseCollectorData.associatedUpgradeableCurrencyIds is [var card, ..] && Matches(card, _data.GeneratorId, "generatorId"));
    }
}

public class GoalCompleteOfferCondition(string instanceId, string staticDataId) : StageSpecificOfferCondition<IGoalCompleteOfferConditionData>(instanceId, staticDataId)
{
    protected override void Listen()
    {
        base.Listen();
        MeetWhen<ClaimGoalStateAction>(action => IsCorrectStage() && Matches(action.goal.staticDataId, _data.GoalId, "completedGoalId"));
    }
}

public class MilestoneStartOfferCondition(string instanceId, string staticDataId)
    : StageSpecificOfferCondition<IMilestoneStartOfferConditionData>(instanceId, staticDataId)
{
    /// <summary>
    /// The last event content heard of. It is needed because a milestone doesn't carry its own
    /// index; the content has to be asked for it.
    /// </summary>
    private IEventContent? _eventContent;

    protected override void Listen()
    {
        base.Listen();
        // Content that is not an event gives null from the cast, and the ?? then keeps the event
        // content already known.
        Hear<ContentInitializedAction>(action => _eventContent = action.content as IEventContent ?? _eventContent);
        MeetWhen<MilestoneClaimableAction>(action => IsReached(GetMilestoneIndex(action.milestone)));
    }

    /// <summary>
    /// Returns -1 when no event content has been heard of yet.
    /// </summary>
    private int GetMilestoneIndex(IMilestone milestone)
    {
        if (_eventContent is null)
            Log.Error("[GetMilestoneIndex]: _eventContent is not an event content.");
        return _eventContent?.GetMilestoneIndex(milestone) ?? -1;
    }

    private bool IsReached(int index)
    {
        if (!IsCorrectStage())
            return false;
        // Logs and goes on: an index of -1 becomes 0 below, which is less than any milestone
        // number counted from 1.
        if (index < 0)
            Log.Error("Index cannot be less than 0.");
        return index + 1 >= _data.MilestoneNumber;
    }
}

public class StageStartOfferCondition(string instanceId, string staticDataId) : StageSpecificOfferCondition<StageStartOfferConditionData>(instanceId, staticDataId)
{
    protected override void Listen()
    {
        base.Listen();
        // The stage is tested when loading ends, not when listening starts.
        HearLoadEnd(() => MeetIf(IsCorrectStage()));
    }
}

public class StorySequenceCompleteOfferCondition(string instanceId, string staticDataId)
    : OfferCondition<IStorySequenceCompleteOfferConditionData>(instanceId, staticDataId)
{
    /// <summary>
    /// An action without a script is passed over, as there is no id to compare.
    /// </summary>
    protected override void Listen() =>
        MeetWhen<StorySequenceCompletedAction>(action => action.sequenceScript is { } script && Matches(script.id, _data.TargetStorySequence, "sequenceId"));
}

public class TimedOfferCondition(string instanceId, string staticDataId) : OfferCondition<ITimedOfferConditionData>(instanceId, staticDataId)
{
    private Countdown? _countdown;

    protected override void Listen()
    {
        // On text that can't be parsed _countdown stays null, hence the null check in
        // UnsubscribeListener.
        if (!DateTime.TryParse(_data.ActivationDateTime, CultureInfo.InvariantCulture, out var time))
            return;
        _countdown = new Countdown(_resolver.Resolve<ITimerService>(), OnConditionMet);
        _countdown.RunUntil(time);
    }

    protected override void UnsubscribeListener()
    {
        _countdown?.Stop();
        base.UnsubscribeListener();
    }
}

public class TimedOfferFromEventStartOfferCondition(string instanceId, string staticDataId)
    : StageSpecificOfferCondition<ITimedOfferFromEventStartOfferConditionData>(instanceId, staticDataId)
{
    private Countdown? _countdown;

    protected override void Listen()
    {
        base.Listen();
        // The stage is tested when the time is up, not when the countdown starts. The countdown is
        // created before the load handler that uses it is registered.
        _countdown = new Countdown(_resolver.Resolve<ITimerService>(), () => MeetIf(IsCorrectStage()));
        HearLoadEnd(() =>
        {
            // The start date is read only after loading and only with an activity scheduled. A
            // start at 10:00 with 3 hours gives 13:00.
            if (_resolver.Resolve<IGameEventSchedulerService>().LimitedTimeActivityScheduler is { HasActivityScheduled: true } scheduler)
                _countdown.RunUntil(scheduler.StartDate.AddHours(_data.HoursToTrigger));
        });
    }

    protected override void UnsubscribeListener()
    {
        base.UnsubscribeListener();
        _countdown?.Stop();
    }
}

public class UpgradableCurrencyUnlockOfferCondition(string instanceId, string staticDataId)
    : OfferCondition<IUpgradableCurrencyUnlockOfferConditionData>(instanceId, staticDataId)
{
    protected override void Listen() => MeetWhen<CurrencyObtainedAction>(action => Matches(action.currency.staticDataId, _data.CurrencyId, "currencyId"));
}

public class UpgradeableCurrencyUpgradeOfferCondition(string instanceId, string staticDataId)
    : OfferCondition<IUpgradeableCurrencyUpgradeOfferConditionData>(instanceId, staticDataId)
{
    /// <summary>
    /// The index is looked at only for the right card, so the exception below can't come from an
    /// upgrade of another one.
    /// </summary>
    protected override void Listen() =>
        MeetWhen<UpgradeCurrencyStateAction>(action => Matches(action.upgradeableCurrency.staticDataId, _data.CurrencyId, "currencyId") && IsHighEnough(action.newIndex));

    /// <summary>
    /// Index 4 is level 5. Unlike the milestone condition, a negative index throws here.
    /// </summary>
    private bool IsHighEnough(int index) =>
        index < 0 ? throw new ArgumentOutOfRangeException(nameof(index), "Index cannot be less than 0.") : index + 1 >= _data.TargetCurrencyLevel;
}
