namespace Vessick.CloudSaves.CloudResults;

public enum CloudLoadResult
{
    Undetermined = 0,
    DisabledError = 1,
    NetworkLoadError = 2,
    Filter = 3,
    PloventLoad = 4,
    PloventLoadError = 5,
    PlayerPrefLoad = 6,
    PlayerPrefLoadError = 7,
    CantLocateLastDeviceIDError = 8,
    FileConflictDetected = 9,
    Success = 10,
}

public enum CloudDeleteResult
{
    Undetermined = 0,
    DisabledError = 1,
    UnknownError = 2,
    UnauthorizedError = 3,
    DeleteInProgress = 4,
    DeleteComplete = 5,
    Success = 6,
}

/// <summary>How some work with the cloud has gone; its first failure stays.</summary>
public abstract class CloudResultValue<T> where T : struct, Enum
{
    public T Value { get; private set; }

    public static implicit operator T(CloudResultValue<T> result) => result.Value;

    public void SetResult(T value)
    {
        if (!IsFailure())
            Value = value;
    }

    public bool IsFailure() => GetDisableCloudSaveReason() != DisableCloudSaveReason.None;

    public abstract DisableCloudSaveReason GetDisableCloudSaveReason();

    public override string ToString() => Value.ToString();
}

public class CloudLoadResultValue : CloudResultValue<CloudLoadResult>
{
    /// <summary>The copy came, but cannot be used.</summary>
    public bool IsReadRemoteSaveError() => Value is CloudLoadResult.PloventLoadError or CloudLoadResult.PlayerPrefLoadError or CloudLoadResult.CantLocateLastDeviceIDError;

    public override DisableCloudSaveReason GetDisableCloudSaveReason() => Value switch
    {
        CloudLoadResult.DisabledError => DisableCloudSaveReason.Disabled,
        CloudLoadResult.NetworkLoadError => DisableCloudSaveReason.NetworkError,
        _ => IsReadRemoteSaveError() ? DisableCloudSaveReason.Unknown : DisableCloudSaveReason.None,
    };
}

public class CloudDeleteResultValue : CloudResultValue<CloudDeleteResult>
{
    public override DisableCloudSaveReason GetDisableCloudSaveReason() => Value switch
    {
        CloudDeleteResult.DisabledError => DisableCloudSaveReason.Disabled,
        CloudDeleteResult.UnknownError => DisableCloudSaveReason.Unknown,
        CloudDeleteResult.UnauthorizedError => DisableCloudSaveReason.AuthenticationFailed,
        _ => DisableCloudSaveReason.None,
    };
}
