namespace Plovent.Implementation;

/// <summary>
/// Tells the player what has happened to the files, one thing at a time and never behind a loading screen: a full disk must not
/// cost a night's progress unnoticed.
/// </summary>
public class FileTroubleMessages : Component, IInjectable
{
    private FileTroubles? _troubles;
    private bool _isLoaded;

    public void Inject(IResolver resolver)
    {
        if (_troubles != null)
            return;
        _troubles = FileTroubles.Current;
        resolver.Resolve<SerializationService>().SavingFailed += () => _troubles.Report(FileTroubles.SavingFailed);
        var actions = resolver.Resolve<IActionService>();
        actions.Subscribe<AsyncLoadProgressAction>(_ => _isLoaded = false);
        actions.Subscribe<AsyncLoadCompleteAction>(_ => _isLoaded = true);
    }

    protected override void Update()
    {
        if (!_isLoaded || !_troubles!.HasUntold || PanelManager.Instance?.TryGetPanel<GenericMessagePanel>() is not { } panel || panel.IsBeingPresented())
            return;
        var trouble = _troubles.Take();
        panel.SetLocalisedTerms($"UIStatic/{trouble}/Title", $"UIStatic/{trouble}/Description");
        panel.ShowHideCloseButton(true);
        panel.Show(PanelBackButtonAction.Close);
    }
}
