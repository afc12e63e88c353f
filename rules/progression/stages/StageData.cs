namespace Plovent.Implementation;

/// <summary>What the designers say about a stage.</summary>
[Record]
public class StageData : IStageData
{
    [Stored] private string _id = "";
    [Stored] private CurrencyAmount[] _startingCurrencyAmounts = [];
    [Stored, GuidReference(typeof(ICurrencyData))] private string[] _availableCurrencyIds = [];
    [Stored, GuidReference(typeof(IGeneratorEntityData))] private string[] _generatorEntityIds = [];
    [Stored] private GoalDataSequence[] _goalDataSequences = [];
    [Stored] private int _numberOfGoalsRequired;
    [Stored, GuidReference(typeof(IRewardData))] private string _ascensionRewardId = "";

    public StageData() { }

    public StageData(string id, CurrencyAmount[] startingCurrencyAmounts, string[] availableCurrencyIds, string[] generatorEntityIds,
        GoalDataSequence[] goalDataSequences, int numberOfGoalsRequired, string ascensionRewardId)
    {
        _id = id;
        _startingCurrencyAmounts = startingCurrencyAmounts;
        _availableCurrencyIds = availableCurrencyIds;
        _generatorEntityIds = generatorEntityIds;
        _goalDataSequences = goalDataSequences;
        _numberOfGoalsRequired = numberOfGoalsRequired;
        _ascensionRewardId = ascensionRewardId;
    }

    public string id => _id;

    /// <summary>Modifiers target a stage by its id.</summary>
    public string modifiableId => _id;

    public CurrencyAmount[] startingCurrencyAmounts => _startingCurrencyAmounts;
    public string[] availableCurrencyIds => _availableCurrencyIds;
    public string[] generatorEntityIds => _generatorEntityIds;
    public GoalDataSequence[] goalDataSequences => _goalDataSequences;
    public int numberOfGoalsRequired => _numberOfGoalsRequired;
    public string ascensionRewardId => _ascensionRewardId;
    public bool isContentSpecific => true;

    public IEntity CreateEntity(string instanceId) => new Stage(instanceId, _id);
    public ISavedData CreateSavedData(string savedId) => new StageSavedData(savedId, _goalDataSequences.Length);
}

[Record]
public class StageDataAsset : RecordAsset<StageData>;
