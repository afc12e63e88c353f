using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Vessick.DataManagement;

/// <summary>Converts save data to bytes and back, and checks what comes from the cloud before it may replace anything.</summary>
public static class SaveDataManipulator
{
    /// <summary>A list is no JSON document of its own here: it stands in an object under "$rcontent".</summary>
    public static byte[] SerializeObject<T>(T value, DataFormat dataFormat) => value is IList && dataFormat == DataFormat.JSON
        ? Records.Write(new ListDocument<T> { Content = value }, dataFormat)
        : Records.Write(value, dataFormat);

    public static SaveDataGroupWrapper DeserializeObject(ReadOnlyMemory<byte> bytes, DataFormat dataFormat) =>
        Records.Read<SaveDataGroupWrapper>(bytes, dataFormat);

    /// <summary>Turns a group's cloud text into the bytes of its save file; false, with the reason logged, when it is none.</summary>
    public static bool ValidateAndPrepareCloudSaveDataForFileWrite(string cloudSaveData, [NotNullWhen(true)] out byte[]? bytes)
    {
        bytes = TryExtractCloudSaveData(cloudSaveData, out var wrapper) ? SerializeObject(wrapper, DataFormat.Binary) : null;
        return bytes != null;
    }

    /// <summary>Reads a group's cloud text; hands out what it read also when its version is unknown and the answer false.</summary>
    public static bool TryExtractCloudSaveData(string cloudSaveData, out SaveDataGroupWrapper wrapper)
    {
        wrapper = default;
        try
        {
            wrapper = DeserializeObject(Convert.FromBase64String(cloudSaveData), DataFormat.Binary);
            if (wrapper.version != SaveDataGroupWrapper.VERSION)
                wrapper = HandleMismatchSaveDataVersion(wrapper);
            if (wrapper.data is null)
                throw new RecordException("These bytes hold no group.");
            return true;
        }
        catch (Exception exception) when (exception is FormatException or RecordException or NotImplementedException)
        {
            Log.Error(exception.Message);
            return false;
        }
    }

    /// <summary>The place for a conversion once there is a second version; until then nothing may touch such data.</summary>
    public static SaveDataGroupWrapper HandleMismatchSaveDataVersion(SaveDataGroupWrapper wrapper) =>
        throw new NotImplementedException("Save data versioning and upgrading from version to version hasn't been implemented.");

    private sealed class ListDocument<T>
    {
        [Stored("$rcontent")] public T? Content;
    }
}
