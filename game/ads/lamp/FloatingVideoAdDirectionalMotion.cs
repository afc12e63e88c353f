/*
 * Moves an orb in darts around a moving target until it is stopped, and separately keeps an object
 * upright under a turning parent. Configure puts the orb on the target and starts Dart, whose
 * sequence turns, leaps, settles back a little and on completion builds the next. The field dart
 * holds the running sequence: BeginOrbDarts starts one if there is none, and ResetOrb kills it and
 * restores the scale.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Lets the orb dart after a moving point as a moth would: it turns, leaps to somewhere near it, and settles.</summary>
public class FloatingVideoAdDirectionalMotion : Component
{
    private const float AimRadiusPositionOffset = 0.3f;
    private const int OneYoyoLoop = 2;
    private const float SquashAmount = 1.4f;
    private const float SquashAxisTimingOffsetMultiplier = 0.95f;
    private const float SettleDistanceRadiusRatio = 0.1f;

    [Stored] public SceneObject vfxObject = null!;
    [Stored] public SceneObject moveTarget = null!;
    [Stored] public float holdPositionDurationMin = 1;
    [Stored] public float holdPositionDurationMax = 1;

    /// <summary>The shortest leap, as a share of the radius.</summary>
    [Stored] public float travelAmount = 0.4f;

    [Stored] public float speed = 0.5f;
    [Stored] public float radius = 0.5f;

    /// <summary>
    /// Taken at the first ResetOrb, so that has to come before the first dart; zero means not yet
    /// taken.
    /// </summary>
    private Vector2 vfxStartScale;
    private Vector2 moveTargetPosition;
    private Tween? dart;

    public float Radius => radius;
    public Vector2 VfxObjectPosition => vfxObject.Position;

    /// <summary>The orb has a pace of its own, whatever that of the point it follows.</summary>
    public void Configure(float moveSpeed)
    {
        ResetOrb();
        vfxObject.Active = true;
        vfxObject.Position = moveTargetPosition = moveTarget.Position;
        BeginOrbDarts();
    }

    public void SetMovementEnabled(bool enabled)
    {
        if (enabled)
            BeginOrbDarts();
        else
            ResetOrb();
    }

    public void BeginOrbDarts() => dart ??= Dart();

    public void ResetOrb()
    {
        dart?.Kill();
        dart = null;
        if (vfxStartScale == Vector2.Zero)
            vfxStartScale = vfxObject.LocalScale;
        vfxObject.LocalScale = vfxStartScale;
    }

    public void Hide() => vfxObject.Active = false;

    private static Vector2 Direction(Vector2 way) => way.Length() <= 0.00001f ? Vector2.Zero : Vector2.Normalize(way);

    private static Vector2 InsideUnitCircle()
    {
        var (sin, cos) = MathF.SinCos(EngineRandom.Range(0, MathF.Tau));
        // The square root spreads the points evenly over the area; without it they would crowd at
        // the centre.
        return new Vector2(cos, sin) * MathF.Sqrt(EngineRandom.Range(0f, 1f));
    }

    private Tween Dart()
    {
        var from = vfxObject.Position;
        var travel = travelAmount * radius;
        // Aims ahead, by 0.3 of the radius, the way the target went since the last dart. Right
        // after Configure both positions agree and there is no lead.
        var aimRadiusCenter = moveTarget.Position + Direction(moveTarget.Position - moveTargetPosition) * radius * AimRadiusPositionOffset;
        moveTargetPosition = moveTarget.Position;
        var hold = EngineRandom.Range(holdPositionDurationMin, holdPositionDurationMax);
        var heading = Direction(aimRadiusCenter + InsideUnitCircle() * (radius - travel) - from);
        var toPoint = from + heading * MathF.Max(travel, Vector2.Distance(aimRadiusCenter, from));
        var settle = travel * SettleDistanceRadiusRatio;
        // With the defaults travel is 0.2, the leap lasts 0.4 seconds whatever its length, and
        // each half of the squash 0.19. Width starts 0.02 seconds after height, so it ends with
        // the leap.
        var leap = travel / speed;
        var squash = leap * SquashAxisTimingOffsetMultiplier / OneYoyoLoop;

        // Angle 0 is up, so a heading of (1, 0) turns the orb to -90 and its height, stretched by
        // 1.4, lies along the leap.
        return new Sequence(vfxObject)
            .Append(vfxObject.RotateTo(float.RadiansToDegrees(MathF.Atan2(-heading.X, heading.Y)), hold))
            .Append(vfxObject.MoveTo(toPoint, leap))
            .Join(vfxObject.ScaleYTo(vfxStartScale.Y * SquashAmount, squash).Looped(OneYoyoLoop, yoyo: true).Eased(Ease.InOutSine))
            .Insert(
                hold + leap * (1 - SquashAxisTimingOffsetMultiplier),
                vfxObject.ScaleXTo(vfxStartScale.X / SquashAmount, squash).Looped(OneYoyoLoop, yoyo: true).Eased(Ease.InOutSine))
            .Append(vfxObject.MoveTo(toPoint - heading * settle, settle / speed))
            .Eased(Ease.InOutSine)
            .OnComplete(() => dart = Dart());
    }
}

/// <summary>Stays on its feet however its parent turns, and only leans that way.</summary>
public class Upright : Component
{
    [Stored] public float leanDegrees;

    protected override void LateUpdate()
    {
        var turn = Object.Parent!.LocalRotation;
        // Undoes the parent's turn and adds the lean: leanDegrees 10 and a turn of 90 give -80,
        // which leaves 10 in all.
        Object.LocalRotation = leanDegrees * MathF.Sin(float.DegreesToRadians(turn)) - turn;
    }
}
