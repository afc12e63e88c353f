/*
 * Yields named ways to damage a SQLite file, as actions to be run later. Of reads size, tables and
 * columns at one path, while an action harms the file whose path it is given, so a copy can suffer
 * while the pattern stays whole.
 */
using Microsoft.Data.Sqlite;

namespace Headless;

/// <summary>What can become of the local server's file: a sector that is lost, columns that hold nonsense, tables without an end.</summary>
internal static class ServerFileHarms
{
    private const int Sector = 512;

    /// <summary>
    /// They go into the statement as they stand, so each brings its own quotes.
    /// </summary>
    private static readonly string[] Nonsense = ["''", "'{\"rubbish'", "x'00ff'", "'9999999999999999999'"];

    public static IEnumerable<(string Name, Action<string> Do)> Of(string path)
    {
        for (var at = 0; at < new FileInfo(path).Length; at += Sector)
        {
            // All rounds share the loop's variable; an action run later would find it moved on.
            var from = at;
            yield return ($"without the sector at {from}", file => Spoil(file, from));
        }
        // OR IGNORE passes over rows that would break a unique key; they keep their value.
        foreach (var (table, column) in ColumnsOf(path))
            foreach (var value in Nonsense)
                yield return ($"with {value} as every {table}.{column}", file => Change(file, $"UPDATE OR IGNORE {table} SET {column} = {value}"));
        // The view takes the table's name, and its rows never end: a, ax, axx.
        foreach (var table in ColumnsOf(path).Select(static column => column.Table).Distinct())
            yield return ($"with an endless {table}", file => Change(file,
                $"""
                ALTER TABLE {table} RENAME TO former;
                CREATE VIEW {table} AS WITH RECURSIVE r(key, value) AS (SELECT 'a', 'b' UNION ALL SELECT key || 'x', value FROM r) SELECT * FROM r;
                """));
    }

    private static List<(string Table, string Column)> ColumnsOf(string path)
    {
        using var file = Open(path);
        using var command = file.CreateCommand();
        command.CommandText = "SELECT t.name, c.name FROM sqlite_master t, pragma_table_info(t.name) c WHERE t.type = 'table'";
        using var reader = command.ExecuteReader();
        var columns = new List<(string, string)>();
        while (reader.Read())
            columns.Add((reader.GetString(0), reader.GetString(1)));
        return columns;
    }

    private static void Spoil(string path, int from)
    {
        // OpenWrite does not truncate: what lies around the sector stays.
        using var file = File.OpenWrite(path);
        file.Position = from;
        file.Write(new byte[Sector]);
    }

    private static void Change(string path, string sql)
    {
        using var file = Open(path);
        using var command = file.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private static SqliteConnection Open(string path)
    {
        // Unpooled, so that disposing lets go of the file; no foreign key hinders an update.
        var file = new SqliteConnection($"Data Source={path};Pooling=False;Foreign Keys=False");
        file.Open();
        return file;
    }
}
