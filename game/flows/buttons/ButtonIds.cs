namespace Vessick.Presentation;

/// <summary>Marks a text that names a button; content with a name that no button can have is refused.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ButtonIdAttribute : Attribute;

/// <summary>Every id that a button of the game can have: a fixed one, or the id of the thing that it stands for behind its own beginning.</summary>
public static class ButtonIds
{
    /// <summary>Followed by the class of the panel that the button closes.</summary>
    private const string Close = "Close_";

    private static readonly HashSet<string> Fixed = new(StringComparer.Ordinal)
    {
        "PreviewNotNow", "PreviewTags", "PreviewRequiredTag", "SelectionStore", "ResultOnwards", "ResultNotNow", "ResultTryAgain", "ResultWeapons", "ResultStore", "HubStore",
        "Footer_Rooms", "Footer_Garvans", "Footer_Weapons", "Footer_Store", "Footer_Battle", "Footer_Leaderboard", "Footer_Settings",
        "Settings_Help", "Settings_Rate", "Settings_Delete",
        "Arrow_Up", "Arrow_Down", "BossBattleButton", "ClosePanel", "StoreClose", "TimedCrateClaim", "GachaOdds", "AdCogs", "IncomeAd",
        "EventEnter", "EventLocked", "EventLeaderboard", "PvpLeaderboard", "PvpSearch", "PreviewFight", "SelectionFight", "ResultContinue",
        "EventHome", "EventClaim", "EventStart", "EventReturn", "EventClaimAll", "EventMilestones", "EventLeaderboardRewards", "PvpLeaderboardRewards",
        "PvpDailyBattle", "PvpHubEnergy", "PvpSearchEnergy", "PvpPreviewFight", "PvpPreviewNotNow", "PvpPreviewTags", "PvpExit", "PvpRefund",
        "PvpClaimRewards", "PvpRewardsClaim",
        "UpgradeConfirm", "AutomateConfirm", "PurchaseConfirm", "TimeSkipConfirm", "GachaOpen", "CreditClaim",
    };

    private static readonly string[] Beginnings =
    [
        "GoalDetailsButton_", "GoalClaimButton_", "OpenGachaButton_", "BuyCurrencyButton_", "UseCurrencyButton_", "CollectionGeneratorUpgradeButton_",
        "CollectionCharacterItemButton_", "CollectionWeaponItemButton_", "DetailsPanelCharacterUpgradeButton_", "DetailsPanelWeaponUpgradeButton_",
        "FighterSelectionCharacterButton_", "GeneratorBuyButton_", "GeneratorCollectButton_", "GeneratorAutomateButton_",
    ];

    /// <summary>Takes whether there is a record of an id.</summary>
    public static bool IsPossible(string buttonId, Func<string, bool> isRecord)
    {
        if (Fixed.Contains(buttonId) || (buttonId.StartsWith(Close, StringComparison.Ordinal) && ClassReference<IPanel>.Knows(buttonId[Close.Length..])))
            return true;
        if (Array.Find(Beginnings, beginning => buttonId.StartsWith(beginning, StringComparison.Ordinal)) is not { } beginning)
            return false;
        var thing = buttonId[beginning.Length..];
        // Packs of a currency end with how much of it they hold.
        return isRecord(thing) || isRecord(thing.TrimEnd("0123456789".ToCharArray()).TrimEnd('_'));
    }
}
