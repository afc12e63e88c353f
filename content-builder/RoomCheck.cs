using System.Text.Json;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Assets;

namespace ContentBuilder;

/// <summary>Finds what was forgotten about a room. No reference is broken by that: the game would show a gap, or an id for a name.</summary>
internal sealed class RoomCheck
{
    private readonly Dictionary<object, ContentFile> _fileOf = new(ReferenceEqualityComparer.Instance);
    private readonly List<object> _records = [];
    private readonly Dictionary<string, HashSet<string>> _termsByLanguage;
    private readonly List<ContentProblem> _problems = [];

    private RoomCheck(IEnumerable<(object Record, ContentFile File)> records, List<ContentFile> files)
    {
        foreach (var (asset, file) in records)
        {
            var record = (asset as IGuidReferenceableAsset<IStaticData>)?.data ?? asset;
            _records.Add(record);
            _fileOf[record] = file;
        }
        _termsByLanguage = files.Where(file => file.Name.StartsWith("texts/", StringComparison.Ordinal))
            .GroupBy(file => file.Name.Split('/')[1])
            .ToDictionary(language => language.Key, language => language.SelectMany(TermsIn).ToHashSet());
    }

    /// <summary>Takes records whose references all hold.</summary>
    public static List<ContentProblem> Run(IEnumerable<(object Record, ContentFile File)> records, List<ContentFile> files)
    {
        var check = new RoomCheck(records, files);
        // The databases match their patterns as in the game, and that needs a host.
        using var host = new GameHost();
        host.Run(check.Run);
        return [.. check._problems.Distinct()];
    }

    private void Run()
    {
        var stages = _records.OfType<IStageData>().ToList();
        foreach (var room in _records.OfType<IGeneratorEntityData>())
            if (!stages.Exists(stage => stage.generatorEntityIds.Contains(room.id)))
                Refuse(room, $"\"{room.id}\" stands in no episode's generatorEntityIds");
        foreach (var stage in stages)
        {
            var templates = _records.OfType<StageAssetDatabase>().FirstOrDefault(database => database.StageId == stage.id);
            var pictures = _records.OfType<ContentAssetDatabase>().FirstOrDefault(database => database.ThemeId == templates?.ThemeId);
            if (templates is null || pictures is null)
            {
                Refuse(stage, $"\"{stage.id}\" has no {nameof(StageAssetDatabase)} in a theme's folder under presentation/");
                continue;
            }
            foreach (var room in _records.OfType<IGeneratorEntityData>().Where(room => stage.generatorEntityIds.Contains(room.id)))
                CheckRoom(room, templates, pictures);
        }
    }

    private void CheckRoom(IGeneratorEntityData room, StageAssetDatabase templates, ContentAssetDatabase pictures)
    {
        Need(templates.TryGetGeneratorPrefab(room.dataId, out _), templates, room.dataId, "generatorPrefabReferences");
        Need(pictures.TryGetGeneratorIcon(room.dataId, out _), pictures, room.dataId, "generatorIconReferences");
        Need(pictures.TryGetGeneratorMapActive(room.dataId, out _), pictures, room.dataId, "generatorMapActiveReferences");
        NeedName(room, room.id, pictures.ThemeId);
        NeedName(room, room.dataId, pictures.ThemeId);

        foreach (var card in _records.OfType<IUpgradeableCurrencyData>().Where(card => card.modifierDatas.Any(modifier => modifier.modifiableId == room.dataId)))
        {
            if (!_records.OfType<IStageData>().Any(stage => stage.availableCurrencyIds.Contains(card.id)))
                Refuse(card, $"\"{card.id}\" stands in no episode's availableCurrencyIds");
            Need(pictures.TryGetCharacterPortrait(card.id, out _), pictures, card.id, "characterPortraitReferences");
            NeedName(card, card.id, pictures.ThemeId);
            if (!card.tagIds.Contains(Vessick.Common.EntityExtensions.CharacterTag))
                continue;
            Need(templates.TryGetWorkerPrefab(card.id, out _), templates, card.id, "workerPrefabReferences");
            Need(pictures.TryGetCharacterFull(card.id, out _), pictures, card.id, "characterFullReferences");
            Need(pictures.TryGetCharacterData(card.id, out _), pictures, card.id, "characterReferences");
        }
    }

    private void Need(bool isThere, BaseAssetDatabase database, string id, string list)
    {
        if (!isThere)
            Refuse(database, $"\"{id}\" is missing in {list}");
    }

    private void NeedName(object record, string id, string themeId)
    {
        var term = $"{themeId}/Name/{id}";
        foreach (var (language, terms) in _termsByLanguage)
            if (!terms.Contains(term))
                Refuse(record, $"\"{id}\" has no name: there is no \"{term}\" in texts/{language}/");
    }

    private void Refuse(object record, string message) => _problems.Add(new ContentProblem(_fileOf[record].Path, message));

    private static List<string> TermsIn(ContentFile table)
    {
        try
        {
            using var json = JsonDocument.Parse(table.Bytes);
            return [.. json.RootElement.EnumerateObject().Select(term => term.Name)];
        }
        catch (JsonException fault)
        {
            throw new ContentException(table.Path, fault.Message);
        }
    }
}
