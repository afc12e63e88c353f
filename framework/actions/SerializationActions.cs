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

/// <summary>Returns an entity's saved record to its initial state.</summary>
public class ResetEntitySavedDataStateAction : BaseAction, IStateAction
{
    private ISavedData _savedData = null!;

    public void Inject(IResolver resolver) { }
    public void Initialize(ISavedData savedData) => _savedData = savedData;
    public void Apply() => _savedData.Reset();
    public override void ResetAction() => _savedData = null!;
}
