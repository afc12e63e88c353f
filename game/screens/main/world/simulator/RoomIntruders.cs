using System.Collections;

namespace Vessick.Presentation;

/// <summary>
/// The Gloam in a room whose light is off: eyes in the dark, or whole Gloamlings in the room that can be had next. When it is bought its
/// lamp flickers twice, they are flung out, and what moves in the light begins to move.
/// </summary>
public class RoomIntruders : Component
{
    private const float FirstThrow = 0.38f;
    private const float ThrowSeconds = 0.75f;
    private const float FlickerSeconds = 0.46f;

    /// <summary>How bright the room is while the lamp cannot make up its mind: seconds and shares.</summary>
    private static readonly (float Time, float Light)[] Flicker =
        [(0, 0), (0.05f, 0.9f), (0.14f, 0.1f), (0.26f, 0.05f), (0.32f, 1), (FlickerSeconds, 0.25f), (0.8f, 0.35f), (1.1f, 0.55f)];

    [Stored] public SceneObject eyes = null!;
    [Stored] public SceneObject gang = null!;

    /// <summary>Moves only while the light is on.</summary>
    [Stored] public SceneObject[] awake = [];
    [Stored] public WorldSprite dark = null!;
    [Stored] public WorldSprite floor = null!;

    private GeneratorSimulator? _simulator;
    private Material? _darkness;
    private Color _lightOff;

    /// <summary>Whether the Gloamlings can be seen, and not just their eyes: in the room that the player may have next.</summary>
    public void ShowGang(bool isShown)
    {
        if (!eyes.Active && !gang.Active)
            return;
        gang.Active = isShown;
        eyes.Active = !isShown;
    }

    protected override void Created()
    {
        _darkness = dark.Material!.Copy();
        _lightOff = _darkness.GetColor("_Color");
        dark.Material = floor.Material = _darkness;
        _simulator = Get<GeneratorSimulator>()!;
        _simulator.onLoadComplete += OnLoadComplete;
        _simulator.onPurchase += OnPurchase;
        SetAwake(false);
    }

    private void OnLoadComplete(int level, bool automated)
    {
        if (level <= 0)
            return;
        eyes.Active = gang.Active = false;
        // Whoever comes home would take all rooms that flicker at once for a fault.
        StartRoutine(Light(flickers: false));
    }

    private void OnPurchase()
    {
        StartRoutine(Light(flickers: true));
        StartRoutine(ThrowOut());
    }

    private IEnumerator Light(bool flickers)
    {
        for (var time = 0f; time < Flicker[^1].Time; time += GameTime.Delta)
        {
            _darkness!.Set("_Color", Color.Lerp(_lightOff, Color.White, LightAt(flickers ? time : MathF.Max(time, FlickerSeconds))));
            yield return Wait.Frame;
        }
        floor.Material = null;
        SetAwake(true);
    }

    private IEnumerator ThrowOut()
    {
        eyes.Active = false;
        gang.Active = true;
        foreach (var child in gang.Children)
            child.Get<Skeleton>()?.Set("stunned", loop: true);
        yield return Wait.Seconds(FirstThrow);
        AudioManager.PlayOneShot("Gloam_Out");
        foreach (var child in gang.Children)
        {
            Throw(child);
            yield return Wait.Seconds(0.09f);
        }
        yield return Wait.Seconds(ThrowSeconds);
        gang.Active = false;
    }

    /// <summary>Up, out through the wall and down, head over heels.</summary>
    private static void Throw(SceneObject gloamling)
    {
        var from = gloamling.LocalPosition;
        gloamling.LocalMoveXTo(from.X - 520, ThrowSeconds).Eased(Ease.InQuad);
        new Sequence()
            .Append(gloamling.LocalMoveYTo(from.Y + 170, ThrowSeconds * 0.5f).Eased(Ease.OutQuad))
            .Append(gloamling.LocalMoveYTo(from.Y - 60, ThrowSeconds * 0.5f).Eased(Ease.InQuad))
            .On(gloamling);
        gloamling.RotateBy(EngineRandom.Range(500f, 800f), ThrowSeconds).Eased(Ease.Linear);
    }

    private static float LightAt(float time)
    {
        for (var i = 1; i < Flicker.Length; i++)
            if (time < Flicker[i].Time)
                return float.Lerp(Flicker[i - 1].Light, Flicker[i].Light, (time - Flicker[i - 1].Time) / (Flicker[i].Time - Flicker[i - 1].Time));
        return Flicker[^1].Light;
    }

    private void SetAwake(bool isAwake)
    {
        foreach (var thing in awake)
            thing.Active = isAwake;
    }
}
