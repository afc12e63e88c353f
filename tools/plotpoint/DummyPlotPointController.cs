/*
 * Answers each call with nothing and reports no frame, so callers can use a player without asking
 * whether there is one.
 */
namespace Plovent.Tools;

/// <summary>Stands in where a scene has no cutscene player, and does nothing.</summary>
public class DummyPlotPointController : IPlotPointController
{
    /// <summary>
    /// Empty accessors keep no handler, so subscribing has no effect and holds no reference.
    /// </summary>
    public event OnSequenceLoaded? onSequenceLoaded { add { } remove { } }

    public event OnSequenceStarted? onSequenceStarted { add { } remove { } }

    public event OnSequenceQueued? onSequenceQueued { add { } remove { } }

    public event OnSequenceCompleted? onSequenceCompleted { add { } remove { } }

    public event OnSequenceEnded? onSequenceEnded { add { } remove { } }

    public event OnFramePlayed? onFramePlayed { add { } remove { } }

    /// <summary>
    /// No real frame has a negative index.
    /// </summary>
    public int currentFrameIndex => -1;

    public void SetFrameIndex(int frameIndex) { }

    public void Cleanup() { }

    public void Play(IPlotPointSequenceData? sequenceData = null) { }

    public void Resume() { }

    public void Pause() { }
}
