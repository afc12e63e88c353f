using System.Numerics;

namespace Engine;

/// <summary>A bone of one figure, as it stands now.</summary>
public sealed class Bone
{
    internal Bone(string name) => Name = name;

    public string Name { get; }

    /// <summary>From the bone to the coordinates of the skeleton's object.</summary>
    public Matrix3x2 Matrix { get; internal set; } = Matrix3x2.Identity;

    /// <summary>In the coordinates of the skeleton's object.</summary>
    public Vector2 Position => Matrix.Translation;

    /// <summary>Relative to the parent bone, in the units of the skeleton's object.</summary>
    public Vector2 LocalPosition { get; internal set; }
}

/// <summary>How one figure stands: worked out when somebody looks, so that a figure out of sight costs next to nothing.</summary>
internal sealed class SkeletonPose
{
    private readonly SkeletonRig _rig;
    private readonly Bone[] _bones;
    private readonly BoneChange[] _changes;
    private readonly BoneChange[] _shown;
    private readonly BoneChange[] _before;
    private readonly Matrix3x2[] _matrices;
    private readonly string?[] _parts;
    private readonly string?[] _fixed;
    private readonly float[] _alphas;
    private readonly SkinPart?[] _worn;
    private SkeletonSkin _skin;
    private TrackEntry? _blended;
    private float _blendTime;
    private Rect? _bounds;

    public SkeletonPose(SkeletonRig rig, SkeletonSkin skin)
    {
        _rig = rig;
        _skin = skin;
        _bones = Array.ConvertAll(rig.Bones, bone => new Bone(bone.Name));
        _changes = new BoneChange[_bones.Length];
        _shown = new BoneChange[_bones.Length];
        _before = new BoneChange[_bones.Length];
        _matrices = new Matrix3x2[_bones.Length];
        _parts = new string?[rig.Slots.Length];
        _fixed = new string?[rig.Slots.Length];
        _alphas = new float[rig.Slots.Length];
        _worn = new SkinPart?[rig.Slots.Length];
        Reset();
    }

    /// <summary>Whether bones and parts are as the tracks want them now.</summary>
    public bool IsPlaced { get; private set; }

    public SkeletonSkin Skin
    {
        set
        {
            _skin = value;
            Spoil();
        }
    }

    /// <summary>Around all parts that are worn.</summary>
    public Rect Bounds
    {
        get
        {
            if (_bounds is { } known)
                return known;
            _bounds = BoundsOf([]) ?? default;
            return _bounds.Value;
        }
    }

    /// <summary>Around what is worn in some slots, or in all when none is named.</summary>
    public Rect? BoundsOf(ReadOnlySpan<string> slots)
    {
        Rect? around = null;
        for (var i = 0; i < _worn.Length; i++)
        {
            if (_worn[i] is not { } part || !(slots.IsEmpty || slots.Contains(_rig.Slots[i].Name)))
                continue;
            var rect = part.Sprite.Bounds.Transformed(part.ToJoint * _bones[_rig.Slots[i].Bone].Matrix);
            around = around is { } others ? Rect.Around(others, rect) : rect;
        }
        return around;
    }

    public void Reset()
    {
        Array.Fill(_changes, BoneChange.None);
        UndressAll();
        _blended = null;
        Spoil();
    }

    /// <summary>Keeps the pose that is shown now, to blend from it into a new animation.</summary>
    public void Blend(TrackEntry next)
    {
        _shown.CopyTo(_before, 0);
        _blended = next;
        _blendTime = 0;
        Spoil();
    }

    public void Advance(float seconds)
    {
        _blendTime += seconds;
        Spoil();
    }

    /// <summary>Has everything worked out anew when somebody looks next.</summary>
    public void Spoil()
    {
        IsPlaced = false;
        _bounds = null;
    }

    public void Fix(string slot, string? part)
    {
        if (_rig.SlotIndex(slot) is >= 0 and var index)
            _fixed[index] = part;
        Spoil();
    }

    public Bone? Bone(string name)
    {
        var index = _rig.BoneIndex(name);
        return index < 0 ? null : _bones[index];
    }

    public void Place(List<SkeletonTrack> tracks, float pixelSize, bool flip)
    {
        IsPlaced = true;
        Animate(tracks);
        var scale = _skin.Scale * pixelSize;
        var whole = Matrix3x2.CreateScale(flip ? -scale : scale, scale);
        for (var i = 0; i < _bones.Length; i++)
        {
            var bone = _skin.Bones[i];
            ref var change = ref _shown[i];
            var place = bone.Position + change.Move;
            var (sin, cos) = MathF.SinCos((bone.Rotation + change.Rotation) * MathF.PI / 180);
            var own = new Matrix3x2(cos * change.Scale.X, sin * change.Scale.X, -sin * change.Scale.Y, cos * change.Scale.Y, place.X, place.Y);
            _matrices[i] = bone.Parent < 0 ? own : own * _matrices[bone.Parent];
            _bones[i].Matrix = _matrices[i] * whole;
            _bones[i].LocalPosition = place * scale;
        }
        for (var i = 0; i < _worn.Length; i++)
            _worn[i] = _skin.Find(_fixed[i] ?? _parts[i]);
    }

    public void Draw(Brush brush, Color color, Dictionary<Sprite, Sprite>? swapped)
    {
        for (var i = 0; i < _worn.Length; i++)
            if (_worn[i] is { } part && _alphas[i] > 0)
                brush.Picture(swapped?.GetValueOrDefault(part.Sprite) ?? part.Sprite, part.ToJoint * _bones[_rig.Slots[i].Bone].Matrix, color.WithAlpha(color.A * _alphas[i]));
    }

    private void Animate(List<SkeletonTrack> tracks)
    {
        for (var i = 0; i < tracks.Count; i++)
        {
            if (tracks[i].Current is not { } entry)
                continue;
            if (i == 0)
            {
                // What this animation leaves alone goes back to the resting stance.
                Array.Fill(_changes, BoneChange.None);
                UndressAll();
            }
            entry.Source.Pose(entry.AnimationTime, _changes);
            entry.Source.Dress(entry.AnimationTime, _parts, _alphas);
        }
        _changes.CopyTo(_shown, 0);
        if (_blended is null)
            return;
        if (_blendTime >= _blended.MixSeconds)
        {
            _blended = null;
            return;
        }
        for (var i = 0; i < _shown.Length; i++)
            _shown[i] = BoneChange.Lerp(_before[i], _changes[i], _blendTime / _blended.MixSeconds);
    }

    private void UndressAll()
    {
        Array.Fill(_alphas, 1);
        for (var i = 0; i < _parts.Length; i++)
            _parts[i] = _rig.Slots[i].Part;
    }
}
