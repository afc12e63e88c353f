/*
 * Builds a dialog for one crate from what Configure is given and runs the caller's action when the
 * player agrees. Inject must come before Configure, which gets names and pictures through the
 * resolver, fills title, images and price, and spreads the possible rewards over two sets of
 * slots. The claim button then runs the stored action and closes the panel, while the probability
 * button only reports a click. The entity is kept so that GetGachaReward can hand it out.
 */
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>Shows what a crate may hold and asks whether to open it.</summary>
public class GachaConfirmationPanel : Panel, IInjectable
{
    [Stored] public Localize title = null!;
    [Stored] public Image gachaImage = null!;
    [Stored] public Image gachaGlow = null!;
    [Stored] public Rays backdrop = null!;

    /// <summary>Both are counted by the reward's place among all rewards.</summary>
    [Stored] public CardFrame[] upgradableCurrencyCards = [];
    [Stored] public CurrencyCardView[] currencyCardViews = [];

    [Stored] public StyledButton claimButton = null!;
    [Stored] public BaseButton probabilityButton = null!;
    [Stored] public ButtonIdentifier? probabilityButtonIdentifier;

    private IResolver _resolver = null!;
    private Action? _claimAction;
    private IEntity? _gachaEntity;

    public void Inject(IResolver resolver) => _resolver = resolver;

    /// <summary>A crate without a price is free.</summary>
    public void Configure(IEntity gachaEntity, IReadOnlyList<ICurrency> potentialRewards, Action? claimAction, CurrencyAmount price = default)
    {
        (_gachaEntity, _claimAction) = (gachaEntity, claimAction);
        // GetGachaReward throws for an entity that is not an IGachaReward, so the button that
        // leads to the odds is hidden for those.
        probabilityButton.Object.Active = gachaEntity is IGachaReward;
        var names = _resolver.Resolve<IThemeLocalizationService>();
        if (!QvTranslation.SetTermOnLocalizeComponent(title, names.DynamicName, gachaEntity.instanceId))
            Log.Error($"Term: '{gachaEntity.instanceId}' failed to localize.");
        var pictures = _resolver.Pictures()!;
        // A crate without picture data still gets a panel: no images, a white glow and the dusk
        // backdrop.
        pictures.TryGetGachaData(gachaEntity.instanceId, out var look);
        (gachaImage.Sprite, gachaGlow.Sprite, gachaGlow.Color) = (look?.LockedImage, look?.GlowImage, look?.BackgroundColor ?? Color.White);
        backdrop.Show(look?.Hue() ?? Palette.Dusk);
        ShowPrice(pictures, price);
        // Both loops count by the same index: for a card, a coin and a card, frames 0 and 2 and
        // currency view 1 are shown. Slots past the end of the rewards get null and are hidden.
        for (var i = 0; i < upgradableCurrencyCards.Length; i++)
            ShowCard(upgradableCurrencyCards[i], potentialRewards.ElementAtOrDefault(i) as IUpgradeableCurrency, pictures, names);
        for (var i = 0; i < currencyCardViews.Length; i++)
        {
            currencyCardViews[i].Object.Active = potentialRewards.ElementAtOrDefault(i) is not (null or IUpgradeableCurrency);
            if (!currencyCardViews[i].Object.Active)
                continue;
            currencyCardViews[i].Configure(pictures.GetCurrencyLook(potentialRewards[i].instanceId));
            currencyCardViews[i].SetName(names.GetNameFromEntityId(potentialRewards[i].instanceId));
        }
    }

    public IGachaReward GetGachaReward() =>
        _gachaEntity as IGachaReward ?? throw new TypeAccessException($"{nameof(_gachaEntity)} is not type {typeof(IGachaReward).FullName}");

    protected override void Initialise()
    {
        base.Initialise();
        claimButton.onClickActions += OnClaimClicked;
        probabilityButton.onClickActions += OnProbabilityClicked;
    }

    protected override void Deinitialise()
    {
        claimButton.onClickActions -= OnClaimClicked;
        probabilityButton.onClickActions -= OnProbabilityClicked;
        _claimAction = null;
        base.Deinitialise();
    }

    private static void ShowCard(CardFrame frame, IUpgradeableCurrency? card, IContentAssetDatabase pictures, IThemeLocalizationService names)
    {
        frame.Object.Active = card is not null;
        if (card is null)
            return;
        // The weapon picture is looked up only if there is no character portrait.
        if (!pictures.TryGetCharacterPortrait(card.instanceId, out var picture))
            pictures.TryGetWeaponFull(card.instanceId, out picture);
        (frame.portrait.Sprite, frame.Rarity, frame.title.Text) = (picture, card.currencyData.rarityId, names.GetNameFromEntityId(card.instanceId));
    }

    private void ShowPrice(IContentAssetDatabase pictures, CurrencyAmount price)
    {
        // An amount of 0, as in the default price, skips the icon lookup and shows the text for
        // free.
        claimButton.costs = price.currencyAmount > 0;
        if (claimButton.costs && pictures.TryGetMediumOutlineCurrencyIcon(price.currencyId, out var icon))
            claimButton.SetPrice(icon, NumberFormatter.FormatDouble(price.currencyAmount));
        else
            claimButton.SetPrice(null, QvTranslation.Get("UIStatic/StorePanel/Free"));
    }

    private void OnClaimClicked()
    {
        // Cleared before it is called, so a second press before the panel is gone closes it
        // without claiming twice.
        var claim = _claimAction;
        _claimAction = null;
        claim?.Invoke();
        Close();
    }

    private void OnProbabilityClicked() => _resolver.Resolve<IActionService>().ReportClick(probabilityButtonIdentifier);
}
