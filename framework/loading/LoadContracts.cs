namespace Plovent.Framework
{
    /// <summary>Something that loads over time: it reports progress from 0 to 1 and completes once, always on the main thread.</summary>
    public interface IAsyncLoadable
    {
        void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete);
        void CancelLoad();
    }

    /// <summary>One step of a load run. Built by its constructor when the run is queued; its clean-up must bear being called twice.</summary>
    public interface ILoadPhase : IAsyncLoadable, IInjectable
    {
        void Cleanup();
    }

    /// <summary>Marks a loadable that runs load phases one after another.</summary>
    public interface IPhaseLoader : IAsyncLoadable;

    /// <summary>Starts the game and changes what it plays: another content, another stage, all from the beginning.</summary>
    public interface IStartup
    {
        string mainGameContentId { get; }
        List<string> contentIds { get; }
        void SwitchContent(string contentId);
        void SwitchStage();
        void ResetGame(bool resetUser);
    }
}

namespace Marrowby.Addressables
{
    public interface IIdleGameAddressablesStartup : IStartup
    {
        /// <summary>Records the next stage and starts anew, past the download of its content.</summary>
        void AdvanceStageWithDownload();
    }

    /// <summary>A loadable that fetches content and can tell how much of it.</summary>
    public interface IDownloadAsyncLoadable
    {
        double GetDownloadedAmountInMegabytes();
        double GetTotalDownloadAmountInMegabytes();
    }
}

namespace Marrowby.Framework.Experimental
{
    /// <summary>A service that keeps saved records of its own, beside those of the entities.</summary>
    public interface ICustomSaveDataService : IService
    {
        void LoadCustomSavedData(IResolver resolver);
    }
}

namespace Vessick.Simulation
{
    /// <summary>Covers the screen while the game loads.</summary>
    public interface ILoadingPanelController
    {
        void Configure(bool loadingIntoEvent);
        void StartLoading(IStartup startup, IActionService actionService);
        void StartLoadingForEvent(IStartup startup, IActionService actionService);
        void CompleteLoading();
        void Cleanup();
    }
}
