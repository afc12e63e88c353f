namespace Plovent.Implementation
{
    /// <summary>A load run got further; dispatched to the start-up.</summary>
    public class AsyncLoadProgressAction : BaseAction
    {
        /// <summary>Whoever reported: a phase, or the view or database it handed its callbacks to.</summary>
        public IAsyncLoadable? loadable { get; set; }

        /// <summary>The progress of the whole run, 0 to 1.</summary>
        public float progress { get; set; }

        public override void ResetAction()
        {
            loadable = null;
            progress = 0;
        }
    }

    /// <summary>A load run has finished; dispatched to the start-up.</summary>
    public class AsyncLoadCompleteAction : BaseAction
    {
        public IAsyncLoadable? loadable { get; set; }

        public override void ResetAction() => loadable = null;
    }

    /// <summary>Tells those who listen to a loader how its load goes.</summary>
    public static class LoadReports
    {
        public static void DispatchLoadProgress(this IActionService actionService, object loader, IAsyncLoadable loadable, float progress)
        {
            var action = actionService.Get<AsyncLoadProgressAction>();
            action.loadable = loadable;
            action.progress = progress;
            actionService.Dispatch(action, loader);
        }

        public static void DispatchLoadComplete(this IActionService actionService, object loader, IAsyncLoadable loadable)
        {
            var action = actionService.Get<AsyncLoadCompleteAction>();
            action.loadable = loadable;
            actionService.Dispatch(action, loader);
        }
    }
}

namespace Vessick.Analytics
{
    /// <summary>How long one phase of a load run took.</summary>
    public readonly record struct LoadPhaseData(string Name, float LoadTimeInMilliseconds, int FrameCount);

    /// <summary>Tells where the time of a load run went.</summary>
    public class LoadCompleteAction : BaseAction
    {
        public float TotalTimeInMilliseconds { get; private set; }
        public IReadOnlyList<LoadPhaseData> LoadPhaseDatas { get; private set; } = [];

        public void Initialize(float totalTimeInMilliseconds, IReadOnlyList<LoadPhaseData> loadPhaseDatas)
        {
            TotalTimeInMilliseconds = totalTimeInMilliseconds;
            LoadPhaseDatas = loadPhaseDatas;
        }

        public override void ResetAction() => Initialize(0, []);
    }
}
