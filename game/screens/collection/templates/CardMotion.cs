using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>How cards move.</summary>
internal static class CardMotion
{
    private const string Idle = "UI_Card_Idle";
    private const string Upgraded = "UI_Card_Upgraded";

    /// <summary>A new level: the card gives way, leaps up and flashes in the light of its rarity.</summary>
    public static readonly AnimatorTable Upgrade = new AnimatorTable()
        .Trigger("isUpgraded")
        // Also puts right what a celebration leaves behind that was cut short.
        .State(Idle, new MotionClip(Idle, 0).Fade("Flash", (0, 0)).Fade("Burst", (0, 0)), entered: static look => look.Object.LocalScale = Vector2.One)
        .State(Upgraded, new MotionClip(Upgraded, 0.9f)
            .Widen("", Ease.OutQuad, (0, 1), (0.08f, 1.12f), (0.22f, 0.94f), (0.36f, 1.06f), (0.5f, 1))
            .Stretch("", Ease.OutQuad, (0, 1), (0.08f, 0.86f), (0.22f, 1.14f), (0.36f, 0.98f), (0.5f, 1))
            .Fade("Flash", (0, 0), (0.08f, 0), (0.14f, 0.9f), (0.4f, 0))
            .Fade("Burst", (0, 0), (0.1f, 0), (0.18f, 1), (0.6f, 0.8f), (0.9f, 0))
            .Move<SceneObject>("Burst", static (burst, scale) => burst.LocalScale = new Vector2(scale), Ease.OutQuad, (0.1f, 0.6f), (0.4f, 1.2f), (0.9f, 1.35f))
            .Turn("Burst", Ease.Linear, (0, 0), (0.9f, 24)))
        .GoFromAny(Upgraded, "isUpgraded")
        .GoAtEnd(Upgraded, Idle);

    /// <summary>The mark on a card that can be improved hops now and then; in between it keeps still.</summary>
    public static readonly AnimatorTable Breadcrumb = new AnimatorTable()
        .Bool("isNew")
        .Bool("isUpgrade")
        .State("New")
        .State("Upgrade", new MotionClip("Upgrade", 2.4f, ClipWrap.Loop)
            .Rise("Arrow", Ease.OutQuad, (0, 0), (0.14f, 16), (0.3f, 0), (0.4f, 8), (0.52f, 0)))
        .Go("New", "Upgrade", "isUpgrade")
        .Go("Upgrade", "New", "isNew");

    /// <summary>An ability: pale until its level is reached, green when the next one brings it.</summary>
    public static readonly AnimatorTable Ability = new AnimatorTable()
        .Bool("isLocked")
        .Bool("isNext")
        .Trigger("Unlock")
        .State("Open", AbilityLook("Open", 0.1f, hasNews: false, isOpen: true).Fade("Icon", (0, 1)))
        .State("Locked", AbilityLook("Locked", 0.1f, hasNews: false, isOpen: false).Fade("Icon", (0, 0.45f)))
        .State("Next", AbilityLook("Next", 0.1f, hasNews: true, isOpen: false).Fade("Icon", (0, 1)))
        .State(LevelLockedAbility.UnlockStateId, AbilityLook("Unlock", 1.2f, hasNews: true, isOpen: true)
            .Fade("Icon", (0, 0.45f), (0.1f, 1))
            .Move<SceneObject>("", static (look, scale) => look.LocalScale = new Vector2(scale), Ease.OutQuad, (0, 1), (0.1f, 1.1f), (0.24f, 0.97f), (0.36f, 1)))
        .GoFromAny(LevelLockedAbility.UnlockStateId, "Unlock")
        .GoAtEnd(LevelLockedAbility.UnlockStateId, "Open")
        .Go("Open", "Locked", "isLocked")
        .Go("Locked", "Open", "!isLocked")
        .Go("Locked", "Next", "isNext")
        .Go("Next", "Locked", "!isNext");

    private static MotionClip AbilityLook(string name, float seconds, bool hasNews, bool isOpen) => new MotionClip(name, seconds)
        .Show("News", (0, hasNews))
        .Show("Kind", (0, isOpen))
        .Show("Unlock", (0, !isOpen));
}
