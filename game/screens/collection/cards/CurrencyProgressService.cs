namespace Vessick.Simulation;

/// <summary>The cards that the player has opened.</summary>
[Record]
public class CurrencyProgressSaveData : BaseSavedData
{
    /// <summary>Older versions of the game kept one preference for each card.</summary>
    public const string SEEN_CURRENCY_PREFS_KEY = "UpgradeCurrency_Seen_";

    [Stored] private HashSet<string> _currenciesSeen = [];

    public CurrencyProgressSaveData() { }

    public CurrencyProgressSaveData(string savedId) : base(savedId) { }

    public bool HasSeenCurrency(string currencyId)
    {
        if (_currenciesSeen.Contains(currencyId))
            return true;
        if (Preferences.GetInt(SEEN_CURRENCY_PREFS_KEY + currencyId) != 1)
            return false;
        SetCurrencySeen(currencyId);
        return true;
    }

    public void SetCurrencySeen(string currencyId)
    {
        _currenciesSeen.Add(currencyId);
        Save();
    }

    public override bool Deserialize(out ISavedData savedData)
    {
        var isStored = base.Deserialize(out savedData);
        _currenciesSeen ??= [];
        return isStored;
    }
}

/// <summary>Remembers which cards the player has looked at: those that are new say so until then.</summary>
public class CurrencyProgressService : ICurrencyProgressService, ICustomSaveDataService
{
    public const string CurrencyProgressServiceSaveDataId = "CurrencyProgressService_CurrenciesSeen";

    private CurrencyProgressSaveData? _saveData;

    public virtual bool HasSeenCurrency(ICurrency? currency) => currency is not null && _saveData?.HasSeenCurrency(currency.instanceId) == true;

    /// <summary>Only what the player owns can have been looked at.</summary>
    public virtual void TrySetCurrencySeen(ICurrency? currency)
    {
        if (currency is { obtained: true })
            _saveData?.SetCurrencySeen(currency.instanceId);
    }

    public virtual void LoadCustomSavedData(IResolver resolver)
    {
        _saveData = new CurrencyProgressSaveData(CurrencyProgressServiceSaveDataId);
        _saveData.Inject(resolver);
    }

    public virtual void Initialize(Action<IService>? callback = null) { }

    public virtual void Cleanup() => _saveData = null;

    public virtual void Inject(IResolver resolver) => resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().RegisterService(this);
}
