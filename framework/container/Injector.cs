namespace Plovent.IoC;

/// <summary>Injects what its provider hands out for the first time.</summary>
public class Injector : IInjector
{
    public bool TryInject(object? instance, IBinding binding, IResolver resolver)
    {
        if (binding.provider!.wasCached || instance is not IInjectable injectable)
            return false;
        injectable.Inject(resolver);
        return true;
    }
}
