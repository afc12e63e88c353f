/*
 * Shows a dialog when the editor enters its context, fills it from saved records, scenery
 * templates or the selected actor, and hands what the designer confirms to PlotPointEditor.
 * Control runs from HandleContextSelected through Toggle to Refresh, then from the confirm button
 * to HandleConfirmClick and CloseDialog. ListDialog fixes that path for a choice from a dropdown;
 * its subclasses say where the choices come from, what they are called and what is done with one.
 * EditLayerDialog and SaveSequenceDialog fill controls of their own, and the latter works out its
 * lists again when the path or the collection changes.
 */
namespace Plovent.Tools;

/// <summary>A dialog of the editor. The context provider on its own object closes it, and one on its cancel button does the same.</summary>
public class BasicDialog : ContextReceiver
{
    protected const string Unreadable = "The content cannot be read";

    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public Button _confirmButton = null!;
    [Stored] public Button _cancelButton = null!;
    [Stored] public CanvasGroup _dialog = null!;

    protected override void Created()
    {
        _confirmButton.Clicked += HandleConfirmClick;
        _cancelButton.Clicked += HandleCancelClick;
    }

    /// <summary>
    /// Runs at every context selection, so a dialog that is already open is filled again when a
    /// context of its own is selected once more.
    /// </summary>
    protected override void Toggle(bool active)
    {
        base.Toggle(active);
        if (active)
            Refresh();
    }

    /// <summary>Fills the dialog, each time it is shown.</summary>
    protected virtual void Refresh() { }

    protected virtual void HandleConfirmClick() { }

    protected virtual void HandleCancelClick() { }

    /// <summary>
    /// Does not hide the dialog itself: the provider on this object selects another context, and
    /// the controller's answer reaches Toggle with false. The object therefore needs a
    /// ContextProvider whose type lies outside this dialog's contexts.
    /// </summary>
    protected virtual void CloseDialog() => Get<ContextProvider>()!.ProvideContext();
}

/// <summary>A dialog that does something with one of a list. With an empty list it cannot be confirmed.</summary>
public abstract class ListDialog<T> : BasicDialog
{
    [Stored] public Dropdown _dropdown = null!;

    /// <summary>
    /// Kept in the order of the dropdown's options, so that the dropdown's value is an index into
    /// it.
    /// </summary>
    private T[] _choices = [];

    /// <summary>What an empty list says.</summary>
    protected virtual string noOptions => "";

    protected override void Refresh()
    {
        _choices = GetChoices();
        // With no choices the dropdown still gets one option, the text of noOptions, which stands
        // for no entry in _choices. The next line keeps it from being confirmed.
        _dropdown.SetOptions(_choices.Select(NameOf).DefaultIfEmpty(noOptions));
        _confirmButton.ControlInteractable = _choices.Length > 0;
    }

    protected override void HandleConfirmClick()
    {
        // Needs at least one choice: on an empty array even index 0 would throw, which is why
        // Refresh disables the confirm button then.
        Use(_choices[_dropdown.Value]);
        CloseDialog();
    }

    protected abstract T[] GetChoices();

    protected abstract string NameOf(T choice);

    protected abstract void Use(T choice);
}

public class AddActionDialog : ListDialog<IPlotPointActionDataAsset>
{
    /// <summary>
    /// The records are read before the provider is asked. When reading fails the list is empty, and
    /// so the dialog cannot be confirmed.
    /// </summary>
    protected override IPlotPointActionDataAsset[] GetChoices() => !_editor.ReadSavedRecords(Unreadable) ? [] : _editor.dataProvider.GetAllAssets<IPlotPointActionDataAsset>();

    protected override string NameOf(IPlotPointActionDataAsset choice) => choice.Name;

    protected override void Use(IPlotPointActionDataAsset choice) => _editor.AddAction(choice.data);
}

public class DeleteSequenceDialog : ListDialog<IPlotPointSequenceDataAsset>
{
    private const string NO_OPTIONS = "No Saved Sequences to Delete";

    protected override string noOptions => NO_OPTIONS;

    protected override IPlotPointSequenceDataAsset[] GetChoices() => !_editor.ReadSavedRecords(Unreadable) ? [] : _editor.dataProvider.GetAllAssets<IPlotPointSequenceDataAsset>();

    protected override string NameOf(IPlotPointSequenceDataAsset choice) => choice.id;

    /// <summary>
    /// The prompt gets the id of the collection along with that of the sequence, or an empty text
    /// when no collection is found for it.
    /// </summary>
    protected override void Use(IPlotPointSequenceDataAsset choice) =>
        _editor.PromptToDeleteSequence(choice.id, _editor.GetCollectionForSequence(choice.id)?.id ?? "");
}

public class LoadSequenceDialog : ListDialog<IPlotPointSequenceData>
{
    protected override IPlotPointSequenceData[] GetChoices() => !_editor.ReadSavedRecords(Unreadable) ? [] : _editor.dataProvider.GetAllData<IPlotPointSequenceData>();

    protected override string NameOf(IPlotPointSequenceData choice) => choice.id;

    /// <summary>
    /// Loading is handed over as a callback and starts at frame 0; this dialog closes once the
    /// prompt call returns, without looking at the answer.
    /// </summary>
    protected override void Use(IPlotPointSequenceData choice) => _editor.PromptToDropWork(() => _editor.LoadSequence(choice, 0));
}

public class SwapSceneryDialog : ListDialog<Template>
{
    protected override Template[] GetChoices()
    {
        // Comes from the editor's templates and not from the saved records, so nothing is read
        // first. An empty result is logged and still returned, which leaves the confirm button
        // disabled.
        var sceneries = _editor.GetAllSceneryPrefabs();
        if (sceneries.Length == 0)
            Log.Warning("No scenery templates were found in the plot-point scenery directory. Is the directory set correctly on the editor's component?");
        return sceneries;
    }

    protected override string NameOf(Template choice) => choice.Root.Name;

    protected override void Use(Template choice) => _editor.SwapScenery(choice);
}

/// <summary>Moves the selected actor to another layer, or within its own.</summary>
public class EditLayerDialog : BasicDialog
{
    [Stored] public Dropdown _layerDropdown = null!;
    [Stored] public Slider _offsetSlider = null!;

    /// <summary>Only shows the slider's value.</summary>
    [Stored] public TextField _offsetInput = null!;

    protected override void Created()
    {
        base.Created();
        // The index in this list is cast to PlotPointLayer on confirming, and the layer to an
        // index on showing. Both hold only while the enum's values run 0, 1, 2 and on without a
        // gap.
        _layerDropdown.SetOptions(Enum.GetNames<PlotPointLayer>());
        _offsetSlider.ValueChanged += HandleSliderValueChanged;
        // Lets the controls follow when another actor is selected while the dialog is open.
        _editor.onActorSelected += HandleActorSelected;
    }

    protected override void Refresh()
    {
        // With no actor selected the controls keep their earlier values, and confirming then only
        // closes the dialog.
        if (_editor.selectedActor is { } actor)
            HandleActorSelected(actor);
    }

    protected virtual void HandleActorSelected(PlotPointBaseActor actor)
    {
        var data = (PlotPointBaseActorData)actor.data!;
        (_layerDropdown.Value, _offsetSlider.Value, _offsetInput.Text) = ((int)data.layer, data.layerOffset, $"{data.layerOffset}");
    }

    /// <summary>
    /// Adding 0 turns a negative zero into a plain one: -0 + 0 is 0, so the field shows "0" and not
    /// "-0".
    /// </summary>
    protected virtual void HandleSliderValueChanged(float value) => _offsetInput.Text = $"{value + 0}";

    protected override void HandleConfirmClick()
    {
        if (_editor.selectedActor?.data is PlotPointBaseActorData data)
        {
            // Has to come before SetLayerValues, so that undo gets the state from before the
            // change. ReloadSequence follows it, to show the new layer.
            _editor.Remember();
            data.SetLayerValues((PlotPointLayer)_layerDropdown.Value, (int)_offsetSlider.Value);
            _editor.ReloadSequence();
        }

        CloseDialog();
    }
}

/// <summary>Asks for a name, a collection and a condition. A name that is saved already keeps its collection and its condition.</summary>
public class SaveSequenceDialog : BasicDialog
{
    private const string DEFAULT_FILE_SELECT_TEXT = "Select File Location";

    [Stored] public Button _fileLocationButton = null!;
    [Stored] public Label _fileLocationText = null!;
    [Stored] public Dropdown _collectionsDropdown = null!;
    [Stored] public Dropdown _activationConditionDropdown = null!;

    /// <summary>Says that saving replaces a sequence, and why its lists are grey.</summary>
    [Stored] public Label _replacesNote = null!;

    /// <summary>None until the designer picks one.</summary>
    private int? _chosenActivation;
    /// <summary>
    /// The designer's own pick, as an index into _collectionIds. It is kept apart from the dropdown
    /// because ForceValues may show another collection there; once the name is a new one, this pick
    /// comes back.
    /// </summary>
    private int _chosenCollection;
    private string _chosenOutput = "";

    private string[] _collectionIds = [];
    private IPlotPointActivationConditionDataAsset[] _activationConditions = [];

    /// <summary>
    /// Follows the chosen path: "plots/intro.x" gives "intro". The same text is looked up among the
    /// saved sequences to tell whether saving replaces one.
    /// </summary>
    private string _sequenceId => Path.GetFileNameWithoutExtension(_chosenOutput);

    protected override void Created()
    {
        base.Created();
        _fileLocationButton.Clicked += OnFileLocationButton;
        _activationConditionDropdown.ValueChanged += OnSelectActivation;
        _collectionsDropdown.ValueChanged += OnSelectCollection;
    }

    protected override void Refresh()
    {
        _editor.ReadSavedRecords(Unreadable);
        // Starts from the editor's path at each opening, while the picks of collection and
        // condition are kept from the last one.
        _chosenOutput = _editor.sequenceSavePath;
        _activationConditions = _editor.dataProvider.GetAllAssets<IPlotPointActivationConditionDataAsset>();
        _activationConditionDropdown.SetOptions(_activationConditions.Select(condition => condition.Name));
        _collectionIds = Array.ConvertAll(_editor.dataProvider.GetAllData<IPlotPointSequenceCollectionData>(), collection => collection.id);
        _collectionsDropdown.SetOptions(_collectionIds);
        UpdateDropdownStates();
    }

    /// <summary>
    /// Nothing else in the dialog depends on the condition, so no update is needed. From now on
    /// this pick takes the place of the suggested free condition, for other collections too.
    /// </summary>
    protected virtual void OnSelectActivation(int index) => _chosenActivation = index;

    protected virtual void OnSelectCollection(int index)
    {
        _chosenCollection = index;
        UpdateDropdownStates();
    }

    protected virtual void UpdateDropdownStates()
    {
        // HandleConfirmClick takes a collection and indexes the conditions without a check, so
        // both lists must have an entry and a path must be chosen.
        _confirmButton.ControlInteractable = _chosenOutput.Length > 0 && _collectionIds.Length > 0 && _activationConditions.Length > 0;
        // Must come before the condition is set, for FindFreeCondition reads the collection from
        // this dropdown. The quiet setter matters: a ValueChanged from here would lead through
        // OnSelectCollection back into this method.
        _collectionsDropdown.SetQuietly(_chosenCollection);
        // Without a pick, the first free condition is suggested. If the first two of three are in
        // use in the collection, that is index 2; if all three are, FindIndex gives -1 and
        // Math.Max makes it 0.
        _activationConditionDropdown.SetQuietly(_chosenActivation ?? FindFreeCondition());
        var existing = Array.Find(_editor.dataProvider.GetAllAssets<IPlotPointSequenceDataAsset>(), asset => asset.id == _sequenceId);
        // Runs after the designer's picks are set, so that the saved values win over them, and
        // before the label below, which names the file by the collection then shown.
        var isForced = existing is not null && ForceValues(existing);
        _activationConditionDropdown.ControlInteractable = _collectionsDropdown.ControlInteractable = !isForced;
        _fileLocationText.Text = _chosenOutput.Length == 0 ? DEFAULT_FILE_SELECT_TEXT
            : _collectionsDropdown.Chosen() is { } collection ? _editor.FileOf(_sequenceId, collection) : _chosenOutput;
        _replacesNote.Object.Active = existing is not null;
        _replacesNote.Text = "This replaces the saved sequence of that name." + (isForced ? " When it plays is changed in the file of its collection." : "");
    }

    /// <summary>False for a sequence that no collection starts: then the designer has to choose.</summary>
    protected virtual bool ForceValues(IPlotPointSequenceDataAsset sequenceAsset)
    {
        if (_editor.GetCollectionForSequence(sequenceAsset.id) is not { } collection)
        {
            Log.Warning("[SaveSequenceDialog] Sequence Asset found but could not find SequenceCollection Asset. Sequence:\n" + _chosenOutput);
            return false;
        }

        _collectionsDropdown.SetQuietly(Array.IndexOf(_collectionIds, collection.id));
        // First throws when nothing matches, so this counts on GetCollectionForSequence returning
        // a collection that has an activator for the sequence.
        var conditionId = collection.activators.First(activator => activator.storySequenceId == sequenceAsset.id).plotPointActivationConditionId;
        if (Array.FindIndex(_activationConditions, condition => condition.id == conditionId) is >= 0 and var index)
            _activationConditionDropdown.SetQuietly(index);
        return true;
    }

    /// <summary>The first that starts nothing yet in the chosen collection.</summary>
    private int FindFreeCondition() => _collectionsDropdown.Chosen() is { } collection
        ? Math.Max(0, Array.FindIndex(_activationConditions, condition => _editor.FindPlayedBy(collection, condition.id) is null)) : 0;

    protected virtual void OnFileLocationButton() => _editor.SaveFileLocation(
        "Choose Save Location", _sequenceId, PlotPointEditor.Extension, "Enter file name and choose a unique location to save the new sequence to.", output =>
        {
            _chosenOutput = output;
            UpdateDropdownStates();
        });

    protected override void HandleConfirmClick()
    {
        // Reads the dropdowns and not the remembered picks, since they also hold forced values.
        // When SaveSequence returns false the dialog stays open with its entries.
        if (_editor.SaveSequence(_collectionsDropdown.Chosen()!, _activationConditions[_activationConditionDropdown.Value].id, _sequenceId, _chosenOutput))
            CloseDialog();
    }
}
