namespace Vessick.DataManagement;

/// <summary>
/// The only way to the save files: bytes by name and postfix in one folder, never half-written. Errors are logged and
/// passed on unless an operation answers them.
/// </summary>
public interface ISaveFileManager
{
    /// <summary>Notes the present as the time of the last save.</summary>
    void UpdateLastSavedDateTime();

    /// <summary>The time of the last save in UTC, or none when it was never noted or cannot be read.</summary>
    DateTime? GetLastSavedDateTime();

    bool FileExists(string fileName, string postFix);

    void SaveToFile(string fileName, string postFix, ReadOnlySpan<byte> data);

    /// <summary>
    /// Writes files while the game goes on, all of them or none, and notes the time. The task tells which it was. Every other
    /// operation waits for it, so that nobody finds an older state than the one saved last.
    /// </summary>
    Task SaveInBackground(IReadOnlyList<SaveFile> files);

    /// <summary>The path the store would use, or the empty string for a name the platform forbids.</summary>
    string PreviewFilePath(string fileName, string postFix);

    /// <summary>The file's bytes; nothing when neither it nor a copy that a crash left behind exists.</summary>
    byte[]? ReadFromFile(string fileName, string postFix);

    void SetSaveFilePostFix(string postFix);

    /// <summary>Deletes the file and the copies a crash may have left.</summary>
    void Delete(string fileName, string postFix);

    /// <summary>Deletes the save folder with everything in it.</summary>
    void DeleteAll();

    void CopyFileValue(string sourcePath, string targetPath);

    /// <summary>False at the first file that cannot be deleted; the files before it stay deleted.</summary>
    bool DeleteFilesByPaths(IEnumerable<string> paths);

    /// <summary>The paths of all files whose names end in the postfix: ".bin" also finds "User.local.bin".</summary>
    List<string> GetFilePathsWithPostFix(string postFix);

    /// <summary>Moves the source over the target; the target's former content is at the backup path until that is done.</summary>
    void ReplaceWithBackupThenDelete(string sourcePath, string targetPath, string backupPath);
}
