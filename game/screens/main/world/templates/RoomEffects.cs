/*
 * Builds the effects that play over a room: the milestone burst, the upgrade panel and the sparks.
 * The first two pair an animator table with an effect component on the same object; a trigger
 * starts the clip, and the clip's last key calls the component's Complete. Clips find their
 * targets by object name, so "Burst", "Rays" and "New" in the tables must match the names given
 * while building. The tables are static and shared by every copy of an effect.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>What bursts out of a room when it has reached something.</summary>
internal static class RoomEffects
{
    /// <summary>
    /// Public so that other code can line things up with the panel. Both ways of adding an upgrade
    /// centre it by this width.
    /// </summary>
    public const float UpgradeWidth = 352;

    /// <summary>
    /// One second long. The burst springs from 0.3 to 1.15 and settles at 1 by 0.28 s; the rays are
    /// gone at 0.7 s, before the rest begins to fade at 0.78 s. Rest hides the burst again, and a
    /// new trigger can restart Hit from any state.
    /// </summary>
    private static readonly AnimatorTable MilestoneMotion = new AnimatorTable()
        .Trigger("MilestoneHit")
        .State("Rest", entered: static animator => animator.Object.Child("Burst")!.Active = false)
        // Over when the target's rewards come out of the same place.
        .State("Hit", new MotionClip("Hit", 1)
            .Show("Burst", (0, true))
            .Move<SceneObject>("Burst", SetScale, Ease.OutBack, (0, 0.3f), (0.14f, 1.15f), (0.28f, 1))
            .Fade("Burst", (0, 0), (0.05f, 1), (0.78f, 1), (1, 0))
            .Move<SceneObject>("Burst/Rays", SetTurn, Ease.Linear, (0, 0), (1, 30))
            .Move<SceneObject>("Burst/Rays", SetScale, Ease.OutQuad, (0, 0.7f), (0.7f, 1.2f))
            .Move<Image>("Burst/Rays", static (rays, alpha) => rays.Alpha = alpha, Ease.InQuad, (0, 0.8f), (0.7f, 0))
            .Call(1, nameof(GeneratorMilestoneEffect.Complete)))
        .GoFromAny("Hit", "MilestoneHit")
        .GoAtEnd("Hit", "Rest");

    /// <summary>
    /// Two seconds long. The panel pops in first, and the new level follows from 0.35 s, so that
    /// the old one is read before it. The empty path means the animator's own object.
    /// </summary>
    private static readonly AnimatorTable UpgradeMotion = new AnimatorTable()
        .Bool("IsPermanent")
        .Trigger("Upgraded")
        .State("Rest")
        .State("Upgrade", new MotionClip("Upgrade", 2)
            .Move<SceneObject>("", SetScale, Ease.OutBack, (0, 0.4f), (0.2f, 1))
            .Fade("", (0, 0), (0.08f, 1), (1.7f, 1), (2, 0))
            .Move<SceneObject>("New", SetScale, Ease.OutBack, (0.35f, 0), (0.6f, 1.2f), (0.75f, 1))
            .Call(2, nameof(UpgradeableCurrencyUpgradeEffect.Complete)))
        .GoFromAny("Upgrade", "Upgraded");

    /// <summary>
    /// The animator's object stays active and only its child is switched on and off; an inactive
    /// object couldn't be woken by its own clip.
    /// </summary>
    public static GeneratorMilestoneEffect AddMilestone(SceneObject room)
    {
        var place = room.AddArea("Milestone");
        place.Add<StateAnimator>().Table = MilestoneMotion;
        var effect = place.Add<GeneratorMilestoneEffect>();
        effect.effectAnimator = place.Get<StateAnimator>();
        // Centred on the window: 98 + 130 = 228 across and 50 + 100 = 150 down.
        var burst = place.AddArea("Burst").Place(98, 50, 260, 200);
        burst.Active = false;
        // The clip's Fade works on the whole group, so pictures and texts vanish together.
        burst.Add<CanvasGroup>();
        DrawAboveRooms(burst);
        burst.AddPicture("reward-rays").PlaceAt(0.5f, 0.5f, 0, 0, 420, 420).Object.Name = "Rays";
        burst.AddPicture("impact-burst").PlaceAt(0.5f, 0.5f, 0, 0, 270, 230);
        effect.multiplierText = burst.AddText(TextLook.Button.At(92).In(Palette.Lamp.Light)).Fill();
        effect.multiplierText.Wrap = false;
        effect.multiplierText.Object.LocalRotation = 6;
        effect.caption = burst.AddText(TextLook.Button.At(44), "UIStatic/Room/Earnings").PlaceAt(0.5f, 0.5f, -7, 70, 260, 56).Object;
        effect.caption.LocalRotation = 6;
        return effect;
    }

    /// <summary>Stars that a room's sweep of light leaves behind.</summary>
    public static SceneObject AddSparks(SceneObject window)
    {
        // Waits to be started. About 26 stars a second living 0.55 s on average makes some 14 in
        // sight, and they stay where they were born while the emitter moves on.
        var sparks = new SceneObject("Sparks", window).Add<Particles>();
        sparks.Sprite = Kit.Picture("icon-star");
        (sparks.PlaysAtOnce, sparks.StaysInWorld) = (false, true);
        sparks.Rate = 26;
        sparks.Area = new Vector2(20, 240);
        sparks.Lifetime = new Spread(0.4f, 0.7f);
        sparks.StartSpeed = new Spread(20, 70);
        sparks.StartSize = new Spread(20, 40);
        sparks.Spin = new Spread(-200, 200);
        sparks.EndSize = 0.3f;
        return sparks.Object;
    }

    /// <summary>
    /// Centred in the room's width: (456 - 352) / 2 = 52.
    /// </summary>
    public static UpgradeableCurrencyUpgradeEffect AddUpgrade(SceneObject room) => AddUpgrade(room.AddArea("Upgrade holder"), 52, 90);

    /// <summary>Stands at the feet of the character to which its holder is moved, and leaves the face in sight.</summary>
    public static UpgradeableCurrencyUpgradeEffect AddMovingUpgrade(SceneObject parent, float below, float scale = 1)
    {
        var holder = TowerObjects.Point("Upgrade holder", parent);
        holder.LocalScale = new Vector2(scale);
        // Half the width to the left puts the panel's middle on the holder's point.
        return AddUpgrade(holder, -UpgradeWidth / 2, below);
    }

    private static UpgradeableCurrencyUpgradeEffect AddUpgrade(SceneObject holder, float x, float y)
    {
        var place = holder.AddArea("Upgrade").Place(x, y, UpgradeWidth, 130);
        // Here the animator sits on the hidden object itself and its table has no Show step, so
        // the panel must be made active before the trigger can play.
        place.Active = false;
        place.Add<CanvasGroup>();
        DrawAboveRooms(place);
        var effect = place.Add<UpgradeableCurrencyUpgradeEffect>();
        effect.effectAnimator = place.Add<StateAnimator>();
        effect.effectAnimator.Table = UpgradeMotion;
        place.AddSurface(Surface.Hologram).Fill();
        effect.oldLevelText = place.AddLevel(70).PlaceAt(0, 0.5f, 52, 0, 70, 70).label;
        place.AddPicture("arrow-right").PlaceAt(0, 0.5f, 104, 0, 36, 36);
        var next = place.AddLevel(84).PlaceAt(0, 0.5f, 160, 0, 84, 84);
        next.Object.Name = "New";
        effect.newLevelText = next.label;
        effect.multiplierIcon = place.AddPicture("currency-lumen").PlaceAt(1, 0.5f, -130, 0, 38, 38);
        effect.multiplierText = place.AddText(TextLook.Price.At(31), align: TextAlign.Left).PlaceAt(1, 0.5f, -59, 0, 98, 50);
        effect.payoutIncreaseIcon = Kit.Picture("currency-lumen");
        effect.speedIncreaseIcon = Kit.Picture("icon-speed");
        return effect;
    }

    /// <summary>
    /// The override lifts the effect out of its parent canvas's order, so that neighbouring rooms
    /// don't cover it.
    /// </summary>
    private static void DrawAboveRooms(SceneObject effect)
    {
        var canvas = effect.Add<Canvas>();
        (canvas.OverrideSorting, canvas.SortingOrder) = (true, 10);
    }

    private static void SetScale(SceneObject o, float scale) => o.LocalScale = new Vector2(scale);

    private static void SetTurn(SceneObject o, float degrees) => o.LocalRotation = degrees;
}
