namespace Marrowby.Common;

public static partial class Utils
{
    /// <summary>Puts objects into the scene that no builder placed there.</summary>
    public static class AutoInstantiate
    {
        /// <summary>Makes an object from a template and gives it the template's name.</summary>
        public static bool FromPrefab(string? name, out SceneObject? made)
        {
            made = null;
            if (string.IsNullOrEmpty(name))
                return false;
            if (Template.Named(name) is not { } template)
            {
                Log.Error($"AutoInstantiate Failed. Unable to Load Prefab with name: {name}");
                return false;
            }
            made = template.Instantiate();
            made.Name = name;
            GameHost.Current.Scenes.Active.Add(made);
            return true;
        }

        public static bool FromPrefab(string? name) => FromPrefab(name, out _);

        /// <summary>Makes an object that is named after the component it carries.</summary>
        public static bool FromScript<T>(out T? component, bool dontDestroyOnLoad = true) where T : Component, new()
        {
            var scenes = GameHost.Current.Scenes;
            component = (dontDestroyOnLoad ? scenes.Kept : scenes.Active).Add(typeof(T).FullName!).Add<T>();
            // A second singleton, for one, does not survive its own creation.
            if (component.IsAlive())
                return true;
            Log.Error($"AutoInstantiate Script: {typeof(T).FullName} failed");
            component = null;
            return false;
        }

        public static bool FromScript<T>(bool dontDestroyOnLoad = true) where T : Component, new() => FromScript<T>(out _, dontDestroyOnLoad);
    }
}
