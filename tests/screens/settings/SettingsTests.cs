using System.Numerics;
using Headless;
using Services;
using Tests.Headless;
using Tests.Online;
using Vessick.Networking;
using Vessick.Presentation;

namespace Tests.Screens.Settings;

/// <summary>The settings and the help screen, by their buttons.</summary>
public sealed class SettingsTests : IDisposable
{
    private readonly Player _player = new(start: Player.StartTaught);

    public SettingsTests() => Press("Footer_Settings");

    private StandInPlatform System => (StandInPlatform)_player.Host.Run(static () => Platform.Current);

    private string Clipboard => _player.Host.Part<InputSystem>().Clipboard.Text;

    private string PlayerId => _player.Host.Run(static () => Backend.Current.Accounts.Session!.PlayerId);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Music_stays_off_after_a_restart_and_sounds_come_back_with_one_click()
    {
        Press("MusicToggle");
        Press("SoundsToggle");
        Assert.Equal((true, true), (IsSilent("BGMVolume"), IsSilent("SFXVolume")));
        _player.Restart();
        Press("Footer_Settings");
        _player.Play(1);
        Assert.Equal((true, true), (IsSilent("BGMVolume"), IsSilent("SFXVolume")));

        _player.Ears.Take();
        Press("SoundsToggle");
        _player.Play(0.5);
        Assert.Single(_player.Ears.Take(), static heard => !heard.IsPress);
        Assert.Equal((true, false), (IsSilent("BGMVolume"), IsSilent("SFXVolume")));

        bool IsSilent(string level) => _player.Host.Part<SoundSystem>().Mixer.GetFloat(level) < -79;
    }

    [Fact]
    public void No_placeholder_is_opened_and_every_link_can_be_copied()
    {
        var copied = new HashSet<string>();
        foreach (var button in (string[])["More games", "icon-chat", "icon-camera", "icon-megaphone", "icon-news", "icon-film"])
        {
            Press(button);
            Press("Copy");
            Assert.NotNull(_player.Look().Find("Copied"));
            Assert.True(copied.Add(Clipboard) && Clipboard.StartsWith("https://", StringComparison.Ordinal), button);
            _player.Back();
        }
        Assert.Empty(System.Opened);
        Press("Copy player id");
        Assert.Equal("Player id: " + PlayerId, Clipboard);
        Assert.NotNull(_player.Look().Find("Copied"));
        Assert.Empty(_player.Errors);
    }

    [Theory]
    [InlineData("en", "“", "”")]
    [InlineData("de", "„", "“")]
    public void Terms_privacy_and_answers_can_be_read_whole_and_call_every_button_by_its_name(string language, string opening, string closing)
    {
        var names = _player.Host.Run(() =>
        {
            Texts.Library.Language = language;
            return Texts.Library.AllTerms.Select(static term => Texts.Find(term)!).ToHashSet(StringComparer.Ordinal);
        });
        foreach (var (way, first, last) in ((string[], string, string)[])[
            (["Terms"], "TermsPage/Welcome", "TermsPage/End"),
            (["Privacy"], "PrivacyPage/Stays", "PrivacyPage/Deleting"),
            (["Settings_Help", "Faq"], "QuestionsPage/Start/Question", "QuestionsPage/Machine/Answer")])
        {
            Array.ForEach(way, Press);
            Press("Copy");
            var page = Clipboard;
            Assert.StartsWith(Find(first), page);
            Assert.EndsWith(Find(last).Replace("{FOLDER}", _player.Folder, StringComparison.Ordinal), page);
            Assert.DoesNotContain('<', page);
            foreach (var quoted in page.Split(opening).Skip(1).Select(text => text.Split(closing)[0]))
                Assert.Contains(names, name => name.EndsWith(quoted, StringComparison.Ordinal));
            _player.Back();
        }
        Assert.Empty(System.Opened);

        string Find(string term) => _player.Host.Run(() => Texts.Find("UIStatic/" + term)!);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_letter_reaches_the_mail_program_unchanged_or_is_shown(bool hasMailProgram)
    {
        const string letter = "Tür & Tor? 100% <b>zu</b>\n#2";
        System.CanOpen = hasMailProgram;
        _player.Host.Run(static () => CustomerSupportManager.Instance.appEmail = "help@guild.invalid");
        Press("Settings_Help");
        Press("Message");
        Press("Address");
        _player.Type("a@b.c");
        Assert.NotNull(_player.Look().Find("Send")!.Hindrance);
        _player.Type("o");
        _player.Tap("Letter");
        _player.Type(letter);
        _player.Tap("Send");

        var parts = new Uri(Assert.Single(System.Opened)).AbsoluteUri.Split("&body=");
        Assert.Equal("mailto:help@guild.invalid?subject=Valkorim", parts[0]);
        Assert.DoesNotContain('&', parts[1]);
        Assert.Equal($"{letter}\n\nPlayer id: {PlayerId}\nGame: 1.0.0 (1)\nContent: 1.0.0 (1)", Uri.UnescapeDataString(parts[1]).ReplaceLineEndings("\n"));
        Assert.Equal(!hasMailProgram, _player.Shows<LinkPanel>());
    }

    [Fact]
    public void Analytics_counts_from_the_switch_on_and_delete_leaves_nothing()
    {
        Press("Settings_Help");
        Assert.Empty(Recorded());
        Press("AnalyticsToggle");
        Assert.False(_player.Shows<AnalyticsDeletePanel>());
        _player.Minimize(TimeSpan.FromMinutes(20));
        _player.WaitUntil(() => Recorded().Count > 0, 120, "an event");

        Press("AnalyticsToggle");
        Press("Delete my data");
        _player.Minimize(TimeSpan.FromMinutes(20));
        _player.Play(20);
        Assert.Empty(Recorded());

        List<string> Recorded() => _player.Host.Run(static () => AnalyticsRecording.Current.Read().ConvertAll(static line => line.Event));
    }

    private void Press(string button) => Machines.Press(_player, button);
}

public class GraphicsQualityTests
{
    [Theory]
    [InlineData(true, "3072", 480, GraphicsQualityManager.QualityLevel.Low, 562, 1250)]
    [InlineData(true, "4100", 700, GraphicsQualityManager.QualityLevel.Medium, 540, 1200)]
    [InlineData(true, "6144", 300, GraphicsQualityManager.QualityLevel.Medium, 1080, 2400)]
    [InlineData(true, "0", 0, GraphicsQualityManager.QualityLevel.Medium, 1080, 2400)]
    [InlineData(false, "2048", 480, GraphicsQualityManager.QualityLevel.High, 1080, 2400)]
    public void Only_a_phone_draws_fewer_dots(bool isPhone, string megabytes, float density, GraphicsQualityManager.QualityLevel level, int width, int height)
    {
        using var host = new GameHost();
        host.Run(() =>
        {
            Platform.Current = new StandInPlatform { IsPhone = isPhone, DotsPerInch = density, Memory = new Dictionary<string, string> { [IPlatform.TotalMemoryKey] = megabytes } };
            Screen.Info.Resize(new Vector2(1080, 2400));
            Assert.Equal((level, new Vector2(width, height)), (GraphicsQualityManager.ForcedInstance.qualityLevel, Screen.Size));
        });
    }
}
