namespace Marrowby.Common.Experimental;

/// <summary>A scene component of which one instance is known by its class. A second one destroys its own object.</summary>
public abstract class Singleton<T> : RegisteredHolmBehaviour where T : Component
{
    private static readonly HostLocal<T?> instance = new();

    /// <summary>The registered component; null while there is none, which <see cref="Exists"/> tells.</summary>
    public static T Instance => instance.Value.IsAlive() ? instance.Value : null!;

    public static bool Exists => instance.Value.IsAlive();

    protected override void Register()
    {
        if (!Exists)
        {
            instance.Value = (T)(Component)this;
            base.Register();
        }
        else if (Instance != this)
        {
            CleanUpDuplicateSingleton();
        }
    }

    protected override void Deregister()
    {
        if (instance.Value != this)
            return;
        base.Deregister();
        instance.Value = null;
    }

    protected virtual void CleanUpDuplicateSingleton() => Object.Destroy();
}

/// <summary>A singleton that survives scene loads.</summary>
public abstract class PersistentSingleton<T> : Singleton<T> where T : Component
{
    protected virtual bool DontDestroy => true;

    protected override void Register()
    {
        if (!Exists)
        {
            Object.Parent = null;
            MakePersistent();
        }
        base.Register();
    }

    protected virtual void MakePersistent()
    {
        if (DontDestroy)
            Object.Keep();
    }
}

/// <summary>A singleton that goes with its scene, unless it says that it never reloads.</summary>
public abstract class ReloadablePersistentSingleton<T> : PersistentSingleton<T> where T : Component
{
    protected virtual bool NeverReload => false;

    protected override bool DontDestroy => NeverReload;
}

/// <summary>A singleton that stands in no scene: it is made before the first one loads, or when it is first needed.</summary>
public abstract class AutoPersistentSingleton<T> : PersistentSingleton<T> where T : Component, new()
{
    /// <summary>The instance, made now when there is none.</summary>
    public static T ForcedInstance
    {
        get
        {
            ExternalLoad();
            return Instance;
        }
    }

    public static bool ExternalLoad()
    {
        AutoInstantiateOnBeforeSceneLoad();
        return Exists;
    }

    protected static void AutoInstantiateOnBeforeSceneLoad()
    {
        if (Exists)
            return;
        Utils.AutoInstantiate.FromScript<T>();
        if (Exists)
            Log.Info($"{typeof(T).FullName} created.");
        else
            Log.Error($"{typeof(T).FullName} failed to load!");
    }
}
