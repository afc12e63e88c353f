using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Engine;

/// <summary>Lets some components be created before others of the same scene: the lowest order first, 0 when absent.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CreateOrderAttribute : Attribute
{
    public CreateOrderAttribute(int order) => Order = order;

    public int Order { get; }
}

/// <summary>
/// What a scene object can do. The engine calls the hooks below; fields marked <see cref="StoredAttribute"/> are its design and are copied with it.
/// </summary>
public abstract class Component : IShared
{
    private bool _isEnabled = true;

    /// <summary>The object this component stands on.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>Whether the component takes part: a disabled one gets no frames and is not drawn.</summary>
    public bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled == value)
                return;
            _isEnabled = value;
            if (WasCreated && !IsDestroyed && Object.ActiveInHierarchy)
                SetRunning(value);
        }
    }

    public bool IsActiveAndEnabled => _isEnabled && !IsDestroyed && Object.ActiveInHierarchy;

    internal bool WasCreated { get; private set; }

    internal bool IsRunning { get; private set; }

    internal bool WasStarted { get; private set; }

    internal bool IsDestroyed { get; set; }

    public T? Get<T>() where T : class => Object.Get<T>();

    public void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Starts a routine that ends with this object; its first step runs inside this call.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    /// <summary>Removes only this component, at the end of the frame.</summary>
    public void Destroy() => Object.DestroyComponent(this, now: false);

    public void DestroyNow() => Object.DestroyComponent(this, now: true);

    /// <summary>Once, when the object is first active in the hierarchy.</summary>
    protected internal virtual void Created() { }

    protected internal virtual void Enabled() { }

    /// <summary>Once, before the first update.</summary>
    protected internal virtual void Started() { }

    protected internal virtual void FixedUpdate() { }

    protected internal virtual void Update() { }

    protected internal virtual void LateUpdate() { }

    protected internal virtual void Disabled() { }

    /// <summary>Only if <see cref="Created"/> ran.</summary>
    protected internal virtual void Destroyed() { }

    /// <summary>A fresh component of the same class; its stored fields are still to be copied.</summary>
    internal Component Twin()
    {
        var twin = (Component)Activator.CreateInstance(GetType(), nonPublic: true)!;
        twin._isEnabled = _isEnabled;
        return twin;
    }

    /// <summary>Told, live or not, when the component was put on its object, and when the object got another parent and kept its place or not.</summary>
    internal virtual void ParentChanged(bool keptPlace) { }

    internal FrameHooks Hooks => FrameHooks.Of(GetType());

    internal void RunCreated()
    {
        if (WasCreated || IsDestroyed)
            return;
        WasCreated = true;
        GameHost.Current.Guard(Created);
    }

    internal void RunStarted()
    {
        if (WasStarted || IsDestroyed)
            return;
        WasStarted = true;
        GameHost.Current.Guard(Started);
    }

    internal void RunDestroyed()
    {
        SetRunning(false);
        if (WasCreated)
            GameHost.Current.Guard(Destroyed);
    }

    internal void SetRunning(bool running)
    {
        if (IsRunning == running || (running && IsDestroyed))
            return;
        IsRunning = running;
        var host = GameHost.Current;
        if (running)
        {
            host.Scenes.Register(this);
            host.Guard(Enabled);
        }
        else
        {
            host.Scenes.Unregister(this);
            host.Guard(Disabled);
        }
    }
}

/// <summary>Which frame hooks a component class really has, so that the others cost nothing.</summary>
internal sealed record FrameHooks(bool Started, bool FixedUpdate, bool Update, bool LateUpdate, int CreateOrder)
{
    private static readonly ConcurrentDictionary<Type, FrameHooks> Known = new();

    public static FrameHooks Of(Type type) => Known.GetOrAdd(type, static type => new FrameHooks(
        Has(type, nameof(Component.Started)),
        Has(type, nameof(Component.FixedUpdate)),
        Has(type, nameof(Component.Update)),
        Has(type, nameof(Component.LateUpdate)),
        type.GetCustomAttribute<CreateOrderAttribute>(true)?.Order ?? 0));

    private static bool Has(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, Type.EmptyTypes)!.DeclaringType != typeof(Component);
}

public static class Life
{
    /// <summary>False for null and for anything destroyed, from the moment of the destroying call on.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? reference) => reference switch
    {
        null => false,
        Component component => !component.IsDestroyed,
        SceneObject sceneObject => !sceneObject.IsDestroyed,
        _ => true,
    };
}
