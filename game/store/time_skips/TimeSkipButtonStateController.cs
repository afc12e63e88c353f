namespace Vessick.Presentation;

[Record]
public struct TimeSkipButtonState(Color innerBase, Color gradient, Color itemShadow, Color burstRay)
{
    [Stored] public Color innerBase = innerBase;
    [Stored] public Color gradient = gradient;
    [Stored] public Color itemShadow = itemShadow;
    [Stored] public Color burstRay = burstRay;
}

/// <summary>How a time skip's picture looks while it can be used, and while not.</summary>
public class TimeSkipButtonStateController : Component
{
    [Stored] public Image innerBaseImage = null!;
    [Stored] public Image gradientImage = null!;
    [Stored] public Image itemShadowImage = null!;
    [Stored] public Image burstRayImage = null!;
    [Stored] public SceneObject inactiveIcon = null!;
    [Stored] public TimeSkipButtonState activeState;
    [Stored] public TimeSkipButtonState inactiveState;

    public void ChangeState(bool canActivate)
    {
        var state = canActivate ? activeState : inactiveState;
        (innerBaseImage.Color, gradientImage.Color, itemShadowImage.Color, burstRayImage.Color) = (state.innerBase, state.gradient, state.itemShadow, state.burstRay);
        inactiveIcon.Active = !canActivate;
    }
}
