namespace Vessick.Presentation;

/// <summary>
/// A room's buy button: wide and bright while the room itself is for sale, small and green when it sells units. What stands on it is
/// prepared for both.
/// </summary>
public class GeneratorUIBuyButton : StyledButton
{
    [Stored] public Label buyPriceText = null!;
    [Stored] public ButtonStateSprites purchasedBuyButtonSprites = new();
    [Stored] public ButtonStateSprites affordableBuyButtonSprites = new();
    [Stored] public ButtonStateSprites unaffordableBuyButtonSprites = new();

    /// <summary>What the button shows while it sells the room, and while it sells units; the places that it takes then.</summary>
    [Stored] public SceneObject? generatorOffer;
    [Stored] public SceneObject? unitsOffer;
    [Stored] public Rect generatorPlace;
    [Stored] public Rect unitsPlace;

    private GeneratorBuyButtonState? _shown;

    /// <summary>Units are bought as quickly as one can click.</summary>
    protected override bool TakesDoubleClicks => true;

    public void SetBuyButton(GeneratorBuyButtonState state, string priceText, ButtonStateOverrider? buttonStateOverrider)
    {
        SetInteractable(IsBuyButtonInteractable(state, buttonStateOverrider));
        SetBuyText(priceText);
        SetButtonStateSprites(state);
    }

    public void SetInteractable(bool interactable)
    {
        if (Interactable != interactable)
            Interactable = interactable;
    }

    public void SetBuyText(string text) => buyPriceText.Text = text;

    /// <summary>A flow may hold the button back.</summary>
    public static bool IsBuyButtonInteractable(GeneratorBuyButtonState state, ButtonStateOverrider? buttonStateOverrider) =>
        state is GeneratorBuyButtonState.UnitsAffordable or GeneratorBuyButtonState.GeneratorAffordable && buttonStateOverrider is not { InteractableState: false };

    private void SetButtonStateSprites(GeneratorBuyButtonState state)
    {
        if (_shown == state)
            return;
        _shown = state;
        SetStateSprites(state switch
        {
            GeneratorBuyButtonState.GeneratorAffordable => affordableBuyButtonSprites,
            GeneratorBuyButtonState.GeneratorUnaffordable => unaffordableBuyButtonSprites,
            _ => purchasedBuyButtonSprites,
        });
        var sellsUnits = state is GeneratorBuyButtonState.UnitsAffordable or GeneratorBuyButtonState.UnitsUnaffordable;
        if (unitsOffer is not null)
            unitsOffer.Active = sellsUnits;
        if (generatorOffer is not null)
            generatorOffer.Active = !sellsUnits;
        var place = sellsUnits ? unitsPlace : generatorPlace;
        if (place.Width > 0)
            Object.Place(place.X, place.Y, place.Width, place.Height);
        var canPay = state is GeneratorBuyButtonState.UnitsAffordable or GeneratorBuyButtonState.GeneratorAffordable;
        buyPriceText.Color = canPay ? Color.White : Palette.Unaffordable;
    }
}

/// <summary>A room's two bars on the way to its next unit target: the units owned, and beyond them those that could be bought now.</summary>
public class GeneratorUIUnitSlider : Component
{
    /// <summary>Of the way that is left, each second takes this much (as a power of e).</summary>
    private const float Growth = 14;

    [Stored] public Image currentUnitsBar = null!;
    [Stored] public Image affordableUnitsBar = null!;
    [Stored] public ClipPlayer? flash;

    private float _current;
    private float _affordable;

    public void ConfigureSlider(float current, float affordable)
    {
        UpdateCurrentUnitsBarFillAmount(current);
        UpdateAffordableUnitsBarFillAmount(affordable);
    }

    public void ResetSlider() => ConfigureSlider(0, 0);

    public void UpdateCurrentUnitsBarFillAmount(float fill) => _current = fill;

    public void UpdateAffordableUnitsBarFillAmount(float fill) => _affordable = fill;

    public void MaxUnitBuySequence()
    {
        currentUnitsBar.FillAmount = _current = 1;
        flash?.Play();
    }

    protected override void LateUpdate()
    {
        Grow(currentUnitsBar, _current);
        Grow(affordableUnitsBar, _affordable);
    }

    /// <summary>Bars grow softly and fall at once.</summary>
    private static void Grow(Image bar, float fill)
    {
        var left = fill - bar.FillAmount;
        bar.FillAmount = left < 0.004f ? fill : fill - left * MathF.Exp(-Growth * GameTime.UnscaledDelta);
    }
}

/// <summary>A room's name and, once it is bought, its level.</summary>
public class RoomSign : Component
{
    private const float LargestText = 30;
    private const float RoomBesideButton = 222;

    [Stored] public Label nameText = null!;
    [Stored] public Box plate = null!;
    [Stored] public Caption level = null!;

    public void Show(string name, int shownLevel)
    {
        nameText.Text = name;
        ShowLevel(shownLevel);
    }

    /// <summary>0 for a room that is not bought.</summary>
    public void ShowLevel(int shownLevel)
    {
        var isBought = shownLevel > 0;
        level.Object.Active = isBought;
        level.Text = $"{shownLevel}";
        nameText.Color = isBought ? Color.White : Palette.QuietOnNight;
        // The badge takes the sign's beginning, and the automate button the other end of the wall.
        var start = isBought ? 44 : 20;
        nameText.Style = nameText.Style.At(LargestText);
        var width = nameText.PreferredSize().X;
        var room = isBought ? RoomBesideButton - start : 360;
        if (width > room)
        {
            nameText.Style = nameText.Style.At(LargestText * room / width);
            width = room;
        }
        nameText.Object.Place(start, 0, width + 10, 48);
        plate.Object.Place(isBought ? 34 : 12, isBought ? 14 : 16, start + width + 20, 48);
    }
}
