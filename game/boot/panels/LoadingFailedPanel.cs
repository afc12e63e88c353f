using System.Collections;

namespace Vessick.Presentation;

/// <summary>Tells that the game could not be loaded; whoever shows it tries again when it has been closed.</summary>
public class LoadingFailedPanel : Panel
{
    [Stored] public Localize? title;
    [Stored] public Localize? description;

    /// <summary>These two stand in place of the close button when there is a choice.</summary>
    [Stored] public BaseButton? retryButton;
    [Stored] public BaseButton? otherSaveButton;

    private bool _wantsOtherSave;

    /// <summary>Says what the player can do about a failure. Only a save that may be the cause is worth giving up: for the backup, or without one for the cloud's copy.</summary>
    public void ShowFailure(Exception failure, Action retry, Action? goBackToBackup, Action goToCloud)
    {
        if (failure is LockedSaveException && goBackToBackup is null)
            Show("SaveLocked", retry, null);
        else if (failure is NotImplementedException)
            Show("SaveTooNew", retry, null);
        else if (goBackToBackup is not null)
            Show("BackupOffer", retry, goBackToBackup);
        else if (failure is DamagedSaveException)
            Show("SaveUnreadable", retry, goToCloud);
        else
            Show("LoadingFailed", retry, null);
    }

    public void ShowSavingFailed(Action retry) => Show("ReloadWaits", retry, null);

    /// <summary>Leaves the current scene for another. One that cannot be built is told of and tried again, for as long as the player likes.</summary>
    public static IEnumerator InsistOnScene(string sceneName)
    {
        while (true)
        {
            var load = GameHost.Current.Scenes.Load(sceneName);
            yield return load.Finished;
            if (load.Scene is not null || !ContentCheck.InsistOnWhole())
                yield break;
            yield return PanelManager.Instance.ShowUntilHidden<LoadingFailedPanel>(PanelBackButtonAction.Ignore);
        }
    }

    protected override void Initialise()
    {
        base.Initialise();
        retryButton?.onClickActions += ClosePanel;
        otherSaveButton?.onClickActions += ChooseOtherSave;
    }

    protected override void Deinitialise()
    {
        otherSaveButton?.onClickActions -= ChooseOtherSave;
        retryButton?.onClickActions -= ClosePanel;
        base.Deinitialise();
    }

    private void Show(string trouble, Action retry, Action? goToOtherSave)
    {
        title!.Term = $"UIStatic/{trouble}/Title";
        description!.Term = $"UIStatic/{trouble}/Description";
        closeButton!.Object.Active = goToOtherSave is null;
        retryButton!.Object.Active = otherSaveButton!.Object.Active = goToOtherSave is not null;
        if (goToOtherSave is not null)
            otherSaveButton.Object.FindBelow<Localize>(includeInactive: true)!.Term = $"UIStatic/{trouble}/Button";
        _wantsOtherSave = false;
        Show(() => (_wantsOtherSave ? goToOtherSave! : retry)(), PanelBackButtonAction.Ignore);
    }

    private void ChooseOtherSave()
    {
        _wantsOtherSave = true;
        ClosePanel();
    }
}
