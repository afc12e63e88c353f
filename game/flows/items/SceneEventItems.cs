namespace Marrowby.UIFlow;

/// <summary>Hands over to objects of the scene; the flow goes on when each of them has answered.</summary>
[Record]
public class AmbrelEventFlowItemData : FlowItemData<AmbrelEventFlowItem>
{
    /// <summary>What listens in the loaded scenes; each gets the action that it answers with.</summary>
    public List<Action<Action>> Listeners { get; } = [];
}

/// <summary>Lets an object of the scene take part in the flows that hand over to it.</summary>
public class AmbrelEventFlowItemListener : Component
{
    [Stored] public AmbrelEventFlowItemData? flowEvent;

    /// <summary>Called with the action that answers.</summary>
    public event Action<Action>? ambrelEvent;

    protected override void Created() => flowEvent?.Listeners.Add(Raise);

    protected override void Destroyed() => flowEvent?.Listeners.Remove(Raise);

    private void Raise(Action answer)
    {
        if (ambrelEvent is null)
            answer();
        else
            ambrelEvent(answer);
    }
}

public class AmbrelEventFlowItem : GameFlowItem<AmbrelEventFlowItemData>
{
    private int _answers;

    public override void Activate()
    {
        if (Data.Listeners.Count == 0)
            Complete();
        // Answers may come at once, and listeners may go with them.
        foreach (var listener in Data.Listeners.ToArray().Reverse())
            listener(TakeAnswer);
    }

    private void TakeAnswer()
    {
        _answers++;
        if (_answers >= Data.Listeners.Count)
            Complete();
    }
}
