namespace Plovent.Tools;

/// <summary>The editor's player: stands still until it is asked to play, and never ends its sequence.</summary>
public class EditorPlotPointController : BasePlotPointController
{
    private bool _paused;

    public override bool isPlaying => !_paused;

    public virtual void Initialize(IAmbrelEventListener? ambrelEventListener, IPlotPointDataProvider plotPointDataProvider) =>
        Connect(ambrelEventListener, plotPointDataProvider);

    /// <summary>Plays the frame on show from its beginning, whatever sequence is given.</summary>
    public override void Play(IPlotPointSequenceData? sequenceData = null)
    {
        ResetActions(currentFrameIndex);
        _paused = false;
        SetFrameIndex(currentFrameIndex);
    }

    public override void Resume() { }

    public override void Pause()
    {
        _paused = true;
        ResetActions(currentFrameIndex);
    }

    public override void Stop() { }

    public override void LoadSequence(IPlotPointSequenceData? newSequence, int frameIndex)
    {
        _paused = true;
        base.LoadSequence(newSequence, frameIndex);
    }
}
