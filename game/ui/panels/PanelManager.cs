namespace Marrowby.UI;

/// <summary>
/// Knows every panel below its object and decides which one is on screen, waits or sleeps beneath another: one panel with a priority
/// is displayed at a time, the others wait for it.
/// </summary>
public class PanelManager : Singleton<PanelManager>
{
    private static readonly HostLocal<Action<IPanel>?> Shown = new();
    private static readonly HostLocal<Action<IPanel>?> Hidden = new();
    private static readonly HostLocal<Action<IPanel>?> Queued = new();

    [Stored] public PanelNotFoundPanel? panelNotFoundPanel;

    private readonly List<IPanel> _queue = [];
    private Dictionary<Type, IPanel>? _loadedPanels;
    private bool _isMakingRoom;

    public static event Action<IPanel>? onPanelShown { add => Shown.Value += value; remove => Shown.Value -= value; }
    public static event Action<IPanel>? onPanelHidden { add => Hidden.Value += value; remove => Hidden.Value -= value; }
    public static event Action<IPanel>? onPanelQueued { add => Queued.Value += value; remove => Queued.Value -= value; }

    public static bool HasActivePanels => Exists && Instance.activePanels.Count > 0;

    /// <summary>What is up, the topmost last; panels that sleep beneath another count too.</summary>
    public List<IPanel> activePanels { get; } = [];

    /// <summary>The prioritised panel that is being displayed, if any.</summary>
    public IPanel? PanelDisplayed { get; private set; }

    /// <summary>Puts a panel into the queue, unless it may be presented now.</summary>
    public static bool QueueDisplay(IPanel panel) => Exists && Instance.MustWait(panel);

    /// <summary>Whether a panel was asked for and waits for its turn.</summary>
    public bool IsQueued(IPanel panel) => _queue.Contains(panel);

    public bool IsAnyQueued(Predicate<IPanel> matches) => _queue.Exists(matches);

    public IPanel? GetPanel(Type type)
    {
        if (_loadedPanels is null)
        {
            ReportMissing(type.Name);
            return null;
        }
        return _loadedPanels.TryGetValue(type, out var panel)
            ? panel
            : throw new InvalidOperationException($"Panel with type {type} was not found within the panel manager.");
    }

    /// <summary>A panel that waits has nothing more to say, and never comes.</summary>
    public void TakeBack(IPanel panel) => _queue.Remove(panel);

    public T? GetPanel<T>() where T : class, IPanel => (T?)GetPanel(typeof(T));

    /// <summary>None in a scene without such a panel; nobody is told.</summary>
    public T? TryGetPanel<T>() where T : class, IPanel => _loadedPanels?.GetValueOrDefault(typeof(T)) as T;

    /// <summary>The panel that a record names; one that the scene lacks is reported.</summary>
    public IPanel? FindPanel(ClassReference<IPanel> reference)
    {
        var panel = _loadedPanels?.GetValueOrDefault(reference.Class);
        if (panel is null)
            Log.Error($"Panel with type {reference.Class} was not found within the panel manager.");
        return panel;
    }

    public void ShowPanel<T>(bool clearActive = false) where T : class, IPanel => ShowPanel<T>(null, clearActive);

    /// <summary>Shows a panel, if asked in place of all others, and runs the action once it is hidden.</summary>
    public void ShowPanel<T>(Action? hideAction, bool clearActive = false) where T : class, IPanel
    {
        if (GetPanel<T>() is not { } panel)
        {
            Log.Error($"Trying to show a panel ({typeof(T).Name}) that doesn't exist.");
            return;
        }
        if (clearActive)
        {
            foreach (var other in activePanels.ToArray())
            {
                if (other == panel)
                    continue;
                other.InstantHide();
                other.Hide();
            }
        }
        panel.Show(hideAction, PanelBackButtonAction.Close);
    }

    public void HidePanel<T>() where T : class, IPanel => GetPanel<T>()?.Hide();

    public bool TryGetActivePanel(out IPanel? panel)
    {
        panel = activePanels.Count > 0 ? activePanels[^1] : null;
        return panel is not null;
    }

    public List<IPanel> GetActivePanels() => activePanels;

    /// <summary>Puts a panel on top: those beneath sleep or go, as their show type says.</summary>
    public void ShowPanelInternal(IPanel panel)
    {
        if (panel.ShowType != PanelShowType.AlwaysShow)
            MakeRoomFor(panel);
        if (!activePanels.Contains(panel))
            activePanels.Add(panel);
        Shown.Value.Each(panel);
        UpdateTimeScale();
        // Whoever was told may have sent the panel away again; the others would wait for it for ever.
        if (IsPrioritised(panel) && activePanels.Contains(panel))
            PanelDisplayed = panel;
        _queue.Remove(panel);
    }

    public void RemoveActivePanel(IPanel panel)
    {
        if (activePanels.Remove(panel))
        {
            Hidden.Value.Each(panel);
            UpdateTimeScale();
        }
        if (PanelDisplayed == panel)
            PanelDisplayed = SuccessorOf(panel);
    }

    /// <summary>A panel is gone: the next one that waited comes, and what lay beneath wakes up.</summary>
    public void PanelHidden(IPanel panel)
    {
        // A panel that goes to make room leaves it to the one it went for.
        if (_isMakingRoom)
            return;
        if (PanelDisplayed is null)
            PresentNext();
        // It has had its turn already: in the queue it would wait for others that sleep beneath it.
        if (TryGetActivePanel(out var top) && top!.ShowType != PanelShowType.AlwaysShow && (panel.ShowType != PanelShowType.Modal || IsAsleep(top)))
            top.ShowIgnoreQueue();
    }

    public void HideAllPanels() => ForAll(static panel => panel.Hide());

    /// <summary>Hides those that wait, too: nothing of one tower stays open in the next.</summary>
    public void HideAllPanelsBut<T>()
    {
        IPanel[] waiting = [.. _queue];
        _queue.Clear();
        foreach (var panel in waiting)
            panel.Hide();
        ForAll(static panel =>
        {
            if (panel is not T)
                panel.Hide();
        });
    }

    public void CloseAllPanels() => ForAll(static panel => panel.Close());

    /// <summary>Makes sure that there is a manager: it may still sleep in the scene.</summary>
    internal static void Wake()
    {
        if (!Exists && GameHost.Current.Scenes.Find<PanelManager>() is { } sleeping)
            sleeping.Object.Active = true;
    }

    /// <summary>A panel was destroyed; nobody must wait for it.</summary>
    internal static void Forget(IPanel panel)
    {
        if (!Exists)
            return;
        Instance._queue.Remove(panel);
        Instance.RemoveActivePanel(panel);
    }

    protected override void Initialise()
    {
        base.Initialise();
        var panels = Object.FindAllBelow<IPanel>(includeInactive: true);
        _loadedPanels = new Dictionary<Type, IPanel>(2 * panels.Count);
        foreach (var panel in panels)
        {
            panel.LoadPanel();
            for (var type = panel.GetType(); type is not null && type != typeof(object); type = type.BaseType)
                if (!type.IsGenericType)
                    _loadedPanels.TryAdd(type, panel);
        }
    }

    protected override void Deinitialise()
    {
        TimeScale.Release(this);
        base.Deinitialise();
    }

    private static bool IsPrioritised(IPanel panel) => panel.DisplayPriority != DisplayPriority.IgnorePriority;

    private static bool IsAsleep(IPanel panel) => panel is Component { Object.Active: false };

    private bool MustWait(IPanel panel)
    {
        if (PanelDisplayed is null || PanelDisplayed == panel || !IsPrioritised(panel))
            return false;
        if (panel.PanelCanOverlapAtAnyTime == PanelDisplayed || _queue.Contains(panel))
            return false;
        _queue.Add(panel);
        Queued.Value.Each(panel);
        return true;
    }

    private void MakeRoomFor(IPanel panel)
    {
        var wasMakingRoom = _isMakingRoom;
        _isMakingRoom = true;
        for (var i = activePanels.Count - 1; i >= 0; i--)
        {
            // One call may take several panels out of the list.
            if (i >= activePanels.Count || activePanels[i] == panel || !IsPrioritised(activePanels[i]))
                continue;
            if (activePanels[i].ShowType == PanelShowType.Normal)
                activePanels[i].InstantHide();
            else if (activePanels[i].ShowType == PanelShowType.EnabledButHidden)
                activePanels[i].Hide();
        }
        _isMakingRoom = wasMakingRoom;
    }

    /// <summary>Who is displayed after a panel: the oldest of those that are up, but before it the panel's own partner.</summary>
    private IPanel? SuccessorOf(IPanel panel)
    {
        if (panel.PanelCanOverlapAtSameTime is { } partner && activePanels.Contains(partner))
            return partner;
        if (panel.PanelCanOverlapAtAnyTime is { } host && activePanels.Contains(host))
            return host;
        return activePanels.Find(IsPrioritised);
    }

    private void PresentNext()
    {
        if (First(_queue) is not { } next)
            return;
        next.ShowFromQueue();
        First(_queue.FindAll(waiting => waiting.PanelCanOverlapAtSameTime == next))?.ShowIgnoreQueue();
    }

    /// <summary>The most urgent of those that wait: the first of equals, but of several with the highest priority the last.</summary>
    private static IPanel? First(List<IPanel> waiting)
    {
        IPanel? first = null;
        foreach (var panel in waiting)
        {
            var priority = panel.DisplayPriority;
            if (priority == DisplayPriority.IgnorePriority)
                continue;
            if (!Enum.IsDefined(priority))
                Log.Error("No display priority set for " + panel.Name());
            else if (first is null || priority == DisplayPriority.Highest || priority < first.DisplayPriority)
                first = panel;
        }
        return first;
    }

    private void UpdateTimeScale()
    {
        var decisive = activePanels.FindLast(static panel => panel.ShowType != PanelShowType.Modal);
        if (decisive is { PauseTime: true })
            TimeScale.Pause(this);
        else
            TimeScale.Release(this);
    }

    private void ForAll(Action<IPanel> call)
    {
        for (var i = activePanels.Count - 1; i >= 0; i--)
            if (i < activePanels.Count && activePanels[i].ShowType != PanelShowType.AlwaysShow)
                call(activePanels[i]);
    }

    private void ReportMissing(string name)
    {
        if (panelNotFoundPanel is not null)
            panelNotFoundPanel.Show(name);
        else
            Log.Error("Unable to display Panel: " + name);
    }
}
