/*
 * Runs the queued phases as a routine in which a phase must report completion before the next one
 * begins. Load keeps the callbacks and starts RunPhases, which turns the progress of a phase into
 * that of the run and cleans up what has completed. A failure ends the run and goes to Fail, which
 * offers the ways to try again. Timings are reported for finished and broken-off runs alike.
 */
using System.Collections;

namespace Vessick.DependencyInjection;

// How the phases of a load run follow one another.
public partial class GameStartup
{
    /// <summary>
    /// The first and second locked start count 1 and 2, which is below 3, so no backup is offered;
    /// the third reaches 3, and from then on an existing backup is.
    /// </summary>
    private const int LockedStartsToBear = 3;

    /// <summary>
    /// Static, because the count must outlast the restart between two attempts. OnLoadComplete sets
    /// it back to 0.
    /// </summary>
    private static readonly HostLocal<int> LockedStarts = new();

    private Routine? _loadRoutine;
    private Action<IAsyncLoadable, float>? _onLoadProgress;
    private Action<IAsyncLoadable>? _onLoadComplete;

    public void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _onLoadProgress = onProgress;
        _onLoadComplete = onComplete;
        _loadRoutine = StartRoutine(RunPhases());
    }

    public void CancelLoad()
    {
        _loadRoutine?.Stop();
        _loadRoutine = null;
        _onLoadProgress = null;
        _onLoadComplete = null;
    }

    /// <summary>
    /// With 1 of 4 phases loaded and the next one half done, this gives 0.25 + 0.125 = 0.375. The
    /// cast prevents integer division.
    /// </summary>
    public static float GetLoadPhaseProgress(int totalPhasesLoaded, int totalPhases, float progress) =>
        (float)totalPhasesLoaded / totalPhases + progress / totalPhases;

    private IEnumerator RunPhases()
    {
        var start = GameTime.RealSeconds;
        var timings = new List<LoadPhaseData>();
        // A copy, so that order and count stay fixed even if ClearLoadPhases empties the list
        // during the run.
        var phases = _loadPhases.ToArray();
        var loadedPhases = 0;
        var haste = GameHost.Current.Part<Haste>();
        haste.Begin();
        try
        {
            foreach (var phase in phases)
            {
                var phaseStart = GameTime.RealSeconds;
                var phaseFrame = GameTime.Frame;
                var (isLoaded, needsDownload) = (false, false);
                Exception? failure = null;
                // A phase that goes on working after Load has returned cannot throw to the catch
                // below; it hands its exception over here. This must be set before Load is called.
                if (phase is IFailingLoadPhase failing)
                    failing.Failed = exception => failure = exception;
                try
                {
                    phase.Load(
                        (loadable, progress) => _onLoadProgress?.Invoke(loadable, GetLoadPhaseProgress(loadedPhases, phases.Length, progress)),
                        _ =>
                        {
                            // True when the stored stage index was still below the end of the FTUE
                            // but the loaded content is at or past it. The phase is then not
                            // completed, as the run gives way to a restart.
                            needsDownload = phase is ILoadContentLoadPhase && NoteStageIndex();
                            if (!needsDownload)
                                CompletePhase(phase);
                            loadedPhases++;
                            isLoaded = true;
                        });
                }
                catch (Exception exception)
                {
                    failure = exception;
                }
                // A phase that completes within Load has set isLoaded already and costs no extra
                // frame.
                while (!isLoaded && failure is null)
                    yield return Wait.Frame;
                // Failure is checked first: a phase that has both completed and failed counts as
                // failed.
                if (failure is not null)
                {
                    Fail(phase.GetType().Name, failure);
                    yield break;
                }
                if (needsDownload)
                {
                    // NoteStageIndex has just written the true index, so the splash now chooses
                    // the download scene.
                    RestartWhenSaved();
                    yield break;
                }
                timings.Add(new LoadPhaseData(
                    phase.GetType().Name, (float)((GameTime.RealSeconds - phaseStart) * 1000), (int)(GameTime.Frame - phaseFrame)));
            }
            haste.End();
            // The callback may itself begin the next run, as AdvanceStageWithDownload does with
            // ResetGame. An exception from it is treated like a failed phase.
            if (!Try("Ending the run", () => _onLoadComplete?.Invoke(this)))
                yield break;
            // What the load threw away goes now, while nothing moves, and not in the middle of an animation.
            yield return Engine.Assets.System.ReleaseUnused();
        }
        finally
        {
            // Also reached through the breaks above; timings then holds only the phases that
            // finished before.
            Report((float)((GameTime.RealSeconds - start) * 1000), timings);
        }
    }

    private void CompletePhase(ILoadPhase phase)
    {
        // The content is read and announced before Cleanup is called on the phase that holds it.
        if (phase is ILoadContentLoadPhase { content: { } content } && _actionService is not null)
        {
            var action = _actionService.Get<PloventInitializedAction>();
            action.content = content;
            _actionService.Dispatch(action);
        }
        // ClearLoadPhases calls Cleanup again on the listed phases when the next run is prepared,
        // so a phase must bear a second call.
        phase.Cleanup();
    }

    private void Report(float milliseconds, List<LoadPhaseData> timings)
    {
        var longest = timings.OrderByDescending(phase => phase.LoadTimeInMilliseconds).Take(4)
            .Select(phase => $"{phase.Name} {phase.LoadTimeInMilliseconds:0}");
        Log.Info($"Loaded {timings.Count} phases in {milliseconds:0} ms, the longest: {string.Join(", ", longest)}.");
        // A restart sets the service to null before the run's finally block gets here, so such a
        // run is logged but not dispatched.
        if (_actionService is null)
        {
            Log.Warning("Trying to use _actionService when it has been cleaned up! Aborting Dispatch of LoadCompleteAction.");
            return;
        }
        var action = _actionService.Get<LoadCompleteAction>();
        action.Initialize(milliseconds, timings);
        _actionService.Dispatch(action);
    }

    /// <summary>
    /// False means that Fail has already dealt with the exception; the caller only has to stop.
    /// </summary>
    private bool Try(string step, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception failure)
        {
            Fail(step, failure);
            return false;
        }
    }

    /// <summary>Nothing of a half-loaded game can be trusted: the player is told, and the retry begins at the splash.</summary>
    private void Fail(string step, Exception failure)
    {
        Log.Error($"The game cannot be loaded: {step} failed.");
        Log.Exception(failure);
        // For these three kinds the content files are not checked. For others the check repeats
        // until the files are whole or the player gives up; then the game quits and no panel is
        // shown.
        if (failure is not (DamagedSaveException or LockedSaveException or NotImplementedException) && !ContentCheck.InsistOnWhole())
            return;
        // The cloud's copy, had it come, would have replaced what is damaged. Files that are put right by hand are not to be replaced unasked.
        if (failure is DamagedSaveException)
            CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(false);
        // Another program lets go of a save soon; a disk that has lost a part of it never does.
        var mayPass = failure is LockedSaveException && ++LockedStarts.Value < LockedStartsToBear;
        // A null in place of the backup action means that no way back to a backup is given: either
        // the lock may still pass or there is no backup.
        loadingFailedPanel?.ShowFailure(failure, RestartWhenSaved, !mayPass && Serializer?.hasBackup == true ? RestartFromBackup : null, RestartFromCloud);
    }
}
