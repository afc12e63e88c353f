namespace Plovent.Tools;

/// <summary>What the player pays and what the player gets for it.</summary>
public readonly struct Exchange(CurrencyAmount inputAmount, CurrencyAmount outputAmount)
{
    public readonly CurrencyAmount inputAmount = inputAmount;
    public readonly CurrencyAmount outputAmount = outputAmount;
}
