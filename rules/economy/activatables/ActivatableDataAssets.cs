namespace Plovent.Implementation;

/// <summary>What the data assets of timed activatables share.</summary>
public abstract class TimedActivatableDataAsset<TTimedActivatableData> : DataAsset, ITimedActivatableDataAsset<TTimedActivatableData>
    where TTimedActivatableData : ITimedActivatableData
{
    public abstract string id { get; }
    public abstract TTimedActivatableData data { get; }
}

/// <summary>What the data assets of rewards share.</summary>
public abstract class RewardDataAsset<TData> : RecordAsset<TData>, IRewardDataAsset<TData> where TData : class, IRewardData, new();
