namespace Plovent.Framework;

/// <summary>Takes seconds; the first is 0 while the game is paused.</summary>
public delegate void OnUpdateHandler(float deltaTime, float unscaledDeltaTime);

public delegate void OnLateUpdateHandler(float deltaTime, float unscaledDeltaTime);

public delegate void OnFixedUpdateHandler(float fixedDeltaTime);

/// <summary>True when the game goes to the background, false when it returns.</summary>
public delegate void OnApplicationPauseHandler(bool pauseStatus);

public delegate void OnApplicationTerminateHandler();

/// <summary>
/// The engine's frames and pauses for the few who must hear of them before everybody else. All others listen to the
/// actions that follow (<c>AmbrelUpdatedAction</c> and its family).
/// </summary>
public interface IAmbrelEventListener
{
    event OnApplicationPauseHandler OnApplicationPaused;
    event OnUpdateHandler OnUpdate;
}
