/*
 * Flies one lamp at a time from its configuration to a tap or the end of its path.
 * ConfigureAndShow hands the move target to a movement profile, which Update advances, while
 * floatingVfx lets the orb dart after that target. A tap freezes the lamp, reports to
 * onObjectClicked and leaves it waiting for OnRewardClaimed, which plays the particle and then
 * hides the lamp. A finished path reports to onPathCompleted and hides it at once.
 */
namespace Vessick.Presentation;

/// <summary>How one appearance of the lamp goes, and who hears of its end.</summary>
public readonly record struct FloatingAdConfiguration(FloatingAdData floatingAdData, Action<FloatingAdData> onObjectClicked, Action<FloatingAdData> onPathCompleted);

/// <summary>The lamp that drifts past the rooms until it is caught or has left the screen.</summary>
public class FloatingAdObject : Component
{
    private const float ParticleRise = 0.6f;
    private const float ParticleSeconds = 1;

    [Stored] public SceneObject moveTarget = null!;
    [Stored] public SceneObject collectionParticle = null!;
    [Stored] public FloatingVideoAdDirectionalMotion floatingVfx = null!;
    [Stored] public SceneObject dooberOrigin = null!;
    [Stored] public BaseButton? button;

    private FloatingAdConfiguration _config;
    private FloatingAdMovementProfile? _movementProfile;
    private bool stopped;
    private bool tapped;

    public SceneObject DooberOrigin => dooberOrigin;

    public void ConfigureAndShow(FloatingAdConfiguration config)
    {
        (_config, stopped, tapped) = (config, false, false);
        // A rise left over from the last catch would call Hide when done and take the new lamp
        // away with it.
        Tweens.Kill(collectionParticle);
        collectionParticle.Active = false;
        // The profile may call OnPathComplete from within Configure, which clears the field; hence
        // the local and the null check after it.
        var profile = _movementProfile = FloatingAdMovementProfileCreator.RetrieveMovementProfile(config.floatingAdData.MovementProfileKey);
        profile.Configure(config, moveTarget, floatingVfx, OnPathComplete);
        // Without any room the path is over before it began.
        if (_movementProfile is null)
            return;
        floatingVfx.Configure(config.floatingAdData.MoveSpeed);
        Object.Active = true;
    }

    public void OnTapped()
    {
        if (tapped)
            return;
        tapped = true;
        SetMovementEnabled(false);
        _config.onObjectClicked(_config.floatingAdData);
    }

    public void SetMovementEnabled(bool enabled)
    {
        stopped = !enabled;
        floatingVfx.SetMovementEnabled(enabled);
        // Doober and particle start where the orb stopped, not at moveTarget, which the orb
        // follows loosely.
        if (stopped)
            dooberOrigin.Parent!.Position = collectionParticle.Position = floatingVfx.VfxObjectPosition;
    }

    public void Hide()
    {
        floatingVfx.ResetOrb();
        Object.Active = false;
    }

    public void OnRewardClaimed() => ShowCollectionParticle();

    public void ShowCollectionParticle()
    {
        floatingVfx.Hide();
        collectionParticle.Active = true;
        collectionParticle.MoveYTo(collectionParticle.Position.Y + ParticleRise, ParticleSeconds).Eased(Ease.OutQuart).OnComplete(() =>
        {
            collectionParticle.Active = false;
            Hide();
        });
    }

    protected override void Created()
    {
        button?.onClickActions += OnTapped;
        GameHost.Current.FocusChanged += OnApplicationFocus;
    }

    protected override void Update()
    {
        if (!stopped)
            _movementProfile?.UpdatePath();
    }

    protected override void Destroyed()
    {
        GameHost.Current.FocusChanged -= OnApplicationFocus;
        _movementProfile?.DeInitialise();
        floatingVfx.ResetOrb();
    }

    private void OnApplicationFocus(bool focused)
    {
        // After a tap the lamp must stay frozen for the claim, so regained focus must not set it
        // moving again.
        if (!tapped && Object.Active)
            SetMovementEnabled(focused);
    }

    private void OnPathComplete()
    {
        _movementProfile?.DeInitialise();
        _movementProfile = null;
        // Hide comes after the handler, so a handler that showed the lamp again at once would see
        // it vanish.
        _config.onPathCompleted(_config.floatingAdData);
        Hide();
    }
}
