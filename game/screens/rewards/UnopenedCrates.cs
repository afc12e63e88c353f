namespace Vessick.Presentation;

/// <summary>A crate that is paid out and still to be opened on the screen.</summary>
[Record]
public class UnopenedCrate
{
    [Stored] public string rewardId = "";
    [Stored] public CurrencyAmount[] payouts = [];

    /// <summary>The cards in it that the player had none of before.</summary>
    [Stored] public string[] firstCards = [];

    /// <summary>The share of the bonus for moving up that the last battle has earned; 0 in any other crate.</summary>
    [Stored] public float bonus;
}

/// <summary>All of them, in the order in which they came. A crate leaves when its panel is closed: the end of the game before that only puts it off.</summary>
[Record]
public class UnopenedCratesSavedData() : BaseSavedData("UnopenedCrates")
{
    [Stored] private UnopenedCrate[] _crates = [];

    public IReadOnlyList<UnopenedCrate> Crates => _crates;

    /// <summary>Read anew each time: the save may have been replaced.</summary>
    public static UnopenedCratesSavedData Of(IResolver resolver)
    {
        var unopened = new UnopenedCratesSavedData();
        unopened.Inject(resolver);
        return unopened;
    }

    /// <summary>To be called before the crate is paid out: afterwards nobody can tell what is new, or how the battle went.</summary>
    public void Add(IReward reward, CurrencyAmount[] payouts, IResolver resolver)
    {
        var currencies = resolver.Resolve<ICurrencyService>();
        _crates =
        [
            .. _crates,
            new UnopenedCrate
            {
                rewardId = reward.instanceId,
                payouts = payouts,
                firstCards = [.. payouts.Select(static payout => payout.currencyId).Distinct().Where(IsFirst)],
                bonus = reward is IAscensionReward ? resolver.Resolve<IBattleProgressService>().Victory ?? 0 : 0,
            },
        ];
        Save();

        // Two crates may be granted at once.
        bool IsFirst(string id) => currencies.GetCurrency(id) is IUpgradeableCurrency { obtained: false } && !Array.Exists(_crates, crate => crate.firstCards?.Contains(id) == true);
    }

    /// <summary>The one of this kind that is opened next.</summary>
    public UnopenedCrate? Find(string rewardId) => Array.Find(_crates, crate => crate.rewardId == rewardId);

    public void Remove(string rewardId)
    {
        if (Array.FindIndex(_crates, crate => crate.rewardId == rewardId) is not (>= 0 and var index))
            return;
        _crates = [.. _crates[..index], .. _crates[(index + 1)..]];
        Save();
    }
}
