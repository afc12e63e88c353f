namespace Engine;

/// <summary>
/// Marks objects with an identity of their own (scene objects, components, assets): a copied record goes on pointing
/// to them, where everything else it holds is copied with it.
/// </summary>
public interface IShared;
