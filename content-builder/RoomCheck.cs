using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Assets;
using Vessick.Balancing;

namespace ContentBuilder;

/// <summary>Finds what was forgotten about a room or a weapon. No reference is broken by that: the game would show a gap.</summary>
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
        foreach (var room in content.All<GeneratorEntityData>())
            CheckPayouts(room);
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
        foreach (var weapon in content.All<IWeaponUpgradeableCurrencyData>())
            CheckWeapon(weapon);
    }

    /// <summary>A room pays by one amount before its first unit target, and by another from each of them on.</summary>
    private void CheckPayouts(GeneratorEntityData room)
    {
        var numbers = content.All<IGeneratorBalanceData>().First(data => data.id == room.balanceDataId);
        var targets = content.All<IGeneratorUnitTargetSequenceData>().First(data => data.id == room.unitTargetSequenceId).generatorUnitTargetIds.Length;
        foreach (var modifier in numbers.modifierDatas)
        {
            if (modifier.amounts.Length <= targets)
                content.Refuse(numbers, $"its modifierDatas have {modifier.amounts.Length} amounts, and the {targets} unit targets of \"{room.id}\" need {targets + 1}");
            if (Array.Exists(modifier.amounts, static amount => amount <= 0))
                content.Refuse(numbers, "its modifierDatas have an amount that is not greater than 0");
        }
    }

    private void CheckRoom(IGeneratorEntityData room, StageAssetDatabase templates, ContentAssetDatabase pictures)
    {
        Need(templates.TryGetGeneratorPrefab(room.dataId, out _), templates, room.dataId, "generatorPrefabReferences");
        Need(pictures.TryGetGeneratorIcon(room.dataId, out _), pictures, room.dataId, "generatorIconReferences");
        Need(pictures.TryGetGeneratorMapActive(room.dataId, out _), pictures, room.dataId, "generatorMapActiveReferences");

        foreach (var card in content.All<IUpgradeableCurrencyData>().Where(card => card.modifierDatas.Any(modifier => modifier.modifiableId == room.dataId)))
        {
            NeedEpisode(card);
            Need(pictures.TryGetCharacterPortrait(card.id, out _), pictures, card.id, "characterPortraitReferences");
            if (!card.tagIds.Contains(Vessick.Common.EntityExtensions.CharacterTag))
                continue;
            Need(templates.TryGetWorkerPrefab(card.id, out _), templates, card.id, "workerPrefabReferences");
            Need(pictures.TryGetCharacterFull(card.id, out _), pictures, card.id, "characterFullReferences");
            Need(pictures.TryGetCharacterData(card.id, out _), pictures, card.id, "characterReferences");
        }
    }

    /// <summary>Only the main tower knows weapons. The one of the tutorial is lent by a battle.</summary>
    private void CheckWeapon(IWeaponUpgradeableCurrencyData weapon)
    {
        if (!weapon.isFtueWeapon)
            NeedEpisode(weapon);
        foreach (var pictures in content.All<ContentAssetDatabase>().Where(static database => database.IsMainGameContent))
            Need(pictures.TryGetWeaponCard(weapon.id, out _), pictures, weapon.id, "weaponCardReferences");
    }

    private void NeedEpisode(IUpgradeableCurrencyData card)
    {
        if (!content.All<IStageData>().Any(stage => stage.availableCurrencyIds.Contains(card.id)))
            content.Refuse(card, "it stands in no episode's availableCurrencyIds");
    }

    private void Need(bool isThere, BaseAssetDatabase database, string id, string list)
    {
        if (!isThere)
            content.Refuse(database, $"\"{id}\" is missing in {list}");
    }
}
