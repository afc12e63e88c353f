using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Where the lanes lie, in world units. Every curve runs over the screen's width divided by its height.</summary>
public class FighterGridConfig : DataAsset
{
    public float DepthOffset { get; init; }
    public required Curve SmallHorizontalOffset { get; init; }
    public required Curve LargeHorizontalOffset { get; init; }
    public required Curve StrategyStartingVerticalPosition { get; init; }
    public required Curve StrategyPositionVerticalOffset { get; init; }
    public required Curve StrategyFighterScale { get; init; }
    public required Curve BattleStartingVerticalPosition { get; init; }
    public required Curve BattlePositionVerticalOffset { get; init; }
    public required Curve BattleFighterScale { get; init; }
    public required Curve BackgroundScale { get; init; }
    public required Curve BackgroundSelectionViewVerticalOffset { get; init; }
    public float BossScaleModifier { get; init; } = 1;

    /// <summary>While the team is chosen.</summary>
    public Vector2 GetStrategyPositionForIndex(BattleTeam team, int lane, float aspect) =>
        new(GetX(team, lane, aspect), StrategyStartingVerticalPosition.At(aspect) - StrategyPositionVerticalOffset.At(aspect) * lane);

    public Vector2 GetBattlePositionForIndex(BattleTeam team, int lane, float aspect) =>
        new(GetX(team, lane, aspect), BattleStartingVerticalPosition.At(aspect) - BattlePositionVerticalOffset.At(aspect) * lane);

    /// <summary>Both teams stand in a zigzag, so that every lane is equally long.</summary>
    private float GetX(BattleTeam team, int lane, float aspect)
    {
        var isPlayer = team == BattleTeam.Player;
        var distance = (int.IsOddInteger(lane) == isPlayer ? LargeHorizontalOffset : SmallHorizontalOffset).At(aspect);
        return isPlayer ? -distance : distance;
    }
}
