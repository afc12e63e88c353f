/*
 * Answers calls by the joined name of module and function. The two utility functions go straight
 * to the line and work without a session; the leaderboard functions go through the local Ask,
 * which gets the signed-in player and the store from the accounts and turns the result into JSON.
 * Arguments are checked only when a function reads them, so a missing one fails as part of the
 * answer.
 */
using System.Globalization;
using System.Text.Json;

namespace Services;

/// <summary>The game's own functions on the local server.</summary>
internal sealed class LocalFunctions(LocalLine line, LocalAccounts accounts, LocalLeaderboards leaderboards, ServerContent content, Func<DateTime> now) : IServerFunctions
{
    public Task<string?> Call(string module, string function, IReadOnlyDictionary<string, object?>? arguments = null)
    {
        var given = new Arguments(arguments);
        // Taken once at the call, so that the run is chosen and the score stamped by the same
        // moment, even if the answer comes later.
        var time = now();
        return $"{module}.{function}" switch
        {
            // Neither needs to know who asks: the game can start even when its file cannot be used.
            "ServerUtilityModule.GetServerTimeAsTicks" => line.Ask(BackendArea.Functions, () => (string?)time.Ticks.ToString(CultureInfo.InvariantCulture), function),
            "ServerUtilityModule.GetReleaseByBadge" => line.Ask(BackendArea.Functions, () => content.Releases.GetValueOrDefault(given.Text("badgeName")), function),

            "LeaderboardModule.PostScore" => Ask((file, player) =>
            {
                leaderboards.AddScore(file, player, given.Text("leaderboardId"), given.Number("score"), given.Json("metadata"), time);
                return null;
            }),
            "LeaderboardModule.GetPlayerScore" => Ask((file, player) => leaderboards.PlayerRow(file, player, given.Text("leaderboardId"), time)),
            "LeaderboardModule.GetScores" => Ask((file, _) =>
                leaderboards.Page(file, given.Text("leaderboardId"), (int)given.Number("offset"), (int)given.Number("limit"), time)),
            "LeaderboardModule.GetArchivedVersions" => Ask((_, _) => leaderboards.Versions(given.Text("leaderboardId"), time)),
            "LeaderboardModule.GetArchivedVersionPlayerScore" => Ask((file, player) =>
                leaderboards.VersionRow(file, player, given.Text("leaderboardId"), given.Text("versionId"), time)),
            _ => line.Ask<string?>(BackendArea.Functions, () => throw Refusal(BackendReason.NotFound, $"There is no function {module}.{function}."), function),
        };

        Task<string?> Ask(Func<LocalStore, string, object?> answer) => accounts.Ask(BackendArea.Functions, (file, player) =>
        {
            // Missing arguments count among these failures, so they end as ScriptError with the
            // real reason in the inner exception. The refusal when nobody is signed in arises
            // outside and keeps its own reason.
            try
            {
                // The static type is object, so the serializer goes by the runtime type; null, as
                // for a player without a score, gives no JSON.
                return answer(file, player) is { } found ? JsonSerializer.Serialize(found) : null;
            }
            catch (BackendException cause)
            {
                // What goes wrong inside a function is told as the function's failure.
                throw new BackendException(BackendArea.Functions, BackendReason.ScriptError, cause.Message, cause);
            }
        }, function);
    }

    private static BackendException Refusal(BackendReason reason, string message) => new(BackendArea.Functions, reason, message);

    private sealed class Arguments(IReadOnlyDictionary<string, object?>? values)
    {
        public string Text(string name) => Find(name) as string ?? throw Refusal(BackendReason.InvalidArgument, $"The text {name} is missing.");

        /// <summary>
        /// Strings are IConvertible as well and must be shut out: 12 becomes 12.0, while "12" is
        /// refused.
        /// </summary>
        public double Number(string name) => Find(name) is IConvertible number and not string
            ? number.ToDouble(CultureInfo.InvariantCulture)
            : throw Refusal(BackendReason.InvalidArgument, $"The number {name} is missing.");

        /// <summary>
        /// A missing value gives null, on which AddScore keeps the metadata that the row has.
        /// </summary>
        public string? Json(string name) => Find(name) is { } value ? JsonSerializer.Serialize(value) : null;

        private object? Find(string name) => values?.GetValueOrDefault(name);
    }
}
