namespace Marrowby.UI;

/// <summary>How the panel manager treats a panel when another one is presented above it.</summary>
public enum PanelShowType
{
    Normal = 0,
    AlwaysShow = 1,
    EnabledButHidden = 2,
    Modal = 3,
}

/// <summary>Which waiting panel comes first; a smaller number is a higher priority.</summary>
public enum DisplayPriority
{
    /// <summary>Waits for nobody, as a dialog must that is opened from another one.</summary>
    IgnorePriority = 0,
    Highest = 1,
    High = 2,
    Medium = 3,
    Low = 4,
    Lowest = 5,
}

/// <summary>What the back button does while a panel is on top.</summary>
public enum PanelBackButtonAction
{
    Close = 0,
    Ignore = 1,
    QuitGame = 2,
}

/// <summary>A panel that comes while the player is busy with something else, and so takes its first press a little later.</summary>
public interface IComesUnasked;

/// <summary>A screen or popup as the panel manager sees it.</summary>
public interface IPanel
{
    PanelShowType ShowType { get; }
    DisplayPriority DisplayPriority { get; }
    IPanel? PanelCanOverlapAtSameTime { get; }
    IPanel? PanelCanOverlapAtAnyTime { get; }
    bool PauseTime { get; set; }

    void LoadPanel();
    void Show(Action? hideAction, PanelBackButtonAction backButtonAction);
    void Show(PanelBackButtonAction backButtonAction);
    void ShowFromQueue();
    bool Queue();
    void ShowIgnoreQueue();
    void Hide();
    void Close();
    void HideComplete();
    void OnBackPressed();
    void InstantShow();
    void InstantHide();
    string Name();
    void SetPanelOffset(int offset);
    bool IsBeingPresented();
}
