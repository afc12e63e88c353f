/*
 * Builds the dialog that shows the enemies before a battle, and a second one that explains tags.
 * AddPreview makes the parts for any panel derived from BattlePreviewPanel, stores them in the
 * panel's fields and answers the dialog, so a caller can add more to its column. AddTo uses it for
 * the plain preview and then adds the gang, which needs the finished poster. Both dialogs get
 * their layout from AddFittedColumn, where parts follow one another in the order in which they are
 * added.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the dialog that shows who is waiting, and the one that explains its tags.</summary>
internal static class PreviewObjects
{
    /// <summary>
    /// Five cards of 176 with four gaps of 10 come to 920, exactly the width of their row. Another
    /// number needs other sizes.
    /// </summary>
    private const int Lanes = 5;

    public static void AddTo(SceneObject dialogs)
    {
        // The gang must come second, because AddGang finds its place through the portrait that
        // AddPreview has stored in the panel.
        AddGang(AddPreview<BattlePreviewPanel>(dialogs, "Preview").Panel);
        AddTagInfo(dialogs);
    }

    /// <summary>The ids of its buttons begin with a name: "PreviewFight", "PreviewNotNow", "PreviewTags". Answers the column of its parts as the body.</summary>
    public static Dialog<T> AddPreview<T>(SceneObject dialogs, string buttons) where T : BattlePreviewPanel, new()
    {
        var dialog = dialogs.AddDialog<T>();
        var (panel, column) = (dialog.Panel, AddFittedColumn(dialog.Body));
        (panel.enemiesTitle, panel.battlePreviewMusic, panel.panelShowType) = (dialog.Title.label, "BGM_BattlePreview", PanelShowType.Modal);
        // Whatever came up now would wait behind it, and the battle behind that.
        panel.Object.Add<ScreenHold>().holder = ScreenHolder.Battle;

        var stage = column.AddShowcase(Palette.Red).Sized(920, 540);
        // A portrait is cut off at its edges: it needs a frame.
        var poster = stage.picture.Object.Parent!.AddPicture("window", Palette.Paper.Base).PlaceAt(0.5f, 0.5f, 0, 0, 490, 490).Object;
        poster.AddPicture("window-frame").Fill(-4, -4, -4, -4);
        panel.heroEnemyImage = poster.AddShowcase(Palette.Dusk).Fill(22, 22, 22, 22).picture;
        panel.tooltipButton = stage.Object.AddIconButton("icon-info").PlaceAt(1, 1, -36, -36, 88, 88);
        panel.tooltipButtonIdentifier = panel.tooltipButton.Identify(buttons + "Tags");

        column.AddSection("UIStatic/BattlePreview/Title").Sized(920, 56);
        var cards = column.AddRow(10).Sized(920, 222);
        cards.Alignment = new Vector2(0.5f);
        // Makes a card for each lane up front, however many enemies a battle has.
        panel.enemyCards = [.. Enumerable.Range(0, Lanes).Select(_ => AddEnemy(cards.Object))];

        var tags = panel.tagContainer = column.AddColumn(14).Object;
        panel.requiredTagsContainer = AddTagGroup(tags, "Required", panel.requiredTags);
        // Works only after the line above, since AddTagGroup is what fills requiredTags. It also
        // relies on MostTags being at least 1.
        panel.requiredTooltipButtonIdentifier = panel.requiredTags[0].tooltipButton!.Identify(buttons + "RequiredTag");
        panel.optionalTagsContainer = AddTagGroup(tags, "Optional", panel.optionalTags);

        var row = column.AddRow(24).Sized(920, 140).Object;
        panel.notNowButton = row.AddButton(ButtonKind.Secondary, "UIStatic/Common/Cancel").Sized(330, 136);
        panel.notNowButtonIdentifier = panel.notNowButton.Identify(buttons + "NotNow");
        // The widths of 330 and 500 and the gap of 24 make 854 of the row's 920, which leaves 66
        // for stretching.
        panel.battleButton = row.AddButton(ButtonKind.Primary, "UIStatic/BattlePreview/Fight", "footer-battle", textSize: 64).Sized(500, 136).Stretched();
        panel.battleButtonIdentifier = panel.battleButton.Identify(buttons + "Fight");
        panel.whyNoBattle = panel.battleButton.Object.AddTooltip(640);
        return dialog with { Body = column };
    }

    private static void AddGang(BattlePreviewPanel panel)
    {
        // Climbs three parents from the portrait to the poster. A layer added or removed in
        // between would make this stop at the wrong object.
        var poster = panel.heroEnemyImage.Object.Parent!.Parent!.Parent!;
        var gang = panel.gang = poster.Parent!.AddArea("Gang").Add<GangLineUp>();
        gang.poster = poster;
        // The followers stand 300 to either side of the leader at 460, the middle of the 920 wide
        // stage, and both look inwards. They are added before the leader.
        gang.followers = [AddPlace(160, 500, looksLeft: false), AddPlace(760, 500, looksLeft: true)];
        gang.leader = AddPlace(460, 516, looksLeft: true);

        Skeleton AddPlace(float x, float y, bool looksLeft) => gang.Object.AddArea("Place").AddFigure("snib", x, y, looksLeft: looksLeft);
    }

    /// <summary>The dialog is as high as what it has to show.</summary>
    private static SceneObject AddFittedColumn(SceneObject frame)
    {
        // Takes what the frame already contains out of the layout, so that it keeps its own place.
        // This has to happen before the column gets its parts, or those would be ignored as well.
        foreach (var part in frame.Children)
            part.GetOrAdd<LayoutElement>().IsIgnored = true;
        var column = frame.Add<ColumnLayout>();
        (column.Spacing, column.FitsChildren, column.StretchesAcross, column.Padding) = (22, true, true, new SliceMargins(40, 52, 40, 80));
        frame.Add<ContentFitter>();
        // The column is the frame itself with a layout on it, not a new child.
        return frame;
    }

    private static BattlePreviewCard AddEnemy(SceneObject row)
    {
        var (place, background, portrait) = row.AddFighterCard(176, 222, 56);
        var card = place.Add<BattlePreviewCard>();
        var power = place.AddCount("icon-power", TextLook.Strong.At(27)).AtFoot(29, 38, margin: 6);
        power.Get<RowLayout>()!.Alignment = new Vector2(0.5f);
        (card.backgroundImage, card.fighterImage, card.text) = (background, portrait, power.label);
        return card;
    }

    private static SceneObject AddTagGroup(SceneObject column, string kind, List<TagFilterItem> items)
    {
        var group = column.AddArea(kind).Get<Box>()!.Sized(920, 136).Object;
        group.AddText(TextLook.CardRemark.At(28), "UIStatic/FighterSelectionPanel/" + kind, TextAlign.Left).Fill(6, 0, 0, 96);
        var plates = group.AddRow(10).Fill(0, 46).Object;
        // Appends to the panel's own list instead of replacing it, so the list must exist, and a
        // second call with it would double the entries.
        items.AddRange(Enumerable.Range(0, TagObjects.MostTags).Select(_ => TagObjects.AddPlate(plates)));
        return group;
    }

    private static void AddTagInfo(SceneObject dialogs)
    {
        const string terms = "UIStatic/BattleTagInfoPanel/";
        var (panel, body) = dialogs.AddDialog<BattleTagInfoPanel>(terms + "Title", width: 900, hasCross: true);
        var column = AddFittedColumn(body);
        panel.Unqueued();
        panel.offenseTagContainer = AddGroup("Offense", panel.offenseTooltips, panel.offenseIcons);
        panel.defenseTagContainer = AddGroup("Defense", panel.defenseTooltips, panel.defenseIcons);
        // Added after both groups, so the closing text stands below them.
        column.AddText(TextLook.Quiet, terms + "Text").Sized(800, 80);

        // Fills the two lists in step: rows[i] and icons[i] belong to the same paper.
        SceneObject AddGroup(string kind, List<BattleInfoTagRowItem> rows, List<SkillTagRowItemIcon> icons)
        {
            var group = column.AddColumn(12).Object;
            group.AddSection(terms + "SubTitle/" + kind).Sized(800, 56);
            for (var i = 0; i < TagObjects.MostTags; i++)
            {
                var paper = group.AddSurface(Surface.Paper).Sized(800, 136).Object;
                // Both components sit on one object, so switching that object off hides the title,
                // the description and the icon together.
                var (row, icon) = (paper.Add<BattleInfoTagRowItem>(), paper.Add<SkillTagRowItemIcon>());
                icon.image = paper.AddPicture().Place(22, 20, 88, 88);
                row.title = paper.AddText(TextLook.StrongOnPaper, align: TextAlign.Left).Place(130, 18, 660, 46);
                row.description = paper.AddText(TextLook.QuietOnPaper, align: TextAlign.Left).Place(130, 64, 660, 44);
                rows.Add(row);
                icons.Add(icon);
            }
            return group;
        }
    }
}
