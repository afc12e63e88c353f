using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Stays where another object is.</summary>
public class FollowTarget : Component
{
    [Stored] public SceneObject? target;

    protected override void Started() => IsEnabled = target is not null;

    protected override void Update()
    {
        if (target.IsAlive())
            Object.Position = target.Position;
    }
}

/// <summary>Pins an object to a bone of a figure: a spark to a hand, a hat to a head.</summary>
public class ImprovedBoneFollower : Component
{
    private const float SmallestChange = 1e-10f;

    [Stored] private Skeleton? _skeletonRenderer;
    [Stored] public string boneName = "";
    [Stored] public bool followXYPosition = true;
    [Stored] public bool followZPosition = true;
    [Stored] public bool followBoneRotation = true;
    [Stored] public bool followSkeletonFlip = true;
    [Stored] public bool followLocalScale;
    [Stored] public AxisOrientation maintainedAxisOrientation = AxisOrientation.XAxis;
    [Stored] public bool initializeOnCreate = true;

    /// <summary>Added to the bone's position; the third part is the object's depth.</summary>
    [Stored] public Vector3 offset;

    private Bone? bone;
    private SkeletonData? _figure;
    private bool valid;
    private bool skeletonTransformIsParent;

    /// <summary>The axis that keeps its direction when the figure is mirrored.</summary>
    public enum AxisOrientation
    {
        XAxis = 1,
        YAxis = 2,
    }

    public Skeleton? skeletonRenderer
    {
        get => _skeletonRenderer;
        set
        {
            _skeletonRenderer = value;
            Initialize();
        }
    }

    public void Initialize()
    {
        bone = null;
        _figure = _skeletonRenderer?.Data;
        valid = _figure is not null;
        if (!valid)
            return;
        skeletonTransformIsParent = _skeletonRenderer!.Object == Object.Parent;
        if (boneName.Length > 0)
            bone = _skeletonRenderer.Bone(boneName);
    }

    public bool SetBone(string name)
    {
        if (_skeletonRenderer?.Bone(name) is not { } found)
        {
            Log.Error("Bone not found: " + name);
            return false;
        }
        (bone, boneName) = (found, name);
        return true;
    }

    protected override void Created()
    {
        if (initializeOnCreate)
            Initialize();
    }

    protected override void LateUpdate()
    {
        if (!valid || _skeletonRenderer!.Data != _figure)
        {
            Initialize();
            return;
        }
        // Asking for a bone has the figure work out how it stands now.
        if (boneName.Length > 0 && SetBone(boneName))
            Follow(bone!);
    }

    private void Follow(Bone followed)
    {
        var matrix = followed.Matrix;
        var scale = ScaleOf(matrix);
        var degrees = float.RadiansToDegrees(MathF.Atan2(matrix.M12, matrix.M11));
        if (followLocalScale && scale.X < 0)
            degrees += 180;
        if (followZPosition)
            Object.LocalDepth = offset.Z;
        var flip = 1f;
        if (skeletonTransformIsParent)
        {
            if (followXYPosition)
                Object.LocalPosition = matrix.Translation + new Vector2(offset.X, offset.Y);
            if (followBoneRotation)
                Object.LocalRotation = degrees;
        }
        else
        {
            flip = FollowInWorld(matrix.Translation, degrees);
        }
        SetScale(followLocalScale ? scale : Object.LocalScale, flip);
    }

    private float FollowInWorld(Vector2 at, float degrees)
    {
        var figure = _skeletonRenderer!.Object;
        if (followXYPosition)
            Object.Position = figure.LocalToWorld(at) + new Vector2(offset.X, offset.Y);
        var skeletonScale = ScaleOf(figure.WorldMatrix);
        var parentScale = Object.Parent is { } parent ? ScaleOf(parent.WorldMatrix) : Vector2.One;
        if (followBoneRotation)
        {
            var isMirrored = skeletonScale.X * skeletonScale.Y < 0;
            var keepsX = followSkeletonFlip || maintainedAxisOrientation == AxisOrientation.XAxis;
            var turned = keepsX ? skeletonScale.X * parentScale.X < 0 : skeletonScale.Y * parentScale.Y < 0;
            Object.Rotation = figure.Rotation + (isMirrored ? -degrees : degrees) + (turned ? 180 : 0);
        }
        return skeletonScale.X * parentScale.X * skeletonScale.Y * parentScale.Y < 0 ? -1 : 1;
    }

    private void SetScale(Vector2 scale, float flip)
    {
        if (followSkeletonFlip)
        {
            var own = _skeletonRenderer!.Object.LocalScale;
            scale.Y = MathF.Abs(scale.Y) * flip * (own.X * own.Y < 0 ? -1 : 1);
        }
        if (Vector2.DistanceSquared(scale, Object.LocalScale) >= SmallestChange)
            Object.LocalScale = scale;
    }

    /// <summary>A mirrored matrix is read as one that is turned and mirrored upside down.</summary>
    private static Vector2 ScaleOf(in Matrix3x2 matrix)
    {
        var x = new Vector2(matrix.M11, matrix.M12).Length();
        return new Vector2(x, x == 0 ? 0 : matrix.GetDeterminant() / x);
    }
}
