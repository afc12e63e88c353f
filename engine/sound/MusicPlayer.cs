using System.Collections;

namespace Engine;

/// <summary>
/// The one music track of a game: the old track fades out before the new one fades in. Fades and waits follow scaled time.
/// </summary>
public class MusicPlayer : Component
{
    private AudioSource? _source;
    private Routine? _transition;
    private Routine? _pause;

    /// <summary>The source that the music plays on.</summary>
    public AudioSource Source => _source ??= AddSource();

    /// <summary>Whether one track gives way to another just now.</summary>
    public bool IsTransitioning => _transition is { IsDone: false };

    public bool IsPlaying => IsTransitioning || Source.IsPlaying;

    /// <summary>Fades a track in, or over from the one that plays: half the time for each. The track that is giving way does not come back in between.</summary>
    public void Play(AudioGroup group, float fadeSeconds = 1)
    {
        if (group.Clips.Count == 0)
            return;
        if (IsTransitioning)
        {
            if (group.GroupContainsClip(Source.Clip))
                return;
            _transition?.Stop();
        }
        else if (!Source.IsPlaying)
        {
            Source.FadeIn(group, !group.OneShot, fadeSeconds);
            return;
        }
        _transition = StartRoutine(Change(group, fadeSeconds / 2));
    }

    /// <summary>Like <see cref="Play"/>, but a track that is still heard goes on from where it is, even if it was giving way or fading out.</summary>
    public void Continue(AudioGroup group, float fadeSeconds = 1)
    {
        if (!Source.IsPlaying || !group.GroupContainsClip(Source.Clip))
        {
            Play(group, fadeSeconds);
            return;
        }
        _transition?.Stop();
        Source.FadeTo(group.Volume, fadeSeconds / 2);
    }

    public void Stop(float fadeSeconds = 1)
    {
        _transition?.Stop();
        Source.FadeOut(fadeSeconds);
    }

    /// <summary>Holds the music, after a change of tracks that is under way.</summary>
    public void Pause()
    {
        _pause?.Stop();
        _pause = StartRoutine(PauseAfterTransition());
    }

    public void UnPause()
    {
        _pause?.Stop();
        Source.UnPause();
    }

    private IEnumerator Change(AudioGroup group, float half)
    {
        Source.FadeTo(0, half);
        yield return Wait.Seconds(half);
        Source.FadeIn(group, !group.OneShot, half);
        yield return Wait.Seconds(half);
    }

    private IEnumerator PauseAfterTransition()
    {
        while (IsTransitioning)
            yield return null;
        Source.Pause();
    }

    private AudioSource AddSource()
    {
        var source = Object.Add<AudioSource>();
        source.Output = GameHost.Current.Part<SoundSystem>().Mixer.Music;
        return source;
    }
}
