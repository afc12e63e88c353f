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

    // Nothing joins a call before the last beginning or end of a mask or a camera's passes.
    private int _barrier;

    public int Count { get; private set; }

    public SKRect Screen { get; private set; }

    public DrawCommand this[int index] => _commands[index];

    public void Begin(Vector2 screen)
    {
        Count = 0;
        _barrier = 0;
        Screen = new SKRect(0, 0, screen.X, screen.Y);
    }

    public DrawCommand Add(DrawKind kind, in SKRect clip)
    {
        if (Count == _commands.Count)
            _commands.Add(new DrawCommand());
        var command = _commands[Count++];
        command.Reset(kind, clip);
        if (kind is not (DrawKind.Pictures or DrawKind.Text))
            _barrier = Count;
        return command;
    }

    /// <summary>The call that pictures of a page go to, which cover the given part of the screen.</summary>
    public DrawCommand Pictures(AtlasPage page, Material? material, SKRectI materialSource, in SKRect clip, in SKRect bounds)
    {
        var first = Math.Max(_barrier, Count - LookBack);
        for (var i = Count - 1; i >= first; i--)
        {
            var command = _commands[i];
            if (command.Kind == DrawKind.Pictures && command.Page == page && command.Material == material
                && command.MaterialSource == materialSource && command.Clip == clip && command.Corners < QuadIndices.MostCorners)
            {
                command.Bounds = SKRect.Union(command.Bounds, bounds);
                return command;
            }
            if (command.Bounds.IntersectsWith(bounds))
                break;
        }
        var added = Add(DrawKind.Pictures, clip);
        added.Page = page;
        added.Material = material;
        added.MaterialVersion = material?.Version ?? 0;
        added.MaterialSource = materialSource;
        added.Bounds = bounds;
        return added;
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
