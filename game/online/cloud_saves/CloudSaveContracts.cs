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
    public interface ICloudSavesService : IService, ISaveMirror
    {
        bool CloudSavesResolved { get; set; }
        bool CloudSavesEnabledForUser { get; }

        /// <summary>Whether what is saved now is meant to reach the cloud; otherwise it is dropped.</summary>
        bool CanSave { get; }

        CloudDisabler cloudDisabler { get; }
        CloudFileWriter cloudFileWriter { get; }
        CloudLoader cloudLoader { get; }
        ValidCloudLoadConditions cloudLoadConditions { get; }
        OwnCopies ownCopies { get; }

        /// <summary>The cloud has refused a write: another device has written there since.</summary>
        event Action? TakenOver;

        void HandleCloudSaveExceptionAndDisable(Exception? e, bool logException);
        void AddExternalCloudBehaviour(CloudBehaviour behaviour);
        TCloudBehaviour? GetExternalCloudBehaviour<TCloudBehaviour>() where TCloudBehaviour : CloudBehaviour;

        /// <summary>Queues the entries and returns at once.</summary>
        void SaveValues(Dictionary<string, object> values);

        /// <summary>Puts this machine's whole tower in place of the copy that was seen in the cloud: the player has chosen so.</summary>
        void TakeOver();

        /// <summary>Reads that fail answer as if the cloud held nothing, but for this one: it answers none.</summary>
        Task<Dictionary<string, string>?> TryGetValuesByKeys(HashSet<string> keys);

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

        /// <summary>Nothing waits and nothing is on its way.</summary>
        bool IsIdle { get; }

        /// <summary>Forgets what waits, for a whole copy that follows. From now on the entries are the player's who is signed in.</summary>
        void BeginCopy();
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
