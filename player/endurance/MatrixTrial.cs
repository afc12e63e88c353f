using System.Collections.Concurrent;

namespace Headless;

/// <summary>Whatever is open, whatever comes due: plays every row of the table with every column, and judges each of these cells by itself.</summary>
public sealed class MatrixTrial(TextWriter output)
{
    private readonly MatrixTable _table = new();

    /// <summary>Takes the patterns of the rows and columns that are wanted, or all. Returns what went wrong, with the names to play it again.</summary>
    public List<string> Run(string[] patterns)
    {
        var (rows, columns) = (MatrixTable.Names(patterns.ElementAtOrDefault(0) ?? ".*"), MatrixTable.Names(patterns.ElementAtOrDefault(1) ?? ".*"));
        var cells = _table.Columns.Where(column => columns.IsMatch(column.Name))
            .SelectMany(column => _table.Rows.Where(row => rows.IsMatch(row.Name)).Select(row => (Row: row, Column: column))).ToList();
        var work = Directory.CreateTempSubdirectory("matrix").FullName;
        var faults = new ConcurrentBag<string>();
        try
        {
            foreach (var guest in _table.Guests)
                Prepare(guest, work);
            Parallel.ForEach(Partitioner.Create(cells, EnumerablePartitionerOptions.NoBuffering), DoubleClickTrial.OnePerCore, cell =>
            {
                var folder = Path.Combine(work, $"{cell.Row.Name} {cell.Column.Name}");
                Folders.Copy(Path.Combine(work, cell.Row.Guest.Name), folder);
                var played = new MatrixCell(cell.Row, cell.Column, folder);
                played.Play();
                Directory.Delete(folder, recursive: true);
                var found = played.Faults.FindAll(fault => !_table.IsInnocent(cell.Row, cell.Column, fault));
                if (found.Count > 0)
                    faults.Add($"{cell.Row.Name} {cell.Column.Name}\n   {string.Join("\n   ", found)}\n   ({played.Story})");
            });
        }
        finally
        {
            Directory.Delete(work, recursive: true);
        }
        output.WriteLine($"{cells.Count} cells were played, {faults.Count} have faults.");
        return [.. faults.Order(StringComparer.Ordinal)];
    }

    private static void Prepare(MatrixTable.Guest guest, string work)
    {
        var folder = Path.Combine(work, guest.Name);
        Directory.CreateDirectory(folder);
        if (guest.Before.Length > 0)
            Folders.Copy(Path.Combine(work, guest.Before), folder);
        using var player = new Player(folder, Player.StartTaught);
        var commands = new Commands(player, TextWriter.Null);
        Array.ForEach(guest.Steps, commands.Run);
    }
}
