/*
 * Offers the calls that start tweens on objects, boxes, visuals, cameras, audio sources and
 * materials, and those that find or end them by target. A typical shortcut packs its number, point
 * or colour into a Vector4 and hands it with a getter and a setter to a ValueTween, which joins
 * the current host's runner as it is constructed. The start value is read only at the first step,
 * so Delayed, Additive and the like can still be chained to the result before then.
 */
using System.Numerics;

namespace Engine;

/// <summary>Starts tweens of what scenes are made of, and finds running ones by their target.</summary>
public static partial class Tweens
{
    /// <summary>
    /// Looked up at each use, so a tween joins the runner of the host that is current when it is
    /// constructed.
    /// </summary>
    internal static TweenRunner Runner => GameHost.Current.Part<TweenRunner>();

    /// <summary>Whether any tween, also one inside a sequence, moves this target now.</summary>
    public static bool IsTweened(object target) => Runner.Any(target);

    /// <summary>Ends all tweens of a target, where they stand or at their ends.</summary>
    public static void Kill(object target, bool complete = false) => Runner.End(target, complete);

    /// <summary>
    /// The same as Kill with complete set: completion callbacks run. An endless tween stays where
    /// it stands, yet its callbacks run too.
    /// </summary>
    public static void Complete(object target) => Runner.End(target, complete: true);

    public static void CompleteAll() => Runner.CompleteAll();

    /// <summary>Any number, by getter and setter.</summary>
    public static ValueTween To(Func<float> get, Action<float> set, float end, float seconds) => new ValueTween<(Func<float> Get, Action<float> Set)>(
        null, (get, set), static o => Wide(o.Get()), static (o, v) => o.Set(v.X), Wide(end), seconds);

    /// <summary>
    /// Like the other To overloads it has no target, so Kill and IsTweened cannot find it and it
    /// ends with no object, unless On names one. Getter and setter travel as the owner, where the
    /// static lambdas can reach them.
    /// </summary>
    public static ValueTween To(Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) => new ValueTween<(Func<Vector2> Get, Action<Vector2> Set)>(
        null, (get, set), static o => Wide(o.Get()), static (o, v) => o.Set(Narrow(v)), Wide(end), seconds);

    public static ValueTween To(Func<Color> get, Action<Color> set, Color end, float seconds) => new ValueTween<(Func<Color> Get, Action<Color> Set)>(
        null, (get, set), static o => Wide(o.Get()), static (o, v) => o.Set(Tint(v)), Wide(end), seconds);

    /// <summary>Calls something later; it can be killed before.</summary>
    public static Tween After(float seconds, Action call) => new Sequence().Interval(seconds).OnComplete(call);

    /// <summary>In the world.</summary>
    public static ValueTween MoveTo(this SceneObject moved, Vector2 end, float seconds) =>
        Of(moved, static o => Wide(o.Position), static (o, v) => o.Position = Narrow(v), Wide(end), seconds);

    /// <summary>
    /// The setter reads the position anew at each step and replaces only X, so a MoveYTo on the
    /// same object can run beside it.
    /// </summary>
    public static ValueTween MoveXTo(this SceneObject moved, float end, float seconds) =>
        Of(moved, static o => Wide(o.Position.X), static (o, v) => o.Position = o.Position with { X = v.X }, Wide(end), seconds);

    /// <summary>
    /// A single number travels in X of the vector even when it drives Y, hence v.X here.
    /// </summary>
    public static ValueTween MoveYTo(this SceneObject moved, float end, float seconds) =>
        Of(moved, static o => Wide(o.Position.Y), static (o, v) => o.Position = o.Position with { Y = v.X }, Wide(end), seconds);

    /// <summary>
    /// MoveBy builds on this: Additive turns the end into a distance, and each step adds only the
    /// share gained since the last. With a distance of 10, going from share 0.3 to 0.5 adds 2.
    /// </summary>
    public static ValueTween LocalMoveTo(this SceneObject moved, Vector2 end, float seconds) =>
        Of(moved, static o => Wide(o.LocalPosition), static (o, v) => o.LocalPosition = Narrow(v), Wide(end), seconds);

    public static ValueTween LocalMoveXTo(this SceneObject moved, float end, float seconds) =>
        Of(moved, static o => Wide(o.LocalPosition.X), static (o, v) => o.LocalPosition = o.LocalPosition with { X = v.X }, Wide(end), seconds);

    public static ValueTween LocalMoveYTo(this SceneObject moved, float end, float seconds) =>
        Of(moved, static o => Wide(o.LocalPosition.Y), static (o, v) => o.LocalPosition = o.LocalPosition with { Y = v.X }, Wide(end), seconds);

    /// <summary>By a distance, in the parent's coordinates; several such moves add up.</summary>
    public static ValueTween MoveBy(this SceneObject moved, Vector2 distance, float seconds) => moved.LocalMoveTo(distance, seconds).Additive();

    /// <summary>Along points in the parent's coordinates, at an even speed.</summary>
    public static Tween LocalMoveAlong(this SceneObject moved, IReadOnlyList<Vector2> points, float seconds) => new PathTween(moved, points, seconds);

    /// <summary>Turns to an angle (degrees, relative to the parent) the shorter way round.</summary>
    public static Tween RotateTo(this SceneObject turned, float degrees, float seconds) => new TurnTween(turned, degrees, seconds);

    /// <summary>Turns by an angle that may pass 360 degrees; several such turns add up.</summary>
    public static ValueTween RotateBy(this SceneObject turned, float degrees, float seconds) =>
        Of(turned, static o => Wide(o.LocalRotation), static (o, v) => o.LocalRotation = v.X, Wide(degrees), seconds).Additive();

    /// <summary>
    /// Both axes get the same end but keep their own starts: from (1, 2) to 3, the scale at share
    /// 0.5 is (2, 2.5).
    /// </summary>
    public static ValueTween ScaleTo(this SceneObject scaled, float end, float seconds) => scaled.ScaleTo(new Vector2(end), seconds);

    public static ValueTween ScaleTo(this SceneObject scaled, Vector2 end, float seconds) =>
        Of(scaled, static o => Wide(o.LocalScale), static (o, v) => o.LocalScale = Narrow(v), Wide(end), seconds);

    public static ValueTween ScaleXTo(this SceneObject scaled, float end, float seconds) =>
        Of(scaled, static o => Wide(o.LocalScale.X), static (o, v) => o.LocalScale = o.LocalScale with { X = v.X }, Wide(end), seconds);

    public static ValueTween ScaleYTo(this SceneObject scaled, float end, float seconds) =>
        Of(scaled, static o => Wide(o.LocalScale.Y), static (o, v) => o.LocalScale = o.LocalScale with { Y = v.X }, Wide(end), seconds);

    public static ValueTween MoveTo(this Box box, Vector2 anchoredPosition, float seconds) =>
        Of(box, static o => Wide(o.AnchoredPosition), static (o, v) => o.AnchoredPosition = Narrow(v), Wide(anchoredPosition), seconds);

    public static ValueTween SizeTo(this Box box, Vector2 sizeDelta, float seconds) =>
        Of(box, static o => Wide(o.SizeDelta), static (o, v) => o.SizeDelta = Narrow(v), Wide(sizeDelta), seconds);

    /// <summary>
    /// Writes all four channels, so an end colour with another alpha changes the alpha as well.
    /// </summary>
    public static ValueTween ColorTo(this Visual visual, Color end, float seconds) =>
        Of(visual, static o => Wide(o.Color), static (o, v) => o.Color = Tint(v), Wide(end), seconds);

    public static ValueTween FadeTo(this Visual visual, float alpha, float seconds) =>
        Of(visual, static o => Wide(o.Alpha), static (o, v) => o.Alpha = v.X, Wide(alpha), seconds);

    public static ValueTween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Of(group, static o => Wide(o.Alpha), static (o, v) => o.Alpha = v.X, Wide(alpha), seconds);

    public static ValueTween FillTo(this Image image, float amount, float seconds) =>
        Of(image, static o => Wide(o.FillAmount), static (o, v) => o.FillAmount = v.X, Wide(amount), seconds);

    public static ValueTween VolumeTo(this AudioSource source, float end, float seconds) =>
        Of(source, static o => Wide(o.Volume), static (o, v) => o.Volume = v.X, Wide(end), seconds);

    /// <summary>Half the height of what the camera shows.</summary>
    public static ValueTween SizeTo(this Camera camera, float end, float seconds) =>
        Of(camera, static o => Wide(o.OrthographicSize), static (o, v) => o.OrthographicSize = v.X, Wide(end), seconds);

    /// <summary>
    /// The parameter is read and written as a whole vector, with the number in X and 0 as the end
    /// of the other three.
    /// </summary>
    public static ValueTween FloatTo(this Material material, string parameter, float end, float seconds) =>
        Of(material, parameter, Wide(end), seconds);

    public static ValueTween VectorTo(this Material material, string parameter, Vector4 end, float seconds) =>
        Of(material, parameter, end, seconds);

    public static ValueTween ColorTo(this Material material, string parameter, Color end, float seconds) =>
        Of(material, parameter, Wide(end), seconds);

    /// <summary>
    /// The object is both the target and the owner. It must be a class because targets are compared
    /// by reference, and a boxed struct would not be found again.
    /// </summary>
    private static ValueTween Of<T>(T target, Func<T, Vector4> get, Action<T, Vector4> set, Vector4 end, float seconds) where T : class =>
        new ValueTween<T>(target, target, get, set, end, seconds);

    /// <summary>
    /// The owner includes the parameter, but the target is the material alone: Kill on a material
    /// ends the tweens of all its parameters, while tweens of different parameters can run side by
    /// side.
    /// </summary>
    private static ValueTween Of(Material material, string parameter, Vector4 end, float seconds) => new ValueTween<(Material Material, string Parameter)>(
        material, (material, parameter), static o => o.Material.GetVector(o.Parameter), static (o, v) => o.Material.Set(o.Parameter, v), end, seconds);

    /// <summary>
    /// The unused places are 0 in start and end alike, so they stay 0 on the way.
    /// </summary>
    private static Vector4 Wide(float value) => new(value, 0, 0, 0);

    private static Vector4 Wide(Vector2 value) => new(value, 0, 0);

    private static Vector4 Wide(Color value) => new(value.R, value.G, value.B, value.A);

    private static Vector2 Narrow(Vector4 value) => new(value.X, value.Y);

    /// <summary>
    /// Undoes the packing of Wide, so the order of the channels must stay the same in both. Nothing
    /// here clamps a channel that an ease or curve carries past its end.
    /// </summary>
    private static Color Tint(Vector4 value) => new(value.X, value.Y, value.Z, value.W);
}
