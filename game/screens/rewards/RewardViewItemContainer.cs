namespace Vessick.Presentation;

/// <summary>The parts of the reward view: the crate, the prize that comes out of it, and all of them in the end.</summary>
public class RewardViewItemContainer : Component
{
    [Stored] public Image? crateLockedImage;

    /// <summary>The same crate in white, for the moment in which it bursts open.</summary>
    [Stored] public Image? crateFlashImage;
    [Stored] public Image? beamMaskImage;
    [Stored] public SceneObject? gachaCrateAnchor;
    [Stored] public Image[] coloredBackgroundImages = [];
    [Stored] public Image[] coloredForegroundImages = [];
    [Stored] public Particles[] coloredEffects = [];

    /// <summary>Take the colour of the prize that is being shown.</summary>
    [Stored] public Image[] prizeLights = [];
    [Stored] public Particles? prizeSparks;
    [Stored] public SceneObject? legendaryFlash;

    [Stored] public GachaAssetData plainCrate = new();

    /// <summary>Names the reward.</summary>
    [Stored] public Label? rewardIdText;

    /// <summary>Says which bonus the reward holds. The counter of the cards takes its place while they come.</summary>
    [Stored] public Label? bonusText;
    [Stored] public BaseButton? tapButton;
    [Stored] public BaseButton? tapItemButton;
    [Stored] public BaseButton? claimButton;
    [Stored] public CurrencyAmountView? currencyAmountView;
    [Stored] public CurrencyAmountMultipleView? currencyAmountMultipleView;

    private GachaAssetData? _look;
    private SceneObject? _gachaCratePrefab;

    public Label? RewardIdText => rewardIdText;
    public BaseButton? TapButton => tapButton;
    public BaseButton? TapItemButton => tapItemButton;
    public BaseButton? ClaimButton => claimButton;
    public CurrencyAmountView? CurrencyAmountView => currencyAmountView;
    public CurrencyAmountMultipleView? CurrencyAmountMultipleView => currencyAmountMultipleView;

    /// <summary>Puts up the crate. A reward that has none of its own comes in the plain one.</summary>
    public void ShowCrate(GachaAssetData? look)
    {
        RemoveCrate();
        look = _look = look ?? plainCrate;
        SetCratePicture(look.LockedImage);
        if (beamMaskImage is not null)
        {
            beamMaskImage.Sprite = look.BeamMaskImage ?? beamMaskImage.Sprite;
            beamMaskImage.FillAmount = look.StartBeamFillAmount;
        }
        if (look.GachaCratePrefab is { } crate)
        {
            _gachaCratePrefab = crate.Instantiate(gachaCrateAnchor);
            _gachaCratePrefab.SiblingIndex = 0;
        }
        Tint(coloredBackgroundImages, look.BackgroundColor);
        Tint(coloredForegroundImages, look.ForegroundColor);
        foreach (var effect in coloredEffects)
            effect.StartColor = look.ForegroundColor;
    }

    public void ShowBonus(float share)
    {
        if (bonusText is not null)
            bonusText.Text = share > 0 ? QvTranslation.Say("UIDynamic/RewardView/Bonus", MathF.Round(share * 100)) : "";
    }

    public void SetPrizeLight(Color light, bool isLegendary)
    {
        if (legendaryFlash is not null)
            legendaryFlash.Active = isLegendary;
        Tint(prizeLights, light);
        if (prizeSparks is not null)
            prizeSparks.StartColor = light;
    }

    public void SetState(RewardViewState state)
    {
        if (tapButton is not null)
            tapButton.Interactable = state == RewardViewState.Shown;
        Show(tapItemButton, state == RewardViewState.RewardSequence);
        Show(claimButton, state == RewardViewState.Claimable);
        Show(currencyAmountView, state == RewardViewState.RewardSequence);
        Show(bonusText, state is RewardViewState.Shown or RewardViewState.Claimable);
        if (state != RewardViewState.Claimable)
            Show(currencyAmountMultipleView, false);
        if (state == RewardViewState.Hidden)
            RemoveCrate();

        static void Show(Component? part, bool isShown)
        {
            if (part is not null)
                part.Object.Active = isShown;
        }
    }

    /// <summary>The crate's animation has come to where the lid flies up.</summary>
    public void OpenGachaLid_AnimationEvent()
    {
        if (_look?.OpenImage is { } open)
            SetCratePicture(open);
        _gachaCratePrefab?.FindBelow<FollowPathVFX>()?.FollowPath();
        foreach (var effect in coloredEffects)
            effect.Play();
    }

    /// <summary>The prize has turned its face to the player.</summary>
    public void ShowPrizeSparks_AnimationEvent() => prizeSparks?.Play();

    private void SetCratePicture(Sprite? picture)
    {
        foreach (var image in new[] { crateLockedImage, crateFlashImage })
            if (image is not null)
                image.Sprite = picture;
    }

    private void RemoveCrate()
    {
        _gachaCratePrefab?.Destroy();
        _gachaCratePrefab = null;
    }

    private static void Tint(Image[] images, Color color)
    {
        foreach (var image in images)
            image.Color = color.WithAlpha(image.Color.A);
    }
}
