namespace Plovent.Framework;

/// <summary>A modifier that the player switches on and off.</summary>
public interface IBoost : IEntity, IModifier
{
    IBoostSavedData boostSavedData { get; }
    bool isActive { get; }

    void Activate();
    void Deactivate();
}

public interface IBoostData : IEntityData, ISavedDataProvider, IModifierDataCollection;

public interface IBoostSavedData : ISavedData
{
    bool isActive { get; }

    void Activate();
    void Deactivate();
}

/// <summary>A boost that switches itself off; activating it again while it runs extends it.</summary>
public interface ITimedBoost : IBoost, ITimerListener
{
    ITimedBoostData timedBoostData { get; }
    ITimedBoostSavedData timedBoostSavedData { get; }

    /// <summary>Milliseconds until it ends, never below 0.</summary>
    long timeRemaining { get; }
}

public interface ITimedBoostData : IBoostData
{
    long duration { get; }
    long maxDuration { get; }
}

public interface ITimedBoostSavedData : IBoostSavedData
{
    /// <summary>The moment it ends, in milliseconds.</summary>
    long timeCompleted { get; }

    void SetEndTime(long endTime);
}
