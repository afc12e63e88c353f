using System.Numerics;

namespace Engine;

/// <summary>A ribbon that follows its object through the world and fades behind it.</summary>
public class Trail : WorldVisual
{
    /// <summary>Seconds after which a piece of the ribbon is gone.</summary>
    [Stored] public float Lifetime = 0.4f;

    /// <summary>In design pixels, at the head.</summary>
    [Stored] public float Width = 40;

    /// <summary>In design pixels, at the end.</summary>
    [Stored] public float EndWidth;

    /// <summary>From the head to the end.</summary>
    [Stored] public Gradient Gradient = Gradient.Between(Color.White, Color.Clear);

    // Places in the world, the newest last, and when the object was there.
    private readonly List<(Vector2 Place, float Time)> _way = [];
    private float _time;

    public override Rect LocalBounds
    {
        get
        {
            if (_way.Count == 0)
                return default;
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (var (place, _) in _way)
            {
                var local = Object.WorldToLocal(place);
                (min, max) = (Vector2.Min(min, local), Vector2.Max(max, local));
            }
            var reach = MathF.Max(Width, EndWidth) / 2 * PixelSize;
            return new Rect(min.X - reach, min.Y - reach, max.X - min.X + 2 * reach, max.Y - min.Y + 2 * reach);
        }
    }

    /// <summary>Forgets the way so far: for an object that was put elsewhere.</summary>
    public void Clear() => _way.Clear();

    protected internal override void Enabled() => Clear();

    protected internal override void LateUpdate()
    {
        _time += GameTime.Delta;
        var gone = 0;
        while (gone < _way.Count && _time - _way[gone].Time > Lifetime)
            gone++;
        _way.RemoveRange(0, gone);
        var place = Object.Position;
        if (_way.Count == 0 || _way[^1].Place != place)
            _way.Add((place, _time));
    }

    protected internal override void Draw(Brush brush)
    {
        if (_way.Count < 2 || !Matrix3x2.Invert(Object.WorldMatrix, out var toLocal))
            return;
        Span<Vector2> points = stackalloc Vector2[4];
        var last = Color.Clear;
        for (var i = _way.Count - 1; i >= 0; i--)
        {
            // Each piece begins with the edge at which the last one ended.
            var at = Vector2.Transform(_way[i].Place, toLocal);
            var before = Vector2.Transform(_way[Math.Max(i - 1, 0)].Place, toLocal);
            var after = Vector2.Transform(_way[Math.Min(i + 1, _way.Count - 1)].Place, toLocal);
            var age = Math.Clamp((_time - _way[i].Time) / Lifetime, 0, 1);
            var way = after - before;
            var across = new Vector2(-way.Y, way.X) * ((Width + (EndWidth - Width) * age) / 2 * brush.PixelSize / MathF.Max(way.Length(), 1e-6f));
            points[2] = at + across;
            points[3] = at - across;
            var color = Color * Gradient.At(age);
            if (i < _way.Count - 1)
                brush.Corners(Shapes.Stripe, Brush.WholePicture, points, Matrix3x2.Identity, [last, last, color, color]);
            (points[0], points[1], last) = (points[3], points[2], color);
        }
    }
}
