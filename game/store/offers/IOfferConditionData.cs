/*
 * Describes, as read-only contracts, the settings that offer conditions are built on, so that a
 * generic condition can ask for just the kind it needs. Those that depend on a stage share
 * TargetStage through a common base, and the rest carry only their own target.
 */
namespace Vessick.Offers;

public interface IOfferConditionData : IEntityData;

public interface IStageSpecificOfferConditionData : IOfferConditionData
{
    /// <summary>
    /// Compared exactly with the current stage's id, so a difference in case is a mismatch.
    /// </summary>
    string TargetStage { get; }
}

public interface IGeneratorPurchaseOfferConditionData : IStageSpecificOfferConditionData
{
    string GeneratorId { get; }
}

public interface IGoalCompleteOfferConditionData : IStageSpecificOfferConditionData
{
    string GoalId { get; }
}

public interface IMilestoneStartOfferConditionData : IStageSpecificOfferConditionData
{
    int MilestoneNumber { get; }
}

public interface IStorySequenceCompleteOfferConditionData : IOfferConditionData
{
    string TargetStorySequence { get; }
}

public interface ITimedOfferConditionData : IOfferConditionData
{
    string ActivationDateTime { get; }
}

public interface ITimedOfferFromEventStartOfferConditionData : IStageSpecificOfferConditionData
{
    int HoursToTrigger { get; }
}

public interface IUpgradableCurrencyUnlockOfferConditionData : IOfferConditionData
{
    string CurrencyId { get; }
}

public interface IUpgradeableCurrencyUpgradeOfferConditionData : IOfferConditionData
{
    string CurrencyId { get; }
    int TargetCurrencyLevel { get; }
}
