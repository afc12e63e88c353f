using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>A figure as it lies on disk: the bones, drawing order and animations of a rig, worn by one skin or several.</summary>
public sealed class SkeletonData : IShared
{
    private readonly List<SkeletonSkin> _skins = [];

    private SkeletonData(string name, SkeletonRig rig)
    {
        Name = name;
        Rig = rig;
    }

    /// <summary>The name of the first skin.</summary>
    public string Name { get; }

    public IReadOnlyCollection<string> Animations => Rig.AnimationNames;

    public IEnumerable<string> Skins => _skins.Select(skin => skin.Name);

    internal SkeletonRig Rig { get; private set; }

    /// <summary>Reads a figure of the content by its id ("snib"); none when there is none.</summary>
    public static SkeletonData? Load(AssetSystem assets, string id)
    {
        if (assets.Read($"characters/{id}/{id}.skin.json") is not { } skin)
            return null;
        using var file = JsonDocument.Parse(skin);
        return assets.Find($"rig:{file.RootElement.GetProperty("rig").GetString()}") is SkeletonRig rig
            ? Read(rig, skin, part => assets.Picture($"characters/{id}/{Path.GetFileNameWithoutExtension(part)}"))
            : null;
    }

    /// <summary>Reads a rig and the skin that wears it; <paramref name="picture"/> finds the picture of a part's file.</summary>
    public static SkeletonData Read(byte[] rigJson, byte[] skinJson, Func<string, Sprite?> picture) =>
        Read(SkeletonRig.Read(rigJson), skinJson, picture);

    /// <summary>From now on this figure, and no other of its rig, has the animations of another rig's file.</summary>
    public void TakeAnimationsOf(byte[] rigJson)
    {
        using var file = JsonDocument.Parse(rigJson);
        Rig = Rig.WithAnimationsIn(file.RootElement);
    }

    public bool HasAnimation(string name) => Rig.Find(name) is not null;

    /// <summary>Seconds; 0 for an unknown animation.</summary>
    public float Length(string animation) => Rig.Find(animation)?.Seconds ?? 0;

    /// <summary>The skin of a name, or the first one.</summary>
    internal SkeletonSkin Skin(string? name) => _skins.Find(skin => skin.Name == name) ?? _skins[0];

    internal bool HasSkin(string name) => _skins.Exists(skin => skin.Name == name);

    private static SkeletonData Read(SkeletonRig rig, byte[] skinJson, Func<string, Sprite?> picture)
    {
        var skins = SkeletonSkin.Read(skinJson, rig, picture);
        var data = new SkeletonData(skins[0].Name, rig);
        data._skins.AddRange(skins);
        return data;
    }
}

/// <summary>The parts that a figure wears, and the bones that are longer or stand elsewhere than the rig's.</summary>
internal sealed class SkeletonSkin
{
    private readonly Dictionary<string, SkinPart> _parts = new(StringComparer.Ordinal);

    private SkeletonSkin(string name, float scale, RigBone[] bones)
    {
        Name = name;
        Scale = scale;
        Bones = bones;
    }

    public string Name { get; }

    public float Scale { get; }

    /// <summary>The rig's bones, in its order, as this skin has them.</summary>
    public RigBone[] Bones { get; }

    public IEnumerable<Sprite> Pictures => _parts.Values.Select(part => part.Sprite).Distinct();

    /// <summary>The skin of a file, and after it those that differ from it in some parts.</summary>
    public static List<SkeletonSkin> Read(byte[] json, SkeletonRig rig, Func<string, Sprite?> picture)
    {
        using var file = JsonDocument.Parse(json);
        var root = file.RootElement;
        var bones = rig.Bones.ToArray();
        if (root.TryGetProperty("bones", out var changed))
        {
            foreach (var bone in changed.EnumerateObject())
            {
                var index = rig.BoneIndex(bone.Name);
                if (index < 0)
                    continue;
                var turn = bone.Value.GetArrayLength() > 2 ? bone.Value[2].GetSingle() : 0;
                bones[index] = bones[index] with
                {
                    Position = new Vector2(bone.Value[0].GetSingle(), bone.Value[1].GetSingle()),
                    Rotation = bones[index].Rotation + turn,
                };
            }
        }
        var scale = root.TryGetProperty("scale", out var size) ? size.GetSingle() : 1;
        var skin = new SkeletonSkin(root.GetProperty("id").GetString()!, scale, bones);
        List<SkeletonSkin> skins = [skin.Wear(root.GetProperty("parts"), picture)];
        if (root.TryGetProperty("skins", out var others))
            foreach (var other in others.EnumerateObject())
                skins.Add(new SkeletonSkin(other.Name, scale, bones).Wear(root.GetProperty("parts"), picture).Wear(other.Value, picture));
        return skins;
    }

    public SkinPart? Find(string? part) => part is null ? null : _parts.GetValueOrDefault(part);

    /// <summary>A part that is null is taken off.</summary>
    private SkeletonSkin Wear(JsonElement parts, Func<string, Sprite?> picture)
    {
        foreach (var part in parts.EnumerateObject())
        {
            _parts.Remove(part.Name);
            if (part.Value.ValueKind == JsonValueKind.Null || picture(part.Value.GetProperty("file").GetString()!) is not { } sprite)
                continue;
            var pivot = part.Value.GetProperty("pivot");
            // The joint is measured from the upper left corner downwards, pictures are drawn from their pivot upwards.
            var joint = new Vector2(pivot[0].GetSingle() - sprite.Pivot.X * sprite.Size.X, (1 - sprite.Pivot.Y) * sprite.Size.Y - pivot[1].GetSingle());
            _parts[part.Name] = new SkinPart(sprite, Matrix3x2.CreateTranslation(-joint));
        }
        return this;
    }
}

/// <summary>A picture and the way from its pivot to the joint at which it hangs.</summary>
internal sealed record SkinPart(Sprite Sprite, Matrix3x2 ToJoint);
