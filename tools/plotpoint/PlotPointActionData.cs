/*
 * Describes actions as stored data and makes the live ones that a player runs. A player calls
 * CreateAction on each record of a frame; the concrete type picks the action class and goes
 * through Create, which ties the new action to its controller, listener and record. The asset
 * classes each wrap one such record and answer for its id.
 */
namespace Plovent.Implementation;

/// <summary>An action as frames name it; every load of a sequence makes a live action of it.</summary>
public abstract class BasePlotPointActionData(string actionId) : IPlotPointActionData
{
    /// <summary>
    /// StoryFiles writes this field as id, without the underscore, and StoryText finds records by
    /// that name.
    /// </summary>
    [Stored] private string _id = actionId;

    public virtual string id => _id;

    public abstract IPlotPointAction CreateAction(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener);

    protected TAction Create<TAction>(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener) where TAction : BasePlotPointAction, new()
    {
        // The new() constraint allows no arguments, so Initialize must supply them before the
        // action is handed out; until then it has no data.
        var action = new TAction();
        action.Initialize(controller, ambrelEventListener, this);
        return action;
    }
}

public abstract class TimedPlotPointActionData(string actionId) : BasePlotPointActionData(actionId)
{
    /// <summary>
    /// At 0 the action completes on its first update.
    /// </summary>
    [Stored] private float _seconds;

    public float seconds => _seconds;
}

[Record]
public class NextFramePlotPointActionData(string actionId) : BasePlotPointActionData(actionId)
{
    /// <summary>
    /// Needed by the new() constraint of PlotPointActionDataAsset, which creates its own record.
    /// </summary>
    public NextFramePlotPointActionData() : this("") { }

    /// <summary>
    /// The id is all that this type stores, so the copy is complete.
    /// </summary>
    public NextFramePlotPointActionData(NextFramePlotPointActionData data) : this(data.id) { }

    public override IPlotPointAction CreateAction(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener) =>
        Create<NextFramePlotPointAction>(controller, ambrelEventListener);
}

[Record]
public class WaitPlotPointActionData(string actionId) : TimedPlotPointActionData(actionId)
{
    public WaitPlotPointActionData() : this("") { }

    /// <summary>Takes over the id alone.</summary>
    public WaitPlotPointActionData(WaitPlotPointActionData data) : this(data.id) { }

    public override IPlotPointAction CreateAction(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener) =>
        Create<WaitPlotPointAction>(controller, ambrelEventListener);
}

[Record]
public class PanPlotPointActionData(string actionId) : TimedPlotPointActionData(actionId)
{
    /// <summary>
    /// A local position of the controller's pan container, not a distance to move by.
    /// </summary>
    [Stored] private Vector2 _endPosition;

    public PanPlotPointActionData() : this("") { }

    /// <summary>Takes over the id alone.</summary>
    public PanPlotPointActionData(PanPlotPointActionData data) : this(data.id) { }

    public Vector2 endPosition => _endPosition;

    public override IPlotPointAction CreateAction(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener) =>
        Create<PanPlotPointAction>(controller, ambrelEventListener);
}

public abstract class BasePlotPointActionDataAsset : DataAsset, IPlotPointActionDataAsset
{
    public abstract IPlotPointActionData data { get; }

    public string id => data.id;

    public IPlotPointActionData plotPointData => data;
}

public abstract class PlotPointActionDataAsset<TData> : BasePlotPointActionDataAsset where TData : BasePlotPointActionData, new()
{
    [Stored] protected TData _data = new();

    public override IPlotPointActionData data => _data;
}

/// <summary>
/// Fixes the kind of data; everything else comes from the generic base.
/// </summary>
[Record]
public class NextFramePlotPointActionDataAsset : PlotPointActionDataAsset<NextFramePlotPointActionData>;

[Record]
public class PanPlotPointActionDataAsset : PlotPointActionDataAsset<PanPlotPointActionData>;

[Record]
public class WaitPlotPointActionDataAsset : PlotPointActionDataAsset<WaitPlotPointActionData>;
