using System.Numerics;
using Plovent.Tools.Common;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>An amount of anything that the player can get, on the card that belongs to it.</summary>
public class CurrencyAmountView : IdleGameSubView<CurrencyAmount>
{
    [Stored] public Label? currencyAmountText;

    /// <summary>What each kind of thing is shown on.</summary>
    [Stored] public Template? currencyCard;
    [Stored] public Template? characterCard;
    [Stored] public Template? weaponCard;
    [Stored] public Template? timeSkipCurrencyCard;
    [Stored] public string timeSkipTagId = "shrd_tag_currency_timeskip";

    private SceneObject? _dynamicContentInstance;
    private UpgradableCurrencyView? _upgradableCurrencyInstance;
    private ICurrency? _currency;
    private IResolver? _resolver;
    private bool _isFirst;

    /// <summary>What the amount is of; none when the content does not know it.</summary>
    public ICurrency? Currency => _currency;

    protected SceneObject? Card => _dynamicContentInstance;

    public override void Initialize(CurrencyAmount data, IResolver resolver) => Initialize(data, resolver, isFirst: false);

    /// <summary>The player's first card of its kind says so.</summary>
    public void Initialize(CurrencyAmount data, IResolver resolver, bool isFirst)
    {
        _isFirst = isFirst;
        _resolver = resolver;
        base.Initialize(data, resolver);
        SpawnDynamicContent();
    }

    public override void Cleanup()
    {
        base.Cleanup();
        RemoveCard();
        _currency = null;
        _resolver = null;
    }

    protected override void ResolveDependencies(IResolver resolver)
    {
        var entities = resolver.Resolve<IEntityResolver>();
        _currency = entities.CanResolve<ICurrency>(_data.currencyId) ? entities.Resolve<ICurrency>(_data.currencyId) : null;
    }

    protected override void SetVisualState()
    {
        if (currencyAmountText is not null)
            currencyAmountText.Text = "x " + NumberFormatter.FormatDouble(_data.currencyAmount);
    }

    /// <summary>A card that is put up in the dark waits for the light: cards load when they can be seen.</summary>
    protected override void Enabled()
    {
        if (_upgradableCurrencyInstance is { } card)
            Initialize(card);
    }

    private void SpawnDynamicContent()
    {
        RemoveCard();
        if (_currency is null)
            return;
        var pictures = _resolver!.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase;
        var names = _resolver.Resolve<IThemeLocalizationService>();
        if (_resolver.Resolve<ITagService>().ContainsTag(_currency.tagDatas, timeSkipTagId))
        {
            Spawn<TimeSkipCurrencyCardView>(timeSkipCurrencyCard)?.Configure(pictures.GetCurrencyLook(_data.currencyId), _currency, names);
        }
        else if (_currency is IUpgradeableCurrency)
        {
            _upgradableCurrencyInstance = Spawn<UpgradableCurrencyView>(_currency is WeaponUpgradeableCurrency ? weaponCard : characterCard);
            if (_upgradableCurrencyInstance is { } card && Object.ActiveInHierarchy)
                Initialize(card);
        }
        else if (Spawn<CurrencyCardView>(currencyCard) is { } plain)
        {
            plain.Configure(pictures.GetCurrencyLook(_data.currencyId));
            plain.SetName(names.GetNameFromEntityId(_currency.instanceId));
            plain.SetUse(_data.currencyId);
        }
    }

    private T? Spawn<T>(Template? template) where T : class
    {
        if (template is null)
            return null;
        _dynamicContentInstance = template.Instantiate(Object);
        _dynamicContentInstance.SiblingIndex = 0;
        _dynamicContentInstance.GetOrAdd<Box>().Fill();
        return _dynamicContentInstance.Get<T>();
    }

    private void Initialize(UpgradableCurrencyView card)
    {
        _upgradableCurrencyInstance = null;
        if (card is CharacterUpgradeableCurrencyView prize)
            prize.IsFirst = _isFirst;
        card.Object.InjectRecursive(_resolver!);
        card.Initialize(_data.currencyId, null, null);
        card.UpdateSourceVisuals();
    }

    private void RemoveCard()
    {
        _upgradableCurrencyInstance = null;
        _dynamicContentInstance?.Destroy();
        _dynamicContentInstance = null;
    }
}

/// <summary>Several amounts beside each other.</summary>
public class CurrencyAmountMultipleView : Component
{
    [Stored] public SceneObject? layoutTransform;
    [Stored] public Template? currencyAmountView;

    /// <summary>How many fit side by side in a grid.</summary>
    [Stored] public int fullSizeColumns = 3;

    private readonly List<CurrencyAmountView> _views = [];

    /// <summary>In the order of the amounts.</summary>
    public IReadOnlyList<CurrencyAmountView> Views => _views;

    public void Display(CurrencyAmount[] amounts, IResolver resolver, string[] firstCards)
    {
        Object.Active = true;
        if (layoutTransform?.Get<GridLayout>() is { } grid)
            Arrange(grid, amounts.Length);
        foreach (var amount in amounts)
        {
            var view = currencyAmountView!.Instantiate<CurrencyAmountView>(layoutTransform)!;
            view.Initialize(amount, resolver, isFirst: firstCards.Contains(amount.currencyId));
            _views.Add(view);
        }
    }

    public void Cleanup()
    {
        Object.Active = false;
        foreach (var view in _views)
            view.Object.Destroy();
        _views.Clear();
    }

    /// <summary>As square as can be: few grow, many shrink so that all are seen.</summary>
    private void Arrange(GridLayout grid, int count)
    {
        grid.Columns = Math.Max(1, (int)Math.Ceiling(Math.Sqrt(count)));
        grid.Object.LocalScale = new Vector2(Math.Min(1.5f, (float)fullSizeColumns / grid.Columns));
    }
}

/// <summary>The energy for daily battles that something gives.</summary>
public class PvPEnergyAmountView : Component
{
    [Stored] public Label? currencyAmountText;

    public void Initialize(CurrencyAmount amount)
    {
        if (currencyAmountText is not null)
            currencyAmountText.Text = "x " + NumberFormatter.FormatDouble(amount.currencyAmount);
    }
}
