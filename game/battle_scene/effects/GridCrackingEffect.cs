using System.Collections;

namespace Vessick.Presentation;

/// <summary>Cracks run over the wall from its middle while the tower shakes: the way up is open.</summary>
public class GridCrackingEffect : Component
{
    private const string _cutoff = "_Cutoff";

    private static readonly HostLocal<GridCrackingEffect?> _instance = new();

    /// <summary>Switched on for the time of the effect, with the rubble below it.</summary>
    [Stored] public Visual cracks = null!;

    [Stored] public float effectTimeInSeconds;
    [Stored] public float postEffectDelayInSeconds;
    [Stored] public Camera shakeCam = null!;

    /// <summary>In world units.</summary>
    [Stored] public float shakeMagnitude;

    [Stored, AudioGroup] public string gridCrackingSound = "";

    private Material _material = null!;
    private CanvasGroup _group = null!;
    private Routine? _running;

    /// <summary>Calls back at once when there is no wall, and never when it cracks already.</summary>
    public static void PlayEffect(Action? onComplete = null)
    {
        if (_instance.Value is not { } effect)
            onComplete?.Invoke();
        else if (effect._running is not { IsDone: false })
            effect._running = effect.StartRoutine(effect.PlayEffect_IE(onComplete));
    }

    protected override void Created()
    {
        _instance.Value = this;
        cracks.Material = _material = new Material(Shaders.Reveal);
        _group = cracks.Object.Add<CanvasGroup>();
    }

    protected override void Destroyed()
    {
        if (_instance.Value == this)
            _instance.Value = null;
    }

    private IEnumerator PlayEffect_IE(Action? onComplete)
    {
        AudioManager.PlayOneShot(gridCrackingSound);
        _group.Alpha = 1;
        cracks.Object.Active = true;
        yield return CameraShake.Run(shakeCam, shakeMagnitude, effectTimeInSeconds, share => _material.Set(_cutoff, share));
        yield return _group.FadeTo(0, postEffectDelayInSeconds).Eased(Ease.InQuad);
        cracks.Object.Active = false;
        _running = null;
        onComplete?.Invoke();
    }
}
