namespace Vessick.Presentation;

/// <summary>Takes its object along into the next scene, once: a later one goes again.</summary>
public class PersistentPanelManagerObject : PersistentSingleton<PersistentPanelManagerObject>
{
    /// <summary>The way ends in the game scene: from then on the object is a part of that, and goes with it.</summary>
    public static void Arrive()
    {
        if (Exists)
            GameHost.Current.Scenes.Active.Add(Instance.Object);
    }
}
