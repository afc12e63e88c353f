namespace Marrowby.UI;

/// <summary>Turns all the time, also while the game stands still.</summary>
public class Turning : Component
{
    [Stored] public float degreesPerSecond;

    protected override void Update() => Object.LocalRotation = (Object.LocalRotation + degreesPerSecond * GameTime.UnscaledDelta) % 360;
}
