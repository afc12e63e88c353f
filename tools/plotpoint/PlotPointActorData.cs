namespace Plovent.Implementation;

/// <summary>The bands in which actors are drawn, from back to front.</summary>
public enum PlotPointLayer { Background, Midground, Foreground, Overlay }

public enum FontStyle { Normal, Bold, Italic, BoldAndItalic }

/// <summary>Where a text stands in its box, row by row.</summary>
public enum TextAnchor { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

/// <summary>Where an actor stands in one frame, and in front of what.</summary>
public abstract class PlotPointBaseActorData : IPlotPointActorData
{
    [Stored] private Vector2 _position;
    [Stored] private Vector2 _scale = Vector2.One;
    [Stored] private Vector3 _rotation;
    [Stored] private PlotPointLayer _layer;
    [Stored] private int _layerOffset;

    public Vector2 position => _position;

    public Vector2 scale { get => _scale; set => _scale = value; }

    /// <summary>Degrees. The canvas is flat: only the turn about z shows.</summary>
    public Vector3 rotation { get => _rotation; set => _rotation = value; }

    public PlotPointLayer layer => _layer;

    public int layerOffset => _layerOffset;

    /// <summary>What actors of the kind are copied from.</summary>
    protected abstract SceneObject Prototype { get; }

    public IPlotPointActor CreateActor(SceneObject parent)
    {
        var actor = Template.Instantiate(Prototype, parent).Get<IPlotPointActor>()!;
        actor.Set(this);
        return actor;
    }

    public IPlotPointActorData Clone() => Records.Copy(this);

    public void SetLayerValues(PlotPointLayer newLayer, int newLayerOffset) => (_layer, _layerOffset) = (newLayer, newLayerOffset);

    public void SetPosition(Vector2 newPosition) => _position = newPosition;
}

[Record]
public class PlotPointImageActorData : PlotPointBaseActorData
{
    private static readonly HostLocal<SceneObject> s_prototype = new();

    [Stored] private Sprite? _sprite;

    public static SceneObject prototype { set => s_prototype.Value = value; }

    public Sprite? sprite { get => _sprite; set => _sprite = value; }

    protected override SceneObject Prototype => s_prototype.Value;
}

/// <summary>What a text box and a speech bubble share.</summary>
public abstract class PlotPointWordsActorData(Vector2 defaultDimensions, Color defaultColor) : PlotPointBaseActorData
{
    [Stored] private Vector2 _dimensions = defaultDimensions;
    [Stored] private string? _text = "Text";
    [Stored] private string? _font;
    [Stored] private FontStyle _fontStyle;
    [Stored] private Color _fontColor = defaultColor;
    [Stored] private TextAnchor _alignment = TextAnchor.MiddleCenter;

    public Vector2 dimensions { get => _dimensions; set => _dimensions = value; }

    public string? text { get => _text; set => _text = value; }

    /// <summary>A font of the game's content by name; none leaves the player's own.</summary>
    public string? font { get => _font; set => _font = value; }

    public FontStyle fontStyle { get => _fontStyle; set => _fontStyle = value; }

    public Color fontColor { get => _fontColor; set => _fontColor = value; }

    public TextAnchor alignment { get => _alignment; set => _alignment = value; }
}

[Record]
public class PlotPointTextActorData() : PlotPointWordsActorData(new Vector2(100, 100), Color.White)
{
    private static readonly HostLocal<SceneObject> s_prototype = new();

    [Stored] private int _fontSize = 14;

    public static SceneObject prototype { set => s_prototype.Value = value; }

    public int fontSize { get => _fontSize; set => _fontSize = value; }

    protected override SceneObject Prototype => s_prototype.Value;
}

[Record]
public class PlotPointSpeechBubbleActorData() : PlotPointWordsActorData(new Vector2(200, 150), Color.Black)
{
    private static readonly HostLocal<SceneObject> s_prototype = new();

    [Stored] private bool _flip;

    public static SceneObject prototype { set => s_prototype.Value = value; }

    /// <summary>The bubble stands to the left of its tail's tip.</summary>
    public bool flip { get => _flip; set => _flip = value; }

    protected override SceneObject Prototype => s_prototype.Value;
}
