namespace Vessick.Presentation;

/// <summary>Shows the one thing that a reward gives.</summary>
public interface IRewardView
{
    void Display(IReward reward);

    /// <summary>What is shown, to be named.</summary>
    string GetRewardId();
}

/// <summary>A crate.</summary>
public class GachaRewardView : Component, IRewardView
{
    [Stored] public Image? gachaImage;

    private IReward? _reward;

    public void UpdateVisuals(GachaAssetData? data)
    {
        if (gachaImage is not null)
            gachaImage.Sprite = data?.LockedImage;
    }

    public void Display(IReward reward)
    {
        _reward = reward;
        Object.Active = true;
    }

    public string GetRewardId() => _reward?.instanceId ?? throw new InvalidOperationException("_reward is null when GetRewardId was called.");
}

/// <summary>An amount of a currency.</summary>
public abstract class AmountRewardView : Component, IRewardView
{
    private CurrencyAmount _currencyAmountReward;

    /// <summary>What is shown.</summary>
    public CurrencyAmount Reward => _currencyAmountReward;

    public void Display(IReward reward)
    {
        var payouts = reward.CalculatePayouts();
        if (payouts is [var only])
            DisplayReward(_currencyAmountReward = only);
        else
            Log.Error(payouts.Length == 0
                ? "No CurrencyAmount were received when we tried to get rewards with the GetCurrencyAmounts method."
                : "More than one CurrencyAmount were received when we got rewards with the GetCurrencyAmounts method.");
        Object.Active = true;
    }

    public string GetRewardId() => string.IsNullOrEmpty(_currencyAmountReward.currencyId)
        ? throw new InvalidOperationException("currencyId is null or empty when GetRewardId was called.")
        : _currencyAmountReward.currencyId;

    public abstract void DisplayReward(CurrencyAmount reward);
}

/// <summary>Shows an amount of a currency as a reward, in the currency's colours.</summary>
public class CurrencyRewardView : AmountRewardView
{
    [Stored] public Image? backgroundImage;
    [Stored] public Image? foregroundImage;
    [Stored] public Label? rewardAmountText;
    [Stored] public Image? rewardImage;

    public void UpdateVisuals(CurrencyAssetData? data)
    {
        if (data is null)
            return;
        if (backgroundImage is not null)
            backgroundImage.Color = data.BackgroundColor;
        if (foregroundImage is not null)
            foregroundImage.Color = data.ForegroundColor;
        if (rewardImage is not null)
            rewardImage.Sprite = data.IconImage;
    }

    public override void DisplayReward(CurrencyAmount reward)
    {
        if (rewardAmountText is not null)
            rewardAmountText.Text = $"x{reward.currencyAmount}";
    }
}

/// <summary>Copies of a card, or the first one.</summary>
public class UpgradeableCurrencyRewardView : AmountRewardView, IInjectable
{
    [Stored] public CurrencyAmountView? currencyAmountView;

    private IResolver? _resolver;

    public virtual void Inject(IResolver resolver) => _resolver = resolver;

    public override void DisplayReward(CurrencyAmount reward) => currencyAmountView?.Initialize(reward, _resolver!);
}
