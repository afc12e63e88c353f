using Headless;

namespace Tests.Headless;

/// <summary>Proofreads every screen in one language; each language is a class, so that they run side by side.</summary>
public abstract class TourTests(string language)
{
    private static readonly (int Width, int Height)[] Windows = [(1080, 2400), (768, 1024), (1280, 720), (540, 960)];

    public static TheoryData<string> Tours => [.. Tour.All.Select(static tour => tour.Name)];

    [Theory]
    [MemberData(nameof(Tours))]
    public void No_screen_has_a_blemish_however_the_window_changes_while_it_is_open(string tour)
    {
        var found = new SortedSet<string>(StringComparer.Ordinal);
        var errors = Tour.Named(tour).Take(language, (player, _) =>
        {
            foreach (var (width, height) in Windows)
            {
                player.Resize(width, height);
                found.UnionWith(player.FindBlemishes());
            }
        });
        Assert.True(found.Count == 0, string.Join('\n', found));
        Assert.Empty(errors);
    }
}

public sealed class EnglishTourTests() : TourTests("en");

public sealed class GermanTourTests() : TourTests("de");
