namespace Marrowby.Addressables;

/// <summary>Makes objects from templates of the content, which stay loaded as long as the objects live.</summary>
public static class AddressablePrefabInstantiator
{
    /// <summary>Takes the key of a template: "template:rooms/lamp_works". The object belongs to no scene until it is given a parent.</summary>
    public static async Task<SceneObject> InstantiatePrefabAsync(string key)
    {
        var template = await Engine.Assets.System.Load<Template>(key) ?? throw new KeyNotFoundException($"There is no template \"{key}\".");
        var made = template.Instantiate();
        made.Add<SelfCleanup>().Key = key;
        return made;
    }
}

/// <summary>Gives the template of its object back when the object is destroyed.</summary>
public class SelfCleanup : Component
{
    public string Key { get; set; } = "";

    protected override void Destroyed() => Engine.Assets.System.Release(Key);
}
