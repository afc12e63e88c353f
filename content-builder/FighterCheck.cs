using System.Text.Json;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;

namespace ContentBuilder;

/// <summary>Finds fighters who could not be seen in a battle, and skills that they could not show.</summary>
internal static class FighterCheck
{
    public static List<ContentProblem> Run(IEnumerable<(object Record, ContentFile File)> records)
    {
        var objects = records.Select(static entry => entry.Record).OfType<BattleContextDatabaseData>().SelectMany(static context => context.fighterBattleObjectReferences).ToList();
        var problems = new List<ContentProblem>();
        // The ids are matched as in the game, and that needs a host.
        using var host = new GameHost();
        host.Run(() =>
        {
            foreach (var (record, file) in records)
                if (record is FighterDataAsset fighter)
                    problems.AddRange(IdsOf(fighter).SelectMany(id => FindFaults(fighter, id)).Select(fault => new ContentProblem(file.Path, fault)));
        });
        return problems;

        IEnumerable<string> FindFaults(FighterDataAsset fighter, string id) => objects.Find(mapped => mapped.HasId(id))?.AssetReference.Id is { } template
            ? fighter.Skills.Select(static skill => skill.item.Id).Where(skill => !FighterRoles.CanShow(template, skill))
                .Select(skill => $"\"{id}\" has no act for \"{skill}\" in {nameof(FighterRoles)}.cs")
            : [$"\"{id}\" is missing in fighterBattleObjectReferences"];
    }

    /// <summary>The teams of the server's made-up players name fighters as a battle finds them: by their cards.</summary>
    public static IEnumerable<ContentProblem> FindUnknownRivals(IEnumerable<(object Record, ContentFile File)> records, List<ContentFile> files)
    {
        if (files.Find(static file => file.Name == "server/players.json") is not { } players)
            return [];
        var known = records.Select(static entry => entry.Record).OfType<FighterDataAsset>().Where(static fighter => !fighter.IsGuest).Select(static fighter => fighter.Id);
        using var document = JsonDocument.Parse(players.Bytes);
        var named = document.RootElement.TryGetProperty("fighters", out var fighters) ? fighters.EnumerateArray().Select(static id => id.ToString()) : [];
        return [.. named.Except(known).Select(id => new ContentProblem(players.Path, $"no fighter has the id \"{id}\""))];
    }

    /// <summary>A Garvan also fights for other players.</summary>
    private static string[] IdsOf(FighterDataAsset fighter) =>
        string.IsNullOrEmpty(fighter.WeaponId) ? [fighter.Id] : [fighter.Id, fighter.Id + BattleContextDatabaseData.GarvanPvPIdSuffix];
}
