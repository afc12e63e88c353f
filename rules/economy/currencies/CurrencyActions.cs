namespace Plovent.Implementation;

/// <summary>Something about a currency changed. Its listeners hear every action of this family.</summary>
public abstract class CurrencyAction : EntityAction
{
    protected CurrencyAction() => _typesToDispatchAs = [GetType(), typeof(CurrencyAction)];

    public ICurrency currency
    {
        get => (ICurrency)entity;
        set => entity = value;
    }
}

/// <summary>An amount was added, removed or set, even if it is the same as before.</summary>
public class CurrencyChangedAction : CurrencyAction
{
    public double oldValue { get; set; }
    public double newValue { get; set; }
    public double difference { get; set; }
    public string source { get; set; } = "";
    public string subsource { get; set; } = "";
    public string details { get; set; } = "";
    public string transactionId { get; set; } = "";

    /// <summary>The player received it, as against spent it.</summary>
    public bool directionIn { get; set; }

    public IPayoutAnalyticsContext? payoutAnalyticsContext { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        oldValue = newValue = difference = 0;
        source = subsource = details = transactionId = "";
        directionIn = false;
        payoutAnalyticsContext = null;
    }
}

public class CurrencyObtainedAction : CurrencyAction
{
    /// <summary>The flag after the change.</summary>
    public bool obtained { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        obtained = false;
    }
}

public class CurrencyAvailableAction : CurrencyAction
{
    /// <summary>The flag after the change.</summary>
    public bool available { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        available = false;
    }
}

/// <summary>Brings the currencies of the stages reached so far into play.</summary>
public class SetAvailableCurrenciesStateAction : BaseAction, IStateAction
{
    private ICurrencyService _currencyService = null!;

    public string[] currencyIds { get; private set; } = [];
    public bool isAvailable { get; private set; }

    public void Inject(IResolver resolver) => _currencyService = resolver.Resolve<ICurrencyService>();

    public void Initialize(string[] currencyIds, bool isAvailable)
    {
        this.currencyIds = currencyIds;
        this.isAvailable = isAvailable;
    }

    public void Apply()
    {
        foreach (var currencyId in currencyIds)
            _currencyService.GetCurrency(currencyId)?.SetAvailability(isAvailable);
    }

    public override void ResetAction()
    {
        currencyIds = [];
        isAvailable = false;
    }
}

/// <summary>Brings one thing into play, or takes it out.</summary>
public class ToggleAvailableStateAction : BaseAction, IStateAction
{
    public IUnlockable unlockable { get; private set; } = null!;
    public bool isAvailable { get; private set; }

    public void Inject(IResolver resolver)
    {
    }

    public void Initialize(IUnlockable unlockable, bool isAvailable)
    {
        this.unlockable = unlockable;
        this.isAvailable = isAvailable;
    }

    public void Apply() => unlockable.SetAvailability(isAvailable);

    public override void ResetAction()
    {
        unlockable = null!;
        isAvailable = false;
    }
}
