/*
 * Turns a frame's arguments into a call of Appear, which fits the bubble into the panel. Activate
 * switches the tails, picks the plate and sets the text before it calls Place, since Appear
 * measures all three. Place differs between a bubble on a named point and one on an actor, while
 * the variant for languages only swaps the look of the letters first.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>A bubble at a named point of the panel. Its name plate stands on the side away from its tail.</summary>
public class SpeechBubbleTextStyle : BubbleTextStyle
{
    public const int PARENT_NAME_STRING_ARG_INDEX = 0;
    public const int TAIL_FLOAT_ARG_INDEX = 0;
    public const int X_OFFSET_FLOAT_ARG_INDEX = 1;
    public const int Y_OFFSET_FLOAT_ARG_INDEX = 2;

    [Stored] public NamePlate? _speakerLabelLeft;
    [Stored] public NamePlate? _speakerLabelRight;
    [Stored] public Tail[] Tails = [];

    protected override IEnumerable<Image> TailImages => Tails.Select(tail => tail.image);

    public override void Activate(
        IStorySequencePanel panel, ITextStyleData data, StorySequenceLocale? locale, string speaker, string text, ITextStyleArgsData textStyleArgsData)
    {
        // The argument is a bit mask with one bit per entry of Tails: 5 is binary 101 and shows
        // the first and third, 0 shows none.
        foreach (var (index, tail) in Tails.Index())
            tail.image.Object.Active = HasBit(textStyleArgsData.Whole(TAIL_FLOAT_ARG_INDEX), index);
        // One active tail on the left is enough to put the plate on the right. The other plate is
        // hidden here, as SetText touches only the one it gets.
        var speaksFromLeft = Array.Exists(Tails, tail => tail.isLeftSide && tail.image.Object.Active);
        (speaksFromLeft ? _speakerLabelLeft : _speakerLabelRight)?.Object.Active = false;
        SetText(speaksFromLeft ? _speakerLabelRight : _speakerLabelLeft, Texts.Find(speaker) ?? speaker, Texts.Find(text) ?? text);
        Place(panel, data, textStyleArgsData);
    }

    protected virtual void Place(IStorySequencePanel panel, ITextStyleData data, ITextStyleArgsData args)
    {
        var name = args.Text(PARENT_NAME_STRING_ARG_INDEX);
        if (panel.FindSpeechBubbleParent(name) is not { } parent)
        {
            Object.Active = false;
            Logs.Log(LogSeverity.Error, $"Could not find speech bubble parent named {name}.");
            return;
        }
        // The offset counts only when the frame gives at least three numbers; otherwise it is
        // zero.
        var offset = args.TextFloatArgs.Length > Y_OFFSET_FLOAT_ARG_INDEX ? new Vector2(args.Float(X_OFFSET_FLOAT_ARG_INDEX), args.Float(Y_OFFSET_FLOAT_ARG_INDEX)) : default;
        Appear(panel, panel.Transform.WorldToLocal(parent.Position) + offset, new Vector2(0.5f), null);
    }

    public class Tail
    {
        [Stored] public bool isLeftSide;
        [Stored] public Image image = null!;
    }
}

/// <summary>Which point of a bubble lies on the point of its actor.</summary>
public enum DynamicSpeechBubbleAnchorPoint { BOTTOM_LEFT, LEFT, TOP_LEFT, TOP, TOP_RIGHT, RIGHT, BOTTOM_RIGHT, BOTTOM, CENTER }

/// <summary>A bubble at a point of an actor's head. The first text argument names the actor.</summary>
public class DynamicSpeechBubbleTextStyle : SpeechBubbleTextStyle
{
    /// <summary>
    /// From here on the places differ from the base class, where 1 and 2 are an offset. The tail
    /// mask at 0 is shared, because Activate is inherited.
    /// </summary>
    public const int BUBBLE_ANCHOR_FLOAT_ARG_INDEX = 1;
    public const int ACTOR_ANCHOR_X_FLOAT_ARG_INDEX = 2;
    public const int ACTOR_ANCHOR_Y_FLOAT_ARG_INDEX = 3;
    public const int MANUAL_X_FLOAT_ARG_INDEX = 4;
    public const int MANUAL_Y_FLOAT_ARG_INDEX = 5;
    public const int MANUAL_WIDTH_FLOAT_ARG_INDEX = 6;
    public const int MANUAL_HEIGHT_FLOAT_ARG_INDEX = 7;
    public const int ACTOR_INSTANCE_FLOAT_ARG_INDEX = 8;

    /// <summary>
    /// In the order of DynamicSpeechBubbleAnchorPoint, as the frame's number is the index: 3 is
    /// TOP, (0.5, 1). A number out of range yields (0, 0), the lower left corner.
    /// </summary>
    private static readonly Vector2[] AnchorPoints = [new(0, 0), new(0, 0.5f), new(0, 1), new(0.5f, 1), new(1, 1), new(1, 0.5f), new(1, 0), new(0.5f, 0), new(0.5f, 0.5f)];

    protected override void Place(IStorySequencePanel panel, ITextStyleData data, ITextStyleArgsData args)
    {
        if (data is DynamicSpeechBubbleTextStyleData dynamic)
            _widestText = dynamic.PreferredWidth;
        if (FindSpeaker(panel, args.Text(PARENT_NAME_STRING_ARG_INDEX), args.Whole(ACTOR_INSTANCE_FLOAT_ARG_INDEX)) is not { } head)
            return;
        if (!float.IsFinite(head.Center.X + head.Center.Y))
        {
            Logs.Log(LogSeverity.Error, "Cannot calculate Dynamic Speech Bubble position.  Bounds calculation results in one or more NaNs.  Check Camera Zoom and Actor Scale.");
            return;
        }
        // Anchors are shares of the head from its lower left corner, held between 0 and 1: on a
        // head 80 wide at X 300, 0.5 gives 340.
        var point = new Vector2(head.X, head.Y) + head.Size * Vector2.Clamp(Pair(ACTOR_ANCHOR_X_FLOAT_ARG_INDEX), Vector2.Zero, Vector2.One);
        var (shift, size) = (Pair(MANUAL_X_FLOAT_ARG_INDEX), Pair(MANUAL_WIDTH_FLOAT_ARG_INDEX));
        // Fractions are cut off, so 0.6 counts as nothing given, while a 1 in any of the four
        // numbers selects placing by hand: the bubble's lower left corner goes to the shifted
        // point, with no tip.
        if (Vector2.Truncate(shift) != Vector2.Zero || Vector2.Truncate(size) != Vector2.Zero)
            Appear(panel, point + shift, Vector2.Zero, null, size);
        else
            Appear(panel, point, AnchorPoints.ElementAtOrDefault(args.Whole(BUBBLE_ANCHOR_FLOAT_ARG_INDEX)), point);

        Vector2 Pair(int index) => new(args.Float(index), args.Float(index + 1));
    }
}

/// <summary>A bubble whose letters look otherwise in every language but the default one.</summary>
public class LocaleChangeSpeechBubbleTextStyle : SpeechBubbleTextStyle
{
    [Stored] public Color _defaultSpeechColor;
    [Stored] public Color _alternativeSpeechColor;
    [Stored] public string _defaultFontStyle = "";
    [Stored] public string _alternativeFontStyle = "";

    public override void Activate(
        IStorySequencePanel panel, ITextStyleData data, StorySequenceLocale? locale, string speaker, string text, ITextStyleArgsData textStyleArgsData)
    {
        // This has to come before the base call, because Appear gives the label this look before
        // it measures the text. Both branches set colour and font, so neither stays from another
        // language.
        Look = locale == StorySequenceMasterConfig.DEFAULT_LOCALE
            ? Look with { Color = _defaultSpeechColor, Font = _defaultFontStyle }
            : Look with { Color = _alternativeSpeechColor, Font = _alternativeFontStyle };
        base.Activate(panel, data, locale, speaker, text, textStyleArgsData);
    }
}
