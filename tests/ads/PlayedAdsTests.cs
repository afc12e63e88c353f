using System.Runtime.CompilerServices;
using Headless;
using Marrowby.Framework.Experimental;
using Plovent.Framework;
using Plovent.Implementation;
using Services;
using StorySequence.Experimental;
using Tests.Headless;
using Vessick.Networking;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Ads;

/// <summary>What ads pay, in the real game.</summary>
public sealed class PlayedAdsTests : IDisposable
{
    private const string Cogs = "mg_currency_soft";

    private readonly Player _player = new(start: Player.StartTaught);

    public PlayedAdsTests() => _player.WaitForTower();

    private LocalAdNetwork Network => _player.Host.Part<LocalAdNetwork>();
    private double BoostHours => _player.Host.Run(() => ((IStandardContent)_player.Content()).videoAdBoost!.timeRemaining / 3_600_000.0);
    private IGeneratorEntity Room => _player.Host.Run(() => _player.Content().currentStage.generatorEntities[0]);
    private bool IsLampOut => Find<FloatingAdObject>() is { Object.Active: true };

    public void Dispose()
    {
        var errors = _player.Errors.ToList();
        _player.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void Ads_double_the_income_for_up_to_twelve_hours()
    {
        _player.MoveUpTo(2);
        Assert.False(CanPress("IncomeAd"));
        AutomateRoom();
        Assert.True(_player.Host.Run(() => _player.Get<IFTUEProgressService>().CheckIfFTUEMomentCompleted("ftue_income")));
        var payout = _player.Host.Run(() => Room.payoutAmount);
        Press("IncomeAd");

        Press("WatchAd");
        _player.Wait(2);
        _player.Back();
        _player.Wait(1.2);
        Assert.Equal(0, BoostHours);
        Assert.False(_player.Host.Run(static () => TimeScale.IsPaused));

        Watch("WatchAd");
        Assert.Equal(2 * payout, _player.Host.Run(() => Room.payoutAmount));
        Assert.Equal(1 / 3.0, Find<IncomeAdView>()!.progressImage.FillAmount, 0.01);
        Assert.Contains("3h 59m", _player.Look().ToString());

        var line = _player.Host.Part<LocalBackend>().Line;
        line.HasNetwork = false;
        _player.Wait(20, Player.LongestFrame);
        Assert.Contains("No ad right now", _player.Look().ToString());
        line.HasNetwork = true;
        _player.WaitUntil(() => CanPress("WatchAd") && _player.Get<INetworkConnectionStatusService>().HasConnection, 3, "the ads");
        Watch("WatchAd");

        // A failure that is reported inside the call, on a panel that was hidden before.
        _player.CloseAll();
        Press("IncomeAd");
        Network.Mishap = AdMishap.Capped;
        Press("WatchAd");
        Assert.Contains("Maxed out", _player.Look().ToString());
        _player.Skip(TimeSpan.FromMinutes(15));
        _player.CloseAll();
        Press("IncomeAd");
        _player.Tap("WatchAd");
        Assert.Equal(12, BoostHours, 0.001);
    }

    [Fact]
    public void The_earnings_of_a_long_absence_are_paid_once_more()
    {
        AutomateRoom();
        _player.Restart();
        _player.WaitForTower();
        _player.CloseAll();

        // The offer stands from the beginning.
        _player.Restart(TimeSpan.FromHours(1));
        _player.WaitUntil(() => _player.Shows<WelcomeBackPanel>(), what: "the welcome");
        _player.Wait(0.2);
        Assert.Contains("Double it!", _player.Look().ToString());
        _player.Wait(1);
        _player.CloseAll();
        _player.Minimize(TimeSpan.FromMinutes(20));
        _player.Wait(1);
        Assert.False(_player.Shows<WelcomeBackPanel>());

        var earned = 0.0;
        _player.Host.Run(() => _player.Get<IActionService>().Subscribe<WelcomeBackDisplayAction>(action => earned = action.GameCurrencyAmountEarned));
        _player.Minimize(TimeSpan.FromMinutes(40));
        _player.Wait(1);
        Watch("WatchAd");
        Assert.Contains("x " + Plovent.Tools.Common.NumberFormatter.FormatDouble(2 * earned), _player.Look().ToString());
        var before = _player.Owns(Towers.Lumen);
        _player.Back();
        _player.Wait(1);
        Assert.Equal(earned, _player.Owns(Towers.Lumen) - before, earned / 100);
    }

    [Fact]
    public void The_sign_pays_Cogs_once_for_each_ad_and_comes_back_after_ten_minutes()
    {
        _player.MoveUpTo(3);
        Assert.False(CanPress("AdCogs"));
        _player.MoveUpTo(4);
        _player.Have(0, Cogs);
        Press("AdCogs");
        Network.Mishap = AdMishap.ShowFails;
        Press("WatchAd");
        Press("Okay");
        Assert.Equal(30, _player.Owns(Cogs));

        // As a battle does.
        var sign = Find<SoftCurrencyAdProvider>()!.Object;
        _player.Host.Run(() => sign.Active = false);
        _player.Skip(TimeSpan.FromSeconds(585));
        _player.Host.Run(() => sign.Active = true);
        _player.Wait(10, Player.LongestFrame);
        Assert.False(CanPress("AdCogs"));
        _player.Wait(8, Player.LongestFrame);
        Press("AdCogs");

        // A second reward comes while the first is unpaid, and the window is closed over both.
        Network.Mishap = AdMishap.LateReward;
        Watch("WatchAd");
        Assert.True(_player.Shows<TaskCompletionRewardPanel>());
        _player.Host.Run(() => _player.Get<IActionService>()
            .DispatchAdWatched<AdWatchSuccessfulAction>(AdTriggerLocation.SoftCurrencyAdProvider, new CurrencyAmount(Cogs, 7)));
        _player.Restart();
        _player.WaitForTower();
        Assert.Equal(67, _player.Owns(Cogs));

        // Killed over the panel, and once more when it was paid.
        _player.CloseAll();
        Press("AdCogs");
        Watch("WatchAd");
        Assert.Equal(67, _player.Owns(Cogs));
        Kill();
        Assert.Equal(97, _player.Owns(Cogs));
        Kill();
        Assert.Equal(97, _player.Owns(Cogs));
    }

    [Fact]
    public void The_lamp_comes_from_the_third_episode_on_and_again_after_it_was_missed()
    {
        _player.MoveUpTo(2);
        Pass(600);
        Assert.False(IsLampOut);
        _player.MoveUpTo(3);
        Pass(50);
        Assert.False(IsLampOut);
        Pass(70);
        Assert.True(IsLampOut);
        _player.Wait(70);
        Assert.False(IsLampOut);
        Pass(180);
        Assert.True(IsLampOut);
    }

    [Fact]
    public void A_caught_lamp_pays_once_or_three_times_with_the_ad()
    {
        _player.MoveUpTo(3);
        Assert.Equal(10, Catch(() => Press("Collect")));
        Assert.Equal(30, Catch(() => Watch("Multiply")));
        Network.Mishap = AdMishap.LateReward;
        Assert.Equal(30, Catch(() => Watch("Multiply")));
        Network.Mishap = AdMishap.ShowThrows;
        Assert.Equal(10, Catch(() => Press("Multiply")));
        Network.Mishap = AdMishap.NoneAvailable;
        Assert.Equal(10, Catch(() => Assert.False(_player.Shows<FloatingAdPanel>())));
        Network.Mishap = AdMishap.None;
        Assert.Equal(10, Catch(Kill));
        Assert.Equal(10, Catch(() =>
        {
            _player.Host.Run(static () => Preferences.SetInt(AdManager.UseFakeAdProvidersKey, 1));
            _player.Restart();
            _player.WaitForTower();
            _player.CloseAll();
        }));
        Assert.Equal(30, Catch(() =>
        {
            Press("Multiply");
            Press("Complete rewarded ad");
        }));
    }

    [Fact]
    public void A_cutscene_keeps_the_wait_for_the_lamp_whatever_the_devices_clock_says()
    {
        _player.MoveUpTo(3);
        _player.Host.Part<LocalBackend>().JumpClock(TimeSpan.FromHours(3));
        _player.Restart();
        _player.WaitForTower();
        _player.CloseAll();
        Catch(() => Press("Collect"));
        _player.Wait(1);
        Pass(30);
        _player.Host.Run(() => _player.Get<IActionService>().Dispatch<StorySequenceStartedAction>());
        Pass(30);
        _player.Host.Run(() => _player.Get<IActionService>().Dispatch<StorySequenceCompletedAction>());
        Pass(30);
        Assert.False(IsLampOut);
        Pass(10);
        Assert.True(IsLampOut);
    }

    [Fact]
    public void Ads_that_the_server_switched_off_are_explained_and_a_reset_lets_the_old_scene_go()
    {
        _player.MoveUpTo(3);
        Press("IncomeAd");
        Watch("WatchAd");
        var button = Remember();
        _player.Host.Part<LocalBackend>().ChangeSetting("AdsDisabled", "true");
        _player.Host.Run(() => _player.Host.Scenes.Find<Vessick.DependencyInjection.GameStartup>()!.ResetGame(false));
        _player.Wait(1);
        _player.WaitForTower();
        _player.CloseAll();
        Press("IncomeAd");
        Assert.False(CanPress("WatchAd"));
        Press("WhyNoAd");
        Assert.True(_player.Shows<AdsNotSupportedPanel>());
        GC.Collect();
        Assert.False(button.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Remember() => new(Find<IncomeAdView>()!.adButton);

    private double Catch(Action answer)
    {
        _player.Have(0, Cogs);
        _player.Wait(1.5, Player.LongestFrame);
        _player.Host.Run(() =>
        {
            var lamps = _player.Get<IFloatingAdService>();
            lamps.OverrideFloatingAdData(FloatingAdData.CreateInstance(new FloatingAdSettings
            {
                maxPathLength = 1,
                minResetTimeOnHit = 100,
                maxResetTimeOnHit = 100,
                rewards = [new() { chanceWeight = 1, currencyType = Cogs, rewardAmount = 10, adChance = 1, adMultiplier = 3 }],
            }));
            lamps.ShowFloatingAd();
            var lamp = _player.Host.Scenes.Find<FloatingAdObject>()!;
            lamp.OnTapped();
            lamp.OnTapped();
        });
        _player.Wait(0.6);
        answer();
        return _player.Owns(Cogs);
    }

    private void Kill()
    {
        _player.Kill();
        _player.CloseAll();
    }

    private void AutomateRoom()
    {
        _player.Have(1e6, Towers.Lumen);
        var room = Room;
        _player.Host.Run(() =>
        {
            room.Buy();
            var actions = _player.Get<IActionService>();
            var automate = actions.Get<AutomateGeneratorStateAction>();
            automate.Initialize(room);
            actions.Dispatch(automate, room);
        });
        _player.CloseAll();
        _player.CloseAll();
    }

    private T? Find<T>() where T : class => _player.Host.Run(() => _player.Host.Scenes.Find<T>());

    private bool CanPress(string button) => _player.Look().Find(button) is { Hindrance: null };

    private void Pass(double seconds)
    {
        _player.Skip(TimeSpan.FromSeconds(seconds));
        _player.Step();
    }

    private void Press(string button)
    {
        _player.Tap(button);
        _player.Wait(0.8, 0.1);
    }

    private void Watch(string button)
    {
        _player.Tap(button);
        Assert.True(Network.IsShowing);
        _player.Wait(LocalAdNetwork.AdvertSeconds + 1.75, Player.LongestFrame);
    }
}
