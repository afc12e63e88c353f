/*
 * Shows the tags of a battle with their modifiers, and captions over groups of them. The short
 * Configure of TagFilterItem only displays a tag; the long one also binds the item to a selection
 * controller, so that it counts fighters and works as a filter. The highlight then follows the
 * controller's OnFiltersChanged, which is how one item goes dark when another is tapped. Disabling
 * an item releases the controller, and the long Configure is needed to bind it again.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>One tag of a battle with what it is worth. Where a team is chosen it also counts who carries it, and a tap lists only those.</summary>
public class TagFilterItem : Component
{
    /// <summary>Each of the two stands in a parent of its own.</summary>
    [Stored] public Image offenseTagIconImage = null!;

    [Stored] public Image defenseTagIconImage = null!;
    [Stored] public Label modifierText = null!;
    [Stored] public Label? nameText;
    [Stored] public Label? quantityText;
    [Stored] public BaseButton? filterButton;
    [Stored] public Image? highlightBorderImage;
    [Stored] public BaseButton? tooltipButton;
    [Stored] public Tooltip? tooltip;

    private IFighterSelectionController? _fighterSelectionController;
    private IBattleTagData? _tagData;
    private TagType _tagType;
    private bool _isFilterToggled;

    public void Configure(IBattleTagData tagData, TagType tagType, Sprite? sprite, float modifier)
    {
        (_tagData, _tagType) = (tagData, tagType);
        // A type other than these two throws before anything on the screen has changed.
        var (used, unused) = tagType switch
        {
            TagType.Offense => (offenseTagIconImage, defenseTagIconImage),
            TagType.Defense => (defenseTagIconImage, offenseTagIconImage),
            _ => throw new ArgumentOutOfRangeException(nameof(tagType), tagType, null),
        };
        used.Sprite = sprite;
        (used.Object.Parent!.Active, unused.Object.Parent!.Active) = (true, false);
        modifierText.Text = string.Create(CultureInfo.CurrentCulture, $"x{modifier}");
        var (title, description) = TagExtensions.GetTagDetails(tagType, tagData);
        nameText?.Text = title;
        tooltip?.SetText(title, description);
    }

    public void Configure(IFighterSelectionController controller, IBattleTagData tagData, TagType tagType, Sprite? sprite, float modifier, int selectedCount, int requiredCount)
    {
        // Has to come first: it leaves the former controller, and as it also clears _tagData, it
        // would undo the work of the short Configure if it ran later.
        LetGo();
        _fighterSelectionController = controller;
        controller.OnFiltersChanged += OnFiltersChanged;
        Configure(tagData, tagType, sprite, modifier);
        RefreshCount(selectedCount, requiredCount);
    }

    public void RefreshCount(int selectedCount, int requiredCount)
    {
        // A required tag reads 0 / 1 in red until someone carries it, then 1 / 1 in white. With
        // nothing required only the count is written, in white.
        quantityText?.Text = requiredCount != 0 ? $"{selectedCount} / {requiredCount}" : $"{selectedCount}";
        quantityText?.Color = selectedCount < requiredCount ? Palette.Red.Light : Color.White;
    }

    /// <summary>At most one filter is on.</summary>
    public void ToggleFilter()
    {
        // Flips the state first, so the branches below act on the new one. Without a controller a
        // tap changes nothing but the highlight.
        Highlight(!_isFilterToggled);
        if (_fighterSelectionController is not { } controller || _tagData is not { } tag)
            return;
        if (_isFilterToggled)
        {
            // The other filters go before this one is added; their items learn of it through
            // OnFiltersChanged.
            controller.ClearFilters();
            controller.AddFilter(tag.Id, _tagType);
        }
        else
        {
            controller.RemoveFilter(tag.Id, _tagType);
        }
    }

    public void ToggleTooltip() => tooltip?.Toggle();

    protected override void Created()
    {
        filterButton?.onClickActions += ToggleFilter;
        tooltipButton?.onClickActions += ToggleTooltip;
    }

    protected override void Disabled() => LetGo();

    /// <summary>
    /// Takes the state from the controller, not from the last tap. Both fields are filled while the
    /// item listens, since LetGo clears them right after unsubscribing.
    /// </summary>
    private void OnFiltersChanged() => Highlight(_fighterSelectionController!.HasFilter(_tagData!.Id, _tagType));

    private void Highlight(bool isOn)
    {
        _isFilterToggled = isOn;
        highlightBorderImage?.IsEnabled = isOn;
    }

    private void LetGo()
    {
        Highlight(false);
        _fighterSelectionController?.OnFiltersChanged -= OnFiltersChanged;
        (_fighterSelectionController, _tagData) = (null, null);
    }
}

/// <summary>The caption over a group of tags, with a line as wide as the group.</summary>
public class TagCategoryTextItem : Component
{
    [Stored] public Box tagTypeLine = null!;
    [Stored] public Localize label = null!;

    public Localize Label => label;

    public void Show(float x, float lineWidth)
    {
        Object.Active = true;
        var box = Get<Box>()!;
        // Only X moves, so the caption keeps its height. The changed vector is a copy and has to
        // be assigned back.
        box.AnchoredPosition = box.AnchoredPosition with { X = x };
        tagTypeLine.Width = lineWidth;
    }

    public void Hide() => Object.Active = false;
}
