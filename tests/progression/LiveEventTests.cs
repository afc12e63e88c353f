using Plovent.Framework;
using Plovent.Implementation;
using StorySequence.Experimental;
using Tests.Framework;
using Vessick.DependencyInjection;
using static Plovent.Framework.LimitedTimeActivityScheduledState;

namespace Tests.Progression;

/// <summary>Two runs of an event whose one room earns a unit in ten seconds, with milestones of 10, 20 and 10,000.</summary>
public sealed class LiveEventTests : IDisposable
{
    private const string Home = StandardContent.mgContentId;
    private const string First = "ev-AB_settings_01";
    private const string Second = "ev-AB_settings_02";

    private readonly List<LimitedTimeActivityScheduledState> _announced = [];
    private Tower _tower = new();

    public LiveEventTests() => Start();

    private IGameEventSchedulerService Schedules => _tower.Container.Resolve<IGameEventSchedulerService>();
    private IEventConductorService Conductor => _tower.Container.Resolve<IEventConductorService>();
    private IRemoteEventSerializerService Record => _tower.Container.Resolve<IRemoteEventSerializerService>();
    private IEventSettings Settings => _tower.Container.Resolve<IEventSettings>(First);
    private IEventContent Content => _tower.Container.ResolveAll<IEventContent>().Single();

    public void Dispose() => _tower.Dispose();

    [Theory]
    [InlineData(First, 0, 60, Active)]
    [InlineData(First, -60, 60, NoActivity)]
    [InlineData(First, 1, 0, Future)]
    [InlineData("ev-AB_settings_77", 0, 60, Error)]
    public void A_window_holds_its_start_and_not_its_end(string id, int startsIn, int minutes, LimitedTimeActivityScheduledState state)
    {
        Schedule(id, startsIn, minutes);
        Assert.Equal([state], _announced);
    }

    [Fact]
    public void A_window_is_announced_once_when_it_is_known_when_it_opens_and_when_it_closes()
    {
        var closed = 0;
        _tower.Run(() => Schedules.LimitedTimeActivityScheduler.WindowClosed += () => closed++);
        for (var minute = 0; minute < 3; minute++)
        {
            Schedule(First, 1, 2);
            _tower.Sleep(60);
        }
        Assert.Equal([Future, Active, NoActivity], _announced);
        Assert.Equal(1, closed);
    }

    [Fact]
    public void A_schedule_that_was_taken_back_leaves_no_timer()
    {
        Schedule(First, 1, 2);
        _tower.Run(() => Schedules.SetNoScheduledActivity());
        _tower.Sleep(600);
        Assert.Equal([Future, NoActivity], _announced);
    }

    [Fact]
    public void One_gain_passes_several_milestones_and_spending_takes_nothing_back()
    {
        Enter(First);
        _tower.Run(() =>
        {
            _tower.Grant("lumen", 35);
            _tower.Room("s2_soup").Buy();
            Assert.Equal((2, 5), (Content.GetCurrentMilestoneIndex(), Content.GetCurrentMilestone()!.currentProgression));
            Assert.Equal(["reward_cogs", "reward_prisms"], Settings.GetMilestoneRewardIds(false));
        });
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Who_stays_away_is_paid_once_what_the_rooms_would_have_reached(bool isAutomated, bool isClosed)
    {
        Enter(First);
        _tower.Run(() =>
        {
            _tower.Room("s2_soup").Buy();
            if (isAutomated)
                _tower.Room("s2_soup").Automate();
            _tower.Grant("lumen", 10);
            Conductor.ExitEvent();
            Assert.False(Settings.CanClaimRewards(Home));
        });
        if (isClosed)
            Relaunch(secondsLater: 200_000);
        else
            _tower.Sleep(3600);

        Schedule(Second, 60, 60);
        _tower.Run(() =>
        {
            Assert.Equal(First, Record.SerializedEventSettingsId);
            Settings.ClaimRewards("ev-AB_content_01");
            Settings.ClaimRewards(Home);
            Settings.ClaimRewards(Home);
            Assert.Equal((isClosed ? 30 : 25, isAutomated ? 7 : 0), (_tower.Amount("cogs"), _tower.Amount("prisms")));
            Assert.False(Record.HasSerializedRemoteEvent());
        });
    }

    [Fact]
    public void Analytics_hears_of_milestones_the_way_home_and_the_rewards()
    {
        var analytics = new Analytics.TowerAnalytics(_tower);
        Enter(First);
        _tower.Run(() => _tower.Grant("lumen", 35));
        _tower.Run(() => Conductor.ExitEvent());
        _tower.Sleep(3600);
        _tower.Run(() => Settings.ClaimRewards(Home));

        Assert.Equal([$"eventMilestoneComplete 1 {First}", $"eventMilestoneComplete 2 {First}", $"switchWorld mainGame {First}"], analytics.Tell("action", "name", "source", "subsource"));
        Assert.Equal([$"eventReward {First} 3"], analytics.Tell("contentSummary", "contentType", "source", "rewardTier"));
        Assert.Equal(["5", "7"], analytics.Tell("contentSummaryItems", "itemCount"));
    }

    [Fact]
    public void An_event_ends_on_time_when_the_server_has_gone_on_to_another_and_counts_no_more()
    {
        Enter(First);
        Schedule(Second, 0, 600);
        _tower.Sleep(3600);
        _tower.Run(() =>
        {
            _tower.Grant("lumen", 35);
            Assert.True(Settings.eventSettingsSavedData.isComplete);
            Assert.Empty(Settings.GetMilestoneRewardIds(true));
        });
    }

    [Fact]
    public void The_next_run_starts_poor_and_the_records_of_the_last_one_are_gone_once_its_prizes_are_claimed()
    {
        Enter(First);
        _tower.Run(() => _tower.Grant("lumen", 35));
        _tower.Sleep(3600);
        _tower.Run(() => Conductor.ExitEvent());
        Assert.True(_tower.Run(IsThere));
        _tower.Run(() => Settings.ClaimRewards(Home));
        Enter(Second, startsIn: 60);
        Assert.Equal((0, false), _tower.Run(() => (Content.GetCurrentMilestoneIndex(), IsThere())));

        bool IsThere()
        {
            var old = new MilestoneSavedData();
            return _tower.Container.Resolve<ISerializer>().Deserialize("ev-AB_content_01_m1", ref old);
        }
    }

    [Fact]
    public void An_event_that_comes_again_starts_from_nothing()
    {
        Enter(First);
        _tower.Run(() =>
        {
            _tower.Grant("lumen", 35);
            _tower.Room("s2_soup").Buy();
        });
        _tower.Sleep(3600);
        _tower.Run(() =>
        {
            Conductor.ExitEvent();
            Settings.ClaimRewards(Home);
        });
        _tower.Sleep(3600);
        Enter(First, startsIn: 120);
        _tower.Run(() =>
        {
            Assert.Equal((0, 0), (Content.GetCurrentMilestoneIndex(), Settings.GetMilestoneRewardIds(false).Length));
            Assert.Equal(30, _tower.Amount("lumen"));
        });
    }

    [Fact]
    public void A_run_that_ended_late_does_not_pass_for_the_next_one_of_its_name()
    {
        Enter(First);
        _tower.Run(() => Conductor.ExitEvent());
        Relaunch(secondsLater: 10_800);
        Assert.True(_tower.Run(() => Settings.eventSettingsSavedData.isComplete));
        Enter(First, startsIn: 150);
        Assert.True(_tower.Run(() => Settings.isActive));
    }

    [Fact]
    public void Nothing_is_sold_in_an_event_that_is_over_and_everything_again_at_home()
    {
        Enter(First);
        _tower.Run(() => _tower.Grant("lumen", 1000));
        Assert.True(_tower.Run(() => _tower.Room("s2_soup").CanBuy()));
        _tower.Sleep(3600);
        Assert.False(_tower.Run(() => _tower.Room("s2_soup").CanBuy()));
        _tower.Run(() => Conductor.ExitEvent());
        Assert.True(_tower.Run(() => _tower.Container.Resolve<ICurrencyService>().CanPay("lumen", 1)));
    }

    [Fact]
    public void A_new_run_tells_its_story_from_the_beginning_and_the_tower_at_home_goes_on_with_its_own()
    {
        var provider = new PlotPointDataProvider();
        var story = new StorySequenceService();
        _tower.Run(() =>
        {
            _tower.Container.BindInstance<IPlotPointDataProvider>(provider);
            provider.Inject(_tower.Container);
            story.Inject(_tower.Container);
            story.Initialize();
            Load().AddCompletedSequence("arrival");
        });

        Enter(First);
        Assert.Empty(_tower.Run(() => Load().completedSequenceIds));

        _tower.Run(() => Load().AddCompletedSequence("arrival"));
        _tower.Run(() => Conductor.ExitEvent());
        Assert.Equal(["arrival"], _tower.Run(() => Load().completedSequenceIds));

        IPlotPointSequenceCollectionSavedData Load()
        {
            var collection = new PlotPointSequenceCollectionData();
            collection.SetId("stories");
            collection.SetStage("s2");
            provider.AddData(collection);
            story.LoadPlotPoints();
            return story.activeSequenceCollectionData!.savedData;
        }
    }

    [Theory]
    [InlineData("m2", 1)]
    [InlineData(First, 0)]
    public void An_update_that_takes_a_milestone_or_the_event_away_keeps_the_rest(string gone, int rewards)
    {
        Enter(First);
        _tower.Run(() => _tower.Grant("lumen", 35));
        Relaunch(secondsLater: 3600, gone);
        _tower.Run(() => Assert.Equal(rewards, Record.GetEventSettingsFromSerializedEventId()?.GetMilestoneRewardIds(true).Length ?? 0));
        Assert.Equal(rewards > 0, _tower.Run(Record.HasSerializedRemoteEvent));
        _tower.Run(() => _tower.Container.Resolve<IStartup>().SwitchContent("ev-AB_content_01"));
        Assert.Equal(Home, _tower.Run(() => _tower.Container.Resolve<IUserSavedData>().contentInstanceId));
        Assert.Empty(_tower.Reports.Exceptions);
    }

    [Fact]
    public void A_milestone_that_an_update_lowers_to_what_was_counted_is_reached()
    {
        Enter(First);
        _tower.Run(() => _tower.Grant("lumen", 35));
        Relaunch(secondsLater: 0, lastMilestone: 4);
        Enter(First);
        _tower.Run(() => Assert.Equal(["reward_cogs", "reward_prisms", "reward_cogs"], Settings.GetMilestoneRewardIds(false)));
    }

    private void Start(string gone = "", int lastMilestone = 10_000) => _tower.Run(() =>
    {
        MilestoneRewardPair[] pairs = [new("m1", "reward_cogs"), new("m2", "reward_prisms"), new("m3", "reward_cogs")];
        pairs = Array.FindAll(pairs, pair => pair.milestoneId != gone);
        IStaticData[] data =
        [
            new MilestoneData("m1", "lumen", 10), new MilestoneData("m2", "lumen", 20), new MilestoneData("m3", "lumen", lastMilestone),
            new EventContentData("ev-AB_content", ["s2"], [], Array.ConvertAll(pairs, pair => pair.milestoneId)),
            new EventSettingsData(First, "ev-AB_content", "ev-AB_content_01", Home, pairs, [new(["reward_cogs"])]),
            new EventSettingsData(Second, "ev-AB_content", "ev-AB_content_02", Home, pairs, [new(["reward_cogs"])]),
        ];
        Record.LoadCustomSavedData(_tower.Container);
        _tower.Load(Array.FindAll(data, record => record.id != gone));
        _tower.Actions.Subscribe<EventScheduleStateChangeAction>(action => _announced.Add(action.State));
        Conductor.ExitEvent();
    });

    private void Relaunch(double secondsLater, string gone = "", int lastMilestone = 10_000)
    {
        _tower.Run(() => _tower.Container.Resolve<SerializationService>().SerializeSavedData());
        _tower = _tower.Relaunch();
        _tower.Sleep(secondsLater);
        Start(gone, lastMilestone);
    }

    private void Schedule(string id, int startsIn, int minutes) =>
        _tower.Run(() => Schedules.TryScheduleActivity(new LimitedTimeActivitySchedule(id, null, TestGame.Start.AddMinutes(startsIn), minutes)));

    private void Enter(string id, int startsIn = 0)
    {
        Schedule(id, startsIn, 60);
        _tower.Run(() => Conductor.EnterEvent(id, Schedules.LimitedTimeActivityScheduler.StartDate, Schedules.LimitedTimeActivityScheduler.EndDate));
    }
}
