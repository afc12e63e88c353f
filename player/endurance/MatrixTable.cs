using System.Text.RegularExpressions;

namespace Headless;

/// <summary>What the matrix opens and lets happen: "matrix.txt", which explains itself.</summary>
internal sealed class MatrixTable
{
    private readonly Dictionary<string, string[]> _ways = [];
    private readonly List<Exemption> _exemptions = [];

    public MatrixTable()
    {
        using var file = new StreamReader(typeof(MatrixTable).Assembly.GetManifestResourceStream("matrix.txt")!);
        while (file.ReadLine() is { } line)
            if (line.Length > 0 && line[0] != '#')
                Read(line.Split('|', StringSplitOptions.TrimEntries));
    }

    public List<Guest> Guests { get; } = [];

    public List<Row> Rows { get; } = [];

    public List<Column> Columns { get; } = [];

    /// <summary>Whether the table knows why this is no fault.</summary>
    public bool IsInnocent(Row row, Column column, string fault) =>
        _exemptions.Exists(known => known.Rows.IsMatch(row.Name) && known.Columns.IsMatch(column.Name) && fault.Contains(known.Fault, StringComparison.Ordinal));

    /// <summary>For a pattern that must fit a whole name.</summary>
    public static Regex Names(string pattern) => new($"^({pattern})$");

    private void Read(string[] parts)
    {
        var (kind, name) = parts[0].Split(' ') switch { [var first, var second] => (first, second), _ => throw new PlayerException("What is " + parts[0]) };
        switch (kind)
        {
            case "way": _ways[name] = Steps(parts[1]); break;
            case "player": Guests.Add(new Guest(name, parts[1], Steps(parts[2]), Steps(parts.ElementAtOrDefault(3)))); break;
            case "row": Rows.Add(new Row(name, Guests.Find(guest => guest.Name == parts[1])!, Steps(parts[2]), Steps(parts.ElementAtOrDefault(3)))); break;
            case "column": Columns.Add(new Column(name, Steps(parts[1]), Words(parts.ElementAtOrDefault(2)), Steps(parts.ElementAtOrDefault(3)))); break;
            case "innocent": _exemptions.Add(new Exemption(Names(name), Names(parts[1]), parts[2])); break;
            default: throw new PlayerException($"What is a {kind}?");
        }
    }

    private string[] Steps(string? text)
    {
        var steps = (text ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).SelectMany(step => _ways.GetValueOrDefault(step, [step])).ToList();
        for (var i = steps.Count - 1; i >= 0; i--)
            if (steps[i].StartsWith("tap ", StringComparison.Ordinal) && steps.ElementAtOrDefault(i + 1)?.StartsWith("wait ", StringComparison.Ordinal) != true)
                steps.Insert(i + 1, "wait 1");
        return [.. steps];
    }

    private static string[] Words(string? text) => (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Somebody whose folder all cells of some rows begin with.</summary>
    /// <param name="Before">The player whose folder this one goes on with; empty for a new one.</param>
    /// <param name="Steps">How the folder came about.</param>
    /// <param name="Return">What each cell begins with.</param>
    internal sealed record Guest(string Name, string Before, string[] Steps, string[] Return);

    internal sealed record Row(string Name, Guest Guest, string[] Steps, string[] Presses);

    internal sealed record Column(string Name, string[] Steps, string[] Expected, string[] Before);

    private sealed record Exemption(Regex Rows, Regex Columns, string Fault);
}
