using System.Numerics;

namespace Vessick.Presentation;

/// <summary>A shadow that stays below a figure's body, leans towards a foot that steps out, and shrinks when the figure jumps.</summary>
public class CharacterShadow : Component
{
    [Stored] public Skeleton skeletonRenderer = null!;
    [Stored] public string torsoBoneName = "hip";
    [Stored] public string footOneBoneName = "footNear";
    [Stored] public string footTwoBoneName = "footFar";
    [Stored] public SceneObject shadowTransform = null!;

    /// <summary>How far a foot must be from the body to count as stepped out.</summary>
    [Stored] public float footAdjustmentDistanceThreshold = 2;

    /// <summary>How strongly the shadow stays below the body then.</summary>
    [Stored] public float torsoPositionWeight = 0.8f;

    /// <summary>The heights of the body between which the shadow shrinks.</summary>
    [Stored] public float minScalingDistance = 3;
    [Stored] public float maxScalingDistance = 6;
    [Stored] public float minScale = 0.5f;
    [Stored] public float maxScale = 1;

    /// <summary>How quickly the shadow follows, each second.</summary>
    [Stored] public float lerpRate = 20;

    private Bone? footOneBone;
    private Bone? footTwoBone;
    private Vector2 initialScale;

    protected override void Started()
    {
        footOneBone = skeletonRenderer.Bone(footOneBoneName);
        footTwoBone = skeletonRenderer.Bone(footTwoBoneName);
        initialScale = shadowTransform.LocalScale;
    }

    protected override void LateUpdate()
    {
        // Asking for a bone has the figure work out how it stands now.
        if (skeletonRenderer.Bone(torsoBoneName) is not { } torsoBone || footOneBone is null || footTwoBone is null)
            return;
        var place = shadowTransform.LocalPosition;
        var share = Math.Clamp(lerpRate * GameTime.Delta, 0, 1);
        shadowTransform.LocalPosition = place with { X = float.Lerp(place.X, TargetX(torsoBone, footOneBone, footTwoBone), share) };

        var span = maxScalingDistance - minScalingDistance;
        var height = span == 0 ? 0 : Math.Clamp((torsoBone.LocalPosition.Y - place.Y - minScalingDistance) / span, 0, 1);
        shadowTransform.LocalScale = initialScale * float.Lerp(minScale, maxScale, 1 - height);
    }

    private float TargetX(Bone torso, Bone footOne, Bone footTwo)
    {
        var x = torso.Position.X;
        var (one, two) = (footOne.Position.X - x, footTwo.Position.X - x);
        var (isOneOut, isTwoOut) = (IsOut(one), IsOut(two));
        if (isOneOut != isTwoOut && MathF.Abs(one) != footAdjustmentDistanceThreshold && MathF.Abs(two) != footAdjustmentDistanceThreshold)
            x += (isOneOut ? one : two) * Math.Clamp(1 - torsoPositionWeight, 0, 1);
        return x;
    }

    private bool IsOut(float distance) => MathF.Abs(distance) > footAdjustmentDistanceThreshold;
}

/// <summary>Lets an animation drive one number of a picture's material.</summary>
public class ControlShaderFloatParameterVFX : Component
{
    private const string textNoInput = "Please input the name of the parameter you would like to control.";

    [Stored] public Graphic rendererComponent = null!;
    [Stored] public string parameterName = "";

    /// <summary>What the parameter is set to in every frame.</summary>
    [Stored] public float propertyControl;

    private Material? targetMaterial;
    private int propertyID;

    /// <summary>What the component does now, for whoever builds with it.</summary>
    public string parameterNotes { get; private set; } = "This is where you input the parameter name.";

    public bool noParameterFound { get; private set; } = true;

    public string TextValidInput => $"Currently controlling parameter '{parameterName}' (ID = {propertyID})";
    public string TextInvalidInput => $"Could not find parameter '{parameterName}' (ID = {propertyID}).";

    public void SetParameterName()
    {
        noParameterFound = true;
        parameterNotes = textNoInput;
        if (string.IsNullOrWhiteSpace(parameterName))
            return;
        propertyID = StringComparer.Ordinal.GetHashCode(parameterName);
        targetMaterial = rendererComponent.Material;
        noParameterFound = targetMaterial?.Has(parameterName) != true;
        parameterNotes = noParameterFound ? TextInvalidInput : TextValidInput;
    }

    protected override void Created() => SetParameterName();

    protected override void Update()
    {
        if (!noParameterFound)
            targetMaterial!.Set(parameterName, propertyControl);
    }
}

/// <summary>Moves something, such as the lid of a crate, along a line of points.</summary>
public class FollowPathVFX : Component
{
    [Stored] public SceneObject lid = null!;
    [Stored] public float animationDuration = 1;
    [Stored] public Ease tweenEase = Ease.Linear;

    /// <summary>In the coordinates of the lid's parent; without any the lid stays where it is.</summary>
    [Stored] public List<Vector2> pathPoints = [];

    private Tween? followPath;

    public void FollowPath()
    {
        if (pathPoints.Count == 0)
            AddPathPoint();
        followPath?.Kill();
        followPath = AssembleFollowPathSequence();
    }

    public void AddPathPoint() => pathPoints.Add(lid.LocalPosition);

    private Tween AssembleFollowPathSequence()
    {
        lid.LocalPosition = pathPoints[0];
        return new Sequence().Append(lid.LocalMoveAlong(pathPoints, animationDuration).Eased(tweenEase)).On(lid);
    }
}
