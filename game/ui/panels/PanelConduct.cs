namespace Marrowby.UI;

/// <summary>What a panel does around being shown and hidden; its conduct calls it at the right moments.</summary>
internal interface IPanelHooks : IPanel, IPressGate
{
    SceneObject Object { get; }
    BaseButton? CloseButton { get; set; }
    bool HidesWithAnimation { get; set; }
    DisplayPriority Priority { set; }

    void HandleCloseButton();
    void ClosePanel();
    void OnQueue();
    void OnShow();
    void OnResume();
    void OnHide();
}

/// <summary>
/// How every panel shows, waits, closes and hides. Panels have different base classes, so the behaviour is held, not inherited.
/// </summary>
internal sealed class PanelConduct(IPanelHooks panel)
{
    private const string CloseTrigger = "Close";

    /// <summary>Nobody decides more quickly: an earlier press was meant for what the panel covers now.</summary>
    private const double SecondsUnheard = 0.5;

    /// <summary>The same, where nobody asked for the panel.</summary>
    private const double SecondsUnheardUnasked = 0.9;

    private StateAnimator? _animator;
    private Action? _hideAction;
    private Action? _onClosed;
    private bool _isClosing;
    private double _listensFrom;

    // What was asked for while the closing animation ran; it has its turn when the panel is gone.
    private Action? _showAgain;
    private Action? _nextHideAction;

    public bool IsBeingPresented { get; private set; }

    public PanelBackButtonAction BackButtonAction { get; private set; }

    public bool IsActiveAndPresented => IsBeingPresented && panel.Object.Active;

    /// <summary>Whether the panel has been up for long enough that a press can be meant for it, or away for long enough that its button may bring it back.</summary>
    public bool TakesPresses => GameTime.UnscaledSeconds >= _listensFrom;

    public void Initialise()
    {
        _animator = panel.Object.Get<StateAnimator>();
        if (panel.CloseButton is { } button)
            button.onClickActions += panel.HandleCloseButton;
    }

    public void Deinitialise()
    {
        if (panel.CloseButton is { } button)
            button.onClickActions -= panel.HandleCloseButton;
        PanelManager.Forget(panel);
    }

    public void Show(PanelBackButtonAction backButtonAction)
    {
        BackButtonAction = backButtonAction;
        if (_isClosing)
        {
            _showAgain = () => Show(BackButtonAction);
            return;
        }
        if (ResumeIfShown())
            return;
        PanelManager.Wake();
        if (!Queue())
            Present();
    }

    public void Show(Action? hideAction, PanelBackButtonAction backButtonAction)
    {
        if (_isClosing)
            _nextHideAction += hideAction;
        else
            _hideAction += hideAction;
        Show(backButtonAction);
    }

    public void ShowWithCloseAction(Action? onCloseAction, PanelBackButtonAction backButtonAction)
    {
        _onClosed += onCloseAction;
        Show(backButtonAction);
    }

    public void ShowIgnoreQueue()
    {
        if (_isClosing)
            _showAgain = ShowIgnoreQueue;
        else if (!ResumeIfShown())
            Present();
    }

    public bool Queue()
    {
        if (!PanelManager.QueueDisplay(panel))
            return false;
        panel.OnQueue();
        return true;
    }

    /// <summary>A panel that is on screen already only hears that it was asked for again.</summary>
    public bool ResumeIfShown()
    {
        if (!IsActiveAndPresented)
            return false;
        panel.OnResume();
        return true;
    }

    public void Hide()
    {
        if (panel.ShowType == PanelShowType.AlwaysShow)
            return;
        if (_isClosing)
        {
            // Shown and hidden again while it closes: it stays away, and whoever waits for that hears of it.
            _showAgain = null;
            _hideAction += _nextHideAction;
            _nextHideAction = null;
            return;
        }
        _listensFrom = GameTime.UnscaledSeconds + SecondsUnheard;
        PanelManager.Instance?.RemoveActivePanel(panel);
        if (panel.HidesWithAnimation && panel.Object.ActiveInHierarchy && _animator is not null && _animator.Has(CloseTrigger))
        {
            _isClosing = true;
            panel.Object.GetOrAdd<ClosingWatch>().SwitchedOff = CompleteIfClosing;
            _animator.SetTriggerAndEnable(CloseTrigger);
        }
        else
        {
            panel.HideComplete();
        }
    }

    /// <summary>The panel lets go of everything before it tells anyone: whoever waited may fill and show it anew at once.</summary>
    public void HideComplete()
    {
        _isClosing = false;
        panel.InstantHide();
        IsBeingPresented = false;
        panel.OnHide();

        var hideAction = _hideAction;
        _hideAction = null;
        hideAction.Each();
        PanelManager.Instance?.PanelHidden(panel);

        var showAgain = _showAgain;
        _showAgain = null;
        _hideAction += _nextHideAction;
        _nextHideAction = null;
        showAgain?.Invoke();
    }

    public void Close()
    {
        panel.Hide();
        var closed = _onClosed;
        _onClosed = null;
        closed.Each();
    }

    public void CloseThenDo(Action action)
    {
        _hideAction += action;
        panel.ClosePanel();
    }

    public void SetOffset(int offset) => panel.Object.GetOrAdd<DrawLayer>().Layer = (DrawLayers)(1 << offset);

    public void OnBackPressed()
    {
        if (BackButtonAction == PanelBackButtonAction.Close)
            panel.ClosePanel();
        else if (BackButtonAction == PanelBackButtonAction.QuitGame)
            PanelManager.Instance?.ShowPanel<QuitPanel>();
    }

    public void CompleteIfClosing()
    {
        if (_isClosing && panel.Object.IsAlive())
            panel.HideComplete();
    }

    private void Present()
    {
        var slept = IsBeingPresented;
        IsBeingPresented = true;
        _listensFrom = GameTime.UnscaledSeconds + (panel is IComesUnasked ? SecondsUnheardUnasked : SecondsUnheard);
        // What is shown last lies above the panels beside it.
        panel.Object.SiblingIndex = int.MaxValue;
        panel.InstantShow();
        PanelManager.Instance?.ShowPanelInternal(panel);
        if (!IsBeingPresented)
            return;
        // A panel that slept beneath another never heard that it was hidden: showing it twice would make it listen twice.
        if (slept)
            panel.OnResume();
        else
            panel.OnShow();
    }

    /// <summary>Ends the hide of a panel whose closing animation can no longer do it, because the panel was switched off.</summary>
    private sealed class ClosingWatch : Component
    {
        public Action? SwitchedOff { get; set; }

        protected override void Disabled() => SwitchedOff?.Invoke();
    }
}
