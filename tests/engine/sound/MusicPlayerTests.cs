/*
 * Checks how MusicPlayer moves between tracks: fading, waiting, pausing and stopping. The tracks
 * are constant tones of different height, so the level heard tells both which track is playing and
 * how far its fade has come. The constructor connects a HandDevice to the host's sound system,
 * Play starts a track inside the host, and HeardAfter advances game and device together and
 * returns the level.
 */
namespace Tests.EngineLayer;

public class MusicPlayerTests
{
    private static readonly AudioGroup Waltz = Group(0.2f), March = Group(0.4f), Sting = Group(0.6f, oneShot: true);

    private readonly GameHost _host = new();
    private readonly HandDevice _device = new();
    private readonly MusicPlayer _music;

    /// <summary>
    /// The device is set before the player is added, and both happen inside Run.
    /// </summary>
    public MusicPlayerTests() => _music = _host.Run(() =>
    {
        _host.Part<SoundSystem>().Device = _device;
        return _host.Scenes.Active.Add("band").Add<MusicPlayer>();
    });

    [Fact]
    public void The_first_track_fades_in_and_the_next_one_waits_for_its_end()
    {
        Play(Waltz, 1);
        Assert.Equal(0.1f, HeardAfter(0.5));
        Assert.Equal(0.2f, HeardAfter(0.5));
        // The two seconds are split: Waltz falls from 0.2 to 0 in the first, and only then does
        // March rise to 0.4 in the second. After 0.9 seconds 0.02 is left.
        Play(March, 2);
        Assert.Equal(0.1f, HeardAfter(0.5));
        Assert.True(_music.IsTransitioning);
        Assert.Equal(0.02f, HeardAfter(0.4));
        // The frame that ends the fade-out already counts for the fade-in: 0.1 of 0.4 is 0.04.
        Assert.Equal(0.04f, HeardAfter(0.1));
        Assert.Equal(0.24f, HeardAfter(0.5));
        HeardAfter(0.5);
        Assert.Equal(0.4f, HeardAfter(0.1));
        Assert.False(_music.IsTransitioning);
        // The clip lasts 10 seconds, so a steady level after 60 shows that it loops.
        Assert.Equal(0.4f, HeardAfter(60));
    }

    [Fact]
    public void The_track_that_gives_way_does_not_return_but_a_third_one_takes_over()
    {
        Play(Waltz, 0);
        Play(March, 1);
        HeardAfter(0.25);
        Play(Waltz, 1);
        HeardAfter(0.3);
        // Asking for Waltz again while it fades out does not cancel the change to March.
        Assert.True(March.GroupContainsClip(_music.Source.Clip));
        Play(Sting, 1);
        HeardAfter(0.6);
        HeardAfter(0.6);
        Assert.True(Sting.GroupContainsClip(_music.Source.Clip));
        // Sting is a one-shot of 10 seconds, so 11 take it past its end; the empty frame after
        // that lets the player notice.
        HeardAfter(11);
        HeardAfter(0);
        Assert.False(_music.IsPlaying);
    }

    [Fact]
    public void Stopping_fades_the_old_track_alone()
    {
        Play(Waltz, 0);
        _host.Run(() => _music.Stop());
        HeardAfter(0.5);
        Play(March, 0.5f);
        HeardAfter(0.3);
        HeardAfter(0.3);
        Assert.Equal(0.4f, HeardAfter(1));
        // A fade of zero stops at once, without a frame in between.
        _host.Run(() => _music.Stop(0));
        Assert.False(_music.IsPlaying);
    }

    [Fact]
    public void A_pause_waits_for_the_change_of_tracks_unless_it_is_taken_back()
    {
        Play(Waltz, 0);
        Play(March, 1);
        // The pause takes effect only after March has replaced Waltz, so music still plays half a
        // second later.
        _host.Run(_music.Pause);
        HeardAfter(0.5);
        Assert.True(_music.IsPlaying);
        HeardAfter(0.6);
        HeardAfter(0.1);
        Assert.Equal(0, HeardAfter(0.1));
        Assert.False(_music.IsPlaying);
        _host.Run(_music.UnPause);
        HeardAfter(0.1);
        Assert.Equal(0.4f, HeardAfter(0.1));

        Play(Waltz, 1);
        _host.Run(_music.Pause);
        _host.Run(_music.UnPause);
        HeardAfter(0.6);
        HeardAfter(0.6);
        Assert.Equal(0.2f, HeardAfter(0.1));
    }

    [Fact]
    public void An_empty_group_changes_nothing_and_a_change_stands_still_with_the_game()
    {
        Play(Waltz, 0);
        Play(new AudioGroup(), 0);
        Assert.Equal(0.2f, HeardAfter(0.1));
        _host.Run(() => TimeScale.Pause(this));
        Play(March, 0.1f);
        HeardAfter(5);
        // The five-second frame is far longer than the fade of 0.1, but paused game time does not
        // move it.
        Assert.True(_music.IsTransitioning);
        Assert.Equal(0.2f, HeardAfter(0.1));
    }

    private void Play(AudioGroup group, float fade) => _host.Run(() => _music.Play(group, fade));

    /// <summary>What is heard after one frame of that length.</summary>
    private float HeardAfter(double seconds)
    {
        // The frame comes first so that its volumes reach the mixer. The device then plays for the
        // same time, at least 0.01 seconds, and one more millisecond gives the sample that is
        // returned.
        _host.Step(seconds);
        _device.Play(Math.Max(seconds, 0.01));
        return _device.Play(0.001).Left;
    }

    private static AudioGroup Group(float height, bool oneShot = false) =>
        new([AudioClip.FromSamples("tune", Enumerable.Repeat(height, 10 * AudioMixer.SampleRate).ToArray(), 1, AudioMixer.SampleRate)], 1, oneShot);
}
