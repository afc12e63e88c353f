namespace Vessick.Common;

/// <summary>Questions about the tower that the player is in.</summary>
public static class IContentExtensions
{
    /// <summary>The content that the player is in; none between two contents.</summary>
    public static IContent? CurrentContent(this IResolver resolver) =>
        resolver.Resolve<IUserSavedData>()?.contentInstanceId is { Length: > 0 } id && resolver.CanResolve<IContent>(id) ? resolver.Resolve<IContent>(id) : null;

    public static bool IsEvent(this IContent content) => content is IEventContent;

    /// <summary>A live event that is over: the player may stay in its tower and look around.</summary>
    public static bool IsOver(this IContent content) => content is IEventContent { eventSettings.isActive: false };

    /// <summary>Battles exist only in the main game.</summary>
    public static bool IsBattleSystemEnabled(this IContent content) => !content.IsEvent();

    /// <summary>Whether the player waits behind the last stage for new ones.</summary>
    public static bool IsStageXX(this IContent content) => content.currentStageId == StandardContent.StageXXId;

    public static bool CanAscendFromStageXX(this IContent content) =>
        content is StandardContent standardContent && content.IsStageXX() && standardContent.IsNewStagesAvailable();
}

public static class ContentExtentions
{
    public static bool CompletedAllMilestones(this IEventContent content) => content.GetCurrentMilestoneIndex() == -1;
}

public static class IEventSettingsExtensions
{
    public static string[] GetEventRewardIds(this IEventSettings eventSettings) =>
        Array.ConvertAll(eventSettings.eventSettingsData.milestoneRewards, pair => pair.rewardId);
}

public static class IGachaRewardExtensions
{
    public static bool IsGachaTarget(this IGachaReward reward) => reward.instanceId.Contains("_target", StringComparison.Ordinal);
}

public static class IRewardExtensions
{
    /// <summary>What a reward is shown as: its currency, else the reward itself.</summary>
    public static string GetRewardId(this IReward reward) =>
        (reward is ICurrencyReward currencyReward ? currencyReward.currencyRewardData?.currencyId : reward.rewardData?.id) ?? "";

    /// <summary>The prizes inside a crate are shown by the crate.</summary>
    public static bool IgnoreTriggeringRewardGrantedFlow(this IReward reward) => reward is IGachaReward gachaReward && gachaReward.IsGachaTarget();
}
