namespace Plovent.Implementation;

/// <summary>Something happened to an entity. Not delivered to listeners of this class itself.</summary>
public abstract class EntityAction : BaseAction
{
    public IEntity entity { get; set; } = null!;

    public override void ResetAction() => entity = null!;
}

/// <summary>An entity was loaded and bound; its initialization follows.</summary>
public class EntityAddedAction : EntityAction;

public class EntityInitializedAction : EntityAction;

/// <summary>An entity was unloaded for the last time; its clean-up follows.</summary>
public class EntityRemovedAction : EntityAction;

/// <summary>Static data was bound. The map belongs to the loader: read it during the call, do not keep it.</summary>
public class StaticDataAddedAction : BaseAction
{
    public Dictionary<Type, List<string>> dataIdDict { get; set; } = null!;

    public override void ResetAction() => dataIdDict = null!;
}

/// <summary>Static data was unbound. The map belongs to the loader: read it during the call, do not keep it.</summary>
public class StaticDataRemovedAction : BaseAction
{
    public Dictionary<Type, List<string>> dataIdDict { get; set; } = null!;

    public override void ResetAction() => dataIdDict = null!;
}
