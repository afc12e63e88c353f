using System.Collections;

namespace Vessick.Presentation;

/// <summary>Tells that the game could not be loaded; whoever shows it tries again when it has been closed.</summary>
public class LoadingFailedPanel : Panel
{
    [Stored] public Localize? title;
    [Stored] public Localize? description;

    /// <summary>These two stand in place of the close button when there is a choice.</summary>
    [Stored] public BaseButton? retryButton;
    [Stored] public BaseButton? backupButton;

    private bool _wantsBackup;

    /// <summary>Says what the player can do about a failure, and offers the backup where there is one to go back to.</summary>
    public void ShowFailure(Exception failure, Action retry, Action? goBackToBackup) => Show(
        goBackToBackup is not null ? "BackupOffer" : failure is DamagedSaveException ? "SaveUnreadable" : "LoadingFailed", retry, goBackToBackup);

    public void ShowSavingFailed(Action retry) => Show("ReloadWaits", retry, null);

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

    protected override void Initialise()
    {
        base.Initialise();
        retryButton?.onClickActions += ClosePanel;
        backupButton?.onClickActions += ChooseBackup;
    }

    protected override void Deinitialise()
    {
        backupButton?.onClickActions -= ChooseBackup;
        retryButton?.onClickActions -= ClosePanel;
        base.Deinitialise();
    }

    private void Show(string trouble, Action retry, Action? goBackToBackup)
    {
        title!.Term = $"UIStatic/{trouble}/Title";
        description!.Term = $"UIStatic/{trouble}/Description";
        closeButton!.Object.Active = goBackToBackup is null;
        retryButton!.Object.Active = backupButton!.Object.Active = goBackToBackup is not null;
        _wantsBackup = false;
        Show(() => (_wantsBackup ? goBackToBackup! : retry)(), PanelBackButtonAction.Ignore);
    }

    private void ChooseBackup()
    {
        _wantsBackup = true;
        ClosePanel();
    }
}
