/*
 * Builds the music button and links it with the volume slider. Build only stores the two controls;
 * Started subscribes to them and starts the first tune, so both must be set before it runs.
 */
using System.Numerics;

namespace Engine.Sample;

/// <summary>Plays music as loud as a slider says; its button changes the tune.</summary>
internal sealed class Band : MusicPlayer
{
    private static readonly string[] Tunes = ["music/tower", "music/battle"];

    [Stored] public Slider? Volume;
    [Stored] public Button? Change;

    private int _next;

    public static void Build(SceneObject hud, Slider volume)
    {
        var face = hud.Picture("Music", "ui/button-square");
        face.Box.At(Vector2.One, new Vector2(-20, -16), new Vector2(104, 96));
        face.Object.Picture("icon", "ui/icon-music-on").Box.At(Kit.Middle, new Vector2(0, 6), new Vector2(60, 60));
        var band = face.Object.Add<Band>();
        (band.Volume, band.Change) = (volume, face.Object.Add<Button>());
    }

    protected internal override void Started()
    {
        Volume!.ValueChanged += SetVolume;
        // Applies the slider's starting value without waiting for a change.
        SetVolume(Volume.Value);
        Change!.Clicked += PlayNext;
        PlayNext();
    }

    /// <summary>
    /// Turns a linear level into decibels: 1 gives 0, 0.5 about -6, and 0 negative infinity, which
    /// is silence.
    /// </summary>
    private static void SetVolume(float level) => GameHost.Current.Part<SoundSystem>().Mixer.Music.Decibels = 20 * MathF.Log10(level);

    private void PlayNext()
    {
        // The index moves on even when no clip is found; the remainder makes it alternate 0, 1, 0.
        if (Assets.System.Find($"sound:{Tunes[_next++ % Tunes.Length]}") is AudioClip tune)
            Play(new AudioGroup([tune], oneShot: false), fadeSeconds: 2);
    }
}
