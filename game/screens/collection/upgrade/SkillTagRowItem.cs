using System.Collections;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>The face of one ability.</summary>
public class SkillTagRowItemIcon : Component
{
    [Stored] public Image? image;
    [Stored] public Label? nameLabel;

    public void SetIcon(Sprite? sprite)
    {
        if (image is not null)
            image.Sprite = sprite;
    }

    public void SetName(string name)
    {
        if (nameLabel is not null)
            nameLabel.Text = name;
    }
}

/// <summary>What a weapon's Garvan can do: skills first, then ways to attack and to hold out, in the order in which they are unlocked.</summary>
public class SkillTagRowItem : UpgradableCurrencySubView
{
    [Stored] public LevelLockedAbility? skillItemTemplate;
    [Stored] public LevelLockedAbility? offenseTagItemTemplate;
    [Stored] public LevelLockedAbility? defenseTagItemTemplate;

    /// <summary>Stands between skills and tags, in the list that holds them.</summary>
    [Stored] public SceneObject? spacer;

    /// <summary>Points out what the next level brings: for those who are about to pay for it.</summary>
    [Stored] public bool announcesNext;

    private readonly ToggleGroup _toggleGroup = new();
    private readonly List<LevelLockedAbility> _instantiatedIcons = [];
    private IFighterService? _fighterService;
    private ITagDatabase? _tagDatabase;
    private string? _shownCard;

    /// <summary>Levels change often, abilities never: a refresh keeps the icons, and with them an open explanation.</summary>
    public override void Refresh()
    {
        if (_data is null || _shownCard != _data.instanceId)
        {
            base.Refresh();
            return;
        }
        foreach (var icon in _instantiatedIcons)
            ShowState(icon, icon.LevelUnlockedAt);
    }

    public override void Cleanup()
    {
        base.Cleanup();
        DestroyIcons();
    }

    /// <summary>Unveils one after the other what the card's new level has unlocked.</summary>
    public IEnumerator PlayUpgradeEffect()
    {
        foreach (var icon in _instantiatedIcons.ToArray())
        {
            if (!icon.IsAlive() || icon.LevelUnlockedAt != _data?.level)
                continue;
            // Or it would lock itself again when its animation is over.
            ShowState(icon, icon.LevelUnlockedAt);
            yield return icon.PlayUpgradeEffect();
        }
    }

    protected override void ResolveDependencies(IResolver resolver)
    {
        _fighterService = resolver.Resolve<IFighterService>();
        _tagDatabase = resolver.Resolve<ITagDatabase>();
    }

    protected override void SetVisualState()
    {
        DestroyIcons();
        if (_data is null)
            return;
        _shownCard = _data.instanceId;
        var owner = (_data.upgradeableCurrencyData as IWeaponUpgradeableCurrencyData)?.garvanUpgradeableCurrencyId;
        if (_fighterService?.TryGetFighterData(owner, out var fighter, _data.maxLevel) != true)
            return;
        SetSkills(fighter!);
        SetTags(fighter!);
    }

    private void SetSkills(IFighterData fighter)
    {
        var position = 0;
        foreach (var skill in fighter.Skills)
            if (skill.Icon is { } icon)
                InstantiateIcon(skillItemTemplate, position++, icon, skill.LevelUnlockedAt, skill.GetSkillDetails());
        if (spacer is not null)
            spacer.Active = position > 0;
    }

    private void SetTags(IFighterData fighter)
    {
        var position = spacer?.SiblingIndex ?? 0;
        foreach (var tag in GetSortedTags(fighter))
            InstantiateIcon(
                tag.TagType == TagType.Offense ? offenseTagItemTemplate : defenseTagItemTemplate,
                ++position, _tagDatabase!.GetTagIcon(tag.Id, tag.TagType), tag.LevelUnlockedAt, TagExtensions.GetTagDetails(tag));
    }

    private static IEnumerable<Tag> GetSortedTags(IFighterData fighter) =>
        fighter.OffensiveTagIds.Concat(fighter.DefensiveTagIds).OrderBy(static tag => tag.LevelUnlockedAt);

    private void InstantiateIcon(LevelLockedAbility? template, int position, Sprite? picture, int unlockLevel, (string Title, string Description) details)
    {
        if (template is null || spacer?.Parent is not { } row)
            return;
        var icon = Template.Instantiate(template, row);
        icon.Object.Active = true;
        icon.Object.SiblingIndex = position;
        _instantiatedIcons.Add(icon);
        ShowState(icon, unlockLevel);
        if (icon.tooltip is { } tooltip)
        {
            tooltip.SetText(details.Title, details.Description);
            _toggleGroup.Add(tooltip);
        }
        if (icon.Get<SkillTagRowItemIcon>() is { } face)
        {
            face.SetIcon(picture);
            face.SetName(details.Title);
        }
    }

    private void ShowState(LevelLockedAbility icon, int unlockLevel)
    {
        icon.SetState(_data.level, unlockLevel, useAltTooltip: false);
        if (announcesNext && unlockLevel == _data.level + 1)
            icon.Announce();
    }

    private void DestroyIcons()
    {
        foreach (var icon in _instantiatedIcons)
        {
            if (icon.tooltip is { } tooltip)
                _toggleGroup.Remove(tooltip);
            icon.Object.Destroy();
        }
        _toggleGroup.Reset();
        _instantiatedIcons.Clear();
        _shownCard = null;
    }
}
