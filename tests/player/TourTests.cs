/*
 * Takes the tours of Tour.All in one language and notes at the stops which panels exist, which
 * places are in front and which blemishes show at several window sizes. DiaryOf runs a tour on
 * first demand and keeps its Diary under tour and language, so that both tests judge the same
 * walk. The derived classes only supply the language.
 */
using System.Collections.Concurrent;
using Headless;
using Marrowby.UI;

namespace Tests.Headless;

/// <summary>Proofreads every screen in one language; each language is a class, so that they run side by side.</summary>
public abstract class TourTests(string language)
{
    private static readonly (int Width, int Height)[] Windows = [(1080, 2400), (768, 1024), (1280, 720), (540, 960)];

    /// <summary>A tour is taken once, however many tests ask what it saw.</summary>
    private static readonly ConcurrentDictionary<(string Tour, string Language), Diary> Diaries = [];

    public static TheoryData<string> Tours => [.. Tour.All.Select(static tour => tour.Name)];

    [Theory]
    [MemberData(nameof(Tours))]
    public void No_screen_has_a_blemish_however_the_window_changes_while_it_is_open(string tour)
    {
        var diary = DiaryOf(tour);
        Assert.True(diary.Blemishes.Count == 0, string.Join('\n', diary.Blemishes));
        Assert.Empty(diary.Errors);
    }

    [Fact]
    public void Every_panel_of_the_game_is_in_front_at_some_stop()
    {
        var diaries = Array.ConvertAll(Tour.All, tour => DiaryOf(tour.Name));
        // Type names of panels are set against the Place of unhindered things, so a panel counts
        // as seen only where the two names agree.
        var unseen = diaries.SelectMany(static diary => diary.PanelsThere).Except(diaries.SelectMany(static diary => diary.PlacesInFront)).Order().ToList();
        Assert.True(unseen.Count == 0, "No tour stops at " + string.Join(", ", unseen));
    }

    /// <summary>
    /// GetOrAdd may run its factory twice for simultaneous callers. The tests of one class run one
    /// after another, and the language in the key keeps the classes apart.
    /// </summary>
    private Diary DiaryOf(string tour) => Diaries.GetOrAdd((tour, language), static key =>
    {
        var diary = new Diary();
        diary.Errors.AddRange(Tour.Named(key.Tour).Take(key.Language, (player, _) => diary.Note(player)));
        return diary;
    });

    private sealed class Diary
    {
        public SortedSet<string> Blemishes { get; } = new(StringComparer.Ordinal);
        public List<LogEntry> Errors { get; } = [];
        public HashSet<string> PanelsThere { get; } = [];
        public HashSet<string> PlacesInFront { get; } = [];

        public void Note(Player player)
        {
            // Panels and places are read before the first Resize; afterwards the window keeps the
            // last size of Windows.
            PanelsThere.UnionWith(player.Host.Run(() => player.Host.Scenes.FindAll<IPanel>()).Select(static panel => panel.GetType().Name));
            PlacesInFront.UnionWith(player.Look().Things.Where(static thing => thing.Hindrance is null).Select(static thing => thing.Place));
            foreach (var (width, height) in Windows)
            {
                player.Resize(width, height);
                Blemishes.UnionWith(player.FindBlemishes());
            }
        }
    }
}

public sealed class EnglishTourTests() : TourTests("en");

public sealed class GermanTourTests() : TourTests("de");
