namespace Vessick.BattleSystem.Simulation;

/// <summary>A battle as the designers wrote it.</summary>
[Record]
public class BattleDataAsset : DataAsset, IBattleDataAsset
{
    [Stored] private string _id = "";
    [Stored, Term] private string _battleName = "Battle Name";

    /// <summary>By lane, none for an empty lane.</summary>
    [Stored] private FighterDataAsset?[] _opponents = [];

    [Stored] private int _mainOpponentIndex = IBattleData.NoMainOpponentIndex;
    [Stored] private int _playerFighterCount;
    [Stored] private OffenseBattleTagData[] _offensiveTags = [];
    [Stored] private DefenseBattleTagData[] _defensiveTags = [];
    [Stored, GuidReference(typeof(IRewardData))] private string? _winRewardId;
    [Stored, GuidReference(typeof(IRewardData))] private string? _lossRewardId;
    [Stored] private PlayerFighterResolutionStrategy _playerFighterResolutionStrategy;
    [Stored] private FighterDataAsset?[] _playerFighters = [];
    [Stored] private ITerminationCondition[] _terminationConditions = [];

    public string Id => _id;
    public string BattleName => _battleName;
    public IFighterDataAsset?[] Opponents => _opponents;
    public int MainOpponentIndex => _mainOpponentIndex;
    public int PlayerFighterCount => _playerFighterCount;
    public IBattleTagData[] OffensiveTags => _offensiveTags;
    public IBattleTagData[] DefensiveTags => _defensiveTags;
    public string? WinRewardId => _winRewardId;
    public string? LossRewardId => _lossRewardId;
    public PlayerFighterResolutionStrategy PlayerFighterResolutionStrategy => _playerFighterResolutionStrategy;
    public IFighterDataAsset?[] PlayerFighters => _playerFighters;
    public ITerminationCondition[] TerminationConditions => _terminationConditions;
}

/// <summary>A battle as the current player meets it, or one against another player's team.</summary>
public class BattleData : IBattleData
{
    public BattleData() { }

    /// <summary>Whoever is not given fights at the first level, without a weapon.</summary>
    public BattleData(IBattleDataAsset asset, IReadOnlyList<IFighterData?>? opponents = null)
    {
        Id = asset.Id;
        BattleName = asset.BattleName;
        Opponents = opponents ?? Unarmed(asset.Opponents);
        MainOpponentIndex = asset.MainOpponentIndex;
        PlayerFighterCount = asset.PlayerFighterCount;
        OffensiveTags = asset.OffensiveTags;
        DefensiveTags = asset.DefensiveTags;
        WinRewardId = asset.WinRewardId;
        LossRewardId = asset.LossRewardId;
        PlayerFighterResolutionStrategy = asset.PlayerFighterResolutionStrategy;
        PlayerFighters = Unarmed(asset.PlayerFighters);
        TerminationConditions = asset.TerminationConditions;

        static FighterData?[] Unarmed(IFighterDataAsset?[] fighters) => Array.ConvertAll(fighters, fighter => fighter is null ? null : new FighterData(fighter));
    }

    /// <summary>The same battle against another team.</summary>
    public BattleData(IBattleData template, IReadOnlyList<IFighterData?> opponents, int mainOpponentIndex)
    {
        (Id, BattleName, PlayerFighterCount) = (template.Id, template.BattleName, template.PlayerFighterCount);
        (Opponents, MainOpponentIndex) = (opponents, mainOpponentIndex);
        (OffensiveTags, DefensiveTags) = (template.OffensiveTags, template.DefensiveTags);
        (WinRewardId, LossRewardId) = (template.WinRewardId, template.LossRewardId);
        (PlayerFighterResolutionStrategy, PlayerFighters) = (template.PlayerFighterResolutionStrategy, template.PlayerFighters);
        TerminationConditions = template.TerminationConditions;
    }

    public string Id { get; set; } = "";
    public string BattleName { get; set; } = "";
    public IReadOnlyList<IFighterData?> Opponents { get; set; } = [];
    public int MainOpponentIndex { get; set; } = IBattleData.NoMainOpponentIndex;
    public int PlayerFighterCount { get; set; }
    public IReadOnlyList<IBattleTagData> OffensiveTags { get; set; } = [];
    public IReadOnlyList<IBattleTagData> DefensiveTags { get; set; } = [];
    public string? WinRewardId { get; set; }
    public string? LossRewardId { get; set; }
    public PlayerFighterResolutionStrategy PlayerFighterResolutionStrategy { get; set; }
    public IReadOnlyCollection<IFighterData?> PlayerFighters { get; set; } = [];
    public IReadOnlyCollection<ITerminationCondition> TerminationConditions { get; set; } = [];
}
