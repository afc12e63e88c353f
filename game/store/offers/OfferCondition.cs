/*
 * Lets an offer condition listen for game actions until it is met once. SubscribeListeners calls
 * the subclass's Listen, which registers through the Hear helpers, and each of these also stores
 * how to undo itself. When a check holds, OnConditionMet raises the event and then runs all the
 * stored undo steps. The stage-specific base also follows the current stage, so that its
 * subclasses can compare it with their target.
 */
namespace Vessick.Offers;

/// <summary>Watches the game for one thing, tells its offers, and stops watching.</summary>
public interface IOfferCondition : IEntity
{
    event Action? OnOfferConditionMetAction;

    /// <summary>Every offer of the condition calls it; it listens once.</summary>
    void SubscribeListeners();
}

public abstract class OfferCondition<T>(string instanceId, string staticDataId) : IOfferCondition where T : class, IOfferConditionData
{
    protected T _data = null!;
    protected IResolver _resolver = null!;

    private IActionService _actionService = null!;
    private Action? _stopListening;
    private bool _isListening;

    public event Action? OnOfferConditionMetAction;

    public string instanceId { get; } = instanceId;
    public string staticDataId { get; } = staticDataId;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _data = resolver.Resolve<T>(staticDataId);
        _actionService = resolver.Resolve<IActionService>();
    }

    public void Initialize() { }

    public void Cleanup(IEntityLoaderService entityLoaderService)
    {
        UnsubscribeListener();
        // Drops the handlers of offers that have not detached themselves.
        OnOfferConditionMetAction = null;
    }

    public void SubscribeListeners()
    {
        if (_isListening)
            return;
        // Set before Listen, because a condition met during Listen clears it again; set
        // afterwards, it would claim to listen with nothing subscribed.
        _isListening = true;
        Listen();
    }

    protected abstract void Listen();

    protected virtual void UnsubscribeListener()
    {
        _stopListening?.Invoke();
        (_stopListening, _isListening) = (null, false);
    }

    protected void OnConditionMet()
    {
        // Offers are told first, and the subscriptions end after that.
        OnOfferConditionMetAction?.Invoke();
        UnsubscribeListener();
    }

    protected void Hear<TAction>(Action<TAction> listener) where TAction : IAction
    {
        _actionService.Subscribe(listener);
        // Undo steps add up in one delegate, so a condition may hear several actions and drop them
        // together.
        _stopListening += () => _actionService.Unsubscribe(listener);
    }

    protected void HearLoadEnd(Action listener)
    {
        var startup = _resolver.Resolve<IStartup>();
        // Kept in a variable because unsubscribing needs the very same delegate.
        Action<AsyncLoadCompleteAction> heard = _ => listener();
        _actionService.Subscribe(heard, startup);
        _stopListening += () => _actionService.Unsubscribe(heard, startup);
    }

    protected void MeetWhen<TAction>(Func<TAction, bool> holds) where TAction : IAction => Hear<TAction>(action => MeetIf(holds(action)));

    protected void MeetIf(bool holds)
    {
        if (holds)
            OnConditionMet();
    }

    /// <summary>An action that names nothing is a fault of whoever sent it.</summary>
    protected bool Matches(string? id, string wanted, string what) =>
        string.IsNullOrWhiteSpace(id) ? throw new ArgumentException($"{what} is null or empty when checking {instanceId}") : id == wanted;
}

public abstract class StageSpecificOfferCondition<T>(string instanceId, string staticDataId) : OfferCondition<T>(instanceId, staticDataId)
    where T : class, IStageSpecificOfferConditionData
{
    private string _currentStage = "";

    /// <summary>
    /// A subclass with its own Listen has to call this one too, or the current stage stays empty.
    /// </summary>
    protected override void Listen()
    {
        Hear<StageInitializedAction>(action => _currentStage = action.stage.stageData.id);
        Hear<ContentInitializedAction>(action => _currentStage = action.content.currentStageId ?? "");
    }

    protected bool IsCorrectStage()
    {
        if (string.IsNullOrWhiteSpace(_currentStage))
            Log.Warning($"_currentStage is null or empty when checking {instanceId}."
                + (string.IsNullOrWhiteSpace(_data.TargetStage) ? "\nNote: 'TargetStage' is also null or empty." : ""));
        // An empty stage is only logged, and the comparison is still made.
        return _data.TargetStage == _currentStage;
    }
}
