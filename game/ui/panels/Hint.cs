namespace Marrowby.UI;

/// <summary>Lets something that is no button answer a click with what it is for.</summary>
public class Hint : Component, IPointerClickHandler
{
    [Stored] public Tooltip tooltip = null!;
    [Stored] public string term = "";

    public void OnPointerClick(PointerEvent pointer)
    {
        AudioManager.PlayOneShot("UI_ButtonPress");
        tooltip.Say(term);
    }
}
