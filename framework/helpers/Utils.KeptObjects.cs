namespace Marrowby.Common;

/// <summary>Small helpers that every screen shares, one file to a subject.</summary>
public static partial class Utils
{
    /// <summary>The root objects that survive a change of scene.</summary>
    public static List<SceneObject> GetDontDestroyOnLoadRootObjects() => [.. GameHost.Current.Scenes.Kept.Roots];
}
