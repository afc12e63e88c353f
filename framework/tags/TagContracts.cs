namespace Plovent.Framework;

/// <summary>A label that groups content across types; known by its id alone.</summary>
public interface ITagData : IStaticData;

/// <summary>A tag that also says what one piece is worth in exchange.</summary>
public interface IRarityData : ITagData
{
    double defaultExchangeValue { get; }
}

public interface ITaggedEntity : IEntity
{
    ITagData[] tagDatas { get; }
}

/// <summary>Names the tags that a goal or reward is about.</summary>
public interface ITagConsumerData
{
    string[] targetTagIds { get; }

    /// <summary>Whether a candidate must carry every one of the tags.</summary>
    bool targetAll { get; }
}

public interface ITagDataAsset<out TData> : IGuidReferenceableAsset<TData> where TData : ITagData;

public interface IRarityDataAsset<out TData> : IGuidReferenceableAsset<TData> where TData : IRarityData;

/// <summary>Answers which tags something carries and which loaded entities carry a tag. Tags are equal when their ids are.</summary>
public interface ITagService : IService
{
    /// <summary>One element per id; null where no such tag is loaded.</summary>
    ITagData[] GetTags(string[] ids);

    bool ContainsTargetTags(ITagData[]? tags, ITagData[]? tagsToCheckFor, bool requireAll);
    bool ContainsTag(ITagData[]? tags, string? tagIdToCheckFor);
    bool ContainsAllTags(ITagData[]? tags, string[]? tagIdsToCheckFor);
    bool ContainsAnyTags(ITagData[]? tags, string[]? tagIdsToCheckFor);
    T[] GetTaggedEntitiesWithTag<T>(string tagToCheckFor) where T : ITaggedEntity;
    T[] GetTaggedEntitiesWithTags<T>(ITagData[] tagsToCheckFor, bool requireAll) where T : ITaggedEntity;
    T[] GetTaggedEntitiesWithAllTags<T>(string[] tagIdsToCheckFor) where T : ITaggedEntity;
    T[] GetTaggedEntitiesWithAnyTags<T>(string[] tagIdsToCheckFor) where T : ITaggedEntity;
}
