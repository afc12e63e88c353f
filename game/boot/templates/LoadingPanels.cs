namespace Vessick.DependencyInjection;

/// <summary>What covers the screen while the game loads: the stairs with those who carry the new floors up, or a live event.</summary>
public static class LoadingPanels
{
    public static LoadingPanel Add(SceneObject screen)
    {
        var panel = AddPanel<LoadingPanel>(screen);
        var place = panel.picture.Object;
        AddPicture(place);
        panel.progressSlider = AddBar(place);
        panel.progressText = place.AddText(TextLook.Section.At(46)).PlaceAt(0.5f, 0, 0, 116, 900, 60);
        panel.downloadMessage = place.AddText(TextLook.Strong, "UIStatic/LoadingPanel/DownloadMessage").PlaceAt(0.5f, 0, 0, 298, 960, 60).Object;
        panel.downloadedProgressText = place.AddText(TextLook.Strong.At(30).In(Palette.QuietOnNight)).PlaceAt(0.5f, 0, 0, 68, 900, 44);
        panel.downloadProgress = panel.downloadedProgressText.Object;
        panel.downloadMessage.Active = panel.downloadProgress.Active = false;
        return panel;
    }

    public static void AddPicture(SceneObject screen) => StartPicture.AddTo(screen, "backgrounds/cutscene_stairs")
        .Glow(620, 1400, 420)
        .Figure("pim", 800, 968, 0.738f, "walk")
        .InFront()
        .Figure("tobb_hask", 540, 1560, 1.05f, "walk")
        .Figure("mara_quill", 250, 1580, 1.05f, "walk")
        .Logo(158, 0.6f)
        .Fade(1560, 1);

    public static EventLoadingPanel AddEvent(SceneObject screen)
    {
        var panel = AddPanel<EventLoadingPanel>(screen);
        var place = panel.picture.Object;
        panel._imageHandler = place.Add<LoadingPanelImageHandler>();
        panel._imageHandler.image = StartPicture.AddTo(place, "backgrounds/cutscene_tower").Fade(1560, 1).Get<Image>();
        panel.eventNameLocalize = place.AddText(TextLook.Title.At(84), "").PlaceAt(0.5f, 1, 0, -220, 960, 120).Get<Localize>();
        panel.eventHintLocalize = place.AddText(TextLook.Strong, "").PlaceAt(0.5f, 0, 0, 100, 960, 90).Get<Localize>();
        panel.progressSlider = AddBar(place);
        return panel;
    }

    /// <summary>It covers whatever is open, waits for nobody and lets nobody wait.</summary>
    private static TPanel AddPanel<TPanel>(SceneObject screen) where TPanel : LoadingPanel, new()
    {
        var panel = screen.AddOverlay<TPanel>();
        panel.Object.Add<TouchArea>();
        panel.Object.Add<ScreenHold>().holder = ScreenHolder.Load;
        panel.panelShowType = PanelShowType.Modal;
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.picture = panel.Object.AddArea("Picture").Add<CanvasGroup>();
        return panel;
    }

    private static Slider AddBar(SceneObject panel)
    {
        var track = panel.AddPicture("bar-frame").PlaceAt(0.5f, 0, 0, 216, 900, 64).Object;
        track.Name = "Bar";
        var inside = track.AddArea("Inside");
        inside.Get<Box>()!.Fill(6, 6, 6, 6);
        var slider = track.Add<Slider>();
        slider.ControlInteractable = false;
        slider.Fill = inside.AddPicture("bar-fill-units").Fill().Box;
        slider.Handle = inside.AddPicture("loading-lamp").PlaceAt(0, 0.5f, 0, 14, 120, 117).Box;
        return slider;
    }
}
