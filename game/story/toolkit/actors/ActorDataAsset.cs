namespace StorySequence;

public abstract class ActorDataAsset : DataAsset
{
    public abstract IActorData ActorData { get; }
}

/// <summary>An actor's asset has the actor's id as its name.</summary>
public abstract class ActorDataAsset<TData> : ActorDataAsset where TData : IActorData
{
    protected ActorDataAsset(string name, TData data)
    {
        Name = data.ID = name;
        ActorData = data;
    }

    public override IActorData ActorData { get; }
}
