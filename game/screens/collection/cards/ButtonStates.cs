namespace Vessick.Presentation;

/// <summary>Lets a flow switch a button off, whatever its screen wants. Every load run ends what a flow has forgotten.</summary>
public class ButtonStateOverrider : RegisteredHolmBehaviour, IInjectable
{
    private bool activeState = true;
    private bool interactableState = true;

    private IStartup? _startup;
    private IActionService? _actionService;

    public event Action? onStateChanged;

    public bool ActiveState => activeState;
    public bool InteractableState => interactableState;

    public virtual void Inject(IResolver resolver)
    {
        Unsubscribe();
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        if (_startup is not null)
            _actionService?.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
    }

    public void SetActiveState(bool activeState)
    {
        this.activeState = activeState;
        onStateChanged.Each();
    }

    public void SetInteractableState(bool interactableState)
    {
        this.interactableState = interactableState;
        onStateChanged.Each();
    }

    protected override void Deinitialise()
    {
        Unsubscribe();
        _actionService = null;
        _startup = null;
        base.Deinitialise();
    }

    private void Unsubscribe()
    {
        if (_startup is not null)
            _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => activeState = interactableState = true;
}

/// <summary>What an upgrade button offers.</summary>
public enum UpgradeCurrencyButtonState
{
    Disable = 0,
    CanUpgrade = 1,

    /// <summary>Something is missing that can be bought.</summary>
    CanPurchaseUpgrade = 2,
}

[Record]
public struct UpgradeButtonStateSetting(UpgradeCurrencyButtonState identifier, ButtonStateSprites buttonStateSprites)
{
    [Stored] public UpgradeCurrencyButtonState identifier = identifier;
    [Stored] public ButtonStateSprites ButtonStateSprites = buttonStateSprites;
}

/// <summary>Gives an upgrade button the look of what it offers. The looks stand in the order of the states.</summary>
public class UpgradeCurrencyButtonStateController : ButtonStateController<UpgradeCurrencyButtonState, UpgradeButtonStateSetting>
{
    [Stored] public BaseButton? button;

    public override void ChangeState(UpgradeCurrencyButtonState state)
    {
        if (Enum.IsDefined(state) && (int)state < buttonStates.Count)
            ApplyButtonStateSettings(buttonStates[(int)state].Settings);
    }

    protected override void ApplyButtonStateSettings(UpgradeButtonStateSetting settings)
    {
        if (button is not null && button.StateSprites != settings.ButtonStateSprites)
            button.SetStateSprites(settings.ButtonStateSprites);
    }
}

/// <summary>How buttons with a price look while the player can pay, and while not.</summary>
[Record]
public class CurrencyBasedButtonStateUIData : DataAsset
{
    [Stored] private Sprite? affordableButtonSprite;
    [Stored] private Sprite? unaffordableButtonSprite;
    [Stored] private Sprite? affordablePressedButtonSprite;
    [Stored] private Sprite? unaffordablePressedButtonSprite;

    public Sprite? AffordableButtonSprite => affordableButtonSprite;
    public Sprite? UnaffordableButtonSprite => unaffordableButtonSprite;
    public Sprite? AffordablePressedButtonSprite => affordablePressedButtonSprite;
    public Sprite? UnaffordablePressedButtonSprite => unaffordablePressedButtonSprite;
}
