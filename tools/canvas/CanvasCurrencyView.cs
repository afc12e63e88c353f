/*
 * Keeps one label in step with a currency: it is written when the view is initialized and again
 * whenever a CurrencyChangedAction arrives for this entity.
 */
namespace Plovent.Tools;

/// <summary>Shows how much of a currency the player owns.</summary>
public class CanvasCurrencyView : CanvasRowView<ICurrency>
{
    [Stored] public Label _currencyText = null!;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        ListenTo<CurrencyChangedAction>(entity, OnCurrencyChanged);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        UpdateText();
        return Done(onProgress);
    }

    protected override void CleanupView() => _currencyText.Text = "";

    /// <summary>
    /// Reads the saved amount afresh, so the handler needs nothing from the action it gets.
    /// </summary>
    protected virtual void UpdateText() => _currencyText.Text = $"{entity.currencyData.id}: {Amounts.Owned(entity.currencySavedData.amount)}";

    protected virtual void OnCurrencyChanged(CurrencyChangedAction action) => UpdateText();
}
