using System.Collections;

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

    /// <summary>Whether the component takes part: a disabled one gets no frames and is not drawn. Its routines go on.</summary>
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

    /// <summary>Told, live or not, when the component was put on its object, and when the object got another parent and kept its place or not.</summary>
    internal virtual void ParentChanged(bool keptPlace) { }

    /// <summary>The newest routine that this component started; each knows the one before it.</summary>
    internal Routine? Routines { get; set; }

    /// <summary>Where the component stands in the lists of those that want frames, counted from 1.</summary>
    internal FrameSlots Slots;

    internal FrameHooks Hooks => field ??= FrameHooks.Of(GetType());

    /// <summary>A fresh component of the same class; its stored fields are still to be copied.</summary>
    internal virtual Component Twin()
    {
        var twin = Records.New(this);
        twin._isEnabled = _isEnabled;
        return twin;
    }

    internal void RunCreated()
    {
        if (WasCreated || IsDestroyed)
            return;
        WasCreated = true;
        if (!Hooks.Created)
            return;
        try
        {
            Created();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    internal void RunStarted()
    {
        if (WasStarted || !IsRunning || IsDestroyed)
            return;
        WasStarted = true;
        try
        {
            Started();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    internal void RunDestroyed()
    {
        SetRunning(false);
        if (!WasCreated)
            return;
        try
        {
            Destroyed();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    internal void SetRunning(bool running)
    {
        if (IsRunning == running || (running && IsDestroyed))
            return;
        IsRunning = running;
        var scenes = GameHost.Current.Scenes;
        try
        {
            if (running)
            {
                scenes.Register(this);
                Enabled();
            }
            else
            {
                scenes.Unregister(this);
                Disabled();
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
