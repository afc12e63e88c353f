using System.Collections;

namespace Vessick.Presentation;

/// <summary>One bundle of a currency, and its price in the hard currency.</summary>
[Record]
public class PurchaseableCurrencyData
{
    [Stored] private int currencyBundleAmount;
    [Stored] private int hardCurrencyPrice;

    public int CurrencyBundleAmount => currencyBundleAmount;
    public int HardCurrencyPrice => hardCurrencyPrice;
}

[Record]
public class SoftCurrencyStoreData : DataAsset
{
    [Stored] private PurchaseableCurrencyData[] mainGamePurchaseableCurrencyBundleDatas = [];
    [Stored] private PurchaseableCurrencyData[] eventPurchaseableCurrencyBundleDatas = [];

    public PurchaseableCurrencyData[] MainGamePurchaseableCurrencyBundleDatas => mainGamePurchaseableCurrencyBundleDatas;
    public PurchaseableCurrencyData[] EventPurchaseableCurrencyBundleDatas => eventPurchaseableCurrencyBundleDatas;
}

/// <summary>Sells bundles of one currency for the hard currency.</summary>
public class PurchaseableCurrencyGroup : IdleGameEntityGroup<ICurrency, PurchaseableCurrencyView>
{
    [Stored] public string PurchaseableCurrencyTagId = "";
    [Stored] public string hardCurrencyId = "";
    [Stored] public SoftCurrencyStoreData softCurrencyStoreData = null!;
    [Stored] public CanvasGroup canvasGroup = null!;

    public override IEnumerator CreateEntityViews(ICurrency[] entities, Action<float>? onProgress)
    {
        var rows = _resolver!.CurrentContent()?.IsEvent() == true
            ? softCurrencyStoreData.EventPurchaseableCurrencyBundleDatas
            : softCurrencyStoreData.MainGamePurchaseableCurrencyBundleDatas;
        yield return base.CreateEntityViews([.. entities.SelectMany(currency => rows.Select(_ => currency))], StoreViews.FirstHalf(onProgress));
        for (var i = 0; i < _entityViews.Length; i++)
            _entityViews[i].ConfigureView(rows[i].CurrencyBundleAmount, i, hardCurrencyId, rows[i].HardCurrencyPrice);
    }

    public void SetCanvasGroupInteractableState(bool interactable)
    {
        canvasGroup.Interactable = interactable;
        canvasGroup.Dim(interactable);
    }
}
