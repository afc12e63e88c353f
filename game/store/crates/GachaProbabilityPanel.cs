/*
 * Fills a panel with the odds of one crate. ConfigureAndShow passes the crate to the view, which
 * has GachaOdds compute the odds and matches them with the rows in potentialEarningsContainers. A
 * row is looked up by its first rarity id or, without rarities, by the first currency with its
 * tag, and is hidden if there are no odds for it. Odds that no row stands for are not shown.
 */
using System.Collections;
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Shows the chances of a crate.</summary>
public class GachaProbabilityPanel : IdleGameEntityPanel<IGachaReward, GachaProbabilityView>
{
    [Stored] public GachaProbabilityView gachaProbabilityView = null!;

    public void ConfigureAndShow(IGachaReward gachaReward)
    {
        // Filled before it is shown, so the rows of an earlier crate do not appear.
        gachaProbabilityView.ConfigureEntity(gachaReward);
        Show(PanelBackButtonAction.Close);
    }
}

/// <summary>One row for each currency and rarity that a crate can pay.</summary>
public class GachaProbabilityView : IdleGameEntityView<IGachaReward>
{
    [Stored] public List<PotentialEarningsView> potentialEarningsContainers = [];
    [Stored] public Image? gachaImage;

    public void ConfigureEntity(IGachaReward gachaReward)
    {
        _entity = gachaReward;
        SetupDisplay();
    }

    public void SetupDisplay()
    {
        // Folds the rarities of a row into its first id, so that GachaOdds merges them as one: a
        // row with rarities a and b gets both under a.
        var odds = new GachaOdds(_resolver!).Of(_entity!, id => potentialEarningsContainers.Find(row => row.rarityIds.Contains(id))?.rarityIds[0] ?? id);
        var isEvent = _resolver!.CurrentContent()?.IsEvent() == true;
        var tagService = _resolver!.Resolve<ITagService>();
        foreach (var row in potentialEarningsContainers)
        {
            var id = row.rarityIds.FirstOrDefault() ?? tagService.GetTaggedEntitiesWithTag<ICurrency>(row.currencyTagId).FirstOrDefault()?.instanceId ?? "";
            // An event hides rows meant for the main game only, even if the crate can pay them.
            row.Object.Active = odds.TryGetValue(id, out var chance) && !(isEvent && row.isMainGameOnly);
            if (row.Object.Active)
                row.SetupView(id, chance, _resolver);
        }
        if (gachaImage is not null && _resolver.Pictures()?.TryGetGachaData(_entity!.instanceId, out var look) == true)
            gachaImage.Sprite = look?.LockedImage;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress) => StoreViews.Done(onProgress);

    protected override IEnumerator InitializeView(Action<float>? onProgress) => StoreViews.Done(onProgress);

    protected override void CleanupView() => potentialEarningsContainers.ForEach(static row => row.Object.Active = false);

    protected override void CleanupEntities() { }
}

/// <summary>A row of the odds: about the currency with its tag, or about the cards of its rarities.</summary>
public class PotentialEarningsView : Component
{
    [Stored] public string currencyTagId = "";
    [Stored] public string[] rarityIds = [];
    [Stored] public bool isMainGameOnly;
    [Stored] public Image currencyIcon = null!;
    [Stored] public Label currencyNameText = null!;
    [Stored] public Label upToText = null!;
    [Stored] public Label percentageText = null!;

    public void SetupView(string id, Odds odds, IResolver resolver)
    {
        if (rarityIds.Length == 0)
            currencyIcon.ShowCurrency(resolver, id);
        currencyNameText.Text = resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(id);
        // The cast drops a fraction, so 12.9 becomes 12.
        upToText.Text = QvTranslation.Say("UIDynamic/GachaProbabilityPanel/UpTo", (long)odds.Max);
        // Halves are rounded away from zero: a chance of 0.03125 is 3.125 percent and shows as
        // 3.13, where the default rounding would give 3.12.
        percentageText.Text = QvTranslation.Say("UIDynamic/Common/Percent", Math.Round(odds.Chance * 100, 2, MidpointRounding.AwayFromZero));
    }
}
