namespace Engine;

/// <summary>The two forms in which records are written: a compact one to read back, and one that people can read.</summary>
public enum DataFormat
{
    Binary = 0,
    JSON = 1,
}
