/*
 * Plays the cloud's part on the local disk: each key is one text file in the current user's folder
 * below the game's data folder. The key-based calls find their files through PathOf, which creates
 * that folder on the way, so even a load leaves one behind. Loads and deletes let a frame pass
 * first, while a save waits for its turn at CloudWriteHold and checks the caller's terms before it
 * writes. Nothing is kept in memory between calls.
 */
using System.Text.Json;
using Harrowdell.Networking.AmbrelGameServices;
using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;

namespace Vessick.Networking.CloudSaves;

/// <summary>Keeps each cloud entry as a text file in the player's folder, in place of the backend.</summary>
public class LocalMockCloudSavesClient : ICloudSavesClient, INetworkingErrorHandler
{
    public const string localCloudSavesPath = "_LocalCloudSaves";

    private const string format = ".txt";

    /// <summary>Never raised.</summary>
    public event Action<string>? OnFatalNetworkingError { add { } remove { } }

    public async Task<Dictionary<string, string>> LoadAllItemsAsync()
    {
        await GameTime.NextFrame();
        // Only the last extension is cut off, which undoes PathOf: the key "a.b" is stored as
        // "a.b.txt" and comes back as "a.b".
        var items = Directory.GetFiles(GetDirectoryPathAndIfNotExists()).ToDictionary(static path => Path.GetFileNameWithoutExtension(path), File.ReadAllText);
        Log.Info($"{nameof(LocalMockCloudSavesClient)}:{nameof(LoadAllItemsAsync)} :: Loaded {items.Count} items");
        return items;
    }

    public async Task<Dictionary<string, string>> LoadItemsByKeysAsync(HashSet<string> keys)
    {
        await GameTime.NextFrame();
        // Keys without a file are left out of the result, so the caller has to expect fewer
        // entries than it asked for.
        var items = keys.Where(static key => File.Exists(PathOf(key))).ToDictionary(static key => key, static key => File.ReadAllText(PathOf(key)));
        Log.Info($"{nameof(LocalMockCloudSavesClient)}:{nameof(LoadItemsByKeysAsync)} :: Loaded {items.Count}");
        return items;
    }

    /// <summary>A value that is no text is kept as JSON, as the backend keeps it.</summary>
    public async Task ForceSaveItemsAsync(Dictionary<string, object> data, CloudWriteTerms? terms = null)
    {
        Log.Info($"{nameof(LocalMockCloudSavesClient)}:{nameof(ForceSaveItemsAsync)} :: Saving {data.Count} items");
        await CloudWriteHold.Current.WaitForTurnOf(terms?.Writer ?? CloudWriteHold.Current.Writer);
        // The comparison follows the wait, since the files may change during it, and precedes the
        // first write, so a conflict leaves them untouched. A guard without a file passes,
        // whatever value was expected.
        foreach (var (guard, expected) in terms?.Expected ?? [])
            if (File.Exists(PathOf(guard)) && File.ReadAllText(PathOf(guard)) != expected)
                throw new NetworkingConflictException($"{guard} has changed.");
        foreach (var (key, value) in data)
            File.WriteAllText(PathOf(key), value as string ?? JsonSerializer.Serialize(value));
    }

    public async Task ForceDeleteItemByKeyAsync(string key)
    {
        Log.Info($"{nameof(LocalMockCloudSavesClient)}:{nameof(ForceDeleteItemByKeyAsync)} :: Deleting key {key}");
        await GameTime.NextFrame();
        // File.Delete accepts a missing file but not a missing folder; PathOf has just created the
        // folder, so deleting an unknown key succeeds.
        File.Delete(PathOf(key));
    }

    /// <summary>No server deletes these copies with their account.</summary>
    public static void DeleteAll()
    {
        try
        {
            // Directory.Delete throws on a missing folder. Root holds the folders of all users,
            // not just the current one's.
            if (Directory.Exists(Root))
                Directory.Delete(Root, recursive: true);
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            Log.Warning($"{localCloudSavesPath} could not be deleted: {refusal.Message}");
        }
    }

    private static string Root => Path.Combine(GameHost.Current.DataFolder, localCloudSavesPath);

    private static string PathOf(string key) => GetSaveFilePath(GetDirectoryPathAndIfNotExists(), key);

    /// <summary>
    /// Directory parts are cut from the key: "a/b" becomes "b.txt" in the given directory.
    /// </summary>
    private static string GetSaveFilePath(string directory, string name) => Path.Combine(directory, Path.GetFileName(name + format));

    private static string GetDirectoryPathAndIfNotExists() => Directory.CreateDirectory(
        Path.Combine(Root, Path.GetFileName(NetworkInitializer.AuthenticationClient?.UserId ?? ""))).FullName;
}
