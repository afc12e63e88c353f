using System.Text;
using Marrowby.Assets;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Plovent.Tools;
using Tests.Framework;
using Vessick.DependencyInjection;

namespace Tests.Progression;

/// <summary>
/// A main game without a window, with save files: a small one of two stages and the holding stage, or the real one.
/// <see cref="Relaunch"/> starts it again as after a killed process.
/// </summary>
public sealed class Tower : IDisposable
{
    private readonly string _folder;
    private readonly Func<IStaticData[]> _data;
    private readonly TestGame _game;

    /// <summary>The small one, with some of its records written differently.</summary>
    public Tower(params (string Old, string New)[] changes) : this(NewFolder(), DataWith(changes)) { }

    private Tower(string folder, Func<IStaticData[]> data, bool isSaved = true)
    {
        _folder = folder;
        _data = data;
        _game = new TestGame(isSaved ? Path.Combine(folder, "saves") : null, folder);
        Run(() =>
        {
            BindServices();
            var setContent = Actions.Get<SetContentStateAction>();
            setContent.Initialize(StandardContent.mgContentId);
            Actions.Dispatch(setContent);
            Load(data());
        });
    }

    /// <summary>The game that players get; one that is played for days goes faster without save files.</summary>
    public static Tower OfContent(bool isSaved = true) => new(NewFolder(), () =>
    {
        FolderDatabases.Register(Assets.System);
        return [.. new[] { "global", "main" }.SelectMany(folder => ((SimpleDatabase)Assets.System.Find($"database:{folder}")!).staticData)];
    }, isSaved);

    public Container Container => _game.Container;
    public IActionService Actions => _game.Actions;
    public ITimerService Timers => _game.Timers;
    public RecordingLogger Reports => _game.Reports;
    public StandardContent Content => Container.Resolve<StandardContent>(StandardContent.mgContentId);
    public Stage Stage => (Stage)Content.currentStage;

    public void Run(Action work) => _game.Run(work);
    public T Run<T>(Func<T> work) => _game.Host.Run(work);

    /// <summary>Lets time pass frame by frame, so that timers run and records are saved.</summary>
    public void Wait(double seconds)
    {
        for (; seconds > 0; seconds -= 0.5)
            _game.Step(Math.Min(seconds, 0.5));
    }

    /// <summary>Lets time pass at once, as while the game is put away.</summary>
    public void Sleep(double seconds) => _game.Step(seconds);

    /// <summary>Ends the process without a word to anybody and starts it anew over the same files.</summary>
    public Tower Relaunch() => new(_folder, _data);

    /// <summary>The same after an update of the small one that writes some of its records differently.</summary>
    public Tower RelaunchWith(params (string Old, string New)[] changes) => new(_folder, DataWith(changes));

    public static T Read<T>(string json) => Records.Read<T>(Encoding.UTF8.GetBytes(json), DataFormat.JSON, strict: true)!;

    /// <summary>Loads the content as the game does.</summary>
    public Tower Enter()
    {
        Run(() => { Container.Resolve<IEntityLoaderService>().LoadEntity<IContent, IContentData>(StandardContent.mgContentId); });
        return this;
    }

    /// <summary>Completes goals of the stage and claims them: as many as given, or all.</summary>
    public void ClaimGoals(int count = int.MaxValue)
    {
        for (; count > 0 && Array.Find(Stage.activeGoals, goal => goal is not null) is { } goal; count--)
        {
            goal.goalSavedData.SetProgression(Math.Max(goal.goalSavedData.targetProgression, 1));
            Stage.ClaimGoal(goal);
        }
    }

    /// <summary>What the flow after a stage's last battle does, without the battle.</summary>
    public void Ascend(double score)
    {
        Content.BeginAscension();
        Content.EndAscension(score);
    }

    public void Load(params IStaticData[] data) => Container.Resolve<IDataLoaderService>().LoadData(data);

    public IGeneratorEntity Room(string id) => Container.Resolve<IGeneratorEntity>(id);

    public double Amount(string currencyId) => Container.Resolve<ICurrencyService>().GetCurrencyAmount(currencyId);

    public void Grant(string currencyId, double amount) =>
        Container.Resolve<ICurrencyService>().AddCurrencyAmount(currencyId, amount, "", "", "", "");

    public void Dispose()
    {
        _game.Dispose();
        if (Directory.Exists(_folder))
            Directory.Delete(_folder, recursive: true);
    }

    private static Func<IStaticData[]> DataWith((string Old, string New)[] changes) => () => Read<IStaticData[]>(changes.Aggregate(TowerData.Json, static (json, change) =>
    {
        Assert.Contains(change.Old, json);
        return json.Replace(change.Old, change.New);
    }));

    private static string NewFolder() => Directory.CreateTempSubdirectory("tower").FullName;

    private void BindServices()
    {
        Container.Unbind<IEntityLoaderService>();
        Container.BindInstance<IStartup>(new TowerStartup(Container));
        AssetBindings.BindServices(Container);
        EconomyBindings.BindServices(Container);
        ProgressionBindings.BindServices(Container);
        Container.BindBattleSimulationServices();
        foreach (var type in ServiceOrder.Start)
            if (Container.CanResolve(type) && type != typeof(IRandomService) && type != typeof(ITimerService))
                ((IService)Container.Resolve(type)).Initialize();
    }
}
