namespace Vessick.BattleSystem.Pvp;

/// <summary>The day on which the player fights, or whose rewards wait, and when the last ad paid a Match.</summary>
[Record]
public class PvpSaveData : BaseSavedData
{
    private const int saveDataHoldTimeInDays = 14;
    private const int pvpAdOfferCooldownDurationInSeconds = 10800;

    [Stored] private string dailyBattleActivityId = "";
    [Stored] private DateTime endDate;
    [Stored] private int numBattlesPlayed;
    [Stored] private int numWins;
    [Stored] private string dailyBattleLeaderboardId = "";
    [Stored] private string dailyBattleLeaderboardRewardId = "";
    [Stored] private UnpostedBattle[] unpostedBattles = [];
    [Stored] private PaidOpponent? paidOpponent;
    [Stored, WaitStart] private long lastPvpAdOffer;

    public PvpSaveData() { }

    public PvpSaveData(string savedId) : base(savedId) { }

    public string ActivityId => dailyBattleActivityId;
    public DateTime EndDate => endDate;
    public int NumBattlesPlayed => numBattlesPlayed;
    public int NumWins => numWins;
    public string LeaderboardId => dailyBattleLeaderboardId;
    public string LeaderboardRewardId => dailyBattleLeaderboardRewardId;

    /// <summary>The one who has cost a Match and was not fought yet. The Match outlasts the opponent's day.</summary>
    public PaidOpponent? PaidOpponent
    {
        get => paidOpponent;
        set
        {
            paidOpponent = value;
            Save();
        }
    }

    /// <summary>The oldest of the day's battles that the leaderboard has not taken.</summary>
    public UnpostedBattle? NextToPost => unpostedBattles.FirstOrDefault();

    /// <summary>Whether the day pays something, now or when it is over.</summary>
    public bool HasEarnedRewards => endDate != default && numBattlesPlayed > 0 && timerService.systemTime < endDate.AddDays(saveDataHoldTimeInDays);

    public bool HasPendingRewards => HasEarnedRewards && timerService.systemTime >= endDate;

    public bool IsPvpAdReady => lastPvpAdOffer > timerService.gameTimestamp || GetAdTimerProgression() >= 1;

    public TimeSpan AdCooldownTimeRemaining => TimeSpan.FromSeconds(pvpAdOfferCooldownDurationInSeconds - SecondsSinceLastAd);

    /// <summary>The share of the cooldown that has passed; it grows beyond 1.</summary>
    public float GetAdTimerProgression() => (float)SecondsSinceLastAd / pvpAdOfferCooldownDurationInSeconds;

    /// <summary>The battles of another day count no longer.</summary>
    public void SetDay(string activityId, DateTime end, string leaderboardId, string leaderboardRewardId)
    {
        if (end != endDate)
            (numBattlesPlayed, numWins, unpostedBattles) = (0, 0, []);
        (dailyBattleActivityId, endDate, dailyBattleLeaderboardId) = (activityId, end, leaderboardId);
        SetLeaderboardRewardId(leaderboardRewardId);
    }

    public void SetLeaderboardRewardId(string leaderboardRewardId)
    {
        dailyBattleLeaderboardRewardId = leaderboardRewardId;
        Save();
    }

    public void Keep(UnpostedBattle battle)
    {
        unpostedBattles = [.. unpostedBattles, battle];
        Save();
    }

    public void Drop(UnpostedBattle battle)
    {
        unpostedBattles = Array.FindAll(unpostedBattles, kept => kept != battle);
        Save();
    }

    public void CountBattle(UnpostedBattle battle)
    {
        numBattlesPlayed++;
        if (battle.isWon)
            numWins++;
        Drop(battle);
    }

    public void SetLastPvpAdTime()
    {
        lastPvpAdOffer = timerService.gameTimestamp;
        Save();
    }

    /// <summary>The ad cools down all the same.</summary>
    public override void Reset()
    {
        SetDay("", default, "", "");
        base.Reset();
    }

    private long SecondsSinceLastAd => (timerService.gameTimestamp - lastPvpAdOffer) / 1000;
}

/// <summary>What a battle brings to the leaderboard.</summary>
[Record]
public class UnpostedBattle
{
    [Stored] public bool isWon;
    [Stored] public int score;
    [Stored] public string team = "";
}

/// <summary>Whom a search has found, as the leaderboard knew him; a bot has no team of its own.</summary>
[Record]
public class PaidOpponent
{
    [Stored] public DateTime day;
    [Stored] public string name = "";
    [Stored] public int rank;
    [Stored] public string avatar = "";
    [Stored] public string team = "";
}
