using System.Numerics;

namespace StorySequence.Experimental;

/// <summary>What the words of a <see cref="Screenplay"/> mean. Places are pixels of a background, from its upper left corner.</summary>
[Record]
public class Stagecraft : DataAsset
{
    /// <summary>The episodes before the download come first. The one without a stage holds the introductions.</summary>
    [Stored] public Dictionary<string, Database> databases = [];

    [Stored] public Dictionary<string, Set> sets = [];
    [Stored] public Dictionary<string, Figure> figures = [];
    [Stored] public Dictionary<string, Prop> props = [];
    [Stored] public Dictionary<string, Side> sides = [];
    [Stored] public Dictionary<string, Mark> marks = [];
    [Stored] public Dictionary<string, Shot> shots = [];

    /// <summary>Keys of time, value and slope.</summary>
    [Stored] public Dictionary<string, Vector3[]> curves = [];

    [Stored] public Dictionary<string, Border> borders = [];
    [Stored] public Dictionary<string, Table> tables = [];
    [Stored] public Dictionary<string, Grade> grades = [];
    [Stored] public Dictionary<string, Effect> effects = [];

    /// <summary>How animations end; those that are not named here go back to idle.</summary>
    [Stored] public Dictionary<string, AnimationEndBehavior> endings = [];

    public enum EffectKind { slideIn, slideOut, clip, holoGlitch, errorGlitch, tint, scale, popIn, popOut }

    public enum PropKind { sprite, blur }

    /// <summary>From a pixel of a background to the world, in whose middle the background stands.</summary>
    public static Vector2 Place(float x, float y) => Way(new Vector2(x, y) - Canvas.DesignSize / 2);

    public static Vector2 Way(Vector2 pixels) => pixels with { Y = -pixels.Y } / WorldSprite.PixelsPerUnit;

    public class Database
    {
        [Stored, GuidReference(typeof(IStageData))] public string stage = "";
        [Stored] public string theme = StorySequenceDatabase.MainThemeId;
    }

    public class Set
    {
        [Stored] public string picture = "";

        /// <summary>How much higher its floor lies.</summary>
        [Stored] public float raise;
    }

    public class Figure
    {
        [Stored] public string figure = "";
        [Stored] public string side = "";
        [Stored] public float size = 1.2f;

        /// <summary>What it always wears, by slot.</summary>
        [Stored] public Dictionary<string, string> parts = [];
    }

    public class Prop
    {
        [Stored] public string picture = "";
        [Stored] public PropKind kind;
        [Stored] public float size = 1.2f;
    }

    public class Side
    {
        [Stored] public Color bubble;
        [Stored] public Color plate;
    }

    public class Mark
    {
        [Stored] public float x;
        [Stored] public float y;
        [Stored] public float size = 1;

        /// <summary>Whoever stands here has no floor to throw a shadow on.</summary>
        [Stored] public bool isOffFloor;

        public Vector2 PlaceOn(Set set) => Place(x, y - set.raise);
    }

    public class Shot
    {
        [Stored] public float x;
        [Stored] public float y;
        [Stored] public float height;
        [Stored] public float turn;

        /// <summary>It rises with the floor.</summary>
        [Stored] public bool onFloor;

        public float Zoom => height / 2 / WorldSprite.PixelsPerUnit;

        public Vector2 PlaceOn(Set set) => Place(x, onFloor ? y - set.raise : y);
    }

    public class Border
    {
        [Stored] public BorderLook look = new();
        [Stored] public BorderLook? to;
        [Stored] public float seconds;
    }

    public class BorderLook
    {
        [Stored] public float x;
        [Stored] public float y;
        [Stored] public Color colour;
        [Stored] public float turn;
    }

    /// <summary>A colour keeps a share of itself; the rest is its brightness, laid between a dark and a light colour.</summary>
    public class Table
    {
        [Stored] public float keeps;
        [Stored] public Color dark;
        [Stored] public Color light;

        public Color Apply(Color colour) => Color.Lerp(Color.Lerp(dark, light, 0.3f * colour.R + 0.55f * colour.G + 0.15f * colour.B), colour, keeps);
    }

    public class Grade
    {
        [Stored] public string table = "";
        [Stored] public float amount;
        [Stored] public float? to;
        [Stored] public float seconds;
    }

    /// <summary>Each kind reads its own fields. Pairs are from and to, or least and most; offsets and sizes count from the actor's own.</summary>
    public class Effect
    {
        [Stored] public EffectKind kind;
        [Stored] public float seconds;
        [Stored] public Vector2 offset;
        [Stored] public string curve = "soft";
        [Stored] public Vector2? turn;
        [Stored] public int swings;
        [Stored] public float strength;
        [Stored] public Vector2 delay;
        [Stored] public Vector2 attack;
        [Stored] public float sustain;
        [Stored] public Color colour;
        [Stored] public Vector2 size;
        [Stored] public bool loop;

        /// <summary>An actor has room for one of these in a frame.</summary>
        public bool IsModule => kind is EffectKind.slideIn or EffectKind.slideOut or EffectKind.clip;
    }
}
