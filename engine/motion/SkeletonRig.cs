/*
 * Turns a rig's JSON into bones, slots and keyed animations, and works out what an animation does
 * at a given time. Bones and slots are read first, because animations refer to them by index;
 * WithAnimationsIn then fills a new rig with the animations. SkeletonPose hands its own arrays,
 * ordered like Bones and Slots, to Pose and Dress, which overwrite just the entries the animation
 * has keys for. The values between keys come from KeyLine. No playback time is kept here, so
 * figures at different moments can share one rig.
 */
using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>The bones, the drawing order and the animations that many figures share.</summary>
internal sealed class SkeletonRig
{
    private readonly Dictionary<string, SkeletonAnimation> _animations = new(StringComparer.Ordinal);

    private SkeletonRig(RigBone[] bones, RigSlot[] slots)
    {
        Bones = bones;
        Slots = slots;
    }

    public RigBone[] Bones { get; }

    public RigSlot[] Slots { get; }

    public IReadOnlyCollection<string> AnimationNames => _animations.Keys;

    public static SkeletonRig Read(byte[] json)
    {
        using var file = JsonDocument.Parse(json);
        var root = file.RootElement;
        var bones = new List<RigBone>();
        foreach (var bone in root.GetProperty("bones").EnumerateArray())
        {
            // The search covers just the bones read so far, so a parent must stand before its
            // children in the file; otherwise it gets -1, like a bone without a parent.
            // SkeletonPose relies on this order, as it multiplies by the parent's finished matrix.
            var parent = bone.GetProperty("parent").GetString();
            bones.Add(new RigBone(
                bone.GetProperty("name").GetString()!,
                parent is null ? -1 : bones.FindIndex(b => b.Name == parent),
                new Vector2(bone.GetProperty("x").GetSingle(), bone.GetProperty("y").GetSingle()),
                bone.GetProperty("rotation").GetSingle()));
        }
        var slots = new List<RigSlot>();
        foreach (var slot in root.GetProperty("slots").EnumerateArray())
        {
            var bone = slot.GetProperty("bone").GetString();
            // The order of the file is kept, and SkeletonPose draws in it. The bone must exist,
            // since the pose uses this index directly.
            slots.Add(new RigSlot(slot.GetProperty("name").GetString()!, bones.FindIndex(b => b.Name == bone), slot.GetProperty("part").GetString()));
        }
        return new SkeletonRig([.. bones], [.. slots]).WithAnimationsIn(root);
    }

    /// <summary>The same bones and slots with the animations of a rig's file. An animation that is a text is another name for an earlier one; with a time beside it, that one's beginning.</summary>
    public SkeletonRig WithAnimationsIn(JsonElement file)
    {
        // The new rig shares the bone and slot arrays, so indices stay valid, but starts without
        // animations. The rig it is called on stays unchanged for the figures that use it.
        var rig = new SkeletonRig(Bones, Slots);
        var animations = file.GetProperty("animations");
        foreach (var animation in animations.EnumerateObject())
        {
            // A text finds only animations already read and throws for a later name; it shares the
            // same object, whose Name stays that of the target. An array such as ["walk", 0.4]
            // reads the keys of "walk" again from the file, so "walk" may stand later, but must
            // itself be an object.
            rig._animations[animation.Name] = animation.Value.ValueKind switch
            {
                JsonValueKind.String => rig._animations[animation.Value.GetString()!],
                JsonValueKind.Array => SkeletonAnimation.Read(animation.Name, animations.GetProperty(animation.Value[0].GetString()!), rig, animation.Value[1].GetSingle()),
                _ => SkeletonAnimation.Read(animation.Name, animation.Value, rig),
            };
        }
        return rig;
    }

    public SkeletonAnimation? Find(string animation) => _animations.GetValueOrDefault(animation);

    /// <summary>Asked in every frame by whatever follows a bone.</summary>
    public int BoneIndex(string name)
    {
        // A plain loop allocates nothing, unlike a lambda that captures the name.
        for (var i = 0; i < Bones.Length; i++)
            if (Bones[i].Name == name)
                return i;
        return -1;
    }

    public int SlotIndex(string name) => Array.FindIndex(Slots, slot => slot.Name == name);
}

/// <summary>
/// Parent is an index into the rig's bones, or -1; Position is relative to that parent and Rotation
/// is in degrees.
/// </summary>
internal sealed record RigBone(string Name, int Parent, Vector2 Position, float Rotation);

/// <summary>
/// Part is worn while no animation decides otherwise; null leaves the slot empty.
/// </summary>
internal sealed record RigSlot(string Name, int Bone, string? Part);

/// <summary>What one bone does beyond its resting stance: a turn and a way that are added, a scale that multiplies.</summary>
internal struct BoneChange
{
    public float Rotation;
    public Vector2 Move;
    public Vector2 Scale;

    /// <summary>
    /// A default BoneChange has a scale of zero and would shrink the bone to a point, so resting
    /// needs this value.
    /// </summary>
    public static readonly BoneChange None = new() { Scale = Vector2.One };

    /// <summary>
    /// Degrees are blended as plain numbers, not by the shorter way round: halfway from 350 to 10
    /// is 180.
    /// </summary>
    public static BoneChange Lerp(in BoneChange from, in BoneChange to, float share) => new()
    {
        Rotation = from.Rotation + (to.Rotation - from.Rotation) * share,
        Move = Vector2.Lerp(from.Move, to.Move, share),
        Scale = Vector2.Lerp(from.Scale, to.Scale, share),
    };
}

/// <summary>One animation of a rig.</summary>
internal sealed class SkeletonAnimation
{
    private readonly List<BoneTrack> _bones = [];
    private readonly List<(int Slot, float[] Times, string?[] Parts)> _parts = [];
    private readonly List<(int Slot, KeyLine Alpha)> _alphas = [];

    private SkeletonAnimation(string name, float seconds, bool loops)
    {
        Name = name;
        Seconds = seconds;
        Loops = loops;
    }

    public string Name { get; }

    public float Seconds { get; }

    /// <summary>Whether the animation was made to go round.</summary>
    public bool Loops { get; }

    public (float Time, string Name)[] Events { get; private set; } = [];

    public static SkeletonAnimation Read(string name, JsonElement json, SkeletonRig rig, float? until = null)
    {
        // A given end replaces the duration alone; keys and events beyond it are still read.
        var animation = new SkeletonAnimation(name, until ?? json.GetProperty("duration").GetSingle(), json.GetProperty("loop").GetBoolean());
        if (json.TryGetProperty("tracks", out var tracks))
            foreach (var track in tracks.EnumerateObject())
                if (rig.BoneIndex(track.Name) is >= 0 and var bone)
                    animation._bones.Add(new BoneTrack(bone, Line(track.Value, "rotate", 1), Line(track.Value, "move", 2), Line(track.Value, "scale", 2)));
        if (json.TryGetProperty("slots", out var slots))
            foreach (var slot in slots.EnumerateObject())
                animation.ReadSlot(rig.SlotIndex(slot.Name), slot.Value);
        // Sorted by time, whatever the order in the file; events at the same time keep their order
        // there.
        if (json.TryGetProperty("events", out var events))
            animation.Events = [.. events.EnumerateArray().Select(e => (e[0].GetSingle(), e[1].GetString()!)).OrderBy(e => e.Item1)];
        return animation;
    }

    /// <summary>Writes what the animation does to its bones at a time; the others are left alone.</summary>
    public void Pose(float time, BoneChange[] pose)
    {
        // Replaces the bone's whole change, so a later track overrides an earlier one even in a
        // turn, move or scale it has no keys for.
        foreach (var track in _bones)
            pose[track.Bone] = track.At(time);
    }

    /// <summary>Writes the parts and alphas that the animation decides.</summary>
    public void Dress(float time, string?[] parts, float[] alphas)
    {
        foreach (var (slot, times, names) in _parts)
        {
            // Parts switch without blending. With keys at 0, 0.5 and 1, a time of 0.7 steps back
            // from key 2 to key 1; before the first key, the first one holds.
            var key = names.Length - 1;
            while (key > 0 && time < times[key])
                key--;
            parts[slot] = names[key];
        }
        foreach (var (slot, alpha) in _alphas)
            alphas[slot] = alpha.At(time).X;
    }

    private void ReadSlot(int slot, JsonElement json)
    {
        if (slot < 0)
            return;
        // A null name is kept as a key that empties the slot.
        if (json.TryGetProperty("part", out var part))
            _parts.Add((slot, [.. part.EnumerateArray().Select(key => key[0].GetSingle())], [.. part.EnumerateArray().Select(key => key[1].GetString())]));
        if (Line(json, "alpha", 1) is { } alpha)
            _alphas.Add((slot, alpha));
    }

    /// <summary>
    /// An empty list counts as a missing one, because KeyLine.At needs at least one key.
    /// </summary>
    private static KeyLine? Line(JsonElement json, string name, int numbers) =>
        json.TryGetProperty(name, out var keys) && keys.GetArrayLength() > 0 ? KeyLine.Read(keys, numbers) : null;

    private sealed record BoneTrack(int Bone, KeyLine? Rotation, KeyLine? Move, KeyLine? Scale)
    {
        public BoneChange At(float time) => new()
        {
            Rotation = Rotation?.At(time).X ?? 0,
            Move = Move?.At(time) ?? Vector2.Zero,
            Scale = Scale?.At(time) ?? Vector2.One,
        };
    }
}

/// <summary>One or two numbers over time, eased from each key to the next.</summary>
internal sealed class KeyLine
{
    private readonly float[] _times;
    private readonly Vector2[] _values;
    /// <summary>
    /// Each ease belongs to the stretch that begins at its key, so the last one has no effect.
    /// </summary>
    private readonly Ease[] _eases;

    private KeyLine(int count)
    {
        _times = new float[count];
        _values = new Vector2[count];
        _eases = new Ease[count];
    }

    public static KeyLine Read(JsonElement keys, int numbers)
    {
        var line = new KeyLine(keys.GetArrayLength());
        for (var i = 0; i < line._times.Length; i++)
        {
            var key = keys[i];
            line._times[i] = key[0].GetSingle();
            line._values[i] = new Vector2(key[1].GetSingle(), numbers > 1 ? key[2].GetSingle() : 0);
            // The ease's name is optional and follows the numbers: in [0.5, 30, "in"] with one
            // number it is at index 2, while [0.5, 30] gets InOutQuad.
            line._eases[i] = key.GetArrayLength() <= numbers + 1 ? Ease.InOutQuad : key[numbers + 1].GetString() switch
            {
                "linear" => Ease.Linear,
                "in" => Ease.InQuad,
                "out" => Ease.OutQuad,
                _ => Ease.InOutQuad,
            };
        }
        return line;
    }

    public Vector2 At(float time)
    {
        if (time <= _times[0])
            return _values[0];
        // Times must ascend. Between keys at 1 and 3, a time of 1.5 gives a share of 0.25 before
        // easing. Two keys at the same time make a jump: the strict comparison passes over the
        // empty stretch, so nothing is divided by zero.
        for (var i = 1; i < _times.Length; i++)
        {
            if (time < _times[i])
                return Vector2.Lerp(_values[i - 1], _values[i], _eases[i - 1].At((time - _times[i - 1]) / (_times[i] - _times[i - 1])));
        }
        return _values[^1];
    }
}
