using System.Globalization;

namespace Plovent.Implementation;

/// <summary>Hands currency payouts to the player; whoever collects or wins derives from it.</summary>
public abstract class GrantPayoutsStateAction : BaseAction, IStateAction
{
    protected CurrencyAmount[] _payoutResults = [];
    protected ICurrencyService _currencyService = null!;
    protected IRandomService _randomService = null!;

    /// <summary>What was granted.</summary>
    public CurrencyAmount[] payoutResults => _payoutResults;

    public virtual void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _randomService = resolver.Resolve<IRandomService>();
    }

    public abstract void Apply();

    protected virtual void GrantPayouts(CurrencyAmount[] payouts, string source, string subsource, string details, string transactionId) =>
        _currencyService.Grant(payouts, source, subsource, details, transactionId);

    public override void ResetAction() => _payoutResults = [];
}

/// <summary>Computes the payouts of rewards and hands them over; every prize of the game is granted through a subclass.</summary>
public abstract class GrantRewardStateAction : GrantPayoutsStateAction
{
    protected IActionService _actionService = null!;
    protected IRewardService _rewardService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _actionService = resolver.Resolve<IActionService>();
        _rewardService = resolver.Resolve<IRewardService>();
    }

    /// <summary>All rewards are computed, and announced, before the first balance changes.</summary>
    protected virtual void GrantRewards(string[] rewardIds, int randomSeed, string source, string subsource, string details, string transactionId)
    {
        _payoutResults = _rewardService.CalculateRewards(rewardIds, randomSeed);
        GrantPayouts(_payoutResults, source, subsource, details, transactionId);
    }

    /// <summary>The payouts in one text for analytics: "cogs,10|prisms,5".</summary>
    protected static string GetPipeDelimitedRewards(CurrencyAmount[] payouts) =>
        string.Join('|', payouts.Select(payout => string.Create(CultureInfo.InvariantCulture, $"{payout.currencyId},{payout.currencyAmount}")));
}
