namespace Vessick.Presentation;

/// <summary>What kind of thing flies to the HUD as a reward.</summary>
public enum DooberType
{
    Game = 0,
    Hard = 1,
    Soft = 2,
    Generator = 3,
    Character = 4,
    Battle = 5,
    Weapon = 6,
}

public static class DooberTypeConverter
{
    private static readonly (string Key, DooberType Type)[] Keys =
    [
        ("currency_game", DooberType.Game),
        ("currency_soft", DooberType.Soft),
        ("currency_hard", DooberType.Hard),
        ("worker", DooberType.Character),
        ("global", DooberType.Character),
        ("associate", DooberType.Character),
        ("prize", DooberType.Character),
        ("currency_battle", DooberType.Battle),
        ("battle_weapon", DooberType.Weapon),
    ];

    public static DooberType CurrencyIdToDooberType(string currencyId)
    {
        ArgumentNullException.ThrowIfNull(currencyId);
        foreach (var (key, type) in Keys)
            if (currencyId.Contains(key, StringComparison.Ordinal))
                return type;
        return DooberType.Generator;
    }
}

/// <summary>Lets rewards fly from where they were won to the HUD.</summary>
public class DooberManager : Singleton<DooberManager>
{
    public void CreateDoober(string currencyId, SceneObject origin, bool useTextToDisplayAmount, int amountRewarded, int payoutAmount, bool hasCanvasOrigin) { }
}

/// <summary>Reveals what a crate or another reward holds, one payout after the other.</summary>
public class RewardView : IdleGameCanvasView
{
    /// <summary>Told with the currency of each payout that comes up.</summary>
    public event Action<string>? CurrencyIDChanged;

    /// <summary>The currency of the payout that is shown now.</summary>
    public string CurrentPayout() => "";

    protected override void OnInject(IResolver resolver) { }
}

/// <summary>Asks the platform whether the game may notify the player.</summary>
public interface INotificationsRequester : IInjectable
{
    /// <summary>Ends when the player has answered, whatever the answer.</summary>
    Task RequestNotificationsPermission();
}

/// <summary>Reminds the player of what is ready while the game is closed.</summary>
public interface ILocalNotificationService : IService;

/// <summary>Finds the moments to ask for a rating.</summary>
public interface IRateGameService : IService;

public interface IRateGameSettingsService : IService
{
    void OverrideBaseRateGameSettings(RateGameData rateGameData);
}

/// <summary>When and how often the game asks for a rating.</summary>
[Record]
public partial class RateGameData : DataAsset;

/// <summary>Shows a reached goal and lets the player claim its reward.</summary>
public class GoalCompletePanel : Panel
{
    public void Show(IGoal goal) { }
}

/// <summary>Shows an amount on the card of its currency.</summary>
public class CurrencyAmountView : IdleGameSubView<CurrencyAmount>
{
    protected override void ResolveDependencies(IResolver resolver) { }

    protected override void SetVisualState() { }
}

/// <summary>Shows the player's amount of a time skip.</summary>
public class TimeSkipCurrencyCardView : Component
{
    public void Configure(CurrencyAssetData currencyAssetData, ICurrency timeSkipCurrency, IThemeLocalizationService themeLocalizationService) { }

    public void UpdateOwnedText(ICurrency timeSkipCurrency) { }
}

/// <summary>A screen that lists a leaderboard.</summary>
public interface ILeaderboardPanel : IPanel
{
    void SetDataAndShow(string leaderboardId);
}
