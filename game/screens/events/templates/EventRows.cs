namespace Vessick.DependencyInjection;

/// <summary>The row of the developer's panel that tells which run of a live event is played.</summary>
internal static class EventRows
{
    public static void AddTo(DeveloperPanel panel) =>
        panel.AddRow(static () => IdLabel?.Active == true ? "Event shows its id" : "Event hides its id", static () => IdLabel?.Active = !IdLabel.Active);

    private static SceneObject? IdLabel => GameHost.Current.Scenes.Find<MilestoneTrackView>()?.eventIdText.Object;
}
