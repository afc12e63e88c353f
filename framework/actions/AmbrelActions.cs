namespace Plovent.Implementation;

/// <summary>The engine's frames, pause and quit. Its listeners hear all of them, before those of each.</summary>
public abstract class AmbrelAction : BaseAction
{
    protected AmbrelAction() => _typesToDispatchAs = [typeof(AmbrelAction), GetType()];
}

/// <summary>A frame has passed.</summary>
public class AmbrelUpdatedAction : AmbrelAction
{
    /// <summary>Seconds since the last frame; 0 while the game is paused.</summary>
    public virtual float deltaTime { get; set; }

    public virtual float unscaledDeltaTime { get; set; }

    public override void ResetAction()
    {
        deltaTime = 0;
        unscaledDeltaTime = 0;
    }
}

public class AmbrelLateUpdatedAction : AmbrelAction
{
    public virtual float deltaTime { get; set; }
    public virtual float unscaledDeltaTime { get; set; }

    public override void ResetAction()
    {
        deltaTime = 0;
        unscaledDeltaTime = 0;
    }
}

public class AmbrelFixedUpdatedAction : AmbrelAction
{
    public virtual float fixedDeltaTime { get; set; }

    public override void ResetAction() => fixedDeltaTime = 0;
}

/// <summary>The game went to the background or came back.</summary>
public class AmbrelPausedAction : AmbrelAction
{
    public virtual bool pauseStatus { get; set; }

    public override void ResetAction() => pauseStatus = false;
}

/// <summary>The game is about to end.</summary>
public class AmbrelTerminatedAction : AmbrelAction
{
    public override void ResetAction() { }
}
