namespace StorySequence.Experimental;

/// <summary>Loads the story databases that the player may see by now.</summary>
public interface IStorySequenceAssetDatabase
{
    void Initialize(Action<float>? onProgress, Action? onComplete);
    void SetData(StorySequenceAssetDatabaseData data);
    IReadOnlyList<IStorySequenceDatabase> GetSequenceDatabases();
    IStorySequenceDatabase? GetCharacterIntroSequenceDatabase();
    void Unload();
}

/// <summary>Chooses once, at the start: before the download only the first episodes are there.</summary>
public class StorySequenceAssetDatabase : IStorySequenceAssetDatabase
{
    private readonly List<IStorySequenceDatabase> storySequenceDatabases = [];
    private IStorySequenceDatabase? characterIntroStorySequenceDatabase;
    private StorySequenceAssetDatabaseData _data = new();

    public void SetData(StorySequenceAssetDatabaseData data) =>
        _data = data ?? throw new ArgumentNullException(nameof(data), $"Expected {nameof(StorySequenceAssetDatabaseData)} not null.");

    public async void Initialize(Action<float>? onProgress, Action? onComplete)
    {
        var hasDownloaded = AddressableExtensions.GetStageIndex() >= AddressableExtensions.EndOfFtueStageIndex;
        var references = _data.AssetIdReferences.Take(hasDownloaded ? int.MaxValue : AddressableExtensions.EndOfFtueStageIndex)
            .Append(hasDownloaded ? _data.AssetIdCharacterIntroReferencePostFTUE : _data.AssetIdCharacterIntroReferenceBaseGame);
        await Task.WhenAll([.. references.Where(reference => reference.AssetReference.HasId).Select(Load)]);
        onComplete?.Invoke();
    }

    public IReadOnlyList<IStorySequenceDatabase> GetSequenceDatabases() => storySequenceDatabases;

    public IStorySequenceDatabase? GetCharacterIntroSequenceDatabase() => characterIntroStorySequenceDatabase;

    public void Unload()
    {
        foreach (var reference in _data.AssetIdReferences.Append(_data.AssetIdCharacterIntroReferenceBaseGame).Append(_data.AssetIdCharacterIntroReferencePostFTUE))
            reference.AssetReference.Release();
        new StoryAssets(_data.SequenceContentAssetDatabase).ReleaseUnneeded();
        characterIntroStorySequenceDatabase = null;
        storySequenceDatabases.Clear();
    }

    private async Task Load(AssetIdReference<StorySequenceDatabase> reference)
    {
        if (await reference.AssetReference.Load() is not { } database)
            Log.Error("Story Sequence Database asset failed to load: " + reference.Id);
        else if (database.associatedStageId.Length == 0)
            characterIntroStorySequenceDatabase = database;
        else
            storySequenceDatabases.Add(database);
    }
}
