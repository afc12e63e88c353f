namespace Vessick.DependencyInjection;

/// <summary>Builds the button that doubles what the tower earns for some hours.</summary>
internal static class IncomeButtonObjects
{
    public static void AddTo(SceneObject header, HudStateDisplayer states)
    {
        var income = header.AddPlate<StyledButton>("button-square-danger", "Income", "button-square-disabled").Place(928, 116, 124, 124);
        states.incomeAdButton = income;
        Write(income.face!.Object);
        var cover = FooterObjects.Lock(income, "Income", "ftue_income", hasMark: false);
        Write(cover.AddPicture("button-square-disabled").Fill().Object);
        cover.AddPicture("icon-lock").PlaceAt(1, 0, -18, 22, 52, 52);

        static void Write(SceneObject face) => face.AddText(TextLook.Button.At(56)).Fill(0, 0, 0, 12).Text = "×2";
    }
}
