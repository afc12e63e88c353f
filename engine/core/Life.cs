using System.Diagnostics.CodeAnalysis;

namespace Engine;

public static class Life
{
    /// <summary>False for null and for anything destroyed, from the moment of the destroying call on.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? reference) => reference switch
    {
        null => false,
        Component component => !component.IsDestroyed,
        SceneObject sceneObject => !sceneObject.IsDestroyed,
        _ => true,
    };
}
