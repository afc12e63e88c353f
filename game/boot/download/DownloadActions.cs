namespace Marrowby.Addressables;

/// <summary>Something happened around the download of content; listeners of this class hear all of them.</summary>
public abstract class DownloadAction : BaseAction
{
    protected DownloadAction() => _typesToDispatchAs = [GetType(), typeof(DownloadAction)];

    public override void ResetAction() { }
}

/// <summary>Content is missing and the player must be asked.</summary>
public class DownloadRequiredAction : DownloadAction
{
    /// <summary>In bytes.</summary>
    public long DownloadAmount { get; private set; }

    public CurrencyAmount RewardedCurrency { get; private set; }

    public void Initialize(long downloadAmount, CurrencyAmount rewardedCurrency)
    {
        DownloadAmount = downloadAmount;
        RewardedCurrency = rewardedCurrency;
    }

    public override void ResetAction() => Initialize(0, default);
}

public class DownloadAcceptedAction : DownloadAction
{
    public CurrencyAmount RewardedCurrency { get; private set; }

    public void Initialize(CurrencyAmount rewardedCurrency) => RewardedCurrency = rewardedCurrency;

    public override void ResetAction() => Initialize(default);
}

/// <summary>What went wrong with a download.</summary>
public enum WebRequestResult
{
    None,
    ConnectionError,
    ProtocolError,
    DataProcessingError,
}

public class DownloadFailedAction : DownloadAction
{
    public WebRequestResult WebRequestResult { get; private set; }

    public void Initialize(WebRequestResult webRequestResult) => WebRequestResult = webRequestResult;

    public override void ResetAction() => Initialize(WebRequestResult.None);
}

public class RetryDownloadAction : DownloadAction;
