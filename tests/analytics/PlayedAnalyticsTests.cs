/*
 * Plays the whole game headless and checks which events, reports and milestones its analytics
 * produce, and for which collectors. Each test begins once the tower is on screen, then acts
 * through the player or sends an action over the game's own bus with Dispatch. Deliver lets enough
 * time pass for waiting events to go out, after which Recorded and Events read the recording, and
 * Reports the crash reports. All of these read from disk, so their results add up across restarts
 * unless a test deletes the recording. A second class checks the arithmetic of memory risk and of
 * large amounts.
 */
using Headless;
using LBK.MemoryWatcher;
using Plovent.Framework;
using Plovent.IoC;
using Plovent.Zubrak;
using Services;
using StorySequence.Experimental;
using Vessick.Analytics;
using Vessick.BattleSystem.Pvp;
using Vessick.BattleSystem.Simulation;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DependencyInjection;
using Vessick.Networking;
using Vessick.Simulation;

namespace Tests.Analytics;

/// <summary>What the real game records and reports.</summary>
public sealed class PlayedAnalyticsTests : IDisposable
{
    private const string Cogs = "mg_currency_soft";

    private readonly Player _player = new(start: static host =>
    {
        // Consent is given just when there is no answer yet, so that a restart does not overturn
        // what a test has chosen.
        if (!Preferences.Has(AnalyticsConsent.Key))
            Player.AllowAnalytics();
        ((StandInPlatform)Platform.Current).Memory = Memory(300, 1000);
        Player.StartTaught(host);
    });

    /// <summary>
    /// Events sent during loading are therefore already queued or recorded when a test begins;
    /// tests that count exactly have to allow for them.
    /// </summary>
    public PlayedAnalyticsTests() => AwaitTower();

    /// <summary>
    /// Looked up on each use, because a restart or a reset replaces the container, and it is null
    /// in between.
    /// </summary>
    private IContainer Container => _player.Container!;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Sessions_and_what_waited_offline_arrive_once_across_closing_minimizing_and_a_reset()
    {
        _player.Host.Part<LocalBackend>().Line.HasNetwork = false;
        _player.ClaimGoals(1);
        // The game's time is in milliseconds and the event's in whole seconds. It is read before
        // the restart, since the event must keep the time of the claim and not that of its
        // delivery an hour later.
        var claimedAt = Run(() => Container.Resolve<ITimerService>().gameTimestamp) / 1000;
        _player.Restart(TimeSpan.FromHours(1));
        AwaitTower();
        _player.Host.Run(() => _player.Host.Scenes.Find<GameStartup>()!.ResetGame(false));
        // Without this wait AwaitTower could be content with the button of the old game.
        _player.WaitUntil(() => _player.Container is null);
        AwaitTower();
        Deliver();
        // First start, restart and reset each begin a session. Two of them have ended, and the
        // third is still running.
        Assert.Equal((1, 3, 2), (Events("install").Count, Events("sessionBegin").Count, Events("sessionEnd").Count));
        Assert.Equal($"{claimedAt}", Assert.Single(Events("questProgression"))["timestamp"]);

        _player.Minimize(TimeSpan.FromHours(1));
        // Losing focus does not end the session: the 2.5 seconds that follow still count in its
        // duration of 2.6.
        _player.Host.SetFocus(false);
        _player.Wait(2.5, 0.25);
        _player.Host.Minimize();
        _player.Restart();
        AwaitTower();
        Deliver();
        // Skips the two ends from above and the one from the long minimizing. A single end may be
        // left, so closing the game after it was minimized must not report the session again.
        Assert.Equal([2.6], Events("sessionEnd").Skip(3).Select(end => Math.Round(double.Parse(end["duration"], null), 1)));
        Assert.Distinct(Recorded().Where(line => line.Collector == LocalCollector.Name).Select(line => line.Data["uuid"]));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Cogs_are_reported_and_Lumen_costs_nothing()
    {
        var currencies = Run(Container.Resolve<ICurrencyService>);
        var card = Run(() => Container.ResolveAll<IUpgradeableCurrency>().First(known => known.IsCharacter));
        // With 1244 in hand, the 10 spent below leave 1234, reported as 1.234 and exponent 3.
        _player.Have(1244, Cogs);
        _player.Host.Run(() =>
        {
            currencies.RemoveCurrencyAmount(Cogs, 10, "", "upgrade", "", "");
            currencies.AddCurrencyAmount(card.instanceId, 3, "shop", "crate", "", "");

            var lumen = currencies.GetCurrency("mg_currency_game")!;
            // Measures the memory that one addition allocates. The subsource "collector" must need
            // no more than an empty one, so nothing is built for an event that is not sent.
            long Cost(string subsource) => Allocated.By(() => lumen.Add(5, "", subsource, "", ""));
            Assert.Equal(Cost(""), Cost("collector"));
        });
        Deliver();

        string[] keys = ["amountBase", "amountExp", "currencyBalanceBase", "currencyBalanceExp", "itemType", "itemSubType", "direction", "source", "level"];
        // Direction is 0 for spending and 1 for gaining, and an empty source is reported as
        // mainGame. The list is complete, so the Lumen added above has left no event.
        Assert.Equal(
            ["1 1 1.234 3 softCurrency  0 mainGame 1", "3 0 3 0 card character 1 shop 1"],
            Events("currency").Select(data => string.Join(' ', keys.Select(key => data[key]))));
    }

    [Fact]
    public void A_no_records_nothing_a_yes_holds_from_then_on_and_deleting_leaves_nothing()
    {
        Answer(false);
        _player.ClaimGoals(1);
        _player.Host.Run(Container.Resolve<IAnalyticsService>().SendTutorialCompleteEvent);
        // Minimizing writes the cache if there is anything to keep, so an empty folder shows that
        // nothing was even queued.
        _player.Minimize(TimeSpan.FromMinutes(1));
        Deliver();
        Assert.Empty(Directory.GetFiles(Path.Combine(_player.Folder, "analytics")));

        // Sent while the answer is still no; the later yes must not bring it back.
        Act("before");
        Answer(true);
        Act("after");
        Deliver();
        Assert.Equal("after", Assert.Single(Recorded()).Data["name"]);

        Act("on its way");
        // Puts the event into the cache file as well, so that the deletion has to clear both the
        // disk and the queue in memory.
        _player.Host.Minimize();
        _player.Host.Run(() => NetworkInitializer.AnalyticsClient!.StopAnalyticsCollection(requestDataDeletion: true));
        _player.Step(3);
        Assert.Empty(Directory.GetFiles(Path.Combine(_player.Folder, "analytics")));
        Assert.Empty(_player.Host.Scenes.Find<ZubrakDispatcher>()!.GetPendingEvents());
    }

    [Fact]
    public void Battles_and_slow_loads_go_to_the_backend()
    {
        Dispatch<BattleContextUnloadedAction>(action => action.Initialize("gate", BattleType.Boss, new BattleResult
        {
            PlayerFighterMetaDatas = [new(), null, new(), new()],
            OpponentFighterMetaDatas = [new(), new()],
        }));
        var battle = Recorded().FindAll(line => line.Data.ContainsKey("battleUUID"));
        // The first line is the battle itself and has no isOpponent. The null fighter is passed
        // over, which leaves three lines for the player's side and two for the opponent's.
        Assert.Equal([null, "False", "False", "False", "True", "True"], battle.Select(line => line.Data.GetValueOrDefault("isOpponent")));
        Assert.Single(battle.Select(line => (line.Collector, line.Data["battleUUID"])).Distinct());

        _player.Host.Run(() => AnalyticsRecording.Current.Delete());
        // All four phases count in phasesLoaded, but a phase gets its own event from 500
        // milliseconds on: b just reaches that and c at 499.9 does not. AppTrackingLoadPhase is
        // left out despite its 7000.
        Dispatch<LoadCompleteAction>(action => action.Initialize(9000, [new("a", 600, 1), new("b", 500, 1), new("c", 499.9f, 1), new("AppTrackingLoadPhase", 7000, 1)]));
        Assert.Equal(("4", "main"), (Events("loadComplete")[0]["phasesLoaded"], Events("loadComplete")[0]["location"]));
        Assert.Equal(["a", "b"], Events("loadPhaseComplete").Select(data => data["phaseName"]));
    }

    [Fact]
    public void Ads_lessons_dialogs_and_an_ascension_reach_the_collectors_that_want_them()
    {
        Deliver();
        // Clears what the start of the game has sent, after Deliver has emptied the queue, so that
        // the lists below can be compared whole.
        _player.Host.Run(() => AnalyticsRecording.Current.Delete());
        // The tenth was broken off.
        foreach (var counted in new[] { 8, 10, 11 })
        {
            // The value 8 is below the milestone and 10 and 11 are not, yet the ten ads may be
            // reported just once. A test for one exact count would miss them after a broken-off
            // ad, and one without a memory would repeat them.
            _player.Host.Run(() => Preferences.SetInt(AnalyticsPrefs.NumOfAdsWatchedByUser, counted));
            Dispatch<AdWatchSuccessfulAction>(action => action.Initialize(AdTriggerLocation.DoubleIncomeAd));
        }
        // One failure gives two events, the failure and the credit granted in its place.
        Dispatch<AdWatchFailedAction>(action => action.Initialize(AdTriggerLocation.DoubleIncomeAd, new CurrencyAmount(Cogs, 1)));
        Dispatch<AdWatchStartedAction>(action => action.Initialize(AdTriggerLocation.PvpEnergyAd));
        // Opens a lesson that nothing closes. Completing the tutorial has to do it, which gives
        // the pair "lesson 1" and "lesson 0".
        Dispatch<FTUEMomentUpdate>(action => action.ftueID = "lesson");
        Dispatch<DialogSequenceAnalyticsAction>(action => action.Data = new("prologue", 1, 2, 3, 4));
        _player.Host.Run(Container.Resolve<IAnalyticsService>().SendTutorialCompleteEvent);
        // The second call must add nothing, and a lesson that begins after completion is not
        // reported either.
        _player.Host.Run(Container.Resolve<IAnalyticsService>().SendTutorialCompleteEvent);
        Dispatch<FTUEMomentUpdate>(action => action.ftueID = "too late");
        // Restricted to Attribution, so it must be missing from the action events below;
        // Attribution keeps no line of it either.
        _player.Host.Run(() => Container.Resolve<IAnalyticsService>().SendActionEvent("filtered", "", "", ["Attribution"]));
        // The reward of 2.5 is reported as tier "2", without its fraction.
        _player.Host.Run(() => Container.Resolve<IContent>("mg_content").EndAscension(2.5));
        Deliver();

        Assert.Equal(
            ["Messaging Watched10Ads", "Attribution watched_10_ads", "Messaging TutorialComplete", "Attribution tutorial_complete", "Attribution level_1_complete"],
            Recorded().Where(line => line.Collector is "Messaging" or "Attribution").Select(line => $"{line.Collector} {line.Event}"));
        Assert.Equal(
            [.. Enumerable.Repeat("Video Ad Complete mainGame", 3), "Video Ad Failed mainGame", "Video Ad Error Credit mainGame", "Video Ad Start pvpBattleArena", "tutorialComplete ", "reset "],
            Events("action").Select(data => $"{data["name"]} {data["subsource"]}"));
        Assert.Equal(["lesson 1", "lesson 0"], Events("tutorial").Select(data => $"{data["name"]} {data["direction"]}"));
        // Looks for one matching line instead of comparing the list, so other dialogs may be
        // present.
        Assert.Contains(Events("dialogSequence"), data => data["name"] == "prologue" && data["duration"] == "4");
        var summary = Assert.Single(Events("contentSummary"));
        Assert.Equal("2", summary["rewardTier"]);
        // Distinct leaves one pair, so all items carry the id of the summary they belong to.
        Assert.Equal((summary["summaryId"], "seasonSummary"), Assert.Single(Events("contentSummaryItems").Select(item => (item["summaryId"], item["subsource"])).Distinct()));
    }

    [Fact]
    public void The_rewards_of_the_daily_leaderboard_are_summed_up()
    {
        // The rewards are empty, and the summary with tier and standing has to be sent even so.
        Dispatch<ClaimPvpLeaderboardRewardsStateAction>(action => action.Initialize(2, 17, []));
        Deliver();
        var summary = Assert.Single(Events("contentSummary"));
        Assert.Equal(("pvpDailyBattles", "2", "17"), (summary["source"], summary["rewardTier"], summary["leaderboardStanding"]));
    }

    [Fact]
    public void Purchases_with_money_reach_three_collectors_also_after_a_night_in_the_cache()
    {
        var product = new StoreProduct { ProductId = "pack", Type = ProductType.NonConsumable, LocalizedPrice = 4.99m, IsoCurrencyCode = "EUR", TransactionId = "order" };
        _player.Host.Run(() => Vessick.Purchasing.ProductManager.InitializeProducts(Answering.With<IStore>(call => call == nameof(IStore.GetProduct) ? product : null)));
        Dispatch<Vessick.Presentation.CurrencyPurchasedAction>(action => action.Initialize(new CurrencyAmount(Cogs, 80), default, 0, default, "pack", false, false));
        Dispatch<Vessick.Presentation.CurrencyPurchaseFailedAction>(action => action.Initialize(new CurrencyAmount(Cogs, 80), default, 0, default, "pack", "declined"));
        // The events go through the cache file and back, so price, currency and order have to
        // survive being written and read.
        _player.Restart();
        AwaitTower();
        Deliver();

        string[] keys = ["itemType", "itemName", "itemAmount", "revenue", "currency", "transactionId", "isGross"];
        Assert.Equal("NonConsumable pack 80 4.99 EUR order 1", string.Join(' ', keys.Select(key => Assert.Single(Events("purchase"))[key])));
        Assert.Equal("declined", Assert.Single(Events("purchaseFailed"))["failureReason"]);
        // In the order of recording: the good purchase gives the first two names, the declined one
        // the last.
        Assert.Equal(["__iap__", "iap_custom", "__iapinvalid__"], Recorded().Select(line => line.Event).Where(name => name.Contains("iap", StringComparison.Ordinal)));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_fault_in_analytics_does_not_reach_the_claim_and_is_reported_with_all_that_is_known()
    {
        _player.Host.Run(() =>
        {
            _player.Host.Part<LocalBackend>().ChangeSetting(RemoteConfigKeys.FeatureFlagUseFloatingAds, "true");
            _player.Host.Part<LocalBackend>().ChangeSetting(RemoteConfigKeys.FeatureFlagUseEventLeaderboardCache, "false");
        });
        var refreshed = Run(() => Container.Resolve<IRemoteConfigService>().RefreshAllConfig());
        // The changed settings do not count before the refresh has completed, and it needs the
        // host to be stepped.
        _player.WaitUntil(() => refreshed.IsCompleted);
        // The listener throws inside the analytics of a claim. ClaimGoals must still succeed, and
        // the claims together leave one report.
        _player.Host.Run(() => Container.Resolve<IActionService>().Subscribe<AnalyticsAppendAction>(_ => throw new InvalidOperationException("broken")));
        _player.ClaimGoals(2);
        _player.Step();

        var report = Assert.Single(Reports());
        Assert.Equal("broken", report.Message);
        Assert.Equal(new() { ["content_id"] = "mg_content", ["stage_id"] = "mg_stage001" }, report.Metadata["Player Progress"]);
        // MediumRisk follows from the 300 of 1000 set at the start, a share of 0.3.
        Assert.Equal(("1", "MediumRisk", "not initialised"),
            (report.Metadata["Build Info"]["build_number"], report.Metadata["MemoryWatcher"]["MemoryRiskLevel"], report.Metadata["Last Mediation Ad"]["country"]));
        Assert.Equal(Run(() => NetworkInitializer.AuthenticationClient!.UserId), report.Metadata["User"]["nexo_player_id"]);
        Assert.Contains(RemoteConfigKeys.FeatureFlagUseFloatingAds, report.FeatureFlags);
        // Was set to "false": the report lists the flags that are on, not all that are known.
        Assert.DoesNotContain(RemoteConfigKeys.FeatureFlagUseEventLeaderboardCache, report.FeatureFlags);
    }

    [Fact]
    public void Only_the_start_after_a_kill_during_an_ad_blames_the_ad()
    {
        // The third value is the running total, as reports stay on disk. The second round shows
        // that a clean end clears the mark left by the first, and the fourth that an ad already
        // blamed is not blamed again.
        foreach (var (inAd, killed, reports) in new[] { (true, false, 0), (false, true, 0), (true, true, 1), (false, true, 1) })
        {
            if (inAd)
                _player.Host.Run(() => Preferences.SetInt("CurrentlyWatchingAd", 1));
            // A killed game gets no chance to save, so the mark must be on disk beforehand.
            _player.Host.Run(Preferences.Save);
            _player.Step();
            _player.Restart(killed: killed);
            Assert.Equal(Enumerable.Repeat("App crash caused by last Mediation Ad", reports), Reports().Select(report => report.Message));
        }
    }

    internal static Dictionary<string, string> Memory(int available, int total) =>
        new() { [IPlatform.AvailableMemoryKey] = $"{available}", [IPlatform.TotalMemoryKey] = $"{total}" };

    private void AwaitTower() => _player.WaitFor("GeneratorBuyButton_mg_stage001_gen01", 40);

    /// <summary>Lets the time of two batches pass.</summary>
    private void Deliver() => _player.Wait(62, 1);

    private T Run<T>(Func<T> work) => _player.Host.Run(work);

    /// <summary>As the switch in the help screen does it; a no has all deleted that was collected so far.</summary>
    private void Answer(bool agrees) => _player.Host.Run(() =>
    {
        Preferences.SetInt(AnalyticsConsent.Key, agrees ? 1 : 0);
        NetworkInitializer.AnalyticsClient!.UpdateAnalyticsCollection(agrees, requestDataDeletion: true);
    });

    private void Act(string name) => _player.Host.Run(() => Container.Resolve<IAnalyticsService>().SendActionEvent(name, "", ""));

    /// <summary>
    /// The action is filled before it is dispatched, because the listeners read its fields at that
    /// moment.
    /// </summary>
    private void Dispatch<T>(Action<T> fill) where T : IAction => _player.Host.Run(() =>
    {
        var bus = Container.Resolve<IActionService>();
        var action = bus.Get<T>();
        fill(action);
        bus.Dispatch(action);
    });

    private List<RecordedEvent> Recorded() => Run(() => AnalyticsRecording.Current.Read());

    /// <summary>
    /// Selects by name whatever the collector, so a name used by two of them would give the lines
    /// of both.
    /// </summary>
    private List<Dictionary<string, string>> Events(string name) => [.. Recorded().Where(line => line.Event == name).Select(line => line.Data)];

    private List<CrashReport> Reports() => Run(_player.Host.Part<LocalCrashReports>().Read);
}

/// <summary>
/// Checks the limits of two small calculations with chosen numbers, without playing the game.
/// </summary>
public sealed class AnalyticsNumberTests
{
    /// <summary>
    /// The upper limits belong to the riskier level: 150 of 1000 is still high and 151 is medium,
    /// 700 is still low and 701 is none. A total of 0 gives no share at all and counts as no risk.
    /// </summary>
    [Theory]
    [InlineData(150, 1000, MemoryRiskLevel.HighRisk)]
    [InlineData(151, 1000, MemoryRiskLevel.MediumRisk)]
    [InlineData(400, 1000, MemoryRiskLevel.MediumRisk)]
    [InlineData(700, 1000, MemoryRiskLevel.LowRisk)]
    [InlineData(701, 1000, MemoryRiskLevel.NoRisk)]
    [InlineData(0, 0, MemoryRiskLevel.NoRisk)]
    public void The_risk_follows_the_share_of_free_memory(int available, int total, MemoryRiskLevel risk)
    {
        using var host = new GameHost();
        // Set inside the host, where the service will look for the platform; the service is then
        // asked in the same host.
        host.Run(() => Platform.Current = new StandInPlatform { Memory = PlayedAnalyticsTests.Memory(available, total) });
        Assert.Equal(risk, host.Run(new AndroidMemoryWatcherService().GetMemoryRisk));
    }

    /// <summary>
    /// 1000 becomes 1 and 3, while 0.05 becomes 5 and -2. Zero and infinity have no usable power of
    /// ten and give 0 and 1, and a negative amount stays whole with exponent 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(double.PositiveInfinity, 0, 1)]
    [InlineData(1000, 1, 3)]
    [InlineData(999, 9.99, 2)]
    [InlineData(0.05, 5, -2)]
    [InlineData(-20, -20, 0)]
    public void An_amount_is_a_base_and_a_power_of_ten(double amount, double expectedBase, int exponent)
    {
        var parts = DoubleParts.FromDouble(amount);
        // Rounded to nine places, as dividing by a power of ten may leave a tiny error in the
        // base.
        Assert.Equal((expectedBase, exponent), (Math.Round(parts.Base, 9), parts.Exp));
    }
}
