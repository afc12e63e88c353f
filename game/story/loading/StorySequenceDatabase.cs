namespace StorySequence.Experimental;

/// <summary>The story of one stage or one event; without a stage, the introductions of the characters.</summary>
public interface IStorySequenceDatabase
{
    StorySequenceScript[] sequences { get; }

    /// <summary>The collections come before the scripts that they list, the conditions last.</summary>
    IStaticData[] staticData { get; }

    string associatedStageId { get; }
    string ThemeId { get; }
    BasePlotPointActivationConditionDataAsset[] activationConditions { get; }
    PlotPointSequenceCollectionDataAsset[] sequenceCollections { get; }
}

public class StorySequenceDatabase : SimpleDatabase, IStorySequenceDatabase, ICheckedData
{
    public const string MainThemeId = "Theme0000";

    public PlotPointSequenceCollectionDataAsset[] sequenceCollections { get; init; } = [];
    public StorySequenceScript[] sequences { get; init; } = [];
    public BasePlotPointActivationConditionDataAsset[] activationConditions { get; init; } = [];
    public string associatedStageId { get; init; } = "";
    public string ThemeId { get; init; } = "";

    public override IStaticData[] staticData => [.. FetchStaticData<IStaticData>(sequenceCollections), .. sequences, .. FetchStaticData<IStaticData>(activationConditions)];

    public IEnumerable<string> FindFaults()
    {
        if (Name.StartsWith("Theme", StringComparison.Ordinal))
        {
            if (Name.Split('_')[0] is var prefix && ThemeId != prefix)
                yield return $"ThemeId ({ThemeId}) for event StorySequenceDatabase {Name} doesn't match asset name prefix ({prefix})";
        }
        else if (associatedStageId.Length > 0 && ThemeId != MainThemeId)
        {
            yield return $"ThemeId ({ThemeId}) for episode StorySequenceDatabase {Name} doesn't match main game theme";
        }
    }
}
