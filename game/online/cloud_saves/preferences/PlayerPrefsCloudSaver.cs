using Vessick.CloudSaves.PlayerPrefs.CloudPlayerPrefs;

namespace Vessick.CloudSaves.ExternalCloudBehaviours;

/// <summary>
/// Sends the mirrored preferences whenever one of its triggers says that they may have changed: together with the groups that are
/// written next, so that both are of one moment.
/// </summary>
public class PlayerPrefsCloudSaver(ICloudSavesService cloudSavesService, IActionService actionService, IStartup startUp, IUserSavedData user) : CloudBehaviour(cloudSavesService)
{
    private bool _isDue;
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

    /// <summary>Has a write begin soon, whether the tower changes or not.</summary>
    public void CloudSavePlayerPrefs()
    {
        _isDue = true;
        (user as UserSavedData)?.Save();
    }

    /// <summary>The entries for a write that begins now, unless they have not changed since the last one.</summary>
    public Dictionary<string, object> Take(bool isWhole)
    {
        if (!_isDue && !isWhole)
            return [];
        _isDue = false;
        return CloudPlayerPrefExtractor.Extract()
            .SelectMany(static group => CloudSaveHelpers.GenerateCloudSaveData(group.Key.ToString(), group.Value, CloudSaveDataType.PlayerPref, DataFormat.JSON))
            .ToDictionary();
    }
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
