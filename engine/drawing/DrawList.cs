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

    /// <summary>In pixels: behind less than this too little is hidden to look for it.</summary>
    private const float SmallestCover = 200;

    private const float Far = 1 << 14;

    private readonly List<DrawCommand> _commands = [];
    private readonly Stack<int> _layers = new();
    private readonly DrawnMarks _marks;

    // Nothing joins a call before the last beginning or end of a layer.
    private int _barrier;

    public DrawList() => _marks = new DrawnMarks(this);

    public int Count { get; private set; }

    public SKRect Screen { get; private set; }

    /// <summary>The page of each call, and how often it is halved.</summary>
    public List<(AtlasPage Page, int Halvings)> Pages { get; } = [];

    public DrawCommand this[int index] => _commands[index];

    public void Begin(Vector2 screen)
    {
        // A command that this frame does not need must not keep a scene that was left.
        foreach (var command in _commands)
            command.Still = null;
        Count = 0;
        _barrier = 0;
        _layers.Clear();
        _marks.Clear();
        Pages.Clear();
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
        if (kind is not (DrawKind.BeginLayer or DrawKind.EndLayer))
            Mark(Count - 1);
        return command;
    }

    /// <summary>The call that one picture of a page goes to, which covers the given part of the screen.</summary>
    public DrawCommand Pictures(AtlasPage page, int halvings, bool isLight, in SKRect clip, in SKRect bounds)
    {
        var first = Math.Max(_barrier, Count - LookBack);
        for (var i = Count - 1; i >= first; i--)
        {
            var command = _commands[i];
            if (command.Kind == DrawKind.Pictures && command.Page == page && command.Halvings == halvings && command.IsLight == isLight
                && command.Clip == clip && command.Corners < Mesh.MostCorners)
            {
                command.Bounds = SKRect.Union(command.Bounds, bounds);
                Mark(i, command.Corners);
                return command;
            }
            if (command.Bounds.IntersectsWith(bounds))
                break;
        }
        var added = Add(DrawKind.Pictures, clip, bounds);
        added.Page = page;
        added.Halvings = halvings;
        Need(added);
        added.IsLight = isLight;
        return added;
    }

    /// <summary>Notes the page that a call draws from. All that a frame lacks are decoded side by side.</summary>
    public void Need(DrawCommand command)
    {
        command.Page!.Show(command.Halvings);
        Pages.Add((command.Page, command.Halvings));
    }

    /// <summary>Something solid is about to be drawn here: what lies wholly behind it is not drawn, and changes nothing when it moves.</summary>
    public void Cover(SKRect area)
    {
        if (IsApart || _layers.Count > 0 || area.Width < SmallestCover || area.Height < SmallestCover)
            return;
        // At its rim a picture is mixed with what lies beside it on its page.
        area.Inflate(-4, -4);
        for (var i = 0; i < Count; i++)
        {
            if (_commands[i].Kind == DrawKind.BeginLayer)
                i = EndOf(i);
            else
                _commands[i].LeaveOut(area);
        }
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
        Mark(layer);
        return end;
    }

    /// <summary>Takes over what the last frame had prepared, and notes where this one looks different; answers whether it looks the same.</summary>
    public bool Compare(DrawList last, ChangedParts? changed = null)
    {
        if (Screen != last.Screen)
            changed?.Add(Screen);
        // Something new among the commands moves those after it: they are found again from the end.
        var (behind, before, both) = (0, 0, Math.Min(Count, last.Count));
        while (behind < both && TakeOver(behind, last, behind))
            behind++;
        while (before < both - behind && TakeOver(Count - 1 - before, last, last.Count - 1 - before))
            before++;
        if (behind == Count && Count == last.Count)
            return Screen == last.Screen;
        for (var i = behind; i < Count - before; i++)
            if (i >= last.Count - before || !TakeOver(i, last, i))
                _commands[i].Forget();
        if (changed is not null)
            _marks.NoteChanges(last._marks, changed);
        return false;
    }

    /// <summary>The end of the layer that begins with a command.</summary>
    public int EndOf(int layer)
    {
        var depth = 1;
        while (depth > 0)
            depth += _commands[++layer].Kind switch { DrawKind.BeginLayer => 1, DrawKind.EndLayer => -1, _ => 0 };
        return layer;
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

    private void Mark(int command, int corner = 0)
    {
        if (!IsApart && _layers.Count == 0)
            _marks.Add(command, corner);
    }

    private SKRect Whole(in SKRect rect) => rect.IsEmpty
        ? rect
        : SKRect.Intersect(Screen, new SKRect(MathF.Floor(rect.Left), MathF.Floor(rect.Top), MathF.Ceiling(rect.Right), MathF.Ceiling(rect.Bottom)));
}
