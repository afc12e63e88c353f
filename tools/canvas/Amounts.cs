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

/// <summary>Writes a running time into a label, only when it reads differently. Whole days are not shown.</summary>
internal struct ClockText
{
    private (long Seconds, long? Elapsed)? _shown;

    public void Show(Label label, long milliseconds, long? elapsedSeconds = null, string format = @"hh\:mm\:ss")
    {
        var next = (Seconds: milliseconds / 1000, elapsedSeconds);
        if (_shown == next)
            return;
        _shown = next;
        var time = TimeSpan.FromSeconds(next.Seconds).ToString(format);
        label.Text = elapsedSeconds is null ? time : $"{time} (Elapsed: {elapsedSeconds}s)";
    }

    /// <summary>Puts words in place of the time.</summary>
    public void Say(Label label, string text) => (label.Text, _shown) = (text, null);
}
