namespace Plovent.Implementation;

/// <summary>Saved records and their writing. Not delivered to listeners of this class itself.</summary>
public abstract class SerializationAction : BaseAction
{
    public ISavedData[] savedDatas { get; set; } = null!;

    public override void ResetAction() => savedDatas = null!;
}

/// <summary>The changed records are about to be written.</summary>
public class PreSerializationAction : SerializationAction;

/// <summary>The changed records have been written.</summary>
public class PostSerializationAction : SerializationAction;
