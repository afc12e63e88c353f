/*
 * Offers the loaded cutscene sequences by id and plays the chosen one. The loaded and cleared
 * actions both lead to Offer, which keeps the list and the button in step.
 */
namespace Plovent.Tools;

/// <summary>Plays one of the stage's cutscenes.</summary>
public class CanvasDebugPlotPointTool : CanvasDebugTool
{
    private const string NotAvailable = "N/A";

    [Stored] public Dropdown _dropdown = null!;

    private IPlotPointDataProvider _plotPointDataProvider = null!;
    private IPlotPointController _plotPointController = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _plotPointDataProvider = resolver.Resolve<IPlotPointDataProvider>();
        _plotPointController = resolver.Resolve<IPlotPointController>();
        _actionService.Subscribe<PlotPointsLoadedAction>(OnPlotPointDatabaseLoaded);
        _actionService.Subscribe<PlotPointsClearedAction>(OnPlotPointsCleared);
        // Puts the tool in its empty state until the first PlotPointsLoadedAction arrives.
        Offer([]);
    }

    protected virtual void OnPlotPointsCleared(PlotPointsClearedAction action) => Offer([]);

    protected virtual void OnPlotPointDatabaseLoaded(PlotPointsLoadedAction action) => Offer(_plotPointDataProvider.GetAllData<IPlotPointSequenceData>());

    protected override void HandleButtonClick()
    {
        // The pattern turns away both null and an empty id before the data is looked up.
        if (_dropdown.Chosen() is not { Length: > 0 } id)
            return;
        _plotPointController.Play(_plotPointDataProvider.GetData<IPlotPointSequenceData>(id));
        PloventLog.Log("Debug: Playing Plot Point Sequence " + id);
    }

    private void Offer(IPlotPointSequenceData[] sequences)
    {
        // Without sequences the list shows the placeholder, which is no id that could be looked
        // up; the button is therefore disabled in the same call.
        _dropdown.SetOptions(sequences.Select(sequence => sequence.id).DefaultIfEmpty(NotAvailable), chosen: 0);
        _button.ControlInteractable = sequences.Length > 0;
    }
}
