using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>One side of a trade, with what the player has of it. A card shows that by itself: its level, and its copies towards the next.</summary>
public class TradeOfferView : IdleGameSubView<CurrencyAmount>
{
    [Stored] public Localize title = null!;
    [Stored] public CurrencyAmountView currencyAmountView = null!;
    [Stored] public SceneObject currencyProgressContainer = null!;
    [Stored] public Image currencyIcon = null!;
    [Stored] public Label currencyAmountLabel = null!;

    private bool _isIncomingCurrency;
    private ICurrency? _currency;
    private IContentAssetDatabase? _pictures;

    /// <summary>Incoming is what comes to the trader.</summary>
    public void Initialize(CurrencyAmount currencyAmount, IResolver resolver, bool incoming)
    {
        _isIncomingCurrency = incoming;
        Initialize(currencyAmount, resolver);
        currencyAmountView.Initialize(currencyAmount, resolver);
    }

    public override void Cleanup()
    {
        base.Cleanup();
        currencyAmountView.Cleanup();
        (_currency, _pictures) = (null, null);
    }

    protected override void ResolveDependencies(IResolver resolver) =>
        (_currency, _pictures) = (resolver.Resolve<IEntityResolver>().Resolve<ICurrency>(_data.currencyId), resolver.Pictures());

    protected override void SetVisualState()
    {
        title.Term = _isIncomingCurrency ? "UIStatic/TradePanel/Cost" : "UIStatic/TradePanel/Receive";
        currencyProgressContainer.Active = _currency is not (null or IUpgradeableCurrency);
        if (!currencyProgressContainer.Active)
            return;
        if (_pictures!.TryGetMediumCurrencyIcon(_currency!.staticDataId, out var icon))
            currencyIcon.Sprite = icon;
        else
            Log.Warning("Unable to find Currency image for " + _currency.staticDataId);
        currencyAmountLabel.Text = NumberFormatter.FormatDouble(_currency.Get(), true);
    }
}
