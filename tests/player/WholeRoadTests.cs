/*
 * Plays one player through the whole game in a single test and judges the road afterwards by the
 * traveller's diary. Traveller answers whatever comes, while the methods here choose the deeds
 * between two climbs. A Climb without a limit ends only when the stage changes, so the order of
 * the calls decides in which episode a feature is tried. The checks of the diary come before
 * MoveToAnotherMachine, which adds to it, and the log is read last so that it covers the signing
 * in too.
 */
using Headless;
using StorySequence.Experimental;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Headless;

/// <summary>From the first question to the last floor, with every lesson and every cutscene.</summary>
public sealed class WholeRoadTests : IDisposable
{
    /// <summary>What a first start lacks, what a tower without goals, crates or battles lacks, and the way through the download.</summary>
    private static readonly string[] HarmlessWarnings =
    [
        "file doesn't exist", "Cannot load 'Started' FTUE ID", "Cannot load 'Completed' FTUE ID", "Cannot load Moment Statuses",
        "FTUE ProgressSystem load was unsuccessful", "No last saved version of the FTUE System",
        "has a view length of 0", "No key with value",
        "Aborting Dispatch of LoadCompleteAction", "is initializing twice",
    ];

    /// <summary>
    /// LowestKept lets warnings into the log, where the last assertion of the test looks for
    /// unexpected ones.
    /// </summary>
    private readonly Player _player = new() { SeesStory = true, LowestKept = LogLevel.Warning };
    private readonly Traveller _me;

    public WholeRoadTests() => _me = new Traveller(_player);

    /// <summary>
    /// Runs after a failed test as well, so the diary is written out in either case.
    /// </summary>
    public void Dispose()
    {
        TestContext.Current.TestOutputHelper?.WriteLine(_me.ToString());
        _player.Dispose();
    }

    [Fact]
    public void A_new_player_climbs_to_the_last_floor_through_every_feature_and_nothing_collides()
    {
        LightTheFirstLamp();
        _me.Climb();

        PlayAMinute();
        // Stops at nine completed goals, which places the night away and the shop inside the
        // episode. The next Climb has no limit, claims the rest and leaves the stage.
        _me.Climb(goals: 9);
        _me.Sleep(hours: 10);
        Shop();
        _me.Climb();

        _me.Climb(goals: 9);
        _me.Trade();
        _me.Climb();

        PlayAMinute();
        PlayAMinute();
        FightDailyBattle();
        FightDailyBattle();
        _me.Climb();
        _me.Climb();

        VisitTheEvent();
        VisitTheEvent();
        _me.Climb();
        _me.Climb();

        EverythingCameOnce();
        NothingCollided();
        MoveToAnotherMachine();
        // An entry above Warning fails in any case; a warning passes only when its message
        // contains one of the listed fragments.
        Assert.DoesNotContain(_player.Log, static entry => entry.Level > LogLevel.Warning
            || (entry.Level == LogLevel.Warning && !Array.Exists(HarmlessWarnings, entry.Message.Contains)));
    }

    /// <summary>
    /// A sum, because a purchase or a prize may raise either currency.
    /// </summary>
    private double Wealth => _player.Owns(Towers.Prisms) + _player.Owns("shrd_currency_battle");

    private void LightTheFirstLamp()
    {
        _me.Do("AgreeButton", "DeclineButton");
        // The indexer throws for a sight that never came, so these reads also prove that all three
        // were seen.
        var (consent, purchase, collect) = (_me.FirstSeen["AnalyticsPermissionPanel"],
            _me.FirstSeen[Traveller.Hand + "GeneratorBuyButton_mg_stage001_gen01"], _me.FirstSeen[Traveller.Hand + "GeneratorCollectButton_mg_stage001_gen01"]);
        Assert.InRange(purchase.Seconds - consent.Seconds, 0, 10);
        // Clicks are counted up to the moment a sight appears: 3 before the first hand and 5
        // before the second give 2, which is in range.
        Assert.InRange(collect.Clicks - purchase.Clicks, 1, 6);
    }

    private void PlayAMinute()
    {
        // Looks only at what followed NextEpisodePanel in the latest row. Without an arrival
        // SkipWhile leaves nothing, and the check passes.
        Assert.DoesNotContain(_me.Diary[^1].Sights.SkipWhile(static sight => sight != nameof(NextEpisodePanel)), static sight => sight is nameof(PromoFullscreenPanel) or nameof(RateGamePanel));
        _me.After("a minute", () => _player.Wait(62));
    }

    private void Shop()
    {
        _me.Do("IncomeAd", "WatchAd");
        var before = Wealth;
        _me.Do("Offer", "Buy the offer", "Pay");
        Assert.True(Wealth > before);
        _me.Do("Footer_Store", "OpenGachaButton_mg_gacha_free", "GachaOpen");
    }

    private void FightDailyBattle()
    {
        _me.Do("Footer_Battle", "PvpDailyBattle", "PvpSearch", "PvpPreviewFight");
        _me.Sleep(hours: 24);
        _me.Do("Footer_Battle", "PvpClaimRewards", "PvpRewardsClaim");
    }

    private void VisitTheEvent()
    {
        _me.Do("EventEnter", "EventStart");
        // Read after EventStart, so that the room belongs to the stage that is running then.
        var room = _player.WaitForLoad().currentStage.generatorEntities[0];
        _me.Buy(room);
        _me.Afford(3_300_200, room.generatorBalanceData.buyCurrencyId);
        _me.Do("EventHome", "EventReturn");
        _me.Sleep(hours: 84);
        var before = Wealth;
        _me.Do("EventClaim", "EventClaimAll");
        Assert.True(Wealth > before);
    }

    private void EverythingCameOnce()
    {
        // Both lists are sorted and keep duplicates, so a missing cutscene fails as surely as one
        // shown twice.
        Assert.Equal(_player.Host.Run(static () => StoryLibrary.Current.Screenplays.Select(static screenplay => screenplay.id).Order()), _me.Seen.Where(Traveller.IsCutscene).Order());
        // Each entry between commas must end in 1, whatever stands before it.
        Assert.DoesNotContain(_player.Host.Run(static () => Preferences.GetString(GameProgressSavedData.CompletedStatusesKey)).Split(','), static lesson => lesson[^1] != '1');
        // The road has seven climbs without a limit, and the last of them brings no further
        // NextEpisodePanel.
        Assert.Equal(6, _me.Seen.Count(static sight => sight == nameof(NextEpisodePanel)));
        // The first set must be contained in what was seen; other sights are allowed.
        Assert.Superset(
            new HashSet<string>
            {
                Traveller.Advert, nameof(WelcomeBackPanel), nameof(TradeConfirmPanel), nameof(TimeSkipSuccessfulPanel), nameof(RateGamePanel),
                nameof(LeaderboardPanel), nameof(TaskCompletionRewardPanel), nameof(EpisodeIntroductionPanel),
            },
            _me.Seen.ToHashSet());
    }

    private void NothingCollided()
    {
        Assert.DoesNotContain(_me.Diary, static row => row.Longest > 3);
        Assert.DoesNotContain(_me.Diary, static row => row.Sights.Contains(Traveller.Hand + "Footer_Rooms") && row.Sights.Contains(Traveller.Hand + "BossBattleButton"));
        // Together holds only moments with at least two sights, so a cutscene found there was not
        // alone on the screen.
        Assert.DoesNotContain(_me.Diary.SelectMany(static row => row.Together), static sights => sights.Exists(Traveller.IsCutscene) || sights.Count(Traveller.ComesUnasked) > 1);
    }

    private void MoveToAnotherMachine()
    {
        _player.SignIn("mara");
        _player.Minimize(TimeSpan.Zero);
        // The deed is empty: After is called for its settling, which answers whatever signing in
        // brings up.
        _me.After("signing in", static () => { });
        using var other = _player.StartAnotherMachine(Player.StartWithConsents);
        other.SeesStory = true;
        other.Restart(TimeSpan.FromDays(12));
        other.WaitForLoad();
        other.SignIn("mara");
        // The second machine gets a traveller of its own, so its diary starts empty and shows
        // whether a cutscene is repeated there.
        var there = new Traveller(other);
        there.Do("KeepRemote", "Replace it");
        TestContext.Current.TestOutputHelper?.WriteLine(there.ToString());
        // After the remote save was chosen, episode and money must match the first machine's.
        Assert.Equal((_player.Episode(), _player.Owns("mg_currency_soft")), (other.Episode(), other.Owns("mg_currency_soft")));
        Assert.DoesNotContain(there.Seen, Traveller.IsCutscene);
        Assert.Empty(other.Errors);
    }
}
