/*
 * Compares what goals, towers, offers and scenes ask for with what their episodes contain. The
 * constructor turns each stage into an Episode with its goals and rooms resolved, and Run then
 * goes over towers, goals, other record parts and screenplays. Goals and everything else that
 * waits in an episode meet in CheckWhatWaits, which looks up ids and counts there. Problems go to
 * the CheckedContent through Refuse, so one fault does not hide the next.
 */
using System.Reflection;
using Plovent.Framework;
using Plovent.Implementation;
using StorySequence.Experimental;
using Vessick.Common;
using Vessick.Offers;

namespace ContentBuilder;

/// <summary>Finds episodes that nobody could finish, and what waits for a goal or a room that its episode does not have.</summary>
internal sealed class EpisodeCheck(CheckedContent content)
{
    /// <summary>
    /// Keyed by stage id; two stages with one id would make ToDictionary throw. The lookups by id
    /// below depend on this being complete before Run.
    /// </summary>
    private readonly Dictionary<string, Episode> _episodes = content.All<IStageData>().ToDictionary(stage => stage.id, stage => new Episode(stage, content));

    public static void Run(CheckedContent content) => new EpisodeCheck(content).Run();

    private void Run()
    {
        foreach (var tower in content.All<IContentData>())
            Check(tower);
        foreach (var goal in content.All<IGoalData>())
            Check(goal);
        // Goals are left out because Check(IGoalData) tests them against the episodes that list
        // them. A part that names several stages is tested against each one, and the blame goes to
        // the record that holds the part.
        foreach (var record in content.All<object>())
            foreach (var part in content.PartsOf(record).Where(part => part is not IGoalData))
                foreach (var stageId in RecordInspection.IdsIn(part, typeof(IStageData)).Where(_episodes.ContainsKey))
                    CheckWhatWaits(record, part, _episodes[stageId]);
        // A scene knows only its database, so this leads from the database to the stage. Database
        // keys have to be unique across all Stagecraft records, or ToDictionary throws.
        var scenes = content.All<Stagecraft>().SelectMany(craft => craft.databases).ToDictionary(database => database.Key, database => database.Value.stage);
        foreach (var scene in content.All<Screenplay>())
            if (scene.condition is { } condition && _episodes.TryGetValue(scenes.GetValueOrDefault(scene.database, ""), out var episode))
                CheckWhatWaits(scene, condition, episode);
    }

    /// <summary>
    /// Walks the episodes in the tower's order, because currencies add up: one that episode 1 makes
    /// available may be used by a goal of episode 3, but not the other way round. Every stage id of
    /// the tower must be in _episodes, as the indexer throws otherwise.
    /// </summary>
    private void Check(IContentData tower)
    {
        var currencies = tower.initialCurrencyAmounts.Select(amount => amount.currencyId).ToHashSet();
        foreach (var (index, episode) in tower.stageIds.Select(id => _episodes[id]).Index())
        {
            currencies.UnionWith(episode.Stage.availableCurrencyIds);
            // The last episode is exempt: in a tower of three, only indexes 0 and 1 must have as
            // many goals as they require.
            if (index < tower.stageIds.Length - 1 && episode.Stage.numberOfGoalsRequired > episode.Goals.Length)
                content.Refuse(episode.Stage, $"it asks for {episode.Stage.numberOfGoalsRequired} goals (numberOfGoalsRequired) and has {episode.Goals.Length}");
            foreach (var goal in episode.Goals)
                foreach (var currency in RecordInspection.IdsIn(goal, typeof(ICurrencyData)).Concat(RecordInspection.IdsIn(goal, typeof(IUpgradeableCurrencyData))))
                    if (!currencies.Contains(currency))
                        content.Refuse(goal, $"\"{currency}\" is not in the availableCurrencyIds of \"{episode.Stage.id}\" or of an episode before it");
        }
    }

    private void Check(IGoalData goal)
    {
        // A goal can stand in several episodes and has to work in each. With none, it is refused
        // here and the loop below has nothing to do.
        var episodes = _episodes.Values.Where(episode => episode.Goals.Contains(goal)).ToList();
        if (episodes.Count == 0)
            content.Refuse(goal, "it stands in no episode's goalDataSequences");
        // An empty id is accepted only where the goal says that any room will do; the currency
        // test below has the same exception.
        if (goal is GeneratorTypeGoalData { generatorId: "" } and not CollectFromGeneratorTypeGoalData { any: true })
            content.Refuse(goal, "it names no generatorId");
        if (goal is CurrencyTypeGoalData { currencyId: "" } and not CollectUpgradeableCurrencyTypeGoalData { any: true })
            content.Refuse(goal, "it names no currency");
        // One of the two tags is enough; further tags beside it do no harm.
        if (goal is UpgradeCurrenciesWithTagsGoalData { tagConsumerData.targetTagIds: var tags } && !tags.Any(static tag => tag is EntityExtensions.GeneratorTag or EntityExtensions.CharacterTag))
            content.Refuse(goal, $"there is an icon only for \"{EntityExtensions.GeneratorTag}\" and \"{EntityExtensions.CharacterTag}\"");
        foreach (var episode in episodes)
        {
            // Goals keeps repeated ids, so a goal listed twice is found twice as the same object.
            if (episode.Goals.Count(other => other == goal) > 1)
                content.Refuse(episode.Stage, $"\"{goal.id}\" stands twice in goalDataSequences");
            // Only these two kinds of goal count rooms, and they keep the number in different
            // fields. The 0 for other goals can never exceed the number of rooms.
            var rooms = goal switch
            {
                AutomateGeneratorsGoalData => goal.amount,
                GetGeneratorUnitsForGeneratorsGoalData units => units.generatorAmount,
                _ => 0,
            };
            if (rooms > episode.RoomIds.Length)
                content.Refuse(goal, $"it asks for {rooms} rooms, and \"{episode.Stage.id}\" has {episode.RoomIds.Length}");
            CheckWhatWaits(goal, goal, episode);
        }
    }

    /// <summary>
    /// The part is what gets searched for ids and counts, while the record is what gets the blame;
    /// for a goal both are the same object.
    /// </summary>
    private void CheckWhatWaits(object record, object part, Episode episode)
    {
        foreach (var id in RecordInspection.IdsIn(part, typeof(IGoalData)).Where(id => !Array.Exists(episode.Goals, goal => goal.id == id)))
            content.Refuse(record, $"\"{episode.Stage.id}\" has no goal \"{id}\"");
        foreach (var id in RecordInspection.IdsIn(part, typeof(IGeneratorData)).Where(id => !episode.RoomIds.Contains(id)))
            content.Refuse(record, $"\"{episode.Stage.id}\" has no room \"{id}\"");
        // Counts of goals are recognised by the attribute on the field, not by the class, so a new
        // condition is covered once its int field carries ClaimedGoalsAttribute. Waiting for
        // exactly as many goals as there are is allowed.
        foreach (var field in RecordInspection.StoredFields(part).Where(field => field.IsDefined(typeof(ClaimedGoalsAttribute))))
            if (field.GetValue(part) is int count && count > episode.Goals.Length)
                content.Refuse(record, $"it waits for {count} goals, and \"{episode.Stage.id}\" has {episode.Goals.Length}");
        if (part is GeneratorPurchaseOfferConditionData { GeneratorId: var card } && !episode.RoomCardIds.Contains(card))
            content.Refuse(record, $"\"{episode.Stage.id}\" has no room with the card \"{card}\"");
        // An episode in no event tower has 0 milestones, so waiting for milestone 1 there is
        // refused.
        if (part is MilestoneStartOfferConditionData { MilestoneNumber: var milestone } && milestone > episode.MilestoneCount)
            content.Refuse(record, $"it waits for milestone {milestone}, and \"{episode.Stage.id}\" has {episode.MilestoneCount}");
    }

    private sealed class Episode(IStageData stage, CheckedContent content)
    {
        /// <summary>
        /// A stage lists placed rooms, and each leads by its dataId to the kind that carries the
        /// card and the id used in conditions. First throws if no kind has that id.
        /// </summary>
        private readonly IGeneratorData[] _rooms = [.. content.All<IGeneratorEntityData>().Where(room => stage.generatorEntityIds.Contains(room.id))
            .Select(room => content.All<IGeneratorData>().First(kind => kind.id == room.dataId))];

        public IStageData Stage => stage;
        public IGoalData[] Goals { get; } = [.. stage.goalDataSequences.SelectMany(sequence => sequence.goalIds).Select(id => content.All<IGoalData>().First(goal => goal.id == id))];
        /// <summary>
        /// Only the first associated currency counts as the room's card; a room without any adds
        /// nothing.
        /// </summary>
        public IEnumerable<string> RoomCardIds => _rooms.SelectMany(room => room.associatedUpgradeableCurrencyIds.Take(1));
        public int MilestoneCount { get; } = content.All<IEventContentData>().Where(tower => tower.stageIds.Contains(stage.id)).Sum(static tower => tower.milestoneDataIds.Length);
        /// <summary>
        /// These are ids of kinds, not of the placed rooms. Two rooms of one kind give the id
        /// twice, so the length still counts rooms.
        /// </summary>
        public string[] RoomIds => Array.ConvertAll(_rooms, room => room.id);
    }
}
