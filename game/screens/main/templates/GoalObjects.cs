using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds what shows goals: the cards of the HUD and the panels about them.</summary>
internal static class GoalObjects
{
    public static void AddCard(SceneObject cards)
    {
        var card = cards.AddSurface(Surface.Paper).Sized(336, 186).Object;
        card.Name = "Goal";
        var view = card.Add<ActiveGoalView>();

        var tile = card.AddPicture("button-square").Place(16, 18, 80, 80);
        view.goalIconImage = tile.Object.AddPicture().PlaceAt(0.5f, 0.5f, 0, 4, 60, 60);
        view.goalIconImage.KeepAspect = true;
        view.goalText = card.AddText(TextLook.StrongOnPaper.At(25) with { LineHeight = 31 }, "", TextAlign.Left).Place(108, 18, 200, 80);
        view.goalLocalize = view.goalText.Get<Localize>();

        view.progressBar = card.AddBar(BarKind.Goal).Place(16, 118, 212, 42);
        view.progressBar.text!.Style = TextLook.Small.At(28);
        var well = card.AddPicture("window", Palette.PaperWell).Place(238, 104, 80, 66);
        var reward = well.Object.AddPicture().PlaceAt(0.5f, 0.5f, 0, 0, 58, 58);

        var claim = card.AddButton(ButtonKind.Buy, "UIStatic/ActiveGoalView/Claim", textSize: 40).Place(12, 100, 312, 80);
        claim.label!.Fill(18, 0, 74, 0);
        var prize = claim.face!.Object.AddPicture().PlaceAt(1, 0.5f, -40, 0, 62, 62);
        view.claimButton = claim;
        view.claimGoalButtonIdentifier = claim.Identify("GoalClaimButton");
        reward.KeepAspect = prize.KeepAspect = true;
        view.rewardImages = [reward, prize];

        view.goalInfoButton = card.AddIconButton("icon-info").PlaceAt(1, 1, -15, -9, 50, 50).Widen(88);
    }
}
