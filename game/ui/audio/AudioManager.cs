namespace Marrowby.UI;

/// <summary>The game's one owner of sound: effects by group id, one music track, and the player's two switches.</summary>
public class AudioManager : PersistentSingleton<AudioManager>
{
    public const string BGMMainId = "BGM_Main";
    public const string BGMLoadingId = "BGM_Loading";
    public const float DefaultAudioTransitionTime = 1;
    public const string MusicEnabledKey = "Audio_MusicEnabled";
    public const string SoundEffectsEnabledKey = "Audio_SoundEffectsEnabled";

    [Stored] public float bgmLevel = 1;
    [Stored] public float sfxLevel = 1;

    public static bool MusicEnabled { get => true; set { } }
    public static bool SoundEffectsEnabled { get => true; set { } }

    public static void PlayOneShot(string? groupId) { }

    /// <summary>Plays an effect at a place in the world; silent while a panel is open.</summary>
    public static void PlayOneShotSpacial(string? groupId, AudioSource audioSource, float spacialBlend = 1) { }

    public static void PlayBGM(string? groupId, float fadeInTime = DefaultAudioTransitionTime) { }

    public static void StopBGM(float fadeOutTime = DefaultAudioTransitionTime, bool stopDefaultBGM = false) { }

    public static void PauseBGM() { }

    public static void ResumeBGM() { }

    public static bool IsBGMPlaying() => false;

    public static void SetSFXVolume(float volume) { }

    public static void SetBGMVolume(float volume) { }

    /// <summary>Applies the effects' level, or silence when the player switched them off.</summary>
    public static void InitSFXVolume() { }

    public static void InitBGMVolume() { }

    public static float DecimalToDB(float decimalValue) => 0;

    /// <summary>The music track.</summary>
    public static class BGM
    {
        public static void Play(string? groupId, float fadeInTime = DefaultAudioTransitionTime) => PlayBGM(groupId, fadeInTime);

        public static void Stop(float fadeOutTime = DefaultAudioTransitionTime, bool stopDefaultBGM = false) => StopBGM(fadeOutTime, stopDefaultBGM);

        /// <summary>The track that comes back after a screen's own music.</summary>
        public static class Default
        {
            public static bool DefaultBGMEnabled => false;

            public static void Play(float fadeInTime = DefaultAudioTransitionTime, string? overrideDefaultMusic = null) { }

            public static void Resume(float fadeInTime = DefaultAudioTransitionTime) { }

            public static void Stop() { }
        }
    }
}

/// <summary>Gives a world generator its place to be heard from.</summary>
public class GeneratorAudioComponent : Component
{
    [Stored] public float minDistance = 1;
    [Stored] public float maxDistance = 13;
    [Stored] public SceneObject? audioSourceLocation;

    public AudioSource? GeneratorAudioSource { get; private set; }

    public void CreateAudioSource() { }
}

/// <summary>The sounds of flying reward icons.</summary>
public class DooberAudio : Component
{
    [Stored] public string game = "";
    [Stored] public string hard = "";
    [Stored] public string soft = "";
    [Stored] public string generator = "";
    [Stored] public string character = "";
    [Stored] public string battle = "";
    [Stored] public string weapon = "";
    [Stored] public float delay;

    public void PlayDooberAudio(DooberType dooberType) { }

    public void PlayAudio(string audioGroup) { }
}
