namespace Headless;

/// <summary>What can be typed to see every screen.</summary>
internal sealed class TourCommands : ICommandSet
{
    public string Help =>
        $"""
        tour FOLDER [NAME...]     takes new players to every screen: a PNG of each, and its blemishes
                                  the tours: {string.Join(", ", Tour.All.Select(static tour => tour.Name))}
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        if (command != "tour")
            return false;
        var words = Commands.Needed(rest).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var (language, size) = player.Host.Run(static () => (Texts.Library.Language, Screen.Size));
        foreach (var tour in words.Length > 1 ? words[1..].Select(Tour.Named) : Tour.All)
        {
            var number = 0;
            foreach (var error in tour.Take(language, Stop, (int)size.X, (int)size.Y))
                output.WriteLine($"! {tour.Name}: {error.Exception?.ToString() ?? error.Message}");

            void Stop(Player tourist, string sight)
            {
                tourist.SavePicture(Path.Combine(words[0], $"{tour.Name}-{++number:00}-{sight}.png"));
                foreach (var blemish in tourist.FindBlemishes())
                    output.WriteLine($"{sight}: {blemish}");
            }
        }
        return true;
    }
}
