using Vessick.Common.Utils;

namespace Vessick.Presentation;

/// <summary>How a place in the ranks is shown: where nobody has one yet, the empty digits are faint.</summary>
internal static class RankLabels
{
    private const float emptyAlpha = 0.45f;

    public static void ShowRank(this Label label, int rank) => label.ShowRank(RankFormatter.GetRankText(rank));

    public static void ShowRank(this Label label, string rank) =>
        (label.Text, label.Color) = (rank, Color.White.WithAlpha(rank.EndsWith(RankFormatter.UnknownRankText, StringComparison.Ordinal) ? emptyAlpha : 1));
}
