/*
 * Gives each worker a template whose only input is an id; all share one body, one set of sounds
 * and the same effects. The id names both the root object and the skeleton that AddFighter looks
 * up as "figure:" plus the id. Hand then adds the sorting and hangs the attack and block pictures
 * on the root.
 */
namespace Vessick.Presentation;

/// <summary>Those who work in the rooms, and fight for them.</summary>
internal static class HandTemplates
{
    /// <summary>
    /// AddFighter also derives the beam from this: its scale is 0.25 + 0.36 / 2 = 0.43, and its
    /// offscreen offset (int)(330 / 0.36) = 916.
    /// </summary>
    private const float Scale = 0.36f;

    [Template("hands/mara_quill")]
    private static SceneObject MaraQuill() => Hand("mara_quill");

    [Template("hands/wicklet")]
    private static SceneObject Wicklet() => Hand("wicklet");

    [Template("hands/tobb_hask")]
    private static SceneObject TobbHask() => Hand("tobb_hask");

    [Template("hands/dumpling")]
    private static SceneObject Dumpling() => Hand("dumpling");

    [Template("hands/isolde_vane")]
    private static SceneObject IsoldeVane() => Hand("isolde_vane");

    [Template("hands/pim")]
    private static SceneObject Pim() => Hand("pim");

    [Template("hands/korr_bellamy")]
    private static SceneObject KorrBellamy() => Hand("korr_bellamy");

    [Template("hands/ding")]
    private static SceneObject Ding() => Hand("ding");

    [Template("hands/murmur")]
    private static SceneObject Murmur() => Hand("murmur");

    [Template("hands/juno_ash")]
    private static SceneObject JunoAsh() => Hand("juno_ash");

    [Template("hands/old_bracket")]
    private static SceneObject OldBracket() => Hand("old_bracket");

    [Template("hands/sprocket")]
    private static SceneObject Sprocket() => Hand("sprocket");

    [Template("hands/smudge")]
    private static SceneObject Smudge() => Hand("smudge");

    [Template("hands/nell_thimble")]
    private static SceneObject NellThimble() => Hand("nell_thimble");

    [Template("hands/ambrose_fathom")]
    private static SceneObject AmbroseFathom() => Hand("ambrose_fathom");

    [Template("hands/crumb")]
    private static SceneObject Crumb() => Hand("crumb");

    private static SceneObject Hand(string id)
    {
        var root = new SceneObject(id);
        var hand = root.AddFighter<GarvanCombatCharacter, MonsterCombatCharacter>(id, Scale, looksLeft: false);
        root.Add<WorkerRepresentation>().animator = hand.animator;
        // Needs the fighter first, because it shares the animator that AddFighter made.
        root.Add<SortOrderReceiver>().segmentCollection = new SortOrderSegmentCollection(new SortOrderSegment(0, hand.animator.AddSortOrder()));
        hand.audioData = FighterParts.Data<GarvanAudioData>("room_hand_sounds");

        // Seen from 0.80 s, 0.08 before the blow at 0.88, and gone by 1.04 s.
        var slash = root.AddSwipe("slash", 0.4f, 56, 66, FighterParts.SpecialLands);
        var speed = root.AddPop("speed-lines", 0.45f, -80, 56);
        var shield = root.AddPop("block", 0.45f, 46, 66);
        hand.ownColouredLayers = [slash, speed, shield];
        hand.blockEffect = root.AddEffect(root.AddPop("hit-light", 0.3f, 36, 52));
        hand.specialBlockEffect = root.AddEffect(shield);
        hand.specialAttackEffect = root.AddEffect(slash);
        // The speed lines have no delay and show at once, while the slash, shared with the special
        // attack, and the heavy hit wait for the blow.
        hand.lungeAttackEffect = root.AddEffect(speed, slash, root.AddPop("hit-heavy", 0.35f, 92, 76).After(FighterParts.SpecialLands));
        return root;
    }
}
