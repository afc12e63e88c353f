namespace Vessick.Presentation;

/// <summary>Explains one card that can be won, in a frame of its rarity.</summary>
public class RewardDetailPanel : Panel, IInjectable
{
    public virtual void Inject(IResolver resolver) { }

    public void ShowAndConfigure(IUpgradeableCurrency? currency) { }
}
