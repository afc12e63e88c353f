namespace Vessick.DependencyInjection;

/// <summary>How a newcomer arrives: dropped into the light, named, and explained.</summary>
public static class IntroMotion
{
    public const string Entrance = "Entrance";

    public static readonly AnimatorTable Table = new AnimatorTable()
        .Trigger("isComplete")
        .State(Entrance, new MotionClip(Entrance, 1.15f)
            .Rise("Figure", Ease.InQuad, (0, 1500), (0.26f, 0))
            .Widen("Figure", Ease.OutQuad, (0.26f, 1), (0.32f, 1.2f), (0.42f, 0.95f), (0.5f, 1))
            .Stretch("Figure", Ease.OutQuad, (0.26f, 1), (0.32f, 0.8f), (0.42f, 1.06f), (0.5f, 1))
            .Fade("Shadow", (0.2f, 0), (0.3f, 1))
            .Fade("Name", (0, 0), (0.44f, 0), (0.5f, 1)).Scale("Name", (0.44f, 0.4f), (0.56f, 1.12f), (0.66f, 1))
            .Fade("Plates", (0, 0), (0.62f, 0), (0.74f, 1)).Rise("Plates", Ease.OutCubic, (0.62f, -160), (0.86f, 0))
            .Fade("Hint", (0, 0), (1, 0), (1.15f, 1)))
        .State("There", new MotionClip("There", 2.4f, ClipWrap.Loop)
            .Rise("Figure", Ease.Linear, (0, 0))
            .Widen("Figure", Ease.InOutSine, (0, 1), (1.2f, 0.992f), (2.4f, 1))
            .Stretch("Figure", Ease.InOutSine, (0, 1), (1.2f, 1.014f), (2.4f, 1))
            .Fade("Shadow", (0, 1)).Fade("Name", (0, 1)).Scale("Name", (0, 1)).Fade("Plates", (0, 1)).Rise("Plates", Ease.Linear, (0, 0))
            .Fade("Hint", (0, 1), (0.8f, 1), (1.2f, 0.55f), (1.6f, 1)))
        .Go(Entrance, "There", "isComplete")
        .GoAtEnd(Entrance, "There");
}
