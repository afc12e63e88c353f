namespace Engine;

public enum Rolloff { Linear, Logarithmic }

/// <summary>Plays one clip that can be paused and faded, and any number of overlapping one-shots, from where its object stands.</summary>
public class AudioSource : Component
{
    [Stored] private AudioClip? _clip;
    [Stored] private float _volume = 1;

    public AudioClip? Clip { get => _clip; set => _clip = value; }

    [Stored] public bool Loop;

    [Stored] public bool PlaysAtStart;

    /// <summary>0 to 1.</summary>
    public float Volume { get => _volume; set => _volume = Math.Clamp(value, 0, 1); }

    /// <summary>The mixer's channel; sound effects unless set.</summary>
    public MixerGroup? Output { get; set; }

    /// <summary>0 sounds the same everywhere, 1 comes from the object's place.</summary>
    [Stored] public float SpatialBlend;

    /// <summary>The distance, in world units, up to which it is heard in full.</summary>
    [Stored] public float MinDistance = 1;

    /// <summary>The distance from which on it is not heard any more.</summary>
    [Stored] public float MaxDistance = 13;

    [Stored] public Rolloff Rolloff = Rolloff.Linear;

    /// <summary>Whether the clip plays; one-shots do not count, and a paused source does not play.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public double Time { get; set; }

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play() => IsPlaying = _clip is not null;

    public void Pause() => IsPlaying = false;

    public void UnPause() { }

    public void Stop() => IsPlaying = false;

    /// <summary>Plays a clip over whatever sounds already.</summary>
    public void PlayOneShot(AudioClip? clip, float volumeScale = 1) { }
}

/// <summary>Where the player's ears are; without one they are at the camera of the lowest depth.</summary>
public class AudioListener : Component;
