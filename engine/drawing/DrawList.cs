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
        var bounds = SKRect.Empty;
        for (var i = layer + 1; i < Count; i++)
        {
            var drawn = SKRect.Intersect(_commands[i].Bounds, _commands[i].Clip);
            if (!drawn.IsEmpty)
                bounds = bounds.IsEmpty ? drawn : SKRect.Union(bounds, drawn);
        }
        if (bounds.IsEmpty)
        {
            Count = _barrier = layer;
            return null;
        }
        bounds.Inflate(margin, margin);
        bounds = SKRect.Intersect(Screen, new SKRect(MathF.Floor(bounds.Left), MathF.Floor(bounds.Top), MathF.Ceiling(bounds.Right), MathF.Ceiling(bounds.Bottom)));
        _commands[layer].Bounds = bounds;
        var end = Add(DrawKind.EndLayer, Screen, bounds);
        end.Color = color;
        return end;
    }

    /// <summary>Whether this frame looks exactly like another; takes over what that one had prepared.</summary>
    public bool IsLike(DrawList other)
    {
        var same = Count == other.Count && Screen == other.Screen;
        for (var i = 0; i < Count && i < other.Count; i++)
        {
            if (_commands[i].IsLike(other._commands[i]))
            {
                _commands[i].TakeOver(other._commands[i]);
                continue;
            }
            _commands[i].Forget();
            same = false;
        }
        for (var i = other.Count; i < Count; i++)
            _commands[i].Forget();
        return same;
    }

    public void Dispose()
    {
        foreach (var command in _commands)
            command.Dispose();
    }
}
