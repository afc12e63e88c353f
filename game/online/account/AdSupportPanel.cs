namespace Vessick.Presentation;

/// <summary>Tells once what the ads are for, and what the player has just allowed them.</summary>
public class AdSupportPanel : WiredPanel
{
    private const string AdSupportKey = "ApplicationData/AdSupport";

    [Stored] public BaseButton continueButton = null!;

    public static bool HasProvidedAdSupportInput => QvPlayerPrefs.GetBool(AdSupportKey);

    public static void SetAdSupportInput()
    {
        QvPlayerPrefs.SetBool(AdSupportKey, true);
        QvPlayerPrefs.Save();
    }

    public override void OnBackPressed() { }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(continueButton, ClosePanel);
    }
}
