namespace StorySequence.Experimental;

/// <summary>A cutscene of the game: the toolkit's, with a border and a grade for each frame and with blur among the actors.</summary>
public class StorySequenceScript : StorySequenceScript<StorySequenceFrame>
{
    public StorySequenceScript() { }

    /// <summary>Takes over the frames if they are the game's.</summary>
    public StorySequenceScript(StorySequence.StorySequenceScript other)
    {
        (Name, StorySequenceType, ForceExplainerReveal) = (other.Name, other.StorySequenceType, other.ForceExplainerReveal);
        ConcreteFrames = other.ConcreteFrames as StorySequenceFrame[] ?? [];
    }
}

[Flags]
public enum PostProcessing { None = 0, LUTs = 1, ComicFrame = 2 }

public class StorySequenceFrame : StorySequence.StorySequenceFrame
{
    public PostProcessing PostProcessingFlags { get; set; }
    public LUTsData? LUTsData { get; set; }
    public ComicFrameData? ComicFrameData { get; set; }
}

public class StorySequenceBlocking : StorySequence.StorySequenceBlocking
{
    /// <summary>For a <see cref="BlurActor"/>.</summary>
    public float BlurAmount { get; set; }
}

/// <summary>A border: its thickness as shares of the picture's width and height, and its turn in degrees.</summary>
public record ComicFrame(float XComicAmount, float YComicAmount, Color FrameColour, float Rotation);

/// <summary>The border with which a frame begins, and the one that it may turn into.</summary>
public record ComicFrameData(ComicFrame ComicFrame, ComicFrame? ToComicFrame = null, float Duration = 0);

/// <summary>A grade: its table, the strength with which a frame begins, and the one that it may fade to.</summary>
public record LUTsData(Sprite LutsTexture, float LutsAmount, float? ToLUTsAmount = null, float LutsDuration = 0.5f);

public class StorySequenceMasterConfig : StorySequenceMasterConfig<StorySequencePlayer>
{
    public static readonly StorySequenceLocale DEFAULT_LOCALE = StorySequence.StorySequenceMasterConfig.DEFAULT_LOCALE;
}

/// <summary>Marks a scene in which the game's scripts are edited.</summary>
public class StorySequenceEditorBootstrapper : Component;
