namespace Engine;

/// <summary>Takes every touch on the screen that nothing else took: the world that is dragged about.</summary>
public class TouchSurface : Component
{
    protected internal override void Enabled() => GameHost.Current.Part<InputSystem>().Surfaces.Add(this);

    protected internal override void Disabled() => GameHost.Current.Part<InputSystem>().Surfaces.Remove(this);
}
