namespace Marrowby.UI;

/// <summary>A sign that points at a button: a click on it presses that button.</summary>
public class Signpost : Component, IPointerClickHandler
{
    [Stored] public BaseButton button = null!;

    public void OnPointerClick(PointerEvent pointer) => button.Clicked();
}
