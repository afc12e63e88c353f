namespace Plovent.Implementation;

/// <summary>
/// Tells the player what has happened to the files, one thing at a time and never behind a loading screen, and asks before the window
/// closes over what could not be saved: a full disk must not cost a night's progress unnoticed.
/// </summary>
public class FileTroubleMessages : Component, IInjectable
{
    private FileTroubles? _troubles;
    private SerializationService? _saves;
    private bool _isLoaded;
    private bool _isClosing;

    public void Inject(IResolver resolver)
    {
        if (_troubles != null)
            return;
        _troubles = FileTroubles.Current;
        _saves = resolver.Resolve<SerializationService>();
        var (actions, startup) = (resolver.Resolve<IActionService>(), resolver.Resolve<IStartup>());
        actions.Subscribe<AsyncLoadProgressAction>(_ => _isLoaded = false, startup);
        actions.Subscribe<AsyncLoadCompleteAction>(_ => _isLoaded = true, startup);
        GameHost.Current.KeepsOpen = KeepOpen;
    }

    private static bool IsAsking => PanelManager.Instance?.TryGetPanel<QuitPanel>()?.IsBeingPresented() == true;

    protected override void Update()
    {
        if (!_isLoaded)
            return;
        if (_isClosing)
            Close();
        if (!_troubles!.HasUntold || IsAsking || PanelManager.Instance?.TryGetPanel<GenericMessagePanel>() is not { } panel || panel.IsBeingPresented())
            return;
        var trouble = _troubles.Take();
        panel.SetLocalisedTerms($"UIStatic/{trouble}/Title", $"UIStatic/{trouble}/Description");
        panel.ShowHideCloseButton(true);
        panel.Show(PanelBackButtonAction.Close);
    }

    protected override void Destroyed()
    {
        if (GameHost.Current.KeepsOpen == KeepOpen)
            GameHost.Current.KeepsOpen = null;
    }

    /// <summary>Who has the question on the screen and closes the window again has answered it.</summary>
    private bool KeepOpen()
    {
        if (!_isLoaded || IsAsking)
            return false;
        _saves!.TrySerializeSavedData();
        Preferences.SaveNow();
        return _isClosing = _troubles!.IsSavingRefused;
    }

    /// <summary>Most refusals last but a moment, and the next attempt to save is under way.</summary>
    private void Close()
    {
        if (_troubles!.IsSavingRefused && !_troubles.IsSavingStuck)
            return;
        _isClosing = false;
        if (_troubles.IsSavingRefused)
            PanelManager.Instance?.ShowPanel<QuitPanel>();
        else
            GameHost.Current.Quit();
    }
}
