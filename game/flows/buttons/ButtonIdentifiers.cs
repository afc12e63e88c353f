using System.Globalization;

namespace Vessick.Presentation;

/// <summary>A button that others can find by its id.</summary>
public interface IButtonIdentifier
{
    void UpdateId(string id);
    BaseButton? GetButton();
    string GetSharedId();
}

/// <summary>Registers a button under an id, so that pointers, flows and tests find it.</summary>
public class ButtonIdentifier : Component, IButtonIdentifier
{
    [Stored] public bool selfConfigure;
    [Stored] public string id = "";
    [Stored] public BaseButton? button;

    public string Id => id;

    /// <summary>The id that all buttons of one template share.</summary>
    [field: Stored("sharedButtonId")]
    public string SharedButtonId { get; set; } = "";

    public void Configure() { }

    public void UpdateId(string id) => this.id = id;

    public void Cleanup() { }

    public BaseButton? GetButton() => button;

    public string GetSharedId() => SharedButtonId;
}

/// <summary>The registry of the buttons that can be found.</summary>
public class ButtonIdManager : Singleton<ButtonIdManager>
{
    public Dictionary<string, IButtonIdentifier> RegisteredButtons { get; } = new(StringComparer.Ordinal);

    public void Subscribe(string id, IButtonIdentifier identifier) { }

    public void Unsubscribe(string id) { }

    public IButtonIdentifier? GetButtonIdentifier(string id) => default;

    public IButtonIdentifier? GetButtonIdentifierWithSharedId(string sharedId) => default;
}

/// <summary>The ids of buttons that stand for a thing of the game.</summary>
public static class ButtonIdentifierExtensions
{
    public static string GoalDetailsButtonId(this IGoal goal) => "GoalDetailsButton_" + goal.staticDataId;

    public static string ClaimGoalButtonId(this IGoal goal) => "GoalClaimButton_" + goal.staticDataId;

    public static string OpenGachaButtonId(this IGachaReward gachaReward) => "OpenGachaButton_" + gachaReward.gachaRewardData.id;

    public static string BuyCurrencyButtonId(this ICurrency currency, int amount) =>
        string.Create(CultureInfo.InvariantCulture, $"BuyCurrencyButton_{currency.instanceId}_{amount}");

    public static string UseCurrencyButtonId(this ICurrency currency) => "UseCurrencyButton_" + currency.instanceId;

    public static string CollectionGeneratorUpgradeButtonId(this IUpgradeableCurrency card) => "CollectionGeneratorUpgradeButton_" + card.staticDataId;

    public static string CollectionCharacterItemButtonId(this IUpgradeableCurrency card) => "CollectionCharacterItemButton_" + card.staticDataId;

    public static string CollectionWeaponItemButtonId(this IUpgradeableCurrency card) => "CollectionWeaponItemButton_" + card.staticDataId;

    public static string DetailsPanelCharacterUpgradeButtonId(this IUpgradeableCurrency card) => "DetailsPanelCharacterUpgradeButton_" + card.staticDataId;

    public static string DetailsPanelWeaponUpgradeButtonId(this IUpgradeableCurrency card) => "DetailsPanelWeaponUpgradeButton_" + card.staticDataId;

    public static string FighterSelectionCharacterButtonId(this IUpgradeableCurrency card) => "FighterSelectionCharacterButton_" + card.staticDataId;

    public static string GeneratorBuyButtonId(this IGeneratorEntity generator) => "GeneratorBuyButton_" + generator.staticDataId;

    public static string GeneratorCollectButtonId(this IGeneratorEntity generator) => "GeneratorCollectButton_" + generator.staticDataId;

    public static string GeneratorAutomateButtonId(this IGeneratorEntity generator) => "GeneratorAutomateButton_" + generator.staticDataId;
}
