using System.Numerics;

namespace Engine;

/// <summary>Moves one value, of up to four numbers, from where it stands at the first step to its end.</summary>
public abstract class ValueTween : Tween
{
    private protected ValueTween(object? target, float seconds) : base(target, seconds) { }

    /// <summary>Adds its steps to whatever others do to the value at the same time; the end is a distance.</summary>
    public ValueTween Additive()
    {
        IsAdditive = true;
        return this;
    }

    private protected bool IsAdditive { get; private set; }
}

/// <summary>The one tween behind all shortcuts: it reads and writes a property of its owner.</summary>
internal sealed class ValueTween<TOwner>(
    object? target, TOwner owner, Func<TOwner, Vector4> get, Action<TOwner, Vector4> set, Vector4 end, float seconds) : ValueTween(target, seconds)
{
    private Vector4 _start;
    private Vector4 _way;
    private float _shown;

    private protected override void Begin()
    {
        _start = get(owner);
        _way = IsAdditive ? end : end - _start;
    }

    private protected override void Show(float share)
    {
        if (IsAdditive)
            set(owner, get(owner) + _way * (share - _shown));
        else if (share == 1)
            set(owner, end);
        else
            set(owner, _start + _way * share);
        _shown = share;
    }
}
