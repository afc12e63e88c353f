namespace Marrowby.UI;

/// <summary>The look of a card: frame and light by rarity, portrait, name, level, copies, and what there is to say about it.</summary>
public class CardFace : Component
{
    [Stored] public Image frame = null!;
    [Stored] public Rays rays = null!;
    [Stored] public Image portrait = null!;
    [Stored] public Label title = null!;
    [Stored] public Bar copies = null!;
    [Stored] public Label remark = null!;
    [Stored] public Caption level = null!;
    [Stored] public SceneObject newBadge = null!;
    [Stored] public SceneObject upgradeArrow = null!;
    [Stored] public SceneObject lockMark = null!;
    [Stored] public SceneObject selection = null!;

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

    /// <summary>Not yet obtained: an ink silhouette behind a lock, and a remark in place of the copies.</summary>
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

    public static Hue HueOf(string rarity) => rarity[(rarity.LastIndexOf('_') + 1)..] switch
    {
        "rare" => Palette.Blue,
        "epic" => Palette.Violet,
        "legendary" => Palette.Legendary,
        _ => Palette.Common,
    };

    private void ShowFrame()
    {
        frame.Sprite = Kit.Picture("card-" + (_isLocked ? "locked" : _rarity));
        rays.Show(_isLocked ? Palette.Night : HueOf(_rarity), _isLocked ? 0 : 0.6f);
        portrait.Material = _isLocked ? Kit.Silhouette : null;
        lockMark.Active = _isLocked;
        copies.Object.Active = !_isLocked;
        remark.Object.Active = _isLocked;
        level.Object.Active &= !_isLocked;
        title.Color = _isLocked ? Palette.QuietOnNight : Color.White;
    }
}
