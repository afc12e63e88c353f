/*
 * Tests plot point conditions, their data provider and the load phase on a Tower, without a
 * Player. The constructor binds a CountingService as the plot point service, so a condition that
 * fires raises a number instead of starting a story. Arm builds a condition from JSON and
 * subscribes it, and Do then performs one deed in the tower; a deed done before Arm is part of the
 * starting state. xUnit makes a new instance for each case, so the count starts at zero and
 * Dispose ends that case's tower.
 */
using Plovent.Framework;
using Plovent.Implementation;
using StorySequence.Experimental;
using Tests.Progression;
using Vessick.DependencyInjection;

namespace Tests.Story;

/// <summary>Conditions, collections and their provider, with the rules alone.</summary>
public sealed class PlotPointTests : IDisposable
{
    private readonly Tower _tower = new Tower().Enter();
    private readonly PlotPointDataProvider _provider = new();
    private readonly CountingService _service = new();

    /// <summary>
    /// The counting service is bound before anything is injected from the container, so the
    /// conditions that Arm injects later report to it.
    /// </summary>
    public PlotPointTests() => _tower.Run(() =>
    {
        _tower.Container.Bind<IPlotPointService>().ToInstance(_service).AsSingleton().Conclude();
        _provider.Inject(_tower.Container);
    });

    /// <summary>Each step is followed by how often the condition has fired by then.</summary>
    [Theory]
    [InlineData("BuyGenerator", """ "generatorId": "soup" """, "buy s1_lamps1 0, buy s1_soup 1")]
    [InlineData("AutomateGenerator", """ "generatorId": "soup" """, "buy s1_lamps1 0, automate s1_lamps1 0, buy s1_soup 0, automate s1_soup 1")]
    [InlineData("IncrementGeneratorUnit", """ "generatorId": "soup", "targetUnitsForGenerator": 4 """, "buy s1_soup 0, units 2 0, units 1 1, units 1 1")]
    [InlineData("IncrementGeneratorUnit", """ "generatorId": "soup", "targetUnitsForGenerator": 4 """, "buy s1_soup 0, units 8 1")]
    [InlineData("IncrementGeneratorUnit", """ "generatorId": "lamps", "targetUnitsForGenerator": 4 """, "buy s1_soup 0, units 8 0")]
    [InlineData("NumGoalsClaimed", """ "count": 2 """, "claim 1 0, claim 1 1, claim 1 1")]
    [InlineData("GoalClaimed", """ "goalId": "g1_cogs" """, "claim 1 0, claim 1 1, claim 1 1")]
    [InlineData("GoalReadyToClaim", """ "goalId": "g1_cogs" """, "claim 1 0, cogs 1 0, cogs 2 1")]
    [InlineData("AscensionAvailable", "", "claim 1 0, claim 1 1")]
    [InlineData("NumTradesMade", """ "count": 2 """, "trade 1 0, trade 1 1")]
    public void A_condition_fires_at_its_moment(string kind, string fields, string steps) => _tower.Run(() =>
    {
        Arm(kind, fields);
        // Counts are running totals, so a repeated number means that the condition stayed quiet.
        // With a target of 4, "buy s1_soup 0, units 2 0, units 1 1, units 1 1" goes through 1, 3,
        // 4 and 5 units and fires once, at 4.
        foreach (var step in steps.Split(", "))
        {
            var words = step.Split(' ');
            Do(words[0], words[1]);
            // The step stands on both sides so that a failure names it. Fired is turned into text
            // because the expected count is still a word of the step.
            Assert.Equal((step, words[2]), (step, $"{_service.Fired}"));
        }
    });

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_room_that_can_be_paid_for_is_news_only_if_it_could_not_before(bool isPoorAtFirst, int fired) => _tower.Run(() =>
    {
        // These deeds come before Arm, so the condition's first look at the lamps room already
        // includes their effect.
        if (isPoorAtFirst)
        {
            Do("buy", "s1_soup");
            Do("units", "990");
        }
        Arm("GeneratorAvailable", """ "generatorId": "lamps" """);
        _tower.Grant("lumen", 9);
        _tower.Grant("cogs", 50);
        // Nine lumen and fifty cogs must not fire it yet. The tenth lumen tips the balance in the
        // poor case, and in the other case it must change nothing.
        Assert.Equal(0, _service.Fired);
        _tower.Grant("lumen", 1);
        Assert.Equal(fired, _service.Fired);
    });

    [Fact]
    public void A_flow_that_hands_over_to_a_cutscene_is_answered_once_and_by_that_cutscene_only() => _tower.Run(() =>
    {
        var collection = new PlotPointSequenceCollectionData();
        // This pairs the condition with the sequence "mine", which is how the completion of
        // "other" can be told apart further down.
        collection.AddActivator("cond", "mine");
        _service.activeSequenceCollectionData = collection;
        _provider.AddData(Tower.Read<IPlotPointData>("""{"$type": "UIFlowAmbrelEventActivationConditionData", "id": "cond"}"""));
        var step = new Marrowby.UIFlow.AmbrelEventFlowItemData();
        var condition = new Vessick.Simulation.UIFlowAmbrelEventActivationCondition("cond", step);
        condition.Inject(_tower.Container);
        condition.Subscribe();

        var answers = 0;
        // Subscribe must have left exactly one listener on the step. Calling it plays the part of
        // the flow reaching that step: the condition fires at once, but the callback is held back
        // until the cutscene is done.
        step.Listeners.Single()(() => answers++);
        Assert.Equal(1, _service.Fired);
        // The completions run in order against one running count: "other" leaves it at 0, the
        // first "mine" makes it 1, and the second must not answer again.
        foreach (var (script, expected) in new[] { ("other", 0), ("mine", 1), ("mine", 1) })
        {
            _tower.Actions.Dispatch(new StorySequenceCompletedAction { sequenceScript = new StorySequenceScript { Name = script } });
            Assert.Equal(expected, answers);
        }
    });

    [Fact]
    public void The_provider_keeps_the_first_record_and_serves_again_after_a_cleanup() => _tower.Run(() =>
    {
        PlotPointSequenceCollectionData first = new(), second = new();
        first.SetId("stories");
        second.SetId("stories");
        _provider.AddData(first);
        _provider.AddData(second);
        // Both records carry the id "stories", and the later one is dropped without replacing the
        // first.
        Assert.Same(first, Assert.Single(_provider.GetAllData<IPlotPointSequenceCollectionData>()));

        _provider.Cleanup();
        Assert.Empty(_provider.GetAllData<IPlotPointSequenceCollectionData>());
        // The record refused a moment ago is accepted now, which shows that Cleanup also frees the
        // ids.
        _provider.AddData(second);
        Assert.Same(second, _provider.GetData<IPlotPointSequenceCollectionData>("stories"));
    });

    [Theory]
    [InlineData(true, "asked, armed, loaded, complete")]
    [InlineData(false, "asked, complete")]
    public void The_plain_load_phase_arms_the_story_of_the_current_stage_if_it_has_one(bool hasStory, string expected) => _tower.Run(() =>
    {
        List<string> heard = [];
        // The provider and the action are bound before the phase is injected, since the phase is
        // to work with this very provider and its action must reach the listener below.
        _tower.Container.Bind<IPlotPointDataProvider>().ToInstance(_provider).AsSingleton().Conclude();
        _tower.Container.BindActions(typeof(StorySequencesLoadedAction));
        _tower.Actions.Subscribe<StorySequencesLoadedAction>(_ => heard.Add("loaded"));
        // This runs inside LoadPlotPoints and looks the script up at that moment, so "too early"
        // would mean that the service was loaded before the script had reached the provider.
        _service.Loading = () => heard.Add(_provider.GetData<StorySequenceScript>("arrival") is null ? "too early" : "armed");
        var phase = new LoadStorySequenceDataLoadPhase();
        phase.Inject(_tower.Container);
        phase.Initialize(stageId =>
        {
            heard.Add(stageId.Length > 0 ? "asked" : "no stage");
            // With an empty list the phase must skip both LoadPlotPoints and the loaded action,
            // yet still report that it is complete.
            return hasStory ? [new StorySequenceScript { Name = "arrival" }] : [];
        });

        phase.Load(null, _ => heard.Add("complete"));
        Assert.Equal(expected, string.Join(", ", heard));
    });

    [Fact]
    public void What_was_seen_outlives_the_process()
    {
        _tower.Run(() =>
        {
            var seen = SeenIn(_tower);
            seen.AddCompletedSequence("one");
            seen.AddCompletedSequence("two");
            // The saved data is written out here, before Relaunch, because the second tower can
            // know the two ids from storage alone.
            _tower.Container.Resolve<ISerializer>().SerializeDirty();
        });
        _tower.Wait(1);
        using var again = _tower.Relaunch();
        Assert.Equal(["one", "two"], again.Run(() => SeenIn(again).completedSequenceIds));
    }

    public void Dispose() => _tower.Dispose();

    private static PlotPointSequenceCollectionSavedData SeenIn(Tower tower)
    {
        // Both towers use the id "stories", which lets the second object find what the first one
        // saved.
        var seen = new PlotPointSequenceCollectionSavedData("stories");
        seen.Inject(tower.Container);
        return seen;
    }

    private void Arm(string kind, string fields)
    {
        // With two dollar signs the doubled braces are the holes and single braces are plain JSON.
        // When fields is empty the text ends in a comma before the closing brace, so the reader
        // has to accept a trailing comma.
        var data = Tower.Read<IPlotPointActivationConditionData>($$"""{"$type": "{{kind}}ActivationConditionData", "id": "cond", {{fields}}}""");
        _provider.AddData(data);
        var condition = data.CreateCondition();
        condition.Inject(_tower.Container);
        condition.Subscribe();
    }

    private void Do(string deed, string what)
    {
        // A failed parse leaves number at 0, which does no harm: the deeds that take a room's
        // name, such as "buy s1_soup", use the word itself.
        _ = int.TryParse(what, out var number);
        // Any deed not listed is taken as a currency, so "cogs 2" grants two cogs. "trade" ignores
        // its number and dispatches a single action.
        Action act = deed switch
        {
            "buy" => () => _tower.Room(what).Buy(),
            "automate" => () => _tower.Room(what).Automate(),
            "units" => () => _tower.Room("s1_soup").IncrementGeneratorUnit(number),
            "claim" => () => _tower.ClaimGoals(number),
            "trade" => _tower.Actions.Dispatch<TradeAcceptedAction>,
            _ => () => _tower.Grant(deed, number),
        };
        act();
    }

    private sealed class CountingService : PassiveService, IPlotPointService
    {
        public int Fired;
        /// <summary>
        /// Stays null except in the load phase test, so elsewhere LoadPlotPoints does nothing.
        /// </summary>
        public Action? Loading;

        public IPlotPointSequenceCollectionData? activeSequenceCollectionData { get; set; }

        public void LoadPlotPoints() => Loading?.Invoke();

        public void ActivatePlotPoint(IPlotPointActivationCondition condition) => Fired++;
    }
}
