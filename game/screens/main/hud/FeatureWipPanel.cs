namespace Vessick.Presentation;

/// <summary>A notice whose words a flow chooses. A scene whose flows have that step must bring the panel; the tower needs neither.</summary>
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
