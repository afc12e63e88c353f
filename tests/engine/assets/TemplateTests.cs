using System.Numerics;

namespace Tests.EngineLayer;

public class TemplateTests
{
    private readonly GameHost _host = new();

    [Fact]
    public void A_copy_takes_what_was_stored_and_points_into_itself()
    {
        _host.Run(() =>
        {
            var outside = _host.Scenes.Active.Add("outside").Add<Row>();
            var original = _host.Scenes.Active.Add("original");
            original.LocalPosition = new Vector2(3, 4);
            var label = new SceneObject("label", original) { Active = false }.Add<Row>();
            var row = original.Add<Row>();
            row.Set("text", [label, outside, null], new Link { Target = label.Object, Next = new Link { Target = outside.Object } });
            row.Pressed += () => throw new InvalidOperationException("Listeners are not copied.");
            row.Lived = 7;

            var copy = Template.Instantiate(row, outside.Object);
            Assert.Same(outside.Object, copy.Object.Parent);
            Assert.Equal(("original", new Vector2(3, 4)), (copy.Object.Name, copy.Object.LocalPosition));
            var copiedLabel = copy.Object.Children[0].Get<Row>();
            Assert.False(copiedLabel!.Object.Active);
            Assert.NotSame(label, copiedLabel);
            Assert.Equal([copiedLabel, outside, null], copy.Others);
            Assert.NotSame(row.Link, copy.Link);
            Assert.Same(copiedLabel.Object, copy.Link!.Target);
            Assert.Same(outside.Object, copy.Link.Next!.Target);
            Assert.Equal(("text", 0), (copy.Text, copy.Lived));
            copy.Press();
            Assert.Same(label, row.Others[0]);
        });
    }

    [Fact]
    public void A_template_never_wakes_and_its_copies_wake_inside_the_call()
    {
        _host.Run(() =>
        {
            var template = Template.Of(RowBuilder);
            Assert.Same(template, Template.Named("tests/row"));
            Assert.Null(Template.Named("tests/nothing"));
            var sleeping = template.Instantiate();
            Assert.False(sleeping.Get<Row>()!.Woke);
            Assert.True(template.Instantiate<Row>(_host.Scenes.Active.Add("parent")).Woke);
            _host.Scenes.Active.Add(sleeping);
            Assert.True(sleeping.Get<Row>()!.Woke);
            Assert.False(template.Root.Get<Row>()!.Woke);
        });
    }

    [Template("tests/row")]
    private static SceneObject RowBuilder()
    {
        var root = new SceneObject("row");
        root.Add<Row>();
        return root;
    }

    private sealed class Row : Component
    {
        [Stored] private string _text = "";
        [Stored] private List<Row?> _others = [];
        [Stored] private Link? _link;

        public int Lived;

        public event Action? Pressed;

        public bool Woke { get; private set; }

        public string Text => _text;

        public List<Row?> Others => _others;

        public Link? Link => _link;

        public void Set(string text, List<Row?> others, Link link) => (_text, _others, _link) = (text, others, link);

        public void Press() => Pressed?.Invoke();

        protected override void Created() => Woke = true;
    }

    private sealed class Link
    {
        [Stored] public SceneObject? Target;
        [Stored] public Link? Next;
    }
}
