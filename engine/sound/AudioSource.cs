using System.Numerics;

namespace Engine;

public enum Rolloff { Linear, Logarithmic }

/// <summary>Plays one clip that can be paused and faded, and any number of overlapping one-shots, from where its object stands.</summary>
public class AudioSource : Component
{
    [Stored] private AudioClip? _clip;
    [Stored] private float _volume = 1;
    [Stored] private bool _loop;
    private Voice? _voice;

    /// <summary>A new clip silences the old one.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value)
                return;
            End();
            _clip = value;
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            if (_voice is not null)
                _voice.Loops = value;
        }
    }

    /// <summary>Whether the clip plays whenever the object is enabled.</summary>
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
    public bool IsPlaying => _voice is { IsOver: false, IsPaused: false };

    /// <summary>Seconds into the clip.</summary>
    public double Time
    {
        get => _voice?.Time ?? 0;
        set
        {
            if (_voice is not null)
                _voice.Time = value;
        }
    }

    private static SoundSystem Sound => GameHost.Current.Part<SoundSystem>();

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play()
    {
        End();
        Keep(Start(_clip, 1, _loop));
    }

    public void Pause()
    {
        if (_voice is not null)
            _voice.IsPaused = true;
    }

    public void UnPause()
    {
        if (_voice is not null)
            _voice.IsPaused = false;
    }

    /// <summary>Ends the clip and all one-shots.</summary>
    public void Stop()
    {
        End();
        Sound.Silence(this);
    }

    /// <summary>Plays a clip over whatever sounds already.</summary>
    public void PlayOneShot(AudioClip? clip, float volumeScale = 1) => Start(clip, volumeScale, loops: false);

    /// <summary>Plays any clip of a group over whatever sounds already.</summary>
    public void PlayOneShot(AudioGroup group)
    {
        if (Start(group.GetClip(), group.Volume, loops: false) is not { } voice)
            return;
        if (group.OneAtATime)
            Sound.Silence(group);
        voice.Group = group;
        Sound.Started(group, this);
    }

    /// <summary>Plays any clip of a group, growing from silence to the group's volume.</summary>
    public void FadeIn(AudioGroup group, bool loop, float seconds)
    {
        Loop = loop;
        Clip = group.GetClip();
        End();
        // It begins silent: the device may ask for samples before the fade has made its first step.
        Keep(Start(_clip, 0, _loop));
        if (_voice is null)
            return;
        FadeTo(group.Volume, seconds);
        Sound.Started(group, this);
    }

    /// <summary>Fades the clip to a share of the source's volume. Each clip has fades of its own: what is started meanwhile is not faded with it.</summary>
    public Tween? FadeTo(float level, float seconds)
    {
        if (_voice is not { } voice)
            return null;
        Tweens.Kill(voice);
        if (seconds > 0)
            return Tweens.To(() => voice.Scale, scale => voice.Scale = scale, level, seconds).On(voice).Eased(Ease.Linear);
        voice.Scale = level;
        return null;
    }

    /// <summary>Falls silent, then stops.</summary>
    public void FadeOut(float seconds)
    {
        if (seconds <= 0)
            End();
        else if (_voice is { } voice)
            FadeTo(0, seconds)?.OnComplete(() => End(voice));
    }

    protected internal override void Enabled()
    {
        if (PlaysAtStart)
            Play();
    }

    protected internal override void Disabled() => Stop();

    /// <summary>Tells a voice how loud it is on either side, from where the listener stands.</summary>
    internal void Place(Voice voice, Vector2 listener)
    {
        var volume = _volume * voice.Scale;
        if (SpatialBlend <= 0)
        {
            voice.SetVolume(volume, volume);
            return;
        }
        var way = Object.Position - listener;
        var distance = way.Length();
        var near = Nearness(distance);
        // What stands aside is softer on the far side, but never gone from it.
        var side = way.X / MathF.Max(distance, MathF.Max(MinDistance, 0.01f)) * 0.5f;
        voice.SetVolume(volume * Blend(near * MathF.Min(1, 1 - side)), volume * Blend(near * MathF.Min(1, 1 + side)));
    }

    private float Blend(float spatial) => 1 + (spatial - 1) * MathF.Min(SpatialBlend, 1);

    private float Nearness(float distance)
    {
        if (distance <= MinDistance)
            return 1;
        if (distance >= MaxDistance)
            return 0;
        if (Rolloff == Rolloff.Linear || MinDistance <= 0)
            return (MaxDistance - distance) / (MaxDistance - MinDistance);
        var last = MinDistance / MaxDistance;
        return (MinDistance / distance - last) / (1 - last);
    }

    private Voice? Start(AudioClip? clip, float scale, bool loops) =>
        clip is null || !IsActiveAndEnabled ? null : Sound.Start(this, clip, scale, loops);

    private void Keep(Voice? voice)
    {
        _voice = voice;
        voice?.IsKept = true;
    }

    private void End()
    {
        if (_voice is not null)
            End(_voice);
    }

    private void End(Voice voice)
    {
        Tweens.Kill(voice);
        voice.Stop();
        if (_voice == voice)
            _voice = null;
    }
}

/// <summary>Where the player's ears are; without one they are at the first camera.</summary>
public class AudioListener : Component
{
    protected internal override void Enabled() => GameHost.Current.Part<SoundSystem>().Listeners.Add(this);

    protected internal override void Disabled() => GameHost.Current.Part<SoundSystem>().Listeners.Remove(this);
}
