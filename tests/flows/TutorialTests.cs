/*
 * Exercises the tutorial progress service against stored preferences. The constructor subscribes
 * to the progress announcements and then configures the service with three moments. Calling
 * Configure again inside a test makes the service read the preferences afresh, as a new start of
 * the game would. The tests compare the stored strings, the answers of the service or the
 * announcements collected in _announced.
 */
using Vessick.Simulation;

namespace Tests.Flows;

public sealed class TutorialTests : IDisposable
{
    private readonly FlowStage _stage = new();
    private readonly List<string> _announced = [];

    public TutorialTests() => _stage.Run(() =>
    {
        _stage.Tower.Actions.Subscribe<FTUEMomentUpdate>(update => _announced.Add($"{(update.direction ? "+" : "-")}{update.ftueID}{update.step}"));
        Configure();
    });

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Progress_is_stored_by_moment_and_an_interrupted_one_is_remembered() => _stage.Run(() =>
    {
        Tutorial.StartFTUEMoment("intro");
        Assert.Equal("intro", Preferences.GetString("LastStartedFTUEId"));
        Assert.Equal("intro1,upgrade0,battle0", Preferences.GetString("FTUEMomentStartedStatuses"));
        Assert.False(Tutorial.IsFTUEMomentInProgress());

        // After the reload, intro counts as in progress and as the moment to resume, because it
        // was started but not completed. Before it, the query without an id was still false.
        Configure();
        Assert.Equal((true, "intro"), (Tutorial.IsFTUEMomentInProgress("intro"), Tutorial.GetFTUEMomentIdToResume()));
        Tutorial.CompleteFTUEMoment("intro");
        Assert.Equal("", Tutorial.GetFTUEMomentIdToResume());
        Configure();
        Assert.Equal((true, false), (Tutorial.CheckIfFTUEMomentCompleted("intro"), Tutorial.CheckIfFTUEMomentCompleted("upgrade")));
    });

    [Fact]
    public void A_damaged_entry_costs_no_other_moment_its_status() => _stage.Run(() =>
    {
        Preferences.SetString("LastStartedFTUEId", "battle");
        // An entry is a moment id followed by its flag. The entry without a flag reads as not
        // started, the empty one vanishes at the next save, and gone, which the database does not
        // know, is kept.
        Preferences.SetString("FTUEMomentStartedStatuses", "intro1,upgrade,,battle1,gone1");
        Configure();
        Assert.Equal([true, false, true, true], new[] { "intro", "upgrade", "battle", "gone" }.Select(Tutorial.CheckIfFTUEMomentStarted));
        Tutorial.StartFTUEMoment("upgrade");
        Assert.Equal("intro1,upgrade1,battle1,gone1", Preferences.GetString("FTUEMomentStartedStatuses"));
    });

    [Fact]
    public void Steps_are_counted_by_episode_and_only_what_was_recorded_is_announced() => _stage.Run(() =>
    {
        Tutorial.StartFTUEMoment("");
        Tutorial.StartFTUEMoment("intro");
        foreach (var moment in new[] { "intro", "", "upgrade", "battle" })
            Tutorial.CompleteFTUEMoment(moment);
        _stage.Tower.ClaimGoals();
        _stage.Tower.Ascend(1);
        _stage.Tower.Content.AdvanceStage(onlyAdvanceId: false);
        // One start and three completions took steps 0 to 3, and the empty ids took none. After
        // the stage advances, battle is announced again, with step 1 and not 4.
        Tutorial.CompleteFTUEMoment("battle");
        Assert.Equal(["+intro0", "-intro1", "-upgrade2", "-battle3", "-battle1"], _announced);
    });

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void A_feature_opens_by_itself_one_episode_after_the_one_on_its_lock(int stageIndex, bool isOpen) => _stage.Run(() =>
    {
        // Stored before Configure, which compares it with the lock: with 3 on the lock, index 2
        // keeps the feature shut and index 3 opens it, marking its moment both started and
        // completed.
        Preferences.SetInt("GameData/Progress/CurrentStageIndex", stageIndex);
        Tutorial.Configure(Moments, Tests.Progression.Tower.Read<FeatureUnlockData>(
            """{"featuresUnlockedAtEpisodes": [{"momentData": {"id": "upgrade"}, "episodeUnlocked": 3}]}"""));
        Assert.Equal((isOpen, isOpen, false), (Tutorial.CheckIfFTUEMomentStarted("upgrade"), Tutorial.CheckIfFTUEMomentCompleted("upgrade"), Tutorial.CheckIfFTUEMomentCompleted("intro")));
    });

    private FTUEProgressService Tutorial => _stage.Tutorial;

    private static LearningDatabase Moments =>
        Tests.Progression.Tower.Read<LearningDatabase>("""{"moments": [{"id": "intro"}, {"id": "upgrade"}, {"id": "battle"}]}""");

    private void Configure() => Tutorial.Configure(Moments, new FeatureUnlockData());
}
