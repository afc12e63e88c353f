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

    /// <summary>The lanes for which the offsets are meant. Fewer lie further apart, in the middle of the same floor.</summary>
    public int Lanes { get; init; } = 1;

    /// <summary>How many times larger everybody may be where few lanes are in use.</summary>
    public float NearestScale { get; init; } = 1;

    /// <summary>How many times larger everybody is than with all lanes in use.</summary>
    public float GetNearness(int lanes) => MathF.Min(NearestScale, GetRoom(lanes));

    /// <summary>While the team is chosen.</summary>
    public Vector2 GetStrategyPositionForIndex(BattleTeam team, int lane, int lanes, float aspect) =>
        new(GetX(team, lane, aspect), GetY(lane, lanes, StrategyStartingVerticalPosition.At(aspect), StrategyPositionVerticalOffset.At(aspect)));

    public Vector2 GetBattlePositionForIndex(BattleTeam team, int lane, int lanes, float aspect) =>
        new(GetX(team, lane, aspect), GetY(lane, lanes, BattleStartingVerticalPosition.At(aspect), BattlePositionVerticalOffset.At(aspect)));

    private float GetY(int lane, int lanes, float first, float offset)
    {
        // More room than they need for their size: nobody's hat is at another's feet.
        var distance = offset * MathF.Min(NearestScale * NearestScale, GetRoom(lanes));
        return first - (offset * (Lanes - 1) - distance * (lanes - 1)) / 2 - distance * lane;
    }

    /// <summary>How many times as far apart as usual so many lanes could lie, with a little left for who is larger there.</summary>
    private float GetRoom(int lanes) => MathF.Max(1, (Lanes - 1.2f) / Math.Max(1, lanes - 1));

    /// <summary>Both teams stand in a zigzag, so that every lane is equally long.</summary>
    private float GetX(BattleTeam team, int lane, float aspect)
    {
        var isPlayer = team == BattleTeam.Player;
        var distance = (int.IsOddInteger(lane) == isPlayer ? LargeHorizontalOffset : SmallHorizontalOffset).At(aspect);
        return isPlayer ? -distance : distance;
    }
}
