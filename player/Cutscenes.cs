using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using StorySequence;
using StorySequence.Experimental;
using Vessick.DependencyInjection;

namespace Headless;

/// <summary>What a player without a window does about the story: watches it, leafs through it, or knows it already.</summary>
public static class Cutscenes
{
    /// <summary>Has every collection count as seen from the moment it is loaded, for as long as the answer is yes.</summary>
    public static void CountAsSeen(GameHost host, Func<bool> isWanted)
    {
        GameStartup? heard = null;
        host.During(FrameStage.LateUpdate, () =>
        {
            if (heard.IsAlive() || host.Scenes.Find<GameStartup>() is not { context.container: { } container } startup || !container.CanResolve<IActionService>())
                return;
            heard = startup;
            ListenTo(container);
        });

        // After a new run of a live event has forgotten its story.
        void ListenTo(IResolver game) =>
            game.Resolve<IActionService>().Subscribe<SequenceCollectionLoadedAction>(_ => See(game.Resolve<IPlotPointService>()), priority: 0);

        void See(IPlotPointService story)
        {
            if (!isWanted())
                return;
            foreach (var collection in new[] { story.activeSequenceCollectionData, ((IStorySequenceService)story).characterIntroductionCollectionData })
                foreach (var id in collection?.activators.Select(static activator => activator.storySequenceId).Except(collection.savedData.completedSequenceIds) ?? [])
                    collection!.savedData.AddCompletedSequence(id);
        }
    }

    /// <summary>The player of the cutscene that is on; none while there is none.</summary>
    public static IStorySequencePlayer? Cutscene(this Player player) => player.Host.Run(() => player.Host.Scenes.Find<StorySequencePanel>()?.StorySequencePlayer);

    /// <summary>Taps until no cutscene is left, and answers the names of those that played.</summary>
    public static List<string> LeafThrough(this Player player)
    {
        List<string> names = [];
        while (player.Cutscene()?.CurrentStorySequenceScript is { } script)
        {
            if (names.LastOrDefault() != script.Name)
                names.Add(script.Name);
            player.Tap(StoryObjects.NextFrameButton);
        }
        return names;
    }

    /// <summary>Plays any cutscene in the game, whatever the episode.</summary>
    public static void PlayCutscene(this Player player, string id)
    {
        var playing = player.Host.Run(() => Play(id));
        player.WaitUntil(() => playing.IsCompleted, what: id);
        playing.GetAwaiter().GetResult();
    }

    /// <summary>Loads what a cutscene needs and asks the running game for it.</summary>
    public static async Task Play(string id)
    {
        var startup = GameHost.Current.Scenes.Find<GameStartup>() ?? throw new PlayerException("The game has not started yet.");
        var library = StoryLibrary.Current;
        var script = library.Director.GameScript(Array.Find(library.Screenplays, known => known.id == id) ?? throw new PlayerException($"There is no cutscene {id}."));
        await Engine.Assets.System.Downloads.FetchAll();
        var assets = new StoryAssets(startup.storySequenceAssetDatabase.SequenceContentAssetDatabase);
        assets.Need(script);
        await assets.Load();
        assets.HandTo(startup.storySequencePlayer!);
        ((StorySequenceService)startup.context!.container.Resolve<IPlotPointService>()).QueueSequence(script);
    }

    /// <summary>Goes through the cutscene that is on, and stops at each frame, by its number, when it has come to rest.</summary>
    public static void Watch(this Player player, Action<int> stop, double frameSeconds = 0.1)
    {
        const double timeToSettle = 0.9;
        var script = player.Cutscene()?.CurrentStorySequenceScript;
        while (player.Cutscene() is { CurrentFrameIndex: var index } cutscene && cutscene.CurrentStorySequenceScript == script)
        {
            var frame = script!.Frames[index];
            var move = frame.CameraAnimationData?.DurationInSeconds ?? 0;
            player.Wait(frame.TextStyle is null && move > 0 ? move - 2 * frameSeconds : move + timeToSettle, frameSeconds);
            stop(index + 1);
            player.Host.Run(cutscene.NextFrame);
            player.Step();
        }
    }
}
