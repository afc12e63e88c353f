namespace Engine;

/// <summary>
/// The one music track of a game: a new track fades in over the old one's end. A default track comes back after temporary ones.
/// Its fades follow scaled time.
/// </summary>
public class MusicPlayer : Component
{
    /// <summary>The source that the music plays on.</summary>
    public AudioSource Source { get; private set; } = null!;

    /// <summary>Whether one track gives way to another just now.</summary>
    public bool IsTransitioning { get; private set; }

    public bool IsPlaying => IsTransitioning || Source is { IsPlaying: true };

    /// <summary>The track that <see cref="Resume"/> brings back.</summary>
    public AudioGroup? Default { get; private set; }

    public void Play(AudioGroup group, float fadeSeconds = 1) { }

    public void PlayDefault(AudioGroup group, float fadeSeconds = 1) => Default = group;

    /// <summary>Brings the default track back after a temporary one.</summary>
    public void Resume(float fadeSeconds = 1) { }

    public void Stop(float fadeSeconds = 1) { }

    /// <summary>Holds the music, after a cross-fade that is under way.</summary>
    public void Pause() { }

    public void UnPause() { }
}
