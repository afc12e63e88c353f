namespace Plovent.Implementation;

/// <summary>What happens on a stage, announced to whoever shows it.</summary>
public abstract class StageAction : EntityAction
{
    public IStage stage
    {
        get => (entity as IStage)!;
        set => entity = value;
    }
}

public class StageInitializedAction : StageAction
{
    /// <summary>Whether the stage was started for the first time.</summary>
    public bool wasNew { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        wasNew = false;
    }
}

/// <summary>Sent when the goals claimed reach the number that the stage asks for.</summary>
public class AscensionAvailableAction : StageAction;

/// <summary>Sent when a slot has no goal left.</summary>
public class StageGoalSlotCompletedAction : StageAction
{
    /// <summary>The slot's index.</summary>
    public int track { get; set; } = -1;

    public override void ResetAction()
    {
        base.ResetAction();
        track = -1;
    }
}

/// <summary>Starts a stage for the first time: the player's balances become the stage's starting amounts.</summary>
public class NewStageStateAction : BaseAction, IStateAction
{
    private IStage _stage = null!;
    private ICurrencyService _currencyService = null!;

    public void Inject(IResolver resolver) => _currencyService = resolver.Resolve<ICurrencyService>();
    public void Initialize(IStage stage) => _stage = stage;

    public void Apply()
    {
        foreach (var amount in _stage.stageData.startingCurrencyAmounts)
            _currencyService.SetCurrencyAmount(amount, "", "", "", "");
        _stage.stageSavedData.BeginStage();
    }

    public override void ResetAction() => _stage = null!;
}

/// <summary>Leaves a stage for good: what was built there is wiped and the content moves to its next stage.</summary>
public class AdvanceStageStateAction : BaseAction, IStateAction
{
    protected IContent _content = null!;
    protected IStage _previousStage = null!;

    public IContent content => _content;
    public IStage previousStage => _previousStage;

    public virtual void Inject(IResolver resolver) { }

    public void Initialize(IContent content)
    {
        _content = content;
        _previousStage = content.currentStage;
    }

    public virtual void Apply()
    {
        AscendCurrentStage();
        MoveTo(_content.nextStageId);
    }

    public override void ResetAction()
    {
        _content = null!;
        _previousStage = null!;
    }

    protected void AscendCurrentStage()
    {
        var stage = _previousStage;
        foreach (var generator in stage.generatorEntities)
            generator.generatorEntitySavedData.Ascend();
        foreach (var goal in stage.activeGoals)
            goal?.goalSavedData.Ascend();
        stage.stageSavedData.Ascend();
    }

    protected void MoveTo(string? stageId)
    {
        if (string.IsNullOrEmpty(stageId))
            PloventLog.LogWarning("No valid nextStageId found in Content with Id: " + _content.instanceId);
        else
            _content.contentSavedData.currentStageId = stageId;
    }
}

/// <summary>Pays out an ascension and marks the stage as completed.</summary>
public class AscensionCompleteStateAction : GrantRewardStateAction
{
    private IContent _content = null!;

    public AscensionCompleteStateAction() =>
        _typesToDispatchAs = [typeof(AscensionCompleteStateAction), typeof(GrantRewardStateAction)];

    public IContent content => _content;
    public double ascensionScore { get; private set; }

    public void Initialize(IContent content, double ascensionScore)
    {
        _content = content;
        this.ascensionScore = ascensionScore;
    }

    public override void Apply()
    {
        var content = _content;
        if (_rewardService.AscensionPayoutRewards is not { Length: > 0 })
            _rewardService.CalculateAscensionRewards(ascensionScore);
        _payoutResults = _rewardService.AscensionPayoutRewards ?? [];
        _rewardService.AscensionPayoutRewards = null;
        GrantPayouts(_payoutResults, "mainGame", "ascension", "", "");

        if (content is not IEventContent && content.currentStageId != StandardContent.StageXXId)
            content.currentStage.stageSavedData.EndStage();
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _content = null!;
        ascensionScore = 0;
    }
}
