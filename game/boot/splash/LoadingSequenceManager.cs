using System.Collections;

namespace Vessick.Presentation;

/// <summary>The first scene: shows the splash, asks once for the player's consent, and leads into the game.</summary>
public class LoadingSequenceManager : Component
{
    /// <summary>How long the splash stays once the assets are ready, in seconds.</summary>
    [Stored] public float splashTime = 2;

    /// <summary>Content folders whose records the game needs first: they are read while the player looks at the splash anyway.</summary>
    [Stored] public string[] foldersToReadAhead = [];

    protected override void Started() => StartRoutine(Run());

    /// <summary>Whoever else hears the back button comes with the game.</summary>
    protected override void Update()
    {
        if (Input.WasBackPressed && PanelManager.Instance.TryGetActivePanel(out var panel))
            panel!.OnBackPressed();
    }

    private IEnumerator Run()
    {
        Screen.Info.StaysAwake = true;
        while (!AddressableManager.ForcedInstance.IsInitialised)
            yield return null;
        StartRoutine(ReadAhead());
        yield return Wait.Seconds(splashTime);
        if (!PrivacyPolicyPanel.HasAgreedToPanel)
            yield return PanelManager.Instance.ShowUntilHidden<PrivacyPolicyPanel>(PanelBackButtonAction.Close);
        var mayNeedDownload = AddressableExtensions.GetStageIndex() >= AddressableExtensions.EndOfFtueStageIndex;
        yield return LoadingFailedPanel.InsistOnScene(mayNeedDownload ? DownloadScene.Name : GameScene.Name);
    }

    /// <summary>One folder a frame, so that the figures go on moving.</summary>
    private IEnumerator ReadAhead()
    {
        foreach (var folder in foldersToReadAhead)
        {
            yield return null;
            Engine.Assets.System.Records(folder);
        }
    }
}
