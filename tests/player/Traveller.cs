using Headless;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Flows;
using Vessick.Presentation;

namespace Tests.Headless;

/// <summary>
/// Climbs the tower by what is on the screen, and is given whatever others wait for. Answers all that comes, and keeps a diary of it:
/// one <see cref="Row"/> for each time that the tower was taken away.
/// </summary>
internal sealed class Traveller(Player player)
{
    public const string Hand = "hand on ";
    public const string Advert = "an advert";

    private const double Glance = Player.LongestFrame;

    /// <summary>A shorter gap between two things is no time in the tower.</summary>
    private const double SecondsOfTower = 2.5;

    /// <summary>After so many without anything new, the traveller goes on.</summary>
    private const int GlancesOfPeace = 5;

    private readonly Newcomer _newcomer = new(player);
    private List<string> _showing = [];
    private int _clicks;
    private double? _towerSince;

    public List<Row> Diary { get; } = [];

    /// <summary>When each sight came for the first time: the seconds since the game's start, and the clicks before it.</summary>
    public Dictionary<string, (double Seconds, int Clicks)> FirstSeen { get; } = [];

    public IEnumerable<string> Seen => Diary.SelectMany(static row => row.Sights);

    private IStage Stage => player.WaitForLoad().currentStage;

    public override string ToString() => string.Join('\n', Diary.Where(static row => row.Sights.Count > 0));

    /// <summary>The names of panels end in "Panel", those of cutscenes hold an underscore.</summary>
    public static bool IsCutscene(string sight) => sight.Contains('_') && !sight.StartsWith(Hand, StringComparison.Ordinal);

    /// <summary>What fills the screen without having been opened.</summary>
    public static bool ComesUnasked(string sight) => IsCutscene(sight) || sight.StartsWith("CharacterIntro", StringComparison.Ordinal)
        || sight.StartsWith("Promo", StringComparison.Ordinal) || sight is nameof(RewardPanel) or nameof(ExplainerPanel) or nameof(WelcomeBackPanel)
            or nameof(RateGamePanel) or nameof(TaskCompletionRewardPanel) or nameof(NextEpisodePanel) or nameof(FullscreenImagePanel);

    /// <summary>Presses the buttons one after the other, and then answers whatever comes until the tower is free again.</summary>
    public void Do(params string[] buttons)
    {
        Begin(string.Join(", ", buttons));
        foreach (var button in buttons)
            Press(button);
        Settle();
    }

    /// <summary>The same after something that is no button.</summary>
    public void After(string deed, Action act)
    {
        Begin(deed);
        act();
        Settle();
    }

    public void Sleep(double hours) => After($"{hours} hours away", () => player.Restart(TimeSpan.FromHours(hours)));

    /// <summary>Claims so many goals, or all, with the rooms and the battles that they bring.</summary>
    public void Climb(int goals = int.MaxValue)
    {
        var stage = Stage;
        for (var deeds = 0; Stage == stage && player.Host.Run(stage.stageSavedData.GetNumberOfCompletedGoals) < goals; deeds++)
        {
            Assert.True(deeds < 150, $"The episode does not end.\n{this}\n{player.Look()}");
            if (Free("BossBattleButton") is not null)
                Fight();
            else if (_newcomer.Free().Find(static thing => thing.Id.StartsWith("GoalClaimButton_", StringComparison.Ordinal)) is { } claim)
                Do(claim.Id);
            else
                WorkFor(player.Host.Run(() => stage.activeGoals.OfType<IGoal>().MinBy(static goal => goal.instanceId[^1])!));
        }
    }

    public void Buy(IGeneratorEntity room)
    {
        Afford(player.Host.Run(() => room.costToBuy), room.generatorBalanceData.buyCurrencyId);
        if (!room.IsBought())
            Do("GeneratorBuyButton_" + room.instanceId);
    }

    /// <summary>A gift may bring a lesson that spends it.</summary>
    public void Afford(double price, string currencyId)
    {
        while (player.Owns(currencyId) < price)
            After("a gift", () => player.Have(player.Owns(currencyId) + price, currencyId));
    }

    /// <summary>The trader comes to whoever can pay, and is away for a while when an offer could not be paid any more.</summary>
    public void Trade()
    {
        Afford(1000, "mg_currency_soft");
        After("the trader's pause", () => player.Skip(TimeSpan.FromMinutes(31)));
        Do("Trade", "Accept");
    }

    private void Press(string button)
    {
        for (var glances = 0; Free(button) is null; glances++)
        {
            Assert.True(glances < 200, $"{button} cannot be pressed.\n{this}\n{player.Look()}");
            if (glances % 4 == 3 && !TryScrollTo(button) && Note().Count > 0 && glances > 8 && _newcomer.Answer() is { } answer)
                Tap(answer);
            Look();
        }
        Look();
        Tap(Free(button) ?? player.Look().Find(button)!);
    }

    private void Fight()
    {
        if (player.Episode() > 1)
            After("sharper weapons", () => player.Recruit(upgrades: 2 * player.Episode(), player.Fighters()));
        Do("BossBattleButton");
    }

    private void WorkFor(IGoal goal)
    {
        var rooms = Stage.generatorEntities;
        var asked = Array.FindIndex(rooms, room => room.generatorData.id == (goal.goalData as GeneratorTypeGoalData)?.generatorId);
        if (rooms.Take(Math.Max(asked, 0) + 1).FirstOrDefault(static room => !room.IsBought()) is { } missing)
        {
            Buy(missing);
            return;
        }
        if (goal.goalData is AutomateGeneratorTypeGoalData)
        {
            After("a hand trained", () => player.Host.Run(() => Array.ForEach(rooms[asked].generatorBalanceData.upgradeableCurrencyAutomationRequirements, Train)));
            Afford(player.Host.Run(() => rooms[asked].costToAutomate), rooms[asked].generatorBalanceData.automateCurrencyId);
            if (player.Host.Run(rooms[asked].CanAutomate))
                Do("GeneratorAutomateButton_" + rooms[asked].instanceId);
        }
        After("a goal reached", () => player.Host.Run(() =>
        {
            if (goal.canClaim || !Stage.activeGoals.Contains(goal))
                return;
            var actions = player.Get<IActionService>();
            var progress = actions.Get<ProgressGoalStateAction>();
            progress.Initialize(goal, Math.Max(goal.targetProgression, 1));
            actions.Dispatch(progress, goal);
        }));
    }

    private void Train(UpgradeableCurrencyRequirement wanted)
    {
        var hand = player.Get<IUpgradeableCurrency>(wanted.upgradeableCurrencyId);
        while (hand.obtained && hand.level < wanted.upgradeableCurrencyLevel)
        {
            hand.Add(100, "", "", "", "");
            player.Have(10_000, "mg_currency_soft");
            hand.Upgrade();
        }
    }

    private void Tap(SeenThing thing)
    {
        _clicks++;
        player.Tap(thing.At);
    }

    private void Begin(string deed) => Diary.Add(new Row(deed));

    private void Settle()
    {
        var (peace, unanswered) = (0, 0);
        for (var glances = 0; peace < GlancesOfPeace; glances++)
        {
            Assert.True(glances < 3000, $"The tower does not come back.\n{this}\n{player.Look()}");
            var before = _showing;
            var sights = Look();
            peace = sights.Count == 0 && player.Host.Run(() => IsTowerFree() && !ScreenTurns.Current.IsRowFull) ? peace + 1 : 0;
            if (sights.Count == 0 || sights.Contains(Advert) || !sights.SequenceEqual(before))
                unanswered = 0;
            else if (_newcomer.Answer() is { } answer)
                Tap(answer);
            else if (++unanswered % 12 == 0)
                player.Back();
        }
    }

    private bool IsTowerFree() => player.Container is { } game && game.Resolve<IUIFlowService>().ActiveFlow is null && ScreenTurns.Current.HasCome(Turn.AtOnce);

    private List<string> Look()
    {
        player.Host.Step(Glance);
        return Note();
    }

    /// <summary>Writes down what is new on the screen, and answers all that is on it.</summary>
    private List<string> Note()
    {
        var sights = player.Host.Run(() => PanelManager.Exists ? PanelManager.Instance.activePanels.Where(static panel => panel is not HudPanel)
            .Select(static panel => panel.GetType().Name).ToList() : []);
        if (player.Cutscene()?.CurrentStorySequenceScript is { } script)
            sights = [.. sights.Where(static sight => !sight.StartsWith("StorySequence", StringComparison.Ordinal)), script.Name];
        if (player.Host.Part<Services.LocalAdNetwork>().IsShowing)
            sights.Add(Advert);
        if (_newcomer.Pointed() is { } button)
            sights.Add(Hand + button);
        var now = player.Host.Run(static () => GameTime.RealSeconds);
        var isFree = sights.Count == 0 && player.Host.Run(IsTowerFree);
        if (!isFree && now - _towerSince >= SecondsOfTower && Diary[^1].Sights.Count > 0)
            Begin("a moment later");
        _towerSince = isFree ? _towerSince ?? now : null;
        foreach (var sight in sights.Except(_showing))
        {
            Diary[^1].Sights.Add(sight);
            FirstSeen.TryAdd(sight, (now, _clicks));
        }
        if (sights.Count > 1 && !sights.SequenceEqual(_showing))
            Diary[^1].Together.Add(sights);
        return _showing = sights;
    }

    private SeenThing? Free(string button) => _newcomer.Free().Find(thing => thing.Id == button || thing.Text == button);

    /// <summary>Turns the wheel towards a button that lies beyond the screen or under a bar.</summary>
    private bool TryScrollTo(string button)
    {
        if (!button.StartsWith("Generator", StringComparison.Ordinal) || _showing.Count > 0)
            return false;
        var middle = player.Host.Run(static () => Screen.Size / 2);
        var nearest = _newcomer.Free().Where(static thing => thing.Id.StartsWith("GeneratorBuyButton_", StringComparison.Ordinal)).MinBy(thing => Math.Abs(thing.At.Y - middle.Y));
        var rooms = Array.ConvertAll(Stage.generatorEntities, static room => room.instanceId);
        player.Scroll(middle, Floor(button) > Floor(nearest?.Id) ? 2 : -2);
        return true;

        int Floor(string? id) => id is null ? rooms.Length : Array.FindIndex(rooms, room => id.EndsWith(room, StringComparison.Ordinal));
    }

    /// <summary>What the player did, and what then came before the tower was free again.</summary>
    public sealed record Row(string Deed)
    {
        public List<string> Sights { get; } = [];

        /// <summary>What was on the screen at the same time.</summary>
        public List<List<string>> Together { get; } = [];

        /// <summary>The most that came unasked without a deed of the player's between. Moving up counts as one.</summary>
        public int Longest
        {
            get
            {
                var (longest, count) = (0, 0);
                var arrival = Sights.FindIndex(static sight => sight is nameof(NextEpisodePanel) or nameof(EpisodeIntroductionPanel));
                var victory = arrival < 0 ? -1 : Sights.LastIndexOf(nameof(BattleResultPanel), arrival);
                for (var i = 0; i < Sights.Count; i++)
                {
                    if (Sights[i].StartsWith(Hand, StringComparison.Ordinal) || Sights[i] == nameof(BattleResultPanel))
                        count = 0;
                    else if (i == arrival || (ComesUnasked(Sights[i]) && !(victory < i && i < arrival)))
                        longest = Math.Max(longest, ++count);
                }
                return longest;
            }
        }

        public override string ToString() => $"{Deed}: {string.Join(" > ", Sights)}";
    }
}
