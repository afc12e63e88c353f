namespace Plovent.Tools;

/// <summary>A data asset that gathers the records of many others.</summary>
public abstract class SimpleDatabase : DataAsset
{
    public abstract IStaticData[] staticData { get; }

    /// <summary>One record per asset, in their order; an asset that is missing or of another kind is reported and leaves its place empty.</summary>
    protected TStaticData[] FetchStaticData<TStaticData>(DataAsset?[] assets) where TStaticData : class, IStaticData
    {
        var records = new TStaticData[assets.Length];
        for (var i = 0; i < assets.Length; i++)
        {
            if (assets[i] is IGuidReferenceableAsset<TStaticData> asset)
                records[i] = asset.data;
            else
                PloventLog.LogException(new DataException($"Index <b>{i}</b> within <b>{typeof(TStaticData).Name}</b> array in Entities Database is null"));
        }
        return records;
    }
}
