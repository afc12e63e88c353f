using Vessick.DataManagement;

namespace Vessick.CloudSaves
{
    /// <summary>What a cloud entry mirrors.</summary>
    public enum CloudSaveDataType
    {
        Plovent = 0,
        PlayerPref = 1,
    }

    public enum DisableCloudSaveReason
    {
        None = 0,
        Unknown = 1,
        MoreThanOneDevice = 2,
        Disabled = 3,
        NetworkError = 4,
        NoInternetConnection = 5,
        AuthenticationFailed = 6,
        NotFound = 7,
        UserIdMismatch = 8,
    }

    /// <summary>Mirrors the player's progress to the cloud; it never fails its callers.</summary>
    public interface ICloudSavesService : IService
    {
        bool CloudSavesResolved { get; set; }
        bool CloudSavesEnabledForUser { get; }

        /// <summary>Queues the entries and returns at once.</summary>
        void SaveValues(Dictionary<string, object> values);

        Task<Dictionary<string, string>> GetAllValues();
        Task<Dictionary<string, string>> GetValuesByKeys(HashSet<string> keys);
        Task<Dictionary<string, string>> GetValueByKey(string key);
        Task<DateTime?> GetLastSavedUTCTime();
        Task<string?> GetLastDeviceID();
    }

    /// <summary>Sends cloud entries in batches.</summary>
    public interface ICloudSavesCacheService : IService
    {
        Task SubmitData(Dictionary<string, object> data, Action<bool>? onComplete);
        Task Flush();
    }

    /// <summary>Names and encodes cloud entries.</summary>
    public static class CloudSaveHelpers
    {
        public static Dictionary<string, object> GenerateCloudSaveData(string dataId, byte[] bytes, CloudSaveDataType dataType, DataFormat format) => [];
    }

    /// <summary>The saves here and in the cloud differ, and the player must choose.</summary>
    public class CloudSavesFileConflictAction : BaseAction
    {
        public bool CanReadFromRemote { get; private set; }

        public void SetCanReadFromRemote(bool canReadFromRemote) => CanReadFromRemote = canReadFromRemote;

        public override void ResetAction() { }
    }
}

namespace Vessick.CloudSaves.Actions
{
    /// <summary>Nothing more is saved to the cloud until the next start.</summary>
    public class CloudSavesDisabledAction : BaseAction
    {
        public DisableCloudSaveReason DisableCloudSaveReason { get; private set; }

        public void Initialize(DisableCloudSaveReason reason) => DisableCloudSaveReason = reason;

        public override void ResetAction() => DisableCloudSaveReason = DisableCloudSaveReason.None;
    }
}
