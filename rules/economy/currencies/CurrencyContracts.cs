namespace Plovent.Framework;

/// <summary>Static data of something that can be paid out.</summary>
public interface IPayoutEntityData : IStaticData;

/// <summary>What a production cycle or a prize hands over: a currency pays itself, a reward its amounts.</summary>
public interface IPayoutEntity : IEntity
{
    IPayoutEntityData? payoutEntityData { get; }

    CurrencyAmount[] CalculatePayouts();
}

/// <summary>Something that enters play (available) and is received once (obtained).</summary>
public interface IUnlockable
{
    IUnlockableSavedData unlockableSavedData { get; }
    bool available { get; }
    bool obtained { get; }

    void SetAvailability(bool isAvailable);
    void SetObtained(bool isObtained);
}

public interface IUnlockableSavedData : ISavedData
{
    bool available { get; }
    bool obtained { get; }

    /// <summary>When it was last obtained, as a Windows file time.</summary>
    long dateObtained { get; }

    void SetAvailability(bool isAvailable);
    void SetObtained(bool isObtained);
}

/// <summary>Something whose worth can be compared with that of others.</summary>
public interface IExchangeable
{
    double GetExchangeValue();
}

public interface ICurrencyData : IPayoutEntityData, IEntityData, ISavedDataProvider
{
    string rarityId { get; }
    string[] tagIds { get; }
    double customExchangeValue { get; }
}

public interface ICurrencySavedData : IUnlockableSavedData
{
    double amount { get; }

    void SetAmount(double amount);
}

/// <summary>Everything the player can hold a quantity of.</summary>
public interface ICurrency : ITaggedEntity, IUnlockable, IExchangeable, IPayoutEntity
{
    ICurrencyData currencyData { get; }
    ICurrencySavedData currencySavedData { get; }
    IRarityData? rarityData { get; }

    double Get();
    void Add(double amount, string source, string subsource, string details, string transactionId, bool directionIn = true);
    void Remove(double amount, string source, string subsource, string details, string transactionId);
    void Set(double amount, string source, string subsource, string details, string transactionId);
    void Add(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext);
    void Remove(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext);
    void Set(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext);
}

/// <summary>A currency that skips production time.</summary>
public interface ITimeSkipCurrency : ICurrency
{
    ITimeSkipCurrencyData timeSkipCurrencyData { get; }
}

public interface ITimeSkipCurrencyData : ICurrencyData
{
    double secondsToSkip { get; }
}

public interface ITimeSkipCurrencySavedData : ICurrencySavedData;

/// <summary>Finds currencies by id or tag, answers amounts, and forwards grants and spends.</summary>
public interface ICurrencyService : IService
{
    ICurrency? GetCurrency(string id);
    T? GetCurrency<T>(string id) where T : class, IEntity;
    ICurrency[] GetAllCurrencies();
    ICurrency[] GetCurrenciesWithTag(string tagId);
    ICurrency[] GetCurrenciesWithAllTags(string[] tagIds);
    ICurrency[] GetCurrenciesWithAnyTag(string[] tagIds);
    T[] GetAllCurrencies<T>() where T : class, IEntity;

    /// <summary>A tower's own currencies exist only while the player is in it.</summary>
    bool IsLoaded(string id);

    double GetCurrencyAmount(string id);
    bool HasCurrencyAmount(string id, double amount);

    /// <summary>The tower that the player is in sells nothing more, because its live event is over.</summary>
    bool isTillClosed { get; }

    /// <summary>Whether something can be bought now. With a closed till nothing can, however much the player has.</summary>
    bool CanPay(string id, double amount);

    void AddCurrencyAmount(CurrencyAmount currencyAmount, string source, string subsource, string details, string transactionId);
    void AddCurrencyAmount(string id, double amount, string source, string subsource, string details, string transactionId);
    void RemoveCurrencyAmount(CurrencyAmount currencyAmount, string source, string subsource, string details, string transactionId);
    void RemoveCurrencyAmount(string id, double amount, string source, string subsource, string details, string transactionId);
    void SetCurrencyAmount(CurrencyAmount currencyAmount, string source, string subsource, string details, string transactionId);
}

/// <summary>Applies the modifiers of a stage to its ascension power.</summary>
public interface IEconomyService : IService
{
    double GetAscensionPower(IStage stage, bool applyModifiers, double ascensionPower, IModifier[]? excludedModifiers = null);
}
