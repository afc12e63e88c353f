namespace Plovent.Implementation;

/// <summary>Loads the currencies whose data arrives, finds them, and forwards what is granted and spent.</summary>
public class CurrencyService : EntityKeepingService<ICurrency, ICurrencyData>, ICurrencyService
{
    private IResolver _resolver = null!;
    private ITagService _tagService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver;
        _tagService = resolver.Resolve<ITagService>();
    }

    public ICurrency? GetCurrency(string id) => GetCurrency<ICurrency>(id);

    public T? GetCurrency<T>(string id) where T : class, IEntity => _entityResolver.Resolve<T>(id);

    public ICurrency[] GetAllCurrencies() => GetAllCurrencies<ICurrency>();

    public T[] GetAllCurrencies<T>() where T : class, IEntity => _entityResolver.ResolveAll<T>();

    public ICurrency[] GetCurrenciesWithTag(string tagId) => _tagService.GetTaggedEntitiesWithTag<ICurrency>(tagId);

    public ICurrency[] GetCurrenciesWithAllTags(string[] tagIds) => _tagService.GetTaggedEntitiesWithAllTags<ICurrency>(tagIds);

    public ICurrency[] GetCurrenciesWithAnyTag(string[] tagIds) => _tagService.GetTaggedEntitiesWithAnyTags<ICurrency>(tagIds);

    public ICurrency[] GetAllCurrenciesWithAvailability(bool availability) =>
        _entityResolver.ResolveAll<ICurrency>(currency => currency.available == availability);

    public bool IsLoaded(string id) => _entityResolver.CanResolve<ICurrency>(id);

    public double GetCurrencyAmount(string id) => GetCurrency(id)?.Get() ?? 0;

    public bool HasCurrencyAmount(string id, double amount)
    {
        if (amount < 0)
        {
            PloventLog.LogException(new ArgumentException(
                $"Negative value of {amount} passed to CurrencyService.HasCurrencyAmount. Amount must be a positive value."));
            return false;
        }
        return amount <= GetCurrencyAmount(id);
    }

    public bool isTillClosed => _resolver.CurrentContent()?.IsOver() == true;

    public bool CanPay(string id, double amount) => HasCurrencyAmount(id, amount) && !isTillClosed;

    public void AddCurrencyAmount(CurrencyAmount currencyAmount, string source, string subsource, string details, string transactionId) =>
        AddCurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount, source, subsource, details, transactionId);

    public void AddCurrencyAmount(string id, double amount, string source, string subsource, string details, string transactionId) =>
        GetCurrency(id)?.Add(amount, source, subsource, details, transactionId);

    public void RemoveCurrencyAmount(CurrencyAmount currencyAmount, string source, string subsource, string details, string transactionId) =>
        RemoveCurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount, source, subsource, details, transactionId);

    public void RemoveCurrencyAmount(string id, double amount, string source, string subsource, string details, string transactionId) =>
        GetCurrency(id)?.Remove(amount, source, subsource, details, transactionId);

    public void SetCurrencyAmount(CurrencyAmount currencyAmount, string source, string subsource, string details, string transactionId) =>
        SetCurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount, source, subsource, details, transactionId);

    public void SetCurrencyAmount(string id, double amount, string source, string subsource, string details, string transactionId) =>
        GetCurrency(id)?.Set(amount, source, subsource, details, transactionId);

    public void AddCurrencyAmount(CurrencyAmount currencyAmount, IPayoutAnalyticsContext? context) =>
        AddCurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount, context);

    public void AddCurrencyAmount(string id, double amount, IPayoutAnalyticsContext? context) => GetCurrency(id)?.Add(amount, context);

    public void RemoveCurrencyAmount(CurrencyAmount currencyAmount, IPayoutAnalyticsContext? context) =>
        RemoveCurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount, context);

    public void RemoveCurrencyAmount(string id, double amount, IPayoutAnalyticsContext? context) => GetCurrency(id)?.Remove(amount, context);

    public void SetCurrencyAmount(CurrencyAmount currencyAmount, IPayoutAnalyticsContext? context) =>
        SetCurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount, context);

    public void SetCurrencyAmount(string id, double amount, IPayoutAnalyticsContext? context) => GetCurrency(id)?.Set(amount, context);
}
