namespace Vessick.Simulation;

/// <summary>Remembers which cards the player has looked at.</summary>
public interface ICurrencyProgressService : IService
{
    bool HasSeenCurrency(ICurrency? currency);
    void TrySetCurrencySeen(ICurrency? currency);
}
