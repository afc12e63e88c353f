using System.Numerics;
using Marrowby.Systems;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;

namespace Headless;

/// <summary>
/// Plays without a plan: presses what can be pressed, the longer untouched the likelier, and now and then taps beside
/// everything, drags, goes back or is away. Throws when the game keeps it from the tower for long. The seed decides the
/// game's own chance, too.
/// </summary>
public sealed class RandomPlayer(Player player, int seed)
{
    /// <summary>No lesson, dialog or load lasts this long, however clumsily it is met.</summary>
    private const double SecondsUntilStuck = 600;

    /// <summary>Screens with many buttons and one way out would hold a random walk for ever: after this long it looks for the way.</summary>
    private const double SecondsUntilHomesick = 45;

    /// <summary>After this long a button is as tempting as one never pressed.</summary>
    private const double SecondsToForget = 60;

    /// <summary>So many times as tempting is a button that leads on in the game: there are far more that only show something.</summary>
    private const double Ambition = 6;

    /// <summary>The beginnings of their ids.</summary>
    private static readonly string[] WaysOnward =
        ["GoalClaimButton_", "Footer_Battle", "GeneratorBuyButton_", "BossBattleButton", "PreviewFight", "PvpDailyBattle", "PvpSearch", "PvpPreviewFight", "EventStart", "EventHome", "EventReturn", "EventClaim"];

    private readonly Random _random = new(seed);
    private readonly Dictionary<string, double> _pressedAt = [];
    private readonly Queue<string> _lastMoves = [];
    private double _freeAt;
    private GameHost? _seeded;

    /// <summary>Seconds in front of the game; time away does not count.</summary>
    public double Played { get; private set; }

    public int Moves { get; private set; }

    /// <summary>The panels and parts of the scene in which it could press something, and before how many moves.</summary>
    public SortedDictionary<string, int> Places { get; } = new(StringComparer.Ordinal);

    /// <summary>What led to the present, for whoever looks into a fault.</summary>
    public string LastMoves => string.Join(", ", _lastMoves);

    /// <summary>How long one frame is between two moves.</summary>
    public double FrameSeconds { get; init; } = Player.LongestFrame;

    /// <summary>Finds money and cards, and its goals reached, every few moves: so it sees all episodes in an hour or two.</summary>
    public bool IsLucky { get; init; }

    /// <summary>What it is bent on: of these it takes the last that it can, and that is still to be done.</summary>
    public IReadOnlyList<Wish> Errand { get; set; } = [];

    /// <summary>Whether the tower and the bars around it can be used now.</summary>
    public bool IsInTower => IsTowerAmong(Controls());

    public void Play(double seconds)
    {
        for (var end = Played + seconds; Played < end;)
            Move();
    }

    public void Move()
    {
        if (player.Host.IsQuitting)
            throw new PlayerException("The game ended although nobody meant to quit.");
        if (_seeded != player.Host)
            (_seeded = player.Host).Run(() => EngineRandom.Seed(_random.Next()));
        var controls = Controls();
        var buttons = controls.FindAll(static control => control.Hindrance is null);
        var isFree = CheckFreedom(controls);
        Moves++;
        foreach (var place in buttons.Select(static button => button.Place).Distinct())
            Places[place] = Places.GetValueOrDefault(place) + 1;
        if (IsLucky && isFree && _random.Next(15) == 0)
            player.Host.Run(HaveLuck);

        var start = player.Host.Clock.RealSeconds;
        var dice = _random.Next(1000);
        // Else the cross, an advert's only button, would end them all.
        if (player.Host.Part<Services.LocalAdNetwork>().IsShowing && dice % 2 == 0)
            player.Wait(Services.LocalAdNetwork.AdvertSeconds, FrameSeconds);
        else if (player.Host.Run(IsAskedToQuit))
            Stay(buttons);
        else if (dice < 900 && NextWish(buttons) is var (wish, place))
            Fulfil(wish, place);
        else if (Played - _freeAt > SecondsUntilHomesick && dice % 2 == 0)
            HeadHome(buttons);
        // By chance alone a team is hardly ever complete.
        else if (dice < 600 && player.NextPick() is { } pick)
            Press(pick);
        else if (dice < 780 && buttons.Count > 0)
            Press(Choose(buttons));
        else if (dice < 860)
            Tap(AnyPoint());
        else if (dice < 960)
            Drag(AnyPoint(), AnyPoint());
        else if (dice < 998)
            Back();
        else
            start += BeAway();

        // Often the next touch comes while everything still moves from the last one.
        player.Wait(_random.Next(3) == 0 ? 0 : _random.NextDouble() * 3, FrameSeconds);
        Played += player.Host.Clock.RealSeconds - start;
    }

    private List<SeenThing> Controls() => [.. player.Look().Things.Where(static thing => thing.IsControl)];

    private static bool IsTowerAmong(List<SeenThing> controls)
    {
        // Where all rooms work by themselves and cost too much, nothing in the tower can be pressed although nothing covers it.
        var isUncovered = controls.Exists(static control => control is { Id: "Footer_Settings", Hindrance: null })
            && controls.TrueForAll(static control => control.Hindrance is null or "off" && (IsIn(control, "World") || IsIn(control, "Hud")));
        return IsFreeIn("Hud") && (IsFreeIn("World") || (isUncovered && controls.Exists(static control => IsIn(control, "World"))));

        bool IsFreeIn(string place) => controls.Exists(control => control.Hindrance is null && IsIn(control, place));

        static bool IsIn(SeenThing control, string place) => control.Place.StartsWith(place, StringComparison.Ordinal);
    }

    private (Wish, SeenThing)? NextWish(List<SeenThing> buttons)
    {
        foreach (var wish in Errand.Reverse())
            if (buttons.Find(button => button.Id == wish.Id) is { } place && (wish.Text is null || !place.Text.EndsWith("· " + wish.Text, StringComparison.Ordinal)))
                return (wish, place);
        return null;
    }

    private void Fulfil(Wish wish, SeenThing place)
    {
        Press(place);
        if (wish.Text is not null)
            player.Type(wish.Text);
    }

    private static bool IsAskedToQuit() => PanelManager.Exists && PanelManager.Instance.activePanels.Exists(static panel => panel is QuitPanel);

    /// <summary>A crate may have come over the question; no stray tap must answer it.</summary>
    private void Stay(List<SeenThing> buttons)
    {
        if (buttons.FindAll(static button => button.Place != nameof(QuitPanel)) is [_, ..] above)
            Press(Choose(above));
        else
            Back();
    }

    /// <summary>Out of a battle there is no way but through it.</summary>
    private void HeadHome(List<SeenThing> buttons)
    {
        if ((player.NextPick() ?? buttons.Find(static button => button.Id is "ResultNotNow" or "PreviewNotNow")) is { } way)
            Press(way);
        else
            Back();
    }

    private bool CheckFreedom(List<SeenThing> controls)
    {
        var isFree = IsTowerAmong(controls);
        if (isFree)
            _freeAt = Played;
        else if (Played - _freeAt > SecondsUntilStuck)
            throw new PlayerException($"Stuck: for {SecondsUntilStuck / 60} minutes nothing led back to the tower. The last moves: {LastMoves}\n{player.Host.Run(WhoWaits)}\nOn the screen:\n{player.Look()}");
        return isFree;
    }

    private string WhoWaits()
    {
        var step = player.Container?.Resolve<Marrowby.UIFlow.IUIFlowService>().ActiveFlow?.GetNonCompositeActiveFlowItem();
        var queued = player.Host.Scenes.FindAll<Panel>().Where(static panel => PanelManager.Exists && PanelManager.Instance.IsQueued(panel));
        return $"The step that runs: {step?.GetType().Name}. Panels that wait for {(PanelManager.Exists ? PanelManager.Instance.PanelDisplayed?.GetType().Name : null)}: {string.Join(", ", queued.Select(static panel => panel.GetType().Name))}";
    }

    private SeenThing Choose(List<SeenThing> buttons)
    {
        var rest = _random.NextDouble() * buttons.Sum(Temptation);
        return buttons.Find(button => (rest -= Temptation(button)) <= 0) ?? buttons[^1];
    }

    private double Temptation(SeenThing button) =>
        Liking(button) * (1 + Math.Min(SecondsToForget, Played - _pressedAt.GetValueOrDefault(button.Place + button.Id, -SecondsToForget)));

    private double Liking(SeenThing button) => button.Id switch
    {
        "ResultTryAgain" when Played - _freeAt > SecondsUntilHomesick => 0,
        // Switched off at every visit, the events would never pile up.
        "AnalyticsToggle" => player.Host.Run(static () => Services.AnalyticsConsent.IsGiven) ? 0.001 : Ambition,
        "Footer_Settings" => 1 / Ambition,
        var id => Array.Exists(WaysOnward, way => id.StartsWith(way, StringComparison.Ordinal)) ? Ambition : 1,
    };

    private void Press(SeenThing button)
    {
        _pressedAt[button.Place + button.Id] = Played;
        Note($"{button.Id} in {button.Place}");
        player.Touch(button.At, _random.Next(30) == 0 ? 1 : 0);
    }

    private void Tap(Vector2 point)
    {
        Note($"tap {point.X:0},{point.Y:0}");
        player.Touch(point);
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        Note($"drag {from.X:0},{from.Y:0} {to.X:0},{to.Y:0}");
        player.Drag(from, to, 0.15);
    }

    private void Back()
    {
        Note("back");
        player.Back();
    }

    private void Note(string move)
    {
        _lastMoves.Enqueue($"{Played:0.0} s {move}");
        if (_lastMoves.Count > 10)
            _lastMoves.Dequeue();
    }

    private void HaveLuck()
    {
        var container = player.Container!;
        foreach (var currency in container.ResolveAll<ICurrency>(static currency => currency.obtained))
            currency.Add(currency.IsGameCurrency() ? Math.Min(1e100, 1000 + currency.Get()) : currency is IUpgradeableCurrency ? 5 : 200, "", "", "", "");

        // It would seldom find the way to the armoury, and so lose to every Tenant.
        foreach (var weapon in container.ResolveAll<IUpgradeableCurrency>(static card => card.obtained && card.instanceId.Contains("_weapon_", StringComparison.Ordinal)))
            if (weapon.CanUpgrade())
                weapon.Upgrade();
        player.ReachGoals();
    }

    private double BeAway()
    {
        // Now and then for so long that offers, daily battles and events end meanwhile.
        var away = TimeSpan.FromSeconds(_random.Next(1, _random.Next(4) == 0 ? 3 * 86_400 : 1800));
        Note("away");
        if (_random.Next(2) == 0)
            player.Minimize(away);
        else
            player.Skip(away);
        return away.TotalSeconds;
    }

    private Vector2 AnyPoint() => player.Host.Run(static () => Screen.Size) * new Vector2(_random.NextSingle(), _random.NextSingle());
}

/// <summary>A button to press, or a field and what is to stand in it.</summary>
public sealed record Wish(string Id, string? Text = null);
