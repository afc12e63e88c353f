namespace Vessick.Presentation;

/// <summary>A part of a card's picture that goes dark while the card is not obtained.</summary>
public class CurrencyCardTintable : Component
{
    private Graphic? _graphic;

    /// <summary>The colour before the first tint.</summary>
    public Color OriginalTint { get; set; }

    public void Tint(Color color)
    {
        if (_graphic is null)
        {
            _graphic = Get<Graphic>();
            if (_graphic is null)
                return;
            OriginalTint = _graphic.Color;
        }
        _graphic.Color = color;
    }
}

/// <summary>A part that belongs to another card than the one it stands on: a hand in its room.</summary>
public class UpgradableCurrencyCardTintable : CurrencyCardTintable
{
    public IUpgradeableCurrency? UpgradeableCurrency { get; set; }
}

/// <summary>A part that is only there once the card is obtained.</summary>
public class CurrencyCardHideable : Component
{
    public void Hide(bool isHidden) => Object.Active = !isHidden;
}

/// <summary>A place for a card in a list that somebody else fills.</summary>
[Record]
public class UpgradableCurrencyCardContainer
{
    [Stored] private SceneObject? gameObject;
    [Stored] private Image? portrait;
    [Stored] private Image? weaponPortrait;
    [Stored] private Image? background;

    public UpgradableCurrencyCardContainer() { }

    public UpgradableCurrencyCardContainer(SceneObject? gameObject, Image? portrait, Image? weaponPortrait, Image? background) =>
        (this.gameObject, this.portrait, this.weaponPortrait, this.background) = (gameObject, portrait, weaponPortrait, background);

    public SceneObject? GameObject => gameObject;
    public Image? Portrait => portrait;
    public Image? WeaponPortrait => weaponPortrait;
    public Image? Background => background;
}
