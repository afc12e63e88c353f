namespace Vessick.DataManagement;

/// <summary>Works on whole sets of save files by their postfix, as the exchange with the cloud's copies needs it.</summary>
public static class BinaryFolderHelper
{
    public const string OLD_POSTFIX = SaveFileManager.OLD_POSTFIX;

    public static List<string> GetFilePathsWithPostFix(string postFix, ISaveFileManager saveFileManager) => saveFileManager.GetFilePathsWithPostFix(postFix);

    /// <summary>False at the first failure; later files are not written.</summary>
    public static bool WriteFilesFromByteArrays(IEnumerable<(string name, byte[] data)> files, string postFix, ISaveFileManager saveFileManager) =>
        ForEach(files, file => saveFileManager.SaveToFile(file.name, postFix, file.data));

    public static bool DeleteFilesByPaths(IEnumerable<string> paths, ISaveFileManager saveFileManager) => saveFileManager.DeleteFilesByPaths(paths);

    public static bool DeleteFilesWithPostFix(string postFix, ISaveFileManager saveFileManager) =>
        saveFileManager.DeleteFilesByPaths(saveFileManager.GetFilePathsWithPostFix(postFix));

    /// <summary>Copies every file of one postfix to its name with the other; false at the first failure.</summary>
    public static bool CopyFilesToPostFix(string currentPostFix, string newPostFix, ISaveFileManager saveFileManager) =>
        ForEach(saveFileManager.GetFilePathsWithPostFix(currentPostFix),
            source => saveFileManager.CopyFileValue(source, WithPostFix(source, currentPostFix, newPostFix)));

    /// <summary>Renames every file of one postfix to the other, over what was there; false at the first failure.</summary>
    public static bool ReplaceFilesToPostFix(string currentPostFix, string newPostFix, ISaveFileManager saveFileManager) =>
        ForEach(saveFileManager.GetFilePathsWithPostFix(currentPostFix), source =>
        {
            var target = WithPostFix(source, currentPostFix, newPostFix);
            saveFileManager.CopyFileValue(source, target);
            saveFileManager.ReplaceWithBackupThenDelete(source, target, source + OLD_POSTFIX);
        });

    /// <summary>Changes the name only: a folder may be called anything.</summary>
    private static string WithPostFix(string path, string currentPostFix, string newPostFix) =>
        Path.Combine(Path.GetDirectoryName(path)!, Path.GetFileName(path).Replace(currentPostFix, newPostFix, StringComparison.Ordinal));

    /// <summary>The store has logged the failure already.</summary>
    private static bool ForEach<T>(IEnumerable<T> items, Action<T> work)
    {
        try
        {
            foreach (var item in items)
                work(item);
            return true;
        }
        catch (Exception exception) when (FileTroubles.IsRefusal(exception))
        {
            return false;
        }
    }
}
