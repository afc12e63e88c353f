namespace Vessick.DependencyInjection;

/// <summary>Fetches the content that the game lacks, before the game scene needs it. Its panels are those that came along from the splash.</summary>
public static class DownloadScene
{
    public const string Name = "AddressablesDownload";

    public static void Build(Scene scene)
    {
        // The loading panel, which comes next with or without a download, only adds its bar to this.
        LoadingPanels.AddPicture(scene.Add("Stairs").Add<Canvas>().Object);
        var downloader = scene.Add("Downloader").Add<AddressableDownloader>();
        downloader.downloadRewardData = Engine.Assets.System.Records("config").OfType<DownloadRewardData>().FirstOrDefault();
    }
}
