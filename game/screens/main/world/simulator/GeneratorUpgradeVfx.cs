using System.Numerics;

namespace Vessick.Presentation;

/// <summary>A light sweeps twice over a room whose level has risen: it comes in, and leaves again.</summary>
[Record]
public class GeneratorUpgradeVfx : ISimulatorListener, ISimulatorLoadCompleteState, ISimulatorPurchaseState, ISimulatorUpgradeState
{
    /// <summary>The sparks that travel with the light.</summary>
    [Stored] public SceneObject? particleSystemTransform;
    [Stored] public WorldSprite? upgradeMaterial;
    [Stored] public Vector2 startPos;
    [Stored] public Vector2 endPos;
    [Stored] public float effectDuration = 1;
    [Stored] public float psEffectDuration = 0.12f;
    [Stored] public Ease inEase = Ease.InSine;
    [Stored] public Ease outEase = Ease.OutSine;
    [Stored] public SpriteMask? _spriteMask;
    [Stored] public Material? baseMaterial;

    private Material? instancedMaterial;
    private Material? defaultMaterial;
    private bool _isPurchased;

    public virtual void Configure(ISimulatorResponses responses)
    {
        _isPurchased = false;
        EnableMask(false);
        responses.onUpgrade += OnUpgrade;
        responses.onLoadComplete += OnLoadComplete;
        responses.onPurchase += OnPurchase;
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        responses.onUpgrade -= OnUpgrade;
        responses.onLoadComplete -= OnLoadComplete;
        responses.onPurchase -= OnPurchase;
        FinishEffect();
        _isPurchased = false;
    }

    public virtual void OnLoadComplete(int level, bool automated) => _isPurchased = level > 0;

    public virtual void OnPurchase() => _isPurchased = true;

    public virtual void OnUpgrade(int level)
    {
        if (_isPurchased)
            PlayVfxSequence();
    }

    /// <summary>The room flashes white twice, and the light leaves it.</summary>
    public void FlashWhite()
    {
        if (BeginVfxSequence())
            instancedMaterial!.ColorTo("_UpgradeColour", Color.White, 0.45f).Eased(Ease.InOutSine).Looped(2, yoyo: true).OnComplete(UpgradeOut);
    }

    private void PlayVfxSequence()
    {
        if (BeginVfxSequence())
            UpgradeIn();
    }

    private void UpgradeIn()
    {
        instancedMaterial!.Set("_Effect", -0.68f);
        instancedMaterial.FloatTo("_Effect", -0.38f, effectDuration).Eased(Ease.Linear).OnComplete(UpgradeOut);
        instancedMaterial.ColorTo("_UpgradeColour", Color.White, 0.45f).Eased(Ease.InOutSine).Looped(2, yoyo: true).Delayed(effectDuration / 2);
        MoveSparks(effectDuration - psEffectDuration, inEase);
    }

    private void UpgradeOut()
    {
        instancedMaterial!.Set("_Effect", 0.38f);
        instancedMaterial.FloatTo("_Effect", 0.68f, effectDuration).Eased(Ease.Linear);
        MoveSparks(effectDuration + psEffectDuration, outEase).OnComplete(FinishEffect);
    }

    /// <summary>The sweep takes its time also in a room without sparks.</summary>
    private Tween MoveSparks(float seconds, Ease ease)
    {
        if (particleSystemTransform is null)
            return new Sequence().Interval(seconds).On(instancedMaterial!);
        Tweens.Kill(particleSystemTransform);
        particleSystemTransform.LocalPosition = startPos;
        return particleSystemTransform.LocalMoveXTo(endPos.X, seconds).Eased(ease);
    }

    /// <summary>A sweep that is still under way gives way to the new one.</summary>
    private bool BeginVfxSequence()
    {
        FinishEffect();
        if (upgradeMaterial is null)
            return false;
        EnableMask(true);
        defaultMaterial = upgradeMaterial.Material;
        upgradeMaterial.Material = instancedMaterial = baseMaterial?.Copy() ?? new Material(Shaders.Sweep);
        particleSystemTransform?.Get<Particles>()?.Play();
        return true;
    }

    private void FinishEffect()
    {
        EnableMask(false);
        if (instancedMaterial is null)
            return;
        Tweens.Kill(instancedMaterial);
        if (particleSystemTransform is not null)
        {
            Tweens.Kill(particleSystemTransform);
            particleSystemTransform.Get<Particles>()?.Stop();
        }
        if (upgradeMaterial.IsAlive())
            upgradeMaterial.Material = defaultMaterial;
        instancedMaterial = null;
    }

    private void EnableMask(bool enabled)
    {
        if (_spriteMask is not null)
            _spriteMask.IsEnabled = enabled;
    }
}

/// <summary>A monster's level, which lights up whenever its room is collected from.</summary>
[Record]
public class MonsterLevelVfx : ISimulatorListener,
    ISimulatorCollectState, ISimulatorCollectAutomatedState, ISimulatorUpgradeState, ISimulatorLoadCompleteState
{
    [Stored] public WorldSprite? vfxRenderer;

    /// <summary>From level 1 on; the last one is for all higher levels.</summary>
    [Stored] public Sprite[] vfxLevelSprites = [];

    public virtual void Configure(ISimulatorResponses responses)
    {
        responses.onCollect += OnCollect;
        responses.onCollectAutomated += OnCollectAutomated;
        responses.onUpgrade += OnUpgrade;
        responses.onLoadComplete += OnLoadComplete;
        if (vfxRenderer is not null)
            vfxRenderer.Color = Color.White.WithAlpha(0);
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        responses.onCollect -= OnCollect;
        responses.onCollectAutomated -= OnCollectAutomated;
        responses.onUpgrade -= OnUpgrade;
        responses.onLoadComplete -= OnLoadComplete;
    }

    public virtual void OnCollect() => Pulse();

    public virtual void OnCollectAutomated() => Pulse();

    public virtual void OnUpgrade(int level) => UpdateLevelDisplay(level);

    public virtual void OnLoadComplete(int level, bool automated) => UpdateLevelDisplay(level);

    private void UpdateLevelDisplay(int level)
    {
        if (vfxRenderer is null)
            return;
        vfxRenderer.IsEnabled = level >= 1;
        if (level >= 1 && vfxLevelSprites.Length > 0)
            vfxRenderer.Sprite = vfxLevelSprites[Math.Min(level, vfxLevelSprites.Length) - 1];
    }

    private void Pulse()
    {
        if (vfxRenderer is null)
            return;
        Tweens.Kill(vfxRenderer);
        vfxRenderer.Alpha = 0;
        vfxRenderer.FadeTo(1, 0.5f).Eased(Ease.InOutSine).Looped(2, yoyo: true);
    }
}
