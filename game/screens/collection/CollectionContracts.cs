namespace Vessick.Simulation
{
    /// <summary>Remembers which cards the player has looked at.</summary>
    public interface ICurrencyProgressService : IService
    {
        bool HasSeenCurrency(ICurrency? currency);
        void TrySetCurrencySeen(ICurrency? currency);
    }
}

namespace Vessick.Presentation
{
    /// <summary>Lets a flow switch a button off, whatever its screen wants.</summary>
    public class ButtonStateOverrider : RegisteredHolmBehaviour, IInjectable
    {
        public event Action? onStateChanged { add { } remove { } }

        public bool ActiveState => true;
        public bool InteractableState => true;

        public virtual void Inject(IResolver resolver) { }

        public void SetActiveState(bool activeState) { }

        public void SetInteractableState(bool interactableState) { }
    }

    /// <summary>How buttons with a price look while the player can pay, and while not.</summary>
    [Record]
    public class CurrencyBasedButtonStateUIData : DataAsset
    {
        [Stored] public Sprite? affordableButtonSprite;
        [Stored] public Sprite? unaffordableButtonSprite;
        [Stored] public Sprite? affordablePressedButtonSprite;
        [Stored] public Sprite? unaffordablePressedButtonSprite;
    }

    /// <summary>What a card stands for.</summary>
    public enum UpgradeableCurrencyInfoViewType
    {
        Undefined = 0,
        Character = 1,
        Weapon = 2,
        Generator = 3,
    }

    /// <summary>The card of an upgradeable currency.</summary>
    public abstract class UpgradableCurrencyView : IdleGameEntityView<IUpgradeableCurrency>
    {
        public virtual void UpdateSourceVisuals() { }

        public virtual void CleanupSourceVisuals() { }
    }

    /// <summary>The card of a Garvan or another character.</summary>
    public abstract class CharacterUpgradeableCurrencyView : UpgradableCurrencyView;

    /// <summary>The card of a room.</summary>
    public abstract class GeneratorUpgradeableCurrencyView : UpgradableCurrencyView;

    /// <summary>A collection of cards.</summary>
    public abstract class UpgradableCurrencyPanel<TView> : IdleGameUpgradableCurrencyPanel<IUpgradeableCurrency, TView> where TView : UpgradableCurrencyView
    {
        protected IActionService? _actionService;

        public bool HasEntities => false;
        public bool UpgradesAvailable => false;

        protected virtual void Eject() { }

        protected virtual void SetupButtonListeners() { }

        protected virtual void CleanupButtonListeners() { }

        protected abstract void HandleCurrencyBeingUpgraded(IUpgradeableCurrency currency);
    }

    /// <summary>The collection of characters.</summary>
    public class CharacterUpgradableCurrencyPanel : UpgradableCurrencyPanel<CharacterUpgradeableCurrencyView>
    {
        public void SnapToTarget(string characterId) { }

        protected override void HandleCurrencyBeingUpgraded(IUpgradeableCurrency currency) { }
    }

    /// <summary>One thing that a room needs before it works by itself.</summary>
    public abstract class AutomationRow : RegisteredHolmBehaviour
    {
        [Stored] public Label? label;
        [Stored] public Color missingRequirementColor;
        [Stored] public Color hasRequirementColor;
        [Stored] public Image? icon;
        [Stored] public Image? outline;

        public void UpdateState() => SetState();

        protected abstract void SetState();

        protected void SetColorTints(bool hasRequirement)
        {
            foreach (var image in new[] { icon, outline })
                if (image is not null)
                    image.Color = hasRequirement ? hasRequirementColor : missingRequirementColor;
        }

        protected void SetLabelText(string text)
        {
            if (label is not null)
                label.Text = text;
        }
    }

    /// <summary>Introduces a character or a room that the player has just won.</summary>
    public class CharacterIntroPanel : Panel, IInjectable
    {
        public virtual void Inject(IResolver resolver) { }

        public virtual void ConfigureWithCurrency(IUpgradeableCurrency? currency, Action? onHidden = null) { }
    }

    public class CharacterIntroMonsterPanel : CharacterIntroPanel;

    public class CharacterIntroGarvanPanel : CharacterIntroPanel;

    /// <summary>Shows one currency as a reward.</summary>
    public abstract class RewardCurrencyView<TCurrency> : Component where TCurrency : class, ICurrency
    {
        [Stored] public Label? currencyNameText;

        protected TCurrency? _currency;
        protected IContentAssetDatabaseProvider? _databaseProvider;
        protected IThemeLocalizationService? _themeLocalizationService;

        public virtual void SetDependencies(IContentAssetDatabaseProvider databaseProvider, IThemeLocalizationService themeLocalizationService) { }

        public virtual void Configure(TCurrency currency) { }

        public virtual void Cleanup() { }

        protected virtual void RefreshVisuals() { }
    }

    /// <summary>The details of one card that was won.</summary>
    public class RewardDetailContainer : Component
    {
        [Stored] public BaseButton? primaryButton;

        public BaseButton? PrimaryButton => primaryButton;

        public void Configure(IUpgradeableCurrency upgradeableCurrency, IResolver resolver) { }
    }

    /// <summary>Chooses the team for a battle.</summary>
    public class FighterSelectionPanel : Panel
    {
        public bool LockCardScrollView { get; set; }
    }
}
