namespace Plovent.Implementation;

/// <summary>Turns the engine's frames, pauses and quit into events and then into actions.</summary>
public class AmbrelEventListener : Component, IAmbrelEventListener, IInjectable
{
    protected IActionService? _actionService;

    public virtual event OnUpdateHandler? OnUpdate;
    public virtual event OnLateUpdateHandler? OnLateUpdate;
    public virtual event OnFixedUpdateHandler? OnFixedUpdate;
    public virtual event OnApplicationPauseHandler? OnApplicationPaused;
    public virtual event OnApplicationTerminateHandler? OnApplicationTerminated;

    public virtual void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    protected override void Enabled()
    {
        var host = GameHost.Current;
        host.During(FrameStage.LifeCycle, FrameBegan);
        host.Paused += CheckApplicationPause;
        host.Quitting += ApplicationQuit;
    }

    protected override void Disabled()
    {
        var host = GameHost.Current;
        host.NotDuring(FrameStage.LifeCycle, FrameBegan);
        host.Paused -= CheckApplicationPause;
        host.Quitting -= ApplicationQuit;
    }

    /// <summary>Runs before the input of the frame, so that a click after a long sleep meets the new time.</summary>
    protected virtual void FrameBegan()
    {
        var (deltaTime, unscaledDeltaTime) = (GameTime.Delta, GameTime.UnscaledDelta);
        OnUpdate?.Invoke(deltaTime, unscaledDeltaTime);
        if (_actionService == null)
            return;
        var action = _actionService.Get<AmbrelUpdatedAction>();
        action.deltaTime = deltaTime;
        action.unscaledDeltaTime = unscaledDeltaTime;
        _actionService.Dispatch(action);
    }

    protected override void FixedUpdate()
    {
        OnFixedUpdate?.Invoke(GameTime.FixedDelta);
        if (_actionService == null)
            return;
        var action = _actionService.Get<AmbrelFixedUpdatedAction>();
        action.fixedDeltaTime = GameTime.FixedDelta;
        _actionService.Dispatch(action);
    }

    protected override void LateUpdate()
    {
        var (deltaTime, unscaledDeltaTime) = (GameTime.Delta, GameTime.UnscaledDelta);
        OnLateUpdate?.Invoke(deltaTime, unscaledDeltaTime);
        if (_actionService == null)
            return;
        var action = _actionService.Get<AmbrelLateUpdatedAction>();
        action.deltaTime = deltaTime;
        action.unscaledDeltaTime = unscaledDeltaTime;
        _actionService.Dispatch(action);
    }

    protected virtual void CheckApplicationPause(bool pauseStatus)
    {
        OnApplicationPaused?.Invoke(pauseStatus);
        if (_actionService == null)
            return;
        var action = _actionService.Get<AmbrelPausedAction>();
        action.pauseStatus = pauseStatus;
        _actionService.Dispatch(action);
    }

    protected virtual void ApplicationQuit()
    {
        OnApplicationTerminated?.Invoke();
        _actionService?.Dispatch<AmbrelTerminatedAction>();
    }
}
