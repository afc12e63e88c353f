namespace Vessick.Presentation;

/// <summary>A crate that is paid out and still to be opened on the screen.</summary>
[Record]
public class UnopenedCrate
{
    [Stored] public string rewardId = "";
    [Stored] public CurrencyAmount[] payouts = [];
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

    public void Add(string rewardId, CurrencyAmount[] payouts)
    {
        _crates = [.. _crates, new UnopenedCrate { rewardId = rewardId, payouts = payouts }];
        Save();
    }

    public void Remove(string rewardId)
    {
        if (Array.FindIndex(_crates, crate => crate.rewardId == rewardId) is not (>= 0 and var index))
            return;
        _crates = [.. _crates[..index], .. _crates[(index + 1)..]];
        Save();
    }
}
