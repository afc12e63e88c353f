namespace Vessick.Presentation;

/// <summary>What moves in a room while nothing happens, and when it is collected from.</summary>
[Record]
public class SimulationAnimations
{
    [Stored] private MotionClip? collect;
    [Stored] private MotionClip? idle;

    public MotionClip? Collect => collect;
    public MotionClip? Idle => idle;
}
