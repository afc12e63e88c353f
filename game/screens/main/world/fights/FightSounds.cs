/*
 * Caps how many fight sounds start within a second, and holds the audio group names that each kind
 * of fighter draws from. Play remembers recent start times in a queue and drops a sound, rather
 * than delaying it, when the last second is already full.
 */
using Harrowdell.Utils;

namespace Vessick.Presentation;

/// <summary>Keeps the fights of all rooms together in the background: only a few of their sounds start in a second.</summary>
public static class FightSounds
{
    public const int MostInASecond = 4;

    private static readonly HostLocal<Queue<double>> Starts = new(() => new Queue<double>(MostInASecond));

    public static void Play(string groupId, AudioSource? source)
    {
        var starts = Starts.Value;
        // Starts are queued in time order, so looking at the front is enough. With starts at 0.0,
        // 0.2, 0.5 and 0.9, a sound at 1.0 is dropped, but at 1.1 the first start has left and
        // there is a place again.
        while (starts.TryPeek(out var start) && GameTime.RealSeconds - start > 1)
            starts.Dequeue();
        // A missing source returns before the enqueue, so it uses up no place.
        if (source is null || starts.Count == MostInASecond)
            return;
        starts.Enqueue(GameTime.RealSeconds);
        AudioManager.PlayOneShotSpacial(groupId, source);
    }
}

/// <summary>The sounds of one kind of fighter in the rooms.</summary>
public abstract class CombatCharacterAudioData : DataAsset
{
    [Stored, AudioGroup] public string[] characterHitEffectAudio = [];

    public string CharacterHitEffectAudio => characterHitEffectAudio.RandomItem();
}

[Record]
public class GarvanAudioData : CombatCharacterAudioData
{
    [Stored, AudioGroup] public string[] garvanEffectAudio = [];

    public string GarvanEffectAudio => garvanEffectAudio.RandomItem();
}

[Record]
public class GruntAudioData : CombatCharacterAudioData;

[Record]
public class BossAudioData : CombatCharacterAudioData
{
    [Stored, AudioGroup] public string bossRangedEffectAudio = "";
    [Stored, AudioGroup] public string bossMeleeEffectAudio = "";

    public string BossRangedEffectAudio => bossRangedEffectAudio;
    public string BossMeleeEffectAudio => bossMeleeEffectAudio;
}
