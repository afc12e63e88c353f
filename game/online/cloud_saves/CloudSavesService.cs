namespace Vessick.CloudSaves;

/// <summary>Mirrors the player's progress to the cloud; there is no cloud so far.</summary>
public class CloudSavesService : PassiveService, ICloudSavesService
{
    public bool CloudSavesResolved { get; set; }
    public bool CloudSavesEnabledForUser => false;

    public void SaveValues(Dictionary<string, object> values) { }

    public Task<Dictionary<string, string>> GetAllValues() => Task.FromResult(new Dictionary<string, string>());

    public Task<Dictionary<string, string>> GetValuesByKeys(HashSet<string> keys) => GetAllValues();

    public Task<Dictionary<string, string>> GetValueByKey(string key) => GetAllValues();

    public Task<DateTime?> GetLastSavedUTCTime() => Task.FromResult<DateTime?>(null);

    public Task<string?> GetLastDeviceID() => Task.FromResult<string?>(null);
}

public class CloudSavesCacheService : PassiveService, ICloudSavesCacheService
{
    public Task SubmitData(Dictionary<string, object> data, Action<bool>? onComplete)
    {
        onComplete?.Invoke(false);
        return Task.CompletedTask;
    }

    public Task Flush() => Task.CompletedTask;
}
