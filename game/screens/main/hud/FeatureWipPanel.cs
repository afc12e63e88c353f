namespace Vessick.Presentation;

/// <summary>Tells that a feature is not there yet.</summary>
public class FeatureWipPanel : Panel
{
    [Stored] public Label? featureMessageText;

    public void Show(string message, Action? onHidden)
    {
        if (featureMessageText is not null)
            featureMessageText.Text = message;
        Show(onHidden, PanelBackButtonAction.Close);
    }
}
