/*
 * Loads, saves and deletes the player's cloud items, each through RequestUtils' authentication
 * check. A save is cut into chunks sent one after another; before each it waits for
 * CloudWriteHold, so a change of player cancels the rest, while chunks already sent stay written.
 */
using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;
using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>Reads and writes what the backend keeps for the player.</summary>
public class NexoCloudSavesClient : NetworkingSingleton<NexoCloudSavesClient>, ICloudSavesClient, INetworkingErrorHandler
{
    private const int _maxBatchSize = 20;

    /// <summary>Never raised: a save that fails is no reason to stop the game.</summary>
    public event Action<string>? OnFatalNetworkingError { add { } remove { } }

    private static ISaveItems Saves => Backend.Current.Saves;

    public Task<Dictionary<string, string>> LoadAllItemsAsync() => Load(() => Saves.LoadAll());

    public Task<Dictionary<string, string>> LoadItemsByKeysAsync(HashSet<string> keys) => Load(() => Saves.Load(keys));

    public async Task ForceSaveItemsAsync(Dictionary<string, object> data, CloudWriteTerms? terms = null)
    {
        Log.Info($"{nameof(NexoCloudSavesClient)} :: Saving {data.Count} items");
        var hold = CloudWriteHold.Current;
        // Fixed once, before the first wait, so that every chunk is held to the player for whom
        // the save began.
        var writer = terms?.Writer ?? hold.Writer;
        // The entries that belong together must fit into the first call. With 50 entries and
        // Together 25 the chunks are 25, 20 and 5; with Together 0 they are 20, 20 and 10.
        var first = Math.Max(_maxBatchSize, terms?.Together ?? 0);
        var index = 0;
        var expected = terms?.Expected ?? [];
        try
        {
            // Later chunks are read from data only when their turn comes, so the caller must not
            // change it before the task ends. Empty data makes no call.
            foreach (var chunk in data.Skip(first).Chunk(_maxBatchSize).Prepend([.. data.Take(first)]).Where(static chunk => chunk.Length > 0))
            {
                await hold.WaitForTurnOf(writer);
                Log.Info($"{nameof(NexoCloudSavesClient)} :: Posting chunk from index {index}, size {chunk.Length}");
                var items = chunk.ToDictionary();
                await RequestUtils.CallToNexoWithAuthCheck(() => Saves.Save(items, expected));
                // The next chunk is checked against the same keys, so those just written must now
                // expect the new value, or the save would conflict with itself. Values under
                // expected keys have to be strings.
                expected = [.. expected.Select(item => items.TryGetValue(item.Key, out var written) ? item with { Value = (string)written } : item)];
                index += chunk.Length;
            }
        }
        catch (BackendException failure) when (failure.Reason == BackendReason.Conflict && expected.Count > 0)
        {
            throw new NetworkingConflictException(failure.Message, failure);
        }
        catch (BackendException failure) when (failure.Area == BackendArea.Saves)
        {
            throw BackendFailures.OfCloudSave(failure);
        }
        Log.Info($"{nameof(NexoCloudSavesClient)} :: Finished saving {data.Count} items");
    }

    public Task ForceDeleteItemByKeyAsync(string key) => RequestUtils.CallToNexoWithAuthCheck(() => Saves.Delete(key));

    private static async Task<Dictionary<string, string>> Load(Func<Task<Dictionary<string, string>>> load)
    {
        try
        {
            return await RequestUtils.CallToNexoWithAuthCheck(load);
        }
        catch (BackendException failure) when (failure.Area == BackendArea.Saves)
        {
            throw BackendFailures.OfCloudSave(failure);
        }
    }
}
