namespace StorySequence
{
    /// <summary>A cutscene as it was written.</summary>
    public interface IStorySequenceScript : IPlotPointData
    {
        string Name { get; }
    }

    /// <summary>One picture of a cutscene.</summary>
    public interface IStorySequenceFrame;

    /// <summary>A figure of the story that moves on a skeleton.</summary>
    public abstract class SpineActorAsset : DataAsset;

    /// <summary>A thing of the story that is one picture.</summary>
    public abstract class SpriteActorAsset : DataAsset;
}

namespace StorySequence.Experimental
{
    /// <summary>A veil of blur that stands among the actors.</summary>
    public abstract class BlurActorAsset : DataAsset;

    /// <summary>The story of one stage or one event.</summary>
    public interface IStorySequenceDatabase
    {
        string associatedStageId { get; }
        string ThemeId { get; }
        IStaticData[] staticData { get; }
    }

    [Record]
    public class StorySequenceDatabase : DataAsset, IStorySequenceDatabase
    {
        [Stored] private string _associatedStageId = "";
        [Stored] private string _themeId = "";
        [Stored] private IPlotPointData[] _staticData = [];

        public string associatedStageId => _associatedStageId;
        public string ThemeId => _themeId;
        public IStaticData[] staticData => _staticData;
    }

    /// <summary>Loads the story databases that the player may see by now.</summary>
    public interface IStorySequenceAssetDatabase
    {
        void SetData(StorySequenceAssetDatabaseData data);
        void Initialize(Action<float>? onProgress, Action? onComplete);
        void Unload();
        IReadOnlyList<IStorySequenceDatabase> GetSequenceDatabases();
        IStorySequenceDatabase? GetCharacterIntroSequenceDatabase();
    }

    /// <summary>Tells whether a cutscene is on and lets others know when one starts.</summary>
    public interface IStorySequenceService
    {
        IPlotPointSequenceCollectionData? characterIntroductionCollectionData { get; }
        bool IsShowingSequence { get; set; }

        /// <summary>A cutscene starts playing.</summary>
        Action<IStorySequenceScript>? OnPlayAction { get; set; }

        Action? OnStorySequenceQueueCompleteAction { get; set; }
        void MuteStorySequenceMusic(bool mute);
    }

    /// <summary>Plays cutscenes on the screen.</summary>
    public class StorySequencePlayer : Component;

    /// <summary>A player whose sets and actors were loaded for the current stage.</summary>
    public class AddressablesStorySequencePlayer : StorySequencePlayer;
}
