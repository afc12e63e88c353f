using Services;

namespace Vessick.DependencyInjection;

/// <summary>Lets a developer disturb, while the game runs, what stands in for the outside world. F1 shows and hides it.</summary>
public class DeveloperPanel : Component
{
    private const double LateSeconds = 3;
    private const float RowHeight = 84;

    private readonly List<(StyledButton Button, Func<string> Text)> _rows = [];
    private SceneObject _panel = null!;

    public static void AddTo(GameHost host) => host.Run(() => host.Scenes.Kept.Add("Developer panel").Add<DeveloperPanel>());

    protected override void Created()
    {
        var canvas = Object.Add<Canvas>();
        canvas.SortingLayer = SortingLayers.Blocker;
        canvas.SortingOrder = 1000;
        _panel = Object.AddSurface(Surface.Night).Object;
        _panel.Active = false;

        var backend = GameHost.Current.Part<LocalBackend>();
        var line = backend.Line;
        AddRow(() => line.HasNetwork ? "Network is on" : "Network is off", () => line.HasNetwork = !line.HasNetwork);
        AddRow(() => line.IsServerUp ? "Server answers" : "Server is silent", () => line.IsServerUp = !line.IsServerUp);
        AddRow(() => line.Delay > 0 ? $"Answers are {LateSeconds} s late" : "Answers come at once", () => line.Delay = line.Delay > 0 ? 0 : LateSeconds);
        AddRow(() => $"Next download: {line.NextDownload}", () => line.NextDownload = line.NextDownload switch
        {
            DownloadMishap.None => DownloadMishap.CutOff,
            DownloadMishap.CutOff => DownloadMishap.Damaged,
            _ => DownloadMishap.None,
        });
        AddRow(() => "End the session", backend.ExpireSession);
        AddRow(() => "Clock +1 hour, restart", () => Jump(backend, TimeSpan.FromHours(1)));
        AddRow(() => "Clock +1 day, restart", () => Jump(backend, TimeSpan.FromDays(1)));
        _panel.Get<Box>()!.Place(20, 300, 560, 40 + _rows.Count * (RowHeight + 12));
    }

    protected override void Update()
    {
        if (!Input.WasPressed(Key.F1))
            return;
        _panel.Active = !_panel.Active;
        Refresh();
    }

    /// <summary>The game asks for the server's time only when it starts.</summary>
    private static void Jump(LocalBackend backend, TimeSpan time)
    {
        backend.JumpClock(time);
        GameHost.Current.Scenes.Find<GameStartup>()?.ResetGame(false);
    }

    private void AddRow(Func<string> text, Action press)
    {
        var button = _panel.AddButton(ButtonKind.Secondary, textSize: 34).Place(24, 24 + _rows.Count * (RowHeight + 12), 512, RowHeight);
        button.onClickActions += press;
        button.onClickActions += Refresh;
        _rows.Add((button, text));
    }

    private void Refresh()
    {
        foreach (var (button, text) in _rows)
            button.label!.Text = text();
    }
}
