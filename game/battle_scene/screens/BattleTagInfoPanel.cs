/*
 * Remembers the battle data of the latest BattleRequestedAction and turns it into rows only when
 * the panel is shown. OnShow sends the offensive and the defensive tags through the same Fill,
 * which hides spare rows and sets the text and icon of the others. Without battle data both lists
 * are empty and both containers are hidden.
 */
namespace Vessick.Presentation;

/// <summary>Explains the tags of the battle that was asked for last.</summary>
public class BattleTagInfoPanel : Panel, IInjectable
{
    [Stored] public SceneObject offenseTagContainer = null!;
    [Stored] public SceneObject defenseTagContainer = null!;
    [Stored] public List<BattleInfoTagRowItem> offenseTooltips = [];
    [Stored] public List<BattleInfoTagRowItem> defenseTooltips = [];

    /// <summary>One for each row.</summary>
    [Stored] public List<SkillTagRowItemIcon> offenseIcons = [];

    [Stored] public List<SkillTagRowItemIcon> defenseIcons = [];

    private IActionService? _actionService;
    private ITagDatabase _tagDatabase = null!;
    private IBattleData? _battleData;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<BattleRequestedAction>(OnBattleRequested, 500);
        _tagDatabase = resolver.Resolve<ITagDatabase>();
    }

    protected override void OnShow()
    {
        Fill(offenseTagContainer, offenseTooltips, offenseIcons, _battleData?.OffensiveTags ?? [], TagType.Offense);
        Fill(defenseTagContainer, defenseTooltips, defenseIcons, _battleData?.DefensiveTags ?? [], TagType.Defense);
        base.OnShow();
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<BattleRequestedAction>(OnBattleRequested);
        (_actionService, _battleData) = (null, null);
        base.Deinitialise();
    }

    /// <summary>
    /// A request without data replaces the former battle too, so its tags are not shown again.
    /// </summary>
    private void OnBattleRequested(BattleRequestedAction action) => _battleData = action.BattleData;

    private void Fill(SceneObject container, List<BattleInfoTagRowItem> rows, List<SkillTagRowItemIcon> icons, IReadOnlyList<IBattleTagData> tags, TagType type)
    {
        container.Active = tags.Count > 0;
        for (var i = 0; i < rows.Count; i++)
            rows[i].Object.Active = i < tags.Count;
        // Row, icon and tag are paired by position, and Zip stops at the shortest list. The rows
        // were switched on by the number of tags alone, so there must be as many icons as rows for
        // the visible ones to be filled. Tags beyond the rows are left out.
        foreach (var (row, icon, tag) in rows.Zip(icons, tags))
        {
            row.Localize(tag, type);
            icon.SetIcon(_tagDatabase.GetTagIcon(tag.Id, type));
        }
    }
}

/// <summary>What one tag is called, and what it brings.</summary>
public class BattleInfoTagRowItem : Component
{
    [Stored] public Label title = null!;
    [Stored] public Label description = null!;

    public void Localize(IBattleTagData tagData, TagType tagType) => (title.Text, description.Text) = TagExtensions.GetTagDetails(tagType, tagData);
}
