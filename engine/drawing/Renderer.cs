using SkiaSharp;

namespace Engine;

/// <summary>Where a host's pictures go: a window's surface, drawn by the graphics card or in plain memory.</summary>
public interface IDrawTarget
{
    /// <summary>The surface of the next picture, as large as the screen. What was shown last may be gone from it.</summary>
    SKSurface Begin();

    /// <summary>Shows what was drawn.</summary>
    void Present();
}

/// <summary>Draws a host's cameras and canvases in the drawing stage of each frame in which anything changed.</summary>
public sealed class Renderer
{
    /// <summary>None while nothing can be seen: headless, or minimized.</summary>
    public IDrawTarget? Target { get; set; }

    /// <summary>Draws the next frame even if nothing changed: the window was uncovered or its surface made anew.</summary>
    public void Redraw() { }
}
