using System.Collections;

namespace Marrowby.UI;

/// <summary>A view of something that modifiers act on.</summary>
public abstract class IdleGameModifiableEntityView<TModifiable> : IdleGameEntityView<TModifiable> where TModifiable : class, IEntity, IModifiable
{
    protected IModifierService? _modifierService;
    protected IModifier[]? _modifiers;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected override void CleanupEntities() { }
}

/// <summary>A view of a collector or generator.</summary>
public abstract class IdleGameBaseCollectorView<TBaseCollectorEntity> : IdleGameModifiableEntityView<TBaseCollectorEntity>
    where TBaseCollectorEntity : class, IBaseCollectorEntity, IModifiable
{
    protected string[] _buyRequirementIds = [];

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }
}

/// <summary>A view of a generator that follows its state, payout, speed and price.</summary>
public abstract class IdleGameGeneratorView<TEntity> : IdleGameBaseCollectorView<TEntity> where TEntity : class, IGeneratorEntity
{
    protected virtual void OnCurrencyAction(CurrencyAction action) { }

    protected virtual void OnUpgradeCurrency(UpgradeCurrencyStateAction action) { }

    protected virtual void UpdateCurrencyChanged(string currencyId) { }

    protected virtual void OnInitialized(BaseCollectorInitializedAction action) { }

    protected virtual void OnStateChanged(BaseCollectorStateChangedAction action) { }

    protected virtual void OnPayoutChanged(BaseCollectorPayoutChangedAction action) { }

    protected virtual void OnSpeedChanged(BaseCollectorSpeedChangedAction action) { }

    protected virtual void UpdateView() { }

    protected virtual void UpdatePayoutText() { }

    protected abstract void UpdateButtons();

    protected abstract void UpdateRequirements();

    protected abstract void UpdatePayouts(string payout);
}

/// <summary>A view of something that modifies others.</summary>
public abstract class IdleGameModifierEntityView<TModifier> : IdleGameEntityView<TModifier> where TModifier : class, IEntity, IModifier
{
    protected IDataResolver? _dataResolver;
    protected IModifierData[]? _modifierDatas;
    protected IModifierGroupData[]? _modifierGroupDatas;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected override void CleanupEntities() { }
}

/// <summary>A view of a currency's amount.</summary>
public abstract class IdleGameCurrencyView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, ICurrency
{
    [Stored] public Image? currencyImage;

    protected IStartup? _startup;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }

    protected override void CleanupView() { }

    protected override void CleanupEntities() { }

    protected abstract void UpdateCurrencyText();

    protected abstract void UpdateCurrencyImage();

    protected virtual void OnAsyncLoadComplete(AsyncLoadCompleteAction action) { }
}

/// <summary>A view of a goal in progress, with its claim button.</summary>
public abstract class IdleGameActiveGoalView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, IGoal
{
    [Stored] public BaseButton? claimButton;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }

    protected override void CleanupView() { }

    protected override void CleanupEntities() { }

    protected virtual void OnProgressGoal(ProgressGoalStateAction action) { }

    protected virtual void HandleClaimClick() { }

    protected virtual void ResetVisuals() { }

    protected virtual void UpdateVisuals() { }

    protected void UpdateGoalState() { }

    protected abstract void UpdateGoalText();

    protected abstract void UpdateProgressText();
}

public abstract class IdleGameActiveGoalGroup<TEntity, TEntityView> : IdleGameEntityGroup<TEntity, TEntityView>
    where TEntity : class, IGoal
    where TEntityView : IdleGameActiveGoalView<TEntity>;

/// <summary>The root view of a content; others follow its loading.</summary>
public abstract class IdleGameContentView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, IContent
{
    public abstract int NumContentViewTypes { get; }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected virtual void OnInitializationProgress(IAsyncLoadable loadable, float progress) { }

    protected virtual void OnInitializationComplete(IAsyncLoadable loadable) { }
}

/// <summary>A view of a crate and of the cards that it can give.</summary>
public abstract class IdleGameGachaView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, IReward
{
    [Stored] public BaseButton? claimButton;
    [Stored] public Localize? gachaLocalize;
    [Stored] public Localize? chanceLocalize;
    [Stored] public Image? gachaImage;
    [Stored] public Image? gachaGlowImage;
    [Stored] public Image? primaryRewardCurrencyIcon;
    [Stored] public List<ChanceUpgradeableCurrencyImageContainer> chanceUpgradeableCurrencyImageContainers = [];
    [Stored] public string[] preferredRarityDisplayOrder = [];
    [Stored] public string primaryRewardCurrencyTagId = "";

    protected readonly List<ICurrency> _potentialRewards = [];
    protected IRewardService? _rewardService;
    protected ICurrencyService? _currencyService;
    protected IDataResolver? _dataResolver;
    protected ITagService? _tagService;
    protected IContentAssetDatabaseProvider? _databaseProvider;

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }

    protected abstract void OnClaimClicked();

    protected abstract void SetupRewardDisplay();

    protected virtual void SetGachaImage() { }

    protected virtual void SetPrimaryRewardCurrencyImage() { }

    protected virtual void SetGachaLocalize() { }

    protected virtual ICurrency? GetPrimaryCurrency() => default;

    protected static double GetPotentialMaxCurrency(string currencyId, IGachaRewardData gachaRewardData, IRewardService rewardService) => 0;

    protected virtual void SetUpgradeableCurrencyRewardDisplay(IGachaReward gachaReward) { }

    protected virtual bool TryConfigureUpgradeableCurrencyDisplay(ChanceUpgradeableCurrencyImageContainer container, IUpgradeableCurrency currency) => false;

    protected virtual bool CanConfigureUpgradeableCurrencyDisplay(IUpgradeableCurrency currency) => false;

    protected virtual void GetUpgradeableCurrencyDisplayInfo(IUpgradeableCurrency currency, out Sprite? sprite, out Color color)
    {
        sprite = default;
        color = default;
    }

    protected virtual void ConfigureUpgradeableCurrencyDisplay(ChanceUpgradeableCurrencyImageContainer container, Sprite? sprite, Color color) { }
}

/// <summary>One card slot in a crate's strip of possible rewards.</summary>
public class ChanceUpgradeableCurrencyImageContainer
{
    [Stored] private SceneObject? _cardObject;
    [Stored] private Image? _rarityBackgroundImage;
    [Stored] private Image? _upgradeableCurrencyImage;

    public ChanceUpgradeableCurrencyImageContainer() { }

    public ChanceUpgradeableCurrencyImageContainer(SceneObject cardObject, Image rarityBackgroundImage, Image upgradeableCurrencyImage)
    {
        _cardObject = cardObject;
        _rarityBackgroundImage = rarityBackgroundImage;
        _upgradeableCurrencyImage = upgradeableCurrencyImage;
    }

    public SceneObject? CardObject => _cardObject;
    public Image? RarityBackgroundImage => _rarityBackgroundImage;
    public Image? UpgradeableCurrencyImage => _upgradeableCurrencyImage;
    public bool Assigned { get; set; }
}
