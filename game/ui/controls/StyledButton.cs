using System.Numerics;

namespace Marrowby.UI;

/// <summary>A button of the kit: what stands on its face moves along with the press and pales when the button is disabled.</summary>
public class StyledButton : BaseButton
{
    private const float PressedDepth = 8;
    private const float DisabledAlpha = 0.6f;

    [Stored] public Box? face;
    [Stored] public CanvasGroup? faceGroup;

    /// <summary>The plate once more, as light, while the mouse is over it.</summary>
    [Stored] public Image? shine;
    [Stored] public Label? label;
    [Stored] public Label? price;
    [Stored] public ButtonStateSprites? affordableSprites;
    [Stored] public ButtonStateSprites? unaffordableSprites;

    private Vector2 _restingPlace;
    private bool _isAffordable = true;

    /// <summary>A price that cannot be paid greys the button; whether it can still be pressed is the screen's to say.</summary>
    public bool IsAffordable
    {
        get => _isAffordable;
        set
        {
            if (_isAffordable == value)
                return;
            _isAffordable = value;
            if ((value ? affordableSprites : unaffordableSprites) is { } sprites)
                SetStateSprites(sprites);
            if (price is not null)
                price.Color = value ? Color.White : Palette.Unaffordable;
        }
    }

    /// <summary>Shows a price: the currency's picture and the amount as the player reads it.</summary>
    public void SetPrice(Sprite? currency, string amount, bool isAffordable = true)
    {
        if ((price ?? label) is { } text)
            text.Text = Kit.InText(currency, 100) + amount;
        IsAffordable = isAffordable;
    }

    protected override void Created()
    {
        _restingPlace = face?.AnchoredPosition ?? Vector2.Zero;
        base.Created();
    }

    protected override void ShowState(ControlState state)
    {
        if (face is not null)
            face.AnchoredPosition = state == ControlState.Pressed ? _restingPlace - new Vector2(0, PressedDepth) : _restingPlace;
        if (faceGroup is not null)
            faceGroup.Alpha = state == ControlState.Disabled ? DisabledAlpha : 1;
        if (shine is not null)
            (shine.Sprite, shine.Object.Active) = (targetImage?.Sprite, state == ControlState.Highlighted);
    }
}
