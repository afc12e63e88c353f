/*
 * Registers a parameterless factory for each fighter template, and all of them end in Build, which
 * fetches the role by figure and has FighterObjects make the scene object. A guild figure is
 * registered twice, under its plain name looking right and under a "_PvP" name looking left, with
 * the same role behind both. The Gloam's figures have one name each and look left. The compiler
 * checks neither the attribute's path nor the figure, so both must be kept in step with the table
 * in FighterRoles by hand.
 */
namespace Vessick.DependencyInjection;

/// <summary>The names under which content finds the fighters: the guild, the same as somebody else's guild, and the Gloam.</summary>
internal static class FighterTemplates
{
    /// <summary>
    /// The nine plain guild names pass looksLeft: false; leaving it out would turn a guild member
    /// round to face the same way as its opponents.
    /// </summary>
    [Template("fighters/mara_quill")] public static SceneObject MaraQuill() => Build("mara_quill", looksLeft: false);
    [Template("fighters/tobb_hask")] public static SceneObject TobbHask() => Build("tobb_hask", looksLeft: false);
    [Template("fighters/isolde_vane")] public static SceneObject IsoldeVane() => Build("isolde_vane", looksLeft: false);
    [Template("fighters/pim")] public static SceneObject Pim() => Build("pim", looksLeft: false);
    [Template("fighters/korr_bellamy")] public static SceneObject KorrBellamy() => Build("korr_bellamy", looksLeft: false);
    [Template("fighters/juno_ash")] public static SceneObject JunoAsh() => Build("juno_ash", looksLeft: false);
    [Template("fighters/old_bracket")] public static SceneObject OldBracket() => Build("old_bracket", looksLeft: false);
    [Template("fighters/nell_thimble")] public static SceneObject NellThimble() => Build("nell_thimble", looksLeft: false);
    [Template("fighters/ambrose_fathom")] public static SceneObject AmbroseFathom() => Build("ambrose_fathom", looksLeft: false);

    /// <summary>
    /// The suffix belongs in the attribute but not in the argument: Build("pim_PvP") would find no
    /// role and throw. Because the role is shared, a change to a figure's row shows on both sides
    /// of a guild against guild fight.
    /// </summary>
    [Template("fighters/mara_quill_PvP")] public static SceneObject RivalMaraQuill() => Build("mara_quill");
    [Template("fighters/tobb_hask_PvP")] public static SceneObject RivalTobbHask() => Build("tobb_hask");
    [Template("fighters/isolde_vane_PvP")] public static SceneObject RivalIsoldeVane() => Build("isolde_vane");
    [Template("fighters/pim_PvP")] public static SceneObject RivalPim() => Build("pim");
    [Template("fighters/korr_bellamy_PvP")] public static SceneObject RivalKorrBellamy() => Build("korr_bellamy");
    [Template("fighters/juno_ash_PvP")] public static SceneObject RivalJunoAsh() => Build("juno_ash");
    [Template("fighters/old_bracket_PvP")] public static SceneObject RivalOldBracket() => Build("old_bracket");
    [Template("fighters/nell_thimble_PvP")] public static SceneObject RivalNellThimble() => Build("nell_thimble");
    [Template("fighters/ambrose_fathom_PvP")] public static SceneObject RivalAmbroseFathom() => Build("ambrose_fathom");

    /// <summary>
    /// From here on the default direction, left, applies. A new fighter needs a method here and a
    /// row in FighterRoles; with the row alone CanShow would answer for an id that no method here
    /// registers.
    /// </summary>
    [Template("fighters/snib")] public static SceneObject Snib() => Build("snib");
    [Template("fighters/mawk")] public static SceneObject Mawk() => Build("mawk");
    [Template("fighters/thresher")] public static SceneObject Thresher() => Build("thresher");
    [Template("fighters/bulwark")] public static SceneObject Bulwark() => Build("bulwark");
    [Template("fighters/tallow")] public static SceneObject Tallow() => Build("tallow");
    [Template("fighters/wisp")] public static SceneObject Wisp() => Build("wisp");
    [Template("fighters/landlord")] public static SceneObject Landlord() => Build("landlord");
    [Template("fighters/mother_tar")] public static SceneObject MotherTar() => Build("mother_tar");
    [Template("fighters/count_ember")] public static SceneObject CountEmber() => Build("count_ember");
    [Template("fighters/upstairs_left")] public static SceneObject UpstairsLeft() => Build("upstairs_left");
    [Template("fighters/upstairs_right")] public static SceneObject UpstairsRight() => Build("upstairs_right");
    [Template("fighters/quiet_one")] public static SceneObject QuietOne() => Build("quiet_one");
    [Template("fighters/caretaker")] public static SceneObject Caretaker() => Build("caretaker");
    [Template("fighters/deposit")] public static SceneObject Deposit() => Build("deposit");

    /// <summary>
    /// The role is looked up anew on each call, so a misspelt figure shows up when that template is
    /// built and not when the program starts.
    /// </summary>
    private static SceneObject Build(string figure, bool looksLeft = true) => FighterObjects.Build(FighterRoles.Of(figure), looksLeft);
}
