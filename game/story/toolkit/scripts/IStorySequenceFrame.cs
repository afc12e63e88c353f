namespace StorySequence;

/// <summary>One picture of a cutscene.</summary>
public interface IStorySequenceFrame
{
    IStorySequenceSet? Set { get; }
    ICameraAngleData CameraAngleData { get; }
    IStorySequenceCameraAnimationData? CameraAnimationData { get; }
    string Speaker { get; }
    string Text { get; }

    /// <summary>None in a frame without words.</summary>
    ITextStyleData? TextStyle { get; }

    ITextStyleArgsData TextStyleArgsData { get; set; }
    IStorySequenceBlockingData[] Blocking { get; }

    /// <summary>The frame waits for a tap even without words.</summary>
    bool IsPauseEnsured { get; }

    /// <summary>How far the background is out of focus.</summary>
    float BlurAmount { get; }

    bool FTUHand { get; }
    FTUHand.HandTarget FTUHandTarget { get; }
    FTUHand.HandOrientation FTUHandOrientation { get; }
    bool FTUHandForceInteraction { get; }
    Color SpeechBubbleColour { get; set; }
    Color NamePlateBubbleColour { get; set; }

    /// <summary>None keeps what plays.</summary>
    AudioGroup? SequenceMusic { get; set; }

    float SequenceMusicCrossFadeTime { get; set; }
}
