using System.Collections;

namespace Harrowdell.Utils;

/// <summary>A scene component that anybody finds by its class, also before it has woken.</summary>
public abstract class Singleton<T> : Component where T : Component
{
    private static readonly HostLocal<T?> instance = new();

    public static T Instance
    {
        get
        {
            if (!instance.Value.IsAlive())
                instance.Value = GameHost.Current.Scenes.Find<T>();
            return instance.Value!;
        }
    }

    protected override void Created()
    {
        if (instance.Value.IsAlive() && instance.Value != this)
            Object.Destroy();
        else
            instance.Value = (T)(Component)this;
    }

    protected override void Destroyed()
    {
        if (instance.Value == this)
            instance.Value = null;
    }
}

/// <summary>Such a component that survives scene loads.</summary>
public abstract class PersistentSingleton<T> : Singleton<T> where T : Component
{
    protected override void Created()
    {
        base.Created();
        if (this.IsAlive())
            Object.Keep();
    }
}

/// <summary>Runs the routines of plain objects; they outlive the scenes.</summary>
public class CoroutineHelper : Component
{
    private static readonly HostLocal<CoroutineHelper?> _instance = new();

    public static CoroutineHelper Instance
    {
        get
        {
            if (!_instance.Value.IsAlive())
                _instance.Value = GameHost.Current.Scenes.Kept.Add("CoroutineHelper").Add<CoroutineHelper>();
            return _instance.Value!;
        }
    }

    /// <summary>Waits in real time, also while the game is paused. For no time it does not wait at all.</summary>
    public static IEnumerator WaitForRealSeconds(float time)
    {
        var end = GameTime.RealSeconds + time;
        while (GameTime.RealSeconds < end)
            yield return null;
    }
}
