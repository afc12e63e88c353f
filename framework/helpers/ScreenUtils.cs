using System.Numerics;

namespace Vessick.Common;

public static class ScreenUtils
{
    /// <summary>In pixels.</summary>
    public static Vector2 ScreenSize => Screen.Size;

    public static float ScreenAspectRatio => ScreenSize.X / ScreenSize.Y;
}
