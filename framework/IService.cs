namespace Plovent.Framework;

/// <summary>A long-lived part of the game: injected when first handed out, initialized once, cleaned up at a reset.</summary>
public interface IService : IInjectable
{
    /// <summary>Subscribes to actions and timers. Nobody may wait for the callback: many services never call it.</summary>
    void Initialize(Action<IService>? callback = null);

    void Cleanup();
}
