namespace Vessick.Presentation;

/// <summary>Explains one card that can be won, in a frame of its rarity.</summary>
public class RewardDetailPanel : Panel, IInjectable
{
    /// <summary>Also for cards of any rarity that has no frame of its own.</summary>
    [Stored] public RewardDetailContainer rareModal = null!;
    [Stored] public RewardDetailContainer epicModal = null!;
    [Stored] public RewardDetailContainer legendaryModal = null!;

    // Weapons may have rarities of their own.
    [Stored] public string epicIdIdle = "shrd_rarity_epic";
    [Stored] public string legendaryIdIdle = "shrd_rarity_legendary";
    [Stored] public string epicIdBattle = "shrd_rarity_epic";
    [Stored] public string legendaryIdBattle = "shrd_rarity_legendary";

    private IResolver? _resolver;
    private RewardDetailContainer? _activeModal;
    private IUpgradeableCurrency? _nextCard;

    public virtual void Inject(IResolver resolver) => _resolver = resolver;

    /// <summary>The card is put up when the panel has its turn: it may still be closing.</summary>
    public void ShowAndConfigure(IUpgradeableCurrency? currency)
    {
        _nextCard = currency;
        if (currency is not null)
            Show(PanelBackButtonAction.Close);
    }

    protected override void OnShow()
    {
        base.OnShow();
        ConfigureNextCard();
    }

    protected override void OnResume()
    {
        base.OnResume();
        ConfigureNextCard();
    }

    protected override void OnHide()
    {
        HideModal();
        base.OnHide();
    }

    protected override void Deinitialise()
    {
        _resolver = null;
        base.Deinitialise();
    }

    private void ConfigureNextCard()
    {
        if (_nextCard is { } card)
            Configure(card);
        _nextCard = null;
    }

    private void Configure(IUpgradeableCurrency card)
    {
        // A card of a content that was cleared in the meantime has lost its data.
        if (card.currencyData is null)
        {
            if (!_resolver!.CanResolve<IUpgradeableCurrency>(card.staticDataId))
            {
                Hide();
                return;
            }
            card = _resolver.Resolve<IUpgradeableCurrency>(card.staticDataId);
        }
        var (epicId, legendaryId) = card.IsBattleWeapon() ? (epicIdBattle, legendaryIdBattle) : (epicIdIdle, legendaryIdIdle);
        var rarityId = card.currencyData.rarityId;
        HideModal();
        _activeModal = rarityId == epicId ? epicModal : rarityId == legendaryId ? legendaryModal : rareModal;
        _activeModal.Object.Active = true;
        _activeModal.Configure(card, _resolver!);
        closeButton = _activeModal.PrimaryButton;
        if (closeButton is not null)
            closeButton.onClickActions += HandleCloseButton;
    }

    private void HideModal()
    {
        if (closeButton is not null)
            closeButton.onClickActions -= HandleCloseButton;
        if (_activeModal is not null)
            _activeModal.Object.Active = false;
        (_activeModal, closeButton) = (null, null);
    }
}
