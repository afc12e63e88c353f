namespace Engine;

/// <summary>
/// A value that belongs to one running host: what a static door (a singleton's Instance, a class-wide event) keeps its state in.
/// Tests that run side by side, and a host started anew, each see a value of their own.
/// </summary>
public sealed class HostLocal<T>
{
    private readonly int _slot = HostSlots.Next();
    private readonly Func<T>? _create;

    public HostLocal(Func<T>? create = null) => _create = create;

    public T Value
    {
        get => Held().Value;
        set => Held(create: false).Value = value;
    }

    private Holder Held(bool create = true)
    {
        var slots = GameHost.Current.Slots;
        if (slots.Find(_slot) is { } held)
            return (Holder)held;
        var made = new Holder();
        if (create && _create is not null)
            made.Value = _create();
        return (Holder)slots.Put(_slot, made);
    }

    private sealed class Holder
    {
        public T Value = default!;
    }
}

/// <summary>One host's values of all <see cref="HostLocal{T}"/>; tasks on other threads may ask, too.</summary>
internal sealed class HostSlots
{
    private static int s_count;

    private readonly Lock _adding = new();
    private object?[] _held = new object?[64];

    public static int Next() => Interlocked.Increment(ref s_count) - 1;

    public object? Find(int slot)
    {
        var held = Volatile.Read(ref _held);
        return slot < held.Length ? Volatile.Read(ref held[slot]) : null;
    }

    /// <summary>Keeps whichever value came first.</summary>
    public object Put(int slot, object made)
    {
        lock (_adding)
        {
            if (slot >= _held.Length)
            {
                var larger = new object?[Math.Max(slot + 1, _held.Length * 2)];
                _held.CopyTo(larger, 0);
                Volatile.Write(ref _held, larger);
            }
            return _held[slot] ??= made;
        }
    }
}
