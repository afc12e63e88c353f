namespace StorySequence;

/// <summary>The ways in which an actor can look, by name.</summary>
public record ActorFacingConfigEntry(string Name);

public class ActorFacingConfig(params ActorFacingConfigEntry[] entries)
{
    public string[] Names { get; } = Array.ConvertAll(entries, entry => entry.Name);
}

public class ActorFacingConfigAsset(ActorFacingConfig config) : DataAsset
{
    public ActorFacingConfig Config => config;
}

/// <summary>One asset of an actor for each way in which it can look, in the order of their names.</summary>
public class ActorFacingData(ActorFacingConfigAsset facingConfig, params ActorDataAsset[] facings)
{
    public ActorFacingConfig Config => facingConfig.Config;
    public ActorDataAsset[] Facings => facings;
    public Dictionary<string, ActorDataAsset> ActorDataMap => field ??= Config.Names.Zip(facings).Reverse().DistinctBy(pair => pair.First).ToDictionary();

    public string? FacingFor(ActorDataAsset actorDataAsset) => Config.Names.ElementAtOrDefault(Array.IndexOf(facings, actorDataAsset));

    public ActorDataAsset? GetActorDataAssetFor(string facing) => ActorDataMap.GetValueOrDefault(facing);
}

public class ActorFacingDataAsset(ActorFacingData data) : DataAsset
{
    public ActorFacingData Data => data;
}
