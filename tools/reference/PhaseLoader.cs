/*
 * Drives a list of load phases through a routine that begins one phase, waits until it reports
 * completion and then begins the next. Load and CancelLoad both raise the run number, and every
 * later step compares its own number with it, so reports from an ended run change nothing.
 * Exceptions from beginning or completing a phase go through Guard, which cancels the run and
 * calls OnLoadPhaseFailed.
 */
namespace Plovent.Implementation;

/// <summary>Runs load phases one after another. There is one run at a time: a new one ends the one before it.</summary>
public abstract class PhaseLoader : Component, IPhaseLoader
{
    private readonly List<ILoadPhase> _loadPhases = [];
    private Routine? _loadCoroutine;
    private Action<IAsyncLoadable, float>? _onLoadProgressCallback;
    private Action<IAsyncLoadable>? _onLoadCompleteCallback;
    private ILoadPhase? _loadingPhase;

    // A phase or a callback may start the next run while this one is still on the stack: each run knows its number.
    private int _run;

    public virtual void AddLoadPhase(ILoadPhase phase) => _loadPhases.Add(phase);

    /// <summary>
    /// Cancels first, while the phases still hold what CancelLoad needs. Phases that already
    /// finished were cleaned up by the run and are cleaned again here, so Cleanup must bear
    /// repetition.
    /// </summary>
    public virtual void ClearLoadPhases()
    {
        CancelLoad();
        foreach (var phase in _loadPhases)
            phase.Cleanup();
        _loadPhases.Clear();
    }

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        CancelLoad();
        _onLoadProgressCallback = onProgress;
        _onLoadCompleteCallback = onComplete;
        var run = _run;
        var routine = StartRoutine(LoadSequence());
        // The first phase may run inside StartRoutine and cancel or start another run; the routine
        // is kept only if this run is still the current one.
        if (run == _run)
            _loadCoroutine = routine;
    }

    public virtual void CancelLoad()
    {
        _run++;
        StopRoutine(_loadCoroutine);
        _loadingPhase?.CancelLoad();
        _loadingPhase = null;
        _loadCoroutine = null;
        _onLoadProgressCallback = null;
        _onLoadCompleteCallback = null;
    }

    protected virtual IEnumerator LoadSequence()
    {
        // The phase count is fixed here, so phases added during the run are not part of it.
        var (run, totalPhases, loaded) = (_run, _loadPhases.Count, 0);
        for (var i = 0; i < totalPhases; i++)
        {
            Begin(_loadPhases[i]);
            // A phase that completes within its own Load has already raised loaded, and the next
            // one begins without waiting a frame. A failure or cancel changes _run and ends the
            // wait too.
            while (run == _run && loaded == i)
                yield return null;
            if (run != _run)
                yield break;
        }

        _onLoadCompleteCallback?.Invoke(this);

        void Begin(ILoadPhase phase) => Guard(phase, () =>
        {
            _loadingPhase = phase;
            OnLoadPhaseBegin(phase);
            phase.Load(Report, _ => Guard(phase, () => Complete(phase)));
        });

        void Report(IAsyncLoadable loadable, float progress)
        {
            // Finished phases count as 1: with four phases, one loaded and the current one at 0.5,
            // the run stands at (0.5 + 1) / 4 = 0.375.
            if (run == _run)
                _onLoadProgressCallback?.Invoke(loadable, (progress + loaded) / totalPhases);
        }

        void Complete(ILoadPhase phase)
        {
            if (run != _run)
                return;
            _loadingPhase = null;
            OnLoadPhaseComplete(phase);
            phase.Cleanup();
            // Raised last, so the next phase cannot begin before this one is cleaned up, and a
            // throw above leaves the count as it was.
            loaded++;
        }
    }

    protected abstract void OnLoadPhaseBegin(ILoadPhase phase);

    protected abstract void OnLoadPhaseComplete(ILoadPhase phase);

    /// <summary>A phase has thrown, and the run is over.</summary>
    protected virtual void OnLoadPhaseFailed(ILoadPhase phase, Exception failure) => Log.Exception(failure);

    private void Guard(ILoadPhase phase, Action work)
    {
        try
        {
            work();
        }
        catch (Exception failure)
        {
            // Cancelling comes before the report, so OnLoadPhaseFailed finds no active run and may
            // start a new one.
            CancelLoad();
            OnLoadPhaseFailed(phase, failure);
        }
    }
}
