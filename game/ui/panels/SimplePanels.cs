namespace Marrowby.UI;

/// <summary>Asks whether the player really wants to leave the game.</summary>
public class QuitPanel : Panel
{
    [Stored] public BaseButton? confirmButton;
    [Stored] public Localize? description;

    protected override void OnShow()
    {
        base.OnShow();
        description?.Term = FileTroubles.Current.IsSavingStuck ? "UIStatic/QuitPanel/Unsaved" : "UIStatic/QuitPanel/Text";
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (confirmButton is not null)
            confirmButton.onClickActions += Quit;
    }

    protected override void Deinitialise()
    {
        if (confirmButton is not null)
            confirmButton.onClickActions -= Quit;
        base.Deinitialise();
    }

    private static void Quit() => GameHost.Current.Quit();
}

/// <summary>Names a panel that was asked for before the manager knew its panels.</summary>
public class PanelNotFoundPanel : Panel
{
    [Stored] public Label? panelText;

    public void Show(string panelName)
    {
        if (panelText is not null)
            panelText.Text = panelName + " not found!";
        Show(PanelBackButtonAction.Close);
    }
}

/// <summary>A title, a text and a close button, for messages of any kind.</summary>
public class GenericMessagePanel : Panel
{
    [Stored] public Localize? titleLocalize;
    [Stored] public Localize? descriptionLocalize;
    [Stored] public Label? titleText;
    [Stored] public Label? descriptionText;

    public void SetLocalisedTerms(string titleTerm, string descriptionTerm)
    {
        SetTerm(titleLocalize, titleTerm);
        SetTerm(descriptionLocalize, descriptionTerm);
    }

    public void SetNonLocalisedText(string title, string description)
    {
        // The terms of the last message must not come back with the next change of language.
        SetLocalisedTerms("", "");
        if (titleText is not null)
            titleText.Text = title;
        if (descriptionText is not null)
            descriptionText.Text = description;
    }

    public void ShowHideCloseButton(bool show)
    {
        if (closeButton is not null)
            closeButton.Object.Active = show;
    }

    private static void SetTerm(Localize? localize, string term)
    {
        if (localize is null)
            return;
        localize.Term = term;
        // The label may hold a plain message since the same term was set last.
        localize.Refresh();
    }
}

/// <summary>A panel for trying things out.</summary>
public class TestPanel : Panel
{
    [Stored] public bool showOnLoad;
    [Stored] public Label? testText;

    public void SetMessage(string message)
    {
        if (testText is not null)
            testText.Text = message;
    }

    public override void LoadPanel()
    {
        if (showOnLoad)
            Show(PanelBackButtonAction.Close);
    }
}
