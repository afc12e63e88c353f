namespace Marrowby.UI;

/// <summary>
/// The base of every screen and popup; it lives, switched off, under the object of the one <see cref="PanelManager"/>.
/// Show it, fill it in <see cref="OnShow"/>, let go of everything in <see cref="OnHide"/>.
/// </summary>
public abstract class Panel : Component, IPanelHooks
{
    [Stored] public BaseButton? closeButton;

    /// <summary>The world stands still while the panel is on top.</summary>
    [Stored] public bool pauseTime;

    /// <summary>The panel's animator plays its "Close" before the panel is gone; that clip ends by calling <see cref="HideComplete"/>.</summary>
    [Stored] public bool HideWithAnimation;
    [Stored] public PanelShowType panelShowType;
    [Stored] public DisplayPriority displayPriority;

    /// <summary>Stays up together with this panel when both wait, and takes over when this one goes.</summary>
    [Stored, RequireInterface(typeof(IPanel))] public Component? panelCanOverlapAtSameTime;

    /// <summary>This panel opens above that one at once instead of waiting.</summary>
    [Stored, RequireInterface(typeof(IPanel))] public Component? panelCanOverlapAtAnyTime;

    private readonly PanelConduct _conduct;

    protected Panel() => _conduct = new PanelConduct(this);

    public PanelShowType ShowType => panelShowType;
    public DisplayPriority DisplayPriority => displayPriority;
    public IPanel? PanelCanOverlapAtSameTime => panelCanOverlapAtSameTime as IPanel;
    public IPanel? PanelCanOverlapAtAnyTime => panelCanOverlapAtAnyTime as IPanel;
    public virtual bool PauseTime { get => pauseTime; set => pauseTime = value; }

    /// <summary>Told once when the manager registers the panel, asleep or not.</summary>
    public virtual void LoadPanel() { }

    public void Show() => Show(PanelBackButtonAction.Close);

    public void Show(PanelBackButtonAction backButtonAction) => _conduct.Show(backButtonAction);

    /// <summary>Shows the panel and runs the action once it has finished hiding.</summary>
    public void Show(Action? hideAction, PanelBackButtonAction backButtonAction) => _conduct.Show(hideAction, backButtonAction);

    /// <summary>Shows the panel and runs the action as soon as the player closes it.</summary>
    public void ShowWithCloseAction(Action? onCloseAction, PanelBackButtonAction backButtonAction) =>
        _conduct.ShowWithCloseAction(onCloseAction, backButtonAction);

    public void ShowFromQueue() => Show(_conduct.BackButtonAction);

    public bool Queue() => _conduct.Queue();

    public void ShowIgnoreQueue() => _conduct.ShowIgnoreQueue();

    public virtual void Hide() => _conduct.Hide();

    public void Close() => ClosePanel();

    public virtual void HideComplete()
    {
        HasPaid = false;
        _conduct.HideComplete();
    }

    public virtual void OnBackPressed() => _conduct.OnBackPressed();

    public virtual void InstantShow() => Object.Active = true;

    public virtual void InstantHide() => Object.Active = false;

    public string Name() => Object.Name;

    public void SetPanelOffset(int offset) => _conduct.SetOffset(offset);

    public bool IsBeingPresented() => _conduct.IsBeingPresented;

    bool IPressGate.TakesPresses => _conduct.TakesPresses;

    BaseButton? IPanelHooks.CloseButton { get => closeButton; set => closeButton = value; }

    bool IPanelHooks.HidesWithAnimation { get => HideWithAnimation; set => HideWithAnimation = value; }

    DisplayPriority IPanelHooks.Priority { set => displayPriority = value; }

    void IPanelHooks.HandleCloseButton() => HandleCloseButton();

    void IPanelHooks.ClosePanel() => ClosePanel();

    void IPanelHooks.OnQueue() => OnQueue();

    void IPanelHooks.OnShow() => OnShow();

    void IPanelHooks.OnResume() => OnResume();

    void IPanelHooks.OnHide() => OnHide();

    /// <summary>The player has just paid here. What is paid is not missing: the panel shows the same until it has gone.</summary>
    protected bool HasPaid { get; set; }

    protected override void Created() => Initialise();

    protected override void Destroyed() => Deinitialise();

    protected virtual void Initialise() => _conduct.Initialise();

    protected virtual void Deinitialise() => _conduct.Deinitialise();

    protected virtual void HandleCloseButton() => ClosePanel();

    /// <summary>The player closes the panel: it hides, and whoever waits for the closing is told at once.</summary>
    protected virtual void ClosePanel() => _conduct.Close();

    /// <summary>The panel has to wait for another one.</summary>
    protected virtual void OnQueue() { }

    protected virtual void OnShow() { }

    /// <summary>The panel was asked for while it is on screen, or is the topmost again after it lay or slept beneath another.</summary>
    protected virtual void OnResume() { }

    /// <summary>The panel is gone. Those who wait for that are told afterwards, and may show it anew.</summary>
    protected virtual void OnHide() { }

    protected void CloseThenDo(Action action) => _conduct.CloseThenDo(action);

    /// <summary>Call it before filling a panel that lets go of its data when it hides: it may still be on its way out.</summary>
    protected void FinishClosing() => _conduct.CompleteIfClosing();

    protected bool IsActiveAndPresented() => _conduct.IsActiveAndPresented;

    /// <summary>Whether the panel is on screen already; then it only hears <see cref="OnResume"/>.</summary>
    protected bool CheckIfAlreadyShown() => _conduct.ResumeIfShown();
}

/// <summary>A panel that holds references into the running game and lets go of them when it hides.</summary>
public abstract class IdleGamePanel : Panel, IInjectable
{
    public abstract void Inject(IResolver resolver);

    /// <summary>Drops the services.</summary>
    public abstract void Eject();

    /// <summary>Takes what the panel shows; subclasses call it when they fill the panel.</summary>
    public abstract void InitializeIdleGameReferences();

    public abstract void CleanupIdleGameReferences();

    protected override void OnHide()
    {
        CleanupIdleGameReferences();
        base.OnHide();
    }

    protected override void Deinitialise()
    {
        CleanupIdleGameReferences();
        Eject();
        base.Deinitialise();
    }
}
