namespace Plovent.Implementation;

/// <summary>Applies the modifiers of a stage to its ascension power.</summary>
public class EconomyService : IEconomyService
{
    private IModifierService _modifierService = null!;

    public void Inject(IResolver resolver) => _modifierService = resolver.Resolve<IModifierService>();

    public void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public void Cleanup() => _modifierService = null!;

    public double GetAscensionPower(IStage stage, bool applyModifiers, double ascensionPower, IModifier[]? excludedModifiers = null)
    {
        if (applyModifiers)
            _modifierService.ApplyModifiers<AscensionPowerModifierFormula>(stage, ref ascensionPower, excludedModifiers);
        return ascensionPower;
    }
}
