namespace Vessick.Presentation;

/// <summary>The picture of one crate.</summary>
public class BattleHubGacha : Component, IInjectable
{
    [Stored] public string gachaId = "";
    [Stored] public Image gachaImage = null!;

    private IContentAssetDatabaseProvider? _databaseProvider;

    public void Inject(IResolver resolver) => _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();

    protected override void Enabled() => gachaImage.Sprite = _databaseProvider?.ClosedCrateOf(gachaId) ?? gachaImage.Sprite;
}

/// <summary>The picture of one weapon, on the colour of its rarity.</summary>
public class BattleHubWeaponCard : Component, IInjectable
{
    [Stored] public string weaponId = "";
    [Stored] public Image background = null!;
    [Stored] public Image weapon = null!;

    private ICurrencyService? _currencyService;
    private IContentAssetDatabaseProvider? _dbProvider;

    public void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _dbProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
    }

    protected override void Enabled()
    {
        if (_dbProvider is null)
            return;
        weapon.Sprite = _dbProvider.CurrentContentAssetDatabase?.TryGetWeaponFull(weaponId, out var picture) == true ? picture : null;
        if (_currencyService?.GetCurrency(weaponId) is IUpgradeableCurrency card && _dbProvider.ColourOfRarity(card.currencyData.rarityId) is { } colour)
            background.Color = colour;
    }
}
