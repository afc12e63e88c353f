/*
 * Adds the income button to the HUD's header in two layers: the working button with its countdown
 * pill, and a lock cover on top. The button is handed to the HUD's states and to the values of an
 * IncomeAdButton, so both act on one object.
 */
namespace Vessick.DependencyInjection;

/// <summary>Builds the button that doubles what the tower earns for some hours.</summary>
internal static class IncomeButtonObjects
{
    public static void AddTo(SceneObject header, HudStateDisplayer states)
    {
        var income = header.AddPlate<StyledButton>("button-square-danger", "Income", "button-square-disabled").Place(928, 116, 124, 124);
        states.incomeAdButton = income;
        Write(income.face!.Object);
        var pill = income.Object.AddPicture("pill").PlaceAt(0.5f, 0, -6, -2, 160, 40).Object;

        var button = income.Object.Add<IncomeAdButton>();
        button.buttonIdentifier = income.Identify("IncomeAd");
        var values = button.incomeAdButtonValues;
        values.adButton = income;
        values.availability = income.Object.Add<CanvasGroup>();
        var countdown = pill.AddText(TextLook.Strong.At(TextLook.Smallest), "UIStatic/IncomeAdButton/Earn").Fill(8, 0, 8, 0);
        countdown.Wrap = false;
        values.countdownText = countdown.Get<Localize>()!;
        values.timerActiveColour = Palette.Lamp.Light;

        // The lock only lies on top: it leaves the button's flag to the HUD.
        var cover = FooterObjects.Lock(income, "ftue_income", hasMark: false);
        cover.Get<LockedFeatureButton>()!.referenceButton = null;
        // This picture fills the cover and hides the face below, so the "×2" has to be written a
        // second time on top.
        Write(cover.AddPicture("button-square-disabled").Fill().Object);
        cover.AddPicture("icon-lock").PlaceAt(1, 0, -18, 22, 52, 52);
        // The pill starts hidden and is handed to the cover's Uncovers, which keeps the reference
        // to it.
        pill.Active = false;
        cover.Add<Uncovers>().hidden = pill;

        static void Write(SceneObject face) => face.AddText(TextLook.Button.At(56)).Fill(0, 0, 0, 12).Text = "×2";
    }
}
