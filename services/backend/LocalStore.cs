using Microsoft.Data.Sqlite;

namespace Services;

/// <summary>
/// The local server's one file, which several games may share; each names its device by a prefix. All of it happens on other threads
/// than the game's, one request after the other.
/// </summary>
internal sealed class LocalStore(string path, string devicePrefix) : IDisposable
{
    private const string Tables =
        """
        CREATE TABLE IF NOT EXISTS account (id TEXT PRIMARY KEY, name TEXT NOT NULL, login TEXT COLLATE NOCASE UNIQUE, password TEXT);
        CREATE TABLE IF NOT EXISTS link (
            identity INTEGER, holder TEXT, account TEXT NOT NULL REFERENCES account ON DELETE CASCADE, PRIMARY KEY (identity, holder));
        CREATE TABLE IF NOT EXISTS item (account TEXT REFERENCES account ON DELETE CASCADE, key TEXT, value TEXT NOT NULL, PRIMARY KEY (account, key));
        CREATE TABLE IF NOT EXISTS score (
            leaderboard TEXT, run TEXT, account TEXT REFERENCES account ON DELETE CASCADE,
            score REAL NOT NULL, metadata TEXT, updated TEXT NOT NULL, PRIMARY KEY (leaderboard, run, account));
        CREATE TABLE IF NOT EXISTS setting (key TEXT PRIMARY KEY, value TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS device (key TEXT PRIMARY KEY, value TEXT NOT NULL);
        """;

    /// <summary>Names all that is ever asked of the tables, and reads nothing.</summary>
    private const string Columns =
        """
        SELECT a.id, a.name, a.login, a.password, l.identity, l.holder, l.account, i.account, i.key, i.value,
            r.leaderboard, r.run, r.account, r.score, r.metadata, r.updated, s.key, s.value, d.key, d.value
        FROM account a, link l, item i, score r, setting s, device d LIMIT 0
        """;

    /// <summary>How long another game may keep the file to itself.</summary>
    private const int SecondsToWait = 3;

    private const int NotUnderstood = 1;
    private const int Busy = 5;
    private const int ReadOnly = 8;
    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    private readonly Lock _using = new();
    private SqliteConnection? _connection;
    private bool _isClosed;

    /// <summary>Told when the file could not be used and what became of it.</summary>
    public event Action<string>? Damaged;

    /// <summary>Told when the file was put aside for a new one.</summary>
    public event Action? Lost;

    /// <summary>Does something with the file that happens wholly or not at all. Damage that only this request meets costs the file, not the answer.</summary>
    public T Use<T>(Func<LocalStore, T> work)
    {
        lock (_using)
        {
            ObjectDisposedException.ThrowIf(_isClosed, this);
            _connection ??= Open();
            try
            {
                return Change(work);
            }
            catch (SqliteException failure) when (IsDamage(failure) || failure.SqliteErrorCode == ReadOnly)
            {
                _connection.Dispose();
                _connection = null;
                // What was opened on a disk that could not be written stays read-only, also when the disk is well again.
                _connection = Open(IsDamage(failure) ? failure : null);
                return Change(work);
            }
        }
    }

    public void Use(Action<LocalStore> work) => Use(file =>
    {
        work(file);
        return true;
    });

    /// <summary>The values stand for ?1, ?2 and so on.</summary>
    public int Run(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    public List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params ReadOnlySpan<object?> values)
    {
        using var command = Command(sql, values);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
        {
            try
            {
                rows.Add(row(reader));
            }
            catch (Exception damage) when (damage is FormatException or InvalidCastException or InvalidOperationException)
            {
                // A row of nonsense is lost, and no other with it.
            }
        }
        return rows;
    }

    /// <summary>One text, or none.</summary>
    public string? Text(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteScalar() as string;
    }

    /// <summary>What the device itself keeps: the server would not know it.</summary>
    public string? Remembered(string key) => RememberedForAll(devicePrefix + key);

    public void Remember(string key, string? value) => RememberForAll(devicePrefix + key, value);

    public string? RememberedForAll(string key) => Text("SELECT value FROM device WHERE key = ?1", key);

    public void RememberForAll(string key, string? value)
    {
        if (value is null)
            Run("DELETE FROM device WHERE key = ?1", key);
        else if (value != RememberedForAll(key))
            Run("REPLACE INTO device VALUES (?1, ?2)", key, value);
    }

    public void Dispose()
    {
        lock (_using)
        {
            _isClosed = true;
            _connection?.Dispose();
            _connection = null;
        }
    }

    /// <summary>Takes the right to write at once: two games that have both read already could not wait for each other.</summary>
    private static SqliteTransaction Begin(SqliteConnection connection)
    {
        try
        {
            return connection.BeginTransaction(deferred: false);
        }
        catch (SqliteException failure) when (failure.SqliteErrorCode == ReadOnly)
        {
            return connection.BeginTransaction(deferred: true);
        }
    }

    private static bool IsDamage(SqliteException failure) => failure.SqliteErrorCode is Corrupt or NotADatabase;

    private T Change<T>(Func<LocalStore, T> work)
    {
        using var change = Begin(_connection!);
        var result = work(this);
        change.Commit();
        return result;
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<object?> values)
    {
        var command = _connection!.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"?{i + 1}", values[i] ?? DBNull.Value);
        return command;
    }

    /// <summary>
    /// The game must start whatever happened to the file: the player's progress does not depend on it. A damaged one is put aside;
    /// where none can be written, the server forgets with the end of the game.
    /// </summary>
    private SqliteConnection Open(SqliteException? damage = null)
    {
        try
        {
            return damage is null ? OpenFile() : Replace(damage);
        }
        catch (Exception failure) when (failure is SqliteException { SqliteErrorCode: not Busy } || FileTroubles.IsRefusal(failure))
        {
            Damaged?.Invoke($"The server's file {path} cannot be used; scores are forgotten at the end of the game: {failure.Message}");
            return Open(":memory:");
        }
    }

    private SqliteConnection OpenFile()
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            return Open(path);
        }
        catch (SqliteException failure) when (IsDamage(failure))
        {
            return Replace(failure);
        }
    }

    private SqliteConnection Replace(SqliteException damage)
    {
        File.Move(path, path + ".damaged", overwrite: true);
        Damaged?.Invoke($"The server's file was damaged and lies now in {path}.damaged: {damage.Message}");
        Lost?.Invoke();
        return Open(path);
    }

    private static SqliteConnection Open(string source)
    {
        var settings = new SqliteConnectionStringBuilder { DataSource = source, Pooling = false, ForeignKeys = true, DefaultTimeout = SecondsToWait };
        // The first connection starts a timer that runs as long as the process, and would keep the game that asked for it.
        using var detached = ExecutionContext.SuppressFlow();
        var connection = new SqliteConnection(settings.ToString());
        try
        {
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = Tables;
            command.ExecuteNonQuery();
            command.CommandText = Columns;
            command.ExecuteNonQuery();
            // A view may have no end, and would be read to it.
            command.CommandText = "SELECT name || ' is no table of the server' FROM sqlite_master WHERE type IN ('view', 'trigger')";
            if (command.ExecuteScalar() is string stranger)
                throw new SqliteException(stranger, Corrupt);
            // Damage behind the head of the file would otherwise show only in the request that meets it.
            command.CommandText = "PRAGMA integrity_check(1)";
            return command.ExecuteScalar() is string and not "ok" and var finding ? throw new SqliteException(finding, Corrupt) : connection;
        }
        catch (SqliteException failure)
        {
            connection.Dispose();
            if (failure.SqliteErrorCode == NotUnderstood)
                throw new SqliteException(failure.Message, Corrupt);
            throw;
        }
    }
}
