/*
 * Names the directions and targets that a frame can give for the hand; there is no behaviour here,
 * and IStorySequenceFrame exposes the chosen values.
 */
namespace StorySequence;

/// <summary>What a frame may say about the tutorial's hand. The story only carries it.</summary>
public class FTUHand : Component
{
    /// <summary>
    /// NONE comes first and is therefore the value of a field that was never set.
    /// </summary>
    public enum HandOrientation { NONE, PointUp, PointDown, PointLeft, PointRight }

    /// <summary>
    /// Values are numbered by position from 0, so a name inserted in the middle changes the number
    /// of each one after it.
    /// </summary>
    public enum HandTarget
    {
        NONE,
        Currencies, GameCurrency, SoftCurrency, HardCurrency, BattleCurrency,
        Episode, EpisodeProgress, EpisodeBoss, NextEpisode,
        Goals, FirstGoal, SecondGoal, ThirdGoal, GoalClaim, GoalReward,
        Event, EventStart, EventMilestones, EventRewards, EventExit,
        Generator, GeneratorBuy, GeneratorCollect, GeneratorUnits, GeneratorTarget, GeneratorDetails, GeneratorsTab, BuyAmount,
        Character, CharacterDetails, CharacterUpgrade, CharacterClose,
        Store, StoreItem, StoreFreeCrate, StoreCrate, StoreCards, StoreTimeSkip, StoreOffer, StoreConfirm, StoreClose,
        Settings, SettingsAccount, Leaderboard, LeaderboardRewards,
        Collection, CollectionCard, CollectionUpgrade, CollectionWeapons, CollectionClose,
        Automation, AutomationCard, AutomationConfirm, AutomationClose,
        Trader, TraderAccept, Battle, BattleFight,
    }
}
