/*
 * Checks the sound system from AudioSource through the mixer to the device, mostly by exact sample
 * values. The constructor puts a HandDevice in place and adds one source; a test starts sounds
 * inside the host, then pulls samples by hand. Device time and game time are separate: Play and
 * Fill move the mixer, while Step runs a frame, which moves the sounds itself only when no device
 * is there. Tone and Ramp make clips whose level gives away what is heard and at which position.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public class SoundTests
{
    private readonly GameHost _host = new();
    private readonly HandDevice _device = new();
    private readonly AudioSource _source;

    public SoundTests() => _source = _host.Run(() =>
    {
        _host.Part<SoundSystem>().Device = _device;
        return _host.Scenes.Active.Add("radio").Add<AudioSource>();
    });

    private AudioMixer Mixer => _host.Part<SoundSystem>().Mixer;

    [Fact]
    public void One_shots_overlap_each_with_its_own_volume()
    {
        _host.Run(() =>
        {
            _source.PlayOneShot(Tone(0.4f, seconds: 1));
            _source.PlayOneShot(Tone(0.2f, seconds: 2), 0.5f);
            _source.PlayOneShot((AudioClip?)null);
        });
        // 0.4 plus 0.2 at half volume gives 0.5 on both sides; the null clip adds nothing.
        Assert.Equal((0.5f, 0.5f), _device.Play(0.5));
        // IsPlaying speaks of the source's own clip, not of its one-shots.
        Assert.False(_source.IsPlaying);
        _device.Play(0.5);
        // At 1.5 seconds the first tone is over and only 0.2 * 0.5 remains.
        Assert.Equal((0.1f, 0.1f), _device.Play(0.5));
        _host.Run(_source.Stop);
        _device.Play(0.1);
        Assert.Equal((0, 0), _device.Play(0.1));
    }

    [Fact]
    public void A_sound_that_comes_again_and_again_is_heard_as_the_first_time_and_costs_no_memory()
    {
        // The buffer holds SampleRate / 50 floats, which is 0.01 seconds of stereo, so the blow
        // fills two buffers and the others are silent.
        var (blow, buffer, heard) = (Tone(0.4f, seconds: 0.02), new float[AudioMixer.SampleRate / 50], 0);
        _host.During(FrameStage.Update, () => _source.PlayOneShot(blow));

        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 20; i++)
            {
                _host.Step(0.02);
                // A quarter of a second, of which the sound lasts only the beginning.
                for (var part = 0; part < 12; part++)
                {
                    Mixer.Mix(buffer);
                    heard += part == 0 && MathF.Abs(buffer[0] - 0.4f) < 0.001f ? 1 : 0;
                }
            }
        }));
        // One run of the delegate adds at most 20, once per frame, so 100 also depends on how
        // often Allocated.By repeats it. Changing the number of rounds means changing this number.
        Assert.Equal(100, heard);
    }

    [Fact]
    public void A_clip_loops_without_a_gap_and_holds_its_place_while_paused()
    {
        _host.Run(() =>
        {
            _source.Clip = Ramp(seconds: 1);
            _source.Loop = true;
            _source.Play();
        });
        // The ramp's level equals its position, so 1.25 seconds into a looping clip of one second
        // reads 0.25.
        Assert.Equal(0.25f, _device.Play(1.25).Left, 0.001f);
        _host.Run(_source.Pause);
        Assert.False(_source.IsPlaying);
        _device.Play(0.1);
        Assert.Equal(0, _device.Play(3).Left);
        _host.Run(_source.UnPause);
        _device.Play(0.1);
        // The 0.1 seconds played right after Pause still move the clip, but the 3 silent ones do
        // not: 0.25 + 0.1 + 0.1 + 0.05 is 0.5.
        Assert.Equal(0.5f, _device.Play(0.05).Left, 0.001f);
        Assert.Equal(0.5, _source.Time, 0.001);
        // Setting the time to the very end of a looping clip wraps to its start, so 0.1 seconds
        // later the time is 0.1.
        _source.Time = 1;
        _device.Play(0.1);
        Assert.Equal(0.1, _source.Time, 0.001);
        // From 0.9, another 0.2 seconds pass the end, and without the loop the source stops.
        _source.Time = 0.9;
        _source.Loop = false;
        _device.Play(0.2);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void A_clip_of_another_rate_keeps_its_pitch()
    {
        // The ramp has 11025 samples at 11025 per second, so half a second must reach 0.5. Taking
        // one clip sample per output frame would tie its speed to the mixer's rate instead.
        _host.Run(() => _source.PlayOneShot(AudioClip.FromSamples("slow", Enumerable.Range(0, 11025).Select(i => i / 11025f).ToArray(), 1, 11025)));
        Assert.Equal(0.5f, _device.Play(0.5).Left, 0.001f);
    }

    /// <summary>
    /// Decibels become a factor of 10^(dB / 20): -20 gives 0.1, and 0.5 * 0.1 is 0.05. At -80 the
    /// result is 0.00005 at most, which the tolerance treats as silence.
    /// </summary>
    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(-20, 0.05f)]
    [InlineData(-80, 0)]
    [InlineData(-138.16f, 0)]
    public void Mixer_groups_are_set_in_decibels(float decibels, float heard)
    {
        Assert.True(Mixer.SetFloat("SFXVolume", decibels));
        // An unknown parameter name is reported by the return value and does not throw.
        Assert.False(Mixer.SetFloat("Treble", decibels));
        _host.Run(() => _source.PlayOneShot(Tone(0.5f)));
        Assert.Equal(heard, _device.Play(0.1).Left, 0.001f);
        _host.Run(() =>
        {
            _source.Stop();
            // The level set above belongs to the effects group alone, so the same tone sent to
            // Music is heard in full.
            _source.Output = Mixer.Music;
            _source.PlayOneShot(Tone(0.5f));
        });
        _device.Play(0.1);
        Assert.Equal(0.5f, _device.Play(0.1).Left);
    }

    [Fact]
    public void A_crowd_of_sounds_never_leaves_the_range()
    {
        _host.Run(() =>
        {
            for (var i = 0; i < 50; i++)
                _source.PlayOneShot(Tone(0.9f));
        });
        // Fifty tones add up to 45, which has to be held at 1 or below without getting quieter
        // than a single tone.
        Assert.InRange(_device.Play(0.1).Left, 0.9f, 1);
    }

    [Theory]
    [InlineData(false, 0.5f)]
    [InlineData(true, 0.3f)]
    public void A_sound_that_is_heard_one_at_a_time_ends_its_own_last_one_and_no_other(bool oneAtATime, float heard)
    {
        var fanfare = new AudioGroup([Tone(0.2f, seconds: 1)], oneAtATime: oneAtATime);
        // The order is fanfare, other, fanfare. All three sum to 0.2 + 0.1 + 0.2 = 0.5; if the
        // second fanfare ends the first, 0.3 is left and the other group is untouched.
        _host.Run(() => Array.ForEach([fanfare, new AudioGroup([Tone(0.1f, seconds: 1)]), fanfare], _source.PlayOneShot));
        _device.Play(0.1);
        Assert.Equal(heard, _device.Play(0.1).Left);
    }

    [Fact]
    public void Music_steps_back_for_a_sting_and_returns()
    {
        _host.Run(() =>
        {
            _source.Output = Mixer.Music;
            _source.PlayOneShot(Tone(0.5f, seconds: 9));
            // The sting is itself silent, so the level heard is that of the music alone.
            _host.Scenes.Active.Add("trumpet").Add<AudioSource>().PlayOneShot(new AudioGroup([Tone(0, seconds: 1)], ducksMusic: true));
        });
        _device.Play(0.5);
        // While the sting lasts the music is lowered to 0.35 of its level: 0.5 * 0.35 is 0.175. By
        // 1.7 seconds, well after the sting's end at 1, it is back.
        Assert.Equal(0.175f, _device.Play(0.1).Left, 0.001f);
        _device.Play(0.5);
        _device.Play(0.5);
        Assert.Equal(0.5f, _device.Play(0.1).Left, 0.001f);
    }

    [Fact]
    public void A_sound_in_the_world_comes_from_its_side_and_fades_with_the_distance()
    {
        _host.Run(() =>
        {
            _host.Scenes.Active.Add("ears").Add<AudioListener>().Object.Position = new Vector2(100, 0);
            _source.SpatialBlend = 1;
            _source.MinDistance = 1;
            _source.MaxDistance = 5;
            _source.Clip = Tone(0.5f);
            _source.Loop = true;
            _source.Object.Position = new Vector2(100, 3);
            _source.Play();
        });
        // Distance 3 lies halfway between 1 and 5, so the volume is halved; straight above the
        // listener, both sides are equal.
        Assert.Equal((0.25f, 0.25f), _device.Play(0.1));
        // The distance is still 3, but the source is fully to the right, which keeps the right
        // side and halves the left.
        Assert.Equal((0.125f, 0.25f), HeardAt(103, 0));
        Assert.Equal((0, 0), HeardAt(105, 0));
        // Closer than MinDistance the sound is at full volume and does not get louder.
        Assert.Equal((0.5f, 0.5f), HeardAt(100, 0.5f));
        _source.Rolloff = Rolloff.Logarithmic;
        // At distance 2 the factor is 0.375, which is 1 / 2 for the distance times the linear 3 /
        // 4, so that the curve still reaches zero at MaxDistance.
        Assert.Equal(0.1875f, HeardAt(100, 2).Left, 0.001f);
        // Without spatial blend the position plays no part, even 100 units away.
        _source.SpatialBlend = 0;
        Assert.Equal((0.5f, 0.5f), HeardAt(0, 0));

        (float Left, float Right) HeardAt(float x, float y)
        {
            // The new position needs a frame to reach the mixer, and the first 0.1 seconds are
            // discarded so that only the settled level is compared.
            _host.Run(() => _source.Object.Position = new Vector2(x, y));
            _host.Step(0.1);
            _device.Play(0.1);
            return _device.Play(0.1);
        }
    }

    [Fact]
    public void Without_a_device_sounds_take_their_time_in_silence()
    {
        _host.Run(() =>
        {
            _host.Part<SoundSystem>().Device = null;
            _source.Clip = Tone(1, seconds: 1);
            _source.Play();
        });
        // No device pulls samples here, so the frames alone move the clip: 0.75 seconds is before
        // its end, 1.25 after it.
        _host.Step(0.75);
        Assert.True(_source.IsPlaying);
        _host.Step(0.5);
        Assert.False(_source.IsPlaying);
    }

    /// <summary>A headset that is switched off, a monitor that wakes later than the machine, a sound server that is restarted.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Sounds_take_their_time_while_a_device_is_away_and_are_heard_when_it_is_back(bool isAwayAfterSleep)
    {
        _host.Run(() => _source.PlayOneShot(Tone(1, seconds: 9)));
        _device.IsThere = false;
        // In one case the device vanishes while it is open, in the other it is missing when the
        // restored game wants to open it again.
        if (isAwayAfterSleep)
        {
            _host.Minimize();
            _host.Restore();
        }
        Pass(seconds: 6);
        Assert.False(_device.IsOpen);
        _host.Run(() => _source.PlayOneShot(Tone(0.5f, seconds: 30)));
        // Sixteen seconds have now passed, so the first tone of 9 seconds is over though nobody
        // heard it, and the second has 20 left.
        Pass(seconds: 10);

        _device.IsThere = true;
        // These six frames give the system time to find the device again. The level is then 0.5
        // from the second tone alone; a first tone that had waited would be added to it.
        Pass(seconds: 6);
        Assert.Equal(0.5f, _device.Play(0.1).Left);

        void Pass(int seconds)
        {
            for (; seconds > 0; seconds--)
                _host.Step(1);
        }
    }

    [Fact]
    public void What_an_object_plays_ends_with_it_and_a_minimized_game_is_silent()
    {
        _host.Run(() => _source.PlayOneShot(Tone(0.5f, seconds: 9)));
        _host.Minimize();
        // Minimizing closes the device, and after Restore the sound goes on.
        Assert.False(_device.IsOpen);
        _host.Restore();
        Assert.Equal(0.5f, _device.Play(0.1).Left);
        _host.Run(_source.Object.Destroy);
        // A frame of no length lets the destruction take effect before the device plays on.
        _host.Step(0);
        _device.Play(0.1);
        Assert.Equal(0, _device.Play(0.1).Left);
    }

    [Fact]
    public void A_broken_file_is_logged_and_silent()
    {
        var logged = new List<string>();
        _host.Logged += entry => logged.Add(entry.Message);
        // The three bytes are no Ogg stream. PlayOneShot must not throw; the failure shows up as
        // silence and exactly one log entry.
        _host.Run(() => _source.PlayOneShot(AudioClip.FromVorbis("noise", () => [1, 2, 3])));
        Assert.Equal(0, _device.Play(0.1).Left);
        Assert.Equal(["The sound \"noise\" is no Ogg Vorbis file."], logged);
    }

    [Fact]
    public void Mixing_allocates_nothing()
    {
        _host.Run(() =>
        {
            for (var i = 0; i < 20; i++)
                _source.PlayOneShot(Ramp(seconds: 9));
        });
        var buffer = new float[2048];
        // One buffer is mixed before measuring, so the work of taking in the twenty new sounds is
        // not counted.
        _device.Fill(buffer);
        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 40; i++)
                _device.Fill(buffer);
        }));
    }

    [Fact]
    public void The_end_of_a_sound_allocates_nothing()
    {
        _host.Run(() =>
        {
            // Without a device, Step itself moves the sounds on and ends them.
            _host.Part<SoundSystem>().Device = null;
            for (var i = 0; i < 8; i++)
                _source.PlayOneShot(Tone(0.1f, seconds: i + 0.5f));
        });
        Assert.Equal(0, Allocated.By(() => _host.Step(1)));
    }

    [Fact]
    public void A_short_sound_is_kept_while_it_is_in_use_and_read_again_after_that() => _host.Run(() =>
    {
        var reads = 0;
        var clip = AudioClip.FromVorbis("card", () =>
        {
            reads++;
            return Assets.Read("sounds/effects/card_epic.ogg")!;
        });
        // Each pair gives the releases made before the next use and the total reads expected after
        // it. A single release keeps the data, and asking for Seconds counts as use and starts the
        // count again, so only two releases in a row cause a second read.
        foreach (var (releases, expected) in new[] { (0, 1), (1, 1), (1, 1), (2, 2) })
        {
            for (var i = 0; i < releases; i++)
                clip.ReleaseUnheard();
            Assert.True(clip.Seconds > 0);
            Assert.Equal(expected, reads);
        }
    });

    [Theory]
    [InlineData("music/new_character")] // Streamed.
    [InlineData("effects/card_epic")] // Just short enough to be held whole.
    [InlineData("effects/ambience_clocks")] // Long, but held whole.
    public void A_file_is_heard_sample_for_sample_round_after_round_and_from_any_place(string name)
    {
        var sound = _host.Part<SoundSystem>();
        var file = _host.Run(() => Assets.Read($"sounds/{name}.ogg")!);
        using var reader = new NVorbis.VorbisReader(new MemoryStream(file));
        var (length, channels) = ((int)reader.TotalSamples, reader.Channels);
        // The reference is decoded in one go, with the channels interleaved; length counts frames,
        // not floats.
        var whole = new float[length * channels];
        reader.ReadSamples(whole);
        _host.Run(() =>
        {
            (_source.Clip, _source.Loop, _source.Volume) = (AudioClip.FromVorbis(name, () => file), true, 0.5f);
            _source.Play();
        });
        var buffer = new float[2000];
        // Two and a half rounds cross the loop point twice, where a gap or a repeated sample would
        // shift all that follows.
        Hear(from: 0, frames: length * 5 / 2);

        _source.Time = 1;
        // An empty buffer lets the mixer take up the new time without using up a frame, so the
        // comparison can start exactly at one second.
        _device.Fill([]);
        Hear(from: reader.SampleRate, frames: length);
        _host.Dispose();

        void Hear(int from, int frames)
        {
            // The buffer is stereo, so its 2000 floats are 1000 frames.
            for (var at = from; at < from + frames; at += buffer.Length / 2)
            {
                // Streamed clips are decoded in the background, and filling before that is done
                // could yield a gap that is no real error. The minute only bounds a hang.
                Assert.True(SpinWait.SpinUntil(() => !sound.IsDecoding, TimeSpan.FromMinutes(1)));
                _device.Fill(buffer);
                for (var i = 0; i < buffer.Length; i++)
                    if (MathF.Abs(buffer[i] * 2 - whole[(at + i / 2) % length * channels + i % channels]) > 0.0001f)
                        Assert.Fail($"Frame {at + i / 2} is wrong.");
            }
        }
    }

    /// <summary>
    /// A mono clip of constant level, so overlapping tones simply add up and the sum tells which
    /// are playing.
    /// </summary>
    private static AudioClip Tone(float height, double seconds = 1) =>
        AudioClip.FromSamples("tone", Enumerable.Repeat(height, (int)(seconds * AudioMixer.SampleRate)).ToArray(), 1, AudioMixer.SampleRate);

    /// <summary>
    /// Rises evenly from 0 to just below 1 over its length, so a sample of 0.25 means a quarter of
    /// the way through.
    /// </summary>
    private static AudioClip Ramp(double seconds)
    {
        var count = (int)(seconds * AudioMixer.SampleRate);
        return AudioClip.FromSamples("ramp", Enumerable.Range(0, count).Select(i => (float)i / count).ToArray(), 1, AudioMixer.SampleRate);
    }
}
