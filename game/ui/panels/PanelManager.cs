namespace Marrowby.UI;

/// <summary>Knows every panel of the scene and decides which one is on screen, waits or sleeps beneath another.</summary>
public class PanelManager : Singleton<PanelManager>
{
    [Stored] public PanelNotFoundPanel? panelNotFoundPanel;

    public static event Action<IPanel>? onPanelShown { add { } remove { } }
    public static event Action<IPanel>? onPanelHidden { add { } remove { } }
    public static event Action<IPanel>? onPanelQueued { add { } remove { } }

    public static bool HasActivePanels => false;

    public List<IPanel> activePanels { get; } = [];

    /// <summary>The prioritised panel that is being displayed, if any.</summary>
    public IPanel? PanelDisplayed { get; private set; }

    public static bool QueueDisplay(IPanel panel) => false;

    public IPanel? GetPanel(Type type) => default;

    public T? GetPanel<T>() where T : class, IPanel => default;

    public void ShowPanel<T>(bool clearActive = false) where T : class, IPanel { }

    public void ShowPanel<T>(Action? hideAction, bool clearActive = false) where T : class, IPanel { }

    public void HidePanel<T>() where T : class, IPanel { }

    public bool TryGetActivePanel(out IPanel? panel)
    {
        panel = default;
        return false;
    }

    public List<IPanel> GetActivePanels() => activePanels;

    public void ShowPanelInternal(IPanel panel) { }

    public void RemoveActivePanel(IPanel panel) { }

    public void PanelHidden(IPanel panel) { }

    public void HideAllPanels() { }

    public void CloseAllPanels() { }
}
