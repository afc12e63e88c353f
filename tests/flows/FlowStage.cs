/*
 * Sets up a tower and lets a test arm flows written as JSON, then hear which of them ran. The
 * constructor binds the services and enters the tower; Arm turns JSON into a database and hands it
 * to the flow service; Dispatch or a change in the tower starts a trigger. Listeners that Hear
 * puts on the steps write flow names into Heard, and Take reads and empties that list. Work on the
 * game goes through Run, which passes it to the tower.
 */
using System.Text;
using Harrowdell.UIFlow;
using Marrowby.UIFlow;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Progression;
using Vessick.DependencyInjection;
using Vessick.Simulation;

namespace Tests.Flows;

/// <summary>The first episode with flows that a test writes as designers do; steps without a panel write down that their flow ran.</summary>
public sealed class FlowStage : IDisposable
{
    public readonly Tower Tower = Tower.OfContent(isSaved: false);
    public readonly List<string> Heard = [];
    public readonly List<string> Log = [];

    /// <summary>For flows that are armed afterwards and do not wait for the tower.</summary>
    public readonly Dictionary<string, Turn> Turns = [];
    /// <summary>
    /// Bound as IStartup and also sent along by EndLoadRun, so both sides see one and the same
    /// object.
    /// </summary>
    private readonly StartupInName _startup = new();

    /// <summary>
    /// The bindings come before the first use of Tutorial, because that property resolves its
    /// service from the same container.
    /// </summary>
    public FlowStage() => Run(() =>
    {
        UiBindings.BindServices(Tower.Container);
        FlowBindings.BindServices(Tower.Container);
        StoryBindings.BindServices(Tower.Container);
        Tower.Container.BindInstance<IStartup>(_startup);
        GameHost.Current.Logged += entry => Log.Add(entry.Message);
        Assets.System.Records("flows");
        Tutorial.LoadCustomSavedData(Tower.Container);
        Tower.Enter();
        Tutorial.Configure(Moments, new FeatureUnlockData());
    });

    public IUIFlowService Flows => Tower.Container.Resolve<IUIFlowService>();
    public FTUEProgressService Tutorial => (FTUEProgressService)Tower.Container.Resolve<IFTUEProgressService>();
    public FlowDatabase Database { get; private set; } = new();
    public static LearningDatabase Moments => Assets.System.Data.Find<LearningDatabase>("LearningDatabase")!;

    public void Run(Action work) => Tower.Run(work);

    /// <summary>Arms one trigger, and the flow "it" that it starts. Steps are written in JSON; without any the flow says "it".</summary>
    public void Arm(string trigger, string steps = """{"$type": "AmbrelEventFlowItemData"}""") => Arm([("it", trigger, steps)]);

    public void Arm(params (string Flow, string Trigger, string Steps)[] flows) => Run(() =>
    {
        // Clears what an earlier Arm left in the service, so a test may arm again halfway through.
        Flows.Cleanup();
        // Trigger and steps go in as raw JSON, so several steps need commas between them. A flow
        // that is missing from Turns gets the enum's zero value as its turn.
        var json = string.Join(",\n", flows.Select(flow => $$"""
            {"$type": "FlowTriggerData", "flowType": "{{flow.Flow}}", "trigger": {{flow.Trigger}}},
            {"$type": "FlowData", "flowType": "{{flow.Flow}}", "turn": "{{Turns.GetValueOrDefault(flow.Flow)}}", "flowItemDatas": [{{flow.Steps}}]}
            """));
        var records = Assets.System.Data.Read([new RecordFile("flows of a test", Encoding.UTF8.GetBytes($"[{json}]"))]);
        var database = new FlowDatabaseAsset();
        database.Gather(records);
        // The listeners are in place before Configure makes the flows available, so even a flow
        // that starts at once is heard.
        foreach (var flow in database.Database.Flows)
            Hear(flow, flow.FlowType);
        Database = database.Database;
        Flows.Configure(new IdleGameFlowItemBuilder(Tower.Container), Database);
    });

    public void Dispatch<T>(Action<T>? fill = null) where T : IAction => Run(() =>
    {
        var action = Tower.Actions.Get<T>();
        fill?.Invoke(action);
        Tower.Actions.Dispatch(action);
    });

    public void EndLoadRun() => Run(() => Tower.Actions.Dispatch(Tower.Actions.Get<AsyncLoadCompleteAction>(), _startup));

    /// <summary>
    /// Gives the names in the order heard, such as "Tower Leisure", or "" when nothing ran. It
    /// empties the list, so each call tells only what came since the last.
    /// </summary>
    public string Take()
    {
        var heard = string.Join(' ', Heard);
        Heard.Clear();
        return heard;
    }

    public void Dispose() => Tower.Dispose();

    /// <summary>
    /// Steps nested in other steps are reported under the name of the outer flow. The listener
    /// answers at once, as there is no panel to do it.
    /// </summary>
    private void Hear(ICompositeFlowItemData steps, string flow)
    {
        foreach (var step in steps.GetItemDatas())
        {
            if (step is AmbrelEventFlowItemData scene)
                scene.Listeners.Add(answer =>
                {
                    Heard.Add(flow);
                    answer();
                });
            else if (step is ICompositeFlowItemData inner)
                Hear(inner, flow);
        }
    }

    private sealed class StartupInName : IStartup
    {
        public string mainGameContentId => StandardContent.mgContentId;
        public List<string> contentIds => [mainGameContentId];

        public void SwitchContent(string contentId) { }

        public void SwitchStage() { }

        public void ResetGame(bool resetUser) { }
    }
}
