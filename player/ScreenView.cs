using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Marrowby.UI;
using Vessick.Presentation;

namespace Headless;

/// <summary>One text or control on the screen.</summary>
/// <param name="Place">The panel, or the part of the scene, in which it lies.</param>
/// <param name="Id">A button's id, else its object's name; empty for a mere text.</param>
/// <param name="At">A point where it can be seen, and pressed if at all; picture pixels from the upper left corner.</param>
/// <param name="Hindrance">Why it cannot be pressed now, if so.</param>
public sealed record SeenThing(string Place, string Id, string Text, Vector2 At, string? Hindrance)
{
    public bool IsControl => Id.Length > 0;

    public override string ToString()
    {
        if (!IsControl)
            return Text;
        return (Id == Text ? $"[{Text}]" : $"[{Text}] {Id}") + (Hindrance is null ? "" : $" ({Hindrance})");
    }
}

/// <summary>The screen as a player reads it: what covers the rest comes first, and in each place what stands higher.</summary>
public sealed partial class ScreenView
{
    private readonly GameHost _host;
    private readonly IReadOnlyList<DrawnThing> _drawn;
    private readonly Dictionary<SceneObject, int> _order = [];
    private readonly Vector2 _screen = Screen.Size;

    public ScreenView(GameHost host)
    {
        _host = host;
        _drawn = host.Part<DrawOrder>().Things;
        for (var i = 0; i < _drawn.Count; i++)
            _order[_drawn[i].Visual.Object] = i;
        Things = Read();
    }

    public IReadOnlyList<SeenThing> Things { get; }

    /// <summary>
    /// By id or name, else by text, else by a part of a text. Of several, the first that can be pressed; "Buy#2" is the second, whether it can or not.
    /// None when it cannot be seen.
    /// </summary>
    public SeenThing? Find(string target)
    {
        int? number = null;
        if (NumberAtEnd().Match(target) is { Success: true } match)
        {
            number = int.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture);
            target = target[..match.Index];
        }
        return Pick(thing => thing.Id == target)
            ?? Pick(thing => thing.Text.Equals(target, StringComparison.OrdinalIgnoreCase))
            ?? Pick(thing => thing.Text.Contains(target, StringComparison.OrdinalIgnoreCase))
            ?? _host.Run(() => Named(target));

        SeenThing? Pick(Func<SeenThing, bool> fits)
        {
            var found = Things.Where(fits);
            return number is { } place ? found.ElementAtOrDefault(place - 1) : found.FirstOrDefault(static thing => thing.Hindrance is null) ?? found.FirstOrDefault();
        }
    }

    public override string ToString()
    {
        if (Things.Count == 0)
            return "(nothing to read or to press)";
        var text = new StringBuilder();
        foreach (var place in Things.GroupBy(thing => thing.Place))
        {
            text.Append(place.Key).Append('\n');
            foreach (var thing in place)
                text.Append(CultureInfo.InvariantCulture, $"  {thing.At.X,4:0},{thing.At.Y,-4:0} {thing}\n");
        }
        return text.ToString().TrimEnd();
    }

    [GeneratedRegex("#([0-9]+)$")]
    private static partial Regex NumberAtEnd();

    /// <summary>Something that can be seen but neither read nor pressed: a figure, a list.</summary>
    private SeenThing? Named(string name)
    {
        foreach (var drawn in _drawn)
            if (drawn.Visual.Object.Name == name && SpotOf([drawn], null) is { } spot)
                return new SeenThing(PlaceOf(drawn.Visual.Object), name, "", new Vector2(spot.X, _screen.Y - spot.Y), null);
        return null;
    }

    private List<SeenThing> Read()
    {
        var controls = new Dictionary<SceneObject, List<DrawnThing>>();
        var found = new List<(int Order, SeenThing Thing)>();
        var visible = _drawn.Where(static drawn => drawn.Alpha * drawn.Visual.Alpha >= 0.02f).ToList();
        // The loading picture fills the screen: nothing behind it can be seen.
        foreach (var drawn in visible.Skip(visible.FindIndex(static drawn => drawn.Visual.Object.FindAbove<LoadingPanel>() is not null)))
        {
            if (ControlAbove(drawn.Visual.Object) is not { } control)
            {
                if (TextOf(drawn.Visual) is { } text && SpotOf([drawn], null) is { } spot && CoverAt(spot, drawn.Visual.Object) is null)
                    Add(drawn.Visual.Object, new SeenThing(PlaceOf(drawn.Visual.Object), "", text, spot, null));
            }
            else if (!controls.TryAdd(control, [drawn]))
            {
                controls[control].Add(drawn);
            }
        }
        foreach (var (control, parts) in controls)
            if ((SpotOf(parts, control) ?? SpotOf(parts, null)) is { } spot)
                Add(control, new SeenThing(PlaceOf(control), IdOf(control), Describe(control, parts), spot, HindranceOf(control, spot)));

        var front = found.GroupBy(entry => entry.Thing.Place).ToDictionary(place => place.Key, place => place.Max(entry => entry.Order));
        return [.. found.OrderByDescending(entry => front[entry.Thing.Place])
            .ThenBy(entry => MathF.Round(entry.Thing.At.Y / 8)).ThenBy(entry => entry.Thing.At.X).Select(entry => entry.Thing)];

        void Add(SceneObject place, SeenThing thing) =>
            found.Add((_order.GetValueOrDefault(place), thing with { At = new Vector2(thing.At.X, _screen.Y - thing.At.Y) }));
    }

    /// <summary>A point of the screen where one of the parts shows; given a control, one where it would be pressed.</summary>
    private Vector2? SpotOf(List<DrawnThing> parts, SceneObject? control)
    {
        foreach (var part in parts)
        {
            var area = part.Visual.LocalBounds.Transformed(PlaceOnScreen(part));
            var (left, right) = (MathF.Max(0, area.Left), MathF.Min(_screen.X, area.Right));
            var (bottom, top) = (MathF.Max(0, area.Bottom), MathF.Min(_screen.Y, area.Top));
            if (right - left < 1 || top - bottom < 1)
                continue;
            foreach (var (x, y) in Samples)
            {
                var spot = new Vector2(left + (right - left) * x, bottom + (top - bottom) * y);
                if (part.TryGetLocal(spot, out _) && (control is null || ControlAbove(Input.HitTest(spot)) == control))
                    return spot;
            }
        }
        return null;
    }

    internal static Matrix3x2 PlaceOnScreen(DrawnThing drawn) => drawn.Visual.Object.WorldMatrix * (drawn.Camera?.WorldToScreenMatrix ?? Matrix3x2.Identity);

    /// <summary>The middle first.</summary>
    private static readonly (float X, float Y)[] Samples =
    [
        (0.5f, 0.5f), (0.5f, 0.75f), (0.5f, 0.25f), (0.25f, 0.5f), (0.75f, 0.5f), (0.1f, 0.1f), (0.9f, 0.1f), (0.1f, 0.9f), (0.9f, 0.9f),
    ];

    /// <summary>What a touch would meet in place of the object, when that belongs elsewhere and lies in front.</summary>
    private string? CoverAt(Vector2 spot, SceneObject below)
    {
        if (Input.HitTest(spot) is not { } hit || _order.GetValueOrDefault(hit, -1) <= _order.GetValueOrDefault(below, -1))
            return null;
        var place = PlaceOf(hit);
        return place == PlaceOf(below) ? null : place;
    }

    private string? HindranceOf(SceneObject control, Vector2 spot)
    {
        if (control.Get<Control>() is { } known && !(known is BaseButton button ? button.Interactable && button.CanInteract : known.CanInteract))
            return "off";
        return ControlAbove(Input.HitTest(spot)) == control ? null : $"covered by {(Input.HitTest(spot) is { } hit ? PlaceOf(hit) : "nothing known")}";
    }

    private static SceneObject? ControlAbove(SceneObject? place)
    {
        for (var at = place; at is not null; at = at.Parent)
            if (at.Get<Control>() is not null || at.Get<IPointerClickHandler>() is not (null or Hint or BlockedTouches))
                return at;
        return null;
    }

    private static string IdOf(SceneObject control) => control.Get<ButtonIdentifier>() is { Id.Length: > 0 } named ? named.Id : control.Name;

    internal static string PlaceOf(SceneObject place)
    {
        if (place.FindAbove<IPanel>() is { } panel)
            return panel.GetType().Name;
        var at = place;
        while (at.Parent is { Parent: not null })
            at = at.Parent;
        return at.Parent is null ? at.Name : $"{at.Parent.Name}/{at.Name}";
    }

    private static string Describe(SceneObject control, List<DrawnThing> parts)
    {
        var texts = string.Join(" · ", parts.Select(part => TextOf(part.Visual)).OfType<string>());
        // Without a word, the picture on top says what it is.
        if (texts.Length == 0 && parts.Select(part => (part.Visual as Image)?.Sprite).LastOrDefault(sprite => sprite is not null) is { } picture)
            texts = $"({picture.Name})";
        return control.Get<Control>() switch
        {
            Toggle toggle => $"{(toggle.IsOn ? "on" : "off")} {texts}".TrimEnd(),
            Slider slider => string.Create(CultureInfo.InvariantCulture, $"{slider.Value:0.##} of {slider.Max:0.##} {texts}").TrimEnd(),
            _ => texts,
        };
    }

    internal static string? TextOf(Visual visual)
    {
        if (visual is not Label { Text.Length: > 0 } label)
            return null;
        var text = label.IsRich ? Tags().Replace(label.Text, static tag => tag.Groups[1].Success ? $"({tag.Groups[1].Value})" : tag.Value == "<br>" ? " " : "") : label.Text;
        return text.ReplaceLineEndings(" ").Trim() is { Length: > 0 } plain ? plain : null;
    }

    [GeneratedRegex("<sprite=([^>]*)>|</?[a-z]+(=[^>]*)?>")]
    private static partial Regex Tags();
}
