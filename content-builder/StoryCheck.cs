using System.Text.Json;
using Marrowby.UI;
using StorySequence;
using StorySequence.Experimental;

namespace ContentBuilder;

/// <summary>Refuses a screenplay that uses a word which the stagecraft does not know, or that lacks a line.</summary>
internal sealed class StoryCheck
{
    private readonly Dictionary<string, ContentFile> _files;
    private readonly Stagecraft _craft;
    private readonly HashSet<string> _sounds;
    private readonly CheckedContent _content;
    private readonly Dictionary<string, (HashSet<string> Animations, HashSet<string> Skins)> _figures = [];
    private Action<string> _refuse = null!;

    private StoryCheck(CheckedContent content, List<ContentFile> files)
    {
        _content = content;
        _files = files.ToDictionary(file => file.Name);
        _craft = content.All<Stagecraft>().FirstOrDefault() ?? new();
        _sounds = [.. content.All<AudioGroupListSO>().SelectMany(list => list.audioGroups.Keys)];
    }

    public static void Run(CheckedContent content, List<ContentFile> files)
    {
        var check = new StoryCheck(content, files);
        foreach (var craft in content.All<Stagecraft>())
            check.CheckStagecraft(craft);
        foreach (var screenplay in content.All<Screenplay>())
            check.Check(screenplay);
    }

    private static JsonElement Json(ContentFile file) => JsonSerializer.Deserialize<JsonElement>(file.Bytes);

    private void CheckStagecraft(Stagecraft craft)
    {
        _refuse = message => _content.Refuse(craft, message);
        foreach (var (name, database) in _craft.databases)
            foreach (var fault in new StorySequenceDatabase { Name = name, associatedStageId = database.stage, ThemeId = database.theme }.FindFaults())
                _refuse(fault);
        foreach (var picture in _craft.sets.Values.Select(set => set.picture).Concat(_craft.props.Values.Select(prop => prop.picture)))
            Known("picture", picture + ".svg", _files.Keys);
        foreach (var grade in _craft.grades.Values)
            Known("table", grade.table, _craft.tables.Keys);
        foreach (var effect in _craft.effects.Values)
            Known("curve", effect.curve, _craft.curves.Keys);
        foreach (var (who, figure) in _craft.figures)
        {
            Known("side", figure.side, _craft.sides.Keys);
            InAllLanguages("Actors/" + who);
            var skinFile = $"characters/{figure.figure}/{figure.figure}.skin.json";
            if (!Known("figure", skinFile, _files.Keys))
                continue;
            var skin = Json(_files[skinFile]);
            _figures[who] = (NamesIn(Json(_files[$"characters/rigs/{skin.GetProperty("rig")}.rig.json"]), "animations"), NamesIn(skin, "skins"));
        }

        static HashSet<string> NamesIn(JsonElement json, string key) => json.TryGetProperty(key, out var all) ? [.. all.EnumerateObject().Select(one => one.Name)] : [];
    }

    private void Check(Screenplay screenplay)
    {
        _refuse = message => _content.Refuse(screenplay, message);
        Known("database", screenplay.database, _craft.databases.Keys);
        if (screenplay.condition is null || screenplay.frames.Length == 0)
            _refuse("it needs a condition and a frame");
        foreach (var (index, frame) in screenplay.frames.Index())
        {
            _refuse = message => _content.Refuse(screenplay, $"frame {index + 1}: {message}");
            Known("set", frame.set, _craft.sets.Keys);
            Known("shot", frame.shot, _craft.shots.Keys);
            Known("shot", frame.move?.to, _craft.shots.Keys);
            Known("curve", frame.move?.curve, _craft.curves.Keys);
            Known("border", frame.border, _craft.borders.Keys);
            Known("grade", frame.grade, _craft.grades.Keys);
            Known("music", frame.music, _sounds);
            Known("sound", frame.sound, _sounds);
            Array.ForEach(frame.cast, Check);
            if (frame.line is { } line)
                Check(line, frame, StorySequencePlayerBase.DialogueTerm(screenplay.id, index));
        }
    }

    private void Check(Screenplay.Role role)
    {
        Known("mark", role.at, _craft.marks.Keys);
        Known("way to look", role.looks, ["left", "right"]);
        if (role.effects.Count(effect => Known("effect", effect, _craft.effects.Keys) && _craft.effects[effect].IsModule) > 1)
            _refuse($"{role.who} can have only one slide or clip");
        if (!Known("figure or prop", role.who, [.. _craft.figures.Keys, .. _craft.props.Keys]))
            return;
        var (animations, skins) = _figures.GetValueOrDefault(role.who, ([ActorConstants.IDLE_ANIMATION, StageTemplates.Bob], []));
        foreach (var animation in role.Animations)
            Known("animation", animation, animations);
        Known("skin", role.skin, skins);
    }

    private void Check(Screenplay.Line line, Screenplay.Frame frame, string term)
    {
        Known("style", line.style, BubbleTemplates.Styles);
        Known("figure", line.who, _craft.figures.Keys);
        Known("place for a bubble", line.at, Array.ConvertAll(BubbleTemplates.Points, point => point.Name));
        if (BubbleTemplates.PointingStyles.Contains(line.style) && !Array.Exists(frame.cast, role => role.who == line.who))
            _refuse($"the speaker \"{line.who}\" is not on the stage");
        InAllLanguages(term);
        if (_content.FindText(Engine.TextLibrary.DefaultLanguage, term) is { } text
            && (text.ValueKind == JsonValueKind.Object ? text.GetProperty("about").GetString() : null) != line.who)
        {
            _refuse($"the text \"{term}\" must be about its speaker \"{line.who}\"");
        }
    }

    private void InAllLanguages(string term)
    {
        foreach (var missing in _content.FindMissingTexts(term))
            _refuse(missing);
    }

    /// <summary>What is not named at all is no fault.</summary>
    private bool Known(string kind, string? name, ICollection<string> names)
    {
        if (name is null || names.Contains(name))
            return true;
        _refuse($"there is no {kind} \"{name}\"");
        return false;
    }
}
