using System.Collections;

namespace Vessick.Presentation;

/// <summary>What the entries and dialogs of the stores all do in the same way.</summary>
internal static class StoreViews
{
    private const float lockedAlpha = 0.5f;
    private const float unlockedAlpha = 1;

    /// <summary>A step of loading that has nothing to do.</summary>
    public static IEnumerator Done(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    public static Action<float> FirstHalf(Action<float>? onProgress) => progress => onProgress?.Invoke(progress * 0.5f);

    public static bool Holds(this ICurrencyService currencyService, CurrencyAmount amount) =>
        !string.IsNullOrEmpty(amount.currencyId) && currencyService.CanPay(amount.currencyId, amount.currencyAmount);

    /// <summary>The part of a price that the player does not own.</summary>
    public static CurrencyAmount GetLack(this ICurrencyService currencyService, CurrencyAmount price) =>
        new(price.currencyId, price.currencyAmount - currencyService.GetCurrencyAmount(price.currencyId));

    public static IContentAssetDatabase? Pictures(this IResolver resolver) => resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase;

    /// <summary>A currency without a picture leaves the image as it is.</summary>
    public static void ShowCurrency(this Image? image, IResolver resolver, string currencyId)
    {
        if (image is not null && resolver.Pictures() is { } pictures && pictures.TryGetMediumOutlineCurrencyIcon(currencyId, out var icon))
            image.Sprite = icon;
    }

    public static void ShowAffordable(this BaseButton button, CurrencyBasedButtonStateUIData looks, bool isAffordable)
    {
        button.SetNewSprites(
            isAffordable ? looks.AffordableButtonSprite : looks.UnaffordableButtonSprite,
            isAffordable ? looks.AffordablePressedButtonSprite : looks.UnaffordablePressedButtonSprite);
        (button as StyledButton)?.price?.Color = isAffordable ? Color.White : Palette.Unaffordable;
    }

    /// <summary>The text of a button that shows now a number, now a word: each has its own typeface.</summary>
    public static void SetAsPrice(this Label text, bool isPrice) => text.Style = (isPrice ? TextLook.Price : TextLook.Button).At(text.Style.Size);

    public static void Dim(this CanvasGroup group, bool isUsable) => group.Alpha = isUsable ? unlockedAlpha : lockedAlpha;

    public static void AskToConfirm(this IActionService actionService, IAPPurchaseRewardDetails purchase, bool isConfirmedAlready, object sender)
    {
        var action = actionService.Get<CurrencyPurchasePreConfirmationAction>();
        action.Initialize(purchase.RewardAmount, purchase.CostAmount, purchase.BundleIndex, purchase.Type, isConfirmedAlready);
        actionService.Dispatch(action, sender);
    }

    /// <summary>Nothing is missing where only the till is closed.</summary>
    public static void TellShortfall(this IActionService actionService, CurrencyAmount needed, int bundleIndex, PurchaseType type, object sender)
    {
        if (needed.currencyAmount <= 0)
            return;
        var action = actionService.Get<NotEnoughCurrencyAction>();
        action.Initialize(needed, bundleIndex, type);
        actionService.Dispatch(action, sender);
    }

    /// <summary>Gives the reward, takes the cost and tells the game.</summary>
    public static void CompleteInGamePurchase(this IResolver resolver, IAPPurchaseRewardDetails purchase, string subsource, string details)
    {
        var (reward, cost, bundleIndex, type) = purchase;
        var currencyService = resolver.Resolve<ICurrencyService>();
        currencyService.AddCurrencyAmount(reward, "", subsource, details, "");
        currencyService.RemoveCurrencyAmount(cost, "", subsource, details, "");
        var actionService = resolver.Resolve<IActionService>();
        var action = actionService.Get<CurrencyPurchasedAction>();
        action.Initialize(reward, cost, bundleIndex, type, cost.currencyId, isRedeem: false, showPurchaseSuccessPanel: true);
        actionService.Dispatch(action);
    }
}
