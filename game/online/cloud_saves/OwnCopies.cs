using System.Text;

namespace Vessick.CloudSaves;

/// <summary>Tells one copy in the cloud from every other: by who wrote it, and when.</summary>
public readonly record struct CloudCopyStamp(string Device, string Time)
{
    /// <summary>The cloud holds nothing.</summary>
    public static CloudCopyStamp None { get; } = new("", "");

    public static CloudCopyStamp Of(IReadOnlyDictionary<string, string> values) =>
        new(values.GetValueOrDefault(CloudSaveKeyNames.LastDeviceId, ""), values.GetValueOrDefault(CloudSaveKeyNames.LastSavedKey, ""));

    public override string ToString() => $"{Device} {Time}";
}

/// <summary>
/// Remembers beside the save files which copies in the cloud their tower has grown from. Only these may it replace unasked. Any other
/// is another tower's, even one that this very device wrote: an older folder was put back, or two machines go on from one folder.
/// </summary>
public sealed class OwnCopies(ISaveFileManager files)
{
    public const string FileName = "_cloud_copies";
    public const string FilePostfix = ".txt";

    /// <summary>A copy is made a little later than the files that it holds.</summary>
    private static readonly TimeSpan TimeToSend = TimeSpan.FromMinutes(1);

    /// <summary>The copy whose place the next one takes. Until it is known, only an empty cloud takes one.</summary>
    private CloudCopyStamp? _last;

    /// <summary>What the cloud held when it was asked last; nothing when it did not answer.</summary>
    public CloudCopyStamp? Seen { get; private set; }

    /// <summary>When another program holds the notes, the player is at worst asked once too often.</summary>
    public bool IsSeenOwn
    {
        get
        {
            try
            {
                return Seen is { } seen && FileTroubles.Patiently(() => IsOwn(seen));
            }
            catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
            {
                return false;
            }
        }
    }

    /// <summary>What the cloud must still hold when the next copy arrives.</summary>
    public IReadOnlyList<Services.ExpectedItem> Expected =>
        [new(CloudSaveKeyNames.LastDeviceId, _last?.Device ?? ""), new(CloudSaveKeyNames.LastSavedKey, _last?.Time ?? "")];

    public void See(IReadOnlyDictionary<string, string>? values)
    {
        Seen = values is null ? null : CloudCopyStamp.Of(values);
        if (IsSeenOwn)
            _last = Seen;
    }

    /// <summary>The tower here may take the place of the copy that was seen: the player has chosen so, or it has come from there.</summary>
    public void Claim()
    {
        _last = Seen;
        if (_last is { } last)
            Note(last).Forget();
    }

    /// <summary>Whoever is cut off now does not know which of the two the cloud holds.</summary>
    public Task BeginSending(CloudCopyStamp copy) => _last is { } last ? Note(last, copy) : Task.CompletedTask;

    public void EndSending(CloudCopyStamp copy) => _last = copy;

    private bool IsOwn(CloudCopyStamp copy)
    {
        if (copy == CloudCopyStamp.None)
            return true;
        if (files.ReadFromFile(FileName, FilePostfix) is [.., (byte)'\n'] known)
            return Encoding.UTF8.GetString(known).Split('\n').Contains(copy.ToString());
        // The files have just been replaced by that copy, or were written before the game took notes, or the notes are damaged.
        return copy.ToString() == QvPlayerPrefs.GetString(CloudSavePrefNames.LoadedCopy)
            || (copy.Device == CloudSaveHelpers.GetCloudSaveDeviceIdentifier() && CloudSaveHelpers.ParseTime(copy.Time) <= files.GetLastSavedDateTime() + TimeToSend);
    }

    /// <summary>When the disk refuses, the player is at worst asked once too often.</summary>
    private Task Note(params CloudCopyStamp[] copies) => GameHost.Current.InBackground(async () =>
    {
        var notes = Encoding.UTF8.GetBytes(string.Concat(copies.Select(static copy => $"{copy}\n")));
        var writing = files.SaveInBackground([new SaveFile(files.PreviewFilePath(FileName, FilePostfix), notes)]);
        await writing.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        return writing.IsCompletedSuccessfully;
    });
}
