namespace Vessick.Presentation;

/// <summary>Stops a version that is too old for the server, and sends the player to the store.</summary>
public class CheckForForcedUpdateLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IRemoteConfigService _remoteConfigService = resolver.Resolve<IRemoteConfigService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        onProgress?.Invoke(this, 0);
        const string key = RemoteConfigKeys.MinimumAppVersion + RemoteConfigKeys.PlatformName;
        Log.Info($"CheckForForcedUpdateLoadPhase:: Remote config key: {key}");
        var minimum = _remoteConfigService.GetConfigString(key, Services.Platform.Current.Version);
        Log.Info($"CheckForForcedUpdateLoadPhase:: MinimumAppVersion: {minimum}");
        onProgress?.Invoke(this, 0.5f);
        if (IsTooOld(minimum))
            ShowMessageAndQuit();
        else
            Complete(onProgress, onComplete);
    }

    private static bool IsTooOld(string minimum)
    {
        try
        {
            return VersionHelper.ForceUpdateAvailable(minimum);
        }
        catch (Exception failure) when (failure is FormatException or ArgumentException or OverflowException)
        {
            // A slip of the server's editor must not lock every player out.
            Log.Error($"\"{minimum}\" is no version: {failure.Message}");
            return false;
        }
    }

    /// <summary>The phase never completes: behind the message the loading screen stays.</summary>
    private static void ShowMessageAndQuit()
    {
        Log.Info("CheckForForcedUpdateLoadPhase:: Force update available");
        if (PanelManager.Instance.FindPanel<GenericMessagePanel>() is not { } panel)
            throw new InvalidOperationException("There is no panel to tell that the game must be updated.");
        panel.SetNonLocalisedText(QvTranslation.Get("UIStatic/ForceUpdate/Title"), QvTranslation.Get("UIStatic/ForceUpdate/Description"));
        panel.ShowHideCloseButton(true);
        panel.ShowWithCloseAction(OnForceUpdateRequired, PanelBackButtonAction.QuitGame);
    }

    private static void OnForceUpdateRequired() => AppStore.OpenStorePage();
}
