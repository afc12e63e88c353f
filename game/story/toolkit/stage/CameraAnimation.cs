using System.Numerics;

namespace StorySequence;

/// <summary>Where the camera stands in a frame.</summary>
public interface ICameraAngleData
{
    string CameraAngleName { get; }
    Vector2 PositionOffset { get; }

    /// <summary>Degrees about the view axis.</summary>
    float RotationOffset { get; }

    /// <summary>Half the height of what is seen.</summary>
    float Zoom { get; }

    float Blur { get; }

    /// <summary>Carries the camera here.</summary>
    Tween AnimateTo(Camera camera, IStorySequenceCameraAnimationData animation);
}

public class CameraAngleData : ICameraAngleData
{
    public const string BlurRadius = "_Radius";

    public string CameraAngleName { get; set; } = "";
    public Vector2 PositionOffset { get; set; }
    public float RotationOffset { get; set; }
    public float Zoom { get; set; }
    public float Blur { get; set; }

    /// <summary>What goes out of focus on the way here.</summary>
    public Material? BlurMaterial { get; set; }

    public Tween AnimateTo(Camera camera, IStorySequenceCameraAnimationData animation)
    {
        var seconds = animation.DurationInSeconds;
        var move = Pan(camera, PositionOffset, Zoom, animation);
        if (BlurMaterial is not null)
            move.Join(BlurMaterial.FloatTo(BlurRadius, Blur, seconds).Eased(animation.PanCurve ?? TweenCurveInterpolatorDefault.Curve));
        return move.Join(TweenCurveInterpolatorQuaternion.Turning(camera.Object, RotationOffset, animation.RotCurve).CreateTween(seconds));
    }

    /// <summary>The way and the zoom along the pan curve, with whatever the animation's module adds.</summary>
    internal static Sequence Pan(Camera camera, Vector2 to, float zoom, IStorySequenceCameraAnimationData animation)
    {
        var ease = animation.PanCurve ?? TweenCurveInterpolatorDefault.Curve;
        var move = new Sequence(camera).Join(camera.Object.MoveBy(to - camera.Object.Position, animation.DurationInSeconds).Eased(ease));
        if (animation.CameraAnimationModuleData?.Instantiate().InitializeTween(camera, animation) is { } added)
            move.Join(added);
        return move.Join(camera.SizeTo(zoom, animation.DurationInSeconds).Eased(ease));
    }
}

/// <summary>How the camera moves during a frame.</summary>
public interface IStorySequenceCameraAnimationData
{
    /// <summary>Without a named target there is no move.</summary>
    bool HasTarget { get; }

    ICameraAngleData? TargetCameraAngleData { get; }
    Curve? PanCurve { get; }
    Curve? ZoomCurve { get; }
    Curve? RotCurve { get; }
    float DurationInSeconds { get; }
    ICameraAnimationModuleData? CameraAnimationModuleData { get; }
    ICameraAnimationArgsData CameraAnimationArgsData { get; set; }
}

public class StorySequenceCameraAnimation : IStorySequenceCameraAnimationData
{
    public bool HasTarget => !string.IsNullOrEmpty(TargetCameraAngleData?.CameraAngleName);
    public ICameraAngleData? TargetCameraAngleData { get; set => field = value as CameraAngleData; }
    public StorySequenceCurveAsset? PanCurveAsset { get; set; }
    public StorySequenceCurveAsset? ZoomCurveAsset { get; set; }
    public StorySequenceCurveAsset? RotCurveAsset { get; set; }
    public Curve? PanCurve => PanCurveAsset?.Curve;
    public Curve? ZoomCurve => ZoomCurveAsset?.Curve;
    public Curve? RotCurve => RotCurveAsset?.Curve;
    public float DurationInSeconds { get; set; }
    public CameraAnimationModuleDataAssetBase? CameraAnimationModule { get; set; }
    public ICameraAnimationModuleData? CameraAnimationModuleData => CameraAnimationModule?.Data;
    public ICameraAnimationArgsData CameraAnimationArgsData { get; set; } = new CameraAnimationArgsData([], []);
}

public interface ICameraAnimationArgsData
{
    float[] AnimationFloatArgs { get; }
    string[] AnimationStringArgs { get; }
}

public record CameraAnimationArgsData(string[] AnimationStringArgs, float[] AnimationFloatArgs) : ICameraAnimationArgsData;

public interface ICameraAnimationModuleData
{
    ICameraAnimationModule Instantiate();
}

/// <summary>Adds a movement of its own to one move of the camera.</summary>
public interface ICameraAnimationModule
{
    /// <summary>None when it has nothing to add.</summary>
    Tween? InitializeTween(Camera camera, IStorySequenceCameraAnimationData animation);
}

public abstract class CameraAnimationModuleDataAssetBase : DataAsset
{
    public abstract string InspectorHelpText { get; }
    public abstract ICameraAnimationModuleData Data { get; }
}

public class HandheldDriftCamDataAsset : CameraAnimationModuleDataAssetBase
{
    public override string InspectorHelpText => "Adds Vertical Drift during Camera Animation between Angles to simulate Handheld or Steadicam motion.";
    public override ICameraAnimationModuleData Data { get; } = new HandheldDriftCAMData();
}

public class HandheldDriftCAMData : ICameraAnimationModuleData
{
    /// <summary>Drifts with a name, for whoever edits a move.</summary>
    public PresetValue[] PresetValues { get; init; } = [];

    public ICameraAnimationModule Instantiate() => new HandheldDriftCAM();

    public record PresetValue(string presetName, float presetValue);
}

/// <summary>Lifts the camera in the middle of its move by the first argument, as a hand would.</summary>
public class HandheldDriftCAM : ICameraAnimationModule
{
    public Tween? InitializeTween(Camera camera, IStorySequenceCameraAnimationData animation) =>
        animation.CameraAnimationArgsData.AnimationFloatArgs is [not 0 and var drift, ..]
            ? camera.Object.MoveBy(new Vector2(0, drift), animation.DurationInSeconds).Eased(TweenCurveInterpolatorDefault.Arc)
            : null;
}
