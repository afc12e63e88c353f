namespace Vessick.Systems;

/// <summary>Keeps one pool for each kind of energy that the content names.</summary>
public class EnergyService : IEnergyService
{
    private readonly Dictionary<string, EnergySaveData> _energies = new(StringComparer.Ordinal);

    public void Inject(IResolver resolver) => resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().RegisterService(this);

    public void Initialize(Action<IService>? callback = null) { }

    public void Cleanup()
    {
        foreach (var energy in _energies.Values)
            energy.Unsubscribe();
        _energies.Clear();
    }

    public void LoadCustomSavedData(IResolver resolver)
    {
        Cleanup();
        foreach (var configuration in resolver.Resolve<EnergyConfigurationData>().Configurations)
        {
            var energy = new EnergySaveData(configuration);
            _energies.Add(configuration.Id, energy);
            energy.Inject(resolver);
        }
    }

    public IEnergy Get(string id) => _energies.GetValueOrDefault(id) ?? throw new NullReferenceException($"Unable to find an energy with id {id}.");
}
