/*
 * Keeps a registry from ids to buttons, so that a button can be reached by whoever knows its id. A
 * ButtonIdentifier enters itself into the ButtonIdManager when it starts, if selfConfigure is set,
 * or when Configure or UpdateId is called, and leaves when it is destroyed. The extension methods
 * build ids for buttons that belong to a thing of the game, from a fixed prefix and that thing's
 * own id.
 */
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
    /// <summary>Registers itself when its screen is first seen. The others are registered by their screens.</summary>
    [Stored] public bool selfConfigure;
    /// <summary>
    /// Once registered, change it through UpdateId: a direct write would leave the old key in the
    /// registry, as Cleanup removes only the current one.
    /// </summary>
    [Stored] public string id = "";
    [Stored] public BaseButton? button;

    /// <summary>
    /// Keeps Cleanup from asking the manager to remove an id that was never entered, and lets
    /// UpdateId skip needless work.
    /// </summary>
    private bool subscribed;

    public string Id => id;

    /// <summary>The id that all buttons of one template share: their first id, unless it is written down.</summary>
    [field: Stored("sharedButtonId")]
    public string SharedButtonId { get; set; } = "";

    public void Configure() => Subscribe();

    public void UpdateId(string id)
    {
        // The same id is skipped only while registered; otherwise the call goes on and registers
        // it.
        if (subscribed && this.id == id)
            return;
        // Has to see the old id: a button created as "Buy" and renamed "Buy_7" keeps "Buy" as its
        // shared id.
        AssignSharedId();
        // Must come before the new id is set, because it unsubscribes under the current one.
        Cleanup();
        this.id = id;
        Subscribe();
    }

    public void Cleanup()
    {
        // The manager may already be gone when this button is destroyed.
        if (subscribed && ButtonIdManager.Exists)
            ButtonIdManager.Instance.Unsubscribe(id, this);
        subscribed = false;
    }

    /// <summary>
    /// Looks the button up on first use, and again if the remembered one is no longer alive.
    /// </summary>
    public BaseButton? GetButton() => button.IsAlive() ? button : button = Get<BaseButton>();

    public string GetSharedId() => SharedButtonId;

    protected override void Created() => AssignSharedId();

    protected override void Started()
    {
        if (selfConfigure)
            Subscribe();
    }

    protected override void Destroyed() => Cleanup();

    private void Subscribe()
    {
        // Catches a button that had no id when it was created and got its first one only now.
        AssignSharedId();
        // Without a manager the button stays unsubscribed, so a later Configure or UpdateId can
        // try again.
        if (!ButtonIdManager.Exists)
        {
            Log.Error("Unable to locate ButtonIdManager");
            return;
        }
        ButtonIdManager.Instance.Subscribe(id, this);
        subscribed = true;
    }

    private void AssignSharedId()
    {
        if (SharedButtonId.Length == 0)
            SharedButtonId = id;
    }
}

/// <summary>The registry of the buttons that can be found.</summary>
public class ButtonIdManager : Singleton<ButtonIdManager>
{
    /// <summary>
    /// Ids are compared exactly, including upper and lower case.
    /// </summary>
    private readonly Dictionary<string, IButtonIdentifier> registeredButtons = new(StringComparer.Ordinal);

    /// <summary>
    /// A live view and no copy: it changes as buttons come and go, so do not register or remove any
    /// while walking through it.
    /// </summary>
    public IReadOnlyDictionary<string, IButtonIdentifier> RegisteredButtons => registeredButtons;

    /// <summary>An id belongs to the button that took it last.</summary>
    public void Subscribe(string id, IButtonIdentifier identifier)
    {
        if (string.IsNullOrEmpty(id))
        {
            Log.Error("[ButtonIdManager] Unable to subscribe button identifier as button id is null or empty.");
            return;
        }
        // Entering the same identifier again is silent; only a different holder is worth a
        // warning, and it is replaced all the same.
        if (registeredButtons.TryGetValue(id, out var holder) && holder != identifier)
            Log.Warning($"Warning updating existing button subscription for button id {id}, gameObject: {identifier.GetButton()?.Object}");
        registeredButtons[id] = identifier;
    }

    /// <summary>An id that another button has taken meanwhile stays with that one.</summary>
    public void Unsubscribe(string id, IButtonIdentifier identifier)
    {
        if (string.IsNullOrEmpty(id))
            Log.Error("[ButtonIdManager] Unable to unsubscribe button identifier as button id is null or empty.");
        else if (!registeredButtons.TryGetValue(id, out var holder))
            Log.Warning("[ButtonIdManager] No button subscription exists for button id " + id);
        else if (holder == identifier)
            registeredButtons.Remove(id);
    }

    public IButtonIdentifier? GetButtonIdentifier(string? id)
    {
        // A null id is looked up as an empty one, which Subscribe refuses, so the answer is null
        // with a warning.
        var identifier = registeredButtons.GetValueOrDefault(id ?? "");
        if (identifier is null)
            Log.Warning("[ButtonIdManager] Unable to return buttonIdentifier for button Id " + id);
        return identifier;
    }

    /// <summary>The first of the buttons that were made from one template.</summary>
    public IButtonIdentifier? GetButtonIdentifierWithSharedId(string sharedId)
    {
        // Shared ids have no index of their own, so the entries are searched one by one.
        foreach (var identifier in registeredButtons.Values)
            if (identifier.GetSharedId() == sharedId)
                return identifier;
        Log.Warning("[ButtonIdManager] Unable to return buttonIdentifier for shared button id " + sharedId);
        return null;
    }

    protected override void Deinitialise()
    {
        registeredButtons.Clear();
        base.Deinitialise();
    }
}

/// <summary>The ids of buttons that stand for a thing of the game.</summary>
public static class ButtonIdentifierExtensions
{
    public static string GoalDetailsButtonId(this IGoal goal) => "GoalDetailsButton_" + goal.staticDataId;

    public static string ClaimGoalButtonId(this IGoal goal) => "GoalClaimButton_" + goal.staticDataId;

    public static string OpenGachaButtonId(this IGachaReward gachaReward) => "OpenGachaButton_" + gachaReward.gachaRewardData.id;

    /// <summary>
    /// The amount is part of the id, so that offers of one currency stay apart: "gems" and 500 give
    /// "BuyCurrencyButton_gems_500". The invariant culture keeps the number alike in every
    /// language.
    /// </summary>
    public static string BuyCurrencyButtonId(this ICurrency currency, int amount) =>
        string.Create(CultureInfo.InvariantCulture, $"BuyCurrencyButton_{currency.instanceId}_{amount}");

    public static string UseCurrencyButtonId(this ICurrency currency) => "UseCurrencyButton_" + currency.instanceId;

    /// <summary>
    /// One card can have buttons on several screens; the differing prefixes keep them from taking
    /// each other's entry in the registry.
    /// </summary>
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
