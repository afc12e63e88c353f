using System.Numerics;

namespace StorySequence;

/// <summary>Measures what bubbles have to fit: the stage as it is seen, and their text.</summary>
public static class TextStyleUtilities
{
    public static Rect ScaleBoundsToUI(Camera camera, Rect bounds) => bounds.Transformed(camera.WorldToScreenMatrix);

    public static Vector2 GetActorFocalPointInScreenSpace(Camera camera, IActor actor) => camera.WorldToScreen(actor.FocalPoint);

    /// <summary>From the stage to the coordinates of the panel.</summary>
    public static Matrix3x2 StageToPanel(this IStorySequencePanel panel) =>
        panel.StorySequencePlayer!.Camera!.WorldToScreenMatrix * (Matrix3x2.Invert(panel.Transform.WorldMatrix, out var toPanel) ? toPanel : Matrix3x2.Identity);

    /// <summary>The heads of the frame on show, in the coordinates of the panel.</summary>
    public static List<ActorHead> FindHeads(this IStorySequencePanel panel)
    {
        var player = panel.StorySequencePlayer!;
        var toPanel = panel.StageToPanel();
        return
        [
            .. player.CurrentStorySequenceScript!.Frames[player.CurrentFrameIndex].Blocking
                .GroupBy(entry => entry.Actor?.ID ?? "")
                .SelectMany(entries => entries.Select((_, index) => player.FindActorByID(entries.Key, index)?.Head))
                .OfType<ActorHead>()
                .Select(head => head.Transformed(toPanel)),
        ];
    }

    /// <summary>The narrowest size that needs no more lines than the widest would: the lines come out about equally long.</summary>
    public static Vector2 EvenSize(this Label label, float widest)
    {
        const float step = 12, slack = 2;
        var size = label.PreferredSize(widest);
        while (size.X > step && label.PreferredSize(size.X - step) is var narrower && narrower.Y <= size.Y && narrower.X < size.X)
            size = narrower;
        return size + new Vector2(slack);
    }
}
