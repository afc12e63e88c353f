using System.Numerics;

namespace StorySequence;

public enum BubbleAnchor { Above, Below, Left, Right, ScreenPos }

public enum TailAxis { X, Y }

/// <summary>A bubble whose tail points at an actor's head, where that will be when the actor has arrived.</summary>
public class ActorSpeechBubbleTextStyle : BubbleTextStyle
{
    public const int TAIL_BITMASK_FLOAT_ARG_INDEX = 0;
    public const int TAIL_SPRITE_FLOAT_ARG_INDEX = 1;
    public const int TAIL_OFFSET_FLOAT_ARG_INDEX = 2;
    public const int POSITION_X_FLOAT_ARG_INDEX = 3;
    public const int POSITION_Y_FLOAT_ARG_INDEX = 4;
    public const int MANUAL_X_FLOAT_ARG_INDEX = 5;
    public const int MANUAL_Y_FLOAT_ARG_INDEX = 6;
    public const int ACTOR_INDEX_FLOAT_ARG_INDEX = 7;

    /// <summary>Among the floats, in spite of its name.</summary>
    public const int BUBBLE_ANCHOR_STRING_ARG_INDEX = 8;

    public const int ACTOR_NAME_STRING_ARG_INDEX = 0;

    [Stored] public Tail[] Tails = [];
    [Stored] public Sprite[] TailSprites = [];
    [Stored] public NamePlate? _speakerLabel;

    private float _tailOffset;

    protected override IEnumerable<Image> TailImages => Tails.Select(tail => tail.renderer);

    /// <summary>The offset counts in units of the stage from the head; for <see cref="BubbleAnchor.ScreenPos"/>, in pixels from the middle of the picture.</summary>
    public override void Activate(
        IStorySequencePanel panel, ITextStyleData data, StorySequenceLocale? locale, string speaker, string text, ITextStyleArgsData textStyleArgsData)
    {
        var args = textStyleArgsData;
        var offset = new Vector2(args.Float(MANUAL_X_FLOAT_ARG_INDEX), args.Float(MANUAL_Y_FLOAT_ARG_INDEX));
        var anchor = (BubbleAnchor)args.Whole(BUBBLE_ANCHOR_STRING_ARG_INDEX);
        SetText(speaker.Length == 0 ? "" : Translate(speaker), Translate(text));
        _tailOffset = args.Float(TAIL_OFFSET_FLOAT_ARG_INDEX);
        foreach (var (index, tail) in Tails.Index())
        {
            tail.renderer.Object.Active = HasBit(args.Whole(TAIL_BITMASK_FLOAT_ARG_INDEX), index);
            tail.renderer.Sprite = TailSprites.ElementAtOrDefault(args.Whole(TAIL_SPRITE_FLOAT_ARG_INDEX)) ?? tail.renderer.Sprite;
        }

        // A tail that leads up shares the plate's edge, and keeps its own side of it.
        _speakerLabel?.StandOn(right: LeadOfTail is { X: < 0, Y: > 0 });

        if (anchor == BubbleAnchor.ScreenPos)
        {
            Appear(panel, offset, new Vector2(0.5f), null);
        }
        else if (FindSpeaker(panel, args.Text(ACTOR_NAME_STRING_ARG_INDEX), args.Whole(ACTOR_INDEX_FLOAT_ARG_INDEX)) is { } head)
        {
            // The bubble lies on the side to which its tail leans.
            var lean = LeadOfTail ?? Vector2.UnitY;
            var tip = PointOf(head, anchor) + Vector2.TransformNormal(offset, panel.StageToPanel());
            Appear(panel, tip, new Vector2(0.5f) - lean * new Vector2(0.25f, 0.5f), tip);
        }
    }

    public void SetText(string speaker, string text) => SetText(_speakerLabel, speaker, text);

    protected override Vector2 TailShift(Image tail) =>
        (Array.Find(Tails, known => known.renderer == tail)!.axis == TailAxis.X ? Vector2.UnitX : Vector2.UnitY) * _tailOffset;

    /// <summary>From the speaker to the bubble.</summary>
    private Vector2? LeadOfTail => TailImages.FirstOrDefault(tail => tail.Object.Active)?.Object.LocalScale;

    private static string Translate(string term) => Texts.Find(term) ?? "MISSING TERM " + term;

    private static Vector2 PointOf(Rect head, BubbleAnchor anchor) => anchor switch
    {
        BubbleAnchor.Below => head.Center with { Y = head.Bottom },
        BubbleAnchor.Left => head.Center with { X = head.Left },
        BubbleAnchor.Right => head.Center with { X = head.Right },
        _ => head.Center with { Y = head.Top },
    };

    public class Tail
    {
        [Stored] public Image renderer = null!;
        [Stored] public TailAxis axis;
    }
}
