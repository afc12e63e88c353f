using System.Diagnostics.CodeAnalysis;

namespace Vessick.Common;

/// <summary>Finds or makes a child by its name.</summary>
public static class TransformExtensions
{
    public static bool ChildTransformExists(this SceneObject rootTransform, string transformName, [NotNullWhen(true)] out SceneObject? transformFound)
    {
        transformFound = rootTransform.Child(transformName);
        return transformFound != null;
    }

    public static SceneObject CreateUniqueChildTransform(this SceneObject rootTransform, string transformName) => new(transformName, rootTransform);

    public static SceneObject GetOrCreateChildTransformFromName(this SceneObject rootTransform, string transformName) =>
        rootTransform.Child(transformName) ?? rootTransform.CreateUniqueChildTransform(transformName);
}

public static class ImageExtensions
{
    /// <summary>Moves an image so that the marked point of its sprite, not that of its box, lies on the anchor.</summary>
    public static void AlignSpritePivot(this Image image)
    {
        var box = image.Box;
        var shift = (image.Sprite!.Pivot - box.Pivot) * box.Size;
        var reach = box.Size * box.Pivot;
        box.OffsetMin = -reach - shift;
        box.OffsetMax = reach - shift;
    }
}

public static class ParticleSystemExtensions
{
    public static void SetSimulationSpeed(this Particles ps, float value) => ps.Speed = value;
}
