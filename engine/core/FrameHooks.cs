using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Which hooks a component class really has, so that the others cost nothing.</summary>
internal sealed record FrameHooks(bool Created, bool Started, bool FixedUpdate, bool Update, bool LateUpdate, int CreateOrder)
{
    private static readonly ConcurrentDictionary<Type, FrameHooks> Known = new();

    public static FrameHooks Of(Type type) => Known.GetOrAdd(type, static type => new FrameHooks(
        Has(type, nameof(Component.Created)),
        Has(type, nameof(Component.Started)),
        Has(type, nameof(Component.FixedUpdate)),
        Has(type, nameof(Component.Update)),
        Has(type, nameof(Component.LateUpdate)),
        type.GetCustomAttribute<CreateOrderAttribute>(true)?.Order ?? 0));

    private static bool Has(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, Type.EmptyTypes)!.DeclaringType != typeof(Component);
}

[InlineArray(3)]
internal struct FrameSlots
{
    private int _first;
}

/// <summary>Components with one frame hook, in the order they were enabled; safe to change while it runs.</summary>
internal sealed class FrameList(int slot, Action<Component> hook)
{
    private readonly List<Component?> _components = [];
    private int _holes;

    public void Add(Component component)
    {
        _components.Add(component);
        component.Slots[slot] = _components.Count;
    }

    public void Remove(Component component)
    {
        var place = component.Slots[slot];
        if (place == 0)
            return;
        _components[place - 1] = null;
        component.Slots[slot] = 0;
        _holes++;
    }

    public void Run()
    {
        // What is enabled meanwhile waits for the next frame.
        var count = _components.Count;
        for (var i = 0; i < count; i++)
        {
            if (_components[i] is not { IsDestroyed: false } component)
                continue;
            try
            {
                hook(component);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
        if (_holes > 0)
            Close();
    }

    private void Close()
    {
        var next = 0;
        for (var i = 0; i < _components.Count; i++)
        {
            if (_components[i] is not { } component)
                continue;
            _components[next++] = component;
            component.Slots[slot] = next;
        }
        _components.RemoveRange(next, _components.Count - next);
        _holes = 0;
    }
}
