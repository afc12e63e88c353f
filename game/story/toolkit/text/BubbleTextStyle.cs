using System.Numerics;

namespace StorySequence;

/// <summary>
/// What all bubbles do alike: they take the size of their text, whatever the language, and give way to faces and to the border. The
/// bubble's own object stands at the tip of its tail, so that it grows out of the speaker.
/// </summary>
public abstract class BubbleTextStyle : Component, ITextStyle
{
    /// <summary>The thickest border leaves this much of the picture's sides to itself.</summary>
    private static readonly Vector2 Margin = new(104, 148);

    /// <summary>A bubble that finds no room tries again as a narrower one.</summary>
    private static readonly float[] Narrowings = [1, 0.8f, 0.62f];

    [Stored] public Image bubbleImage = null!;

    /// <summary>Lies over the tail and hides where the two meet; a bubble whose tail brings its own seam has none.</summary>
    [Stored] public Image? fillImage;

    [Stored] public Label _dialog = null!;
    [Stored] public TextStyleDecoratorBase? _decorator;
    [Stored] public float _widestText = 700;

    /// <summary>The bubble's size is that of its text times the spread, plus the padding.</summary>
    [Stored] public Vector2 _spread = Vector2.One;

    [Stored] public Vector2 _padding;
    [Stored] public Vector2 _leastSize;

    /// <summary>A text that does not fit on one line first shrinks, by steps and down to this size.</summary>
    [Stored] public float _smallestLetters = float.PositiveInfinity;

    /// <summary>How far the tail reaches into the bubble: a length, and a share of the bubble's height.</summary>
    [Stored] public Vector2 _tailOverlap;

    /// <summary>The share of the bubble's width on either side that is too round for a tail.</summary>
    [Stored] public float _roundShare;

    private TextStyle? _look;
    private NamePlate? _plate;

    public SceneObject RectTransform => Object;

    /// <summary>The room that it takes without its tail, in the coordinates of the panel.</summary>
    public Rect Body { get; private set; }

    protected TextStyle Look { get => _look ??= _dialog.Style; set => _look = value; }

    protected abstract IEnumerable<Image> TailImages { get; }

    public abstract void Activate(
        IStorySequencePanel panel, ITextStyleData data, StorySequenceLocale? locale, string speaker, string text, ITextStyleArgsData textStyleArgsData);

    public void Deactivate(IStorySequencePanel panel)
    {
        _decorator?.OnDeactivate(this);
        Object.Active = false;
    }

    public void InternalUpdateTextStyleDecorater(float deltaSeconds) => _decorator?.InternalUpdate(deltaSeconds);

    public void SetBubbleColour(Color colour)
    {
        foreach (var image in TailImages.Append(bubbleImage).Append(fillImage))
            image?.Color = colour;
    }

    public void SetNamePlateColour(Color colour) => _plate?.image.Color = colour;

    protected static bool HasBit(int bitmask, int index) => (bitmask & (1 << index)) != 0;

    /// <summary>Shows the text, and the speaker on a plate unless nobody speaks.</summary>
    protected void SetText(NamePlate? plate, string speaker, string text)
    {
        _plate = speaker.Length > 0 ? plate : null;
        plate?.Object.Active = _plate is not null;
        _plate?.Show(speaker);
        _dialog.Text = text;
    }

    /// <summary>The head of an actor in the coordinates of the panel, or all of a thing. Without the actor the bubble stays away.</summary>
    protected Rect? FindSpeaker(IStorySequencePanel panel, string actorId, int index)
    {
        if (panel.StorySequencePlayer?.FindActorByID(actorId, index) is { } actor)
            return (actor.Head?.WithHat ?? actor.Bounds).Transformed(panel.StageToPanel());
        Object.Active = false;
        Logs.Log(LogSeverity.Error, $"Could not find actor {actorId} to attach dynamic speech bubble.");
        return null;
    }

    /// <summary>
    /// Shows the bubble with one of its points (0 to 1 from its lower left corner) as near to a point of the panel as there is room.
    /// Its tails point at the tip, when one is given.
    /// </summary>
    protected void Appear(IStorySequencePanel panel, Vector2 point, Vector2 pointOfBubble, Vector2? tip, Vector2? fixedSize = null)
    {
        Object.SetParent(panel.Transform, keepWorldPlace: false);
        (Object.Active, Object.LocalScale) = (true, Vector2.One);
        var tails = TailImages.Where(tail => tail.Object.Active).ToArray();
        var lead = tails.FirstOrDefault();
        var picture = panel.Transform.Get<Box>()!.LocalRect;
        var room = new BubbleRoom(new Rect(picture.X + Margin.X, picture.Y + Margin.Y, picture.Width - 2 * Margin.X, picture.Height - 2 * Margin.Y), panel.FindHeads());

        // A tail that leads up shares that edge with the plate.
        var upperEdge = (_plate?.RoomNeeded ?? 0) + (lead is not null && Direction(lead).Y < 0 ? lead.Sprite!.Size.X : 0);
        var best = (Cost: float.PositiveInfinity, Body: default(Rect), Text: Vector2.Zero);
        ShrinkLetters();
        foreach (var share in Narrowings)
        {
            var text = fixedSize - _padding ?? _dialog.EvenSize(_widestText * share);
            var size = fixedSize ?? Vector2.Max(text * _spread + _padding, _leastSize with { X = MathF.Max(_leastSize.X, upperEdge) });
            var corner = point - size * pointOfBubble;
            var reach = lead is null ? 0 : TailReach(lead, size.Y) * Direction(lead).Y;
            // The point lies at the end of the tail.
            if (tip is not null)
                corner.Y += reach;
            var (body, cost) = room.Find(new Rect(corner.X, corner.Y, size.X, size.Y), _plate is null ? 0 : NamePlate.Rise, reach, tip?.X, Shoulder(size.X),
                place => lead is null ? default : TailRoom(lead, place, tip));
            cost += (1 - share) * BubbleRoom.NarrowingCost;
            if (cost < best.Cost)
                best = (cost, body, text);
        }
        Lay(best.Body, best.Text, tails, tip);
        _decorator?.OnActivate(this);
    }

    /// <summary>How far the frame moves a tail from where it would be.</summary>
    protected virtual Vector2 TailShift(Image tail) => Vector2.Zero;

    /// <summary>From its tip to its root: a tail as it is drawn leads up and to the right, others are mirrored.</summary>
    private static Vector2 Direction(Image tail) => tail.Object.LocalScale;

    private float Shoulder(float width) => MathF.Min(width / 2, BubbleRoom.Corner + width * _roundShare);

    private float Overlap(float bodyHeight) => _tailOverlap.X + _tailOverlap.Y * bodyHeight;

    private float TailReach(Image tail, float bodyHeight) => MathF.Max(0, tail.Sprite!.Size.Y * (1 - tail.Box.Pivot.Y) - Overlap(bodyHeight));

    private void ShrinkLetters()
    {
        const float step = 10;
        _dialog.Style = Look;
        while (_dialog.Style.Size - step >= _smallestLetters && _dialog.PreferredSize().X > _widestText)
            _dialog.Style = Look.At(_dialog.Style.Size - step);
    }

    private void Lay(Rect body, Vector2 text, Image[] tails, Vector2? tip)
    {
        Body = body;
        bubbleImage.Box.Size = body.Size;
        _dialog.Box.Size = text;
        var origin = body.Center;
        foreach (var tail in tails)
        {
            (origin, var length) = Reach(tail, body, tip);
            tail.Box.Size = tail.Sprite!.Size with { Y = (length + Overlap(body.Height)) / (1 - tail.Box.Pivot.Y) };
            tail.Box.AnchoredPosition = origin - body.Center;
        }
        Object.LocalPosition = origin;
        bubbleImage.Box.AnchoredPosition = body.Center - origin;
    }

    /// <summary>Where the tail of a bubble at that place ends, and how far that is from the bubble's edge.</summary>
    private (Vector2 End, float Length) Reach(Image tail, in Rect body, Vector2? tip)
    {
        const float longestStretch = 110;
        var direction = Direction(tail);
        var edge = direction.Y > 0 ? body.Bottom : body.Top;
        var length = TailReach(tail, body.Height);
        length += tip is { } aim ? Math.Clamp((edge - aim.Y) * direction.Y - length, 0, longestStretch) : 0;
        // The root of the tail has to stay where the bubble's edge is straight.
        var lean = direction.X * tail.Sprite!.Size.X * 0.56f;
        var root = Math.Clamp((tip?.X ?? body.Center.X - body.Width * direction.X) + lean, body.Left + Shoulder(body.Width) - 0.01f, body.Right - Shoulder(body.Width) + 0.01f);
        return (new Vector2(root - lean, edge - length * direction.Y) + TailShift(tail), length);
    }

    private Rect TailRoom(Image tail, Rect body, Vector2? tip)
    {
        var (end, length) = Reach(tail, body, tip);
        return new Rect(0, 0, tail.Sprite!.Size.X * (1 - tail.Box.Pivot.X), length).Transformed(Matrix3x2.CreateScale(Direction(tail)) * Matrix3x2.CreateTranslation(end));
    }
}

/// <summary>Who speaks: a small plate on the bubble's upper edge, as wide as the name.</summary>
public class NamePlate : Component
{
    /// <summary>How far it stands out over the bubble.</summary>
    public const float Rise = 40;

    private const float Padding = 64;

    [Stored] public Image image = null!;
    [Stored] public Label label = null!;

    /// <summary>How wide its bubble must be.</summary>
    public float RoomNeeded => Get<Box>()!.Width + 2 * MathF.Abs(Get<Box>()!.AnchoredPosition.X);

    /// <summary>Over the speaker, who would else seem to be whoever stands on the other side. A plate in the middle stays there.</summary>
    public void StandOn(bool right)
    {
        var box = Get<Box>()!;
        if (box.AnchoredPosition.X == 0)
            return;
        var away = MathF.Abs(box.AnchoredPosition.X);
        box.At(new Vector2(right ? 1 : 0, box.AnchorMin.Y), box.AnchoredPosition with { X = right ? -away : away }, box.SizeDelta);
    }

    public void Show(string speaker)
    {
        label.Text = speaker;
        var box = Get<Box>()!;
        box.Width = label.PreferredSize().X + Padding;
        // The picture is made for bubbles, and drawn smaller.
        image.Box.Size = box.Size / image.Object.LocalScale;
    }
}
