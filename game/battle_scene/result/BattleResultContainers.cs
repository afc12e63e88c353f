namespace Vessick.Presentation;

/// <summary>What the result shows after one outcome: a card for each fighter of one team, and the ways on.</summary>
public abstract class MainBattleResultContainer : Component, IInjectable
{
    public delegate void PanelClose();

    /// <summary>By lane.</summary>
    [Stored] public CharacterBattleView[] characters = [];

    protected IActionService _actionService = null!;
    protected IBattleProgressService _battleProgressService = null!;
    protected int totalFighters;
    protected int aliveFighters;

    protected abstract BattleCompletionStatus TargetStatus { get; }
    protected abstract BattleTeam TargetTeam { get; }

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
    }

    /// <summary>Hides itself after the other outcome.</summary>
    public virtual void Configure(BattleResult result)
    {
        totalFighters = aliveFighters = 0;
        Object.Active = result.Status == TargetStatus;
        if (!Object.Active)
            return;
        var grid = GameHost.Current.Scenes.Find<FighterGrid>();
        foreach (var (lane, card) in characters.Index())
        {
            var fighter = grid?.GetFighterCharacter(TargetTeam, lane)?.FighterData;
            card.Object.Active = fighter is not null;
            if (fighter is null)
                continue;
            var health = result.FinalHealth(TargetTeam, lane);
            totalFighters++;
            aliveFighters += health > 0 ? 1 : 0;
            card.Configure(fighter.Id, fighter.RarityId, health, fighter.GetHealthForBattle(_battleProgressService.LastSeenBattle));
        }
    }
}

/// <summary>After a win: who of the guild still stands, and what that brings.</summary>
public class BattleVictoryContainer : MainBattleResultContainer
{
    [Stored] public BossVictoryContainer bossVictoryContainer = null!;
    [Stored] public MiniVictoryContainer miniVictoryContainer = null!;
    [Stored] public DailyPvpVictoryContainer dailyPvpVictoryContainer = null!;
    [Stored] public BaseButton claimRewardsButton = null!;

    public event PanelClose? OnRewardClaimed;

    protected override BattleCompletionStatus TargetStatus => BattleCompletionStatus.Win;
    protected override BattleTeam TargetTeam => BattleTeam.Player;

    private CountingVictoryContainer? Counting => _battleProgressService.LastSeenBattleType switch
    {
        BattleType.None or BattleType.Mini => null,
        BattleType.Boss => bossVictoryContainer,
        BattleType.DailyPvp => dailyPvpVictoryContainer,
        var type => throw new ArgumentOutOfRangeException(nameof(IBattleProgressService.LastSeenBattleType), type, null),
    };

    public override void Configure(BattleResult result)
    {
        base.Configure(result);
        if (result.Status != TargetStatus)
            return;
        var type = _battleProgressService.LastSeenBattleType;
        miniVictoryContainer.Object.Active = type.HasFlag(BattleType.Mini);
        dailyPvpVictoryContainer.Object.Active = type.HasFlag(BattleType.DailyPvp);
        bossVictoryContainer.Object.Active = type.HasFlag(BattleType.Boss);
        if (type == BattleType.Mini)
            miniVictoryContainer.Configure(result);
        Counting?.Configure(result, aliveFighters, totalFighters, TargetTeam);
    }

    public void OnOutcomeSequenceComplete()
    {
        Counting?.ResetScoreDisplay();
        Counting?.AnimateWinAmount();
    }

    protected override void Enabled() => claimRewardsButton.onClickActions += OnRewardButtonClicked;

    protected override void Disabled() => claimRewardsButton.onClickActions -= OnRewardButtonClicked;

    private void OnRewardButtonClicked() => OnRewardClaimed?.Invoke();
}

/// <summary>After a loss: how close it was, and what helps. Flows answer its buttons.</summary>
public class BattleLossContainer : MainBattleResultContainer
{
    [Stored] public BaseButton notNowButton = null!;
    [Stored] public BaseButton tryAgainButton = null!;
    [Stored] public BaseButton continueButton = null!;
    [Stored] public BaseButton weaponCollectionButton = null!;
    [Stored] public BaseButton battleStoreButton = null!;
    [Stored] public ButtonIdentifier nowNowIdentifier = null!;
    [Stored] public ButtonIdentifier tryAgainIdentifier = null!;
    [Stored] public ButtonIdentifier continueIdentifier = null!;
    [Stored] public ButtonIdentifier weaponCollectionIdentifier = null!;
    [Stored] public ButtonIdentifier battleStoreIdentifier = null!;
    [Stored] public BattleTipsContainer? tips;

    public event PanelClose? OnNotNow;
    public event PanelClose? OnTryAgain;
    public event PanelClose? OnContinue;

    protected override BattleCompletionStatus TargetStatus => BattleCompletionStatus.Loss;
    protected override BattleTeam TargetTeam => BattleTeam.Enemy;

    public override void Configure(BattleResult result)
    {
        base.Configure(result);
        var type = _battleProgressService.LastSeenBattleType;
        tryAgainButton.Object.Active = notNowButton.Object.Active = type == BattleType.Boss;
        continueButton.Object.Active = type is BattleType.Mini or BattleType.DailyPvp;
        tips?.Configure(result);
    }

    protected override void Created()
    {
        notNowButton.onClickActions += () => Leave(nowNowIdentifier, OnNotNow);
        tryAgainButton.onClickActions += () => Leave(tryAgainIdentifier, OnTryAgain);
        continueButton.onClickActions += () => Leave(continueIdentifier, OnContinue);
        weaponCollectionButton.onClickActions += () => _actionService.ReportClick(weaponCollectionIdentifier);
        battleStoreButton.onClickActions += () => _actionService.ReportClick(battleStoreIdentifier);
    }

    private void Leave(ButtonIdentifier button, PanelClose? close)
    {
        _actionService.ReportClick(button);
        close?.Invoke();
    }
}

internal static class BattleResultExtensions
{
    /// <summary>0 for an empty lane.</summary>
    public static int FinalHealth(this BattleResult result, BattleTeam team, int lane) => result.Rounds is [.., var last] ? last.BattleState[(int)team, lane] ?? 0 : 0;
}
