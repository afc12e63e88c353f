namespace Plovent.Implementation;

/// <summary>
/// The main game: adds trades, crates and boosts, and the holding stage in which a player waits once every released
/// stage is completed.
/// </summary>
public class StandardContent : Content, IStandardContent
{
    public const string StageXXId = "mg_stageXX";
    public const string mgContentId = "mg_content";

    /// <summary>Preference: the index of the first stage that the player has not completed.</summary>
    public const string levelCompleteKey = "LEVEL_COMPLETE";

    /// <summary>Preference: the id of the stage that was last unloaded.</summary>
    public const string LastStageCompletedKey = "LAST_STAGE_COMPLETED";

    public StandardContent(string instanceId, string staticDataId) : base(instanceId, staticDataId) { }

    public IStandardContentData standardContentData { get; private set; } = null!;
    public IStandardContentSavedData standardContentSavedData { get; private set; } = null!;
    public IStandardContentFeatures standardContentFeatures { get; private set; } = null!;

    public IExchangeRateMultiplier? softCurrencyMissingResourcesMultiplier =>
        standardContentFeatures.softCurrencyMissingResourcesMultiplier;

    public IExchangeRateMultiplier? upgradeableCurrencyMissingResourcesMultiplier =>
        standardContentFeatures.upgradeableCurrencyMissingResourcesMultiplier;

    public ICollectorEntity[] collectorEntities => standardContentFeatures.collectorEntities;
    public ITrade[] trades => standardContentFeatures.trades;
    public ITrade? activeTrade => standardContentFeatures.activeTrade;
    public long tradeCooldownDuration => standardContentData.tradeCooldownDuration;
    public float tradeTimerProgression => standardContentFeatures.tradeTimerProgression;
    public ITimerTrunk[] timedRewards => standardContentFeatures.timedRewards;
    public ITimedBoost? videoAdBoost => standardContentFeatures.videoAdBoost;

    public void RefreshTrade() => standardContentFeatures.RefreshTrade();

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        standardContentData = resolver.Resolve<IStandardContentData>(staticDataId);
        standardContentSavedData = resolver.Resolve<IStandardContentSavedData>(instanceId);
        standardContentFeatures = resolver.Resolve<IStandardContentFeatures>();
    }

    public override void Initialize()
    {
        base.Initialize();
        standardContentFeatures.Initialize();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        standardContentFeatures.Cleanup(entityLoaderService);
        standardContentFeatures = null!;
        standardContentData = null!;
        standardContentSavedData = null!;
        base.Cleanup(entityLoaderService);
    }

    /// <summary>The ascension stays open until its battle is fought; the holding stage has none.</summary>
    public override void BeginAscension()
    {
        AnnounceAscension();
        if (currentStageId == StageXXId)
            EndAscension(0);
    }

    public override void EndAscension(double ascensionScore)
    {
        if (currentStageId == StageXXId)
        {
            base.EndAscension(ascensionScore);
            return;
        }

        // Listeners of the ascension compare the preference with the stage's number and raise it; it must end there in any case.
        var completedIndex = currentStageIndex;
        SaveLevelComplete(completedIndex);
        base.EndAscension(ascensionScore);
        SaveLevelComplete(completedIndex + 1);
    }

    /// <summary>Whether stages were added after the last one that the player completed.</summary>
    public bool IsNewStagesAvailable() => contentData.id == mgContentId
        && QvPlayerPrefs.HasKey(levelCompleteKey)
        && QvPlayerPrefs.GetInt(levelCompleteKey) + 1 < contentData.stageIds.Length;

    /// <summary>The first stage that the player has not completed; none when no stages were added.</summary>
    public string? GetNextStageIDLastCompleted() =>
        IsNewStagesAvailable() ? contentData.stageIds[QvPlayerPrefs.GetInt(levelCompleteKey)] : null;

    protected override string firstOpenStageId =>
        contentData.stageIds[Math.Clamp(QvPlayerPrefs.GetInt(levelCompleteKey), 0, contentData.stageIds.Length - 1)];

    protected override void AdvanceStageWithoutReload()
    {
        if (currentStageId != StageXXId || !IsNewStagesAvailable())
        {
            base.AdvanceStageWithoutReload();
            return;
        }

        var advance = _actionService.Get<AdvanceStageXXOnAscension>();
        advance.Initialize(this);
        _actionService.Dispatch(advance, this);
    }

    protected override void EndStage()
    {
        if (currentStage is not null)
            StoreLastCompletedStageId(currentStage.instanceId);
        base.EndStage();
    }

    private static void StoreLastCompletedStageId(string stageId)
    {
        if (stageId == StageXXId)
            return;
        QvPlayerPrefs.SetString(LastStageCompletedKey, stageId);
        QvPlayerPrefs.Save();
    }

    private static void SaveLevelComplete(int stageIndex)
    {
        QvPlayerPrefs.SetInt(levelCompleteKey, stageIndex);
        QvPlayerPrefs.Save();
    }
}
