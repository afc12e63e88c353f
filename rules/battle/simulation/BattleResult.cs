using Plovent.Tools.Common;

namespace Vessick.BattleSystem.Simulation;

public enum BattleCompletionStatus
{
    Win = 0,
    Loss = 1,
    Closed = 2,
    Processing = 3,
    Tutorial = 4,
    None = 5,
    PvpExpired = 6,
}

/// <summary>The value is also the team's row in a round's grid of healths.</summary>
public enum BattleTeam
{
    Player = 0,
    Enemy = 1,
    Invalid = 2,
}

public enum StatusEffectType
{
    Stunned = 0,
}

public enum StatusEffectChange
{
    Added = 0,
    Removed = 1,
}

/// <summary>How a battle went, complete enough to be replayed without computing anything again.</summary>
public class BattleResult
{
    public BattleCompletionStatus Status { get; set; }

    /// <summary>Share of the player's fighters that survived, from 0 to 1.</summary>
    public float WinAmount { get; set; }

    public int NumFightersSurvived { get; set; }
    public IReadOnlyList<BattleRound> Rounds { get; set; } = [];
    public string? RewardId { get; set; }

    /// <summary>One entry per lane, none for an empty lane.</summary>
    public FighterMetadata?[] PlayerFighterMetaDatas { get; set; } = [];

    public FighterMetadata?[] OpponentFighterMetaDatas { get; set; } = [];

    /// <summary>Seconds that the replay took; the battle scene sets it.</summary>
    public double Duration { get; set; }

    /// <summary>Speed of the replay when it ended; the battle scene sets it.</summary>
    public double SpeedMultiplier { get; set; }
}

/// <summary>What happened in one round, and every lane's health at its end.</summary>
public class BattleRound
{
    private const int Teams = 2;

    public BattleRound(int roundIndex, int numLanes) : this(null, roundIndex, numLanes) { }

    public BattleRound(BattleRound? seedRound, int roundIndex, int numLanes)
    {
        Index = roundIndex;
        Previous = seedRound;
        BattleState = new int?[Teams, numLanes];
        Actions = new List<BattleAction>(Teams * numLanes);
        if (seedRound is null)
            return;
        for (var team = 0; team < Teams; team++)
            for (var lane = 0; lane < numLanes; lane++)
                BattleState[team, lane] = seedRound.BattleState[team, lane];
    }

    /// <summary>Health by team and lane; none for an empty lane.</summary>
    public int?[,] BattleState { get; }

    public List<BattleAction> Actions { get; }
    public int totalGarvanHealth { get; set; }
    public int totalEnemyHealth { get; set; }
    public int Index { get; }

    /// <summary>The round before this one; none before the first.</summary>
    internal BattleRound? Previous { get; }
}

/// <summary>One thing that a fighter did, with the fighters as they were after it.</summary>
public class BattleAction
{
    public const string StatusEffectUpdateActionId = "StatusEffectUpdateAction";

    /// <summary>The skill that acted, or what else happened.</summary>
    public string Id { get; set; } = "";

    public FighterState CurrentFighterState { get; set; }
    public IReadOnlyList<FighterState>? TargetFighterStates { get; set; }

    public int PrimaryFighterIndex
    {
        get
        {
            for (var i = 0; i < TargetFighterStates?.Count; i++)
                if (TargetFighterStates[i].IsPrimaryTarget)
                    return i;
            return -1;
        }
    }
}

/// <summary>A fighter at one moment of a battle.</summary>
public readonly struct FighterState
{
    public FighterState(Fighter fighter, bool isPrimaryTarget, IReadOnlyCollection<StatusEffectResult>? statusEffectResults)
    {
        Team = fighter.Team;
        LaneIndex = fighter.Lane;
        Health = fighter.Health;
        StatusEffects = [.. fighter.StatusEffects];
        StatusEffectResults = statusEffectResults is null ? [] : [.. statusEffectResults];
        IsPrimaryTarget = isPrimaryTarget;
    }

    public BattleTeam Team { get; }
    public int LaneIndex { get; }
    public int? Health { get; }
    public StatusEffect[]? StatusEffects { get; }
    public StatusEffectResult[]? StatusEffectResults { get; }
    public bool IsPrimaryTarget { get; }

    public override string ToString() => Team is >= BattleTeam.Player and <= BattleTeam.Invalid
        ? $"{Team}/{LaneIndex}"
        : throw new ArgumentOutOfRangeException(nameof(Team));
}

/// <summary>Something that lasts on a fighter until the given round starts.</summary>
public readonly record struct StatusEffect(StatusEffectType type, int expiryRound);

public readonly record struct StatusEffectResult(StatusEffectType type, StatusEffectChange change);

/// <summary>Names a fighter and its level, so that a team can be stored and built again.</summary>
public class FighterMetadata
{
    /// <summary>The leaderboard metadata under which a team stands.</summary>
    public const string SaveKeyId = "Fighters";

    public string id = "";
    public int level;
}

/// <summary>The strength of a fighter or a team: damage times health.</summary>
public readonly struct BattlePower : IComparable<BattlePower>
{
    private readonly double _power;

    public BattlePower(double damage, double health) : this(damage * health) { }
    public BattlePower(double power) => _power = power;

    public static BattlePower Zero => default;
    public double power => _power;

    /// <summary>As every screen writes it, rounded once.</summary>
    public override string ToString() => NumberFormatter.FormatDouble(_power);

    public static implicit operator double(BattlePower battlePower) => battlePower._power;
    public static BattlePower operator +(BattlePower left, BattlePower right) => new(left._power + right._power);
    public static BattlePower operator /(BattlePower battlePower, int divisor) => new(Math.Round(battlePower._power / divisor));

    /// <summary>Positive when the other is stronger, so that sorting puts the strongest first.</summary>
    public int CompareTo(BattlePower other)
    {
        var difference = other._power - _power;
        return double.IsPositiveInfinity(difference) ? int.MinValue : (int)difference;
    }
}
