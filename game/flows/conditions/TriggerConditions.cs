namespace Marrowby.UIFlow
{
    /// <summary>Holds while another flow runs, or none. Flows that wait behind it do not count.</summary>
    [Record]
    public class IsNotActiveFlowTriggerCondition : IIdleGameTriggerCondition
    {
        [Stored] private string flowType = "";

        private IUIFlowService? _flowService;

        public string FlowType => flowType;

        public void Inject(IResolver resolver) => _flowService = resolver.Resolve<IUIFlowService>();

        public bool ShouldTrigger() => (_flowService?.ActiveFlow as Flow)?.Data?.FlowType != flowType;
    }

    /// <summary>Holds in the main game.</summary>
    [Record]
    public class IsNotEventContentTriggerCondition : IIdleGameTriggerCondition
    {
        private IContent? _content;

        public void Inject(IResolver resolver) => _content = resolver.CurrentContent();

        public bool ShouldTrigger() => _content is not IStandardEventContent;
    }
}

namespace Vessick.Presentation
{
    /// <summary>Holds while a daily battle is on.</summary>
    [Record]
    public class PvpActiveActivationCondition : IIdleGameTriggerCondition
    {
        private IDailyBattleSchedulerService? _battleSchedulerService;

        public void Inject(IResolver resolver) => _battleSchedulerService = resolver.Resolve<IDailyBattleSchedulerService>();

        public bool ShouldTrigger() =>
            _battleSchedulerService?.LimitedTimeActivityScheduler?.CurrentActivityScheduledState == LimitedTimeActivityScheduledState.Active;
    }

    [Record]
    public class IsNotOnStageTriggerCondition : IIdleGameTriggerCondition
    {
        [Stored, GuidReference(typeof(IStageData))] private string stageId = "";

        private IContent? _content;

        public void Inject(IResolver resolver) => _content = resolver.CurrentContent();

        public bool ShouldTrigger() => !_content.IsOnStage(stageId);
    }

    /// <summary>Holds while a goal is one of those that the player works on.</summary>
    [Record]
    public class IsGoalActiveTriggerCondition : IIdleGameTriggerCondition
    {
        [Stored, GuidReference(typeof(IGoalData))] private string goalId = "";

        private IContent? _content;

        public void Inject(IResolver resolver) => _content = resolver.CurrentContent();

        public bool ShouldTrigger() => _content?.currentStage?.activeGoals.Any(goal => goal?.goalData.id == goalId) == true;
    }

    /// <summary>Holds from a goal's claim to the end of its episode.</summary>
    [Record]
    public class IsGoalClaimedTriggerCondition : IIdleGameTriggerCondition
    {
        [Stored, GuidReference(typeof(IGoalData))] private string goalId = "";

        private IContent? _content;

        public void Inject(IResolver resolver) => _content = resolver.CurrentContent();

        public bool ShouldTrigger() => _content?.currentStage is { } stage
            && stage.stageData.goalDataSequences.Zip(stage.stageSavedData.activeGoalIndices).Any(slot => slot.First.goalIds.Take(slot.Second).Contains(goalId));
    }

    /// <summary>Never holds: it switches a trigger off.</summary>
    [Record]
    public class DebugSkipFTUETriggerCondition : ITriggerCondition
    {
        public bool ShouldTrigger() => false;
    }

    [Record]
    public class DoesNotHaveBlockingMiniBattleTriggerCondition : IIdleGameTriggerCondition
    {
        private IBattleProgressService? _battleProgressService;

        public void Inject(IResolver resolver) => _battleProgressService = resolver.Resolve<IBattleProgressService>();

        public bool ShouldTrigger() => _battleProgressService is { HasBlockingMiniBattle: false };
    }

    /// <summary>A large download has earned something that is not yet handed over.</summary>
    [Record]
    public class HasPendingDownloadRewardTriggerCondition : IIdleGameTriggerCondition
    {
        private IResolver _resolver = null!;

        public void Inject(IResolver resolver) => _resolver = resolver;

        public bool ShouldTrigger() => _resolver.OwesForDownload();
    }

    [Record]
    public class HasPendingPvpRewardsCondition : IIdleGameTriggerCondition
    {
        private IPvpService? _pvpService;

        public void Inject(IResolver resolver) => _pvpService = resolver.Resolve<IPvpService>();

        public bool ShouldTrigger() => _pvpService is { HasPendingRewards: true };
    }

    /// <summary>Holds while a battle's scene is loaded.</summary>
    [Record]
    public class IsInBattleContextTriggerCondition : IIdleGameTriggerCondition
    {
        private string _battleSceneName = "";

        public void Inject(IResolver resolver) => _battleSceneName = resolver.Resolve<IBattleSystemDatabase>().ClientSceneName;

        public bool ShouldTrigger() => _battleSceneName.Length > 0 && GameHost.Current.Scenes.IsLoaded("Scenes/" + _battleSceneName);
    }
}
