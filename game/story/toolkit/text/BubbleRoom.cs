namespace StorySequence;

/// <summary>Finds the place nearest to where a bubble would like to be at which it lies within the border and neither it nor its tail covers a face.</summary>
internal sealed class BubbleRoom(Rect area, List<ActorHead> heads)
{
    /// <summary>No tail grows out of a bubble's round corner, nor right beside it.</summary>
    public const float Corner = 84;

    /// <summary>Costs are in pixels of moving a bubble up.</summary>
    public const float NarrowingCost = 420;

    private const float SidewaysCost = 0.25f;
    private const float SinkingCost = 3;
    private const float AstrayCost = 2;
    private const float CoveringCost = 10_000;
    private const float HatCost = 110;
    private const float Step = 12;

    /// <param name="wanted">Where the bubble would like to be.</param>
    /// <param name="plate">How far its name plate stands out above it.</param>
    /// <param name="tail">How far its tail reaches below it; above it when less than 0.</param>
    /// <param name="tipX">Where the tail should point.</param>
    /// <param name="shoulder">How far from its sides a tail can begin.</param>
    /// <param name="tailAt">What the tail covers when the bubble lies at a place.</param>
    public (Rect Place, float Cost) Find(Rect wanted, float plate, float tail, float? tipX, float shoulder, Func<Rect, Rect> tailAt)
    {
        var (above, below) = (MathF.Max(plate, -tail), MathF.Max(0, tail));
        var (right, top) = (area.Right - wanted.Width, area.Top - above - wanted.Height);
        var best = (Place: wanted, Cost: float.PositiveInfinity);
        foreach (var x in Steps(wanted.X, MathF.Min(area.Left, area.Center.X - wanted.Width / 2), right))
        {
            var astray = tipX is { } tip ? MathF.Max(0, MathF.Max(x + shoulder - tip, tip - (x + wanted.Width - shoulder)) - Corner / 2) : 0;
            foreach (var y in Steps(wanted.Y, area.Bottom + below, top))
            {
                var away = (y - wanted.Y) * (tail < 0 ? -1 : 1);
                var cost = MathF.Abs(x - wanted.X) * (tipX is null ? 2 : SidewaysCost) + astray * AstrayCost + (away < 0 ? -away * SinkingCost : away);
                if (cost >= best.Cost)
                    continue;
                var place = wanted with { X = x, Y = y };
                var (body, tailRoom) = (place with { Height = place.Height + plate }, tailAt(place));
                foreach (var head in heads)
                    cost += head.Face.Overlaps(body) || head.Face.Overlaps(tailRoom) ? CoveringCost : head.WithHat.Overlaps(body) ? HatCost : 0;
                if (cost < best.Cost)
                    best = (place, cost);
            }
        }
        return best;
    }

    private static IEnumerable<float> Steps(float wanted, float least, float most)
    {
        yield return Math.Clamp(wanted, least, MathF.Max(least, most));
        for (var at = least; at <= most; at += Step)
            yield return at;
    }
}
