/*
 * Plays the change from the collection fight to the automation fight as one timed sequence.
 * Configure gives each monster a material of its own to tint and listens for onAutomate.
 * OnAutomate then stops the fights and lines up flash, fade, explosion and hand-over, and Cleanup
 * kills what still runs and puts the first materials back. Configure has to come before
 * OnAutomate, as the steps write to those materials.
 */
namespace Vessick.Presentation;

/// <summary>Leads from the one fight to the other when a room is automated: the monsters turn white, fade and are gone in a puff.</summary>
[Record]
public class GeneratorAutomationTransition : ISimulatorListener, ISimulatorAutomateState
{
    /// <summary>
    /// Despite its name, this is the colour that is driven to white for the flash.
    /// </summary>
    private const string Flash = "_Black";
    private const string Tint = "_Color";

    [Stored] public CollectionAttackSequence? collectionAttackSequence;
    [Stored] public AutomationAttackSequence? automationAttackSequence;
    [Stored] public DelayedEffect[] explosionEffects = [];
    [Stored, AudioGroup] public string explosionAudio = "Gloam_Out";
    [Stored] public Skeleton[] monstersToFade = [];
    [Stored] public float fadeDelayDuration = 1;
    [Stored] public float flashDuration = 1;
    [Stored] public float fadeDuration = 0.5f;
    [Stored] public float explosionTransitionDelay = 0.3f;

    private Material?[] _originalMats = [];
    private Sequence? _steps;

    public virtual void Configure(ISimulatorResponses responses)
    {
        // Kept before the loop replaces them. Tinting the copies leaves alone whatever else draws
        // with the same material.
        _originalMats = Array.ConvertAll(monstersToFade, static monster => monster.Material);
        foreach (var monster in monstersToFade)
        {
            monster.ClearAll();
            monster.Material = monster.Material?.Copy() ?? new Material(Shaders.Picture);
        }
        responses.onAutomate += OnAutomate;
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        responses.onAutomate -= OnAutomate;
        _steps?.Kill();
        // Runs over the saved materials, which are emptied afterwards, so a Cleanup without a
        // Configure, or a second one, restores nothing.
        for (var i = 0; i < _originalMats.Length; i++)
            monstersToFade[i].Material = _originalMats[i];
        _originalMats = [];
    }

    public virtual void OnAutomate()
    {
        // With either fight missing there is no transition at all; the later steps rely on this
        // test when they use both without checking.
        if (collectionAttackSequence is null || automationAttackSequence is null)
            return;
        StopAttacks();
        _steps = new Sequence(collectionAttackSequence).Interval(fadeDelayDuration);
        foreach (var monster in monstersToFade)
        {
            var material = monster.Material!;
            // With the default times the flash runs from 1 to 2 seconds and the fade from 2 to
            // 2.5; the puff follows at 2.5 and the new fight at 2.8. The fade keeps the tint's own
            // colour and lowers just its alpha.
            _steps.Insert(fadeDelayDuration, material.ColorTo(Flash, Color.White, flashDuration).Eased(Ease.InOutBounce))
                .Insert(fadeDelayDuration + flashDuration, material.ColorTo(Tint, material.GetColor(Tint).WithAlpha(0), fadeDuration).Eased(Ease.InOutSine));
        }
        _steps.Call(Explode).Interval(explosionTransitionDelay).OnComplete(Transition);
    }

    private void StopAttacks()
    {
        collectionAttackSequence!.StartAutomationSequence();
        automationAttackSequence!.StopSequence();
    }

    private void Explode()
    {
        foreach (var monster in monstersToFade)
            monster.Material!.Set(Tint, new Color(0, 0, 0, 0));
        foreach (var effect in explosionEffects)
            effect.PlayEffect();
        // The effects play regardless, but the sound needs an active collection fight, and
        // FightSounds may still drop it.
        if (collectionAttackSequence!.IsActiveAndEnabled)
            FightSounds.Play(explosionAudio, collectionAttackSequence.AudioSource);
    }

    private void Transition()
    {
        // The old fight is switched off before the new one is configured, and the new one is
        // configured before it starts.
        collectionAttackSequence!.Configure(false);
        automationAttackSequence!.Configure(true);
        automationAttackSequence.StartSequence();
    }
}
