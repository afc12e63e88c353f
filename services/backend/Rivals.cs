using System.Text.Json;

namespace Services;

/// <summary>
/// The people with whom a player is compared. They are not stored: each comes out of the leaderboard's run, plays a few times a day
/// and gets ahead while the run lasts, the one fast, the other slowly.
/// </summary>
internal sealed class Rivals(ServerContent content)
{
    private const int Count = 120;
    private const int Lanes = 5;
    private const int FightersInTeam = 3;
    private const double UsualLevel = 3;

    /// <summary>The rows that stand in a run at a time, in no order; those who have not played yet are missing. They are as far as the players whom they meet.</summary>
    public IEnumerable<LeaderboardRow> At(DateTime time, string leaderboardId, LeaderboardRun run, IReadOnlyCollection<LeaderboardRow> met)
    {
        var players = content.Players;
        if (players.names.Length == 0)
            yield break;
        if (time > run.End)
            time = run.End;
        var level = met.Select(LevelOf).DefaultIfEmpty().Max() ?? UsualLevel;
        // Everybody plays on several ladders, but not on all.
        var first = SeedOf(leaderboardId + run.Id);
        for (var i = 0; i < Math.Min(Count, players.names.Length); i++)
        {
            var place = (int)((first + (uint)i) % (uint)players.names.Length);
            var name = players.names[place];
            var chance = new Random((int)SeedOf(name + leaderboardId + run.Id));
            var strength = chance.NextDouble();
            if (LastSitting(time, run, chance) is not { } last)
                continue;
            var score = content.Calendar.AddsUp(leaderboardId) ? FightersLeft(strength, last - run.Start, chance)
                : Earned(content.Calendar.RegularEarnings(leaderboardId), strength, (last - run.Start) / (run.End - run.Start), chance);
            yield return new LeaderboardRow($"rival{place}", name, 0, score, null, last, Metadata(players, name, strength, level));
        }
    }

    /// <summary>Two to five times a day, at hours of their own.</summary>
    private static DateTime? LastSitting(DateTime time, LeaderboardRun run, Random chance)
    {
        var pause = TimeSpan.FromHours(24.0 / chance.Next(2, 6));
        var first = run.Start + pause * chance.NextDouble();
        return time < first ? null : first + pause * Math.Floor((time - first) / pause);
    }

    /// <summary>
    /// One in eight keeps up with a regular visitor or earns more, up to two and a half times as much. The next are so far behind each other
    /// that a missed visit or advertisement costs few places; most come when they feel like it.
    /// </summary>
    private static double Earned(double[] regular, double strength, double share, Random chance)
    {
        const double asRegular = 0.88;
        var ahead = Math.Max(0, strength - asRegular) / (1 - asRegular);
        var behind = Math.Max(0, asRegular - strength) / asRegular;
        var step = Math.Min(1, share * (1 + 0.2 * ahead - 0.85 * behind)) * (regular.Length - 1);
        var from = Math.Min((int)step, regular.Length - 2);
        var earned = double.Lerp(regular[from], regular[from + 1], step - from);
        return Math.Floor(Math.Pow(10, earned + 0.4 * ahead - Math.Min(2.5, 11 * behind) + 0.1 * chance.NextDouble()));
    }

    /// <summary>The eager begin the day with many fights, and so do not all stand behind whoever has won three; whoever is left standing counts.</summary>
    private static double FightersLeft(double strength, TimeSpan played, Random chance)
    {
        var left = 0;
        for (var fights = 3 + (int)(6 * strength + played.TotalHours / 4 * (0.4 + 0.6 * strength)); fights > 0; fights--)
            for (var fighter = 0; fighter < FightersInTeam; fighter++)
                if (chance.NextDouble() < 0.2 + 0.6 * strength)
                    left++;
        return left;
    }

    /// <summary>The middle of a posted team's levels; none when the row has no team, or one that cannot be read.</summary>
    private static double? LevelOf(LeaderboardRow row)
    {
        try
        {
            if (row.Metadata is null || JsonSerializer.Deserialize<Dictionary<string, string>>(row.Metadata)?.GetValueOrDefault("Fighters") is not { Length: > 0 } team)
                return null;
            return JsonSerializer.Deserialize<PostedFighter?[]>(team)?.Average(static fighter => fighter?.level);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Whoever looks at a rival, or fights against them, always meets the same face and the same fighters, with weapons around a level.</summary>
    private static string Metadata(MadeUpPlayers players, string name, double strength, double level)
    {
        var taste = new Random((int)SeedOf(name));
        var metadata = new Dictionary<string, string>();
        if (players.avatars.Length > 0)
            metadata["PlayerAvatar"] = players.avatars[taste.Next(players.avatars.Length)];
        if (players.fighters.Length >= FightersInTeam)
        {
            var fighters = (string[])players.fighters.Clone();
            taste.Shuffle(fighters);
            var lanes = Enumerable.Range(0, Lanes).ToArray();
            taste.Shuffle(lanes);
            var own = Math.Max(1, (int)(level + 2 * strength - 0.2));
            metadata["Fighters"] = JsonSerializer.Serialize(lanes.Select(lane => lane < FightersInTeam ? new { id = fighters[lane], level = own } : null));
        }
        return JsonSerializer.Serialize(metadata);
    }

    private sealed record PostedFighter(int level);

    /// <summary>The same number for the same text at every start of the program.</summary>
    private static uint SeedOf(string text)
    {
        var hash = 2166136261u;
        foreach (var letter in text)
            hash = (hash ^ letter) * 16777619u;
        return hash;
    }
}
