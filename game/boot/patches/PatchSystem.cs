namespace Vessick.Patch;

/// <summary>Repairs, once, what an earlier version left on the device. It remembers by itself that it has run.</summary>
public interface IPatchable
{
    bool IsValid();
    void Patch();
}

public interface IPatchManager
{
    void ApplyPatches();
}

/// <summary>Finds the patches.</summary>
public interface IPatchResolver : ITypedResolver<IPatchable>;

public class PatchResolver : TypedResolver<IPatchable>, IPatchResolver;

/// <summary>Applies those repairs of old saves that this player's save needs.</summary>
public class PatchManager : IPatchManager, IInjectable
{
    private IPatchable[] _patches = [];

    public void Inject(IResolver resolver) => _patches = resolver.Resolve<IPatchResolver>().ResolveAll<IPatchable>();

    public void ApplyPatches()
    {
        foreach (var patch in _patches)
            if (patch.IsValid())
                patch.Patch();
    }
}

public class PatchLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IPatchManager _patchManager = resolver.Resolve<IPatchManager>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _patchManager.ApplyPatches();
        onComplete?.Invoke(this);
    }
}
