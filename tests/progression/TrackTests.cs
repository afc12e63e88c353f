/*
 * Checks how milestone tracks, goal tracks and their timed forms count currency, move on and pay.
 * Each test adds track records to a small Tower through Enter, which loads the content and
 * resolves the track, and then grants prisms to drive the progress. Rewards are read off the cogs:
 * the tower starts with 20 and each reward adds 5, so 25 means one payment and 30 means two.
 */
using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Progression;

public sealed class TrackTests : IDisposable
{
    private const string Home = StandardContent.mgContentId;

    /// <summary>
    /// xUnit builds a new instance of the class for each case, so each one begins with fresh files
    /// and balances.
    /// </summary>
    private readonly Tower _tower = new();

    public void Dispose() => _tower.Dispose();

    /// <summary>
    /// The first milestone takes 100 of the 150 prisms. The other 50 count for the second only if
    /// it also asks for prisms; if it asks for cogs it starts at 0, although the tower already owns
    /// 20 cogs.
    /// </summary>
    [Theory]
    [InlineData("prisms", 50)]
    [InlineData("cogs", 0)]
    public void A_surplus_starts_the_next_milestone_of_the_same_currency(string secondCurrency, double start)
    {
        var track = Enter<MilestoneTrack>(Milestones(secondCurrency));
        _tower.Run(() => _tower.Grant("prisms", 150));
        Assert.Equal((1, start), (track.trackSavedData.currentActivatableIndex, track.milestones[1].currentProgression));
    }

    /// <summary>
    /// The milestones need 100 and 200 prisms, so the track is over at 300: 299 is one short. The
    /// claim pays both reward ids, 5 + 5 = 10, and neither a claim from another content nor a
    /// second claim adds to that.
    /// </summary>
    [Fact]
    public void A_milestone_track_pays_once_when_it_is_over_and_only_in_its_claim_content()
    {
        var track = Enter<MilestoneTrack>(Milestones("prisms"));
        _tower.Run(() =>
        {
            _tower.Grant("prisms", 299);
            Assert.False(track.CanClaimRewards(Home));
            _tower.Grant("prisms", 1);
            var before = _tower.Amount("cogs");
            track.ClaimRewards("elsewhere");
            Assert.Equal(before, _tower.Amount("cogs"));
            track.ClaimRewards(Home);
            track.ClaimRewards(Home);
            Assert.Equal(before + 10, _tower.Amount("cogs"));
        });
    }

    [Fact]
    public void A_goal_track_moves_on_with_each_claim()
    {
        var track = Enter<GoalTrack>([.. Goals(), new GoalTrackData("track", ["t1", "t2"], true, true, Home)]);
        _tower.Run(() =>
        {
            var completed = 0;
            _tower.Actions.Subscribe<TrackCompletedAction>(_ => completed++);
            foreach (var goal in track.goals)
            {
                // This claim comes before the goal is complete and must change nothing. In the
                // second round it also shows that the 3 prisms granted for the first goal do not
                // count for the next.
                track.ClaimGoal(goal);
                Assert.Same(goal, track.currentGoal);
                _tower.Grant("prisms", 3);
                track.ClaimGoal(goal);
            }
            // No goal is left, the completion was announced once, and 20 + 5 + 5 cogs are there.
            Assert.Equal((null, 1, 30), (track.currentGoal, completed, _tower.Amount("cogs")));
        });
    }

    [Fact]
    public void A_passive_track_moves_on_alone_and_pays_each_goal_behind_it_once()
    {
        var track = Enter<PassiveGoalTrack>([.. Goals(), new PassiveGoalTrackData("track", ["t1", "t2"], true, true, Home)]);
        _tower.Run(() =>
        {
            // Exactly what the first goal needs, so the track moves on without a claim and the
            // second goal stays unfinished.
            _tower.Grant("prisms", 3);
            Assert.Same(track.goals[1], track.currentGoal);
            // Only the first of these three claims pays: the second repeats it and the third is
            // for the unfinished goal, hence 20 + 5 = 25.
            foreach (var goal in new[] { track.goals[0], track.goals[0], track.goals[1] })
                track.ClaimGoal(goal);
            Assert.Equal(25, _tower.Amount("cogs"));
        });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_timed_track_stops_counting_at_its_end_and_then_pays_once(bool ofGoals)
    {
        // The inner track is inactive by default in both forms, and the timed record refers to it
        // by its id. The test therefore resolves "timed" and not the default "track".
        var track = Enter<ITimedTrack>(ofGoals
            ? [.. Goals(), new PassiveGoalTrackData("track", ["t1", "t2"], false, true, Home), new TimedGoalTrackData("timed", "track", 10, true, true)]
            : [.. Milestones("prisms", defaultActive: false), new TimedMilestoneTrackData("timed", "track", 10, true, true)], "timed");
        _tower.Run(() =>
        {
            // Enough for the first step only: the milestones stand at 100 and 50 of 200, and of
            // the goals just one is paid in the end. Nothing can be claimed while the time runs.
            _tower.Grant("prisms", 150);
            Assert.False(track.CanClaimRewards(Home));
        });
        // One second more than the 10 in the timed record, passed in a single step.
        _tower.Sleep(11);
        _tower.Run(() =>
        {
            // Would complete the second step if it still counted, and the total would then be 30
            // instead of 25.
            _tower.Grant("prisms", 500);
            track.ClaimRewards(Home);
            track.ClaimRewards(Home);
            Assert.Equal(25, _tower.Amount("cogs"));
        });
    }

    private static IStaticData[] Milestones(string secondCurrency, bool defaultActive = true) =>
    [
        new MilestoneData("m1", "prisms", 100), new MilestoneData("m2", secondCurrency, 200),
        new MilestoneTrackData("track", ["m1", "m2"], defaultActive, true, Home, Home, ["reward_cogs", "reward_cogs"]),
    ];

    private static IStaticData[] Goals() => Tower.Read<IStaticData[]>("""
        [{"$type": "CollectCurrencyTypeGoalData", "id": "t1", "amount": 3, "rewardId": "reward_cogs", "currencyId": "prisms"},
         {"$type": "CollectCurrencyTypeGoalData", "id": "t2", "amount": 3, "rewardId": "reward_cogs", "currencyId": "prisms"}]
        """);

    /// <summary>
    /// The records must be loaded before the content is entered, and the track is resolved only
    /// after that. The id has to be that of the outermost track, which for a timed one is not
    /// "track".
    /// </summary>
    private T Enter<T>(IStaticData[] data, string id = "track")
    {
        _tower.Run(() => _tower.Load(data));
        return _tower.Enter().Run(() => _tower.Container.Resolve<T>(id));
    }
}
