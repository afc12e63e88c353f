using System.Text.RegularExpressions;

namespace Vessick.Common;

/// <summary>An id under which an asset is found: a text, or a pattern that fits a whole family of ids. Files write "lamp" or "/^lamp/".</summary>
public readonly record struct MappedAssetId : IStoredAsText<MappedAssetId>
{
    private static readonly HostLocal<Dictionary<string, Regex>> Patterns = new(() => new Dictionary<string, Regex>(StringComparer.Ordinal));

    private readonly string _id;

    public MappedAssetId(string id) : this(id, false) { }

    private MappedAssetId(string id, bool useFuzzySearch)
    {
        _id = id;
        UseFuzzySearch = useFuzzySearch;
    }

    public bool UseFuzzySearch { get; }

    public string Id => _id ?? "";

    public static MappedAssetId Pattern(string pattern) => new(pattern, true);

    public bool IdMatches(string targetId)
    {
        if (!UseFuzzySearch)
            return string.Equals(_id, targetId, StringComparison.Ordinal);
        var patterns = Patterns.Value;
        if (!patterns.TryGetValue(Id, out var pattern))
            patterns[Id] = pattern = new Regex(Id, RegexOptions.CultureInvariant);
        return pattern.IsMatch(targetId);
    }

    /// <summary>For authors: the id, and the name of what it stands for where that has one.</summary>
    public string GetLabelText() => $"{ThemeLocalizationKeys.MainGameThemeId}/Name/{Id}" is var term && QvTranslation.Has(term)
        ? $"{Id} ({QvTranslation.Get(term, Id)})"
        : Id;

    public override string ToString() => Id;

    string IStoredAsText<MappedAssetId>.ToStoredText() => UseFuzzySearch ? $"/{Id}/" : Id;

    static MappedAssetId IStoredAsText<MappedAssetId>.FromStoredText(string text) =>
        text is ['/', .. var pattern, '/'] ? Pattern(pattern) : new MappedAssetId(text);
}

/// <summary>One asset and all the ids that it stands for.</summary>
[Record]
public class MultiMappedAssetReference<T> where T : class
{
    [Stored] private List<MappedAssetId> _ids = [];

    public MultiMappedAssetReference() { }

    public MultiMappedAssetReference(IEnumerable<string> ids, AssetReference<T> assetReference)
    {
        foreach (var id in ids)
            _ids.Add(new MappedAssetId(id));
        AssetReference = new AssetReference<T>(assetReference.Id);
    }

    public IReadOnlyList<MappedAssetId> Ids => _ids;

    [field: Stored("assetReference")]
    public AssetReference<T> AssetReference { get; set; } = new();

    /// <summary>Whether the asset belongs to the content that players get from the sixth episode on.</summary>
    [field: Stored("requiresDownload")]
    public bool RequiresDownload { get; set; }

    public void AddId(string id) => AddUnique(new MappedAssetId(id));

    public void AddFuzzySearchId(string id) => AddUnique(MappedAssetId.Pattern(id));

    public bool HasId(string id)
    {
        foreach (var mapped in _ids)
            if (mapped.IdMatches(id))
                return true;
        return false;
    }

    private void AddUnique(MappedAssetId id)
    {
        if (!_ids.Contains(id))
            _ids.Add(id);
    }
}

/// <summary>One asset under one id.</summary>
[Record]
public class AssetIdReference<T> where T : class
{
    public AssetIdReference() { }

    public AssetIdReference(string id, AssetReference<T> assetReference)
    {
        Id = id;
        AssetReference = assetReference;
    }

    [field: Stored("id")]
    public string Id { get; private set; } = "";

    [field: Stored("assetReference")]
    public AssetReference<T> AssetReference { get; set; } = new();
}

/// <summary>One asset under the id of the thing that it shows.</summary>
[Record]
public class MappedAssetReference<T> : AssetIdReference<T> where T : class
{
    public MappedAssetReference() { }

    public MappedAssetReference(string id, AssetReference<T> assetReference) : base(id, assetReference) { }
}
