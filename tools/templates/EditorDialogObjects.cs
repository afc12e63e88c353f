/*
 * Builds the editor's dialogs, its location chooser and its two popups on the canvas, and ties
 * them to the editor. The dialogs differ only in type, texts, context and fields, so AddTo makes
 * them through the local Add, which calls back for the fields; AddList is the short form for a
 * dialog with a single dropdown. A dialog is reached through its context, while the chooser and
 * the popups are stored in fields of the editor.
 */
namespace Plovent.Tools;

/// <summary>The editor's dialogs, and the popups in front of them.</summary>
internal static class EditorDialogObjects
{
    /// <summary>
    /// Ten above the dialogs, so that a question or message raised while a dialog is open lies in
    /// front of it.
    /// </summary>
    private const int PopupOrder = Widgets.DialogOrder + 10;

    public static void AddTo(SceneObject canvas, PlotPointEditor editor)
    {
        AddList<LoadSequenceDialog, IPlotPointSequenceData>("Load a sequence", "Load", ContextType.LoadSequenceDialog);
        AddList<DeleteSequenceDialog, IPlotPointSequenceDataAsset>("Delete a sequence", "Delete", ContextType.DeleteSequenceDialog);
        AddList<SwapSceneryDialog, Template>("The scenery of this frame", "Swap", ContextType.SwapSceneryDialog);
        AddList<AddActionDialog, IPlotPointActionDataAsset>("Add an action to this frame", "Add", ContextType.AddActionDialog);
        Add<EditLayerDialog>("The layer of this actor", "Apply", ContextType.EditLayerDialog, AddLayerFields);
        Add<SaveSequenceDialog>("Save the sequence", "Save", ContextType.SaveSequenceDialog, AddSaveFields);
        editor._locationSelectionBlocker = AddLocationChooser(canvas).Object;
        editor._confirmationPopup = AddPopup(canvas, "Question");
        editor._messagePopup = AddPopup(canvas, "Message");
        canvas.Add<EditorBack>()._editor = editor;

        // TChoice is named only so that the constraint can tie T to its list type. The dropdown is
        // the one field such a dialog gets here.
        void AddList<T, TChoice>(string title, string confirm, ContextType context) where T : ListDialog<TChoice>, new() =>
            Add<T>(title, confirm, context, (dialog, box) => dialog._dropdown = box.Choice("List"));

        // The dialog component goes on the parent of the box, together with the context provider,
        // while the CanvasGroup goes on the box itself. addFields must run between the title and
        // the foot, as children stand in the order they are added. Cancel selects the default
        // context; the confirm button gets no context here.
        void Add<T>(string title, string confirm, ContextType context, Action<T, SceneObject> addFields) where T : BasicDialog, new()
        {
            var box = canvas.Dialog(typeof(T).Name);
            var dialog = box.Parent!.Add<ContextProvider>().Object.Receives<T>(context);
            box.Text(title, Look.Title);
            dialog._dialog = box.Add<CanvasGroup>();
            addFields(dialog, box);
            var foot = box.Row(height: DialogObjects.ButtonsHeight);
            (dialog._editor, dialog._cancelButton, dialog._confirmButton) = (editor, foot.Press("Cancel").Selects(), foot.Press(confirm));
        }
    }

    /// <summary>
    /// Answers the row and not the label, so that the caller can add its control behind the
    /// caption.
    /// </summary>
    private static SceneObject Line(SceneObject box, string caption) => box.Row().Text(caption, Look.Note, width: 90).Object.Parent!;

    private static void AddLayerFields(EditLayerDialog dialog, SceneObject box)
    {
        dialog._layerDropdown = Line(box, "Layer").Choice("Layers");
        var line = Line(box, "Offset");
        var slider = dialog._offsetSlider = line.Area("Offset").Object.Sized().Paint(Look.Well).Object.Add<Slider>();
        // The way keeps 12 free at both ends, half of the knob's width of 24, so at -9 and at 9
        // the knob ends flush with the slider instead of sticking out.
        slider.Handle = slider.Object.Area("way").Fill(12, 0, 12, 0).Object.Area("knob").At(Widgets.Middle, Vector2.Zero, new Vector2(24, Widgets.LineHeight));
        slider.Handle.Object.Paint(Look.Lamp);

        // Ten or more would reach into the next layer.
        (slider.Min, slider.Max, slider.WholeNumbers) = (-9, 9, true);
        dialog._offsetInput = line.Field("Offset value", width: 44);
        // The number cannot be typed; the slider beside it is the control for changing the offset.
        dialog._offsetInput.ControlInteractable = false;
    }

    private static void AddSaveFields(SaveSequenceDialog dialog, SceneObject box)
    {
        // The button's own caption serves as the location text, which is why its face is cast to a
        // label.
        var location = Line(box, "File").Press("Location");
        (dialog._fileLocationButton, dialog._fileLocationText) = (location, (Label)location._face);
        dialog._collectionsDropdown = Line(box, "Collection").Choice("Collection");
        dialog._activationConditionDropdown = Line(box, "Plays when").Choice("Condition");
        dialog._replacesNote = box.Text("This replaces the saved sequence of that name.", Look.Note);
    }

    private static LocationChooser AddLocationChooser(SceneObject canvas)
    {
        var (chooser, box) = DialogObjects.AddHidden<LocationChooser>(canvas, "Location chooser", PopupOrder);
        (chooser._title, chooser._message) = (box.Text("", Look.Title), box.Text("", Look.Body));
        chooser._name = box.Field("Name", "letters, digits and underscores");
        (chooser._name.MaxLength, chooser._name.SharesBack) = (48, true);
        chooser._fault = box.Text("", Look.Problem);
        var foot = box.Row(height: DialogObjects.ButtonsHeight);
        (chooser._cancelButton, chooser._confirmButton) = (foot.Press("Back"), foot.Press("Choose"));
        return chooser;
    }

    /// <summary>
    /// Question and message are two objects of one type, and both get all three buttons.
    /// </summary>
    private static ConfirmationPopup AddPopup(SceneObject canvas, string name)
    {
        var (popup, box) = DialogObjects.AddHidden<ConfirmationPopup>(canvas, name, PopupOrder);
        (popup._title, popup._text) = (box.Text("", Look.Title), box.Text("", Look.Body));
        var foot = box.Row(height: DialogObjects.ButtonsHeight);
        (popup._cancelButton, popup._denyButton, popup._confirmButton) = (foot.Press("cancel"), foot.Press("deny"), foot.Press("confirm"));
        return popup;
    }
}
