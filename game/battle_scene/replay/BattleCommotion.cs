using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The word for a sound, as the comic letters it.</summary>
/// <param name="IsFrequent">It belongs to something that is done every turn, and is not lettered every time.</param>
public sealed record SoundWord(string Term, Color Colour, bool IsFrequent = false, bool IsWhispered = false) : IShared;

/// <summary>What a blow does to the whole picture: one sound word at a time in the middle of the floor, and a camera that shakes.</summary>
public class BattleCommotion : Component
{
    private const int TurnsPerFrequentWord = 4;
    private const float WordTilt = 7;

    [Stored] public Camera battleCamera = null!;
    [Stored] public FloatingNumber shoutTemplate = null!;
    [Stored] public FloatingNumber whisperTemplate = null!;

    /// <summary>Above the target's feet, in world units: clear of the head of who strikes.</summary>
    [Stored] public float wordHeight;

    [Stored] public float shakeMagnitude;
    [Stored] public float shakeSeconds;

    private FloatingNumber? _word;
    private int _frequentTurns;
    private int _words;

    public void Say(SoundWord word, Vector2 target, float speed)
    {
        if (word.IsFrequent && _frequentTurns++ % TurnsPerFrequentWord != 0)
            return;
        _word?.End();
        _word = (word.IsWhispered ? whisperTemplate : shoutTemplate).Spawn(Object, new Vector2(0, target.Y + wordHeight), QvTranslation.Get(word.Term), speed);
        _word.Label.Style = _word.Label.Style.In(word.Colour);
        _word.Label.Object.LocalRotation = _words++ % 2 == 0 ? WordTilt : -WordTilt;
    }

    public void Shake(float speed) => StartRoutine(CameraShake.Run(battleCamera, shakeMagnitude, shakeSeconds / speed));
}
