/*
 * Shows load progress on a covering panel, with a plain version and one dressed for a live event.
 * Progress reports arrive through UpdateProgress, which the event version narrows to the slider
 * alone. Before the event version is shown, ConfigureForActiveEvent must find a theme and a look
 * for the scheduled event; its false result tells the caller to use another panel. Showing and
 * hiding move the picture between the panel and the panel's parent, so that it can fade out after
 * the panel itself is hidden.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Covers the screen while the game loads, and tells how far it is.</summary>
public class LoadingPanel : Panel
{
    private const float FadeSeconds = 0.25f;

    /// <summary>All that is seen. It fades beside the panel when that has gone already: nobody waits for it.</summary>
    [Stored] public CanvasGroup picture = null!;

    [Stored] public Label? progressText;
    [Stored] public Slider? progressSlider;
    [Stored] public SceneObject? downloadMessage;
    [Stored] public SceneObject? downloadProgress;
    [Stored] public Label? downloadedProgressText;

    /// <summary>Takes whoever reported: a download also shows its megabytes.</summary>
    public virtual void UpdateProgress(IAsyncLoadable loadable, float progress)
    {
        SetSlider(progress);
        // A progress of 0.5 is written as 50.00 before the percent sign, with the decimal mark of
        // the current culture.
        if (progressText is not null)
            progressText.Text = string.Format(
                CultureInfo.CurrentCulture, "{0} - {1}{2:F2}%", QvTranslation.Get("UIDynamic/LoadingPanel/Loading"), "", progress * 100);

        // The kind of reporter decides on every report, so the download details disappear again as
        // soon as something other than a download reports.
        var download = loadable as IDownloadAsyncLoadable;
        ShowDownloadDetails(download is not null);
        if (download is not null)
            UpdateDownloadProgress(download);
    }

    public override void InstantShow()
    {
        // A fade from an earlier hide may still be running. It is stopped before the alpha is set
        // to 1, or it would go on dimming the picture, and the picture is taken back from the
        // panel's parent to the panel.
        Tweens.Kill(picture);
        picture.Alpha = 1;
        picture.Object.Parent = Object;
        base.InstantShow();
    }

    public override void InstantHide()
    {
        // A panel that is already inactive starts no fade and leaves its picture where it is.
        if (Object.ActiveInHierarchy)
        {
            // Must happen before the base hides the panel, since a picture still below it would
            // vanish at once instead of fading. When the fade ends, the picture returns to the
            // panel, ready for the next show.
            picture.Object.Parent = Object.Parent;
            picture.FadeTo(0, FadeSeconds).Unscaled().OnComplete(() => picture.Object.Parent = Object);
        }
        base.InstantHide();
    }

    protected void SetSlider(float progress)
    {
        if (progressSlider is not null)
            progressSlider.Value = progress;
    }

    private void ShowDownloadDetails(bool show)
    {
        downloadMessage?.Active = show;
        downloadProgress?.Active = show;
    }

    /// <summary>
    /// The unit is fetched once and used twice through {2}: 12.5 of 40 becomes 12.50 and 40.00,
    /// each followed by the unit.
    /// </summary>
    private void UpdateDownloadProgress(IDownloadAsyncLoadable download) => downloadedProgressText?.Text = string.Format(
        CultureInfo.CurrentCulture, "{0:F2} {2} / {1:F2} {2}",
        download.GetDownloadedAmountInMegabytes(), download.GetTotalDownloadAmountInMegabytes(),
        QvTranslation.Get("UIStatic/LoadingPanel/MegabyteAbbreviation"));
}

/// <summary>Holds the large picture of a loading panel.</summary>
public class LoadingPanelImageHandler : Component
{
    [Stored] public Image? image;

    public void SetLoadingPanelImageSprite(Sprite? sprite) => image?.Sprite = sprite;
}

/// <summary>Shows a live event while the game loads into it.</summary>
public class EventLoadingPanel : LoadingPanel, IInjectable
{
    [Stored] public LoadingPanelImageHandler? _imageHandler;
    [Stored] public Localize? eventNameLocalize;
    [Stored] public Localize? eventHintLocalize;

    /// <summary>
    /// Both services are null before Inject and after Deinitialise; ConfigureForActiveEvent then
    /// returns false instead of failing.
    /// </summary>
    private IContentAssetDatabaseProvider? _databaseProvider;
    private IGameEventSchedulerService? _eventSchedulerService;

    public virtual void Inject(IResolver resolver)
    {
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _eventSchedulerService = resolver.Resolve<IGameEventSchedulerService>();
    }

    /// <summary>Takes the look of the event that the schedule holds; false when it has none.</summary>
    public bool ConfigureForActiveEvent()
    {
        var eventSettingsId = _eventSchedulerService?.LimitedTimeActivityScheduler.ScheduledActivityId ?? "";
        if (_databaseProvider?.ThemeIdDatabase is not { } themes || !themes.TryGetThemeIdFromEventSettingsId(eventSettingsId, out var themeId))
            return false;
        // Sets the texts of the theme first; the later call with the event settings id works on
        // the same two labels. If no look is found below, the texts have already changed although
        // the result is false.
        UpdateEventNameAndHint(themeId);
        if (_databaseProvider.GlobalContentAssetDatabase is not { } database || !database.TryGetMetaAssetDatabase(themeId, out var look))
        {
            Log.Warning($"[EventLoadingPanel] Warning: Unable to locate meta event asset database for {eventSettingsId}");
            return false;
        }
        // The result is not checked: the picture gets whatever sprite comes out, and the method
        // still returns true.
        look.TryGetLoadingScreenSprite(out var sprite);
        _imageHandler?.SetLoadingPanelImageSprite(sprite);
        // One run of the event may have a name of its own.
        UpdateEventNameAndHint(eventSettingsId);
        return true;
    }

    /// <summary>
    /// Does not call the base, so the percentage text and the download details stay untouched, even
    /// when a download reports.
    /// </summary>
    public override void UpdateProgress(IAsyncLoadable loadable, float progress) => SetSlider(progress);

    protected override void Deinitialise()
    {
        _databaseProvider = null;
        _eventSchedulerService = null;
        base.Deinitialise();
    }

    private void UpdateEventNameAndHint(string id)
    {
        if (eventNameLocalize is not null)
            QvTranslation.SetTermOnLocalizeComponent(eventNameLocalize, ThemeLocalizationKeys.EventMetaInfoName, id);
        if (eventHintLocalize is not null)
            QvTranslation.SetTermOnLocalizeComponent(eventHintLocalize, ThemeLocalizationKeys.EventMetaInfoHint, id);
    }
}
