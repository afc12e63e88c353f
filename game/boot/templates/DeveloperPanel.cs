namespace Vessick.DependencyInjection;

/// <summary>Lets a developer disturb, while the game runs, what stands in for the outside world. F1 shows and hides it.</summary>
public class DeveloperPanel : Component
{
    private const float RowHeight = 84;

    private readonly List<(StyledButton Button, Func<string> Text)> _rows = [];
    private SceneObject _panel = null!;

    public static void AddTo(GameHost host) => host.Run(() => host.Scenes.Kept.Add("Developer panel").Add<DeveloperPanel>());

    /// <summary>A button that says how things stand, and changes them.</summary>
    public void AddRow(Func<string> text, Action press)
    {
        var button = _panel.AddButton(ButtonKind.Secondary, textSize: 32).Place(24 + _rows.Count % 2 * 502, 24 + _rows.Count / 2 * (RowHeight + 12), 490, RowHeight);
        button.onClickActions += press;
        button.onClickActions += Refresh;
        _rows.Add((button, text));
    }

    protected override void Created()
    {
        var canvas = Object.Add<Canvas>();
        canvas.SortingLayer = SortingLayers.Blocker;
        canvas.SortingOrder = 1000;
        _panel = Object.AddSurface(Surface.Night).Object;
        _panel.Active = false;

        ServerRows.AddTo(this);
        StoreRows.AddTo(this);
        CollectorRows.AddTo(this);
        EventRows.AddTo(this);
        AdRows.AddTo(this);
        _panel.Get<Box>()!.Place(20, 300, 1040, 36 + (_rows.Count + 1) / 2 * (RowHeight + 12));
    }

    protected override void Update()
    {
        if (!Input.WasPressed(Key.F1))
            return;
        _panel.Active = !_panel.Active;
        Refresh();
    }

    private void Refresh()
    {
        foreach (var (button, text) in _rows)
            button.label!.Text = text();
    }
}
