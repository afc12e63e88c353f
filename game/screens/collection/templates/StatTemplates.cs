/*
 * Builds the rows and plates that tell what a card does, and hands references to their parts to
 * the components that fill them later. The public methods differ mainly in the row they use: a
 * stat row has room for the value now and the next one, a fact row for one value. Both kinds of
 * list go through AddContainer, which makes a column, puts the container component on it and
 * builds one row as its prototype. WithPower, AddLevelRow and OfNow then adapt the finished
 * container, so they have to run after it. Texts and pictures set here are starting content that a
 * row's Configure may replace.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the lists of what cards do: rows with a value now and after the next upgrade, and plates for abilities.</summary>
public static class StatTemplates
{
    private const float RowHeight = 88;

    /// <summary>What a Garvan does for the tower.</summary>
    public static UpgradableCurrencyStatContainer AddStats(this SceneObject parent, float width) =>
        parent.AddContainer<UpgradableCurrencyStatContainer>(width);

    /// <summary>What a weapon does for its Garvan.</summary>
    public static WeaponUpgradableCurrencyStatContainer AddWeaponStats(this SceneObject parent, float width) =>
        parent.AddContainer<WeaponUpgradableCurrencyStatContainer>(width).WithPower(width);

    /// <summary>The same with the level on top, for those who are about to upgrade.</summary>
    public static ConfirmationStatContainer AddUpgradeStats(this SceneObject parent, float width)
    {
        // The container comes first because the level row is built in the same column and then
        // moved ahead of what is already there.
        var stats = parent.AddContainer<ConfirmationStatContainer>(width);
        stats.levelRowItem = stats.Object.AddLevelRow(width);
        return stats;
    }

    public static WeaponConfirmationStatContainer AddWeaponUpgradeStats(this SceneObject parent, float width)
    {
        // WithPower hangs its templates on a hidden shelf inside the column, so the level row
        // added next is still the first thing to be seen.
        var stats = parent.AddContainer<WeaponConfirmationStatContainer>(width).WithPower(width);
        stats.levelRowItem = stats.Object.AddLevelRow(width);
        return stats;
    }

    /// <summary>A dark row: a picture, what it is about, the value now, an arrow and the value to come.</summary>
    public static T AddStatRow<T>(this SceneObject parent, float width, string? picture = null, string? term = null) where T : ModifierRowItem, new()
    {
        // Positions count from both ends, so a wider row gives all its extra room to the label. At
        // width 590 the label runs from 82 to 284, the value now from 284 to 390, the arrow from
        // 396 to 442 and the next value from 444 to 578. A width below 388 would make the label's
        // width negative.
        var place = parent.AddSurface(Surface.Inset).Sized(width, RowHeight).Object;
        place.Name = "Stat";
        var row = place.Add<T>();
        row.modifierIconImage = place.AddPicture(picture).Place(21, 15, 58, 58);
        row.modifierIconImage.KeepAspect = true;
        var look = TextLook.Strong.At(28).In(Palette.QuietOnNight);
        row.effectLabel = place.AddText(look, term, TextAlign.Left).Place(82, 4, width - 388, 80);
        row.previousModifierLabel = place.AddText(TextLook.Strong.At(36)).Place(width - 306, 14, 106, 60);
        row.upgradeIcon = place.AddPicture("arrow-right").Place(width - 194, 21, 46, 46);
        row.nextModifierLabel = place.AddText(TextLook.Strong.At(38).In(Palette.Green.Light)).Place(width - 146, 14, 134, 60);
        // The badge takes the same rectangle as the next value. ModifierRowItem.Configure shows
        // one and hides the other, so the badge starts switched off to keep them from lying on top
        // of each other before that.
        row.maxLevelBadge = place.AddText(TextLook.Strong.At(28).In(Palette.Lamp.Light), "UIDynamic/UpgradeInfoView/Max").Place(width - 146, 14, 134, 60).Object;
        row.maxLevelBadge.Active = false;
        return row;
    }

    /// <summary>What a Garvan does for the tower now, without a word about later.</summary>
    public static UpgradableCurrencyStatContainer AddFacts(this SceneObject parent, float width) =>
        parent.AddContainer<UpgradableCurrencyStatContainer>(static (list, width) => list.AddFactRow<ModifierRowItem>(width), width).OfNow();

    public static WeaponUpgradableCurrencyStatContainer AddWeaponFacts(this SceneObject parent, float width)
    {
        // Of the two power templates this sets the one for the value now. It needs no hiding as in
        // WithPower, because a fact row has no arrow and no next value.
        var stats = parent.AddContainer<WeaponUpgradableCurrencyStatContainer>(static (list, width) => list.AddFactRow<ModifierRowItem>(width), width).OfNow();
        stats.battlePowerRowItemTemplate = stats.AddShelf().AddFactRow<BattlePowerRowItem>(width, "icon-power", "UIStatic/BattleStat/power");
        return stats;
    }

    /// <summary>A lower row with one value at its end.</summary>
    public static T AddFactRow<T>(this SceneObject parent, float width, string? picture = null, string? term = null) where T : ModifierRowItem, new()
    {
        // The next value, arrow and badge stay null here, which ModifierRowItem.Configure accepts:
        // it skips parts that are missing. The value is aligned right and ends 24 before the row's
        // edge, whatever the width.
        var place = parent.AddSurface(Surface.Inset).Sized(width, 68).Object;
        place.Name = "Fact";
        var row = place.Add<T>();
        row.modifierIconImage = place.AddPicture(picture).Place(15, 11, 46, 46);
        row.modifierIconImage.KeepAspect = true;
        row.effectLabel = place.AddText(TextLook.Strong.At(29).In(Palette.QuietOnNight), term, TextAlign.Left).Place(72, 10, width - 220, 48);
        row.previousModifierLabel = place.AddText(TextLook.Strong, align: TextAlign.Right).Place(width - 190, 10, 166, 48);
        return row;
    }

    /// <summary>Plates for what a weapon's Garvan can do, two in a row.</summary>
    public static SkillTagRowItem AddAbilities(this SceneObject parent, float plateWidth, float spacing = 16)
    {
        // Two plates and one gap make the width of a line: with plates of 444 and a spacing of 16
        // that is 904. Whoever places the grid has to leave that much.
        var grid = parent.AddGrid(plateWidth, 104, spacing, columns: 2);
        var row = grid.Object.Add<SkillTagRowItem>();
        row.spacer = new SceneObject("Spacer", grid.Object);
        row.spacer.Add<Box>();
        // Ignored by the layout, the spacer takes no cell, so the plates are not pushed along by
        // it.
        row.spacer.Add<LayoutElement>().IsIgnored = true;
        row.skillItemTemplate = AddPlate("Skill");
        row.offenseTagItemTemplate = AddPlate("Offense");
        row.defenseTagItemTemplate = AddPlate("Defense");
        return row;

        LevelLockedAbility AddPlate(string kind)
        {
            var plate = AbilityPlate(grid.Object, kind, plateWidth);
            // The plates are templates, so they are switched off and the grid shows none of them
            // by itself.
            plate.Object.Active = false;
            return plate;
        }
    }

    /// <summary>
    /// The lambda is static and gets the width as its own parameter, so it captures nothing; the
    /// width has to be passed on beside it.
    /// </summary>
    private static T AddContainer<T>(this SceneObject parent, float width) where T : UpgradableCurrencyStatContainer, new() =>
        parent.AddContainer<T>(static (list, width) => list.AddStatRow<ModifierRowItem>(width), width);

    /// <summary>
    /// The prototype is built inside the column that the component also gets as the parent of its
    /// rows. The component sits on the column's own object, which OfNow relies on to find the
    /// layout and AddShelf to hang its shelf in the list.
    /// </summary>
    private static T AddContainer<T>(this SceneObject parent, Func<SceneObject, float, ModifierRowItem> addRow, float width)
        where T : UpgradableCurrencyStatContainer, new()
    {
        var column = parent.AddColumn(12);
        column.StretchesAcross = false;
        column.Alignment = new Vector2(0.5f, 1);
        var stats = column.Object.Add<T>();
        stats.modifierRowParent = column.Object;
        stats.modifierRowPrototype = addRow(column.Object, width).Object;
        return stats;
    }

    /// <summary>
    /// Replaces the spacing of 12 that AddContainer has set. Returning T keeps the concrete type,
    /// so the weapon list can still be given its power template afterwards.
    /// </summary>
    private static T OfNow<T>(this T stats) where T : UpgradableCurrencyStatContainer
    {
        stats.showCurrentLevelOnly = true;
        stats.Object.Get<ColumnLayout>()!.Spacing = 10;
        return stats;
    }

    /// <summary>A place beside the list for rows that it shows copies of.</summary>
    private static SceneObject AddShelf(this UpgradableCurrencyStatContainer stats)
    {
        // The shelf is inactive, which hides the rows on it while they stay switched on
        // themselves. The ignored layout element keeps it from taking a place or a gap in the
        // column.
        var shelf = new SceneObject("Templates", stats.Object) { Active = false };
        shelf.Add<LayoutElement>().IsIgnored = true;
        return shelf;
    }

    /// <summary>
    /// The width should be the one the list was made with, or the power rows will not line up with
    /// the others.
    /// </summary>
    private static T WithPower<T>(this T stats, float width) where T : WeaponUpgradableCurrencyStatContainer
    {
        var shelf = stats.AddShelf();
        stats.battlePowerRowItemTemplate = shelf.AddStatRow<BattlePowerRowItem>(width, "icon-power", "UIStatic/BattleStat/power");
        stats.battlePowerModifierRowItemTemplate = shelf.AddStatRow<BattlePowerModifierRowItem>(width, "icon-power", "UIStatic/BattleStat/power");
        var now = stats.battlePowerRowItemTemplate;
        // BattlePowerRowItem.Configure writes the value now and does not call the base method, so
        // nothing would hide the arrow and the next value later. The badge is already off from
        // AddStatRow.
        now.upgradeIcon!.Object.Active = now.nextModifierLabel!.Object.Active = false;
        return stats;
    }

    private static ModifierRowItem AddLevelRow(this SceneObject column, float width)
    {
        // Clearing modifierIconImage below drops the reference, not the picture: Configure then
        // finds no image to change and the level badge stays.
        var row = column.AddStatRow<ModifierRowItem>(width, "badge-level", "UIStatic/StatContainer/Level");
        // The card itself stands beside the list; here its picture would say nothing new.
        row.modifierIconImage = null;
        // The prototype, and for weapons the shelf, were added earlier, so without this the level
        // would come last.
        row.Object.SiblingIndex = 0;
        return row;
    }

    /// <summary>
    /// The kind is more than a name: it also ends the translation key, as in
    /// "UIStatic/LevelLockedAbility/Skill". Renaming one means renaming the text too.
    /// </summary>
    private static LevelLockedAbility AbilityPlate(SceneObject parent, string kind, float width)
    {
        var place = new SceneObject(kind, parent);
        place.Add<Box>().Size = new Vector2(width, 104);
        var ability = place.Add<LevelLockedAbility>();
        ability.tooltipButton = place.MakePressable();

        // What is seen goes under "Look" together with the animator, while the press area and the
        // tooltip belong to the plate itself.
        var look = place.AddArea("Look");
        ability.animator = look.Add<StateAnimator>();
        ability.animator.Table = CardMotion.Ability;
        look.AddPicture("panel-plate").Fill();
        look.AddPicture("panel-plate-ready").Fill().Object.Name = "News";
        var face = place.Add<SkillTagRowItemIcon>();
        face.image = look.AddPicture().Place(18, 12, 72, 72);
        face.image.KeepAspect = true;
        face.image.Object.Name = "Icon";
        face.image.Object.Add<CanvasGroup>();
        face.nameLabel = look.AddText(TextLook.Strong.At(32), align: TextAlign.Left).Place(104, 13, width - 120, 40);
        look.AddText(TextLook.Quiet.At(26), "UIStatic/LevelLockedAbility/" + kind, TextAlign.Left).Place(104, 50, width - 120, 36).Object.Name = "Kind";
        // Shares its rectangle with the kind above, so the two can be read only one at a time.
        // LevelLockedAbility.SetState writes it, adding 1 to the stored level: 4 is shown as 5.
        ability.lockedText = look.AddText(TextLook.Quiet.At(26).In(Palette.Lamp.Light), align: TextAlign.Left).Place(104, 50, width - 120, 36);
        ability.lockedText.Object.Name = "Unlock";
        ability.tooltip = place.AddTooltip(500);
        return ability;
    }
}
