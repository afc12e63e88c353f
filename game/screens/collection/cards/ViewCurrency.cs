namespace Vessick.Presentation;

/// <summary>Something whose mark says that there is something new to see, or something to improve.</summary>
public interface IUpgradeableBreadcrumb
{
    bool MeetsBreadcrumbRequirements();
    bool MeetsBreadcrumbUpgradeRequirements();
}

/// <summary>
/// A card's currency as its views see it: every answer is the currency's own, but a subclass may show it as more, or as less, than it is.
/// </summary>
public class ViewCurrency(IUpgradeableCurrency currency, IResolver resolver) : IUpgradeableCurrency, IUpgradeableBreadcrumb
{
    protected readonly IUpgradeableCurrency _currency = currency;
    protected readonly ICurrencyProgressService? _currencyProgressService = resolver.Resolve<ICurrencyProgressService>();

    public virtual bool obtained => _currency.obtained;

    public virtual bool CanUpgrade() => _currency.CanUpgrade();

    /// <summary>Whether there is a reason to open the card: it was never opened, or it can be improved.</summary>
    public virtual bool MeetsBreadcrumbRequirements() =>
        obtained && !isMaxLevel && (_currencyProgressService?.HasSeenCurrency(this) != true || MeetsBreadcrumbUpgradeRequirements());

    public virtual bool MeetsBreadcrumbUpgradeRequirements() => CanUpgrade();

    public IUpgradeableCurrencyData upgradeableCurrencyData => _currency.upgradeableCurrencyData;
    public IUpgradeableCurrencySavedData upgradeableCurrencySavedData => _currency.upgradeableCurrencySavedData;
    public bool IsCharacter => _currency.IsCharacter;
    public bool IsGenerator => _currency.IsGenerator;
    public bool IsCollector => _currency.IsCollector;
    public bool IsPrizeCharacter => _currency.IsPrizeCharacter;

    public ICurrencyData currencyData => _currency.currencyData;
    public ICurrencySavedData currencySavedData => _currency.currencySavedData;
    public IRarityData? rarityData => _currency.rarityData;

    public double Get() => _currency.Get();

    public void Add(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext) => _currency.Add(amount, payoutAnalyticsContext);

    public void Add(double amount, string source, string subsource, string details, string transactionId, bool directionIn = true) =>
        _currency.Add(amount, source, subsource, details, transactionId, directionIn);

    public void Remove(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext) => _currency.Remove(amount, payoutAnalyticsContext);

    public void Remove(double amount, string source, string subsource, string details, string transactionId) =>
        _currency.Remove(amount, source, subsource, details, transactionId);

    public void Set(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext) => _currency.Set(amount, payoutAnalyticsContext);

    public void Set(double amount, string source, string subsource, string details, string transactionId) =>
        _currency.Set(amount, source, subsource, details, transactionId);

    public double GetExchangeValue() => _currency.GetExchangeValue();

    public IUnlockableSavedData unlockableSavedData => _currency.unlockableSavedData;
    public bool available => _currency.available;

    public void SetAvailability(bool isAvailable) => _currency.SetAvailability(isAvailable);

    public void SetObtained(bool isObtained) => _currency.SetObtained(isObtained);

    public ITagData[] tagDatas => _currency.tagDatas;
    public string staticDataId => _currency.staticDataId;
    public string instanceId => _currency.instanceId;

    public void Inject(IResolver resolver) => _currency.Inject(resolver);

    public void Initialize() => _currency.Initialize();

    public void Cleanup(IEntityLoaderService entityLoaderService) => _currency.Cleanup(entityLoaderService);

    public IPayoutEntityData? payoutEntityData => _currency.payoutEntityData;

    public CurrencyAmount[] CalculatePayouts() => _currency.CalculatePayouts();

    public IUpgradeableSavedData upgradeableSavedData => _currency.upgradeableSavedData;
    public string upgradeableId => _currency.upgradeableId;
    public int level => _currency.level;
    public int maxLevel => _currency.maxLevel;
    public bool isMaxLevel => _currency.isMaxLevel;

    public IUpgradeLevelData? GetLevelUpgradeData(int level) => _currency.GetLevelUpgradeData(level);

    public void Upgrade() => _currency.Upgrade();

    public string modifierId => _currency.modifierId;
    public bool canBeApplied => _currency.canBeApplied;
    public int modifierDataIndex => _currency.modifierDataIndex;
    public IModifierDataCollection modifierDataCollection => _currency.modifierDataCollection;
}

/// <summary>A character's or weapon's currency: enough copies are reason enough to look at it, whatever else the upgrade costs, if that can be had in this tower.</summary>
public class CharacterViewCurrency(IUpgradeableCurrency currency, IResolver resolver) : ViewCurrency(currency, resolver)
{
    protected readonly ICurrencyService? _currencyService = resolver.Resolve<ICurrencyService>();

    public override bool MeetsBreadcrumbUpgradeRequirements()
    {
        if (_currencyService is null || upgradeableCurrencyData?.GetUpgradeDataForLevel(level)?.upgradeRequirements is not [{ } first, ..] price)
            return false;
        foreach (var requirement in price)
            if (!_currencyService.IsLoaded(requirement.requirementId))
                return false;
        return UpgradeProgress.IsFull(UpgradeProgress.Of(_currencyService.GetCurrencyAmount(first.requirementId), first.requiredAmount));
    }
}

/// <summary>A room's card: the player has it with the room, and keeps it when the room is lost with its episode.</summary>
public class GeneratorViewCurrency(IUpgradeableCurrency currency, IResolver resolver) : ViewCurrency(currency, resolver)
{
    protected readonly IGeneratorEntity? _generatorEntity = resolver.Resolve<IEntityResolver>()?.GetGeneratorOfCard(currency.instanceId);

    public override bool obtained => base.obtained
        || _currencyProgressService?.HasSeenCurrency(this) == true
        || _generatorEntity?.generatorStateType is not (null or "Null" or "WaitToBuy");
}

/// <summary>How much there is of what an upgrade needs.</summary>
public static class UpgradeProgress
{
    /// <summary>0 to 1; undefined when nothing is needed and there is nothing.</summary>
    public static float Of(double held, double required) => Math.Clamp((float)held / (float)required, 0, 1);

    /// <summary>Whether the card's next level needs this currency. Every card in sight asks whenever the tower earns.</summary>
    public static bool Needs(this IUpgradeableCurrency card, ICurrency currency)
    {
        foreach (var requirement in card.GetLevelUpgradeData(card.level)?.upgradeRequirements ?? [])
            if (requirement.requirementId == currency.instanceId)
                return true;
        return false;
    }

    public static bool IsFull(float progress) => MathF.Abs(1 - progress) < 1e-6f;
}
