using System.Numerics;

namespace Marrowby.UI;

/// <summary>Tabs of which one is selected: it is lit and stands 8 higher, open to what it shows.</summary>
public class TabBar : Component
{
    private const float Rise = 8;

    [Stored] public List<StyledButton> tabs = [];
    [Stored] private int _selected;

    /// <summary>Told with the number of the tab that was selected, by the player or by code.</summary>
    public event Action<int>? Changed;

    public int Selected
    {
        get => _selected;
        set
        {
            if (_selected == value)
                return;
            _selected = value;
            Show();
            Changed.Each(value);
        }
    }

    protected override void Created()
    {
        for (var i = 0; i < tabs.Count; i++)
        {
            var index = i;
            tabs[i].onClickActions += () => Selected = index;
        }
    }

    protected override void Enabled() => Show();

    private void Show()
    {
        for (var i = 0; i < tabs.Count; i++)
        {
            var isSelected = i == _selected;
            var sprite = Kit.Picture(isSelected ? "tab-active" : "tab-idle");
            tabs[i].SetNewSprites(sprite, sprite);
            tabs[i].label!.Style = isSelected ? TextLook.Button.At(42) : TextLook.Idle;
            var box = tabs[i].Object.Get<Box>()!;
            box.OffsetMax = new Vector2(box.OffsetMax.X, isSelected ? 0 : -Rise);
        }
    }
}
