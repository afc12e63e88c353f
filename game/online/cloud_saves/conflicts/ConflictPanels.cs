/*
 * Puts the choice between two saves to the player and hands the answer to the conflict resolver. A
 * choice panel fills itself from the resolver's reason and overviews, so these must be gathered
 * before it is shown. Its buttons lead through Confirm to AccountLinkConfirmationPanel, which is
 * configured, then shown, while the choice panel hides. Confirming there calls the resolver for
 * the local or the remote save; closing it without confirming brings the choice panel back.
 */
using Vessick.CloudSaves.SaveFileOverview;

namespace Vessick.Presentation;

/// <summary>What the panels about a conflict of saves share: they speak for its resolver, and only an answer closes them.</summary>
public abstract class SaveChoicePanel : Panel, IInjectable
{
    private ICloudSavesService? _cloudSavesService;

    /// <summary>
    /// Looked up anew at each use, so Inject must have run first. A missing service throws here, a
    /// missing behaviour only where the caller uses the result.
    /// </summary>
    protected CloudSavesFileConflictResolver Resolver => _cloudSavesService!.GetExternalCloudBehaviour<CloudSavesFileConflictResolver>()!;

    public virtual void Inject(IResolver resolver) => _cloudSavesService = resolver.Resolve<ICloudSavesService>();
}

/// <summary>Says why there is a conflict, and has every choice confirmed.</summary>
public abstract class CloudSaveFileConflictPanel : SaveChoicePanel
{
    private const string Terms = "UIStatic/CloudSaveFileConflict/";

    [Stored] public Label? titleText;
    [Stored] public Label? descriptionText;

    public void OverwriteWithLocalSave() => Confirm(useRemote: false);

    public void OverwriteWithRemoteSave() => Confirm(useRemote: true);

    public void UpdateTitleAndTextBasedOffConflictReason()
    {
        if (Resolver.ActiveConflictReason == ConflictReason.NoConflict)
        {
            Log.Error("[CloudSaveFileConflictPanel] Error: Unable to update text for conflict: " + Resolver.ActiveConflictReason);
            return;
        }
        // What can be read now outranks the recorded reason: a conflict raised for another device
        // still gets the unreadable text when the remote overview failed. Doubt about the local
        // save comes next, and the other device is what remains.
        var why = !Resolver.CanReadSaveFileOverview(SaveFileOverviewTypes.Remote) ? "UnableToLoadRemoteData"
            : SaveDoubt.IsRaised ? "LocalSaveInDoubt"
            : "UserPlayedDifferentDevice";
        titleText!.Text = QvTranslation.Get($"{Terms}{why}/Title");
        descriptionText!.Text = QvTranslation.Get($"{Terms}{why}/Description").Replace("{0}", AuthenticatorPresentationUtils.GetActiveIdentityProviderString());
    }

    protected override void OnShow()
    {
        UpdateTitleAndTextBasedOffConflictReason();
        base.OnShow();
    }

    private void Confirm(bool useRemote)
    {
        var confirmationPanel = PanelManager.Instance.FindPanel<AccountLinkConfirmationPanel>()!;
        // Must come before Show, because the confirmation panel hides itself again when it has no
        // previous panel.
        confirmationPanel.ConfigureConfirmAccountLinkChoice(useRemote, this);
        confirmationPanel.Show();
        Hide();
    }
}

/// <summary>Shows both saves side by side; the one that is further has the bright button.</summary>
public class AccountLinkingChoicePanel : CloudSaveFileConflictPanel
{
    [Stored] public SaveInfoContainer _localSaveInfoContainer = null!;
    [Stored] public SaveInfoContainer _remoteSaveInfoContainer = null!;

    /// <summary>
    /// Swallows the back button, so pressing it leaves the question standing.
    /// </summary>
    public override void OnBackPressed() { }

    protected override void Initialise()
    {
        base.Initialise();
        _localSaveInfoContainer.ChooseCloudSaveButtonPressed += OverwriteWithLocalSave;
        _remoteSaveInfoContainer.ChooseCloudSaveButtonPressed += OverwriteWithRemoteSave;
    }

    protected override void OnShow()
    {
        base.OnShow();
        var local = Fill(_localSaveInfoContainer, SaveFileOverviewTypes.Local);
        var remote = Fill(_remoteSaveInfoContainer, SaveFileOverviewTypes.Remote);
        // The remote save has to be strictly further to be recommended. With equal progress, or
        // when either overview is missing, the local one gets the recommendation, so exactly one
        // of the two has it.
        var isRemoteFurther = local is not null && remote?.IsFurtherThan(local) == true;
        _localSaveInfoContainer.Recommend(!isRemoteFurther);
        _remoteSaveInfoContainer.Recommend(isRemoteFurther);
    }

    private SaveFileOverviewInfo? Fill(SaveInfoContainer container, SaveFileOverviewTypes type)
    {
        if (Resolver.TryGetSaveFileOverviewInfo(type, out var overview))
        {
            container.UpdateContainerInfo(overview);
            return overview;
        }
        Log.Error($"[AccountLinkingChoicePanel] Error: The overview of the {type} save cannot be read.");
        container.PopulateDummyValues();
        return null;
    }
}

/// <summary>The cloud's copy cannot be read: the player keeps this machine's tower, or decides later.</summary>
public class AccountLinkingNoChoicePanel : CloudSaveFileConflictPanel
{
    [Stored] public BaseButton _useLocalSaveButton = null!;
    [Stored] public BaseButton _notYetButton = null!;

    protected override void Initialise()
    {
        base.Initialise();
        _useLocalSaveButton.onClickActions += OverwriteWithLocalSave;
        // Hiding answers nothing: the resolver keeps the conflict recorded and saves stay
        // disabled.
        _notYetButton.onClickActions += Hide;
    }
}

/// <summary>Names what a choice gives up, and carries it out; closing it leads back to the choice.</summary>
public class AccountLinkConfirmationPanel : SaveChoicePanel
{
    private const string Terms = "UIStatic/SettingsPanel/LinkAccount/ChoiceConfirmation/";

    [Stored] public Localize _descriptionParams = null!;
    [Stored] public Image _keptIcon = null!;
    [Stored] public BaseButton _confirmButton = null!;

    /// <summary>
    /// The panel to go back to, and also the mark of an open question: null means that nothing was
    /// configured or that the question has been dealt with.
    /// </summary>
    private Panel? _previousPanel;
    private bool _useRemote;

    public void ConfigureConfirmAccountLinkChoice(bool useRemote, Panel previousPanel)
    {
        // Comes before the fields are set: ClosePanel takes _previousPanel, so a close carried out
        // after that would use up the new one.
        FinishClosing();
        (_useRemote, _previousPanel) = (useRemote, previousPanel);
        // This is the save being given up, so the opposite of the chosen one: with useRemote it is
        // the local overview. When it is null the episode reads "?", and giving up an unreadable
        // remote save has a text of its own.
        Resolver.TryGetSaveFileOverviewInfo(useRemote ? SaveFileOverviewTypes.Local : SaveFileOverviewTypes.Remote, out var lost);
        _keptIcon.Sprite = Kit.Picture(useRemote ? "icon-cloud" : "icon-device");
        _descriptionParams.SetParameter("PLATFORM", AuthenticatorPresentationUtils.GetActiveIdentityProviderString());
        _descriptionParams.SetParameter("EPISODE", lost?.CurrentEpisode ?? "?");
        _descriptionParams.Term = Terms + (useRemote ? "UseRemote" : lost is null ? "LocalOverUnreadable" : "Local");
    }

    protected override void Initialise()
    {
        base.Initialise();
        _confirmButton.onClickActions += Confirm;
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (_previousPanel is not null)
            return;
        Log.Error("[AccountLinkConfirmationPanel] Error: Trying to show panel when ConfigureConfirmAccountLinkChoice has not been called.");
        Hide();
    }

    protected override void ClosePanel()
    {
        // Finds a panel only when the choice was not confirmed; after Confirm the reference is
        // gone and nothing reopens.
        TakePrevious()?.Show(PanelBackButtonAction.Close);
        base.ClosePanel();
    }

    private Panel? TakePrevious()
    {
        // Reading and clearing go together, so whichever of Confirm and ClosePanel comes first
        // gets the panel and the other gets null.
        var previous = _previousPanel;
        _previousPanel = null;
        return previous;
    }

    private void Confirm()
    {
        // A second press finds null and stops, so one configuration reaches the resolver at most
        // once. Taking the panel before Hide also keeps ClosePanel from bringing back the choice
        // that was just settled.
        if (TakePrevious() is null)
            return;
        Hide();
        if (_useRemote)
            Resolver.ResolveConflictUsingRemoteSave();
        else
            Resolver.ResolveConflictUsingLocalSave();
    }
}
