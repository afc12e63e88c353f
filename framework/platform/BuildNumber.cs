using Services;

namespace QvBuildTools.Runtime;

/// <summary>The number of the build, which the build itself writes.</summary>
[Record]
public class BuildToolsBuildNumberData : DataAsset
{
    [Stored] public int buildNumber;

    public void SetBuildNumber(int buildNumber) => this.buildNumber = buildNumber;

    public int GetBuildNumber() => buildNumber;

    /// <summary>"1.4.2.318" for build 318 of version 1.4.2.</summary>
    public string GetVersionPlusBuildString() => $"{Platform.Current.Version}.{buildNumber}";
}

/// <summary>Carries the build's number through all scenes. A second one removes itself and leaves its object alone.</summary>
public class BuildNumberUtils : Component
{
    private static readonly HostLocal<BuildNumberUtils?> instance = new();

    [Stored] public BuildToolsBuildNumberData buildNumberData = new();

    public static BuildNumberUtils? Instance => instance.Value.IsAlive() ? instance.Value : null;

    public BuildToolsBuildNumberData BuildNumberData => buildNumberData;

    protected override void Created()
    {
        if (Instance != null)
        {
            Destroy();
            return;
        }
        instance.Value = this;
        Object.Keep();
    }
}
