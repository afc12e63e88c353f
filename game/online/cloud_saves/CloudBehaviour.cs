namespace Vessick.CloudSaves.CloudBehaviours;

/// <summary>A part of the cloud saves' work, which lives as long as their service.</summary>
public abstract class CloudBehaviour(ICloudSavesService cloudSavesService)
{
    protected readonly ICloudSavesService _cloudSavesService = cloudSavesService;

    public virtual void Initialize() { }

    public virtual void Cleanup() { }
}
