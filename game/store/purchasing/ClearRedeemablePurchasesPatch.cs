using Vessick.Patch;

namespace Vessick.Purchasing;

/// <summary>Forgets the purchases that early versions kept in a form that could be redeemed twice.</summary>
public class ClearRedeemablePurchasesPatch : IPatchable, IInjectable
{
    private const string DonePref = "Patch_RedeemablePurchases111";

    public void Inject(IResolver resolver) { }

    public bool IsValid() => !Preferences.Has(DonePref);

    public void Patch()
    {
        PurchaseManager.ClearRedeemablePurchases();
        Preferences.SetInt(DonePref, 1);
        Preferences.Save();
        Log.Info("The redeemable purchases have been cleared.");
    }
}
