namespace Vessick.Presentation;

/// <summary>Gives some pictures their places in the drawing order, from a number on.</summary>
public abstract class SortOrderSetter : Component
{
    /// <summary>How many more places it keeps for itself.</summary>
    public virtual int Buffer => 0;

    public abstract void SetSortOrder(int sortOrder);
}

public class SkeletonSortOrderSetter : SortOrderSetter
{
    [Stored] public Skeleton skeletonRenderer = null!;

    public override void SetSortOrder(int sortOrder) => skeletonRenderer.SortingOrder = sortOrder;
}

/// <summary>Pictures one above the other.</summary>
public class SpriteSortOrderSetter : SortOrderSetter
{
    [Stored] public WorldSprite[] spriteRenderers = [];

    public override void SetSortOrder(int sortOrder)
    {
        for (var i = 0; i < spriteRenderers.Length; i++)
            spriteRenderers[i].SortingOrder = sortOrder + i;
    }
}

/// <summary>The order that effects were designed with is their distance from the place they get; to be set once.</summary>
public class ParticleSystemSortOrderSetter : SortOrderSetter
{
    [Stored] public int buffer;
    [Stored] public Particles?[] particleSystemRenderers = [];

    public override int Buffer => buffer;

    public override void SetSortOrder(int sortOrder)
    {
        foreach (var particles in particleSystemRenderers)
            if (particles is not null)
                particles.SortingOrder += sortOrder;
    }
}

/// <summary>Hands its place on to the receivers below it, which have an order of their own.</summary>
public class SortOrderSender : SortOrderSetter
{
    [Stored] public int buffer = 20;

    public override int Buffer => buffer;
    public int SortOrder { get; private set; }
    public bool ValueSet { get; private set; }

    public event Action<int>? SortOrderSet;

    public override void SetSortOrder(int sortOrder)
    {
        (SortOrder, ValueSet) = (sortOrder, true);
        SortOrderSet.Each(sortOrder);
    }
}

/// <summary>Pictures that follow each other in the drawing order, after a gap.</summary>
[Record]
public class SortOrderSegment
{
    [Stored] private int _sortOrderBuffer;
    [Stored] private SortOrderSetter[] _sortOrderSetters = [];

    public SortOrderSegment() { }

    public SortOrderSegment(int sortOrderBuffer, params SortOrderSetter[] sortOrderSetters)
    {
        _sortOrderBuffer = sortOrderBuffer;
        _sortOrderSetters = sortOrderSetters;
    }

    public int SortOrderBuffer => _sortOrderBuffer;

    /// <summary>Answers how many places were kept beyond one for each setter.</summary>
    public int ApplySortOrders(int baseOrder)
    {
        var used = 0;
        for (var i = 0; i < _sortOrderSetters.Length; i++)
        {
            _sortOrderSetters[i].SetSortOrder(baseOrder + i + used);
            used += _sortOrderSetters[i].Buffer;
        }
        return used;
    }
}

/// <summary>Gives its segments their places in the drawing order, one after the other.</summary>
[Record]
public class SortOrderSegmentCollection
{
    [Stored] private SortOrderSegment[] _sortOrderSegments = [];

    public SortOrderSegmentCollection() { }

    public SortOrderSegmentCollection(params SortOrderSegment[] sortOrderSegments) => _sortOrderSegments = sortOrderSegments;

    public void ApplySortOrders(int startOrder)
    {
        var running = startOrder;
        foreach (var segment in _sortOrderSegments)
        {
            running += segment.SortOrderBuffer;
            running += segment.ApplySortOrders(running);
        }
    }
}

/// <summary>Orders everything in a room once, before its first frame.</summary>
public class GeneratorSortOrderHandler : Component
{
    [Stored] public SortOrderSegmentCollection segmentCollection = new();

    protected override void Started() => segmentCollection.ApplySortOrders(0);
}

/// <summary>Orders its own pictures from the place on that the sender on its parent was given.</summary>
public class SortOrderReceiver : Component
{
    [Stored] public SortOrderSegmentCollection segmentCollection = new();

    private SortOrderSender? _sender;

    protected override void Started()
    {
        _sender = Object.Parent?.Get<SortOrderSender>();
        if (_sender is null)
            Log.Error("Parent does not contain component SortOrderSender.");
        else if (_sender.ValueSet)
            ApplySortOrders(_sender.SortOrder);
        else
            _sender.SortOrderSet += ApplySortOrders;
    }

    protected override void Destroyed()
    {
        if (_sender.IsAlive())
            _sender.SortOrderSet -= ApplySortOrders;
    }

    private void ApplySortOrders(int startOrder) => segmentCollection.ApplySortOrders(startOrder);
}
