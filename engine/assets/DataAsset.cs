namespace Engine;

/// <summary>An asset that holds nothing but the designers' values. Others refer to it; a copied record keeps pointing to it.</summary>
public abstract class DataAsset : IShared
{
    /// <summary>The name under which it was loaded.</summary>
    public string Name { get; set; } = "";
}
