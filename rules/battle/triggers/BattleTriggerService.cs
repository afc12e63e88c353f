namespace Vessick.BattleSystem.Simulation;

/// <summary>Keeps the triggers of every stage and turns the first that can fire into a battle request.</summary>
public class BattleTriggerService : IBattleTriggerService
{
    private readonly Dictionary<string, List<IBattleTrigger>> _stageTriggers = new(StringComparer.Ordinal);
    private IResolver _resolver = null!;
    private IActionService _actionService = null!;
    private IContent? _content;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
    }

    public void Initialize(Action<IService>? callback = null) => _stageTriggers.Clear();

    public void Cleanup()
    {
        _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _stageTriggers.Clear();
        _content = null;
        _actionService = null!;
        _resolver = null!;
    }

    public void AddTriggers(IEnumerable<IBattleTrigger> triggers)
    {
        foreach (var trigger in triggers)
        {
            (trigger as IInjectable)?.Inject(_resolver);
            if (!_stageTriggers.TryGetValue(trigger.StageId, out var stageTriggers))
                _stageTriggers[trigger.StageId] = stageTriggers = [];
            stageTriggers.Add(trigger);
        }
    }

    public void Trigger<TTrigger>() where TTrigger : IBattleTrigger
    {
        if (_content is not { } content || TriggersOf<TTrigger>(content).FirstOrDefault(trigger => trigger.CanTrigger(content)) is not { } ready)
            return;
        if (ready.BattleData is not { } battleData)
        {
            Log.Error($"A {typeof(TTrigger).Name} of {ready.StageId} asks for a battle that does not exist.");
            return;
        }

        var request = _actionService.Get<BattleRequestedAction>();
        request.Initialize(ready.BattleType, battleData);
        _actionService.Dispatch(request);
    }

    public IEnumerable<TTrigger> GetTriggers<TTrigger>() where TTrigger : IBattleTrigger
    {
        if (_content is not { } content)
            return [];
        if (!_stageTriggers.ContainsKey(content.currentStageId))
            Log.Warning($"No key with value: {content.currentStageId} exists in the dictionary {_stageTriggers}");
        return [.. TriggersOf<TTrigger>(content)];
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;

    /// <summary>In the order in which they were added; a derived class is another kind of trigger.</summary>
    private IEnumerable<TTrigger> TriggersOf<TTrigger>(IContent content) =>
        _stageTriggers.GetValueOrDefault(content.currentStageId, []).Where(trigger => trigger.GetType() == typeof(TTrigger)).Cast<TTrigger>();
}
