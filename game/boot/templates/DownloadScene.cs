namespace Vessick.DependencyInjection;

/// <summary>Fetches the content that the game lacks, before the game scene needs it.</summary>
public static class DownloadScene
{
    public const string Name = "AddressablesDownload";
}
