using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// All that one frame draws, in order. Pictures join an earlier call of their page when nothing drawn since then lies beneath them,
/// so a list of a hundred rows is one call for all its panels and icons.
/// </summary>
internal sealed class DrawList : IDisposable
{
    /// <summary>How far back a picture looks for a call to join: more costs more than it saves.</summary>
    private const int LookBack = 32;

    private const float Far = 1 << 14;

    private readonly List<DrawCommand> _commands = [];
    private readonly Stack<int> _layers = new();

    // Nothing joins a call before the last beginning or end of a layer.
    private int _barrier;

    public int Count { get; private set; }

    public SKRect Screen { get; private set; }

    public DrawCommand this[int index] => _commands[index];

    public void Begin(Vector2 screen)
    {
        Count = 0;
        _barrier = 0;
        _layers.Clear();
        Screen = new SKRect(0, 0, screen.X, screen.Y);
    }

    /// <summary>Begins a list that belongs to no place of the screen and is cut by nothing.</summary>
    public void BeginApart()
    {
        Begin(Vector2.Zero);
        Screen = new SKRect(-Far, -Far, Far, Far);
        IsApart = true;
    }

    public bool IsApart { get; private set; }

    public DrawCommand Add(DrawKind kind, in SKRect clip, in SKRect bounds)
    {
        if (Count == _commands.Count)
            _commands.Add(new DrawCommand());
        var command = _commands[Count++];
        command.Reset(kind, clip);
        command.Bounds = bounds;
        if (kind is not (DrawKind.Pictures or DrawKind.Text))
            _barrier = Count;
        return command;
    }

    /// <summary>The call that pictures of a page go to, which cover the given part of the screen.</summary>
    public DrawCommand Pictures(AtlasPage page, int halvings, bool isLight, in SKRect clip, in SKRect bounds)
    {
        var first = Math.Max(_barrier, Count - LookBack);
        for (var i = Count - 1; i >= first; i--)
        {
            var command = _commands[i];
            if (command.Kind == DrawKind.Pictures && command.Page == page && command.Halvings == halvings && command.IsLight == isLight
                && command.Clip == clip && command.Corners < QuadIndices.MostCorners)
            {
                command.Bounds = SKRect.Union(command.Bounds, bounds);
                return command;
            }
            if (command.Bounds.IntersectsWith(bounds))
                break;
        }
        var added = Add(DrawKind.Pictures, clip, bounds);
        added.Page = page;
        added.Halvings = halvings;
        added.IsLight = isLight;
        return added;
    }

    /// <summary>Has everything until <see cref="EndLayer"/> drawn on a picture of its own.</summary>
    public void BeginLayer()
    {
        _layers.Push(Count);
        Add(DrawKind.BeginLayer, Screen, default);
    }

    /// <summary>Ends the last layer; none when nothing was drawn on it. Its effect may reach beyond what was drawn by a margin.</summary>
    public DrawCommand? EndLayer(SKColor color, float margin = 0)
    {
        var layer = _layers.Pop();
        var bounds = BoundsOf(layer + 1, Count);
        if (bounds.IsEmpty)
        {
            Count = _barrier = layer;
            return null;
        }
        bounds.Inflate(margin, margin);
        bounds = Whole(bounds);
        _commands[layer].Bounds = bounds;
        var end = Add(DrawKind.EndLayer, Screen, bounds);
        end.Color = color;
        return end;
    }

    /// <summary>How many commands from the first on are those of the last frame.</summary>
    public int StillBehind { get; private set; }

    /// <summary>How many commands before the end are those of the last frame, not counting any that lie behind.</summary>
    public int StillBefore { get; private set; }

    /// <summary>Whether this frame looks exactly like another; takes over what that one had prepared.</summary>
    public bool IsLike(DrawList other)
    {
        var (behind, before, both) = (0, 0, Screen == other.Screen ? Math.Min(Count, other.Count) : 0);
        while (behind < both && TakeOver(behind, other, behind))
            behind++;
        while (before < both - behind && TakeOver(Count - 1 - before, other, other.Count - 1 - before))
            before++;
        for (var i = behind; i < Count - before; i++)
            if (i >= other.Count - before || !TakeOver(i, other, i))
                _commands[i].Forget();
        StillBehind = LeaveWhole(0, behind);
        StillBefore = Count - LeaveWhole(Count - before, Count, fromEnd: true);
        return behind == Count && Count == other.Count && Screen == other.Screen;
    }

    /// <summary>The part of the screen that some commands draw on, in whole pixels.</summary>
    public SKRect BoundsOf(int first, int end)
    {
        var bounds = SKRect.Empty;
        for (var i = first; i < end; i++)
        {
            var drawn = SKRect.Intersect(_commands[i].Bounds, _commands[i].Clip);
            if (!drawn.IsEmpty)
                bounds = bounds.IsEmpty ? drawn : SKRect.Union(bounds, drawn);
        }
        return Whole(bounds);
    }

    public void Dispose()
    {
        foreach (var command in _commands)
            command.Dispose();
    }

    private bool TakeOver(int index, DrawList other, int othersIndex)
    {
        if (!_commands[index].IsLike(other._commands[othersIndex]))
            return false;
        _commands[index].TakeOver(other._commands[othersIndex]);
        return true;
    }

    /// <summary>Moves one end of some commands until no layer is cut through, and answers where it is then.</summary>
    private int LeaveWhole(int first, int end, bool fromEnd = false)
    {
        var (depth, whole) = (0, fromEnd ? end : first);
        for (var i = 0; i < end - first; i++)
        {
            var command = _commands[fromEnd ? end - 1 - i : first + i];
            depth += command.Kind switch { DrawKind.BeginLayer => 1, DrawKind.EndLayer => -1, _ => 0 };
            // Light adds to what lies beneath, which a picture of its own lacks.
            if (fromEnd && depth == 0 && command.IsLight)
                break;
            if (depth == 0)
                whole = fromEnd ? end - 1 - i : first + i + 1;
        }
        return whole;
    }

    private SKRect Whole(in SKRect rect) => rect.IsEmpty
        ? rect
        : SKRect.Intersect(Screen, new SKRect(MathF.Floor(rect.Left), MathF.Floor(rect.Top), MathF.Ceiling(rect.Right), MathF.Ceiling(rect.Bottom)));
}
