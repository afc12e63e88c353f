namespace Plovent.Framework;

/// <summary>What the player plays, the main game or one live event, with exactly one of its stages loaded.</summary>
public interface IContent : IEntity
{
    IContentData contentData { get; }
    IContentSavedData contentSavedData { get; }

    /// <summary>Missing only while the content is being loaded or left.</summary>
    IStage currentStage { get; }

    /// <summary>None on the last stage.</summary>
    string? nextStageId { get; }

    string currentStageId { get; }
    int currentStageIndex { get; }

    void BeginAscension();
    void EndAscension(double ascensionScore);
    void AdvanceStage(bool onlyAdvanceId);
}

public interface IContentData : IEntityData, ISavedDataProvider
{
    string[] stageIds { get; }
    CurrencyAmount[] initialCurrencyAmounts { get; }
}

public interface IContentDataAsset : IGuidReferenceableAsset<IContentData>;

public interface IContentSavedData : ISavedData, IInjectable
{
    bool hasStarted { get; set; }
    string currentStageId { get; set; }
    long lastSoftCurrencyAdOffer { get; set; }
    IReadOnlyList<OwedAdReward> owedAdRewards { get; }

    void MarkItemAsPurchased(string itemId);
    void OweAdReward(OwedAdReward reward);

    /// <summary>False when no such reward is owed.</summary>
    bool SettleAdReward(OwedAdReward reward);
}

/// <summary>A content with the features that come with it: trades, crates, the video-ad boost.</summary>
public interface IStandardContent : IContent
{
    IStandardContentData standardContentData { get; }
    IStandardContentSavedData standardContentSavedData { get; }
    ITimedBoost? videoAdBoost { get; }
    IExchangeRateMultiplier? softCurrencyMissingResourcesMultiplier { get; }
    IExchangeRateMultiplier? upgradeableCurrencyMissingResourcesMultiplier { get; }
    ITrade? activeTrade { get; }
    float tradeTimerProgression { get; }
}

public interface IStandardContentData : IContentData
{
    string[] collectorEntityIds { get; }
    string softCurrencyMissingResourcesMultiplierId { get; }
    string upgradeableCurrencyMissingResourcesMultiplierId { get; }
    string timerTrunkId { get; }
    string[] tradeDataIds { get; }

    /// <summary>Milliseconds between two trade offers.</summary>
    long tradeCooldownDuration { get; }

    string videoAdBoostId { get; }
}

public interface IStandardContentSavedData : IContentSavedData
{
    string activeTradeId { get; }
    CurrencyAmount tradeInputCurrencyAmount { get; }
    CurrencyAmount tradeOutputCurrencyAmount { get; }
    long lastActiveTradeDeactivationTime { get; }

    void Activate(ITrade trade);
    void Deactivate(long endTimestamp);
}

/// <summary>The services that one content carries besides its stages; every content gets its own.</summary>
public interface IStandardContentFeatures : IInjectable, ITimerListener
{
    ICollectorEntity[] collectorEntities { get; }
    ITimerTrunk[] timedRewards { get; }
    ITimedBoost? videoAdBoost { get; }
    IExchangeRateMultiplier? softCurrencyMissingResourcesMultiplier { get; }
    IExchangeRateMultiplier? upgradeableCurrencyMissingResourcesMultiplier { get; }
    ITrade[] trades { get; }
    ITrade? activeTrade { get; }
    float tradeTimerProgression { get; }

    void RefreshTrade();
    void Initialize();
    void Cleanup(IEntityLoaderService entityLoaderService);
}

/// <summary>The phase that brings a content to life.</summary>
public interface ILoadContentLoadPhase : ILoadPhase
{
    IContent? content { get; }
}
