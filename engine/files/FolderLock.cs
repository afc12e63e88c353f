namespace Engine;

/// <summary>Keeps a second copy of the program out of a player's folder. The system lets go of it however the program ends.</summary>
public sealed class FolderLock : IDisposable
{
    public const string FileName = "lock";

    private readonly IDisposable? _file;

    private FolderLock(IDisposable? file) => _file = file;

    /// <summary>None when somebody else holds the folder. One that cannot be written needs no lock: nobody can spoil it.</summary>
    public static FolderLock? TryTake(string folder)
    {
        var path = Path.Combine(folder, FileName);
        try
        {
            Directory.CreateDirectory(folder);
            return new FolderLock(File.OpenHandle(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None));
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            return refusal is IOException && File.Exists(path) ? null : new FolderLock(null);
        }
    }

    public void Dispose() => _file?.Dispose();
}
