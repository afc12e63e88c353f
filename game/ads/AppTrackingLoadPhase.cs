namespace Vessick.Presentation;

/// <summary>Starts the ads, a frame after it was asked to.</summary>
public class AppTrackingLoadPhase : ConstructedLoadPhase
{
    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        onProgress?.Invoke(this, 0);
        await GameTime.NextFrame();
        AdManager.Init();
        Complete(onProgress, onComplete);
    });
}
