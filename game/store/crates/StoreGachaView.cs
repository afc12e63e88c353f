/*
 * Forms the shared base of the store's crate entries: a subclass supplies the crate and refreshes
 * its own controls, and this class works out what to show. InitializeView colours the backdrop,
 * gives the claim button its id and then calls UpdateUI. SetupRewardDisplay fills
 * _potentialRewards from the crate's reward data, and AskToOpen later hands that same list to the
 * confirmation, so the display must be set up before the player can ask. CleanupEntities empties
 * the list again.
 */
using System.Collections;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>An entry that shows a crate with the most it pays and a few of its cards, and asks before it is opened.</summary>
public abstract class StoreGachaView<TEntity> : IdleGameGachaView<TEntity> where TEntity : class, IReward
{
    [Stored] public CurrencyRewardDisplay primaryCurrencyRewardDisplay = null!;
    [Stored] public ButtonIdentifier? claimButtonIdentifier;

    /// <summary>Takes the crate's colour.</summary>
    [Stored] public Rays? backdrop;

    protected abstract IGachaReward Crate { get; }

    protected abstract void UpdateUI();

    protected override IEnumerator InitializeEntities(Action<float>? onProgress) => StoreViews.Done(onProgress);

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        // The base gets only the first half of the progress range, and the last line of the method
        // reports 1.
        yield return base.InitializeView(StoreViews.FirstHalf(onProgress));
        if (_resolver!.Pictures()?.TryGetGachaData(_entity!.instanceId, out var look) == true && look is not null)
            backdrop?.Show(look.Hue());
        claimButtonIdentifier?.UpdateId(Crate.OpenGachaButtonId());
        UpdateUI();
        onProgress?.Invoke(1);
    }

    /// <summary>Since the store was last open, the player may have got other cards.</summary>
    protected override void Enabled()
    {
        // The object can be enabled before an entity and the services are set, and then there is
        // nothing to work out yet.
        if (Entity is not null && _rewardService is not null)
            SetupRewardDisplay();
    }

    protected override void CleanupView() { }

    protected override void CleanupEntities()
    {
        claimButtonIdentifier?.Cleanup();
        _potentialRewards.Clear();
    }

    /// <summary>A crate that does not pay the currency that its entry names shows the one that it does pay.</summary>
    protected override ICurrency? GetPrimaryCurrency() => base.GetPrimaryCurrency() is { } named && MostOf(named) > 0
        ? named
        : Array.Find(_currencyService!.GetAllCurrencies(), currency => currency is not IUpgradeableCurrency && MostOf(currency) > 0);

    protected override void SetupRewardDisplay()
    {
        // This runs again on every enable, so without the clear the primary currency would be
        // listed repeatedly.
        _potentialRewards.Clear();
        if (GetPrimaryCurrency() is { } primary)
        {
            // The cast drops any fraction, so a most of 12.9 is shown as 12.
            primaryCurrencyRewardDisplay.SetMinMax(0, (int)MostOf(primary));
            _potentialRewards.Add(primary);
        }
        SetUpgradeableCurrencyRewardDisplay(Crate);
    }

    protected override bool CanConfigureUpgradeableCurrencyDisplay(IUpgradeableCurrency currency) =>
        base.CanConfigureUpgradeableCurrencyDisplay(currency) || currency is WeaponUpgradeableCurrency;

    protected override void GetUpgradeableCurrencyDisplayInfo(IUpgradeableCurrency currency, out Sprite? sprite, out Color color)
    {
        base.GetUpgradeableCurrencyDisplayInfo(currency, out sprite, out color);
        // The base call has already set sprite and colour; for a weapon only the sprite is looked
        // up anew, and the base's colour stays.
        if (currency is WeaponUpgradeableCurrency)
            _resolver!.Pictures()?.TryGetWeaponCard(currency.instanceId, out sprite);
    }

    protected void AskToOpen(Action claim, CurrencyAmount price = default)
    {
        var action = _actionService!.Get<GachaPreConfirmationAction>();
        action.Initialize(_entity, _potentialRewards, claim, price);
        _actionService.Dispatch(action);
    }

    private double MostOf(ICurrency currency) => GetPotentialMaxCurrency(currency.instanceId, Crate.gachaRewardData, _rewardService!);
}

internal static class CrateLooks
{
    /// <summary>
    /// The third colour lies 40% of the way from background to ink: a channel of 1.0 against an ink
    /// of 0.0 would give 0.6.
    /// </summary>
    public static Hue Hue(this GachaAssetData look) => new(look.BackgroundColor, look.ForegroundColor, Color.Lerp(look.BackgroundColor, Palette.Ink, 0.4f));
}
