namespace Plovent.Tools;

/// <summary>A flat button whose caption or icon fades while it cannot be pressed.</summary>
public class FlatButton : Button
{
    [Stored] public Graphic _face = null!;
    [Stored] public Color _faceColor = Look.Ink;

    public string Caption { get => ((Label)_face).Text; set => ((Label)_face).Text = value; }

    protected override void StateChanged()
    {
        base.StateChanged();
        _face?.Color = State == ControlState.Disabled ? Look.Dim.WithAlpha(0.75f) : _faceColor;
    }
}

/// <summary>Makes a scroll view as high as its content, up to a limit, and shows each new content from its top.</summary>
public class FittedScroll : Component
{
    [Stored] public float _maxHeight;

    private ScrollView _view = null!;
    private Box _box = null!;

    protected override void Created() => (_view, _box) = (Get<ScrollView>()!, Get<Box>()!);

    protected override void Enabled() => _view.VerticalPosition = 1;

    protected override void LateUpdate()
    {
        var height = MathF.Min(_maxHeight, _view.Content!.Get<LayoutGroup>()!.PreferredSize.Y);
        if (Get<LayoutElement>() is { } element)
            element.PreferredHeight = height;
        else
            _box.Height = height;
    }
}

internal static class ControlExtensions
{
    /// <summary>The text that stands on a bar.</summary>
    public static Label Caption(this Slider bar) => bar.Object.Child("caption")!.Get<Label>()!;

    /// <summary>The text of the chosen option; none in an empty list.</summary>
    public static string? Chosen(this Dropdown dropdown) => dropdown.Options.ElementAtOrDefault(dropdown.Value)?.Text;

    /// <summary>Replaces the options without telling anybody. The choice keeps its place unless given, as far as there is one.</summary>
    public static void SetOptions(this Dropdown dropdown, IEnumerable<string> options, int? chosen = null)
    {
        dropdown.Close();
        dropdown.Clear();
        foreach (var option in options)
            dropdown.Add(option);
        dropdown.SetQuietly(chosen ?? dropdown.Value);
    }
}
