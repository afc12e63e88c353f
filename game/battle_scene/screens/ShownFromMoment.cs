namespace Vessick.Presentation;

/// <summary>Keeps the way to a feature out of sight until the tutorial has come to that feature; it looks whenever its screen opens.</summary>
public class ShownFromMoment : Component, IInjectable
{
    [Stored] public SceneObject target = null!;
    [Stored] public MomentDataAsset? moment;

    private IFTUEProgressService? _progress;

    public void Inject(IResolver resolver) => _progress = resolver.Resolve<IFTUEProgressService>();

    protected override void Enabled() => target.Active = LockedFeatures.IsOpen(_progress, moment);
}
