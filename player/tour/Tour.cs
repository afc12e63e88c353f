using Marrowby.UI;

namespace Headless;

/// <summary>Leads a new player to every screen of one feature, in any language, and stops at each when it has come to rest.</summary>
public abstract class Tour
{
    private Action<string> _stop = null!;

    /// <summary>Together they show every screen of the game; a panel without a stop fails the <c>TourTests</c>.</summary>
    public static Tour[] All =>
    [
        new CloudTour(),
        new TowerTour(),
        new EventsTour(),
        new StoreTour(),
        new AdsTour(),
        new StoryTour(),
        new BattleTour(),
        new DailyTour(),
        new SettingsTour(),
    ];

    /// <summary>"tower" for the <see cref="TowerTour"/>.</summary>
    public string Name => GetType().Name[..^nameof(Tour).Length].ToLowerInvariant();

    public static Tour Named(string name) => Array.Find(All, tour => tour.Name == name)
        ?? throw new PlayerException($"There is no tour \"{name}\". Known are: {string.Join(", ", All.Select(static tour => tour.Name))}");

    /// <summary>Tells of each stop, with the name of its sight, and returns what went wrong on the way.</summary>
    public List<LogEntry> Take(string language, Action<Player, string> stop, int width = 540, int height = 960)
    {
        using var player = Player = new Player(null, StartInLanguage, width, height);
        _stop = sight => stop(player, sight);
        Walk();
        return [.. player.Errors];

        void StartInLanguage(GameHost host)
        {
            Texts.Library.Language = language;
            Start(host);
        }
    }

    protected Player Player { get; private set; } = null!;

    protected virtual Action<GameHost> Start => Player.StartTaught;

    protected abstract void Walk();

    protected void Stop(string sight, double seconds = 1)
    {
        Player.Wait(seconds, 0.1);
        _stop(sight);
    }

    protected void Visit<T>(string sight) where T : Panel
    {
        Run(() => Panel<T>().Show());
        Stop(sight);
        Run(Panel<T>().Hide);
    }

    /// <summary>Stops at what has just been opened, and goes back.</summary>
    protected void Visit(string sight, double seconds = 1)
    {
        Stop(sight, seconds);
        Player.Back();
        Player.Wait(0.5, 0.1);
    }

    protected void LeaveAll()
    {
        for (var round = 0; round < 3; round++)
        {
            Player.Wait(0.5, 0.1);
            Run(static () => PanelManager.Instance.HideAllPanels());
        }
        Player.Wait(0.5, 0.1);
    }

    protected void Press(string button) => Player.Press(button);

    protected void Run(Action action) => Player.Host.Run(action);

    /// <summary>The class itself comes before its heirs.</summary>
    protected T Panel<T>() where T : class =>
        Player.Host.Run(() => Player.Host.Scenes.FindAll<T>().MinBy(static found => found.GetType() != typeof(T)))
        ?? throw new PlayerException($"There is no {typeof(T).Name} here.");
}
