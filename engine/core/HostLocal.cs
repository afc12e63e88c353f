namespace Engine;

/// <summary>
/// A value that belongs to one running host: what a static door (a singleton's Instance, a class-wide event) keeps its state in.
/// Tests that run side by side, and a host started anew, each see a value of their own.
/// </summary>
public sealed class HostLocal<T>
{
    private readonly Func<T>? _create;

    public HostLocal(Func<T>? create = null) => _create = create;

    public T Value
    {
        get
        {
            var slots = GameHost.Current.Slots;
            if (!slots.TryGetValue(this, out var held))
                slots[this] = held = new Holder { Value = _create is null ? default! : _create() };
            return ((Holder)held).Value;
        }
        set
        {
            var slots = GameHost.Current.Slots;
            if (slots.TryGetValue(this, out var held))
                ((Holder)held).Value = value;
            else
                slots[this] = new Holder { Value = value };
        }
    }

    private sealed class Holder
    {
        public T Value = default!;
    }
}
