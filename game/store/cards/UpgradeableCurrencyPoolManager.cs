/*
 * Holds the deck from which a shop takes its hands. ConfigureForStage picks the stage's pool,
 * shuffles its cards into a stack and listens for unlocked ones. GetCurrenciesToDisplay moves
 * cards from the stack to the shown list and refills the stack when it runs out. Reset drops the
 * pool, both collections and the subscriptions, and belongs between two stages.
 */
using Harrowdell.Utils;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>Deals the cards of a stage's pool like a shuffled deck: none comes twice before all have come.</summary>
public class UpgradeableCurrencyPoolManager(IResolver resolver, string[] allowedTags)
{
    private readonly ICurrencyService _currencyService = resolver.Resolve<ICurrencyService>();
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();
    private readonly Stack<IUpgradeableCurrency> _unshownUCStack = new();
    private readonly List<IUpgradeableCurrency> _shownUCList = [];

    public IUpgradeableCurrencyPool? ActivePool { get; private set; }
    public bool ValidPoolForCurrentStage => ActivePool is not null;
    public int ShowableCurrencyCount => _unshownUCStack.Count + _shownUCList.Count;

    public void ConfigureForStage(string stageId)
    {
        if (ValidPoolForCurrentStage)
        {
            Log.Warning("[UpgradeableCurrencyPoolManager] Warning: The manager was not cleaned up. Reset() should be called before calling this method.");
            Reset();
        }
        ActivePool = Array.Find(resolver.Resolve<IEntityResolver>().ResolveAll<IUpgradeableCurrencyPool>(), pool => pool.IsValidForStage(stageId) && IsAllowed(pool));
        if (ActivePool is null)
        {
            Log.Error("[UCPoolManager] Error: Unable to resolve UC pool for stage: " + stageId);
            return;
        }
        FillDeck();
        _actionService.Subscribe<CurrencyAvailableAction>(OnCardUnlocked);
        _actionService.Subscribe<CurrencyObtainedAction>(OnCardUnlocked);
    }

    public void Reset()
    {
        ActivePool = null;
        _unshownUCStack.Clear();
        _shownUCList.Clear();
        _actionService.Unsubscribe<CurrencyAvailableAction>(OnCardUnlocked);
        _actionService.Unsubscribe<CurrencyObtainedAction>(OnCardUnlocked);
    }

    /// <summary>A hand that empties the deck is made up with the cards that were dealt first.</summary>
    public ICurrency[] GetCurrenciesToDisplay(int max)
    {
        // With five cards A to E and a maximum of 3, the first hand is A, B, C; the second pops D
        // and E and takes A again from the front of the shown list. The hand is no longer than
        // stack and list together, so that index stays within the list.
        var hand = new ICurrency[Math.Min(max, ShowableCurrencyCount)];
        for (int place = 0, again = 0; place < hand.Length; place++)
        {
            if (_unshownUCStack.TryPop(out var card))
                _shownUCList.Add(card);
            hand[place] = card ?? _shownUCList[again++];
        }
        if (_unshownUCStack.Count == 0)
        {
            // Cleared before the refill, because IsEligible turns away cards that are still on the
            // list.
            _shownUCList.Clear();
            FillDeck();
        }
        return hand;
    }

    private bool IsAllowed(IUpgradeableCurrencyPool pool) =>
        pool.upgradeableCurrencyPoolData.CurrencyIds.All(id => _currencyService.GetCurrency(id) is { } card && allowedTags.Any(card.CurrencyHasTag));

    /// <summary>
    /// A card can be reported both as available and as obtained; the second report finds it in the
    /// stack already and is turned away.
    /// </summary>
    private bool IsEligible(IUpgradeableCurrency card) => card is { available: true, obtained: true } && !_shownUCList.Contains(card) && !_unshownUCStack.Contains(card);

    /// <summary>
    /// Both callers come with an empty stack and shown list, so the weapon branch can do without
    /// IsEligible's check for cards already held.
    /// </summary>
    private void FillDeck()
    {
        var cards = allowedTags.Contains(PurchaseableUpgradeableCurrencyData.WeaponTag)
            ? _currencyService.GetCurrenciesWithAllTags(allowedTags).OfType<IUpgradeableCurrency>().Where(static weapon => weapon.obtained).ToList()
            : ActivePool!.upgradeableCurrencyPoolData.CurrencyIds.Select(_currencyService.GetCurrency).OfType<IUpgradeableCurrency>().Where(IsEligible).ToList();
        cards.Shuffle();
        cards.ForEach(_unshownUCStack.Push);
    }

    private void OnCardUnlocked(CurrencyAction action)
    {
        // Goes on top of the stack, so the card unlocked last is the next to be dealt.
        if (action.currency is IUpgradeableCurrency card && ActivePool?.upgradeableCurrencyPoolData.CurrencyIds.Contains(card.instanceId) == true && IsEligible(card))
            _unshownUCStack.Push(card);
    }
}
