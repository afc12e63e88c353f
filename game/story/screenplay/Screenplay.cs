namespace StorySequence.Experimental;

/// <summary>A cutscene as it is written: in the words of the <see cref="Stagecraft"/>. Its lines are among the texts.</summary>
[Record]
public class Screenplay : DataAsset
{
    [Stored] public string id = "";
    [Stored] public string database = "";

    /// <summary>It gets its id from the script's.</summary>
    [Stored] public BasePlotPointActivationConditionData? condition;

    [Stored] public Frame[] frames = [];

    public string ConditionId => "cond_" + id;

    /// <summary>One picture with at most one line. It names all that it shows; only the music carries on.</summary>
    public class Frame
    {
        [Stored] public string set = "";
        [Stored] public string shot = "";
        [Stored] public Move? move;
        [Stored] public float blur;
        [Stored] public string border = "plain";
        [Stored] public string? grade;
        [Stored] public string? music;
        [Stored] public float fade = 1.2f;
        [Stored] public string? sound;

        /// <summary>From back to front.</summary>
        [Stored] public Role[] cast = [];

        [Stored] public Line? line;

        /// <summary>Waits for a tap although nothing is said.</summary>
        [Stored] public bool hold;
    }

    public class Move
    {
        [Stored] public string to = "";
        [Stored] public float seconds;
        [Stored] public string curve = "soft";

        /// <summary>Pixels by which the camera rises in the middle of the move.</summary>
        [Stored] public float drift;

        [Stored] public float? blur;
    }

    /// <summary>A figure or a prop, at a mark or at a pixel of the background.</summary>
    public class Role
    {
        [Stored] public string who = "";
        [Stored] public string? at;
        [Stored] public float x;
        [Stored] public float y;
        [Stored] public string looks = "right";
        [Stored] public string does = ActorConstants.IDLE_ANIMATION;
        [Stored] public string? face;
        [Stored] public string? skin;
        [Stored] public float size = 1;
        [Stored] public float turn;
        [Stored] public float blur;
        [Stored] public string[] effects = [];

        /// <summary>One for each track of a figure. A mouth that has nothing to do smiles, which does not go with a hurt face.</summary>
        public string[] Animations =>
            face is null ? [does] : [does, "Body/default", "Face/" + face, (face, does) is ("hurt", "idle") ? "Lipsync/hurt" : "Lipsync/default"];
    }

    public class Line
    {
        [Stored] public string style = "";
        [Stored] public string? who;

        /// <summary>Where a noise or the words of somebody out of the picture hang, when not in their usual place.</summary>
        [Stored] public string? at;
    }
}
