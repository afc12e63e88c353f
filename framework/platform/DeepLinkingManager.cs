using Services;

namespace Vessick.Common;

/// <summary>Remembers the link with which the game was last opened.</summary>
public class DeepLinkingManager : PersistentSingleton<DeepLinkingManager>
{
    private string? deepLinkUrl;

    public string? DeepLinkUrl => deepLinkUrl;

    protected override void Initialise()
    {
        base.Initialise();
        Platform.Current.DeepLinkActivated += OnDeepLinkActivated;
        if (Platform.Current.LaunchAddress is { Length: > 0 } address)
            OnDeepLinkActivated(address);
    }

    protected override void Deinitialise()
    {
        Platform.Current.DeepLinkActivated -= OnDeepLinkActivated;
        base.Deinitialise();
    }

    protected virtual void OnDeepLinkActivated(string url) => deepLinkUrl = url;
}
