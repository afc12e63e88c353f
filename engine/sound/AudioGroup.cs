namespace Engine;

/// <summary>One named sound: it plays one of its clips, drawn anew each time.</summary>
[Record]
public sealed class AudioGroup
{
    [Stored("audioClips")] private AudioClip[] _clips = [];
    [Stored("volume")] private float _volume = 1;
    [Stored("oneShot")] private bool _oneShot = true;
    [Stored("ducksMusic")] private bool _ducksMusic;

    public AudioGroup() { }

    public AudioGroup(IEnumerable<AudioClip> clips, float volume = 1, bool oneShot = true, bool ducksMusic = false)
    {
        _clips = [.. clips];
        _volume = volume;
        _oneShot = oneShot;
        _ducksMusic = ducksMusic;
    }

    public IReadOnlyList<AudioClip> Clips => _clips;

    public float Volume => _volume;

    /// <summary>On the music channel a group plays once when this is set, and loops when it is not.</summary>
    public bool OneShot => _oneShot;

    /// <summary>Whether the music steps back while the group is heard.</summary>
    public bool DucksMusic => _ducksMusic;

    /// <summary>Any of the clips; none in an empty group.</summary>
    public AudioClip? GetClip() => _clips.Length switch
    {
        0 => null,
        1 => _clips[0],
        _ => _clips[EngineRandom.Range(0, _clips.Length)],
    };

    public bool GroupContainsClip(AudioClip? clip) => clip is not null && _clips.Contains(clip);
}
