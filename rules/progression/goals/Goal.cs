namespace Plovent.Implementation;

/// <summary>
/// What all goals share: a goal in play listens to the entities it is about, counts, and stops listening once it can be
/// claimed. Its state lives in the saved record alone and changes through state actions, so that everybody hears of it.
/// </summary>
public abstract class Goal<TGoalData> : IGoal where TGoalData : class, IGoalData
{
    private readonly HashSet<IEntity> _targets = new(ReferenceEqualityComparer.Instance);
    protected TGoalData _goalData = null!;
    protected IActionService _actionService = null!;
    protected IEntityResolver _entityResolver = null!;
    private ITagService _tagService = null!;

    protected Goal(string instanceId, string staticDataId)
    {
        this.instanceId = instanceId;
        this.staticDataId = staticDataId;
    }

    public string instanceId { get; }
    public string staticDataId { get; }
    public IGoalData goalData => _goalData;
    public IGoalSavedData goalSavedData { get; private set; } = null!;
    public double currentProgression => goalSavedData.progression;
    public virtual double targetProgression => _goalData.amount;
    public double normalizedProgress => goalSavedData.normalizedProgress;
    public bool canClaim => goalSavedData.canClaim;
    public bool isActive => goalSavedData.targetProgression > 0;

    public virtual void Inject(IResolver resolver)
    {
        _goalData = resolver.Resolve<TGoalData>(staticDataId);
        goalSavedData = resolver.Resolve<IGoalSavedData>(instanceId);
        _actionService = resolver.Resolve<IActionService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _tagService = resolver.Resolve<ITagService>();
    }

    public virtual void Initialize()
    {
        if (_goalData is { amount: <= 0 })
            PloventLog.LogError("the amount from the goal data must be greater or equal 0");
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        CleanupSubscriptions();
        _goalData = null!;
        goalSavedData = null!;
        _actionService = null!;
        _entityResolver = null!;
        _tagService = null!;
    }

    /// <summary>Stores the target. Each kind then looks for what it counts.</summary>
    public virtual void Activate()
    {
        CreateIfNew();
        if (canClaim)
            PloventLog.Log($"Requirements for newly activated <b>{nameof(IGoal)}: {instanceId}</b> already satisfied");
    }

    public virtual void Deactivate() => CleanupSubscriptions();

    public virtual void Reset()
    {
        Deactivate();
        var reset = _actionService.Get<ResetEntitySavedDataStateAction>();
        reset.Initialize(goalSavedData);
        _actionService.Dispatch(reset, this);
    }

    protected abstract void SubscribeActionListener(IEntity target);
    protected abstract void UnsubscribeActionListener(IEntity target);

    /// <summary>A goal that names no tags is about nothing.</summary>
    protected bool CarriesTargetTags(ITaggedEntity entity, ITagConsumerData tagConsumerData) => tagConsumerData.targetAll
        ? _tagService.ContainsAllTags(entity.tagDatas, tagConsumerData.targetTagIds)
        : _tagService.ContainsAnyTags(entity.tagDatas, tagConsumerData.targetTagIds);

    /// <summary>A goal that was in play before asks for what its data says now, which an update may have changed; one that is reached stays reached.</summary>
    protected void CreateIfNew()
    {
        if (isActive)
        {
            if (!canClaim && targetProgression is > 0 and var target && target != goalSavedData.targetProgression)
                goalSavedData.SetTargetProgression(target);
            return;
        }
        var create = _actionService.Get<CreateGoalStateAction>();
        create.Initialize(this);
        _actionService.Dispatch(create, this);
    }

    protected int numberOfTargets => _targets.Count;

    protected void AddTarget(IEntity target)
    {
        if (_targets.Add(target))
            SubscribeActionListener(target);
    }

    protected void RemoveTarget(IEntity target)
    {
        if (_targets.Remove(target))
            UnsubscribeActionListener(target);
    }

    protected void CleanupSubscriptions()
    {
        foreach (var target in _targets)
            UnsubscribeActionListener(target);
        _targets.Clear();
    }

    /// <summary>Adds to what is counted.</summary>
    protected void ProgressGoal(double progression)
    {
        if (progression <= 0)
        {
            PloventLog.Log($"{nameof(progression)}:{progression} passed in is less than 0.");
            return;
        }

        Apply(_actionService.Get<ProgressGoalStateAction>(), progression);
    }

    /// <summary>Replaces what is counted by what the player has reached already. A count of 0 changes nothing.</summary>
    protected void SetProgressGoal(double progression)
    {
        if (progression <= 0)
        {
            PloventLog.Log($"{nameof(progression)}:{progression} passed in {nameof(SetProgressGoal)} is less than and equal to 0.");
            return;
        }

        Apply(_actionService.Get<SetGoalProgressStateAction>(), progression);
    }

    private void Apply<TAction>(TAction progress, double progression) where TAction : ProgressGoalStateAction
    {
        progress.Initialize(this, progression);
        _actionService.Dispatch(progress, this);
        if (canClaim)
            CleanupSubscriptions();
    }
}
