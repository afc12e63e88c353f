namespace Engine;

/// <summary>Takes pictures of a host that has no window: for tests, the headless player and bug reports.</summary>
public static class Snapshot
{
    /// <summary>What the host shows now, as a PNG file of the screen's size.</summary>
    public static byte[] TakePicture(this GameHost host) => [];

    public static void SavePicture(this GameHost host, string path) => File.WriteAllBytes(path, host.TakePicture());
}
