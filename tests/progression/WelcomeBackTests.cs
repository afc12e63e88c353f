/*
 * Checks when a returning player is told of the time away and of the earnings. The constructor
 * wires the tracking service and two handlers into an EconomyGame and writes what they announce to
 * a list of lines. Tests then combine FinishLoading, Automate and Leave, whose order matters:
 * nothing is announced until loading has finished. The last test repeats the idea with the real
 * game's content and a host that is minimized and restored.
 */
using System.Reflection;
using Marrowby.Systems;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Boot;
using Tests.Economy;
using Tests.Framework;
using Vessick.Simulation;

namespace Tests.Progression;

public sealed class WelcomeBackTests : IDisposable
{
    /// <summary>
    /// The lamps bring 10 a second and the soup 2.5 every 0.1 s, which is 25, so together 35 a
    /// second. The boost doubles that for 600 seconds.
    /// </summary>
    private readonly EconomyGame _game = new([.. Make.Room("lamps", payout: 10), .. Make.Room("soup", payout: 2.5, seconds: 0.1f),
        new TimedBoostData("boost", [new ModifierData(true, "", "boost", 2)], false, 600, 600)]);
    /// <summary>
    /// DispatchProxy implements the interface at run time and hands its calls to Nothing. The same
    /// object is bound in the container and later sent along with the end of loading.
    /// </summary>
    private readonly IStartup _startup = DispatchProxy.Create<IStartup, Nothing>();
    private readonly List<string> _heard = [];

    public WelcomeBackTests()
    {
        _game.Run(() =>
        {
            _game.Container.Bind<IStartup>().ToInstance(_startup).AsSingleton().Conclude();
            var tracker = new ActivityTrackingService();
            tracker.Inject(_game.Container);
            tracker.Initialize();
            var handlers = GameHost.Current.Scenes.Active.Add("handlers");
            handlers.Add<ReturnToGameHandler>().Inject(_game.Container);
            var welcome = handlers.Add<WelcomeBackHandler>();
            // These limits set the cases below: 59 seconds away is too short for a welcome, and
            // the ad appears at 900 but not at 899.
            welcome.welcomeBackTimeAwayData = Progression.Tower.Read<WelcomeBackTimeAwayData>("""{"requiredSecondsUnfocusedToDisplay": 60, "requiredSecondsToProvideAds": 900}""");
            welcome.Inject(_game.Container);
            Dispatch<SetContentStateAction>(action => action.Initialize("mg_content"));
            Dispatch<PloventInitializedAction>(action => action.content = DispatchProxy.Create<IContent, Nothing>());
        });
        // One subscription hears both, since the welcome action is also a ReturnToGameAction; the
        // type test tells them apart. Times come in milliseconds.
        _game.Hear<ReturnToGameAction>(action => _heard.Add(action is WelcomeBackDisplayAction display
            ? $"welcome after {display.TimeOffline / 1000} s: {display.GameCurrencyAmountEarned}, ad {display.AdAvailable}"
            : $"back after {action.TimeOffline / 1000} s"));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_welcome_shows_all_that_was_earned_also_after_the_end_of_a_boost()
    {
        FinishLoading();
        Assert.Equal(["back after 0 s"], _heard);
        Automate();
        _game.Run(() => _game.Container.Resolve<IEntityLoaderService>().LoadEntity<ITimedBoost, ITimedBoostData>("boost").Activate());

        Leave(899);
        // Sorted, so the test does not depend on which action comes first. The whole balance can
        // stand for the earnings because nothing was earned before this absence.
        Assert.Equal(["back after 899 s", $"welcome after 899 s: {_game["money"]}, ad False"], _heard.Order());
        // Of the 899 seconds, 600 are doubled and 299 are not, giving at most 35 * 1499 = 52465.
        // The lower bound leaves room for one second of payouts still under way.
        Assert.InRange(_game["money"], 35 * (2 * 600 + 298), 35 * (2 * 600 + 299));

        Leave(900);
        Assert.EndsWith("ad True", _heard.Single(line => line.StartsWith("welcome", StringComparison.Ordinal)));
    }

    [Fact]
    public void Short_breaks_and_idle_rooms_are_no_occasion()
    {
        FinishLoading();
        // No room is automated yet, so even an hour away has no earnings to show.
        Leave(3600);
        Assert.Equal(["back after 3600 s"], _heard);
        Automate();
        Leave(59);
        Assert.Equal(["back after 59 s"], _heard);
        // The short break did earn money; it is only not announced.
        Assert.True(_game["money"] > 0);
    }

    [Fact]
    public void What_happens_while_the_game_loads_is_told_at_its_end()
    {
        Automate();
        Leave(100);
        Assert.Empty(_heard);
        FinishLoading();
        Assert.Equal(["back after 100 s", $"welcome after 100 s: {_game["money"]}, ad False"], _heard.Order());

        // Clearing the content starts a new loading period, so returns are held back again.
        _game.Run(() => Dispatch<PreClearContentAction>(_ => { }));
        Leave(100);
        Assert.Empty(_heard);
    }

    [Fact]
    public void The_real_game_pays_a_night_away()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        double Money() => game.Host.Run(() => game.Container.Resolve<ICurrencyService>().GetCurrencyAmount("mg_currency_game"));
        game.Host.Run(() =>
        {
            // Gives the money for buying and automating the room.
            game.Container.Resolve<ICurrencyService>().AddCurrencyAmount("mg_currency_game", 10_000, "", "", "", "");
            var room = game.Container.Resolve<IGeneratorEntity>("mg_stage001_gen01");
            room.Buy();
            room.Automate();
            game.Container.Resolve<IActionService>().Subscribe<WelcomeBackDisplayAction>(action =>
                _heard.Add($"{action.TimeOffline / 3600_000} h, {action.GameCurrencyAmountEarned}"));
        });
        game.Step(1);
        // Read after the step and before the absence, so the difference holds just what the eight
        // hours brought.
        var before = Money();
        game.Host.Minimize();
        ((ManualClock)game.Host.Clock).Advance(8 * 3600);
        game.Host.Restore();
        Assert.Equal([$"8 h, {Money() - before}"], _heard);
        // The room pays 14.2 every 2 seconds: 28800 / 2 * 14.2 = 204480, give or take one payout.
        Assert.Equal(8 * 3600 / 2 * 14.2, Money() - before, 14.2);
        Assert.Empty(game.Problems);
    }

    private void Automate() => _game.Run(() =>
    {
        foreach (var id in new[] { "lamps", "soup" })
        {
            var room = _game.LoadRoom(id);
            room.Buy();
            room.Automate();
        }
    });

    /// <summary>
    /// Forgets the earlier lines, then notes the time of leaving before the pause. The clock moves
    /// only while the game is paused, so the whole span counts as time away, and lifting the pause
    /// sets off the return.
    /// </summary>
    private void Leave(double seconds)
    {
        _heard.Clear();
        _game.Run(() =>
        {
            var now = _game.Timers.gameTimestamp;
            _game.Container.Resolve<IUserSavedData>().SetLastActivityTime(now);
            GameHost.Current.SetPaused(true);
            ((ManualClock)GameHost.Current.Clock).Advance(seconds);
            GameHost.Current.SetPaused(false);
        });
    }

    private void FinishLoading() => _game.Run(() =>
    {
        var action = _game.Actions.Get<AsyncLoadCompleteAction>();
        _game.Actions.Dispatch(action, _startup);
    });

    /// <summary>
    /// The action is filled before it is sent, so subscribers find its values in place.
    /// </summary>
    private void Dispatch<T>(Action<T> fill) where T : IAction
    {
        var action = _game.Actions.Get<T>();
        fill(action);
        _game.Actions.Dispatch(action);
    }
}
