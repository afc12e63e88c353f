using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>How an amount is written beside the picture of what it is of.</summary>
internal static class Amounts
{
    /// <summary>"x5"; what is taken away is "-5".</summary>
    public static string Times(double amount) => (amount < 0 ? "" : "x") + NumberFormatter.FormatDouble(amount);
}
