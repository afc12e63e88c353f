using System.Globalization;
using Harrowdell.Networking.Interfaces;
using Plovent.Tools.Common;
using Vessick.Common.Utils;

namespace Vessick.Presentation;

/// <summary>One player on a leaderboard: place, face, name and score.</summary>
public class LeaderboardRowItem : Component
{
    [Stored] public Label rankText = null!;
    [Stored] public Label nameText = null!;
    [Stored] public Label scoreText = null!;
    [Stored] public Image scoreIcon = null!;
    [Stored] public Image badge = null!;
    [Stored] public Image avatar = null!;

    /// <summary>An event counts what its rooms have earned, the daily battle its points.</summary>
    public void ShowWhatCounts(IResolver resolver)
    {
        scoreIcon.Sprite = Kit.Picture("icon-star");
        if (resolver.CurrentContent()?.IsEvent() == true && resolver.Resolve<ICurrencyService>().GetCurrenciesWithTag("shrd_tag_currency_game") is [var earned, ..])
            scoreIcon.ShowCurrency(resolver, earned.instanceId);
    }

    /// <summary>The badge lies behind the number. Without an avatar the row keeps the one it has.</summary>
    public void SetData(ILeaderboardEntry entry, Sprite? avatarSprite, Sprite? badgeSprite)
    {
        rankText.Text = entry.Rank < 0 ? RankFormatter.UnknownRankText : (entry.Rank + 1).ToString(CultureInfo.CurrentCulture);
        nameText.Text = entry.PlayerName;
        scoreText.Text = NumberFormatter.FormatDouble(entry.Score);
        avatar.Sprite = avatarSprite ?? avatar.Sprite;
        badge.Sprite = badgeSprite;
        badge.Object.Active = badgeSprite is not null;
    }
}
