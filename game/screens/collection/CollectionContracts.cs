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
