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
