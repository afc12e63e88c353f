/*
 * Builds the loading view and the dialogs, and stores their texts and buttons in the fields of the
 * view components. Dialog returns the box that holds the controls, while its parent is the shade
 * around it. AddHidden puts the view on that shade and switches it off, so activating one object
 * shows both. The loading view and the welcome dialog are put together differently, as their views
 * have to stay active.
 */
namespace Plovent.Tools;

/// <summary>What covers the sample game. The later a dialog is added, the further in front it stands.</summary>
internal static class DialogObjects
{
    public const float ButtonsHeight = 36;

    /// <summary>
    /// Above the cutscene player's 100 and its controls' 200, so loading covers a cutscene as well.
    /// </summary>
    private const int LoadingOrder = 500;

    public static CanvasLoadingView AddLoadingView(SceneObject canvas)
    {
        var box = canvas.Dialog("Loading", 900, LoadingOrder);
        box.Parent!.Get<Image>()!.Color = Look.Night;
        box.Get<Image>()!.Color = Look.Panel;
        // Sits on the shade, so the view's object takes in shade and box alike. It is left active
        // here, unlike the dialogs from AddHidden.
        var view = box.Parent.Add<CanvasLoadingView>();
        view._titleText = box.Text("Loading", Look.Title);
        view._progressSlider = box.Bar();
        view._progressText = view._progressSlider.Caption();
        view._errorText = box.LongText();
        view._errorText.Style = Look.Problem;
        return view;
    }

    public static CanvasGenericDialog AddGenericDialog(SceneObject canvas)
    {
        var (view, box) = AddHidden<CanvasGenericDialog>(canvas, "Dialog");
        view._titleText = box.Text("", Look.Title);
        view._bodyText = box.LongText();
        var foot = box.Row(height: ButtonsHeight);
        view._toggle = foot.Check("Do not show this again");
        view._button = foot.Press("Okay", 150);
        return view;
    }

    public static CanvasMissingResourcesDialog AddMissingResources(SceneObject canvas)
    {
        var (view, box) = AddHidden<CanvasMissingResourcesDialog>(canvas, "Missing resources");
        box.Text("Buy what is missing?", Look.Title);
        view._bodyText = box.Text("", Look.Body);
        var foot = box.Row(height: ButtonsHeight);
        (view._rejectButton, view._acceptButton) = (foot.Press("Cancel"), foot.Press("Exchange"));
        return view;
    }

    public static void AddAscension(SceneObject canvas)
    {
        var (view, box) = AddHidden<CanvasAscensionGameplay>(canvas, "Ascension");
        box.Text("Ascension", Look.Title);
        view.reward = box.Text("", Look.Note);

        // Of a fixed height: the button must stay under the finger that taps it.
        view.description = box.Text("", Look.Body);
        view.description.Object.Sized(height: 96);
        var foot = box.Row(height: ButtonsHeight);
        (view.completeButton, view.tapButton) = (foot.Press("Complete"), foot.Press("Tap"));
    }

    public static void AddWelcomeBack(SceneObject canvas)
    {
        // The view has an object of its own that stays active; only the shade and the box inside
        // it are hidden.
        var view = canvas.Area("Welcome back").Fill().Object.Add<CanvasWelcomeBackDialog>();

        // What ended meanwhile is told behind it.
        var box = view._dialog = view.Object.Dialog("shade", order: Widgets.DialogOrder + 1);
        view._bg = box.Parent!;
        box.Text("Welcome back", Look.Title);
        view.bodyPrefix = "Your generators went on working.";
        view._bodyText = box.Text("", Look.Body);
        view._button = box.Row(height: ButtonsHeight).Press("Okay");
        // Both are switched off, so both have to be activated for the dialog to be seen.
        view._dialog.Active = view._bg.Active = false;
    }

    public static (T View, SceneObject Box) AddHidden<T>(SceneObject canvas, string name, int order = Widgets.DialogOrder) where T : Component, new()
    {
        var box = canvas.Dialog(name, order: order);
        // Only the shade is switched off, before the view is added to it. The box keeps its own
        // active state and appears along with its parent.
        box.Parent!.Active = false;
        return (box.Parent.Add<T>(), box);
    }
}
