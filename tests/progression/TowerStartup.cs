/*
 * Stands in for the game's startup inside a Tower and switches content in one synchronous call.
 * SwitchContent runs the load phases one after another and then announces the result with the two
 * actions that follow a load. It takes all services from the resolver it is given, which is the
 * Tower's own container.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;

namespace Tests.Progression;

/// <summary>Changes the <see cref="Tower"/>'s content at once, with the game's own phases. All records stay loaded.</summary>
internal sealed class TowerStartup(IResolver resolver) : IStartup
{
    public string mainGameContentId => StandardContent.mgContentId;
    public List<string> contentIds => [mainGameContentId];

    public void SwitchContent(string contentId)
    {
        // Kept in a variable because its content is read after the loop; both forms of the array
        // hold this same object.
        var load = new LoadContentLoadPhase(resolver);
        ILoadPhase[] phases = [new SetContentIdLoadPhase(resolver, contentId, mainGameContentId), new ProcessEventsSavedDataLoadPhase(resolver), load];
        // The saved instance id is read before any phase runs, so it still names the content being
        // left. Clearing comes first in the array, and is left out when no such content can be
        // resolved, as on a first start.
        if (resolver.CanResolve<IContent>(resolver.Resolve<IUserSavedData>().contentInstanceId))
            phases = [new ClearContentLoadPhase(resolver), .. phases];
        foreach (var phase in phases)
            phase.Load(null, null);

        var actions = resolver.Resolve<IActionService>();
        var initialized = actions.Get<PloventInitializedAction>();
        // Filled from the finished load phase, so this must stay behind the loop.
        initialized.content = load.content!;
        actions.Dispatch(initialized);
        actions.Dispatch(actions.Get<AsyncLoadCompleteAction>(), this);
    }

    public void SwitchStage() => throw new NotSupportedException();

    public void ResetGame(bool resetUser) => throw new NotSupportedException();
}
