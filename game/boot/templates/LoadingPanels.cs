using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>What covers the screen while the game loads: the stairs with those who carry the new floors up, or a live event.</summary>
public static class LoadingPanels
{
    private static readonly Vector2 BarSize = new(900, 64);

    private static readonly TextStyle Message = new() { Font = "Nunito-Black", Size = 34 };
    private static readonly TextStyle Progress = new()
    {
        Font = "Bangers-Regular", Size = 46, Color = Color.Parse("#FFE27A"), Outline = 8.7f, Drop = 4, UpperCase = true, Tracking = 0.03f,
    };
    private static readonly TextStyle Download = new() { Font = "Nunito-Black", Size = 30, Color = Color.Parse("#B9ADF2") };
    private static readonly TextStyle EventName = new() { Font = "Bangers-Regular", Size = 84, Outline = 16, Drop = 6, UpperCase = true, Tracking = 0.03f };

    public static LoadingPanel Add(SceneObject screen)
    {
        var panel = AddPanel<LoadingPanel>("Loading", screen);
        StartPicture.AddTo(panel.Object, "backgrounds/cutscene_stairs")
            .Glow(620, 1400, 420)
            .Figure("pim", 800, 968, 0.738f, "walk")
            .Figure("tobb_hask", 540, 1560, 1.05f, "walk")
            .Figure("mara_quill", 250, 1580, 1.05f, "walk")
            .Logo(540, 158, 0.6f)
            .Fade(1560, 1);
        panel.progressSlider = AddBar(panel.Object);
        panel.progressText = AddText("Progress", panel.Object, Progress, 136);
        panel.downloadMessage = AddText("Download message", panel.Object, Message, 300).Object;
        panel.downloadMessage.Add<Localize>().Term = "UIStatic/LoadingPanel/DownloadMessage";
        panel.downloadedProgressText = AddText("Downloaded", panel.Object, Download, 74);
        panel.downloadProgress = panel.downloadedProgressText.Object;
        panel.downloadMessage.Active = panel.downloadProgress.Active = false;
        return panel;
    }

    public static EventLoadingPanel AddEvent(SceneObject screen)
    {
        var panel = AddPanel<EventLoadingPanel>("Event loading", screen);
        panel.image = StartPicture.AddTo(panel.Object, "backgrounds/cutscene_tower").Fade(1560, 1).Get<Image>();
        panel.eventNameLocalize = AddText("Name", panel.Object, EventName, 1700).Object.Add<Localize>();
        panel.eventHintLocalize = AddText("Hint", panel.Object, Message, 300).Object.Add<Localize>();
        panel.progressSlider = AddBar(panel.Object);
        return panel;
    }

    /// <summary>It covers whatever is open, waits for nobody and lets nobody wait.</summary>
    private static TPanel AddPanel<TPanel>(string name, SceneObject screen) where TPanel : LoadingPanel, new()
    {
        var place = GameScene.Area(name, screen);
        place.Active = false;
        place.Add<TouchArea>();
        var panel = place.Add<TPanel>();
        panel.panelShowType = PanelShowType.Modal;
        panel.displayPriority = DisplayPriority.IgnorePriority;
        return panel;
    }

    private static Slider AddBar(SceneObject panel)
    {
        var track = Bottom("Bar", panel, 216, BarSize);
        track.Object.Add<Image>().Sprite = Engine.Assets.Picture("ui/bar-frame");
        var inside = new SceneObject("Inside", track.Object).Add<Box>().Fill(6, 6, 6, 6);
        var fill = new SceneObject("Fill", inside.Object).Add<Box>().Fill();
        fill.Object.Add<Image>().Sprite = Engine.Assets.Picture("ui/bar-fill-units");
        var lamp = new SceneObject("Lamp", inside.Object).Add<Box>().At(new Vector2(0, 0.5f), new Vector2(0, 14), new Vector2(120, 117), new Vector2(0.5f));
        lamp.Object.Add<Image>().Sprite = Engine.Assets.Picture("ui/loading-lamp");
        var slider = track.Object.Add<Slider>();
        slider.ControlInteractable = false;
        slider.Fill = fill;
        slider.Handle = lamp;
        return slider;
    }

    private static Label AddText(string name, SceneObject panel, TextStyle style, float fromBottom)
    {
        var label = Bottom(name, panel, fromBottom, new Vector2(960, 90)).Object.Add<Label>();
        label.Style = style;
        return label;
    }

    private static Box Bottom(string name, SceneObject panel, float y, Vector2 size) =>
        new SceneObject(name, panel).Add<Box>().At(new Vector2(0.5f, 0), new Vector2(0, y), size, new Vector2(0.5f));
}
