/*
 * Plays a whole tower without a screen and looks for blemishes in what it shows. The first test
 * puts goal texts, notices, reward details, introductions and a crate on show one after another,
 * and gathers what the player finds wrong in one set that is checked only at the end, so a single
 * run lists all the faults of a language. The other tests check when a notice offers its cross,
 * and that the languages agree in terms and placeholders. Game objects are touched through
 * Host.Run, and waits between such calls let the game move on.
 */
using System.Text.RegularExpressions;
using Marrowby.UI;
using Plovent.Framework;
using Tests.Screens.Main;
using Vessick.Presentation;

namespace Tests.Headless;

/// <summary>Every text fits and every picture is sharp, in every language and window.</summary>
public sealed partial class LooksTests
{
    public static TheoryData<string> Languages => ["en", "de"];

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_goal_card_and_message_fits_where_it_is_shown(string language)
    {
        using var tower = new PlayedTower();
        var (player, found) = (tower.Player, new SortedSet<string>(StringComparer.Ordinal));
        player.Host.Run(() => Texts.Library.Language = language);

        var goal = tower.Find<ActiveGoalView>().goalText!;
        // Placeholders are filled before the text is shown, because a raw "{duration}" has another
        // width than the "30m" that takes its place.
        foreach (var term in TermsUnder("Theme0000/GoalDescription"))
            Check(() => goal.Text = Placeholder().Replace(Texts.Find(term)!, static match => LongValueOf(match.Value)), seconds: 0);

        var message = tower.Find<GenericMessagePanel>();
        foreach (var trouble in (string[])["SavingFailed", "FileMended", "SaveSetBack", "SaveLost", "SaveUnreadable", "SaveUnread", "PreferencesLost", "ServerFileLost", "ForceUpdate", "LoadingFailed"])
            Check(() =>
            {
                message.SetLocalisedTerms($"UIStatic/{trouble}/Title", $"UIStatic/{trouble}/Description");
                message.Show();
            }, message);

        var details = tower.Find<RewardDetailPanel>();
        var cards = player.Host.Run(tower.Container.ResolveAll<IUpgradeableCurrency>);
        foreach (var card in cards)
            Check(() => details.ShowAndConfigure(card), details);

        var newcomer = tower.Find<CharacterIntroGarvanPanel>();
        foreach (var card in cards.Where(static card => card.instanceId.Contains("_worker", StringComparison.Ordinal)))
            Check(() =>
            {
                newcomer.Show();
                newcomer.ConfigureWithCurrency(card);
            }, newcomer, seconds: 2);

        var crate = tower.Find<RewardPanel>();
        Check(() =>
        {
            crate.Show();
            crate.Configure(tower.Container.Resolve<IReward>("mg_gacha_tin"), [.. cards.Select(static card => new CurrencyAmount(card.instanceId, 125))]);
        }, seconds: 1);
        // The crate was given one amount per card, so it is tapped once per card. The empty action
        // shows nothing new: Check then only waits three seconds and looks.
        foreach (var _ in cards)
        {
            player.Tap(new System.Numerics.Vector2(270, 480));
            Check(static () => { }, seconds: 3);
        }
        AssertNone(found);

        string[] TermsUnder(string heading) => player.Host.Run(() => Texts.Library.TermsUnder(heading).ToArray());

        // Shows something, lets it settle and adds its blemishes to the shared set, where the same
        // blemish found twice counts once. A given panel is hidden again, so that it does not
        // cover the next one; without a panel the thing stays on show.
        void Check(Action show, Panel? panel = null, double seconds = 0.3)
        {
            player.Host.Run(show);
            player.Wait(seconds, 0.1);
            found.UnionWith(player.FindBlemishes());
            if (panel is null)
                return;
            player.Host.Run(panel.Hide);
            player.Wait(0.3, 0.1);
        }
    }

    [Fact]
    public void A_notice_has_a_cross_unless_it_may_not_be_closed()
    {
        using var tower = new PlayedTower();
        var (player, message) = (tower.Player, tower.Find<GenericMessagePanel>());
        Show(mayClose: true);
        player.Tap("Close");
        player.Wait(0.5);
        Assert.False(message.IsBeingPresented());
        Show(mayClose: false);
        Assert.Null(player.Look().Find("Close"));

        void Show(bool mayClose)
        {
            player.Host.Run(() =>
            {
                message.ShowHideCloseButton(mayClose);
                message.Show();
            });
            player.Wait(0.5);
        }
    }

    [Fact]
    public void All_languages_have_the_same_terms_with_the_same_placeholders()
    {
        using var host = new GameHost();
        host.Run(() =>
        {
            var english = Read(TextLibrary.DefaultLanguage);
            Assert.NotEmpty(english);
            // The difference is taken both ways, as Except alone would miss a term that only the
            // other language has.
            foreach (var other in Texts.Library.Languages.Select(Read))
                AssertNone([.. english.Except(other), .. other.Except(english)]);
        });

        // Sets the language before reading and returns a finished array, since a lazy query would
        // be evaluated after the next switch. Placeholders are sorted because word order differs
        // between languages, but repeats count: "{b} {a} {b}" under term T gives "T {a}{b}{b}".
        static string[] Read(string language)
        {
            Texts.Library.Language = language;
            return [.. Texts.Library.AllTerms.Select(static term =>
                $"{term} {string.Concat(Placeholder().Matches(Texts.Find(term)!).Select(static match => match.Value).Order(StringComparer.Ordinal))}")];
        }
    }

    private static void AssertNone(SortedSet<string> found) => Assert.True(found.Count == 0, string.Join('\n', found));

    /// <summary>
    /// The name is looked up in the language now set, so this has to run after the switch. Unlisted
    /// placeholders become "250".
    /// </summary>
    private static string LongValueOf(string placeholder) => placeholder switch
    {
        "{generator_name}" or "{upgradeable_currency_name}" => Texts.Find("Theme0000/Name/mg_upgradeable_gen09")!,
        "{currency_sprite}" => Kit.InText("currency-lumen"),
        "{duration}" => "30m",
        "{dynamic_amount}" => "123.45aa",
        _ => "250",
    };

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();
}
