namespace Vessick.Presentation;

/// <summary>What the start and the screens ask of the panel manager.</summary>
public static class PanelManagerExtensions
{
    /// <summary>Whether anything but the HUD is on top.</summary>
    public static bool IsOverlayPanelOpen(this PanelManager panelManager) =>
        panelManager.TryGetActivePanel(out var panel) && panel!.GetType() != typeof(HudPanel);

    /// <summary>The panel of that class; a scene that has none is reported.</summary>
    public static TPanel? FindPanel<TPanel>(this PanelManager? panelManager) where TPanel : class, IPanel
    {
        try
        {
            return panelManager?.GetPanel<TPanel>();
        }
        catch (InvalidOperationException missing)
        {
            Log.Exception(missing);
            return null;
        }
    }

    /// <summary>Shows a panel and waits until it has been hidden, whatever hid it. A scene without that panel goes on without it.</summary>
    public static Task ShowUntilHidden<TPanel>(this PanelManager? panelManager, PanelBackButtonAction backButtonAction) where TPanel : Panel
    {
        if (panelManager.FindPanel<TPanel>() is not { } panel)
            return Task.CompletedTask;
        var hidden = new TaskCompletionSource();
        panel.Show(hidden.SetResult, backButtonAction);
        return hidden.Task;
    }
}

/// <summary>Puts the game scene's panel manager, which sleeps until now, in the place of the splash's.</summary>
public class PanelManagerLoadPhase : ConstructedLoadPhase
{
    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        onProgress?.Invoke(this, 0);
        ReplaceManager();
        Complete(onProgress, onComplete);
    }

    private static void ReplaceManager()
    {
        var managers = GameHost.Current.Scenes.FindAll<PanelManager>();
        if (managers.Count is not (1 or 2))
        {
            Log.Error("Unsupported number of PanelManagers at the time of load for PanelManagerLoadPhase.");
            return;
        }
        if (managers.Count == 2)
            PanelManager.Instance.Object.DestroyNow();
        foreach (var manager in managers)
            if (manager.IsAlive())
                manager.Object.Active = true;
    }
}
