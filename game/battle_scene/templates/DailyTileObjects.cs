namespace Vessick.DependencyInjection;

/// <summary>Builds the hub's upper block, 1040 by 700: the daily battle.</summary>
internal static class DailyTileObjects
{
    public static void AddTo(SceneObject tile)
    {
        tile.AddSurface(Surface.Main).Fill();
        var window = tile.AddShowcase(Palette.Blue).Place(30, 30, 980, 400);
        var glass = window.picture.Object.Parent!;
        glass.AddRays(Palette.Red).Fill(490);
        glass.AddColor(Palette.Ink).Place(481, 0, 18, 400);
        glass.AddColor(Palette.Lamp.Base).Place(486, 0, 8, 400);
        foreach (var (portrait, x) in (ReadOnlySpan<(string, float)>)[("korr_bellamy", -20), ("mara_quill", 150), ("isolde_vane", 680), ("old_bracket", 510)])
            glass.AddPicture("portraits/" + portrait).Place(x, 80, 320, 320).Object.LocalScale = new(x < 490 ? 1 : -1, 1);
        glass.AddText(TextLook.Title.At(130), HubObjects.Terms + "Versus").Place(390, 60, 200, 170);
        tile.AddText(TextLook.Section.At(54), HubObjects.Terms + "DailyBattle", TextAlign.Left).Place(44, 446, 560, 70);

        var mode = tile.Add<DailyBattleBattleHubModeContainer>();
        mode.inactiveContainer = tile.AddText(TextLook.Running, HubObjects.Terms + "Closed").Place(44, 530, 952, 116).Object;
        mode.activeContainer = tile.AddArea("Scheduled");
        mode.activeContainer.Active = false;
        var search = mode.openDailyBattlePanelButton = mode.activeContainer.AddButton(ButtonKind.Primary, HubObjects.Terms + "Search", "icon-search", 54).Place(592, 526, 412, 126);
        var report = search.Object.Add<PersistentButtonClickedActionTrigger>();
        (report.triggerButton, report.buttonIdentifier) = (search, search.Identify("PvpSearch"));
    }
}
