using Services;

namespace Harrowdell.Utils;

/// <summary>Asks the player for permissions of the device and tells the answer once the game is back from the system's question.</summary>
public class PermissionManager : Component
{
    public const string WRITE_EXTERNAL_STORAGE = "WRITE_EXTERNAL_STORAGE";

    private static readonly HostLocal<PermissionManager?> _instance = new();
    private static readonly HostLocal<List<PermissionCallback>> callbacks = new(() => []);

    /// <summary>Must be called once before anyone waits for an answer.</summary>
    public static void Init()
    {
        if (!_instance.Value.IsAlive())
            _instance.Value = GameHost.Current.Scenes.Kept.Add("QvPermissionManager").Add<PermissionManager>();
    }

    /// <summary>Calls back at once when the permission is there already, else after the player's answer.</summary>
    public static void TryRequestPermission(string permission, Action? permittedCallback, Action? deniedCallback)
    {
        if (HasPermission(permission))
        {
            permittedCallback?.Invoke();
            return;
        }
        callbacks.Value.Add(new PermissionCallback(permission, permittedCallback, deniedCallback));
        RequestPermission(permission);
    }

    public static bool HasPermission(string permission) => Platform.Current.HasPermission(permission);

    public static void RequestPermission(string permission) => Platform.Current.RequestPermission(permission);

    public static bool HasRequestedPermission(string permission) => Platform.Current.HasRequestedPermission(permission);

    /// <summary>Tells everybody who waits. Who asks again meanwhile waits for the next answer.</summary>
    public static void CheckCallbacks()
    {
        var waiting = callbacks.Value;
        callbacks.Value = [];
        foreach (var one in waiting)
        {
            var answer = HasPermission(one.permission) ? one.permittedCallback : one.deniedCallback;
            answer?.Invoke();
        }
    }

    protected override void Created() => GameHost.Current.Paused += OnApplicationPause;

    protected override void Destroyed() => GameHost.Current.Paused -= OnApplicationPause;

    private static void OnApplicationPause(bool isPaused)
    {
        if (!isPaused)
            CheckCallbacks();
    }

    /// <summary>Somebody who waits for the player's answer.</summary>
    public readonly record struct PermissionCallback(string permission, Action? permittedCallback, Action? deniedCallback);
}
