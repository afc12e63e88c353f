/*
 * Builds, on request, one AudioSource from the stored settings and keeps it for others to read.
 */
namespace Marrowby.UI;

/// <summary>Gives a world generator its place to be heard from.</summary>
public class GeneratorAudioComponent : Component
{
    [Stored] public float minDistance = 1;
    [Stored] public float maxDistance = 13;
    [Stored] public Rolloff rolloffMode = Rolloff.Linear;
    [Stored] public SceneObject? audioSourceLocation;

    public AudioSource? GeneratorAudioSource { get; private set; }

    /// <summary>
    /// Further calls return at once, so changes to the stored distances, rolloff or location after
    /// the first call do not reach the source. With no location set, the source is added to this
    /// component's own object.
    /// </summary>
    public void CreateAudioSource()
    {
        if (GeneratorAudioSource is not null)
            return;
        GeneratorAudioSource = (audioSourceLocation ?? Object).Add<AudioSource>();
        GeneratorAudioSource.MinDistance = minDistance;
        GeneratorAudioSource.MaxDistance = maxDistance;
        GeneratorAudioSource.Rolloff = rolloffMode;
        GeneratorAudioSource.Output = AudioManager.Instance?.SfxMixer;
    }
}
