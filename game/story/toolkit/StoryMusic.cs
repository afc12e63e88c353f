namespace StorySequence;

/// <summary>The music of a story: two sources that take turns, so that one piece can fade into the next.</summary>
public class StoryMusic : Component
{
    private readonly List<AudioSource> _audioSources = [];
    private int currentAudioSourceIndex;

    /// <summary>Begins the piece anew, also when it is the one that plays.</summary>
    public void CrossFadeTo(AudioGroup piece, float seconds)
    {
        if (_audioSources[currentAudioSourceIndex].IsPlaying)
        {
            _audioSources[currentAudioSourceIndex].FadeOut(seconds);
            currentAudioSourceIndex = 1 - currentAudioSourceIndex;
        }
        _audioSources[currentAudioSourceIndex].FadeIn(piece, loop: true, seconds);
    }

    public void Stop(float fadeSeconds)
    {
        foreach (var source in _audioSources)
            source.FadeOut(fadeSeconds);
    }

    protected override void Created()
    {
        _audioSources.AddRange(Object.Add<AudioSource>(), Object.Add<AudioSource>());
        foreach (var source in _audioSources)
            source.Output = GameHost.Current.Part<SoundSystem>().Mixer.Music;
    }
}
