/*
 * Runs a card by joining its settings with its saved state and announcing changes as actions.
 * Inject has to come first, since levels, prices and modifier values are read from what it
 * resolves, and Cleanup lets go of it again. Upgrade asks CanUpgrade and then dispatches an
 * UpgradeCurrencyStateAction, whose Apply takes the price and raises the level. As a modifier, the
 * card applies while it is obtained, and its level serves as the data index.
 */
namespace Plovent.Implementation;

/// <summary>A card: its amount counts copies, and while it is obtained its level feeds the formulas of what it modifies.</summary>
public class UpgradeableCurrency(string instanceId, string staticDataId) : Currency(instanceId, staticDataId), IUpgradeableCurrency
{
    protected const string GeneratorTag = "shrd_tag_generator";
    protected const string CharacterTag = "shrd_tag_associate";
    protected const string CollectorTag = "shrd_tag_collector";
    protected const string PrizeCharacterTag = "shrd_tag_prize_char";

    protected IUpgradeableCurrencyData _upgradeableCurrencyData = null!;
    protected IUpgradeableCurrencySavedData _upgradeableCurrencySavedData = null!;
    protected ICurrencyService _currencyService = null!;

    public IUpgradeableCurrencyData upgradeableCurrencyData => _upgradeableCurrencyData;
    public IUpgradeableCurrencySavedData upgradeableCurrencySavedData => _upgradeableCurrencySavedData;
    public IUpgradeableSavedData upgradeableSavedData => _upgradeableCurrencySavedData;
    public string upgradeableId => _upgradeableCurrencyData.id;
    public int level => _upgradeableCurrencySavedData.upgradeLevel;
    /// <summary>
    /// One entry per step, so five entries allow levels 0 to 5, and a card without entries is at
    /// its highest level from the start.
    /// </summary>
    public int maxLevel => _upgradeableCurrencyData.upgradeLevelDatas.Length;
    public bool isMaxLevel => level >= maxLevel;

    public string modifierId => _upgradeableCurrencyData.id;
    public bool canBeApplied => obtained;
    public int modifierDataIndex => level;
    public IModifierDataCollection modifierDataCollection => _upgradeableCurrencyData;

    /// <summary>
    /// Compares the whole tag id, while the three checks below also accept their tag as part of a
    /// longer id.
    /// </summary>
    public bool IsGenerator => Array.Exists(tagDatas, tag => tag?.id == GeneratorTag);
    public bool IsCharacter => HasTagLike(CharacterTag);
    public bool IsCollector => HasTagLike(CollectorTag);
    public bool IsPrizeCharacter => HasTagLike(PrizeCharacterTag);

    /// <summary>
    /// Settings are looked up by staticDataId but saved data by instanceId; swapping them would
    /// look for the level under the wrong key.
    /// </summary>
    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _upgradeableCurrencyData = resolver.Resolve<IUpgradeableCurrencyData>(staticDataId);
        _upgradeableCurrencySavedData = resolver.Resolve<IUpgradeableCurrencySavedData>(instanceId);
        _currencyService = resolver.Resolve<ICurrencyService>();
    }

    /// <summary>
    /// After this, reading level, maxLevel or the modifier data fails on null, so the card must not
    /// be used until it is injected again.
    /// </summary>
    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _upgradeableCurrencyData = null!;
        _upgradeableCurrencySavedData = null!;
        _currencyService = null!;
        base.Cleanup(entityLoaderService);
    }

    public IUpgradeLevelData? GetLevelUpgradeData(int level) => _upgradeableCurrencyData.GetUpgradeDataForLevel(level);

    /// <summary>The price of the next level; none at the highest.</summary>
    public IUpgradeRequirement[]? GetNextUpgradeRequirement() => isMaxLevel ? null : GetLevelUpgradeData(level)?.upgradeRequirements;

    /// <summary>How much of a currency the next level costs; -1 when it costs none, or at the highest level.</summary>
    public double GetUpgradeRequirement(string requirementId) =>
        Array.Find(GetNextUpgradeRequirement() ?? [], requirement => requirement.requirementId == requirementId)?.requiredAmount ?? -1;

    /// <summary>
    /// Every requirement has to be met: with a price of 100 of one currency and 5 of another,
    /// holding 100 and 4 gives false. IsLoaded is asked first, so the amount of a currency that is
    /// not loaded is not read. A step without requirements passes.
    /// </summary>
    public virtual bool CanUpgrade()
    {
        if (isMaxLevel || _currencyService.isTillClosed)
            return false;
        foreach (var requirement in GetNextUpgradeRequirement() ?? [])
            if (!_currencyService.IsLoaded(requirement.requirementId) || !requirement.CanUpgrade(_currencyService.GetCurrencyAmount(requirement.requirementId)))
                return false;
        return true;
    }

    /// <summary>
    /// Does nothing, and reports nothing, when the upgrade is not possible. An override must keep
    /// the check, because the action takes the price without one.
    /// </summary>
    public virtual void Upgrade()
    {
        if (!CanUpgrade())
            return;
        var action = _actionService.Get<UpgradeCurrencyStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
    }

    /// <summary>A card that is obtained starts to count, so everything it modifies has to hear of it.</summary>
    public override void SetObtained(bool isObtained)
    {
        // Setting the same state again ends here, so listeners hear of real changes alone.
        if (obtained == isObtained)
            return;
        // The base call comes before the action is filled, because active and canBeApplied both
        // read obtained and must show the new state to listeners.
        base.SetObtained(isObtained);
        var action = _actionService.Get<ModifierToggledAction>();
        action.modifier = this;
        action.active = obtained;
        _actionService.Dispatch(action, this);
    }

    /// <summary>
    /// Skips empty tag slots and compares with regard to case.
    /// </summary>
    private bool HasTagLike(string part) => Array.Exists(tagDatas, tag => tag != null && tag.id.Contains(part, StringComparison.Ordinal));
}
