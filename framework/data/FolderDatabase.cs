namespace Marrowby.Assets;

/// <summary>A database that takes in what else lies in its content folder, so that nobody keeps a list by hand.</summary>
public interface IFolderDatabase
{
    void Gather(IReadOnlyList<object> records);
}

/// <summary>Finds the databases of the content by their folder: "database:main" is the one that lies in "main".</summary>
public static class FolderDatabases
{
    public const string Kind = "database";

    public static void Register(AssetSystem assets)
    {
        var known = new Dictionary<string, object?>(StringComparer.Ordinal);
        assets.Register(Kind, folder =>
        {
            // Once for each folder: the database keeps what it took in.
            if (known.TryGetValue(folder, out var database))
                return database;
            var records = assets.Records(folder);
            database = records.FirstOrDefault(record => record is SimpleDatabase or IFolderDatabase);
            (database as IFolderDatabase)?.Gather(records);
            return known[folder] = database;
        });
    }

    public static AssetReference<TDatabase> Reference<TDatabase>(string folder) where TDatabase : class => new($"{Kind}:{folder}");
}
