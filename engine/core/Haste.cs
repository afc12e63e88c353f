namespace Engine;

/// <summary>
/// Lets work that takes one step a frame, such as a load, get ahead of the display: a window then neither waits between frames nor
/// draws each of them.
/// </summary>
public sealed class Haste
{
    /// <summary>What takes more frames than these waits for something else: a server, or the player.</summary>
    private const int MostFrames = 60;

    private readonly GameHost _host = GameHost.Current;
    private long _lastFrame = -1;

    public bool IsOn => _host.FrameCount <= _lastFrame;

    public void Begin() => _lastFrame = _host.FrameCount + MostFrames;

    public void End() => _lastFrame = -1;
}
