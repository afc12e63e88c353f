namespace Plovent.Implementation;

/// <summary>Plays cutscenes in the order in which they were asked for. A pause lets the one on show play on, and holds back the next.</summary>
public class PlotPointController : BasePlotPointController, IInjectable
{
    private readonly Queue<IPlotPointSequenceData> _queuedSequences = [];
    private bool _pausing;

    public override bool isPlaying => _activeSequence is not null;

    public virtual bool canPlay => !_pausing && !isPlaying;

    public virtual bool hasQueuedSequences => _queuedSequences.Count > 0;

    public virtual void Inject(IResolver resolver) => Connect(resolver.Resolve<IAmbrelEventListener>(), resolver.Resolve<IPlotPointDataProvider>());

    public override void Play(IPlotPointSequenceData? sequenceData = null)
    {
        if (sequenceData is not null)
        {
            _queuedSequences.Enqueue(sequenceData);
            OnSequenceQueued(sequenceData);
        }

        if (!canPlay)
        {
            PloventLog.Log($"{LogPrefix}{nameof(PlotPointController)} {nameof(canPlay)}: {canPlay}.");
            return;
        }

        if (!_queuedSequences.TryDequeue(out var next))
        {
            PloventLog.LogWarning(LogPrefix + "PlotPointController.Play() called but there is no queued sequences.");
            return;
        }

        LoadSequence(next, 0);

        // A sequence without frames, or one that only goes on and on, is over before it was seen.
        if (_activeSequence != next)
            return;
        Object.Active = true;
        OnSequenceStarted(next);
    }

    public override void Pause()
    {
        _pausing = true;
        if (isPlaying)
            return;
        ResetActions(currentFrameIndex);
        Object.Active = false;
    }

    public override void Resume()
    {
        _pausing = false;
        if (hasQueuedSequences)
            Play();
    }

    public override void Stop()
    {
        ResetPlayer();
        if (_activeSequence is { } ended)
        {
            _activeSequence = null;
            OnSequenceEnded(ended);
        }

        Resume();
    }

    public override void Cleanup()
    {
        _queuedSequences.Clear();
        _pausing = false;
        base.Cleanup();
    }

    protected override void ResetPlayer()
    {
        base.ResetPlayer();
        Object.Active = false;
    }
}
