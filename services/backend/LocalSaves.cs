/*
 * Turns each request for saved items into SQL on the item table and hands it to accounts.Ask,
 * which supplies the file and the player whose rows are meant. Texts are stored as they are and
 * other values as JSON, so loading gives back plain strings.
 */
using System.Text.Json;

namespace Services;

/// <summary>The players' saved items in the local server's file.</summary>
internal sealed class LocalSaves(LocalAccounts accounts) : ISaveItems
{
    public Task<Dictionary<string, string>> LoadAll() => accounts.Ask(BackendArea.Saves, (file, player) =>
        file.Read("SELECT key, value FROM item WHERE account = ?1 ORDER BY key", row => KeyValuePair.Create(row.GetString(0), row.GetString(1)), player).ToDictionary());

    public Task<Dictionary<string, string>> Load(IReadOnlyCollection<string> keys)
    {
        // Copied because the work may run after the caller has changed its collection.
        string[] asked = [.. keys];
        return accounts.Ask(BackendArea.Saves, (file, player) =>
        {
            var found = new Dictionary<string, string>();
            // A key without a row is left out of the result; one asked twice fills the same entry.
            foreach (var key in asked)
                if (Find(file, player, key) is { } value)
                    found[key] = value;
            return found;
        });
    }

    public Task Save(IReadOnlyDictionary<string, object> items, params IReadOnlyList<ExpectedItem> expected)
    {
        // Made into texts now: the caller may change them as soon as this returns.
        var texts = items.Select(item => (item.Key, Value: item.Value as string ?? JsonSerializer.Serialize(item.Value))).ToList();
        // All expectations are checked before the first write. Held "7" against expected "5" is a
        // conflict, but an item with no row passes. Sum is what runs the writes.
        return accounts.Ask(BackendArea.Saves, (file, player) =>
            expected.FirstOrDefault(item => Find(file, player, item.Key) is { } held && held != item.Value) is { Key: { } changed }
                ? throw new BackendException(BackendArea.Saves, BackendReason.Conflict, $"{changed} has changed.")
                : texts.Sum(item => file.Run("REPLACE INTO item VALUES (?1, ?2, ?3)", player, item.Key, item.Value)));
    }

    /// <summary>
    /// Deleting a missing key affects zero rows and is no error.
    /// </summary>
    public Task Delete(string key) => accounts.Ask(BackendArea.Saves, (file, player) => file.Run("DELETE FROM item WHERE account = ?1 AND key = ?2", player, key));

    private static string? Find(LocalStore file, string player, string key) => file.Text("SELECT value FROM item WHERE account = ?1 AND key = ?2", player, key);
}
