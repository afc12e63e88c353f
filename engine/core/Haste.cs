namespace Engine;

/// <summary>
/// Lets work that takes one step a frame, such as a load, get ahead of the display: a window then hardly waits between frames, and
/// draws few of them.
/// </summary>
public sealed class Haste
{
    /// <summary>What takes longer waits for something else: a server, or the player.</summary>
    private const double MostSeconds = 2;

    private readonly GameHost _host = GameHost.Current;
    private double _end = double.NegativeInfinity;

    public bool IsOn => _host.Clock.RealSeconds < _end;

    public void Begin() => _end = _host.Clock.RealSeconds + MostSeconds;

    public void End() => _end = double.NegativeInfinity;
}
