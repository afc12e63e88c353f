using System.Globalization;
using System.Text;
using Vessick.DataManagement;

namespace Tests.Framework;

public sealed class SaveFileManagerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("valkorim-saves-").FullName;
    private readonly GameHost _host = new();
    private readonly List<LogEntry> _log = [];
    private readonly SaveFileManager _files;

    public SaveFileManagerTests()
    {
        _host.Logged += _log.Add;
        _files = new SaveFileManager(_folder);
    }

    public void Dispose()
    {
        if (Directory.Exists(_folder)) Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_file_holds_exactly_what_was_saved_last_and_nothing_is_left_beside() => _host.Run(() =>
    {
        Put("a.bin.new", "a long rest of a crash");
        Save("a", "first");
        Save("a", "2nd");
        Assert.Equal("2nd", Read("a"));
        Assert.Equal(["a.bin"], Names());
    });

    [Theory]
    [InlineData(".new")]
    [InlineData(".old")]
    public void A_copy_that_a_crash_left_takes_the_files_place(string postFix) => _host.Run(() =>
    {
        Put("a.bin" + postFix, "copy");
        Assert.Equal("copy", Read("a"));
        Assert.Equal(["a.bin"], Names());

        Put("a.bin" + postFix, "other");
        Assert.Equal("copy", Read("a"));
        Assert.Null(Read("nowhere"));
        _files.Delete("a", ".bin");
        Assert.Empty(Names());
    });

    [Fact]
    public void A_name_that_the_platform_forbids_is_refused() => _host.Run(() =>
    {
        Assert.Equal("", _files.PreviewFilePath("../a", ".bin"));
        Assert.Equal("../a.bin contains an invalid file name character at index 2, being: /", Assert.Single(_log).Message);
        Assert.ThrowsAny<Exception>(() => Save("../a", "x"));
        Assert.Null(_files.ReadFromFile("../a", ".bin"));
        _files.Delete("../a", ".bin");
    });

    [Fact]
    public void The_folder_comes_back_after_everything_was_deleted() => _host.Run(() =>
    {
        Save("a", "x");
        _files.DeleteAll();
        _files.DeleteAll();
        Assert.Empty(_files.GetFilePathsWithPostFix(".bin"));
        Save("a", "y");
        Assert.Equal("y", Read("a"));
        Assert.Contains(_log, entry => entry.Message == "Directory not found, creating: " + _folder);
    });

    [Fact]
    public void The_time_of_the_last_save_survives_a_change_of_language() => _host.Run(() =>
    {
        Assert.Null(_files.GetLastSavedDateTime());
        var before = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = new CultureInfo("en-US");
            _files.UpdateLastSavedDateTime();
            CultureInfo.CurrentCulture = new CultureInfo("de-DE");
            Assert.Equal(GameTime.UtcNow, _files.GetLastSavedDateTime());
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
        Put("_last_saved.txt", "soon");
        Assert.Null(_files.GetLastSavedDateTime());
    });

    [Fact]
    public void Whole_sets_of_files_are_copied_renamed_and_deleted_by_postfix() => _host.Run(() =>
    {
        Assert.True(BinaryFolderHelper.WriteFilesFromByteArrays([("a", "old a"u8.ToArray()), ("b", "old b"u8.ToArray())], ".bin", _files));
        Assert.True(BinaryFolderHelper.CopyFilesToPostFix(".bin", ".local.bin", _files));
        Assert.True(BinaryFolderHelper.WriteFilesFromByteArrays([("a", "new a"u8.ToArray())], ".remote.bin", _files));
        Assert.Equal(5, BinaryFolderHelper.GetFilePathsWithPostFix(".bin", _files).Count);

        Assert.True(BinaryFolderHelper.ReplaceFilesToPostFix(".remote.bin", ".bin", _files));
        Assert.Equal(["a.bin", "a.local.bin", "b.bin", "b.local.bin"], Names());
        Assert.Equal("new a", Read("a"));
        Assert.True(BinaryFolderHelper.DeleteFilesWithPostFix(".local.bin", _files));
        Assert.Equal(["a.bin", "b.bin"], Names());

        Directory.CreateDirectory(Path.Combine(_folder, "b.local.bin"));
        Assert.False(BinaryFolderHelper.CopyFilesToPostFix(".bin", ".local.bin", _files));
    });

    private void Put(string name, string text) => File.WriteAllText(Path.Combine(_folder, name), text);

    private void Save(string name, string text) => _files.SaveToFile(name, ".bin", Encoding.UTF8.GetBytes(text));

    private string? Read(string name) => _files.ReadFromFile(name, ".bin") is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    private string[] Names() => [.. Directory.GetFiles(_folder).Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal)];
}
