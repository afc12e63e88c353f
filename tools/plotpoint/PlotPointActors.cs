/*
 * Turns actor records into scene objects and keeps those objects for reuse. Set writes the
 * placement that records share, stores the record in data and calls Show, where each kind of actor
 * writes its own part. The layer resolver turns layer and offset into a sorting order. The pool
 * files a released actor under the type of the record it last showed and asks ShouldReuse before
 * giving it out, so an actor must have been Set before it is pooled.
 */
namespace Plovent.Implementation;

public delegate void BaseActorDataSetHandler(PlotPointBaseActorData data);

/// <summary>Shows one actor's record. The engine's setters pass over what is equal, so a frame writes only what changed.</summary>
public abstract class PlotPointBaseActor : Component, IPlotPointActor
{
    private const int NAME_MAX_LENGTH = 32;

    [Stored] public PlotPointLayerResolver _layerResolver = null!;

    public event BaseActorDataSetHandler? onBaseActorDataSet;

    public IPlotPointActorData? data { get; private set; }

    /// <summary>
    /// The record must derive from PlotPointBaseActorData, or the cast throws. The property data is
    /// assigned before Show, which reads it, and the event comes last so that handlers find the
    /// actor finished.
    /// </summary>
    public virtual void Set(IPlotPointActorData actorData)
    {
        var record = (PlotPointBaseActorData)actorData;
        Object.Active = true;
        _layerResolver.Set(record.layer, record.layerOffset);
        Object.LocalPosition = record.position;
        Object.LocalRotation = record.rotation.Z;
        Object.LocalScale = record.scale;
        data = record;
        Show();
        onBaseActorDataSet?.Invoke(record);
    }

    /// <summary>
    /// Hides the actor but leaves data in place: the pool files by its type, and ShouldReuse
    /// compares the next record with it.
    /// </summary>
    public virtual void Clear()
    {
        Object.Active = false;
        SetReleasedName();
    }

    /// <summary>Whether the released actor is fit to show a record.</summary>
    public abstract bool ShouldReuse(IPlotPointActorData? offered);

    /// <summary>The middle of what is shown, in the world.</summary>
    public virtual Vector2 GetPosition() => Object.Position;

    public virtual Vector2 GetDimensions() => Vector2.Zero;

    public virtual string GetLayerText() => _layerResolver.layerOffset switch
    {
        > 0 and var offset => $"{_layerResolver.layer} + {offset}",
        < 0 and var offset => $"{_layerResolver.layer} - {-offset}",
        _ => _layerResolver.layer.ToString(),
    };

    /// <summary>Shows what only its kind of record holds.</summary>
    protected abstract void Show();

    protected virtual void SetName(string value) =>
        Object.Name = $"{GetType().Name} ({(value.Length > NAME_MAX_LENGTH ? value[..NAME_MAX_LENGTH].TrimEnd() + "..." : value)})";

    protected virtual void SetReleasedName() => SetName("RELEASED");
}

public class PlotPointImageActor : PlotPointBaseActor
{
    [Stored] public Image _image = null!;

    private Sprite? sprite => (data as PlotPointImageActorData)?.sprite;

    /// <summary>
    /// If either the old or the new record lacks a sprite, the actor fits. Otherwise the image must
    /// still hold the sprite of its last record, and the new sprite must lie on the same page.
    /// </summary>
    public override bool ShouldReuse(IPlotPointActorData? offered) =>
        offered is PlotPointImageActorData image && (image.sprite is null || sprite is null || (_image.Sprite == sprite && image.sprite.Page == sprite.Page));

    /// <summary>
    /// Abs keeps a mirrored actor's size positive: a 50 by 80 box at scale (-2, 1) measures 100 by
    /// 80.
    /// </summary>
    public override Vector2 GetDimensions() => _image.Sprite is null ? new Vector2(100, 100) : _image.Box.Size * Vector2.Abs(Object.LocalScale);

    protected override void Show()
    {
        SetName(sprite?.Name ?? "Unset");
        _image.Sprite = sprite;
        _image.SetNativeSize();
    }
}

/// <summary>What a text box and a speech bubble share.</summary>
public abstract class PlotPointWordsActor<TData> : PlotPointBaseActor where TData : PlotPointWordsActorData
{
    [Stored] public Label _text = null!;

    protected TData words => (TData)data!;

    public override bool ShouldReuse(IPlotPointActorData? offered) => offered is TData other && other.font == words.font;

    protected void ShowWords(float size)
    {
        SetName(words.text ?? "Unset");
        _text.Text = words.fontStyle switch
        {
            FontStyle.Bold => $"<b>{words.text}</b>",
            FontStyle.Italic => $"<i>{words.text}</i>",
            FontStyle.BoldAndItalic => $"<b><i>{words.text}</i></b>",
            _ => words.text ?? "",
        };
        _text.Style = _text.Style with { Font = words.font ?? Look.Font, Size = size, Color = words.fontColor };
        // TextAnchor counts row by row in threes: MiddleRight is 5, which gives row 1 and column
        // 2. Reordering that enum would misplace the text.
        var (row, column) = Math.DivRem((int)words.alignment, 3);
        _text.Align = (TextAlign)column;
        _text.VerticalAlign = (TextVerticalAlign)row;
    }
}

public class PlotPointTextActor : PlotPointWordsActor<PlotPointTextActorData>
{
    [Stored] public Box _rectTransform = null!;

    public override Vector2 GetDimensions() => words.dimensions;

    protected override void Show()
    {
        ShowWords(words.fontSize);
        _rectTransform.Size = words.dimensions;
    }
}

/// <summary>Stands where the tip of its tail is.</summary>
public class PlotPointSpeechBubbleActor : PlotPointWordsActor<PlotPointSpeechBubbleActorData>
{
    [Stored] public Image _tail = null!;
    [Stored] public Image _body = null!;

    /// <summary>
    /// The object itself stands at the tail's tip, so the middle is worked out from the body: pivot
    /// (0, 0) and size 200 by 150 give the local point (100, 75).
    /// </summary>
    public override Vector2 GetPosition() => _body.Object.LocalToWorld((new Vector2(0.5f) - _body.Box.Pivot) * _body.Box.Size);

    public override Vector2 GetDimensions() => _body.Box.Size;

    protected override void Show()
    {
        // The record has no font size, so the label keeps the one it has.
        ShowWords(_text.Style.Size);
        _body.Box.Size = words.dimensions;
        _tail.Object.LocalScale = Mirrored(_tail.Object.LocalScale);
        _body.Box.AnchoredPosition = Mirrored(_body.Box.AnchoredPosition);

        // Abs comes first so that showing the record again doesn't flip it back: 30 and -30 both
        // become -30 when flipped and 30 when not.
        Vector2 Mirrored(Vector2 value) => value with { X = MathF.Abs(value.X) * (words.flip ? -1 : 1) };
    }
}

/// <summary>Turns an actor's layer and offset into the order of its canvas, above that of the player.</summary>
public class PlotPointLayerResolver : Component
{
    private const int LAYER_SIZE = 10;

    [Stored] private PlotPointLayer _layer;
    [Stored] private int _layerOffset;
    private Canvas? _canvas;
    private int _root;

    public PlotPointLayer layer => _layer;

    public int layerOffset => _layerOffset;

    public virtual void Set(PlotPointLayer newLayer, int newLayerOffset)
    {
        (_layer, _layerOffset) = (newLayer, newLayerOffset);
        Resolve();
    }

    /// <summary>
    /// Set may have run before the canvas was known, when Resolve did nothing, so the stored values
    /// are applied here. The player's order is read only this once, and is 0 if no player canvas is
    /// found.
    /// </summary>
    protected override void Created()
    {
        _canvas = Get<Canvas>()!;
        _canvas.OverrideSorting = true;
        _root = Object.FindAbove<BasePlotPointController>()?.Get<Canvas>()?.SortingOrder ?? 0;
        Resolve();
    }

    /// <summary>
    /// With a root of 100, Foreground and offset 3 give 100 + 2 * 10 + 3 = 123. An offset of 10 or
    /// more reaches into the next layer.
    /// </summary>
    protected virtual void Resolve() => _canvas?.SortingOrder = _root + (int)_layer * LAYER_SIZE + _layerOffset;
}

/// <summary>Keeps released actors for the next frames. It neither makes nor destroys any.</summary>
public class PlotPointActorPool
{
    private readonly Dictionary<Type, List<IPlotPointActor>> _pool = [];

    public virtual void AddActor(IPlotPointActor actor)
    {
        var kind = actor.data!.GetType();
        _pool.TryAdd(kind, []);
        _pool[kind].Add(actor);
    }

    /// <summary>
    /// Takes the first fitting actor out of the pool, so that it can't be given out twice; null
    /// means that none fits.
    /// </summary>
    public virtual IPlotPointActor? GetActor(IPlotPointActorData data)
    {
        if (!_pool.TryGetValue(data.GetType(), out var released)
            || released.Find(actor => actor is PlotPointBaseActor known && known.ShouldReuse(data)) is not { } found)
            return null;
        released.Remove(found);
        return found;
    }

    public virtual void Clear() => _pool.Clear();
}
