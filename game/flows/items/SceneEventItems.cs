namespace Marrowby.UIFlow;

/// <summary>Hands over to objects of the scene; the flow goes on when each of them has answered.</summary>
[Record]
public class AmbrelEventFlowItemData : FlowItemData<AmbrelEventFlowItem>
{
    /// <summary>What listens in the loaded scenes, in the order of waking.</summary>
    public List<UIFlowAmbrelEvent> Listeners { get; } = [];
}

/// <summary>Gets the action with which it answers when it is done.</summary>
public delegate void UIFlowAmbrelEvent(Action answer);

/// <summary>Lets an object of the scene take part in the flows that hand over to it.</summary>
public class AmbrelEventFlowItemListener : Component
{
    [Stored] public AmbrelEventFlowItemData? flowEvent;

    public event UIFlowAmbrelEvent? ambrelEvent;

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

/// <summary>Calls whoever listens in the scene, and ends when all have answered.</summary>
public class AmbrelEventFlowItem : GameFlowItem<AmbrelEventFlowItemData>
{
    private int _numListenersCompleted;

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
        if (++_numListenersCompleted >= Data.Listeners.Count)
            Complete();
    }
}
