namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>The base of the backend's clients: components of which one of each class lives as long as the game.</summary>
public abstract class NetworkingSingleton<T> : Harrowdell.Utils.Singleton<T> where T : Component
{
    protected override void Created()
    {
        base.Created();
        if (this.IsAlive())
            Setup();
        else
            Log.Warning("Tried to create a duplicate T. Destroying this duplicate.");
    }

    /// <summary>What the one client does when it comes to life; a duplicate never gets here.</summary>
    protected virtual void Setup() { }
}
