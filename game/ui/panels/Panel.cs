namespace Marrowby.UI;

/// <summary>The base of every screen and popup; it lives under the object of the one <see cref="PanelManager"/>.</summary>
public abstract class Panel : Component, IPanel
{
    [Stored] public BaseButton? closeButton;
    [Stored] public bool pauseTime;
    [Stored] public bool HideWithAnimation;
    [Stored] public PanelShowType panelShowType;
    [Stored] public DisplayPriority displayPriority;
    [Stored] public Component? panelCanOverlapAtSameTime;
    [Stored] public Component? panelCanOverlapAtAnyTime;

    protected bool isBeingPresented;
    protected PanelBackButtonAction backButtonAction;
    protected Action? hideAction;
    protected Action? onClosed;

    public PanelShowType ShowType => panelShowType;
    public DisplayPriority DisplayPriority => displayPriority;
    public IPanel? PanelCanOverlapAtSameTime => panelCanOverlapAtSameTime as IPanel;
    public IPanel? PanelCanOverlapAtAnyTime => panelCanOverlapAtAnyTime as IPanel;
    public virtual bool PauseTime { get => pauseTime; set => pauseTime = value; }

    public virtual void LoadPanel() { }

    public void Show() => Show(PanelBackButtonAction.Close);

    public void Show(PanelBackButtonAction backButtonAction) { }

    /// <summary>Shows the panel and runs the action once it has finished hiding.</summary>
    public void Show(Action? hideAction, PanelBackButtonAction backButtonAction) { }

    /// <summary>Shows the panel and runs the action as soon as the player closes it.</summary>
    public void ShowWithCloseAction(Action onCloseAction, PanelBackButtonAction backButtonAction) { }

    public void ShowFromQueue() => Show(backButtonAction);

    public bool Queue() => false;

    public void ShowIgnoreQueue() { }

    public virtual void Hide() { }

    public void Close() => ClosePanel();

    public virtual void HideComplete() { }

    public virtual void OnBackPressed() { }

    public virtual void InstantShow() { }

    public virtual void InstantHide() { }

    public string Name() => Object.Name;

    public void SetPanelOffset(int offset) { }

    public bool IsBeingPresented() => isBeingPresented;

    protected override void Created() => Initialise();

    protected override void Destroyed() => Deinitialise();

    protected virtual void Initialise() { }

    protected virtual void Deinitialise() { }

    protected virtual void HandleCloseButton() => ClosePanel();

    protected virtual void ClosePanel() { }

    protected virtual void OnQueue() { }

    protected virtual void OnShow() { }

    protected virtual void OnResume() { }

    protected virtual void OnHide() { }

    protected void CloseThenDo(Action action) { }

    protected bool IsActiveAndPresented() => false;

    protected bool CheckIfAlreadyShown() => false;
}

/// <summary>Asks whether the player really wants to leave the game.</summary>
public class QuitPanel : Panel
{
    [Stored] public BaseButton? confirmButton;
}

/// <summary>Names a panel that was asked for before the manager knew its panels.</summary>
public class PanelNotFoundPanel : Panel
{
    [Stored] public Label? panelText;

    public void Show(string panelName) { }
}

/// <summary>A title, a text and a close button, for messages of any kind.</summary>
public class GenericMessagePanel : Panel
{
    [Stored] public Label? titleText;
    [Stored] public Label? descriptionText;

    public void SetLocalisedTerms(string titleTerm, string descriptionTerm) { }

    public void SetNonLocalisedText(string title, string description) { }

    public void ShowHideCloseButton(bool show) { }
}

/// <summary>A panel for trying things out.</summary>
public class TestPanel : Panel
{
    [Stored] public bool showOnLoad;
    [Stored] public Label? testText;

    public void SetMessage(string message) { }
}

/// <summary>A panel that holds references into the running game and lets go of them when it hides.</summary>
public abstract class IdleGamePanel : Panel, IInjectable
{
    public abstract void Inject(IResolver resolver);

    public abstract void Eject();

    public abstract void InitializeIdleGameReferences();

    public abstract void CleanupIdleGameReferences();
}
