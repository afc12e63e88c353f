/*
 * Checks how a canvas view brings its list of rows to a requested number. Canvas exposes the
 * inherited CreateViews routine, and a Row keeps the resolver it was injected with, which marks
 * the rows that the routine made itself.
 */
using Marrowby.Systems;
using Plovent.IoC;

namespace Tests.Framework;

public sealed class CanvasViewTests : IDisposable
{
    private readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// From 3 rows to 5, two are made, and progress is reported as 3/5 and 4/5. Surplus rows are
    /// switched off, not removed. With no row to begin with, none are made: the result is empty and
    /// progress goes straight to 1.
    /// </summary>
    [Theory]
    [InlineData(3, 5, "rrrrr", "0.6 0.8")]
    [InlineData(3, 1, "r--", "")]
    [InlineData(3, 0, "---", "")]
    [InlineData(0, 4, "", "1")]
    public void A_canvas_has_as_many_views_as_asked_for(int existing, int count, string shown, string progress) => _game.Run(() =>
    {
        var canvas = _game.Host.Scenes.Active.Add("canvas").Add<Canvas>();
        var list = new SceneObject("list", canvas.Object);
        for (var i = 0; i < existing; i++) new SceneObject("r", list).Add<Row>();
        canvas.Inject(_game.Container);

        var steps = new List<float>();
        Row[]? views = null;
        // The callback has to fill views before StartRoutine returns, or the next check would fail
        // on null.
        canvas.StartRoutine(canvas.Show(count, steps.Add, made => views = made));

        Assert.Equal(existing == 0 ? 0 : count, views!.Length);
        Assert.Equal(shown, string.Concat(list.Children.Select(row => row.Active ? row.Name : "-")));
        Assert.Equal(progress, string.Join(" ", steps.Select(step => step.ToString("0.#", System.Globalization.CultureInfo.InvariantCulture))));
        Assert.Equal(Math.Max(0, views.Length - existing), list.FindAllBelow<Row>(true).Count(row => row.Resolver != null));
    });

    [Fact]
    public void A_missing_resolver_is_refused() => _game.Run(() =>
    {
        var canvas = _game.Host.Scenes.Active.Add("canvas").Add<Canvas>();
        // Throws accepts exactly Exception here, not a derived type.
        Assert.Equal("Null resolver passed in.", Assert.Throws<Exception>(() => canvas.Inject(null!)).Message);
    });

    private sealed class Canvas : IdleGameCanvasView
    {
        public System.Collections.IEnumerator Show(int count, Action<float> onProgress, Action<Row[]> onComplete) => CreateViews(count, onProgress, onComplete);

        protected override void OnInject(IResolver resolver) { }
    }

    private sealed class Row : Component, IInjectable
    {
        public IResolver? Resolver;

        public void Inject(IResolver resolver) => Resolver = resolver;
    }
}
