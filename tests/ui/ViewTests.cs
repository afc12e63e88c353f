/*
 * Tests how views bind to entities, load over several frames and report their progress, alone, in
 * a group and as a canvas group. The entities are bound to a container by id, and a view finds its
 * own through the id given to Initialize. The small classes at the end stand for real views: they
 * write down when they are called and wait a known number of frames. TestGame is stepped by hand,
 * so each stage of loading can be looked at or broken off.
 */
using System.Collections;
using System.Globalization;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Tests.Framework;

namespace Tests.Ui;

public sealed class ViewTests : IDisposable
{
    private readonly TestGame _game = new();
    private readonly List<string> _heard = [];

    public ViewTests() => _game.Run(() => _game.Container.Bind<IThemeLocalizationService>().To<ThemeLocalizationService>().AsSingleton().Conclude());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_view_loads_in_two_halves_and_can_be_cancelled_and_bound_again()
    {
        var view = AddView();
        _game.Run(() => view.Initialize("a", Report, _ => _heard.Add("done")));
        // The entity half runs to its end within the call. Its own 0.5 and 1 are halved to 0.25
        // and 0.5, because it makes up the first half of the whole.
        Assert.Equal("a 0.25 0.5", Take());
        _game.Step(0.1);
        // Cleanup comes between the two waits of the view half, after 0.75. The step that follows
        // must bring neither 1 nor "done", and the view is cleaned up before its entities.
        _game.Run(() => view.Cleanup());
        _game.Step(0.1);
        Assert.Equal("0.75 view entities", Take());
        Assert.Null(view.Entity);

        // The same view takes another entity. It starts again from 0.25, with nothing left over
        // from the broken load.
        _game.Run(() => view.Initialize("b", Report, _ => _heard.Add("done")));
        _game.Step(0.1);
        _game.Step(0.1);
        Assert.Equal("b 0.25 0.5 0.75 1 done", Take());
    }

    [Fact]
    public void A_view_that_is_switched_off_says_so_and_holds_nobody_up()
    {
        var view = AddView();
        _game.Run(() =>
        {
            view.Object.Active = false;
            view.Initialize("a", Report, _ => _heard.Add("done"));
        });
        // The entity's id is not heard, so no loading began. The callback comes all the same, so
        // that a caller waiting for it can go on.
        Assert.Equal("done", Take());
        Assert.Equal("Unable to StartCoroutine as gameObject view is not active in hierarchy for entity id a class ItemView", Assert.Single(_game.Reports.Errors));
    }

    [Fact]
    public void A_group_shows_one_view_for_each_entity_and_hides_when_there_is_none()
    {
        var group = _game.Host.Run(() =>
        {
            var group = _game.Host.Scenes.Active.Add("group").Add<ItemGroup>();
            // This child gets a list of its own, apart from the one that the test class reads.
            new SceneObject("view", group.Object).Add<ItemView>().Heard = [];
            group.Object.InjectRecursive(_game.Container);
            return group;
        });
        Item[] items = [BindItem("a"), BindItem("b"), BindItem("c")];
        var progress = new List<float>();
        // The routine runs on an object outside the group, so it does not depend on the group,
        // which switches itself off when it has no entities.
        var owner = _game.Host.Run(() => _game.Host.Scenes.Active.Add("owner").Add<ItemView>());
        _game.Run(() => owner.StartRoutine(group.CreateEntityViews(items, progress.Add)));
        for (var i = 0; i < 4; i++)
            _game.Step(0.1);
        Assert.Equal(items, group.entityViews.Select(view => view.Entity));
        // The shares are thirds and sixths, such as 2/3 and 5/6, and have to be rounded before
        // they can be compared.
        Assert.Equal([0.667f, 0.833f, 1, 1], progress.TakeLast(4).Select(share => MathF.Round(share, 3)));

        // No step follows: an empty list clears the views and hides the group within the call, and
        // null stands for no progress listener.
        _game.Run(() => owner.StartRoutine(group.CreateEntityViews([], null)));
        Assert.False(group.Object.Active);
        Assert.Empty(group.entityViews);
    }

    [Fact]
    public void A_canvas_group_is_built_within_the_call_when_nothing_has_to_wait()
    {
        var layer = _game.Host.Run(() =>
        {
            var layer = new SceneObject("layer", _game.Host.Scenes.Active.Add("root")) { Active = false }.Add<Layer>();
            layer.Inject(_game.Container);
            return layer;
        });
        var progress = new List<float>();
        _game.Run(() => _game.Host.Scenes.Active.Add("owner").Add<ItemView>().StartRoutine(layer.CreateCanvasGroup(progress.Add)));
        // Both halves of the layer end without a wait, so one report of 1 is all there is, and the
        // layer is switched on without a single step.
        Assert.Equal([1], progress);
        Assert.True(layer.Object.Active);
    }

    private Item BindItem(string id) => _game.Host.Run(() =>
    {
        var item = new Item(id);
        // Several items share one type, so each is bound under its id; without it the container
        // could not tell "a" from "b".
        _game.Container.Bind<Item>().ToInstance(item).ToId(id).AsCached().Conclude();
        return item;
    });

    private ItemView AddView()
    {
        BindItem("a");
        BindItem("b");
        return _game.Host.Run(() =>
        {
            var view = _game.Host.Scenes.Active.Add("view").Add<ItemView>();
            view.Heard = _heard;
            view.Inject(_game.Container);
            return view;
        });
    }

    /// <summary>
    /// The invariant culture keeps the point in "0.25" whatever language the machine uses.
    /// </summary>
    private void Report(IAsyncLoadable view, float progress) => _heard.Add(progress.ToString(CultureInfo.InvariantCulture));

    private string Take()
    {
        var heard = string.Join(' ', _heard);
        _heard.Clear();
        return heard;
    }

    private sealed class Item(string id) : IEntity
    {
        public string staticDataId => id;
        public string instanceId => id;

        public void Initialize() { }

        public void Cleanup(IEntityLoaderService loader) { }

        public void Inject(IResolver resolver) { }
    }

    private sealed class ItemView : IdleGameEntityView<Item>
    {
        public List<string> Heard { get; set; } = [];

        protected override IEnumerator InitializeEntities(Action<float>? onProgress)
        {
            // Initialize has set the entity before this runs, so its id is the first thing heard
            // of a load.
            Heard.Add(_entity!.instanceId);
            onProgress?.Invoke(0.5f);
            onProgress?.Invoke(1);
            yield break;
        }

        protected override IEnumerator InitializeView(Action<float>? onProgress)
        {
            // Two waits, each followed by a report, spread this half over two steps and leave a
            // gap in which a test can cancel it.
            yield return Wait.Frame;
            onProgress?.Invoke(0.5f);
            yield return Wait.Frame;
            onProgress?.Invoke(1);
        }

        protected override void CleanupView() => Heard.Add("view");

        protected override void CleanupEntities() => Heard.Add("entities");
    }

    private sealed class ItemGroup : IdleGameEntityGroup<Item, ItemView>;

    private sealed class Layer : IdleGameCanvasGroup
    {
        protected override IEnumerator InitializeEntities(Action<float>? onProgress)
        {
            yield break;
        }

        protected override IEnumerator InitializeView(Action<float>? onProgress)
        {
            yield break;
        }
    }
}
