namespace Marrowby.Implementation.Experimental
{
    /// <summary>Lets the services with saved records of their own load them, now that it is settled which save is played.</summary>
    public class LoadCustomSaveDataLoadPhase(IResolver resolver) : ConstructedLoadPhase
    {
        public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
        {
            foreach (var service in resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().Services)
                service.LoadCustomSavedData(resolver);
            onComplete?.Invoke(this);
        }
    }
}

namespace Vessick.Presentation
{
    /// <summary>Asks once whether the game may collect analytics, then starts the collection with the answer.</summary>
    public class AmbrelAnalyticsLoadPhase : ConstructedLoadPhase
    {
        public const string AnalyticsSupportKey = Services.AnalyticsConsent.Key;

        public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
        {
            onProgress?.Invoke(this, 0);
            LoadAsync(async () =>
            {
                if (!QvPlayerPrefs.HasKey(AnalyticsSupportKey))
                    await PanelManager.Instance.ShowUntilHidden<AnalyticsPermissionPanel>(PanelBackButtonAction.Close);
                onProgress?.Invoke(this, 0.5f);
                NetworkInitializer.AnalyticsClient?.StartAnalyticsCollection(QvPlayerPrefs.GetBool(AnalyticsSupportKey));
                Complete(onProgress, onComplete);
            });
        }
    }
}

namespace Vessick.Simulation
{
    /// <summary>Also raises the stage index that the splash reads to decide whether content must be downloaded first.</summary>
    public class AdvanceStageWithPlayerPrefLoadPhase(IResolver resolver, bool setOnlyAdvanceId) : AdvanceStageLoadPhase(resolver, setOnlyAdvanceId)
    {
        private readonly bool _isEvent = resolver.CurrentContent()?.IsEvent() == true;

        protected override void Load()
        {
            if (!_isEvent)
                Preferences.SetInt(ProgressPrefs.CurrentStageIndex, Preferences.GetInt(ProgressPrefs.CurrentStageIndex) + 1);
            base.Load();
        }
    }
}

namespace Vessick.Networking
{
    /// <summary>Asks whether the game may send notifications; the answer changes nothing here.</summary>
    public class RequestNotificationsLoadPhase(IResolver resolver) : ConstructedLoadPhase
    {
        private readonly INotificationsRequester _notificationsRequester = resolver.Resolve<INotificationsRequester>();

        public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
        {
            try
            {
                await _notificationsRequester.RequestNotificationsPermission();
            }
            catch (Exception failure)
            {
                // A system that cannot be asked counts as one that said no.
                Log.Exception(failure);
            }
            Complete(onProgress, onComplete);
        });
    }
}
