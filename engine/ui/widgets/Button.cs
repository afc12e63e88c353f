namespace Engine;

/// <summary>Calls its listeners when it is pressed and released.</summary>
public class Button : Control, IPointerClickHandler, ISubmitHandler
{
    /// <summary>What a press does, in the order of adding; null removes all.</summary>
    public Action? Clicked { get; set; }

    public virtual void OnPointerClick(PointerEvent pointer) => Click();

    public virtual void OnSubmit() => Click();

    /// <summary>As if it had been pressed.</summary>
    public void Click()
    {
        if (IsActiveAndEnabled && CanInteract)
            Clicked.Each();
    }
}
