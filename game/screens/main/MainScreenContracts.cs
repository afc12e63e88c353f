namespace Vessick.Presentation;

/// <summary>Knows which kinds of goals the player has been told about.</summary>
public interface IGoalTypeService : IService
{
    /// <summary>Raised with the goal that the player tapped.</summary>
    Action<IGoal>? GoalTypeTriggered { get; set; }

    bool IsGoalTypeNew(IGoal goal);
    void SetGoalTypeShown(IGoal goal);
}

/// <summary>Knows what in the world wants attention, and which of it is nearest beyond the screen.</summary>
public interface IDoinkerService : IService
{
    List<SceneObject> GetNotificationTransforms();
    void SetCurrentlyMoving(bool currentlyMoving);
    void ConfigureDoinkerOffsets(float upDoinkerOffset, float downDoinkerOffset);
    SceneObject? GetClosestNotificationTransformUpward();
    SceneObject? GetClosestNotificationTransformDownward();
    void AddNotification(SceneObject transform);
    void RemoveNotification(SceneObject transform);
}

/// <summary>What is always on the main screen; flows switch it between named states.</summary>
public class HudPanel : Panel, IInjectable
{
    public string ActiveStateId => HudStateDisplayer.DefaultState;

    public virtual void Inject(IResolver resolver) { }

    public void DisplayState(string hudStateId) { }

    public void CloseHUDNavigationPanels() { }
}

/// <summary>Shows and hides the parts of the HUD as a named state asks.</summary>
public class HudStateDisplayer
{
    public const string DefaultState = "Default";
}

/// <summary>Marks the field of a record that names a HUD state.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class HudStateIdAttribute : Attribute;

/// <summary>The root view of a content.</summary>
public class GameContentView : IdleGameContentView<IContent>
{
    public override int NumContentViewTypes => 4;

    protected override System.Collections.IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }

    protected override void CleanupView() { }

    protected override void CleanupEntities() { }
}

/// <summary>The root view of a stage.</summary>
public class GameStageView : IdleGameStageView
{
    [Stored] public IdleGameCanvasGroup? worldStageGroup;

    protected override System.Collections.IEnumerator InitializeView(Action<float>? onProgress)
    {
        if (worldStageGroup is not null)
            yield return worldStageGroup.CreateCanvasGroup(onProgress);
    }

    protected override void CleanupView() => worldStageGroup?.Cleanup();
}

/// <summary>Shows its object only in the kinds of content it is meant for.</summary>
public class ContentSpecificComponent : Component, IInjectable
{
    [Stored] public ContentType targetContentType;

    [Flags]
    public enum ContentType
    {
        None = 0,
        MainGame = 1,
        Event = 2,
        Battle = 4,
    }

    public virtual void Inject(IResolver resolver) { }
}

/// <summary>Tells that a feature is not there yet.</summary>
public class FeatureWipPanel : Panel
{
    [Stored] public Label? featureMessageText;

    public void Show(string message, Action? onHidden) { }
}

public enum ScreenType
{
    EpisodeComplete = 0,
}

/// <summary>Fills the screen with one picture.</summary>
public class FullscreenImagePanel : Panel
{
    public void SetScreenType(ScreenType screenType) { }
}

/// <summary>Leads into the next episode with music of its own.</summary>
public class NextEpisodePanel : Panel
{
    /// <summary>True once after the panel played its music.</summary>
    public bool ShouldResumeDefaultMusic() => false;
}

/// <summary>New episodes are there; closing it starts their download.</summary>
public class NewEpisodesAvailablePanel : Panel, IInjectable
{
    public virtual void Inject(IResolver resolver) { }
}

/// <summary>Shows what the trader offers.</summary>
public class TradePanel : Panel
{
    public void ShowAndSetData(ITrade trade) { }
}

/// <summary>Shows what a room asks for before it collects by itself.</summary>
public class AutomationPanel : Panel
{
    public void ShowAndSetData(IGeneratorEntity generatorEntity) { }
}

/// <summary>Shows what a generator earns, and why.</summary>
public class GeneratorModifiersPanel : Panel
{
    public void ShowAndSetData(IGeneratorEntity generatorEntity) { }
}

/// <summary>How a time-skip button looks while it can be used, and while not.</summary>
public class TimeSkipButtonStateController : Component
{
    public void ChangeState(bool canActivate) { }
}
