namespace Vessick.CloudSaves.CloudBehaviours;

/// <summary>
/// Replaces the save files by the cloud's in steps, each of which is noted on the disk before it begins. Whoever finds a step that was
/// cut off goes back to the old tower, up to the note of the last step: that one is written together with the new preferences.
/// </summary>
public class CloudFileWriter(ICloudSavesService cloudSavesService, ISaveFileManager saveFileManager) : CloudBehaviour(cloudSavesService)
{
    public const string LOCAL_POSTFIX = ".local";
    public const string REMOTE_POSTFIX = ".remote";
    public const string BINARY_POSTFIX = ".bin";

    private const string Local = LOCAL_POSTFIX + BINARY_POSTFIX;
    private const string Remote = REMOTE_POSTFIX + BINARY_POSTFIX;

    public enum Status
    {
        COPYING_LOCAL_SAVES = 0,
        WRITING_CLOUD_SAVES_INTO_LOCAL = 1,
        DELETING_INITIAL_LOCAL_SAVES = 2,
        REMOVING_REMOTE_POSTFIX = 3,
        FINAL_CLEANUP = 4,
        SUCCESS = 5,
    }

    public static Status StoredStatus => (Status)QvPlayerPrefs.GetInt(CloudSavePrefNames.CurrentCloudSaveFileWritingStatus, (int)Status.SUCCESS);

    /// <summary>Must come before the first record is read. A folder that holds parts of two towers and cannot be put right is not played.</summary>
    public static void RepairAtStart(ISaveFileManager files)
    {
        if (!AttemptCleanUpFolderFromPreviousOperation(files) && StoredStatus > Status.WRITING_CLOUD_SAVES_INTO_LOCAL)
            throw new LockedSaveException(new IOException("The save files were being replaced by the cloud's, and cannot be put right."));
    }

    /// <summary>Takes the change to the preferences that belongs to the new files.</summary>
    public bool AttemptSafelyOverwriteLocalSaveWithCloudSave(List<(string name, byte[] data)> groups, Action? changePreferences = null)
    {
        var isReplaced = Check(nameof(AttemptCleanUpFolderFromPreviousOperation), AttemptCleanUpFolderFromPreviousOperation(saveFileManager))
            && Check(nameof(AttemptDuplicateOriginalFilesWithLocalPostfix), AttemptDuplicateOriginalFilesWithLocalPostfix())
            && Check(nameof(AttemptWriteRemoteFilesIntoLocalFolder), AttemptWriteRemoteFilesIntoLocalFolder(groups))
            && Check(nameof(AttemptDeleteOriginalFiles), AttemptDeleteOriginalFiles())
            && Check(nameof(AttemptRemoveRemotePostfixFromRemoteFiles), AttemptRemoveRemotePostfixFromRemoteFiles())
            && Begin(Status.FINAL_CLEANUP, SaveDoubt.ForgetGroups + changePreferences);
        RepairAtStart(saveFileManager);
        if (isReplaced)
            Log.Info("CloudFileWriter :: Successfully wrote cloud save files to local device.");
        return isReplaced;
    }

    public bool AttemptDuplicateOriginalFilesWithLocalPostfix() =>
        AttemptCleanTempFiles(saveFileManager) && Begin(Status.COPYING_LOCAL_SAVES) && BinaryFolderHelper.CopyFilesToPostFix(BINARY_POSTFIX, Local, saveFileManager);

    public bool AttemptWriteRemoteFilesIntoLocalFolder(List<(string name, byte[] data)> groups) =>
        Begin(Status.WRITING_CLOUD_SAVES_INTO_LOCAL) && BinaryFolderHelper.WriteFilesFromByteArrays(groups, Remote, saveFileManager);

    public bool AttemptDeleteOriginalFiles() =>
        Begin(Status.DELETING_INITIAL_LOCAL_SAVES) && saveFileManager.DeleteFilesByPaths(GetOriginalBinaryFiles(saveFileManager));

    public bool AttemptRemoveRemotePostfixFromRemoteFiles() =>
        Begin(Status.REMOVING_REMOTE_POSTFIX) && BinaryFolderHelper.ReplaceFilesToPostFix(Remote, BINARY_POSTFIX, saveFileManager);

    /// <summary>Leaves one whole tower in the folder, and nothing of the other.</summary>
    public static bool AttemptCleanUpFolderFromPreviousOperation(ISaveFileManager files)
    {
        var status = StoredStatus;
        if (status == Status.SUCCESS)
            return true;
        if (!Enum.IsDefined(status))
        {
            Log.Info($"{nameof(CloudFileWriter)} :: {nameof(AttemptCleanUpFolderFromPreviousOperation)} - Unrecognised previous file writing status {status}, skipping folder cleanup.");
            QvPlayerPrefs.DeleteKey(CloudSavePrefNames.CurrentCloudSaveFileWritingStatus);
            return true;
        }
        var isWhole = status switch
        {
            // Noted before the copies go: whoever is cut off among those must not take the rest for the tower.
            Status.DELETING_INITIAL_LOCAL_SAVES or Status.REMOVING_REMOTE_POSTFIX => AttemptRestoreLocalDataFromTempFiles(files) && Begin(Status.COPYING_LOCAL_SAVES),
            Status.FINAL_CLEANUP => AttemptDeleteLocalFiles(files),
            _ => true,
        };
        return isWhole && AttemptCleanTempFiles(files) && Begin(Status.SUCCESS);
    }

    private static bool Begin(Status step, Action? change = null) => Preferences.TryCommit(() =>
    {
        change?.Invoke();
        QvPlayerPrefs.SetInt(CloudSavePrefNames.CurrentCloudSaveFileWritingStatus, (int)step);
    });

    private static bool Check(string step, bool hasWorked)
    {
        if (!hasWorked)
            Log.Error($"The {step} method failed to complete successfully within the {nameof(AttemptSafelyOverwriteLocalSaveWithCloudSave)} method.");
        return hasWorked;
    }

    private static List<string> GetOriginalBinaryFiles(ISaveFileManager files) => files.GetFilePathsWithPostFix(BINARY_POSTFIX)
        .FindAll(static path => !path.EndsWith(Local, StringComparison.Ordinal) && !path.EndsWith(Remote, StringComparison.Ordinal));

    /// <summary>Everything from which a damaged file would be mended still holds the old tower, and the notes speak of its copies.</summary>
    private static bool AttemptDeleteLocalFiles(ISaveFileManager files) =>
        Array.TrueForAll([".json", SaveFileManager.OLD_POSTFIX, SaveFileManager.NEW_POSTFIX, OwnCopies.FileName + OwnCopies.FilePostfix], postFix => BinaryFolderHelper.DeleteFilesWithPostFix(postFix, files))
        && files.DeleteFilesByPaths(new[] { Path.Combine(files.PreviewFilePath("", ""), SaveBackup.RelativePath) }.Where(File.Exists));

    private static bool AttemptRestoreLocalDataFromTempFiles(ISaveFileManager files) =>
        files.DeleteFilesByPaths([.. GetOriginalBinaryFiles(files), .. files.GetFilePathsWithPostFix(BINARY_POSTFIX + SaveFileManager.NEW_POSTFIX)])
        && BinaryFolderHelper.CopyFilesToPostFix(Local, BINARY_POSTFIX, files);

    private static bool AttemptCleanTempFiles(ISaveFileManager files) =>
        BinaryFolderHelper.DeleteFilesWithPostFix(Local, files) && BinaryFolderHelper.DeleteFilesWithPostFix(Remote, files);
}
