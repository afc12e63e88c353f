/*
 * Shows and edits the record of the selected actor. Created builds the lines once, and each
 * registers fillers that show or hide it and copy values from the record. Selecting an actor sets
 * _data and runs all the fillers. In the other direction, a change in a field goes through Change,
 * which tells the editor to remember, writes to the record and reloads the sequence. The form
 * hides when a frame is set that does not hold the record.
 */
using System.Globalization;

namespace Plovent.Tools;

/// <summary>
/// The fields of the selected actor's record, which is changed as the designer types. What cannot be read changes nothing.
/// The form holds the record, because the player hands its actors other records with every frame it sets.
/// </summary>
public class ActorForm : Component
{
    /// <summary>
    /// Stands for a null sprite in the list, and is turned back into null when chosen.
    /// </summary>
    private const string NoPicture = "(none)";
    private const string OwnFont = "(the player's)";

    /// <summary>Larger numbers are slips of the finger, and more than can be drawn.</summary>
    private const float Largest = 100_000;

    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public EditorPlotPointController _controller = null!;

    /// <summary>
    /// Run in the order they were added, each time an actor is selected.
    /// </summary>
    private readonly List<Action> _fillers = [];
    /// <summary>
    /// Null while nothing is selected; fillers and changes then do nothing to fields or records.
    /// </summary>
    private PlotPointBaseActorData? _data;

    /// <summary>Builds the form's lines below it.</summary>
    protected override void Created()
    {
        _editor.onActorSelected += HandleActorSelected;
        _controller.onFrameSet += HandleFrameSet;
        AddPair<PlotPointBaseActorData>("Position", "X", "Y", data => data.position, (data, value) => data.SetPosition(value));
        AddPair<PlotPointBaseActorData>("Scale", "Scale X", "Scale Y", data => data.scale, (data, value) => data.scale = value);
        AddNumber<PlotPointBaseActorData>(Line<PlotPointBaseActorData>("Rotation"), "Rotation",
            data => data.rotation.Z, (data, value) => data.rotation = data.rotation with { Z = value });
        AddChoice<PlotPointImageActorData>("Picture", [NoPicture, .. Pictures()],
            data => data.sprite?.Name ?? NoPicture, (data, name) => data.sprite = name == NoPicture ? null : Assets.Picture(name));
        AddWordsFields();
        var flip = Line<PlotPointSpeechBubbleActorData>("Flip").Check("The speaker is on the right");
        flip.ValueChanged += isOn => Change<PlotPointSpeechBubbleActorData, bool>((data, value) => data.flip = value, isOn);
        OnFill<PlotPointSpeechBubbleActorData>(data => flip.SetQuietly(data.flip));
    }

    protected override void Started() => Object.Active = _data is not null;

    /// <summary>
    /// Portraits count only if their name ends in "_full", while all props are taken. So
    /// "guide_full" is offered and "guide_small" is not.
    /// </summary>
    public static IEnumerable<string> Pictures() =>
        Assets.System.PicturesIn("portraits/").Where(name => name.EndsWith("_full", StringComparison.Ordinal)).Concat(Assets.System.PicturesIn("props/"));

    private static IEnumerable<string> Fonts() =>
        Assets.System.FilesIn("fonts/").Where(file => Path.GetExtension(file) is ".ttf" or ".otf").Select(file => Path.GetFileNameWithoutExtension(file));

    private void HandleActorSelected(PlotPointBaseActor actor)
    {
        // Set before the fillers run, because they read it to decide what to show.
        _data = (PlotPointBaseActorData)actor.data!;
        Object.Active = true;
        _fillers.ForEach(fill => fill());
    }

    private void HandleFrameSet(int frameIndex)
    {
        // The record, not the actor, decides: if the new frame still lists it, the form stays open
        // and keeps editing it.
        if (!((PlotPointFrameData)_controller.frames[frameIndex]).actors.Contains(_data))
            (_data, Object.Active) = (null, false);
    }

    private void AddWordsFields()
    {
        AddText<PlotPointWordsActorData>(Line<PlotPointWordsActorData>("Text", height: 87).Field("Text", lines: 4), data => data.text ?? "", (data, text) => data.text = text);
        // The maximum is taken per component, so a width of 0 with a height of 50 becomes 1 by 50.
        AddPair<PlotPointWordsActorData>("Size", "Width", "Height", data => data.dimensions, (data, value) => data.dimensions = Vector2.Max(value, Vector2.One));
        AddChoice<PlotPointWordsActorData>("Font", [OwnFont, .. Fonts()], data => data.font ?? OwnFont, (data, name) => data.font = name == OwnFont ? null : name);
        AddChoice<PlotPointWordsActorData>("Style", Enum.GetNames<FontStyle>(),
            data => $"{data.fontStyle}", (data, name) => data.fontStyle = Enum.Parse<FontStyle>(name));
        // The fraction is cut off before clamping: 12.8 gives 12, and 500 gives 300.
        AddNumber<PlotPointTextActorData>(Line<PlotPointTextActorData>("Font size"), "Font size",
            data => data.fontSize, (data, value) => data.fontSize = Math.Clamp((int)value, 1, 300));
        // Text that is no colour, such as one half typed, writes the present colour back.
        AddText<PlotPointWordsActorData>(Line<PlotPointWordsActorData>("Colour").Field("Colour", "#RRGGBB"),
            data => $"{data.fontColor}", (data, text) => data.fontColor = Color.TryParse(text, out var color) ? color : data.fontColor);
        AddChoice<PlotPointWordsActorData>("Alignment", Enum.GetNames<TextAnchor>(),
            data => $"{data.alignment}", (data, name) => data.alignment = Enum.Parse<TextAnchor>(name));
    }

    /// <summary>A line that only records of one kind have.</summary>
    private SceneObject Line<T>(string caption, float height = Widgets.LineHeight)
    {
        var line = Object.Row("line", height);
        line.Text(caption, Look.Note, width: 76);
        // The test covers derived kinds too, so a line for the base record shows for all actors.
        _fillers.Add(() => line.Active = _data is T);
        return line;
    }

    private void AddPair<T>(string caption, string first, string second, Func<T, Vector2> read, Action<T, Vector2> write)
    {
        var line = Line<T>(caption);
        // Each half reads the record's present vector and replaces one component, so editing X
        // keeps Y.
        AddNumber<T>(line, first, data => read(data).X, (data, value) => write(data, read(data) with { X = value }));
        AddNumber<T>(line, second, data => read(data).Y, (data, value) => write(data, read(data) with { Y = value }));
    }

    private void AddNumber<T>(SceneObject line, string name, Func<T, float> read, Action<T, float> write) =>
        AddText<T>(line.Field(name, name), data => read(data).ToString(CultureInfo.InvariantCulture), (data, text) =>
        {
            // A comma counts as a decimal point: "1,5" is 1.5, and "1,000" is 1. NaN fails the
            // comparison and is ignored like text that is no number.
            if (float.TryParse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && MathF.Abs(value) <= Largest)
                write(data, value);
        });

    private void AddText<T>(TextField field, Func<T, string> read, Action<T, string> write)
    {
        field.ValueChanged += text => Change(write, text);
        var fill = OnFill<T>(data => field.SetQuietly(read(data)));

        // What was left standing but not taken gives way to what the record holds.
        field.EditEnded += _ => fill();
    }

    private void AddChoice<T>(string caption, string[] options, Func<T, string> read, Action<T, string> write)
    {
        var list = Line<T>(caption).Choice(caption);
        list.ValueChanged += _ => Change(write, list.Chosen()!);
        OnFill<T>(data =>
        {
            // A file that was written by hand may name what the list does not offer.
            var offered = options.Union([read(data)]).ToList();
            // The record's value is always among the offered ones, so the index is never -1. With
            // options A and B and a record holding C, the list is A, B, C and the index 2.
            list.SetOptions(offered, offered.IndexOf(read(data)));
        });
    }

    private Action OnFill<T>(Action<T> fill)
    {
        // The type is tested at each run, since the selected record may be of another kind by
        // then.
        _fillers.Add(() =>
        {
            if (_data is T data)
                fill(data);
        });
        return _fillers[^1];
    }

    private void Change<T, TValue>(Action<T, TValue> write, TValue value)
    {
        if (_data is not T data)
            return;
        // Remember comes before the write, while the record still holds its old value. The pair
        // names the record and the setter, and a field built by AddText passes the same setter for
        // all its typing.
        _editor.Remember((data, write));
        write(data, value);
        _editor.ReloadSequence();
    }
}
