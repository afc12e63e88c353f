using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Those who work in the rooms, each at their own pace.</summary>
internal static class HandTemplates
{
    /// <summary>Figures are drawn for a height of 560; 0.95 of the room pictures' scale looks right.</summary>
    private const float Scale = 0.95f * 284 / 560;

    [Template("hands/mara_quill")]
    private static SceneObject MaraQuill() => Hand("mara_quill");

    [Template("hands/wicklet")]
    private static SceneObject Wicklet() => Hand("wicklet", looksLeft: true);

    [Template("hands/tobb_hask")]
    private static SceneObject TobbHask() => Hand("tobb_hask");

    [Template("hands/dumpling")]
    private static SceneObject Dumpling() => Hand("dumpling", looksLeft: true);

    [Template("hands/isolde_vane")]
    private static SceneObject IsoldeVane() => Hand("isolde_vane");

    [Template("hands/pim")]
    private static SceneObject Pim() => Hand("pim");

    [Template("hands/korr_bellamy")]
    private static SceneObject KorrBellamy() => Hand("korr_bellamy");

    [Template("hands/ding")]
    private static SceneObject Ding() => Hand("ding", looksLeft: true);

    [Template("hands/murmur")]
    private static SceneObject Murmur() => Hand("murmur");

    [Template("hands/juno_ash")]
    private static SceneObject JunoAsh() => Hand("juno_ash");

    [Template("hands/old_bracket")]
    private static SceneObject OldBracket() => Hand("old_bracket");

    [Template("hands/sprocket")]
    private static SceneObject Sprocket() => Hand("sprocket", looksLeft: true);

    [Template("hands/smudge")]
    private static SceneObject Smudge() => Hand("smudge");

    [Template("hands/nell_thimble")]
    private static SceneObject NellThimble() => Hand("nell_thimble");

    [Template("hands/ambrose_fathom")]
    private static SceneObject AmbroseFathom() => Hand("ambrose_fathom");

    [Template("hands/crumb")]
    private static SceneObject Crumb() => Hand("crumb");

    private static SceneObject Hand(string id, bool looksLeft = false)
    {
        var root = new SceneObject(id);
        root.AddPicture("shadow").PlaceAt(0.5f, 0.5f, 0, 0, 76, 14);
        var place = new SceneObject("Figure", root) { LocalScale = new Vector2(Scale) };
        var figure = place.Add<Skeleton>();
        figure.Data = Engine.Assets.System.Find("figure:" + id) as SkeletonData;
        figure.StartAnimation = "work";
        figure.Flip = looksLeft;
        var representation = root.Add<WorkerRepresentation>();
        representation.animator = figure;
        representation.beam = AddBeam(root);
        root.Add<GarvanCombatCharacter>().animator = figure;
        return root;
    }

    /// <summary>Teal light from above, which narrows again when somebody has come out of it.</summary>
    private static ClipPlayer AddBeam(SceneObject root)
    {
        var beam = root.AddPicture("beam").PlaceAt(0.5f, 0.5f, 0, 140, 120, 300);
        beam.KeepAspect = false;
        beam.IsLight = true;
        beam.Alpha = 0;
        return beam.Object.Add<ClipPlayer>().Add(RoomMotion.Beam);
    }
}
