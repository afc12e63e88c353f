/*
 * Components that show a hand on their own object when created and take it away when destroyed.
 * TestPointer makes the hand directly, while TestPointerController goes through a
 * PointerController and covers a canvas too; its subclasses only choose which one.
 */
namespace Vessick.Presentation;

/// <summary>Points at its own object for as long as it exists: to try out where a hand lies.</summary>
public class TestPointer : Component
{
    private ButtonPointer? buttonPointer;

    protected override void Created()
    {
        // Without ButtonAnchors on the object, CreateButtonPointer logs an error and makes no
        // hand.
        Object.GetOrAdd<ButtonAnchors>();
        buttonPointer = ButtonPointer.CreateButtonPointer(Object, CommonUI.Instance.ButtonPointerPrefab);
    }

    protected override void Destroyed()
    {
        if (buttonPointer.IsAlive())
            buttonPointer.Object.DestroyNow();
    }
}

/// <summary>The same, and nothing but its object can be pressed.</summary>
public class TestPointerController : Component
{
    private readonly PointerController pointerController = new();

    protected bool IsWorldSpace => Covers == CanvasCamera.WorldSpace;
    /// <summary>
    /// Overriding this is enough: IsWorldSpace, and with it the choice of hand, follows from it.
    /// </summary>
    protected virtual CanvasCamera Covers => CanvasCamera.Standard;

    protected override void Created()
    {
        Object.GetOrAdd<ButtonAnchors>();
        pointerController.Initialise(Object, IsWorldSpace ? CommonUI.Instance.ButtonPointerWorldSpacePrefab : CommonUI.Instance.ButtonPointerPrefab);
        // Needed before ShowPointer, as the controller starts with an alpha of 0.
        pointerController.SetAlpha(1);
        pointerController.ShowPointer();
        pointerController.ApplyBlockerExcluders();
        BlockerCanvasGroup.Instance.Cover(Covers, true);
    }

    protected override void Destroyed()
    {
        // The blocker may already be gone at this point; the controller still has to clean up.
        BlockerCanvasGroup.Instance?.Cover(Covers, false);
        pointerController.Cleanup();
    }
}

public class TestPointerControllerStandard : TestPointerController;

public class TestPointerControllerFullscreen : TestPointerController
{
    protected override CanvasCamera Covers => CanvasCamera.Fullscreen;
}

public class TestPointerControllerWorldSpace : TestPointerController
{
    protected override CanvasCamera Covers => CanvasCamera.WorldSpace;
}
