using System.Numerics;

namespace Engine;

/// <summary>Where an object stands, turns and how large it is: relative to its parent, and in the world.</summary>
public sealed partial class SceneObject
{
    private Vector2 _position;
    private float _rotation;
    private Vector2 _scale = Vector2.One;
    private float _depth;
    private Matrix3x2 _world = Matrix3x2.Identity;
    private bool _worldKnown;

    /// <summary>Counts up whenever the object's place in the world changed; drawing keeps what it made until then.</summary>
    public int PlaceVersion { get; private set; }

    public Vector2 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value)
                return;
            _position = value;
            PlaceChanged();
        }
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value)
                return;
            _rotation = value;
            PlaceChanged();
        }
    }

    /// <summary>A negative x mirrors.</summary>
    public Vector2 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            PlaceChanged();
        }
    }

    /// <summary>Smaller is nearer to the viewer, among things of the same layer and order.</summary>
    public float LocalDepth
    {
        get => _depth;
        set
        {
            if (_depth == value)
                return;
            _depth = value;
            TellSiblingsChanged();
        }
    }

    public float Depth => _depth + (_parent?.Depth ?? 0);

    public Matrix3x2 LocalMatrix =>
        Matrix3x2.CreateScale(_scale) * Matrix3x2.CreateRotation(_rotation * MathF.PI / 180f) * Matrix3x2.CreateTranslation(_position);

    public Matrix3x2 WorldMatrix
    {
        get
        {
            if (!_worldKnown)
            {
                _world = _parent is null ? LocalMatrix : LocalMatrix * _parent.WorldMatrix;
                _worldKnown = true;
            }
            return _world;
        }
    }

    public Vector2 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = _parent is null ? value : _parent.WorldToLocal(value);
    }

    /// <summary>Degrees in the world, counter-clockwise; a mirrored parent turns its children the other way.</summary>
    public float Rotation
    {
        get => _parent is null ? _rotation : _parent.Rotation + _parent.Handedness * _rotation;
        set => LocalRotation = _parent is null ? value : (value - _parent.Rotation) * _parent.Handedness;
    }

    public Vector2 WorldScale => _parent is null ? _scale : _scale * _parent.WorldScale;

    public Vector2 LocalToWorld(Vector2 point) => Vector2.Transform(point, WorldMatrix);

    public Vector2 WorldToLocal(Vector2 point) =>
        Matrix3x2.Invert(WorldMatrix, out var inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;

    /// <summary>-1 when this object, or an odd number of it and those above it, is mirrored.</summary>
    private float Handedness => (_scale.X < 0 != _scale.Y < 0 ? -1 : 1) * (_parent?.Handedness ?? 1);

    /// <summary>Finds the local place that gives a place in the world; below a parent squashed to nothing only the position can follow.</summary>
    private void SetWorldMatrix(in Matrix3x2 world)
    {
        var above = _parent?.WorldMatrix ?? Matrix3x2.Identity;
        if (!Matrix3x2.Invert(above, out var inverse))
        {
            Position = world.Translation;
            return;
        }
        var local = world * inverse;
        _position = local.Translation;
        var width = new Vector2(local.M11, local.M12).Length();
        if (width > 0)
        {
            var determinant = local.GetDeterminant();
            var x = determinant < 0 ? -width : width;
            _scale = new Vector2(x, determinant / x);
            _rotation = MathF.Atan2(local.M12 / x, local.M11 / x) * 180f / MathF.PI;
        }
        PlaceChanged();
    }

    private void PlaceChanged()
    {
        _worldKnown = false;
        PlaceVersion++;
        foreach (var child in _children)
            if (child._worldKnown)
                child.PlaceChanged();
    }
}
