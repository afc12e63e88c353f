using Plovent.Framework;
using Vessick.Assets;

namespace ContentBuilder;

/// <summary>Finds what was forgotten about a room. No reference is broken by that: the game would show a gap.</summary>
internal sealed class RoomCheck(CheckedContent content)
{
    public static void Run(CheckedContent content)
    {
        // The databases match their patterns as in the game, and that needs a host.
        using var host = new GameHost();
        host.Run(new RoomCheck(content).Run);
    }

    private void Run()
    {
        var stages = content.All<IStageData>().ToList();
        foreach (var room in content.All<IGeneratorEntityData>())
            if (!stages.Exists(stage => stage.generatorEntityIds.Contains(room.id)))
                content.Refuse(room, "it stands in no episode's generatorEntityIds");
        foreach (var stage in stages)
        {
            var templates = content.All<StageAssetDatabase>().FirstOrDefault(database => database.StageId == stage.id);
            var pictures = content.All<ContentAssetDatabase>().FirstOrDefault(database => database.ThemeId == templates?.ThemeId);
            if (templates is null || pictures is null)
            {
                content.Refuse(stage, $"it has no {nameof(StageAssetDatabase)} in a theme's folder under presentation/");
                continue;
            }
            foreach (var room in content.All<IGeneratorEntityData>().Where(room => stage.generatorEntityIds.Contains(room.id)))
                CheckRoom(room, templates, pictures);
        }
    }

    private void CheckRoom(IGeneratorEntityData room, StageAssetDatabase templates, ContentAssetDatabase pictures)
    {
        Need(templates.TryGetGeneratorPrefab(room.dataId, out _), templates, room.dataId, "generatorPrefabReferences");
        Need(pictures.TryGetGeneratorIcon(room.dataId, out _), pictures, room.dataId, "generatorIconReferences");
        Need(pictures.TryGetGeneratorMapActive(room.dataId, out _), pictures, room.dataId, "generatorMapActiveReferences");

        foreach (var card in content.All<IUpgradeableCurrencyData>().Where(card => card.modifierDatas.Any(modifier => modifier.modifiableId == room.dataId)))
        {
            if (!content.All<IStageData>().Any(stage => stage.availableCurrencyIds.Contains(card.id)))
                content.Refuse(card, "it stands in no episode's availableCurrencyIds");
            Need(pictures.TryGetCharacterPortrait(card.id, out _), pictures, card.id, "characterPortraitReferences");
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
            content.Refuse(database, $"\"{id}\" is missing in {list}");
    }
}
