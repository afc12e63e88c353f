namespace Vessick.Serialization;

/// <summary>Names the files of each data format.</summary>
public static class SerializationUtils
{
    public static string GetPostFixFromDataFormat(DataFormat dataFormat) => dataFormat == DataFormat.JSON ? ".json" : ".bin";
}
