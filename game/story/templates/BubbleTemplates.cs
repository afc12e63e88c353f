/*
 * Builds the speech bubbles as scene objects and works out the arguments with which a frame steers
 * them. Style picks the asset for a style's name and gives it one of the builders below. A builder
 * starts with Bubble, may add tails and plates through Speaking or Fixed, sets its measures, and
 * ends with Pop or Shake, which attach the animation and return the root object. Arguments
 * switches on the same names, so a new style needs a case in both, and its tail bits follow the
 * order in which the tails were built.
 */
using System.Numerics;

namespace StorySequence.Experimental;

/// <summary>The styles in which the story speaks, and what a frame has to tell each.</summary>
public static class BubbleTemplates
{
    /// <summary>Those whose tail points at somebody who has to be on the stage.</summary>
    public static readonly string[] PointingStyles = ["say", "shout", "think", "aside"];

    /// <summary>
    /// Has to stay below PointingStyles: static fields are initialised in the order of the text,
    /// and this one spreads the other.
    /// </summary>
    public static readonly string[] Styles = [.. PointingStyles, "far", "off", "boom", "sign", "caption"];

    /// <summary>Where fixed bubbles hang, from the middle of the picture.</summary>
    public static readonly (string Name, Vector2 Place)[] Points = [("top", new(0, 720)), ("upper", Upper), ("underfoot", new(0, 250)), ("middle", new(0, 140)), ("low", new(0, -110))];

    private static readonly TextStyle Speech = new() { Font = "Nunito-Black", Size = 48, LineHeight = 60, Color = Palette.Ink };
    private static readonly TextStyle Loud = new() { Font = "Bangers-Regular", Size = 76, LineHeight = 84, Color = Palette.Ink, Tracking = 0.03f };

    /// <summary>In the order of their bits: from a tip at the lower left, the lower right, the upper left, the upper right.</summary>
    private static readonly Vector2[] TailDirections = [new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];

    /// <summary>
    /// A property and not a field, because Points above reads it during static initialisation, when
    /// a field down here would still be zero.
    /// </summary>
    private static Vector2 Upper => new(0, 340);

    /// <summary>
    /// "say" and "far" share one bubble and differ only in their arguments. "caption" has no case
    /// of its own, so it and any unknown name become a caption. Each call makes a new asset;
    /// StoryLibrary.Style keeps them.
    /// </summary>
    public static TextStyleDataAssetBase Style(string name)
    {
        TextStyleDataAssetBase style = name switch
        {
            "say" or "far" => new ActorSpeechBubbleTextStyleDataAsset(Template.Of(Say)),
            "shout" => new ActorSpeechBubbleTextStyleDataAsset(Template.Of(Shout)),
            "think" => new ActorSpeechBubbleTextStyleDataAsset(Template.Of(Think)),
            "aside" => new DynamicSpeechBubbleTextStyleDataAsset(Template.Of(Aside), preferredWidth: 440),
            "off" => new SpeechBubbleTextStyleDataAsset(Template.Of(Off)),
            "boom" => new SpeechBubbleTextStyleDataAsset(Template.Of(Boom)),
            "sign" => new LocaleChangeSpeechBubbleTextStyleDataAsset(Template.Of(Sign)),
            _ => new CaptionTextStyleDataAsset(),
        };
        style.Name = name;
        return style;
    }

    /// <summary>A bubble leans from its speaker towards the middle of the picture.</summary>
    public static TextStyleArgsData Arguments(string style, string actorId, bool standsRight, bool isUpsideDown, string? point)
    {
        const float gap = 0.04f;
        // One bit out of four, by the index in TailDirections: 1 for a speaker on the left, 2 on
        // the right, 4 on the left upside down, 8 on the right upside down.
        float tail = 1 << ((standsRight ? 1 : 0) + (isUpsideDown ? 2 : 0));
        var corner = standsRight ? DynamicSpeechBubbleAnchorPoint.BOTTOM_RIGHT : DynamicSpeechBubbleAnchorPoint.BOTTOM_LEFT;
        // The values are read by position, so the zeros hold places and must stay. "far" hangs at
        // Upper wherever its speaker stands, but its tail still leans by side. "off" always shows
        // the fourth tail, 1 << 3 = 8, while "boom" and "sign" show none. Only "off" and "boom"
        // heed the written point.
        return style switch
        {
            "say" or "shout" or "think" =>
                new([actorId], [tail, 0, 0, 0, 0, 0, isUpsideDown ? -gap : gap, 0, (float)(isUpsideDown ? BubbleAnchor.Below : BubbleAnchor.Above)]),
            "far" => new([actorId], [tail, 0, 0, 0, 0, Upper.X, Upper.Y, 0, (float)BubbleAnchor.ScreenPos]),
            "aside" => new([actorId], [tail, (float)corner, standsRight ? 0.3f : 0.7f, 1, 0, 0, 0, 0, 0]),
            "off" => new([point ?? "top"], [1 << 3]),
            "boom" => new([point ?? "middle"], [0]),
            "sign" => new(["upper"], [0]),
            _ => new(["{1}"], []),
        };
    }

    private static SceneObject Say()
    {
        var bubble = Speaking(Bubble<ActorSpeechBubbleTextStyle>("Say", "bubble-speech", Speech), "comic/tail", plateX: 48);
        return Pop(Rounded(bubble));
    }

    private static SceneObject Shout()
    {
        // The shout has a separate fill picture, which Speaking lays over the bubble and under the
        // letters. Without Rounded it has to set all its measures itself.
        var bubble = Speaking(Bubble<ActorSpeechBubbleTextStyle>("Shout", "comic/shout", Loud), "comic/shout_tail", plateX: null, fill: "comic/shout_fill");
        (bubble._widestText, bubble._spread, bubble._padding, bubble._leastSize) = (480, new(1.36f, 1.5f), new(150, 130), new(460, 300));
        (bubble._tailOverlap, bubble._roundShare) = (new(0, 0.24f), 0.2f);
        return Shake(bubble, 0);
    }

    private static SceneObject Think()
    {
        var bubble = Speaking(Bubble<ActorSpeechBubbleTextStyle>("Think", "comic/thought", Speech), "comic/thought_tail", plateX: null);
        (bubble._widestText, bubble._spread, bubble._padding, bubble._leastSize) = (500, new(1.25f, 1.4f), new(130, 130), new(460, 280));
        (bubble._tailOverlap, bubble._roundShare) = (new(0, 0.03f), 0.1f);
        return Pop(bubble);
    }

    private static SceneObject Aside()
    {
        // Built without plates, so this style shows no speaker's name.
        var bubble = Rounded(Fixed(Bubble<DynamicSpeechBubbleTextStyle>("Aside", "bubble-speech", Speech.At(36)), hasPlates: false));
        // Has to follow Rounded, which sets a padding of 104 by 76 that this replaces.
        bubble._padding = new(80, 60);
        return Pop(bubble);
    }

    private static SceneObject Off() => Pop(Rounded(Fixed(Bubble<SpeechBubbleTextStyle>("Off", "bubble-speech", Speech), hasPlates: true)));

    private static SceneObject Boom()
    {
        // The letters start at 180 and carry their own outline and drop; 90 is set below as the
        // smallest they may become.
        var letters = Loud.At(180) with { Color = Palette.Red.Base, Outline = 20, Drop = 7, LineHeight = 170 };
        var bubble = Bubble<SpeechBubbleTextStyle>("Boom", "comic/burst", letters);
        (bubble._widestText, bubble._smallestLetters, bubble._spread, bubble._padding, bubble._leastSize) = (520, 90, new(1.6f, 2.4f), new(20, 110), new(700, 540));
        return Shake(bubble, 6);
    }

    private static SceneObject Sign()
    {
        // Does not go through Fixed, so it gets no tails and only a left plate. Its least height
        // of 0 leaves the height to the text and the padding.
        var bubble = Bubble<LocaleChangeSpeechBubbleTextStyle>("Sign", "panel-paper", Speech);
        bubble._speakerLabelLeft = AddPlate(bubble, 36);
        (bubble._widestText, bubble._padding, bubble._leastSize) = (640, new(130, 130), new(360, 0));
        (bubble._defaultSpeechColor, bubble._defaultFontStyle) = (Palette.Ink, "Nunito-Black");
        (bubble._alternativeSpeechColor, bubble._alternativeFontStyle) = (Palette.QuietOnPaper, "Nunito-Black");
        return Pop(bubble);
    }

    /// <summary>
    /// The root has no size of its own, and the visible bubble is its child. The letters hang below
    /// the picture, so they move with it.
    /// </summary>
    private static T Bubble<T>(string name, string picture, TextStyle letters) where T : BubbleTextStyle, new()
    {
        var root = new SceneObject(name);
        root.Add<Box>().Size = Vector2.Zero;
        var bubble = root.Add<T>();
        bubble.bubbleImage = AddStretched(root, picture);
        bubble._dialog = bubble.bubbleImage.Object.AddText(letters);
        return bubble;
    }

    /// <summary>
    /// Returns the bubble it was given, so that calls can be nested. A builder that wants other
    /// measures has to set them afterwards.
    /// </summary>
    private static T Rounded<T>(T bubble) where T : BubbleTextStyle
    {
        (bubble._widestText, bubble._padding, bubble._leastSize, bubble._tailOverlap) = (700, new(104, 76), new(220, 120), new(22, 0));
        // The shade along its lower edge is no room for letters.
        bubble._dialog.Box.AnchoredPosition = new Vector2(0, 3);
        return bubble;
    }

    /// <summary>Without a place for its plate, the plate stands in the middle.</summary>
    private static ActorSpeechBubbleTextStyle Speaking(ActorSpeechBubbleTextStyle bubble, string tail, float? plateX, string? fill = null)
    {
        bubble.TailSprites = [Kit.Picture(tail)];
        // Tail n answers to bit n of the number from Arguments, so the order of TailDirections
        // must be kept here.
        bubble.Tails = [.. TailDirections.Select(direction => new ActorSpeechBubbleTextStyle.Tail { renderer = AddTail(bubble, tail, direction) })];
        if (fill is not null)
            bubble.fillImage = AddStretched(bubble.bubbleImage.Object, fill).Fill();
        // Bubble added the letters before the tails and the fill existed, so they are moved behind
        // these among the siblings to be drawn over them. The plate is added after that and comes
        // later still.
        bubble._dialog.Object.SiblingIndex = int.MaxValue;
        bubble._speakerLabel = AddPlate(bubble, plateX);
        return bubble;
    }

    private static T Fixed<T>(T bubble, bool hasPlates) where T : SpeechBubbleTextStyle
    {
        // A direction with positive X has its tip on the left, which is why that sign marks the
        // left side.
        bubble.Tails = [.. TailDirections.Select(direction => new SpeechBubbleTextStyle.Tail { isLeftSide = direction.X > 0, image = AddTail(bubble, "comic/tail", direction) })];
        if (hasPlates)
            (bubble._speakerLabelLeft, bubble._speakerLabelRight) = (AddPlate(bubble, 48), AddPlate(bubble, -48));
        return bubble;
    }

    private static Image AddStretched(SceneObject parent, string picture)
    {
        var image = parent.AddPicture(picture);
        // Lets the picture take on any shape of box, since bubbles grow with their text.
        image.KeepAspect = false;
        return image;
    }

    private static Image AddTail(BubbleTextStyle bubble, string picture, Vector2 direction)
    {
        var tail = AddStretched(bubble.bubbleImage.Object, picture);
        // Puts the pivot 6 pixels in from the picture's corner, as a share of its size: 0.1 for a
        // width of 60. The scale of 1 or -1 then mirrors the tail around that point, so its tip
        // stays in place in all four directions.
        tail.Box.Pivot = new Vector2(6) / tail.Sprite!.Size;
        tail.Object.LocalScale = direction;
        return tail;
    }

    /// <summary>On the upper edge: so far from the left, or from the right when less than 0.</summary>
    private static NamePlate AddPlate(BubbleTextStyle bubble, float? x)
    {
        const float height = 60;
        var place = new SceneObject("Name", bubble.bubbleImage.Object);
        // Null gives the middle, a negative x the right edge, anything else the left: 48 lies 48
        // from the left edge and -48 as far from the right.
        var side = x is null ? 0.5f : x < 0 ? 1 : 0;
        place.Add<Box>().At(new Vector2(side, 1), new Vector2(x ?? 0, x is null ? 4 : NamePlate.Rise), new Vector2(200, height));
        var plate = place.Add<NamePlate>();
        // Laid out at 400 by 120 and then halved, the picture covers just the 200 by 60 of the
        // plate, with its details at half size.
        plate.image = AddStretched(place, "bubble-speech").PlaceAt(0.5f, 0.5f, 0, 0, 400, 2 * height);
        plate.image.Object.LocalScale = new Vector2(0.5f);
        plate.label = place.AddText(Speech.At(30) with { LineHeight = 0 }).Fill(0, 0, 0, 4);
        return plate;
    }

    /// <summary>
    /// Comes last in a builder, since it returns the scene object and no longer the bubble.
    /// </summary>
    private static SceneObject Pop(BubbleTextStyle bubble)
    {
        var pop = bubble.Object.Add<TextStyleTweenDecorator>();
        pop._duration = 0.25f;
        bubble._decorator = pop;
        return bubble.Object;
    }

    private static SceneObject Shake(BubbleTextStyle bubble, float turn)
    {
        var shake = bubble.Object.Add<TextStyleAnimationDecorator>();
        shake._activateClip = "Shake";
        // The clip's name has to equal _activateClip. The bubble swings 4 times in 0.5 seconds
        // around the given turn, while its scale jumps from 0.4 over 1.1 to 1 within the first
        // 0.2.
        shake._animation = bubble.Object.Add<ClipPlayer>().Add(StageTemplates.Swinging("Shake", turn, 3, 4, 0.5f).Scale("", (0, 0.4f), (0.1f, 1.1f), (0.2f, 1)));
        bubble._decorator = shake;
        return bubble.Object;
    }
}
