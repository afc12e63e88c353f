using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the hub's upper block, 1040 by 700: the daily battle.</summary>
internal static class DailyTileObjects
{
    private const string Terms = HubObjects.Terms;
    private const float RowY = 526;
    private const float RowHeight = 132;

    public static PvpOverviewDisplay AddTo(SceneObject tile)
    {
        tile.AddSurface(Surface.Main).Fill();
        tile.AddWindow("backgrounds/versus_banner").Place(30, 30, 980, 400);

        var overview = tile.Add<PvpOverviewDisplay>();
        overview.pvpEnergyData = DailyBattleObjects.Energy;
        overview.FTUEPvpIntroMoment = HudObjects.FlowRecord<MomentDataAsset>("ftue_daily");
        overview.FTUEPvpLeaderboardMoment = HudObjects.FlowRecord<MomentDataAsset>("ftue_ranks");
        overview.pvpUnlockBattleData = Engine.Assets.System.Find("data:battle/BossBattle_Ep004") as BattleDataAsset;
        AddDay(overview, overview.battleHeading = tile.AddArea("Day"));
        AddClaim(overview, tile);
        return overview;
    }

    private static void AddDay(PvpOverviewDisplay overview, SceneObject day)
    {
        day.AddText(TextLook.Title.At(130), DailyBattleObjects.Terms + "Vs").Place(410, 130, 220, 170).Object.LocalRotation = 8;
        day.AddText(TextLook.Section.At(54), Terms + "DailyBattle", TextAlign.Left).Place(44, 446, 560, 70);
        var place = AddPlate(day, 34, 270, "Place");
        overview.leaderboardRank = place.AddText(TextLook.Amount.At(44), align: TextAlign.Left).Place(22, 54, 146, 60);
        overview.leaderboardButton = place.AddIconButton("footer-leaderboard").PlaceAt(1, 0.5f, -54, 0, 76, 76).Widen(100);
        overview.leaderboardButtonIdentifier = overview.leaderboardButton.Identify("PvpLeaderboard");
        overview.energyDisplay = DailyBattleObjects.AddMatches(AddPlate(day, 318, 340, "Matches"), "PvpHubEnergy", lineY: -18);

        var mode = day.Add<DailyBattleBattleHubModeContainer>();
        mode.inactiveContainer = day.AddText(TextLook.Quiet, Terms + "Closed").Place(672, RowY, 336, RowHeight).Object;
        var scheduled = mode.activeContainer = day.AddArea("Scheduled");
        scheduled.Active = false;
        overview.timerContainer = AddCountdown(scheduled, 1).Place(700, 452, 300, 60);
        var coming = overview.comingContainer = scheduled.AddArea("Coming").Place(672, RowY, 336, RowHeight);
        coming.AddText(TextLook.Quiet, Terms + "Coming").Place(0, 10, 336, 44);
        AddCountdown(coming, 0.5f).Place(0, 56, 336, 60);
        overview.dailyBattleButton = mode.openDailyBattlePanelButton =
            scheduled.AddButton(ButtonKind.Primary, DailyBattleObjects.Terms + "Search", "icon-search", 54).Place(672, RowY, 336, RowHeight);
        overview.dailyBattleButtonIdentifier = overview.dailyBattleButton.Identify("PvpDailyBattle");
    }

    private static SceneObject AddPlate(SceneObject day, float x, float width, string caption)
    {
        var plate = day.AddPicture("panel-plate").Place(x, RowY, width, RowHeight).Object;
        plate.AddText(TextLook.CardRemark, Terms + caption, TextAlign.Left).Place(22, 16, width - 118, 36);
        return plate;
    }

    private static SceneObject AddCountdown(SceneObject parent, float alignment)
    {
        var countdown = parent.AddCountdown<DailyBattleTimerDisplay>().Object;
        countdown.Get<RowLayout>()!.Alignment = new Vector2(alignment, 0.5f);
        return countdown;
    }

    private static void AddClaim(PvpOverviewDisplay overview, SceneObject tile)
    {
        overview.completeUnderlay = tile.AddShowcase(Palette.Violet, "daily/trophy").Place(30, 30, 980, 400).picture.Fill(30, 30, 30, 30).Object.Parent!.Parent!;
        var over = overview.completeHeading = tile.AddArea("Over");
        over.AddText(TextLook.Section.At(54), DailyBattleObjects.Terms + "CompleteTitle", TextAlign.Left).Place(44, 446, 900, 70);
        over.AddText(TextLook.Running, Terms + "RewardsWait", TextAlign.Left).Place(44, RowY, 530, RowHeight);
        overview.claimRewardsButton = tile.AddButton(ButtonKind.Primary, DailyBattleObjects.Terms + "Claim", "footer-leaderboard", 54).Place(596, RowY, 412, RowHeight);
        overview.claimRewardsButtonIdentifier = overview.claimRewardsButton.Identify("PvpClaimRewards");
    }
}
