namespace Plovent.Implementation;

/// <summary>A data asset that lists static data.</summary>
public abstract class SimpleDatabase : DataAsset
{
    public virtual IStaticData[] staticData => [];
}

/// <summary>The static data of a content, or what all contents share.</summary>
public class IdleGameEntitiesDatabase : SimpleDatabase;
