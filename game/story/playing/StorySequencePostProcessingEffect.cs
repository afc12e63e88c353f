/*
 * Drives two materials, a grade and a border, from the data of a cutscene's frame. Created hands
 * both to the camera as passes, in the order in which they apply. Show then updates or disables
 * each effect on its own; an update sets the starting values and, if the data names an end, starts
 * tweens towards it. LateUpdate copies the border's current colour to the shades, so they follow a
 * colour tween while it runs.
 */
using System.Numerics;

namespace StorySequence.Experimental;

/// <summary>Passes the picture of its camera through a grade and then a comic's border.</summary>
public class StorySequencePostProcessingEffect : Component
{
    private const float minimumComicFrame = -0.1f;
    private const string Strength = "_LUTControl";
    private const string Thickness = "_FrameThickness";
    private const string Colour = "_FrameColour";
    private const string Turn = "_rotation";

    /// <summary>Beside the picture in a wide window. There the border's colour runs out softly.</summary>
    [Stored] public Image[] shades = [];

    public Material LutsMat { get; } = new(Shaders.Grading);
    public Material ComicMat { get; } = new(Shaders.Border);

    /// <summary>What a frame does not ask for, or has no data for, is switched off.</summary>
    public void Show(StorySequenceFrame? frame)
    {
        // Both the data and its flag are needed. A null frame, such as one of another class after
        // the player's cast, fails both tests and switches both effects off.
        if (frame is { ComicFrameData: { } border } && frame.PostProcessingFlags.HasFlag(PostProcessing.ComicFrame))
            UpdateComicFrame(border);
        else
            DisableComicFrame();
        if (frame is { LUTsData: { } grade } && frame.PostProcessingFlags.HasFlag(PostProcessing.LUTs))
            UpdateLuts(grade);
        else
            DisableLUTs();
    }

    public void UpdateComicFrame(ComicFrameData data)
    {
        // Tweens left from the frame before are ended first; still running, they would overwrite
        // the values set below.
        Tweens.Complete(ComicMat);
        ComicMat.Set(Thickness, ThicknessOf(data.ComicFrame));
        ComicMat.Set(Colour, data.ComicFrame.FrameColour);
        ComicMat.Set(Turn, data.ComicFrame.Rotation);
        if (data.ToComicFrame is not { } end)
            return;
        // All three share one duration, so turn, thickness and colour arrive together.
        ComicMat.FloatTo(Turn, end.Rotation, data.Duration);
        ComicMat.VectorTo(Thickness, ThicknessOf(end), data.Duration);
        ComicMat.ColorTo(Colour, end.FrameColour, data.Duration);
    }

    public void DisableComicFrame()
    {
        Tweens.Complete(ComicMat);
        ComicMat.Set(Thickness, new Vector4(minimumComicFrame, minimumComicFrame, 0, 0));
        ComicMat.Set(Turn, 0);
    }

    public void UpdateLuts(LUTsData data)
    {
        Tweens.Complete(LutsMat);
        LutsMat.Set("_ColorGradingLUT", data.LutsTexture);
        LutsMat.Set(Strength, data.LutsAmount);
        if (data.ToLUTsAmount is { } end)
            LutsMat.FloatTo(Strength, end, data.LutsDuration);
    }

    public void DisableLUTs()
    {
        Tweens.Complete(LutsMat);
        // Strength alone switches the grade off; the table stays in the material until UpdateLuts
        // sets another.
        LutsMat.Set(Strength, 0);
    }

    protected override void Created() => Get<Camera>()!.Passes = [LutsMat, ComicMat];

    protected override void LateUpdate()
    {
        foreach (var shade in shades)
            shade.Color = ComicMat.GetColor(Colour);
    }

    private static Vector4 ThicknessOf(ComicFrame frame) => new(frame.XComicAmount, frame.YComicAmount, 0, 0);
}
