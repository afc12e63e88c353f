/*
 * Builds three panels under a canvas of their own in the active scene, so that flow tests can
 * show, hide and query them by type; the panels go when this object is disposed.
 */
using Marrowby.UI;

namespace Tests.Flows;

/// <summary>A few panels beside the episode of a test.</summary>
public sealed class PanelsOf : IDisposable
{
    private readonly FlowStage _stage;
    private readonly SceneObject _root;

    public PanelsOf(FlowStage stage)
    {
        _stage = stage;
        _root = stage.Tower.Run(() =>
        {
            var root = GameHost.Current.Scenes.Active.Add("Panels").Add<Canvas>().Object;
            // The root stays inactive until the panels and, last, their manager are added, so
            // nothing below it wakes half built.
            root.Active = false;
            Add<GenericMessagePanel>();
            Add<QuitPanel>();
            Add<TestPanel>();
            root.Add<PanelManager>();
            root.Active = true;
            return root;

            void Add<T>() where T : Panel, new() => new SceneObject(typeof(T).Name, root) { Active = false }.Add<T>().displayPriority = DisplayPriority.IgnorePriority;
        });
    }

    /// <summary>
    /// Panels start out inactive, and a search without includeInactive would miss them.
    /// </summary>
    public T Get<T>() where T : Panel => _root.FindBelow<T>(includeInactive: true)!;

    public bool IsUp<T>() where T : Panel => Get<T>().IsBeingPresented();

    public void Hide<T>() where T : Panel => _stage.Run(Get<T>().Hide);

    public void ShowAndHide<T>() where T : Panel
    {
        _stage.Run(Get<T>().Show);
        Hide<T>();
    }

    public void Dispose() => _stage.Run(_root.DestroyNow);
}
