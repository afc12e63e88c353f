namespace Marrowby.Common;

public static partial class Utils
{
    /// <summary>The ends of a fade.</summary>
    public static class Vfx
    {
        public const float MaxAlpha = 1;
        public const float MinAlpha = 0;
    }
}
