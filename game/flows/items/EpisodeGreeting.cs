namespace Vessick.Presentation;

/// <summary>Holds until the player has closed the panel that greets the episode.</summary>
[Record]
public class IsNotGreetedTriggerCondition : IIdleGameTriggerCondition
{
    internal const string GreetedStageKey = "GameData/Progress/GreetedStage";

    private IContent? _content;

    public void Inject(IResolver resolver) => _content = resolver.CurrentContent();

    public bool ShouldTrigger() => !_content.IsOnStage(Preferences.GetString(GreetedStageKey));
}

/// <summary>The episode has been greeted: no later load does it again.</summary>
[Record]
public class NoteGreetingFlowItemData : FlowItemData<NoteGreetingFlowItem>;

public class NoteGreetingFlowItem : InstantFlowItem<NoteGreetingFlowItemData>
{
    protected override void Act()
    {
        Preferences.SetString(IsNotGreetedTriggerCondition.GreetedStageKey, Resolver.CurrentContent()?.currentStageId ?? "");
        Preferences.Save();
    }
}
