namespace StorySequence.Experimental;

/// <summary>The sets and actors that some scripts need. What is loaded already is known to the references themselves.</summary>
public sealed class StoryAssets(StorySequenceContentAssetDatabaseData content)
{
    private readonly List<string> _setIds = [];
    private readonly List<string> _actorIds = [];

    public int Count => _setIds.Count + _actorIds.Count;

    private IEnumerable<Entry> Sets => content.SetAssetIdReferences.Select(Entry.Of);

    private IEnumerable<Entry> Actors =>
        [.. content.ActorAssetIdReferences.Select(Entry.Of), .. content.PropAssetIdReferences.Select(Entry.Of), .. content.BlurAssetIdReferences.Select(Entry.Of)];

    public void Need(IStorySequenceScript script)
    {
        _setIds.AddRange([.. script.Frames.Select(frame => frame.Set?.Name).OfType<string>().Except(_setIds)]);
        _actorIds.AddRange([.. script.Frames.SelectMany(frame => frame.Blocking).Select(entry => entry.Actor?.ID).OfType<string>().Except(_actorIds)]);
    }

    public void ReleaseUnneeded()
    {
        foreach (var unneeded in Sets.Where(set => !_setIds.Contains(set.Id)).Concat(Actors.Where(actor => !_actorIds.Contains(actor.Id))))
            unneeded.Reference.Release();
    }

    /// <summary>Over at once when nothing is missing. What cannot be loaded is logged and counts as done.</summary>
    public Task Load(Action<float>? onProgress = null)
    {
        var loads = _setIds.Select(id => Load(id, Sets)).Concat(_actorIds.Select(id => Load(id, Actors)));
        return LoadExtensions.LoadWithProgress([.. loads], onProgress);
    }

    /// <summary>Gives a player all that is loaded.</summary>
    public void HandTo(AddressablesStorySequencePlayer player) => player.SetDictionaries(Loaded<Template>(Sets), Loaded<ActorDataAsset>(Actors));

    private static async Task Load(string id, IEnumerable<Entry> entries)
    {
        var entry = entries.FirstOrDefault(known => known.Id == id);
        await (entry?.Load() ?? Task.CompletedTask);
        if (entry?.Reference.CurrentAsset is null)
            Log.Error("Story Sequence asset failed to load: " + id);
        else
            Log.Detail("Story Sequence asset Loaded: " + id);
    }

    private static Dictionary<string, T> Loaded<T>(IEnumerable<Entry> entries) =>
        entries.Where(entry => entry.Reference.CurrentAsset is T).DistinctBy(entry => entry.Id).ToDictionary(entry => entry.Id, entry => (T)entry.Reference.CurrentAsset!);

    private sealed record Entry(string Id, AssetReference Reference, Func<Task> Load)
    {
        public static Entry Of<T>(AssetIdReference<T> reference) where T : class => new(reference.Id, reference.AssetReference, reference.AssetReference.Load);
    }
}
