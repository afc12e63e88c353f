namespace Plovent.Implementation;

/// <summary>What the data assets of single records share: they give a record an identity, so that other data can refer to it.</summary>
public abstract class RecordAsset<TData> : DataAsset, IGuidReferenceableAsset<TData> where TData : class, IStaticData, new()
{
    [Stored] protected TData _data = new();

    public string id => _data.id;
    public TData data => _data;
}
