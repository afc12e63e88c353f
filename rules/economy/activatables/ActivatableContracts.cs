namespace Plovent.Framework;

/// <summary>An entity that can be switched on and off.</summary>
public interface IActivatable : IEntity
{
    bool isActive { get; }

    void Activate();
    void Deactivate();
    void Reset();
}

public interface IActivatableData : IEntityData;

/// <summary>An entity that switches another one on for a limited time, also across the time the game is closed.</summary>
public interface ITimedActivatable : IActivatable, ITimerListener
{
    IActivatable activatable { get; }
    ITimedActivatableData timedActivatableData { get; }
    ITimedActivatableSavedData timedActivatableSavedData { get; }

    /// <summary>Milliseconds, never below 0.</summary>
    long timeRemaining { get; }
}

public interface ITimedActivatableData : IActivatableData, ISavedDataProvider
{
    /// <summary>Whether it activates as soon as it is initialized.</summary>
    bool defaultActive { get; }

    /// <summary>The data id of the entity it controls, which is also that entity's instance id.</summary>
    string activatableId { get; }

    /// <summary>Length of one activation in milliseconds.</summary>
    long duration { get; }
}

public interface ITimedActivatableSavedData : ISavedData, IInjectable
{
    /// <summary>When the activation runs out; 0 while it was never activated.</summary>
    long timeCompleted { get; }

    bool isComplete { get; }

    void SetEndTime(long newEndTimestamp);

    /// <summary>Ends the activation now.</summary>
    void Deactivate();
}

public interface ITimedActivatableDataAsset<out TData> : IGuidReferenceableAsset<TData> where TData : ITimedActivatableData;

public interface IRewardDataAsset<out TData> : IGuidReferenceableAsset<TData> where TData : IRewardData;
