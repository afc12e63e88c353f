namespace Vessick.Systems;

/// <summary>Keeps the energies of the content; it asks for none yet.</summary>
public class EnergyService : PassiveService, IEnergyService
{
    public void LoadCustomSavedData(IResolver resolver) { }

    public IEnergy Get(string id) => throw new KeyNotFoundException($"There is no energy {id}.");
}
