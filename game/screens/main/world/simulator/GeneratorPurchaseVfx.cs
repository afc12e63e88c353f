namespace Vessick.Presentation;

/// <summary>
/// Lights a room when it is bought: its dark picture stays for half of the time, then the lit one comes over it from left to right.
/// A room that was bought earlier is lit the same way when the world has loaded.
/// </summary>
[Record]
public class GeneratorPurchaseVfx : ISimulatorListener, ISimulatorPurchaseState, ISimulatorLoadCompleteState
{
    [Stored] public WorldSprite? activeGeneratorSprite;
    [Stored] public WorldSprite? inActiveGeneratorSprite;
    [Stored] public WorldSprite[] propGeneratorSprites = [];

    /// <summary>In seconds.</summary>
    [Stored] public float effectDuration = 2.2f;

    /// <summary>What the effect copies.</summary>
    [Stored] public Material? baseMaterial;

    private GeneratorSimulator? generatorSimulator;
    private Material? instancedMaterial;
    private Material? defaultMaterial;

    public virtual void Configure(ISimulatorResponses responses)
    {
        generatorSimulator = responses as GeneratorSimulator;
        defaultMaterial = activeGeneratorSprite?.Material;
        responses.onPurchase += OnPurchase;
        responses.onLoadComplete += OnLoadComplete;
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        responses.onPurchase -= OnPurchase;
        responses.onLoadComplete -= OnLoadComplete;
        StopVfxSequence();
    }

    public virtual void OnPurchase() => PlayVfxSequence();

    public virtual void OnLoadComplete(int level, bool automated)
    {
        if (level > 0)
            PlayVfxSequence();
    }

    private void PlayVfxSequence()
    {
        StopVfxSequence();
        if (generatorSimulator is null || activeGeneratorSprite is null || inActiveGeneratorSprite is null)
            return;
        // While this is set the room's upgrades are not shown.
        generatorSimulator.isPurchase = true;
        var half = effectDuration / 2;
        inActiveGeneratorSprite.Object.Active = true;
        inActiveGeneratorSprite.Color = Color.White;
        activeGeneratorSprite.Color = Color.White.WithAlpha(0);
        instancedMaterial = baseMaterial?.Copy() ?? new Material(Shaders.Picture);
        instancedMaterial.Set("_Effect", -0.4f);
        activeGeneratorSprite.Material = instancedMaterial;
        new Sequence()
            .Append(instancedMaterial.FloatTo("_Effect", 0, half).Eased(Ease.InOutSine))
            .Call(ShowLitPicture)
            .Append(instancedMaterial.FloatTo("_Effect", 1, half).Eased(Ease.InOutSine))
            .OnComplete(PurchaseComplete)
            .On(generatorSimulator);
    }

    private void ShowLitPicture()
    {
        var seconds = effectDuration * 0.02f;
        activeGeneratorSprite!.ColorTo(Color.White, seconds);
        foreach (var prop in propGeneratorSprites)
        {
            prop.Material = instancedMaterial;
            prop.ColorTo(Color.White, seconds);
        }
    }

    private void PurchaseComplete()
    {
        StopVfxSequence();
        // The lit picture covers it.
        inActiveGeneratorSprite!.Object.Active = false;
    }

    /// <summary>The pictures get back what they were drawn with before.</summary>
    private void StopVfxSequence()
    {
        if (instancedMaterial is null)
            return;
        if (generatorSimulator.IsAlive())
            Tweens.Kill(generatorSimulator);
        generatorSimulator!.isPurchase = false;
        activeGeneratorSprite!.Material = defaultMaterial;
        foreach (var prop in propGeneratorSprites)
            prop.Material = defaultMaterial;
        instancedMaterial = null;
    }
}
