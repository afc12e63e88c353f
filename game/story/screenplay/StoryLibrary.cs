/*
 * Loads the story's records and serves the assets made from them under ids of the kind "story".
 * NewIndex only hands out references; when one is resolved, Find takes its id apart and calls the
 * method that builds the asset, so both have to agree on the form of the ids. Sets, actors, colour
 * tables and styles are kept by name and shared, while Find has the Director build a database anew
 * at each call. The Director in turn comes back here for the pieces of its frames.
 */
namespace StorySequence.Experimental;

/// <summary>
/// The story of the content, as assets: "story:database/Ep001", "story:set/story_lobby", "story:actor/Mara_ActorAsset". Each is made
/// when it is first asked for, and holds no pixels.
/// </summary>
public sealed class StoryLibrary
{
    /// <summary>The prop that nobody sees: each of its clips plays the sound of its name.</summary>
    public const string SoundProp = "Sound";

    private const string Kind = "story";

    /// <summary>
    /// These two names are at once the values that Actor takes as looks and the middle part of a
    /// figure's asset id.
    /// </summary>
    private static readonly ActorFacingConfigAsset Ways = new(new ActorFacingConfig(new ActorFacingConfigEntry("right"), new ActorFacingConfigEntry("left")));

    private readonly Dictionary<string, Template> _sets = [];
    /// <summary>
    /// One entry for each figure holds both its facings; Actor picks between them afterwards.
    /// </summary>
    private readonly Dictionary<string, ActorFacingDataAsset> _figures = [];
    private readonly Dictionary<string, ActorDataAsset> _props = [];
    private readonly Dictionary<string, Sprite> _tables = [];
    private readonly Dictionary<string, TextStyleDataAssetBase> _styles = [];

    /// <summary>
    /// The order is needed: the screenplays are sorted by the stagecraft's databases, the Director
    /// reads the stagecraft as it is created, and Find, which uses all of them, is registered last.
    /// </summary>
    public StoryLibrary()
    {
        var records = Engine.Assets.System.Records("story");
        // Without a stagecraft record an empty one stands in, which has no databases and so leaves
        // no screenplays either.
        Stagecraft = records.OfType<Stagecraft>().FirstOrDefault() ?? new();
        // A screenplay whose database the stagecraft does not name is left out. Within a database
        // the order of the records holds.
        Screenplays = [.. Stagecraft.databases.Keys.SelectMany(database => records.OfType<Screenplay>().Where(screenplay => screenplay.database == database))];
        Director = new Director(this);
        Engine.Assets.System.Register(Kind, Find);
    }

    public static StoryLibrary Current => GameHost.Current.Part<StoryLibrary>();

    public Stagecraft Stagecraft { get; }

    /// <summary>In the order of their databases.</summary>
    public Screenplay[] Screenplays { get; }

    public Director Director { get; }

    /// <summary>The index from which a game loads the story.</summary>
    public StorySequenceAssetDatabaseData NewIndex()
    {
        var index = new StorySequenceAssetDatabaseData();
        foreach (var (name, database) in Stagecraft.databases)
        {
            // An empty stage marks the introductions. They are single values and no list, so of
            // several such databases the last would stand.
            if (database.stage.Length > 0)
            {
                index.AssetIdReferences.Add(Reference<StorySequenceDatabase>("database", name));
                continue;
            }
            // Nell joins before the download, and Ambrose's card comes after it: one database serves for both times.
            index.AssetIdCharacterIntroReferenceBaseGame = Reference<StorySequenceDatabase>("database", name);
            index.AssetIdCharacterIntroReferencePostFTUE = Reference<StorySequenceDatabase>("database", name);
        }
        var content = index.SequenceContentAssetDatabase;
        // A lookup gives an empty sequence for a kind that no prop has, so the lines below need no
        // check.
        var props = Stagecraft.props.ToLookup(prop => prop.Value.kind, prop => prop.Key);
        content.SetAssetIdReferences.AddRange(Stagecraft.sets.Keys.Select(name => Reference<Template>("set", name)));
        // Each figure gets one reference for each way, such as Mara_right_ActorAsset and
        // Mara_left_ActorAsset.
        content.ActorAssetIdReferences.AddRange(
            Stagecraft.figures.Keys.SelectMany(who => Ways.Config.Names.Select(way => Reference<SpineActorAsset>("actor", ActorId(who, way)))));
        // The sound prop is not among the stagecraft's props and has to be appended by hand.
        content.PropAssetIdReferences.AddRange(props[Stagecraft.PropKind.sprite].Append(SoundProp).Select(name => Reference<SpriteActorAsset>("actor", name)));
        content.BlurAssetIdReferences.AddRange(props[Stagecraft.PropKind.blur].Select(name => Reference<BlurActorAsset>("actor", name)));
        return index;
    }

    public Template Set(string name) => Once(_sets, name, () => new Template(StageTemplates.Set(name, Stagecraft)));

    /// <summary>A figure that looks "left" or "right", or a prop.</summary>
    public ActorDataAsset Actor(string who, string looks = "right") => Stagecraft.figures.TryGetValue(who, out var figure)
        ? Once(_figures, who, () => Facings(who, figure)).Data.GetActorDataAssetFor(looks)!
        : Once(_props, who, () => Prop(who));

    public Sprite Table(string name) => Once(_tables, name, () => ColorTable.Make(name, Stagecraft.tables[name].Apply));

    public TextStyleDataAssetBase Style(string name) => Once(_styles, name, () => BubbleTemplates.Style(name));

    /// <summary>
    /// Find splits at underscores and expects just three parts here, so a figure's name must not
    /// contain one.
    /// </summary>
    private static string ActorId(string who, string looks) => $"{who}_{looks}_ActorAsset";

    private static AssetIdReference<T> Reference<T>(string sort, string id) where T : class => new(id, new AssetReference<T>($"{Kind}:{sort}/{id}"));

    /// <summary>
    /// The asset is stored only after make returns; if make throws, nothing is kept and the next
    /// call tries again.
    /// </summary>
    private static T Once<T>(Dictionary<string, T> made, string name, Func<T> make) => made.TryGetValue(name, out var known) ? known : made[name] = make();

    /// <summary>
    /// Both facings use the same skeleton, skin and parts; the left one is only flipped. The
    /// skeleton is looked up through a function, and comes out as null when the id leads to
    /// something else.
    /// </summary>
    private static ActorFacingDataAsset Facings(string who, Stagecraft.Figure figure) => new(new ActorFacingData(Ways,
    [
        .. Ways.Config.Names.Select(way => new SpineActorAsset(ActorId(who, way), new SpineActorData
        {
            Prefab = Template.Of(StageTemplates.Figure),
            SpineData = new(() => Engine.Assets.System.Find("figure:" + figure.figure) as SkeletonData),
            DefaultSkinName = figure.figure,
            FocalPointBone = "face",
            IsFlipped = way == "left",
            Parts = figure.parts,
        })),
    ]));

    private ActorDataAsset Prop(string name)
    {
        if (name == SoundProp)
        {
            // Gathers each sound named in any frame once, and OfType drops the frames without one.
            // The result is cached, so the screenplays have to be complete before the first call.
            var sounds = Screenplays.SelectMany(screenplay => screenplay.frames).Select(frame => frame.sound).OfType<string>().Distinct();
            return new SpriteActorAsset(name, new SpriteActorData { Prefab = StageTemplates.Sounds(sounds) });
        }
        var prop = Stagecraft.props[name];
        return prop.kind == Stagecraft.PropKind.blur
            ? new BlurActorAsset(name, new BlurActorData { Prefab = StageTemplates.Blur(name, prop.picture) })
            : new SpriteActorAsset(name, new SpriteActorData { Prefab = StageTemplates.Prop(name, prop.picture) });
    }

    /// <summary>
    /// Splitting at both signs tells the sorts apart, but databases and sets take their name from
    /// the uncut id, since it may contain underscores: "set/story_lobby" splits into three parts
    /// and still yields "story_lobby". Props must have none, or their id matches no case and gives
    /// null.
    /// </summary>
    private object? Find(string id) => id.Split('/', '_') switch
    {
        ["database", ..] => Director.Database(id["database/".Length..]),
        ["set", ..] => Set(id["set/".Length..]),
        ["actor", var who, var looks, _] => Actor(who, looks),
        ["actor", var prop] => Actor(prop),
        _ => null,
    };
}
