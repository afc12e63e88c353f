/*
 * Listens to the game's sound by playing a hand-driven device and reading the sample it puts out,
 * so fades, stops and overlaps show up as plain numbers. Start installs the device and an
 * AudioManager with known groups, and has to run before a test plays anything. Heard then steps
 * the stage and returns the current level, and Quiet lets running clips play out. Levels add up,
 * so Coin at 0.4 and Click at 0.05 are heard together as 0.45. Reports about wrong names or
 * missing parts are read from the stage's log.
 */
using System.Numerics;
using System.Reflection;
using Marrowby.UI;
using Tests.EngineLayer;
using Vessick.Presentation;

namespace Tests.Ui;

/// <summary>Each test sound is a steady tone whose height tells which one is heard.</summary>
public class AudioTests : IDisposable
{
    private readonly UiStage _stage = new();
    private readonly HandDevice _device = new();

    private AudioMixer Mixer => _stage.Host.Part<SoundSystem>().Mixer;

    private AudioManager Manager => _stage.Host.Run(() => AudioManager.Instance);

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The expected values are 20 times the natural logarithm: 20 × ln 0.5 = -13.86. Levels above 1
    /// count as 1, and 0 counts as 0.001, which keeps the result finite at -138.16.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(1, 0)]
    [InlineData(0.5f, -13.86f)]
    [InlineData(0.001f, -138.16f)]
    [InlineData(0, -138.16f)]
    public void Levels_become_decibels(float level, float decibels) => Assert.Equal(decibels, AudioManager.DecimalToDB(level), 0.01f);

    [Fact]
    public void The_players_switches_are_kept_and_silence_their_channel()
    {
        // Written before Start, so that the manager finds the player's choice when it sets up its
        // volumes.
        _stage.Run(() => Preferences.SetInt(AudioManager.MusicEnabledKey, 0));
        Start();
        _stage.Run(() =>
        {
            AudioManager.InitBGMVolume();
            AudioManager.InitSFXVolume();
            Assert.Equal((false, true), (AudioManager.MusicEnabled, AudioManager.SoundEffectsEnabled));
            // A switch that was never set is stored as on.
            Assert.Equal(1, Preferences.GetInt(AudioManager.SoundEffectsEnabledKey));
            Assert.Equal(-138.16f, Mixer.GetFloat("BGMVolume"), 0.01f);
            Assert.Equal(0, Mixer.GetFloat("SFXVolume"));
            AudioManager.SoundEffectsEnabled = false;
            // The default of 1 makes sure that the 0 was really stored and is not just a missing
            // key.
            Assert.Equal(0, Preferences.GetInt(AudioManager.SoundEffectsEnabledKey, 1));
        });
    }

    [Fact]
    public void Unknown_names_are_reported_and_empty_ones_are_not()
    {
        Start();
        _stage.Run(() =>
        {
            AudioManager.PlayOneShot("");
            AudioManager.PlayOneShot(null);
            AudioManager.PlayOneShot("Moo");
            // Coin exists only among the sound effects, so it is unknown as music. Silence exists
            // but has no clips, and is passed over without a report.
            AudioManager.PlayBGM("Coin");
            AudioManager.PlayOneShot("Silence");
        });
        Assert.Equal(
            ["Error: Attempted to play SFX audio group Moo, but it doesn't exist!", "Error: Attempted to play BGM audio group Coin, but it doesn't exist!"],
            _stage.Log);
    }

    [Fact]
    public void A_sound_that_is_asked_for_twice_in_one_frame_is_not_twice_as_loud()
    {
        Start();
        _stage.Run(() => Array.ForEach(["Click", "Coin", "Click"], AudioManager.PlayOneShot));
        // Coin 0.4 plus a single Click 0.05; the second Click of the same frame is dropped. A
        // Click in a later frame does sound on top of the first, which gives 0.5.
        Assert.Equal(0.45f, Heard());
        _stage.Run(() => AudioManager.PlayOneShot("Click"));
        Assert.Equal(0.5f, Heard());
    }

    [Fact]
    public void The_default_music_comes_back_after_a_screens_own()
    {
        Start();
        // No default has been played yet, so there is nothing to resume.
        _stage.Run(() => AudioManager.BGM.Default.Resume(0));
        Assert.Equal(0, Heard());
        _stage.Run(() => AudioManager.BGM.Default.Play(0));
        Assert.Equal(0.1f, Heard());
        _stage.Run(() => AudioManager.BGM.Default.Play(0, "Waltz"));
        Assert.Equal(0.2f, Heard());
        _stage.Run(() => AudioManager.BGM.Play("Store", 0));
        Assert.Equal(0.3f, Heard());
        // Resume returns to the default played last, Waltz at 0.2, not to BGM_Main.
        _stage.Run(() => AudioManager.BGM.Default.Resume(0));
        Assert.Equal(0.2f, Heard());
        // Stop fades out on its own, hence the step of 1.5. It also forgets the default, so the
        // Resume that follows starts nothing.
        _stage.Run(AudioManager.BGM.Default.Stop);
        _stage.Step(1.5);
        Assert.Equal(0, Heard());
        _stage.Run(() => AudioManager.BGM.Default.Resume(0));
        Assert.False(_stage.Host.Run(AudioManager.IsBGMPlaying));
    }

    [Fact]
    public void The_default_music_stays_when_it_is_asked_back_before_it_has_given_way()
    {
        Start();
        _stage.Run(() => AudioManager.BGM.Default.Play(0));
        _stage.Run(() => AudioManager.BGM.Play("Store"));
        // The change to Store is still under way here. The steps after Resume outlast both fades,
        // and only the default at 0.1 may be left.
        _stage.Step(0.2);
        _stage.Run(() => AudioManager.BGM.Default.Resume());
        for (var i = 0; i < 3; i++)
            _stage.Step(0.5);
        Assert.Equal(0.1f, Heard());
    }

    [Theory]
    [InlineData(false, 0.1f)]
    [InlineData(true, 0)]
    public void After_a_fanfare_the_default_music_returns_by_itself_unless_the_music_was_stopped(bool isStopped, float heard)
    {
        Start();
        // Unlike the groups made by List, this one does not pass oneShot: false, so it ends by
        // itself and the default music can follow.
        Manager.bgmGroupList!.audioGroups["Fanfare"] = new AudioGroup([Tone(0.5f)]);
        _stage.Run(() => AudioManager.BGM.Default.Play(0));
        _stage.Run(() => AudioManager.BGM.Play("Fanfare", 0));
        Assert.Equal(0.5f, Heard());
        if (isStopped)
            _stage.Run(() => AudioManager.BGM.Stop(0));
        // Plays past the end of the fanfare; the step of 3 then leaves time for the default music
        // to come back, which must not happen after a Stop.
        Quiet();
        _stage.Step(3);
        Assert.Equal(heard, Heard());
    }

    [Fact]
    public void The_world_is_silent_while_a_panel_is_open()
    {
        Start();
        var panel = _stage.AddPanel("Shop");
        var room = _stage.Host.Run(() =>
        {
            var made = _stage.Host.Scenes.Active.Add("room").Add<GeneratorAudioComponent>();
            // Called twice on purpose: the second call must not add another source.
            made.CreateAudioSource();
            made.CreateAudioSource();
            return made;
        });
        Assert.Single(room.Object.Components.OfType<AudioSource>());
        _stage.Run(() => AudioManager.PlayOneShotSpacial("Coin", room.GeneratorAudioSource!));
        Assert.Equal(0.4f, Heard());
        _stage.Run(() =>
        {
            // Stops the first Coin, so that silence afterwards can only mean that the second one
            // was not played.
            room.GeneratorAudioSource!.Stop();
            panel.Show(null, PanelBackButtonAction.Close);
            AudioManager.PlayOneShotSpacial("Coin", room.GeneratorAudioSource);
        });
        Assert.Equal(0, Heard());
    }

    [Fact]
    public void Loops_take_free_channels_and_more_when_all_play()
    {
        Start();
        _stage.Run(() =>
        {
            Manager.PlaySFXLoop("Coin", 0);
            Manager.PlaySFXLoop("Click", 0);
        });
        // Both loops sound at once, so the second took a channel of its own instead of replacing
        // the first.
        Assert.Equal(0.45f, Heard());
        _stage.Run(() => Manager.StopSFXGroupLoop("Coin", 0));
        Assert.Equal(0.05f, Heard());
        // Nothing plays Coin any more, so this stop is reported in the log and changes nothing
        // else.
        _stage.Run(() => Manager.StopSFXGroupLoop("Coin", 0));
        Assert.Equal(["Error: Attempted to stop audio loop Coin, but no channels are playing it!"], _stage.Log);
        _stage.Run(() => Manager.StopAllLoops(0));
        Assert.Equal(0, Heard());
        // Stopping all loops must leave the effects able to play again.
        _stage.Run(() => AudioManager.PlayOneShot("Coin"));
        Assert.Equal(0.4f, Heard());
    }

    [Fact]
    public void Buttons_and_panels_are_heard()
    {
        Start();
        var panel = _stage.AddPanel("Shop");
        var above = _stage.AddPanel("Quiet", DisplayPriority.IgnorePriority);
        _stage.Run(() =>
        {
            // Created inactive, so that _data is in place before the component wakes up.
            var sounds = new SceneObject("sounds", _stage.Canvas.Object) { Active = false };
            sounds.Add<UIPanelAudioManager>()._data = new UIPanelAudioSO { panelAudios = [new UIPanelAudio { panelName = "Shop", openPanelAudio = "Coin", closePanelAudio = "Click" }] };
            sounds.Active = true;
            panel.Show(null, PanelBackButtonAction.Close);
        });
        Assert.Equal(0.4f, Heard());
        // Lets the opening sound run out, so that what is heard next comes from the second panel
        // alone.
        Quiet();
        _stage.Run(above.Show);
        _stage.Run(above.Hide);
        // Having slept beneath another panel, it does not open a second time.
        Assert.Equal(0, Heard());
        _stage.Run(panel.Hide);
        Assert.Equal(0.05f, Heard());
        Quiet();

        var button = _stage.AddButton("ok", new Vector2(100, 100));
        var sound = _stage.Host.Run(() => button.Object.Add<ButtonPressAudio>());
        sound.groupId = "Click";
        _stage.Run(button.Clicked);
        _stage.Step();
        Assert.Equal(0.05f, Heard());
        // An empty name on a button is reported, although AudioManager itself accepts one
        // silently.
        sound.groupId = "";
        _stage.Run(button.Clicked);
        _stage.Step();
        _stage.Run(() => _stage.Canvas.Object.Add<ButtonPressAudio>());
        Assert.Equal(
            [
                "Warning: ok attempted to play a button sound, but no Audio Group ID was assigned.",
                "Warning: Canvas has a ButtonPressAudio component, but no BaseButton. Disabling the audio component.",
            ],
            _stage.Log);
    }

    [Fact]
    public void A_flying_reward_is_heard_when_it_arrives_and_waits_with_the_game()
    {
        Start();
        _stage.Run(() =>
        {
            // The sound is due 0.5 after the call. While the game is paused, a step of 1 does not
            // use up that delay; after the release, 0.6 does.
            var doober = _stage.Canvas.Object.Add<DooberAudio>();
            (doober.weapon, doober.delay) = ("Coin", 0.5f);
            doober.PlayDooberAudio(DooberType.Weapon);
            TimeScale.Pause(this);
        });
        _stage.Step(1);
        Assert.Equal(0, Heard());
        _stage.Run(() => TimeScale.Release(this));
        _stage.Step(0.6);
        Assert.Equal(0.4f, Heard());
    }

    [Fact]
    public void Every_name_that_the_game_brings_along_has_a_sound()
    {
        var missing = _stage.Host.Run(() =>
        {
            // Made into a list inside Run, whereas the query below is lazy and is evaluated only
            // when Assert.Empty goes through it.
            var lists = _stage.Host.Part<AssetSystem>().Records("sounds").OfType<AudioGroupListSO>().ToList();
            Assert.All(lists.SelectMany(list => list.audioGroups), group => Assert.NotEmpty(group.Value.Clips));
            return from type in typeof(AudioManager).Assembly.GetTypes()
                   where type.IsAssignableTo(typeof(Component)) && !type.IsAbstract && !type.ContainsGenericParameters
                   from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                   where field.IsDefined(typeof(AudioGroupAttribute)) && field.FieldType == typeof(string)
                   let name = (string?)field.GetValue(Activator.CreateInstance(type, nonPublic: true))
                   where !string.IsNullOrEmpty(name) && !lists.Exists(list => list.audioGroups.ContainsKey(name))
                   select $"{type.Name}.{field.Name}: {name}";
        });
        Assert.Empty(missing);
    }

    /// <summary>What sounds once all fades are over.</summary>
    private float Heard()
    {
        // The steps let the stage act on what was requested, and the first stretch of sound is
        // thrown away. A call uses up little of a five-second tone, so several can follow one
        // another.
        _stage.Step();
        _stage.Step();
        _device.Play(0.05);
        return _device.Play(0.01).Left;
    }

    private void Quiet()
    {
        _stage.Step();
        // Nine seconds outlast the five-second test clips; the step afterwards lets the stage
        // notice that they have ended.
        _device.Play(9);
        _stage.Step();
    }

    private void Start() => _stage.Run(() =>
    {
        _stage.Host.Part<SoundSystem>().Device = _device;
        // Kept inactive until the groups are filled in, since the manager would otherwise wake up
        // without them.
        var place = new SceneObject("Audio") { Active = false };
        var manager = place.Add<AudioManager>();
        manager.bgmGroupList = List(("BGM_Main", 0.1f), ("Waltz", 0.2f), ("Store", 0.3f));
        // Coin is in both lists at different heights. It is heard at 0.4, so the first list that
        // knows a name wins.
        manager.sfxGroupLists = [List(("Coin", 0.4f)), List(("Click", 0.05f), ("Coin", 0.9f))];
        manager.sfxGroupLists[1].audioGroups["Silence"] = new AudioGroup();
        place.Parent = _stage.Canvas.Object;
        place.Active = true;
    });

    private static AudioGroupListSO List(params (string Name, float Height)[] groups) => new()
    {
        audioGroups = groups.ToDictionary(group => group.Name, group => new AudioGroup([Tone(group.Height)], oneShot: false)),
    };

    /// <summary>
    /// Five seconds on one channel, so the number of samples is five times the sample rate.
    /// </summary>
    private static AudioClip Tone(float height) =>
        AudioClip.FromSamples("tone", Enumerable.Repeat(height, 5 * AudioMixer.SampleRate).ToArray(), 1, AudioMixer.SampleRate);
}
