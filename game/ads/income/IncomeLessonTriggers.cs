namespace Vessick.Presentation;

/// <summary>A room runs by itself from now on.</summary>
[Record]
public class GeneratorAutomatedUIFlowTrigger : GameFlowTrigger<AutomateGeneratorStateAction>
{
    public override bool AsksConditions => true;
}

/// <summary>Holds in the main game from an episode on, while a room runs by itself.</summary>
[Record]
public class HasAutomatedRoomTriggerCondition : IIdleGameTriggerCondition
{
    [Stored] private int minimumEpisode;

    private IResolver? _resolver;

    public void Inject(IResolver resolver) => _resolver = resolver;

    public bool ShouldTrigger() =>
        _resolver?.CurrentContent() is { } content && !content.IsEvent() && content.currentStageIndex + 1 >= minimumEpisode
        && _resolver.Resolve<IGeneratorService>().HasActiveAutomatedGenerator();
}
