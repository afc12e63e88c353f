namespace Marrowby.Implementation.Experimental;

/// <summary>Knows the services with saved records of their own; they enter themselves when they are injected.</summary>
public class LoadCustomSaveDataLoadPhaseHandler
{
    public HashSet<ICustomSaveDataService> Services { get; } = [];

    public void RegisterService(ICustomSaveDataService service) => Services.Add(service);
}
