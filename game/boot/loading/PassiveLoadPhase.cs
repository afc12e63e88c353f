namespace Vessick.Simulation;

/// <summary>A phase of a subsystem that has nothing to load yet.</summary>
public abstract class PassiveLoadPhase : ConstructedLoadPhase
{
    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => Complete(onProgress, onComplete);
}
