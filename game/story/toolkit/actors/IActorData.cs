namespace StorySequence;

public static class ActorConstants
{
    public const string NO_ANIMATION = "NONE";
    public const string IDLE_ANIMATION = "default";
}

/// <summary>Somebody or something that can be put on the stage, as often as a frame needs it.</summary>
public interface IActorData
{
    string ID { get; set; }
    string DefaultAnimation { get; }
    string DefaultSkinName { get; set; }
    bool HasAnimation(string animationName);
    string[] GetAllAnimationNames();
    List<string> GetAllSkinNames();

    /// <summary>The instance sleeps until it is given a parent.</summary>
    IActor? Instantiate();
}
