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

    public float Rotation
    {
        get => _rotation + (_parent?.Rotation ?? 0);
        set => LocalRotation = value - (_parent?.Rotation ?? 0);
    }

    public Vector2 WorldScale => _parent is null ? _scale : _scale * _parent.WorldScale;

    public Vector2 LocalToWorld(Vector2 point) => Vector2.Transform(point, WorldMatrix);

    public Vector2 WorldToLocal(Vector2 point) =>
        Matrix3x2.Invert(WorldMatrix, out var inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;

    private (Vector2 Position, float Rotation, Vector2 Scale) WorldPlace() => (Position, Rotation, WorldScale);

    private void SetWorldPlace((Vector2 Position, float Rotation, Vector2 Scale) place)
    {
        Position = place.Position;
        Rotation = place.Rotation;
        var above = _parent?.WorldScale ?? Vector2.One;
        LocalScale = new Vector2(above.X == 0 ? 0 : place.Scale.X / above.X, above.Y == 0 ? 0 : place.Scale.Y / above.Y);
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
