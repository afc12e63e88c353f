namespace Plovent.Implementation;

/// <summary>Tells the player when the game cannot be saved: a full disk must not cost a night's progress unnoticed.</summary>
public class SavingFailedMessage : Component, IInjectable
{
    public void Inject(IResolver resolver)
    {
        var saving = resolver.Resolve<SerializationService>();
        saving.SavingFailed -= Show;
        saving.SavingFailed += Show;
    }

    private static void Show()
    {
        if (!PanelManager.Exists || PanelManager.Instance.FindPanel<GenericMessagePanel>() is not { } panel)
            return;
        panel.SetLocalisedTerms("UIStatic/SavingFailed/Title", "UIStatic/SavingFailed/Description");
        panel.ShowHideCloseButton(true);
        panel.Show(PanelBackButtonAction.Close);
    }
}
