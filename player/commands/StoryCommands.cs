using StorySequence.Experimental;

namespace Headless;

/// <summary>What can be typed to see the story.</summary>
internal sealed class StoryCommands : ICommandSet
{
    public string Help =>
        """
        cutscene ID               plays a cutscene, whatever the episode: cutscene Ep003_01_Soot
        leaf                      taps through the cutscenes that are on
        storyboard FOLDER [START] a PNG of every frame of all cutscenes, or of those whose id starts so
        key NAME                  presses a key: key Right
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command)
        {
            case "cutscene": player.PlayCutscene(rest); return true;
            case "leaf": output.WriteLine(string.Join(", ", player.LeafThrough().DefaultIfEmpty("(no cutscene)"))); return true;
            case "storyboard": DrawStoryboard(player, rest.Split(' ')); return true;
            case "key": player.Press(Enum.TryParse<Key>(rest, ignoreCase: true, out var key) ? key : throw new PlayerException($"There is no key {rest}.")); return true;
            default: return false;
        }
    }

    private static void DrawStoryboard(Player player, string[] words)
    {
        foreach (var id in player.Host.Run(static () => StoryLibrary.Current.Screenplays).Select(static screenplay => screenplay.id))
        {
            if (!id.StartsWith(words.ElementAtOrDefault(1) ?? "", StringComparison.Ordinal))
                continue;
            player.PlayCutscene(id);
            player.Watch(frame => player.SavePicture(Path.Combine(words[0], $"{id}_{frame}.png")));
        }
    }
}
