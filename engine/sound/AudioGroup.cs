namespace Engine;

/// <summary>One named sound: it plays one of its clips, drawn anew each time.</summary>
[Record]
public sealed class AudioGroup
{
    [Stored("audioClips")] private AudioClip[] _clips = [];
    [Stored("volume")] private float _volume = 1;
    [Stored("oneShot")] private bool _oneShot = true;
    [Stored("ducksMusic")] private bool _ducksMusic;
    [Stored("oneAtATime")] private bool _oneAtATime;

    public AudioGroup() { }

    public AudioGroup(IEnumerable<AudioClip> clips, float volume = 1, bool oneShot = true, bool ducksMusic = false, bool oneAtATime = false)
    {
        _clips = [.. clips];
        _volume = volume;
        _oneShot = oneShot;
        _ducksMusic = ducksMusic;
        _oneAtATime = oneAtATime;
    }

    public IReadOnlyList<AudioClip> Clips => _clips;

    public float Volume => _volume;

    /// <summary>On the music channel a group plays once when this is set, and loops when it is not.</summary>
    public bool OneShot => _oneShot;

    /// <summary>Whether the music steps back while the group is heard.</summary>
    public bool DucksMusic => _ducksMusic;

    /// <summary>Whether a new one-shot of the group ends the last: fanfares on top of each other are only noise.</summary>
    public bool OneAtATime => _oneAtATime;

    /// <summary>Any of the clips; none in an empty group.</summary>
    public AudioClip? GetClip() => _clips.Length switch
    {
        0 => null,
        1 => _clips[0],
        _ => _clips[EngineRandom.Range(0, _clips.Length)],
    };

    public bool GroupContainsClip(AudioClip? clip) => clip is not null && _clips.Contains(clip);
}
