using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Keeps a picture of all that lies below its object and draws it anew only when something in it changes: for what moves as a whole and
/// rarely looks different, such as the cards of a list that scrolls. The picture lies on whole pixels.
/// </summary>
public sealed class StillGroup : Component
{
    /// <summary>The card that comes into view takes the lists of one that has left it.</summary>
    private static readonly HostLocal<Stack<DrawList>> SpareLists = new(() => new Stack<DrawList>());

    private DrawList? _now;
    private DrawList? _last;
    private SKSurface? _surface;
    private SKRect _bounds;
    private int _version;
    private int _paintedVersion = -1;

    /// <summary>Whether it has no picture yet, not even an old one.</summary>
    internal bool IsNew => _surface is null;

    /// <summary>What the group consists of, in pixels around its object's position.</summary>
    internal DrawList Begin()
    {
        var next = _last ?? TakeList();
        _last = _now ?? TakeList();
        _now = next;
        _now.BeginApart();
        return _now;
    }

    /// <summary>Takes what was drawn since <see cref="Begin"/>; answers the rectangle around it and a number that grows with each change.</summary>
    internal (SKRect Bounds, int Version) End()
    {
        if (!_now!.Compare(_last!))
            _version++;
        _bounds = _now.BoundsOf(0, _now.Count);
        return (_bounds, _version);
    }

    /// <summary>Whether the group may be seen in some part of the screen; one that cannot be gives its picture back.</summary>
    internal bool IsSeen(in SKRect clip, SKPoint at, in Matrix3x2 toScreen)
    {
        var place = _bounds;
        place.Offset(at);
        // What was never drawn is judged by its box, generously: a long list opens without preparing what lies far below.
        if (_bounds.IsEmpty && Get<Box>() is { } box)
        {
            place = box.LocalRect.Transformed(toScreen).ToSkia();
            place.Inflate(place.Width / 4, place.Height / 4);
        }
        if (place.Width <= 0 || place.IntersectsWith(clip))
            return true;
        Drop();
        return false;
    }

    internal SKSurface Paint(SkiaPainter painter, SKSurface target)
    {
        // A picture of the screen is taken in plain memory, while the window is drawn by the graphics card.
        if (_surface is not null && _paintedVersion == _version && _surface.Context?.Handle == target.Context?.Handle)
            return _surface;
        _surface?.Dispose();
        _surface = SkiaPainter.NewSurface(target, _bounds.Size);
        painter.PaintApart(_now!, _surface, _bounds.Location);
        _paintedVersion = _version;
        return _surface;
    }

    protected internal override void Disabled() => Drop();

    /// <summary>Where the group stands moves all sums a little; what is left of them after this is the same everywhere.</summary>
    internal static Matrix3x2 Settle(Matrix3x2 matrix)
    {
        const float Steps = 64;
        matrix.M31 = MathF.Round(matrix.M31 * Steps) / Steps;
        matrix.M32 = MathF.Round(matrix.M32 * Steps) / Steps;
        return matrix;
    }

    internal static void ForgetSpareLists() => SpareLists.Value.Clear();

    private static DrawList TakeList()
    {
        var list = SpareLists.Value.TryPop(out var spare) ? spare : new DrawList();
        list.BeginApart();
        return list;
    }

    private static void GiveBack(ref DrawList? list)
    {
        if (list is null)
            return;
        list.Dispose();
        SpareLists.Value.Push(list);
        list = null;
    }

    private void Drop()
    {
        GiveBack(ref _now);
        GiveBack(ref _last);
        _surface?.Dispose();
        _surface = null;
    }
}
