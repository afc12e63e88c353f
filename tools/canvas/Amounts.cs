using Plovent.Tools.Common;

namespace Plovent.Tools;

/// <summary>How the canvas writes amounts: never more than the player has, never less than is asked.</summary>
internal static class Amounts
{
    public static string Owned(double amount, int minDecimals = 0) => NumberFormatter.FormatDouble(Finite(amount), minDecimals, 2, roundDown: true);

    public static string Cost(double amount) => NumberFormatter.FormatDouble(Finite(amount), 0, 2, roundDown: false);

    public static string Lines(IEnumerable<CurrencyAmount> amounts) =>
        string.Join('\n', amounts.Select(amount => $"{amount.currencyId}: {Owned(amount.currencyAmount)}"));

    public static string Mark(bool isMet) => isMet ? "✔" : "✗";

    /// <summary>What a modifier does at its level, and at the next.</summary>
    public static string Effect(IModifierData data, IModifierGroupData group, int index) =>
        $"Group: {data.modifierGroupId} \nOperation: {(group.operation == ModifierGroupOperation.MULTIPLY ? "x" : "+")} \n"
        + $"Current Amount: {data.GetAmount(index)} \nNext Amount: {data.GetAmount(index + 1)} \n";

    // The cheats grant as much as a number holds, and twice that is infinite.
    private static double Finite(double amount) => Math.Min(amount, double.MaxValue);
}
