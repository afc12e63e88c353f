using System.Collections;

namespace Vessick.Presentation;

/// <summary>Tells that the game could not be loaded; whoever shows it tries again when it has been closed.</summary>
public class LoadingFailedPanel : Panel
{
    [Stored] public Localize? title;
    [Stored] public Localize? description;

    /// <summary>Says what the player can do about a failure that trying again will not cure.</summary>
    public void Explain(Exception failure)
    {
        if (failure is not DamagedSaveException)
            return;
        title!.Term = "UIStatic/SaveUnreadable/Title";
        description!.Term = "UIStatic/SaveUnreadable/Description";
    }

    /// <summary>Leaves the current scene for another. One that cannot be built is told of and tried again, for as long as the player likes.</summary>
    public static IEnumerator InsistOnScene(string sceneName)
    {
        while (true)
        {
            var load = GameHost.Current.Scenes.Load(sceneName);
            yield return load.Finished;
            if (load.Scene is not null)
                yield break;
            yield return PanelManager.Instance.ShowUntilHidden<LoadingFailedPanel>(PanelBackButtonAction.Ignore);
        }
    }
}
