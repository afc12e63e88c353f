namespace StorySequence.Experimental;

/// <summary>Prepares the cutscenes of the stage being loaded and the introductions not seen yet: their data, their sets and actors, their conditions.</summary>
public class LoadStorySequenceDataAddressablesLoadPhase(
    IResolver resolver,
    Func<string, Dictionary<string, IStaticData[]>> stageDataRetrieveFunc,
    Func<IStaticData[]> characterIntroductionDataRetrieveFunc,
    StorySequenceAssetDatabaseData storySequenceAssetDatabase,
    AddressablesStorySequencePlayer? storySequencePlayer) : ConstructedLoadPhase
{
    private readonly IPlotPointDataProvider _plotPointDataProvider = resolver.Resolve<IPlotPointDataProvider>();
    private readonly IPlotPointService _plotPointService = resolver.Resolve<IPlotPointService>();
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();
    private readonly StoryAssets _assets = new(storySequenceAssetDatabase.SequenceContentAssetDatabase);
    private float _progress;

    public float GetProgress() => _assets.Count == 0 ? 1 : _progress;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        onProgress?.Invoke(this, 0);
        var themeId = resolver.Resolve<IContentAssetDatabaseProvider>().CurrentThemeAssetDatabase?.ThemeId ?? "";
        foreach (var data in stageDataRetrieveFunc(LoadStorySequenceDataLoadPhase.CurrentStageId(resolver)).GetValueOrDefault(themeId, []))
            Add(data);
        AddIntroductions();
        if (_assets.Count > 0)
            _assets.ReleaseUnneeded();
        await _assets.Load(progress =>
        {
            _progress = progress;
            onProgress?.Invoke(this, progress);
            Log.Detail($"Remaining Story Sequence assets to load is {MathF.Round((1 - progress) * _assets.Count)} out of a total {_assets.Count}");
            Log.Detail(FormattableString.Invariant($"Progress is now {progress}"));
        });

        Log.Detail("Load Story Sequence assets load phase finished");
        _plotPointService.LoadPlotPoints();
        if (storySequencePlayer is not null)
            _assets.HandTo(storySequencePlayer);
        onComplete?.Invoke(this);
        _actionService.Dispatch<StorySequencesLoadedAction>();
    });

    private void AddIntroductions()
    {
        List<string> seen = [];
        foreach (var data in characterIntroductionDataRetrieveFunc())
        {
            if (data is IStorySequenceScript && seen.Contains(data.id))
                continue;
            Add(data);
            if (data is not IPlotPointSequenceCollectionData collection)
                continue;
            (_plotPointService as StorySequenceService)?.BindCharacterIntroductionCollection(collection.id);
            if (resolver.CanResolve<IPlotPointSequenceCollectionSavedData>(collection.id))
                seen.AddRange(resolver.Resolve<IPlotPointSequenceCollectionSavedData>(collection.id).completedSequenceIds);
            else
                Log.Warning("Cannot resolve saved data of Sequence Collection: " + collection.id);
        }
    }

    private void Add(IStaticData data)
    {
        if (data is IPlotPointData story)
            _plotPointDataProvider.AddData(story);
        if (data is IStorySequenceScript script)
            _assets.Need(script);
    }
}

/// <summary>The same for a game whose scripts bring their sets and actors with them.</summary>
public class LoadStorySequenceDataLoadPhase : FrameworkLoadPhase
{
    private IResolver _resolver = null!;
    private Func<string, IStaticData[]>? _dataRetrieveFunc;

    public override void Inject(IResolver resolver) => _resolver = resolver;

    public void Initialize(Func<string, IStaticData[]> dataRetrieveFunc) => _dataRetrieveFunc = dataRetrieveFunc;

    public override void Cleanup() => _dataRetrieveFunc = null;

    internal static string CurrentStageId(IResolver resolver)
    {
        var stageId = resolver.CurrentContent()?.contentSavedData.currentStageId ?? "";
        if (stageId.Length == 0)
            Log.Error("currentStageId is IsNullOrEmpty.");
        return stageId;
    }

    protected override void Load()
    {
        if (_dataRetrieveFunc?.Invoke(CurrentStageId(_resolver)) is not { Length: > 0 } records)
            return;
        foreach (var data in records.OfType<IPlotPointData>())
            _resolver.Resolve<IPlotPointDataProvider>().AddData(data);
        _resolver.Resolve<IPlotPointService>().LoadPlotPoints();
        _resolver.Resolve<IActionService>().Dispatch<StorySequencesLoadedAction>();
    }
}
