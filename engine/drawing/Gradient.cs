namespace Engine;

/// <summary>Colours along a way from 0 to 1: of a trail from its head to its end, of a particle over its life.</summary>
public sealed class Gradient
{
    private readonly (float At, Color Color)[] _keys;

    public Gradient(params (float At, Color Color)[] keys) =>
        _keys = keys.Length > 0 ? keys : throw new ArgumentException("A gradient needs at least one colour.", nameof(keys));

    public static Gradient Of(Color color) => new((0, color));

    public static Gradient Between(Color start, Color end) => new((0, start), (1, end));

    public IReadOnlyList<(float At, Color Color)> Keys => _keys;

    public Color At(float share)
    {
        if (share <= _keys[0].At)
            return _keys[0].Color;
        for (var i = 1; i < _keys.Length; i++)
        {
            var (end, color) = _keys[i];
            if (share > end)
                continue;
            var (start, before) = _keys[i - 1];
            return end == start ? color : Color.Lerp(before, color, (share - start) / (end - start));
        }
        return _keys[^1].Color;
    }
}
