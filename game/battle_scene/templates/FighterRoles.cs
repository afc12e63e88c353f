/*
 * Keeps one table of fighters, keyed by figure name, that settles size, head height, colour and
 * acts. Code that builds a fighter asks Of for the whole role, while CanShow and WordsOf start
 * from a template id and go through ActsOf. The helpers Garvan, Gloamling and Tenant turn a short
 * row into a full role and put Stunned after its own acts. Many rows adapt a shared act with a
 * "with" expression, which makes a changed copy and leaves the shared act as it is for the other
 * rows.
 */
using static Vessick.DependencyInjection.Acts;
using static Vessick.DependencyInjection.Cues;

namespace Vessick.DependencyInjection;

/// <summary>A figure as it fights: how large it is, how high its head is above its feet, its colour and its acts.</summary>
internal sealed record FighterRole(string Figure, float Scale, float Height, Color Colour, Act[] Acts)
{
    /// <summary>
    /// The Garvan helper sets it; roles from Gloamling and Tenant keep the default, false.
    /// </summary>
    public bool IsGarvan { get; init; }

    /// <summary>Begins every turn without a sound, and whispers.</summary>
    public bool IsQuiet { get; init; }
}

/// <summary>Everybody who fights, and how.</summary>
public static class FighterRoles
{
    /// <summary>
    /// Goes before a figure when ActsOf compares ids. The Template attributes carry the same path
    /// without "template:".
    /// </summary>
    private const string TemplatePrefix = "template:fighters/";

    /// <summary>
    /// Figures must be unique and spelled as in the calls of FighterTemplates.Build, because Of
    /// throws on a missing or a doubled one. Where a row spreads the effects of a shared act, as
    /// the landlord does with RentDue, its extra cue comes after them.
    /// </summary>
    private static readonly FighterRole[] All =
    [
        Garvan("mara_quill", Palette.Red.Light, LampSweep, Strike),
        Garvan("tobb_hask", Palette.Lamp.Light, HotSoup, Strike),
        Garvan("isolde_vane", Palette.Green.Light, LastWord, Stab),
        Garvan("pim", Palette.Blue.Light, PebbleRain),
        Garvan("korr_bellamy", Palette.Brass.Light, Toll, Strike),
        Garvan("juno_ash", Palette.Red.Light, SootFury),
        Garvan("old_bracket", Palette.Brass.Light, WindUp, Strike),
        Garvan("nell_thimble", Palette.Teal.Light, SecondWind, Stab),
        Garvan("ambrose_fathom", Palette.Green.Light, Footnote, Strike),
        Gloamling("snib", Scratch),
        Gloamling("mawk", GloomSwap),
        Gloamling("thresher", ManyArms, Scratch),
        Gloamling("bulwark", SlamDoor, Scratch),
        Gloamling("tallow", Melt, Scratch),
        Gloamling("wisp", Flicker, Scratch),
        Tenant("landlord",
            TenantStrike("Klonk", Swipe("slash", Palette.Lamp.Light)),
            RentDue with { Word = "Rent", Effects = [.. RentDue.Effects, Fall("key").At(0, 240).From(Beat.Blow, -0.1f)] }),
        Tenant("mother_tar",
            TenantStrike("Splat", Pop("tar-splat", 0.7f)),
            ManyArms.Hurled("Splotch", Throw("tar"), Pop("tar-splat", 0.7f)),
            MeltIn(Color.Parse("#7A5BD0"))),
        Tenant("count_ember",
            TenantStrike("Tsss", Thrust(120, Palette.Red.Light), Pop("flame", 0.9f).At(10, 170)),
            ManyArms.Hurled("Fwoosh", Throw("fireball", trail: Palette.Lamp.Base), Rise("flame").At(0, 60))),
        Tenant("upstairs_left",
            Strike.Hurled("Thwap", Throw("slipper", 0.8f, turns: 2)),
            SlamDoor with { Move = Move.TenantCast, Word = "Honk", Effects = [Honk(-0.2f), Honk(-0.1f), Honk(0), Door] }),
        Tenant("upstairs_right",
            Strike.Hurled("Clang", Throw("cymbal", 0.8f, turns: 2)),
            SlamDoor with { Move = Move.TenantLeap, Word = "Crash", Effects = [Clap(170), Clap(-170), Door] }),
        Tenant("quiet_one",
            Strike.Hurled("Pff", Throw("pillow", 0.9f, isUpright: true), Flutter("feather")),
            Footnote.Hurled("Psst", Footnote.Effects),
            Flicker with { Word = "Shh", Effects = [Dots] }) with { IsQuiet = true },
        Tenant("caretaker",
            TenantStrike("Swish", Swipe("slash", Palette.Paper.Base), Scatter("dust").At(0, 20)),
            SlamDoor with { Move = Move.TenantLeap, Word = "Closed", Effects = [Door, Fall("bucket").From(Beat.Blow), Scatter("drop", Palette.Blue.Light).At(0, 230).From(Beat.Blow, 0.18f)] },
            Overtime),
        Tenant("deposit",
            TenantStrike("Klunk", Swipe("slash", Palette.Common.Light), Crack),
            ManyArms.Hurled("Fees", Throw("money-bag", 0.7f, isUpright: true), Scatter("coin")),
            RentDue),
    ];

    /// <summary>Whether the fighter of a template ("template:fighters/pim_PvP") can show a skill.</summary>
    public static bool CanShow(string templateId, string skillId) => ActsOf(templateId).Any(act => act.SkillId == skillId);

    /// <summary>The terms of all words that it says.</summary>
    public static IEnumerable<string> WordsOf(string templateId) => ActsOf(templateId).Select(static act => act.WordTerm).OfType<string>();

    /// <summary>
    /// Wants the bare figure, such as "pim". An id with prefix or suffix matches no row, and Single
    /// then throws.
    /// </summary>
    internal static FighterRole Of(string figure) => All.Single(role => role.Figure == figure);

    /// <summary>
    /// Drops the PvP suffix, so that "template:fighters/pim_PvP" finds the row of "pim", and
    /// compares the rest exactly, case included. An unknown id gives no acts instead of an
    /// exception: CanShow then answers false and WordsOf is empty.
    /// </summary>
    private static IEnumerable<Act> ActsOf(string templateId) => All
        .Where(role => TemplatePrefix + role.Figure == templateId.Replace(BattleContextDatabaseData.GarvanPvPIdSuffix, "", StringComparison.Ordinal))
        .SelectMany(static role => role.Acts);

    /// <summary>
    /// The acts are copied into a new array with Stunned last, so pim ends up with PebbleRain and
    /// Stunned.
    /// </summary>
    private static FighterRole Garvan(string figure, Color colour, params Act[] acts) => new(figure, 0.55f, 245, colour, [.. acts, Stunned]) { IsGarvan = true };

    private static FighterRole Gloamling(string figure, params Act[] acts) => new(figure, 0.62f, 185, Palette.Violet.Light, [.. acts, Stunned]);

    /// <summary>
    /// Height is given apart from Scale: tenants have the smallest scale of the three kinds, 0.5,
    /// and yet the highest head, 320.
    /// </summary>
    private static FighterRole Tenant(string figure, params Act[] acts) => new(figure, 0.5f, 320, Palette.Violet.Light, [.. acts, Stunned]);

    /// <summary>
    /// Upstairs_left calls it with -0.2, -0.1 and 0, which spaces three waves 0.1 seconds apart
    /// around the release.
    /// </summary>
    private static Cue Honk(float seconds) => Throw("sound-wave", 0.8f).From(Beat.Release, seconds);

    /// <summary>
    /// Called with 170 and -170 it gives a mirrored pair; both halves share one offset from the
    /// blow, so they move together.
    /// </summary>
    private static Cue Clap(float side) => Snap("cymbal", side, 0).At(0, 190).From(Beat.Blow, -0.2f);
}
