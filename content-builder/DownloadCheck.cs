/*
 * Takes the first stages of each tower that is not an event and refuses assets they use that the
 * download list names. Run builds the list of beginnings and starts the passes inside a GameHost.
 * The passes go through stage templates, theme pictures, episode looks and story scenes, and
 * _stages narrows them all. They hand their asset ids to Check, which compares names and reports
 * to the CheckedContent.
 */
using Plovent.Framework;
using StorySequence.Experimental;
using Vessick.Assets;
using Vessick.Common;
using Vessick.Presentation;

namespace ContentBuilder;

/// <summary>Refuses what an episode shows before it is downloaded: the player would see a hole.</summary>
internal sealed class DownloadCheck(CheckedContent content, string[] downloads)
{
    /// <summary>
    /// Take cuts each tower by position, so a shorter tower gives all its stages. A stage shared by
    /// several towers counts as early if one of them has it early enough.
    /// </summary>
    private readonly HashSet<string> _stages = [.. content.All<IContentData>().Where(static tower => tower is not IEventContentData)
        .SelectMany(static tower => tower.stageIds.Take(AddressableExtensions.EndOfFtueStageIndex))];

    public static void Run(CheckedContent content, List<ContentFile> files)
    {
        // The databases match their patterns as in the game, and that needs a host.
        using var host = new GameHost();
        host.Run(new DownloadCheck(content, DownloadList.BeginningsIn(files)).Run);
    }

    private void Run()
    {
        // Kept as a list because the picture pass needs these databases again: their ThemeId tells
        // which picture databases belong to an early stage.
        var templates = content.All<StageAssetDatabase>().Where(database => _stages.Contains(database.StageId)).ToList();
        foreach (var database in templates)
            foreach (var template in content.PartsOf(database).OfType<MultiMappedAssetReference<Template>>())
                Check(database, template.AssetReference.Id);

        // Picture databases map patterns, not stages, so only a picture whose pattern matches one
        // of these ids is checked.
        var shown = content.All<IStageData>().Where(stage => _stages.Contains(stage.id)).SelectMany(IdsIn).ToHashSet();
        foreach (var database in content.All<ContentAssetDatabase>().Where(database => templates.Exists(stage => stage.ThemeId == database.ThemeId)))
            foreach (var picture in content.PartsOf(database).OfType<MultiMappedAssetReference<Sprite>>().Where(picture => shown.Any(picture.HasId)))
                Check(database, picture.AssetReference.Id);

        foreach (var looks in content.All<EpisodeLooksData>())
            foreach (var look in looks.looks.Where(look => _stages.Contains(look.stageId)))
                Check(looks, look.backdrop, Figure(look.newcomer), Figure(look.tenant));

        foreach (var craft in content.All<Stagecraft>())
            foreach (var scene in content.All<Screenplay>())
                if (craft.databases.TryGetValue(scene.database, out var database) && _stages.Contains(database.stage))
                    Check(scene, [.. scene.frames.SelectMany(frame => PicturesOf(frame, craft))]);
    }

    private IEnumerable<string> IdsIn(IStageData stage) =>
        content.All<IGeneratorEntityData>().Where(room => stage.generatorEntityIds.Contains(room.id)).Select(static room => room.dataId).Concat(stage.availableCurrencyIds);

    /// <summary>
    /// A prop's picture wins over a figure of the same name. What has no picture comes out as null,
    /// which Check drops.
    /// </summary>
    private static IEnumerable<string?> PicturesOf(Screenplay.Frame frame, Stagecraft craft) => frame.cast
        .Select(role => craft.props.GetValueOrDefault(role.who)?.picture ?? Figure(craft.figures.GetValueOrDefault(role.who)?.figure))
        .Prepend(craft.sets.GetValueOrDefault(frame.set ?? "")?.picture);

    private static string? Figure(string? name) => string.IsNullOrEmpty(name) ? null : "characters/" + name;

    /// <summary>
    /// "picture:hands/mara" becomes "characters/mara" and is tried as "characters/mara/" and
    /// "characters/mara.svg". So a listed folder "characters/mara/" matches, and so does the
    /// shorter beginning "characters/ma".
    /// </summary>
    private void Check(object record, params IEnumerable<string?> assets)
    {
        foreach (var asset in assets.OfType<string>().Select(static id => id[(id.IndexOf(':') + 1)..].Replace("hands/", "characters/", StringComparison.Ordinal)))
            if (Array.Exists(downloads, beginning => $"{asset}/".StartsWith(beginning, StringComparison.Ordinal) || $"{asset}.svg".StartsWith(beginning, StringComparison.Ordinal)))
                content.Refuse(record, $"\"{asset}\" is needed before episode {AddressableExtensions.EndOfFtueStageIndex + 1}, and {DownloadList.FileName} has players get it only then");
    }
}
