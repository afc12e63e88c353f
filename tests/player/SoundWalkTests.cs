/*
 * Plays the game headlessly and compares the names of the sounds it gave out with an expected
 * sequence. A test taps what is on the screen or reaches into the game through Host.Run, lets time
 * pass with Wait, and then reads the result through Heard or Music. Both go through Names, which
 * empties player.Ears, so a reading holds only what came since the one before. A bare Ears.Take()
 * therefore discards the sounds of the preparation. The waits are part of what is tested, because
 * scales, fades and screens depend on the time between two deeds.
 */
using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Tests.Screens.Main;
using Vessick.Presentation;

namespace Tests.Headless;

/// <summary>What a player hears who takes his time.</summary>
public sealed class SoundWalkTests
{
    /// <summary>
    /// The prefix GeneratorBuyButton_ followed by the room's instanceId, just as Traveller.Buy puts
    /// it together.
    /// </summary>
    private const string Buy = "GeneratorBuyButton_mg_stage001_gen01";

    [Fact]
    public void The_first_questions_have_music_and_sounds_and_the_tower_takes_over_without_a_break()
    {
        using var player = new Player();
        player.WaitFor("AgreeButton");
        player.Wait(1);
        player.Tap("AgreeButton");
        player.Wait(1);
        Assert.Equal("BGM_Loading UI_PanelOpen UI_PanelClose UI_ButtonPress UI_PanelOpen", Heard(player));
        // Takes the last unhindered control that Look lists, whatever its name; Last throws when
        // there is none.
        player.Tap(player.Look().Things.Last(static thing => thing is { IsControl: true, Hindrance: null }).At);
        player.WaitFor(Buy);
        player.Wait(2);
        Assert.Equal("BGM_Main", Music(player));
    }

    [Fact]
    public void Units_climb_a_scale_a_target_has_its_fanfare_and_what_is_too_dear_or_locked_says_no()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        player.Tap(Buy);
        player.Wait(2);
        player.Ears.Take();
        player.Tap(player.Look().Find(Buy)!.At);
        player.Tap(player.Look().Find("Footer_Store#2")!.At);
        Assert.Equal("UI_ButtonLocked UI_ButtonLocked", Heard(player));

        // The first three units follow within 0.3 seconds of each other and climb from 1 to 3. The
        // pause of 2 before the fourth lets the scale fall back to 1. Money is given before each
        // unit, so that the price plays no part.
        foreach (var pause in new[] { 0, 0.3, 0.3, 2 })
        {
            player.Wait(pause);
            tower.Have(1e6);
            player.Host.Run(() => tower.Room(1).IncrementGeneratorUnit(1));
        }
        Assert.Equal("Room_UnitBuy_1 Room_UnitBuy_2 Room_UnitBuy_3 Room_UnitBuy_1", Heard(player));
        // This unit is bought through the button, hence the press, and Milestone stands where
        // another Room_UnitBuy would.
        player.Tap(Buy);
        Assert.Equal("UI_ButtonPress Milestone", Heard(player));
    }

    [Fact]
    public void The_music_dies_away_for_a_legendary_card_and_comes_back()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        var sound = player.Host.Run(player.Host.Part<SoundSystem>);
        player.Wait(2);
        player.Ears.Take();
        // Read once the music has settled, because the level must later return to precisely this
        // value.
        var usual = sound.MusicLevel;
        player.Host.Run(() =>
        {
            var panel = PanelManager.Instance.GetPanel<RewardPanel>()!;
            panel.Show();
            panel.Configure(tower.Container.Resolve<IReward>("mg_gacha_tin"), [new CurrencyAmount("mg_upgradeable_global01", 1)]);
        });
        player.Wait(1);
        player.Tap(new System.Numerics.Vector2(270, 480));
        player.WaitUntil(() => sound.MusicLevel == 0, 3, "the hush");
        player.Wait(4);
        Assert.Equal(usual, sound.MusicLevel);
        // Silence stays the last name although the level is back: the same piece grows louder
        // again, and no BGM name announces a new start.
        Assert.Equal($"Crate_Appear UI_ButtonPress Crate_Shake Crate_Open Reward_Legendary {Ears.Silence}", Heard(player));
    }

    [Theory]
    [InlineData(15)]
    [InlineData(0.1)]
    public void However_long_the_player_looks_at_the_screens_between_two_episodes_the_towers_music_follows(double seconds)
    {
        using var tower = new PlayedTower();
        var (player, content) = (tower.Player, tower.Content);
        player.Wait(2);
        player.Ears.Take();
        var (picture, next) = (tower.Find<FullscreenImagePanel>(), tower.Find<NextEpisodePanel>());
        player.Host.Run(() =>
        {
            content.BeginAscension();
            content.EndAscension(0);
        });
        player.Wait(0.5);
        player.Host.Run(tower.Find<RewardPanel>().Hide);
        player.WaitUntil(picture.IsBeingPresented, what: "the end of the episode");
        player.Wait(seconds);
        player.Host.Run(picture.Close);
        player.WaitUntil(next.IsBeingPresented, what: "the next episode");
        player.Wait(seconds);
        player.Host.Run(next.Close);
        player.Wait(15);
        var music = Music(player);
        // EndsWith leaves open what was heard earlier; the check for a parenthesis covers the
        // whole sequence, that part included.
        Assert.EndsWith("BGM_NextEpisode BGM_Main", music);
        Assert.DoesNotContain("(", music);
    }

    [Theory]
    [InlineData(0, $"{Ears.Cut} {Ears.Silence}")]
    [InlineData(1, Ears.Silence)]
    public void The_player_tells_music_that_breaks_off_from_music_that_fades(float fadeSeconds, string heard)
    {
        using var player = new Player(start: ControlsScene.Start);
        player.Host.Run(() => AudioManager.BGM.Default.Play(0));
        // One step between Play and Stop lets the piece be heard before it ends. The three seconds
        // that follow outlast the longer fade of 1.
        player.Step();
        player.Host.Run(() => AudioManager.BGM.Stop(fadeSeconds));
        player.Wait(3);
        Assert.Equal("BGM_Main " + heard, Music(player));
    }

    [Fact]
    public void A_recording_holds_the_music_and_the_first_lamp_without_tearing()
    {
        var path = Path.GetTempFileName();
        // The block disposes the tower before the file is read, so that the length is compared
        // with a finished recording.
        using (var tower = new PlayedTower())
        {
            tower.Player.Record(path);
            tower.Player.Wait(1.5);
            var music = tower.Player.Recording!.Peak;
            tower.Player.Tap(Buy);
            tower.Player.Wait(1);
            // The first peak, taken before the purchase, shows that the music is audible; the
            // final one must not lie below it.
            Assert.InRange(music, 0.02f, tower.Player.Recording.Peak);
            Assert.InRange(tower.Player.Recording.Peak, 0.3f, AudioMixer.CleanLevel);
        }
        var file = File.ReadAllBytes(path);
        File.Delete(path);
        // A WAV file with the plain header of 44 bytes keeps the length of its data at offset 40:
        // a file of 1044 bytes must say 1000 there.
        Assert.Equal(file.Length - 44, BitConverter.ToInt32(file, 40));
    }

    /// <summary>Without the rooms' fights, which are heard whenever they like.</summary>
    private static string Heard(Player player) => Names(player, static heard => !heard.IsPress && !heard.Name.StartsWith("Tower_", StringComparison.Ordinal));

    private static string Music(Player player) => Names(player, static heard => heard.Name is Ears.Cut or Ears.Silence || heard.Name.StartsWith("BGM", StringComparison.Ordinal));

    /// <summary>
    /// Take comes before the filter, so sounds that counts turns down are gone as well. Heard and
    /// Music cannot both read the same stretch.
    /// </summary>
    private static string Names(Player player, Func<HeardSound, bool> counts) => string.Join(' ', player.Ears.Take().Where(counts).Select(static heard => heard.Name));
}
