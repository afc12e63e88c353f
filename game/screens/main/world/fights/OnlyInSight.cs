namespace Vessick.Presentation;

/// <summary>Switches something off while the camera does not see this object's box, so that it is silent and costs nothing.</summary>
public class OnlyInSight : Component
{
    /// <summary>A share of the view's height: the camera may still move in this frame.</summary>
    private const float Margin = 0.05f;

    [Stored] public Box box = null!;
    [Stored] public SceneObject shown = null!;

    protected override void LateUpdate()
    {
        if (CameraManager.Instance?.MainCamera is not { } camera)
        {
            shown.Active = true;
            return;
        }
        var area = box.LocalRect.Transformed(Object.WorldMatrix);
        var foot = camera.WorldToViewport(new(area.X, area.Y)).Y;
        var top = camera.WorldToViewport(new(area.X, area.Y + area.Height)).Y;
        shown.Active = MathF.Max(foot, top) > -Margin && MathF.Min(foot, top) < 1 + Margin;
    }
}
