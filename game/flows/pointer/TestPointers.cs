namespace Vessick.Presentation;

/// <summary>Points at its own object for as long as it exists: to try out where a hand lies.</summary>
public class TestPointer : Component
{
    protected PointerController Pointer { get; } = new();

    protected override void Created()
    {
        Object.GetOrAdd<ButtonAnchors>();
        Pointer.ShowPointer(Object, Template.Of(PointerObjects.Hand), 1);
    }

    protected override void Destroyed() => Pointer.Cleanup();
}

/// <summary>The same, and nothing but its object can be pressed.</summary>
public abstract class TestPointerController : TestPointer
{
    protected abstract CanvasCamera Covers { get; }

    protected override void Created()
    {
        base.Created();
        Pointer.ApplyBlockerExcluders(Object);
        BlockerCanvasGroup.Instance.Cover(Covers);
    }

    protected override void Destroyed()
    {
        if (BlockerCanvasGroup.Exists)
            BlockerCanvasGroup.Instance.Cover(CanvasCamera.None);
        base.Destroyed();
    }
}

public class TestPointerControllerStandard : TestPointerController
{
    protected override CanvasCamera Covers => CanvasCamera.Standard;
}

public class TestPointerControllerFullscreen : TestPointerController
{
    protected override CanvasCamera Covers => CanvasCamera.Fullscreen;
}

public class TestPointerControllerWorldSpace : TestPointerController
{
    protected override CanvasCamera Covers => CanvasCamera.WorldSpace;
}
