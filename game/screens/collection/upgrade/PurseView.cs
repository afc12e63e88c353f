namespace Vessick.Presentation;

/// <summary>What the player has to pay with, in sight above the darkened screen while a dialog asks for it.</summary>
public class PurseView : Component, IInjectable
{
    /// <summary>In the order of the tags.</summary>
    [Stored] public AmountCounter[] counters = [];
    [Stored] public string[] currencyTags = ["shrd_tag_currency_game", "shrd_tag_currency_soft", "shrd_tag_currency_hard"];

    /// <summary>Otherwise it waits to be told which card is paid for.</summary>
    [Stored] public bool fillsItself;

    private readonly List<ICurrency?> _currencies = [];
    private ITagService? _tagService;
    private IActionService? _actionService;
    private IContentAssetDatabaseProvider? _databaseProvider;

    public virtual void Inject(IResolver resolver)
    {
        _tagService = resolver.Resolve<ITagService>();
        _actionService = resolver.Resolve<IActionService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
    }

    /// <summary>Weapons cost what battles pay; it takes the place of the money that no card costs.</summary>
    public void ShowFor(IUpgradeableCurrency card) => Show(card.IsBattleWeapon() ? "shrd_tag_currency_battle" : currencyTags[0]);

    /// <summary>Lets the player see of what there is too little.</summary>
    public void PointOut(string currencyId) => CounterOf(currencyId)?.Pop();

    protected override void Enabled()
    {
        _actionService?.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
        if (fillsItself)
            Show(currencyTags[0]);
    }

    protected override void Disabled() => _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);

    private void Show(string firstTag)
    {
        _currencies.Clear();
        for (var i = 0; i < counters.Length; i++)
        {
            var tag = i == 0 ? firstTag : currencyTags[i];
            var currency = _tagService?.GetTaggedEntitiesWithTag<ICurrency>(tag).FirstOrDefault();
            _currencies.Add(currency);
            counters[i].Object.Active = currency is not null;
            if (currency is null)
                continue;
            counters[i].Show(currency.Get(), atOnce: true);
            Sprite? icon = null;
            if (_databaseProvider?.CurrentContentAssetDatabase?.TryGetLargeCurrencyIcon(currency.instanceId, out icon) == true)
                counters[i].icon!.Sprite = icon;
        }
    }

    private void OnCurrencyChanged(CurrencyChangedAction action) => CounterOf(action.currency.instanceId)?.Show(action.currency.Get());

    private AmountCounter? CounterOf(string currencyId)
    {
        for (var i = 0; i < _currencies.Count; i++)
            if (_currencies[i]?.instanceId == currencyId)
                return counters[i];
        return null;
    }
}
