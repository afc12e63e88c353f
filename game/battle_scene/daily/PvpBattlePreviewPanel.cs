namespace Vessick.Presentation;

/// <summary>The preview of a daily battle: another player stands where the leader of a gang would.</summary>
public class PvpBattlePreviewPanel : BattlePreviewPanel
{
    [Stored] public PvpOpponentOverview opponentOverview = null!;

    private PvpMatchData _match;

    public static string CalculateOpponentBattlePower(IBattleData battle) =>
        battle.Opponents.GetCollectionBattlePower(battle).ToString();

    protected override void SubscribeToBattleRequested() => _actionService!.Subscribe<PvpBattleRequestedAction>(OnPvPBattleRequested);

    protected override void UnsubscribeToBattleRequested() => _actionService!.Unsubscribe<PvpBattleRequestedAction>(OnPvPBattleRequested);

    protected override void SetupPanelDisplay()
    {
        InitializeEnemyCards();
        InitializeTags();
        opponentOverview.SetData(_match.ShownName, _match.OpponentRank, CalculateOpponentBattlePower(_battleData), _match.OpponentAvatar);
    }

    private void OnPvPBattleRequested(PvpBattleRequestedAction action)
    {
        _match = action.MatchData;
        OnBattleRequested(action);
    }
}

/// <summary>Who the opponent is, and how strong.</summary>
public class PvpOpponentOverview : Component
{
    [Stored] public Label opponentNameLabel = null!;
    [Stored] public Label opponentRankLabel = null!;
    [Stored] public Label opponentBattlePowerLabel = null!;
    [Stored] public Image avatar = null!;
    [Stored] public Sprite? unknownAvatar;

    public void SetData(string name, int rank, string battlePower, Sprite? sprite)
    {
        (opponentNameLabel.Text, opponentBattlePowerLabel.Text, avatar.Sprite) = (name, battlePower, sprite ?? unknownAvatar);
        opponentRankLabel.ShowRank(rank);
    }
}
