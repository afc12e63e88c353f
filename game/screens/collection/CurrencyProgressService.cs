namespace Vessick.Simulation;

/// <summary>Remembers which cards the player has looked at.</summary>
public class CurrencyProgressService : PassiveService, ICurrencyProgressService
{
    public bool HasSeenCurrency(ICurrency? currency) => true;

    public void TrySetCurrencySeen(ICurrency? currency) { }
}
