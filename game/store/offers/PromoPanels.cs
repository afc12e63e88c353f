/*
 * Fits the common offer panel to four layouts. Showing an offer and holding its text parameters is
 * left to OfferPanel; the classes here choose which parameters get the original price and the
 * percentage, and what happens to pictures and header slots. The parameters are reached with null
 * checks, so a layout that lacks one simply shows nothing there.
 */
namespace Vessick.Presentation;

/// <summary>An offer on the whole screen.</summary>
public class PromoFullscreenPanel : OfferPanel
{
    [Stored] public Image characterLeftImage = null!;
    [Stored] public Image characterRightImage = null!;
    [Stored] public Image characterCenterImage = null!;
    [Stored] public bool showButtonBanner;
    [Stored] public SceneObject buttonBanner = null!;

    public override void Show(IOffer? offer, bool ignorePanelType)
    {
        // The stored flag decides on every showing, whatever state the banner was left in.
        buttonBanner.Active = showButtonBanner;
        base.Show(offer, ignorePanelType);
    }

    /// <summary>Two Garvans stand in for an offer without a picture.</summary>
    public void ShowCharacters()
    {
        if (_offer is null)
            return;
        characterCenterImage.Sprite = GetFeatureImage();
        characterCenterImage.Object.Active = characterCenterImage.Sprite is not null;
        // The side pictures are the exact opposite of the centre one, so the two arrangements
        // cannot appear together.
        characterLeftImage.Object.Active = characterRightImage.Object.Active = characterCenterImage.Sprite is null;
    }

    protected override void SetupDiscountText(string originalCost, string percentage)
    {
        discountParam?.SetParameter(discountParamKey, originalCost);
        percentOffParam?.SetParameter(percentageParamKey, percentage);
    }
}

/// <summary>An offer without a picture.</summary>
public class PromoPanel : OfferPanel
{
    protected override void SetupDiscountText(string originalCost, string percentage) => discountParam?.SetParameter(discountParamKey, originalCost);
}

/// <summary>An offer with its first rewards beside its picture.</summary>
public class PromoHeroHorizontalPanel : OfferPanel
{
    [Stored] public RewardItemDisplay[] headerRewardPreviewItems = [];

    /// <summary>
    /// This layout has the original price as the total value, and leaves the percentage out.
    /// </summary>
    protected override void SetupDiscountText(string originalCost, string percentage) => totalValueParam?.SetParameter(totalValueParamKey, originalCost);

    protected override void ConfigureAdditionalRewards(CurrencyAmount[] rewards)
    {
        base.ConfigureAdditionalRewards(rewards);
        foreach (var (place, slot) in headerRewardPreviewItems.Index())
        {
            // With three slots and two rewards, slots 0 and 1 are filled and slot 2 is hidden.
            // Rewards beyond the last slot do not appear in the header.
            slot.Object.Active = place < rewards.Length;
            if (slot.Object.Active)
                slot.Show(rewards[place].currencyId, _resolver);
        }
    }
}

/// <summary>An offer beneath its picture.</summary>
public class PromoHeroVerticalPanel : OfferPanel
{
    protected override void SetupDiscountText(string originalCost, string percentage)
    {
        totalValueParam?.SetParameter(totalValueParamKey, originalCost);
        percentOffParam?.SetParameter(percentageParamKey, percentage);
    }
}
