using Vessick.CloudSaves.PlayerPrefs.CloudPlayerPrefs;

namespace Vessick.CloudSaves.ExternalCloudBehaviours;

/// <summary>Sends the mirrored preferences whenever one of its triggers says that they may have changed.</summary>
public class PlayerPrefsCloudSaver(ICloudSavesService cloudSavesService, IActionService actionService, IStartup startUp) : CloudBehaviour(cloudSavesService)
{
    private CloudSavePlayerPrefTriggerManager? _triggerManager;

    public override void Initialize()
    {
        _triggerManager = new CloudSavePlayerPrefTriggerManager(new CloudSavePlayerPrefsTriggerContext(this, actionService, startUp));
        _triggerManager.InitializeSaveTriggers();
    }

    public override void Cleanup()
    {
        _triggerManager?.CleanUpSaveTriggers();
        _triggerManager = null;
    }

    /// <summary>All groups in one write, so that no send holds only some of them.</summary>
    public void CloudSavePlayerPrefs() => _cloudSavesService.SaveValues(CloudPlayerPrefExtractor.Extract()
        .SelectMany(static group => CloudSaveHelpers.GenerateCloudSaveData(group.Key.ToString(), group.Value, CloudSaveDataType.PlayerPref, DataFormat.JSON))
        .ToDictionary());
}

/// <summary>What a trigger has to work with.</summary>
public sealed record CloudSavePlayerPrefsTriggerContext(PlayerPrefsCloudSaver PlayerPrefsCloudSaver, IActionService ActionService, IStartup StartUp);

/// <summary>Starts and ends all triggers.</summary>
public class CloudSavePlayerPrefTriggerManager(CloudSavePlayerPrefsTriggerContext context)
{
    private readonly List<CloudSavePlayerPrefsTrigger> _saveTriggers = [new PloventProgressTrigger(context)];

    public void InitializeSaveTriggers() => _saveTriggers.ForEach(static trigger => trigger.Initialize());

    public void CleanUpSaveTriggers() => _saveTriggers.ForEach(static trigger => trigger.CleanUp());
}

/// <summary>Knows moments at which mirrored preferences change.</summary>
public abstract class CloudSavePlayerPrefsTrigger(CloudSavePlayerPrefsTriggerContext context)
{
    protected readonly CloudSavePlayerPrefsTriggerContext _context = context;

    public abstract void Initialize();

    public abstract void CleanUp();

    protected void TriggerCloudSave() => _context.PlayerPrefsCloudSaver.CloudSavePlayerPrefs();
}

/// <summary>The end of a load, of an episode and of a lesson.</summary>
public class PloventProgressTrigger(CloudSavePlayerPrefsTriggerContext context) : CloudSavePlayerPrefsTrigger(context)
{
    public override void Initialize()
    {
        _context.ActionService.Subscribe<AsyncLoadCompleteAction>(OnProgress, _context.StartUp);
        _context.ActionService.Subscribe<AscensionCompleteStateAction>(OnProgress);
        _context.ActionService.Subscribe<FTUEProgressSavedAction>(OnProgress);
    }

    public override void CleanUp()
    {
        _context.ActionService.Unsubscribe<AsyncLoadCompleteAction>(OnProgress, _context.StartUp);
        _context.ActionService.Unsubscribe<AscensionCompleteStateAction>(OnProgress);
        _context.ActionService.Unsubscribe<FTUEProgressSavedAction>(OnProgress);
    }

    private void OnProgress(IAction action) => TriggerCloudSave();
}
