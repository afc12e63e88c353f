namespace Marrowby.UI;

/// <summary>What every card is made of: frame and light by rarity, a portrait, a name.</summary>
public class CardFrame : Component
{
    [Stored] public Image frame = null!;
    [Stored] public Rays rays = null!;
    [Stored] public Image portrait = null!;
    [Stored] public Label title = null!;

    /// <summary>What the pictures of the frame are called, before the rarity.</summary>
    [Stored] public string pictures = "card-";

    private string _rarity = "common";
    private bool _isLocked;

    /// <summary>"common", "rare", "epic" or "legendary", also as the end of an id.</summary>
    public string Rarity
    {
        get => _rarity;
        set
        {
            value = value[(value.LastIndexOf('_') + 1)..];
            if (_rarity == value)
                return;
            _rarity = value;
            ShowFrame();
        }
    }

    /// <summary>Not yet obtained: an ink silhouette.</summary>
    public bool IsLocked
    {
        get => _isLocked;
        set
        {
            if (_isLocked == value)
                return;
            _isLocked = value;
            ShowFrame();
        }
    }

    public static Hue HueOf(string rarity) => rarity[(rarity.LastIndexOf('_') + 1)..] switch
    {
        "rare" => Palette.Blue,
        "epic" => Palette.Violet,
        "legendary" => Palette.Legendary,
        _ => Palette.Common,
    };

    protected virtual void ShowFrame()
    {
        frame.Sprite = Kit.Picture(pictures + (_isLocked ? "locked" : _rarity));
        rays.Show(_isLocked ? Palette.Night : HueOf(_rarity), _isLocked ? 0 : 0.6f);
        portrait.Material = _isLocked ? Kit.Silhouette : null;
    }
}

/// <summary>A whole card with level, copies, and what there is to say about it; whoever shows it sets all of that.</summary>
public class CardFace : CardFrame
{
    [Stored] public Bar copies = null!;

    /// <summary>Stands in place of the copies while the card is locked.</summary>
    [Stored] public Label remark = null!;
    [Stored] public Caption level = null!;
    [Stored] public SceneObject newBadge = null!;
    [Stored] public SceneObject upgradeArrow = null!;
    [Stored] public SceneObject lockMark = null!;
    [Stored] public SceneObject selection = null!;

    public bool IsNew { set => newBadge.Active = value; }

    public bool IsSelected { set => selection.Active = value; }

    public bool CanUpgrade { set => upgradeArrow.Active = value; }

    public void ShowLevel(int shownLevel)
    {
        level.Object.Active = true;
        level.Text = $"{shownLevel}";
    }

    /// <summary>How many copies there are of those that the next level needs; the bar turns green when it is full.</summary>
    public void ShowCopies(double count, double needed, bool atOnce = false)
    {
        copies.fill!.Sprite = Kit.Picture(count >= needed ? "bar-fill-goal" : "bar-fill-units");
        copies.ShowCount(count, needed, atOnce);
    }

    protected override void ShowFrame()
    {
        base.ShowFrame();
        lockMark.Active = IsLocked;
        copies.Object.Active = !IsLocked;
        remark.Object.Active = IsLocked;
        level.Object.Active &= !IsLocked;
    }
}
