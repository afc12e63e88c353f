using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The word for the outcome, and above it the guild as it feels now.</summary>
public class BattleOutcomeContainer : Component
{
    [Stored] public Localize outcomeLabel = null!;
    [Stored] public SceneObject rainbowMask = null!;

    /// <summary>From the middle outwards; each stands in a parent of its own.</summary>
    [Stored] public Skeleton[] figures = [];

    /// <summary>How far an even number of figures moves aside, to stand around the middle.</summary>
    [Stored] public float evenShift;

    public void Configure(BattleResult result)
    {
        var hasWon = result.Status == BattleCompletionStatus.Win;
        outcomeLabel.Term = hasWon ? "UIStatic/BattleCompletionStatus/Win/Upper" : "UIStatic/BattleCompletionStatus/Lose/Upper";
        rainbowMask.Active = hasWon;
        var guild = GameHost.Current.Scenes.Find<FighterGrid>()?.PlayerFighterCharacters.OfType<FighterCharacterController>() ?? [];
        var shown = guild.Where(fighter => !hasWon || !fighter.IsDefeated).ToList();
        foreach (var (index, figure) in figures.Index())
        {
            var place = figure.Object.Parent!;
            place.Active = index < shown.Count;
            if (!place.Active)
                continue;
            place.Get<Box>()!.AnchoredPosition = new Vector2(shown.Count % 2 == 0 ? evenShift : 0, 0);
            figure.Data = shown[index].animator.Data;
            figure.Set(hasWon ? shown[index].victoryAnimation : shown[index].defeatedAnimation, loop: hasWon)?.Time = index * 0.13f;
        }
    }
}
