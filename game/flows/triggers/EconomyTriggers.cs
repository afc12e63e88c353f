/*
 * Starts flows when the player gains currency, buys units or a room, or activates a time skip.
 * Each optional filter is a switch beside its value: with the switch off the value is ignored, and
 * all filters that are on must agree. StageQuestions answers what they ask about the current stage
 * from the trigger's content, and a missing content or stage counts as no.
 */
namespace Vessick.Presentation;

/// <summary>Fires when the player gains a currency.</summary>
[Record]
public class CurrencyIncreasedUIFlowTrigger : GameFlowTrigger<CurrencyChangedAction>
{
    [Stored] private bool stageDependant;
    [Stored, GuidReference(typeof(IStageData))] private string stageId = "";
    [Stored] private bool totalCurrencyAmountDependant;

    /// <summary>What the player must have by then.</summary>
    [Stored] private double currencyAmount;
    [Stored] private bool currencyTypeDependant;
    [Stored, GuidReference(typeof(ICurrencyData))] private string currencyId = "";
    [Stored] private bool goalNumberCompletedDependant;

    /// <summary>Exactly so many goals of the stage are claimed.</summary>
    [Stored, ClaimedGoals] private int goalNumberCompleted;

    /// <summary>
    /// The total is compared as it stands, not as a crossing: with a currencyAmount of 100 switched
    /// on, going from 90 to 120 fires and from 120 to 130 fires again, but from 130 to 110 does
    /// not. Unless currencyTypeDependant is set, the amount is held against whichever currency
    /// changed.
    /// </summary>
    public override bool ShouldTrigger(CurrencyChangedAction action) =>
        (!stageDependant || Content.IsOnStage(stageId))
        && action.newValue > action.oldValue
        && (!totalCurrencyAmountDependant || action.newValue >= currencyAmount)
        && (!currencyTypeDependant || action.currency.instanceId == currencyId)
        && (!goalNumberCompletedDependant || Content.HasClaimedGoals(goalNumberCompleted));
}

/// <summary>Fires when units are bought for a room.</summary>
[Record]
public class UnitsIncreasedUIFlowTrigger : GameFlowTrigger<IncrementGeneratorUnitStateAction>
{
    [Stored] private bool generatorDependant;
    [Stored, GuidReference(typeof(IGeneratorEntityData))] private string generatorId = "";
    [Stored] private bool goalNumberCompletedDependant;
    [Stored, ClaimedGoals] private int goalNumberCompleted;

    public override bool ShouldTrigger(IncrementGeneratorUnitStateAction action) =>
        (!generatorDependant || action.generatorEntity.instanceId == generatorId)
        && (!goalNumberCompletedDependant || Content.HasClaimedGoals(goalNumberCompleted));
}

[Record]
public class BuyGeneratorUIFlowTrigger : GameFlowTrigger<BuyGeneratorStateAction>
{
    [Stored] private bool generatorDependant;
    [Stored, GuidReference(typeof(IGeneratorEntityData))] private string generatorId = "";

    public override bool ShouldTrigger(BuyGeneratorStateAction action) => !generatorDependant || action.generatorEntity.instanceId == generatorId;
}

[Record]
public class TimeSkipActivatedUIFlowTrigger : GameFlowTrigger<TimeSkipActivatedAction>;

/// <summary>What flows ask about the stage that the player is on.</summary>
internal static class StageQuestions
{
    public static bool IsOnStage(this IContent? content, string stageId) => content?.currentStage?.instanceId == stageId;

    /// <summary>
    /// Without a content or a stage the left side is null, which equals no count, not even 0. A
    /// count of 3 holds at exactly 3 claimed goals and no longer at 4.
    /// </summary>
    public static bool HasClaimedGoals(this IContent? content, int count) => content?.currentStage?.stageSavedData.GetNumberOfCompletedGoals() == count;
}
