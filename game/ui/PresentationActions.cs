namespace Vessick.Presentation;

/// <summary>The back button reached the panel on top.</summary>
public class BackButtonPressedOnActivePanelAction : BaseAction
{
    public IPanel? Panel { get; private set; }

    public void Initialize(IPanel? panel) => Panel = panel;

    public override void ResetAction() => Panel = null;
}

/// <summary>A generator waits to be collected by hand.</summary>
public class CollectFromGeneratorAction : BaseAction
{
    public string? GeneratorId { get; private set; }

    /// <summary>In seconds.</summary>
    public float Delay { get; private set; }

    public void Initialize(string? generatorId, float delay)
    {
        GeneratorId = generatorId;
        Delay = delay;
    }

    public override void ResetAction() => Initialize(null, 0);
}

/// <summary>This may be a good moment to ask for a rating.</summary>
public class RateUsPromptAction : BaseAction
{
    public override void ResetAction() { }
}

/// <summary>The player wants to use an hourglass and has yet to confirm it.</summary>
public class UseTimeSkipPreConfirmationAction : BaseAction
{
    public ICurrency? TimeSkipCurrency { get; private set; }
    public int BundleIndex { get; private set; }

    public void Initialize(ICurrency? timeSkipCurrency, int bundleIndex)
    {
        TimeSkipCurrency = timeSkipCurrency;
        BundleIndex = bundleIndex;
    }

    public override void ResetAction() => Initialize(null, 0);
}

/// <summary>A time skip was used and paid out.</summary>
public class TimeSkipActivatedAction : BaseAction
{
    public ICurrency? TimeSkipCurrency { get; private set; }
    public CurrencyAmount Payout { get; private set; }

    public void Initialize(ICurrency? timeSkipCurrency, CurrencyAmount payout)
    {
        TimeSkipCurrency = timeSkipCurrency;
        Payout = payout;
    }

    public override void ResetAction() => Initialize(null, default);
}

/// <summary>Something about one card; the subclass says what.</summary>
public abstract class UpgradeableCurrencyPresentationAction : BaseAction
{
    public IUpgradeableCurrency? UpgradeableCurrency { get; protected set; }

    public void Initialize(IUpgradeableCurrency? upgradeableCurrency) => UpgradeableCurrency = upgradeableCurrency;

    public override void ResetAction() => UpgradeableCurrency = null;
}

/// <summary>The player wants to upgrade a card.</summary>
public class UpgradeCurrencyPreConfirmationAction : UpgradeableCurrencyPresentationAction;

/// <summary>The player wants to buy what an upgrade still lacks.</summary>
public class PurchaseUpgradeRequirementsPreConfirmationAction : UpgradeableCurrencyPresentationAction;

/// <summary>Which sides of a fighter the details show.</summary>
public enum UpgradableCurrencyInfoPanelDisplayMode
{
    None = 0,
    Garvan = 1,
    Weapon = 2,
    Both = 3,
}

/// <summary>The player wants to see a card's details.</summary>
public class UpgradeableCurrencyDetailsAction : BaseAction
{
    public IUpgradeableCurrency? UpgradeableCurrency { get; private set; }
    public UpgradableCurrencyInfoPanelDisplayMode DisplayMode { get; private set; } = UpgradableCurrencyInfoPanelDisplayMode.Both;

    public void Initialize(
        IUpgradeableCurrency? upgradeableCurrency, UpgradableCurrencyInfoPanelDisplayMode displayMode = UpgradableCurrencyInfoPanelDisplayMode.Both)
    {
        UpgradeableCurrency = upgradeableCurrency;
        DisplayMode = displayMode;
    }

    public override void ResetAction() => UpgradeableCurrency = null;
}

/// <summary>Buys what an upgrade lacks and upgrades the card, in one go.</summary>
public class PurchaseUpgradeRequirementsAction : BaseAction
{
    public IUpgradeableCurrency? UpgradeableCurrency { get; private set; }
    public Exchange[]? Exchanges { get; private set; }

    public void Initialize(IUpgradeableCurrency upgradeableCurrency, Exchange[] exchanges, IActionService actionService)
    {
        UpgradeableCurrency = upgradeableCurrency;
        Exchanges = exchanges;
        ExchangeAndUpgrade(upgradeableCurrency, exchanges, actionService, this);
    }

    internal static void ExchangeAndUpgrade(IUpgradeableCurrency upgradeableCurrency, Exchange[] exchanges, IActionService actionService, object buyer)
    {
        foreach (var exchange in exchanges)
        {
            var makeExchange = actionService.Get<MakeExchangeStateAction>();
            makeExchange.Initialize(exchange.inputAmount, exchange.outputAmount);
            actionService.Dispatch(makeExchange, buyer);
        }
        upgradeableCurrency.Upgrade();
    }

    public override void ResetAction()
    {
        UpgradeableCurrency = null;
        Exchanges = null;
    }
}

/// <summary>The world is to play a card's upgrade.</summary>
public class UpgradeableCurrencyUpgradeEffectStartAction : BaseAction
{
    public string? UpgradeableCurrencyId { get; private set; }

    public void Initialize(string? upgradeableCurrencyId) => UpgradeableCurrencyId = upgradeableCurrencyId;

    public override void ResetAction() => UpgradeableCurrencyId = null;
}

public class UpgradeableCurrencyUpgradeEffectCompleteAction : BaseAction
{
    public string? UpgradeableCurrencyId { get; private set; }

    public void Initialize(string? upgradeableCurrencyId) => UpgradeableCurrencyId = upgradeableCurrencyId;

    public override void ResetAction() => UpgradeableCurrencyId = null;
}

/// <summary>A button with an identifier was pressed; flows answer it.</summary>
public class PersistentButtonClickedAction : BaseAction
{
    public PersistentButtonClickedAction() => _typesToDispatchAs = [typeof(PersistentButtonClickedAction)];

    public string? ButtonId { get; private set; }
    public string? SharedButtonId { get; private set; }

    public void Initialize(string? buttonId, string? sharedButtonId)
    {
        ButtonId = buttonId;
        SharedButtonId = sharedButtonId;
    }

    public override void ResetAction() => Initialize(null, null);
}

/// <summary>A press on a card's upgrade button, with the card.</summary>
public class UpgradePersistentButtonClickedAction : PersistentButtonClickedAction
{
    public UpgradePersistentButtonClickedAction() => _typesToDispatchAs = [GetType(), typeof(PersistentButtonClickedAction)];

    public IUpgradeableCurrency? UpgradeableCurrency { get; private set; }

    public void Initialize(IUpgradeableCurrency? upgradeableCurrency, string? buttonId, string? sharedButtonId)
    {
        Initialize(buttonId, sharedButtonId);
        UpgradeableCurrency = upgradeableCurrency;
    }

    public override void ResetAction()
    {
        base.ResetAction();
        UpgradeableCurrency = null;
    }
}

/// <summary>Heard as a plain button press and told apart by its class.</summary>
public class LeaderboardPersistentButtonClickedAction : PersistentButtonClickedAction
{
    public string? LeaderboardId { get; private set; }

    public void Initialize(string? leaderboardId, string? buttonId, string? sharedButtonId)
    {
        Initialize(buttonId, sharedButtonId);
        LeaderboardId = leaderboardId;
    }
}
