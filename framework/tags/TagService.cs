namespace Plovent.Implementation;

/// <summary>Answers which tags something carries and which loaded entities carry them.</summary>
public class TagService : ITagService
{
    private IDataResolver _dataResolver = null!;
    private IEntityResolver _entityResolver = null!;

    public virtual void Inject(IResolver resolver)
    {
        _dataResolver = resolver.Resolve<IDataResolver>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public virtual void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public virtual void Cleanup()
    {
        _dataResolver = null!;
        _entityResolver = null!;
    }

    public virtual ITagData? GetTag(string id)
    {
        if (_dataResolver.CanResolve<ITagData>(id))
            return _dataResolver.Resolve<ITagData>(id);
        PloventLog.LogException(new TagNotFoundException($"Tag id: {id} not found"));
        return null;
    }

    public virtual ITagData[] GetTags(string[] ids) => _dataResolver.ResolveAll<ITagData>(ids);

    public virtual bool ContainsTag(ITagData[]? tags, ITagData? tagToCheckFor) => ContainsTag(tags, tagToCheckFor?.id);

    public virtual bool ContainsTag(ITagData[]? tags, string? tagIdToCheckFor)
    {
        if (tags == null || string.IsNullOrEmpty(tagIdToCheckFor))
            return false;
        foreach (var tag in tags)
            if (tag?.id == tagIdToCheckFor)
                return true;
        return false;
    }

    public virtual bool ContainsAllTags(ITagData[]? tags, ITagData[]? tagsToCheckFor) =>
        tagsToCheckFor is { Length: > 0 } && Array.TrueForAll(tagsToCheckFor, tag => ContainsTag(tags, tag));

    /// <summary>An id that no tag has is carried by nobody.</summary>
    public virtual bool ContainsAllTags(ITagData[]? tags, string[]? tagIdsToCheckFor) => ContainsAllTags(tags, FindTags(tagIdsToCheckFor));

    public virtual bool ContainsAnyTags(ITagData[]? tags, ITagData[]? tagsToCheckFor)
    {
        foreach (var tag in tagsToCheckFor ?? [])
            if (ContainsTag(tags, tag))
                return true;
        return false;
    }

    public virtual bool ContainsAnyTags(ITagData[]? tags, string[]? tagIdsToCheckFor) => ContainsAnyTags(tags, FindTags(tagIdsToCheckFor));

    public virtual bool ContainsTargetTags(ITagData[]? tags, ITagData[]? tagsToCheckFor, bool requireAll) =>
        requireAll ? ContainsAllTags(tags, tagsToCheckFor) : ContainsAnyTags(tags, tagsToCheckFor);

    public virtual bool ContainsTargetTags(ITagData[]? tags, string[]? tagIdsToCheckFor, bool requireAll) =>
        ContainsTargetTags(tags, FindTags(tagIdsToCheckFor), requireAll);

    public virtual T[] GetTaggedEntitiesWithTag<T>(ITagData tagToCheckFor) where T : ITaggedEntity => GetTaggedEntitiesWithTag<T>(tagToCheckFor?.id!);

    public virtual T[] GetTaggedEntitiesWithTag<T>(string tagToCheckFor) where T : ITaggedEntity =>
        _entityResolver.ResolveAll<T>(entity => ContainsTag(entity.tagDatas, tagToCheckFor));

    public virtual T[] GetTaggedEntitiesWithAllTags<T>(ITagData[] tagsToCheckFor) where T : ITaggedEntity =>
        GetTaggedEntitiesWithTags<T>(tagsToCheckFor, requireAll: true);

    public virtual T[] GetTaggedEntitiesWithAllTags<T>(string[] tagIdsToCheckFor) where T : ITaggedEntity =>
        GetTaggedEntitiesWithTags<T>(tagIdsToCheckFor, requireAll: true);

    public virtual T[] GetTaggedEntitiesWithAnyTags<T>(ITagData[] tagsToCheckFor) where T : ITaggedEntity =>
        GetTaggedEntitiesWithTags<T>(tagsToCheckFor, requireAll: false);

    public virtual T[] GetTaggedEntitiesWithAnyTags<T>(string[] tagIdsToCheckFor) where T : ITaggedEntity =>
        GetTaggedEntitiesWithTags<T>(tagIdsToCheckFor, requireAll: false);

    public virtual T[] GetTaggedEntitiesWithTags<T>(ITagData[] tagsToCheckFor, bool requireAll) where T : ITaggedEntity =>
        _entityResolver.ResolveAll<T>(entity => ContainsTargetTags(entity.tagDatas, tagsToCheckFor, requireAll));

    public virtual T[] GetTaggedEntitiesWithTags<T>(string[] tagIdsToCheckFor, bool requireAll) where T : ITaggedEntity =>
        GetTaggedEntitiesWithTags<T>(FindTags(tagIdsToCheckFor)!, requireAll);

    private ITagData[]? FindTags(string[]? ids) => ids is { Length: > 0 } ? GetTags(ids) : null;
}
