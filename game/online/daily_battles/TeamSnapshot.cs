using System.Text.Json;

namespace Vessick.BattleSystem.Pvp;

/// <summary>A team as it stands beside a score on the leaderboard: by lane, null for an empty one.</summary>
public static class TeamSnapshot
{
    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    public static string Write(FighterMetadata?[] team) => JsonSerializer.Serialize(team, WithFields);

    /// <summary>None for a text that is no team: anybody may have written it.</summary>
    public static FighterMetadata?[]? Read(string? json)
    {
        try
        {
            return string.IsNullOrEmpty(json) ? null : JsonSerializer.Deserialize<FighterMetadata?[]>(json, WithFields);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
