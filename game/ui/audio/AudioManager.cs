using System.Collections;

namespace Marrowby.UI;

/// <summary>
/// The game's one owner of sound: effects by group id, one music track, and the player's two switches.
/// Until the manager stands in a scene the game is silent.
/// </summary>
public class AudioManager : PersistentSingleton<AudioManager>
{
    public const string BGMMainId = "BGM_Main";
    public const string BGMEventId = "BGM_Event";
    public const string BGMLoadingId = "BGM_Loading";
    public const float DefaultAudioTransitionTime = 1;
    public const string MusicEnabledKey = "Audio_MusicEnabled";
    public const string SoundEffectsEnabledKey = "Audio_SoundEffectsEnabled";

    private const string SFXVolume = "SFXVolume";
    private const string BGMVolume = "BGMVolume";

    private static readonly HostLocal<Switches> Current = new(() => new Switches());

    [Stored] public AudioGroupListSO? bgmGroupList;

    /// <summary>The first list that has an id wins.</summary>
    [Stored] public AudioGroupListSO[] sfxGroupLists = [];

    /// <summary>The levels, 0 to 1, of what is switched on.</summary>
    [Stored] public float bgmLevel = 1;
    [Stored] public float sfxLevel = 1;

    private readonly List<AudioSource> sfxChannels = [];
    private readonly Dictionary<AudioGroup, long> _lastFrameHeard = [];
    private MusicPlayer? bgmPlayer;
    private Routine? _afterSting;
    private bool _isMusicHeld;

    public static bool MusicEnabled { get => Current.Value.Music; set => Store(MusicEnabledKey, Current.Value.Music = value); }

    public static bool SoundEffectsEnabled { get => Current.Value.Effects; set => Store(SoundEffectsEnabledKey, Current.Value.Effects = value); }

    private static AudioMixer Mixer => GameHost.Current.Part<SoundSystem>().Mixer;

    public MixerGroup SfxMixer => Mixer.Effects;

    public static void PlayOneShot(string? groupId) => Instance?.PlayOneShot_Internal(groupId);

    /// <summary>Plays an effect at a place in the world; silent while a panel is open.</summary>
    public static void PlayOneShotSpacial(string? groupId, AudioSource audioSource, float spacialBlend = 1) =>
        Instance?.PlayOneShotSpacial_Internal(groupId, audioSource, spacialBlend);

    public static void PlayBGM(string? groupId, float fadeInTime = DefaultAudioTransitionTime) => Instance?.PlayBGM_Internal(groupId, fadeInTime);

    public static void StopBGM(float fadeOutTime = DefaultAudioTransitionTime, bool stopDefaultBGM = false)
    {
        Instance?.StopBGM_Internal(fadeOutTime);
        if (stopDefaultBGM)
            BGM.Default.Stop();
    }

    /// <summary>Holds the music once a change of tracks is over.</summary>
    public static void PauseBGM() => Instance?.PauseBGM_Internal();

    public static void ResumeBGM() => Instance?.ResumeBGM_Internal();

    public static bool IsBGMPlaying() => Instance?.bgmPlayer?.IsPlaying == true;

    public static void SetSFXVolume(float volume) => Mixer.SetFloat(SFXVolume, DecimalToDB(volume));

    public static void SetBGMVolume(float volume) => Mixer.SetFloat(BGMVolume, DecimalToDB(volume));

    /// <summary>Applies the effects' level, or silence when the player switched them off.</summary>
    public static void InitSFXVolume() => SetSFXVolume(SoundEffectsEnabled ? Instance?.sfxLevel ?? 1 : 0);

    public static void InitBGMVolume() => SetBGMVolume(MusicEnabled ? Instance?.bgmLevel ?? 1 : 0);

    /// <summary>From a level of 0 to 1 to decibels. The natural logarithm is meant: levels fall off steeply.</summary>
    public static float DecimalToDB(float decimalValue) => 20 * MathF.Log(Math.Clamp(decimalValue, 0.001f, 1));

    /// <summary>Whether sounds from the world are heard: a panel covers them.</summary>
    public bool CanPlaySpatial() => !PanelManager.HasActivePanels && !ScreenTurns.Current.IsHeldBy(ScreenHolder.Battle);

    /// <summary>Plays an effect over and over, on the first channel that is free.</summary>
    public void PlaySFXLoop(string? groupId, float fadeInTime = DefaultAudioTransitionTime)
    {
        if (TryGetSFXGroup(groupId) is { } group)
            PlayOnChannel(sfxChannels.Find(static channel => !channel.IsPlaying) ?? CreateNewChannel(), group, looping: true, fadeInTime);
    }

    public void StopSFXGroupLoop(string? groupId, float fadeOutTime = DefaultAudioTransitionTime)
    {
        if (TryGetSFXGroup(groupId) is not { } group)
            return;
        if (sfxChannels.Find(channel => channel.IsPlaying && group.GroupContainsClip(channel.Clip)) is { } playing)
            StopOnChannel(playing, fadeOutTime);
        else
            Log.Error($"Attempted to stop audio loop {groupId}, but no channels are playing it!");
    }

    public void StopAllLoops(float fadeOutTime = DefaultAudioTransitionTime)
    {
        foreach (var channel in sfxChannels)
            StopOnChannel(channel, fadeOutTime);
    }

    public void PlayOnChannel(AudioSource channel, AudioGroup group, bool looping, float fadeInTime = DefaultAudioTransitionTime) =>
        channel.FadeIn(group, looping, fadeInTime);

    public void StopOnChannel(AudioSource channel, float fadeOutTime = DefaultAudioTransitionTime) => channel.FadeOut(fadeOutTime);

    public AudioGroup? TryGetSFXGroup(string? groupId) => TryGetGroup(groupId, sfxGroupLists, "SFX");

    public AudioGroup? TryGetBGMGroup(string? groupId) => TryGetGroup(groupId, bgmGroupList is null ? [] : [bgmGroupList], "BGM");

    public AudioGroupListSO[] GetAllAudioGroupLists() => bgmGroupList is null ? sfxGroupLists : [bgmGroupList, .. sfxGroupLists];

    public AudioSource CreateNewChannel()
    {
        var channel = Object.Add<AudioSource>();
        channel.Output = SfxMixer;
        sfxChannels.Add(channel);
        return channel;
    }

    protected override void Initialise()
    {
        MusicEnabled = Preferences.GetInt(MusicEnabledKey, 1) > 0;
        SoundEffectsEnabled = Preferences.GetInt(SoundEffectsEnabledKey, 1) > 0;
        bgmPlayer = Object.Add<MusicPlayer>();
        CreateNewChannel();
    }

    private static void Store(string key, bool enabled)
    {
        Preferences.SetInt(key, enabled ? 1 : 0);
        Preferences.Save();
    }

    private static AudioGroup? TryGetGroup(string? groupId, AudioGroupListSO[] lists, string kind)
    {
        if (string.IsNullOrWhiteSpace(groupId))
            return null;
        foreach (var list in lists)
            if (list.audioGroups.TryGetValue(groupId, out var group))
                return group;
        Log.Error($"Attempted to play {kind} audio group {groupId}, but it doesn't exist!");
        return null;
    }

    private void PlayOneShot_Internal(string? groupId)
    {
        if (TryGetSFXGroup(groupId) is { } group && IsFirstInFrame(group))
            sfxChannels[0].PlayOneShot(group);
    }

    private void PlayOneShotSpacial_Internal(string? groupId, AudioSource audioSource, float spacialBlend)
    {
        if (!CanPlaySpatial() || TryGetSFXGroup(groupId) is not { } group || !IsFirstInFrame(group))
            return;
        audioSource.SpatialBlend = spacialBlend;
        audioSource.PlayOneShot(group);
    }

    /// <summary>A sound that starts several times at once is not heard as several, only as too loud.</summary>
    private bool IsFirstInFrame(AudioGroup group)
    {
        var isFirst = _lastFrameHeard.GetValueOrDefault(group, -1) != GameTime.Frame;
        _lastFrameHeard[group] = GameTime.Frame;
        return isFirst;
    }

    private void PlayBGM_Internal(string? groupId, float fadeInTime)
    {
        if (TryGetBGMGroup(groupId) is not { } group)
            return;
        bgmPlayer!.Play(group, fadeInTime);
        StopRoutine(_afterSting);
        if (group.OneShot)
            _afterSting = StartRoutine(ResumeAfterSting());
    }

    private void ContinueBGM(string? groupId, float fadeInTime)
    {
        if (TryGetBGMGroup(groupId) is not { } group)
            return;
        StopRoutine(_afterSting);
        bgmPlayer!.Continue(group, fadeInTime);
    }

    private void StopBGM_Internal(float fadeOutTime)
    {
        StopRoutine(_afterSting);
        bgmPlayer!.Stop(fadeOutTime);
    }

    private void PauseBGM_Internal()
    {
        _isMusicHeld = true;
        bgmPlayer!.Pause();
    }

    private void ResumeBGM_Internal()
    {
        _isMusicHeld = false;
        bgmPlayer!.UnPause();
    }

    /// <summary>A screen may stay open long after its fanfare has ended.</summary>
    private IEnumerator ResumeAfterSting()
    {
        do
            yield return Wait.Frame;
        while (bgmPlayer!.IsPlaying || _isMusicHeld);
        _afterSting = null;
        BGM.Default.Resume(2 * DefaultAudioTransitionTime);
    }

    /// <summary>The music track.</summary>
    public static class BGM
    {
        public static void Play(string? groupId, float fadeInTime = DefaultAudioTransitionTime) => PlayBGM(groupId, fadeInTime);

        /// <summary>Plays a track, but does not begin it anew if it is still heard.</summary>
        public static void Continue(string? groupId, float fadeInTime = DefaultAudioTransitionTime) => Instance?.ContinueBGM(groupId, fadeInTime);

        public static void Stop(float fadeOutTime = DefaultAudioTransitionTime, bool stopDefaultBGM = false) => StopBGM(fadeOutTime, stopDefaultBGM);

        /// <summary>Turns the music down to a share of its volume, or up again; the track runs on meanwhile.</summary>
        public static Tween? TurnTo(float share, float seconds)
        {
            if (Instance?.bgmPlayer?.Source is not { } source)
                return null;
            Tweens.Kill(source);
            return source.VolumeTo(share, seconds).Eased(Ease.Linear).Unscaled();
        }

        /// <summary>The track that comes back after a screen's own music.</summary>
        public static class Default
        {
            public static bool DefaultBGMEnabled => Current.Value.DefaultMusic;

            /// <summary>Plays the default track from now on; without a new one, the last or the main one.</summary>
            public static void Play(float fadeInTime = DefaultAudioTransitionTime, string? overrideDefaultMusic = null)
            {
                var switches = Current.Value;
                switches.DefaultMusic = true;
                if (!string.IsNullOrEmpty(overrideDefaultMusic))
                    switches.DefaultMusicId = overrideDefaultMusic;
                // A load can be over before this track has given way to the loading music, which would then play for ever.
                Continue(switches.DefaultMusicId, fadeInTime);
            }

            /// <summary>Brings the default track back, if there is to be one.</summary>
            public static void Resume(float fadeInTime = DefaultAudioTransitionTime)
            {
                if (DefaultBGMEnabled)
                    Play(fadeInTime);
            }

            public static void Stop()
            {
                if (!DefaultBGMEnabled)
                    return;
                Current.Value.DefaultMusic = false;
                StopBGM();
            }
        }
    }

    /// <summary>What outlives the manager and its scenes.</summary>
    private sealed class Switches
    {
        public bool Music = true;
        public bool Effects = true;
        public bool DefaultMusic;
        public string DefaultMusicId = BGMMainId;
    }
}
