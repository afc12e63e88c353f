using static Vessick.DependencyInjection.Cues;

namespace Vessick.DependencyInjection;

/// <summary>How each skill is shown. A tenant takes the act of a skill and changes its move, its things and its word.</summary>
internal static class Acts
{
    public const string Swing = "Fight_Swing";
    public const string Skill = "Fight_Skill";
    public const string Heal = "Fight_Heal";
    public const string Stun = "Fight_Stun";
    public const string Grumble = "Gloam_Grumble";
    public const string Slam = "Tenant_Slam";
    public const string Hurl = "Tenant_Throw";

    public static readonly Cue Crack = OnTheFloor("floor-crack", PictureMotions.Stay(0.8f));
    public static readonly Cue Door = Show("door", PictureMotions.Slam, 0.9f).At(-30, 140).From(Beat.Blow, -PictureMotions.SlamSeconds);
    public static readonly Cue Dots = Pop("dots").At(60, 290);

    private static readonly Cue HealingRing = OnTheFloor("ring", PictureMotions.Spread, Palette.Green.Light);

    public static readonly Act Strike = new("strike", Move.Dash, Outcome.Harm, "Paff", Swing, null, Swipe("slash")) { IsFrequent = true };
    public static readonly Act Stab = Strike with { Effects = [Thrust(120)] };
    public static readonly Act Scratch = Strike with { Word = "Bonk", Effects = [Swipe("claws")] };

    /// <summary>The turn that a stun takes away.</summary>
    public static readonly Act Stunned = new(StunTargetAction.StunnedSkillId, Move.Pause(null) with { NextTurn = 0.4f }, Outcome.None, null, null, null);

    public static readonly Act LampSweep = new("lamp_sweep", Move.Leap, Outcome.Harm, "Fwoom", Skill, Swing,
        Show("sweep", PictureMotions.Slide(160)).At(60, 120).On(Spot.Self).From(Beat.Blow, -0.08f), Scatter("spark", Palette.Lamp.Light));

    public static readonly Act HotSoup = new("hot_soup", Move.Throw, Outcome.Help, "Slurp", Swing, Heal,
        Throw("soup-bowl", 0.7f, isUpright: true).At(0, 290), Show("soup-bowl", PictureMotions.Tip, 0.7f).At(0, 290), Scatter("drop", Palette.Lamp.Base).At(0, 230),
        HealingRing, Together(Rise("heal-plus"), Rise("steam")));

    public static readonly Act LastWord = new("last_word", Move.Dash with { NextTurn = 0.8f }, Outcome.HeavyHarm, "Touche", Skill, null,
        Pop("spark", 1.2f).At(110, 190).On(Spot.Self).From(Beat.Start), Thrust(280), Fall("exclamation", 0.7f).At(0, 290))
    {
        Guard = 0.3f,
    };

    public static readonly Act PebbleRain = new("pebble_rain", Move.Throw, Outcome.Harm, "Plink", Swing, null,
        Pop("muzzle", 0.6f).At(110, 130).On(Spot.Self).From(Beat.Release), Throw("pebble", 0.8f, trail: Palette.Blue.Light), Scatter("pebble", count: 1))
    {
        IsFrequent = true,
    };

    public static readonly Act Toll = new("toll", Move.Leap, Outcome.HeavyHarm, "Donng", Skill, Stun,
        Fall("bell", motion: PictureMotions.FallAndRock), Wave(120), Wave(-120), Crack);

    public static readonly Act SootFury = new("soot_fury", Move.Dash, Outcome.Harm, "Scrub", Swing, null,
        Show("soot-cloud", PictureMotions.Rattle(20), 0.8f).At(-40, 120), Scatter("soot"))
    {
        IsFrequent = true,
    };

    public static readonly Act WindUp = new("wind_up", Move.Pause("victory") with { NextTurn = 0.7f }, Outcome.None, "Krrrik", Skill, null,
        Show("wind-key", PictureMotions.Wind, 0.7f).At(-105, 120).From(Beat.Start), OnTheFloor("ring", PictureMotions.Spread, Palette.Lamp.Base), Rise("buff-arrow"), Scatter("cog"));

    public static readonly Act SecondWind = new("second_wind", Move.Cast with { Animation = null, NextTurn = 1.4f }, Outcome.Help, "Zzzip", Skill, Heal,
        Show("thread", PictureMotions.Climb, 0.8f).From(Beat.Start), Pop("patch").At(0, 260), HealingRing)
    {
        Flourish = "victory",
    };

    public static readonly Act Footnote = new("footnote", Move.Throw, Outcome.Harm, "SeeBelow", Skill, null, Throw("paper-dart", 0.8f), Pop("asterisk", 0.7f).At(10, 170));

    public static readonly Act GloomSwap = new("gloom_swap", Move.Dash, Outcome.Harm, "Chomp", Grumble, null, Snap("jaw", 0, 135), Snap("jaw", 0, -135)) { IsFrequent = true };

    public static readonly Act ManyArms = new("many_arms", Move.Throw, Outcome.Harm, "WhapWhap", Skill, Swing, Throw("gloam-fist", 0.8f));

    public static readonly Act SlamDoor = new("slam_door", Move.Leap, Outcome.HeavyHarm, "Slam", Skill, Stun, Door, Scatter("dust").At(0, 20));

    public static readonly Act Melt = MeltIn(Palette.Paper.Base);

    public static readonly Act Flicker = new("flicker", Move.Pause("talk"), Outcome.None, "Fzzt", Grumble, null,
        ColdFlame(-95, 90, 0), ColdFlame(0, 230, 0.1f), ColdFlame(95, 90, 0.2f), Dots.At(70, 220));

    public static readonly Act RentDue = new("rent_due", Move.TenantCast, Outcome.HeavyHarm, "KaChing", Skill, Slam, Fall("bill").At(0, 170), Scatter("coin"));

    public static readonly Act Overtime = new("overtime", Move.TenantCast, Outcome.Harm, "Brrring", Skill, Slam,
        Show("alarm-clock", PictureMotions.Rattle(8, 0.8f)).At(260, 140).On(Spot.Home).From(Beat.Start, 0.3f), Throw("sound-wave", 0.8f, Palette.Red.Light));

    public static Act MeltIn(Color colour) => new("melt", Move.Pause("block"), Outcome.Help, "Gloop", Heal, null,
        OnTheFloor("puddle", PictureMotions.Spread, colour).From(Beat.Release), Rise("drop", colour).At(0, 40).From(Beat.Release), Rise("heal-plus"));

    public static Act TenantStrike(string word, params Cue[] effects) => Strike with { Move = Move.TenantDash, Word = word, BlowSound = Slam, Effects = effects };

    /// <summary>The same skill, thrown by a tenant.</summary>
    public static Act Hurled(this Act act, string word, params Cue[] effects) =>
        act with { Move = Move.TenantThrow, Word = word, StartSound = Hurl, BlowSound = null, Effects = effects };

    public static Cue Thrust(float distance, Color? colour = null) => Show("thrust", PictureMotions.Slide(distance), 0.7f, colour).At(-150, 130).From(Beat.Blow, -0.06f);

    public static Cue Snap(string picture, float x, float y) => Show(picture, PictureMotions.Snap(x, y), 0.75f).From(Beat.Blow, -PictureMotions.SnapSeconds);

    private static Cue Wave(float distance) => Show("sound-wave", PictureMotions.Slide(distance), 0.7f, Palette.Lamp.Light).At(distance * 0.6f, 200);

    private static Cue ColdFlame(float x, float y, float seconds) => Pop("cold-flame", 0.6f).At(x, y).From(Beat.Start, seconds);
}
