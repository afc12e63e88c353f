using Vessick.Common;
using Vessick.Presentation;

namespace Headless;

/// <summary>
/// Random play through what chance alone never reaches, and what would end every other trial's tower: it meets the tower of
/// another machine, keeps one of the two, deletes the account and begins anew.
/// </summary>
internal sealed class AccountTrial(Player player, int seed, TextWriter output)
{
    private const string Account = "mara";
    private const double SecondsBetween = 180;
    private const double MostSeconds = 1800;

    private readonly RandomPlayer _random = new(player, seed) { IsLucky = true };

    /// <summary>Tells how it goes, and returns what went wrong.</summary>
    public List<string> Run()
    {
        var known = player.Errors.Count();
        _random.Play(SecondsBetween);
        player.PlayElsewhere(Account);
        PlayUntil("the tower", () => _random.IsInTower);
        player.SignIn(Account);
        PlayUntil("the choice between two towers", () => _random.Places.ContainsKey(nameof(AccountLinkConfirmationPanel)));
        PlayUntil("the tower that was chosen", () => _random.IsInTower);
        _random.Play(SecondsBetween);

        var phrase = player.Host.Run(static () => QvTranslation.Get("UIStatic/ConfirmationPrompt"));
        _random.Errand = [new("Footer_Settings"), new("Settings_Delete"), new("Address", "mara@example.org"), new("Phrase", phrase), new("Delete")];
        PlayUntil("the end of the account", () => player.Host.IsQuitting);
        _random.Errand = [];
        player.Restart();
        if (player.WaitForLoad().currentStageIndex > 0)
            throw new PlayerException("The tower has outlasted its account.");
        _random.Play(SecondsBetween);
        return [.. player.Errors.Skip(known).Select(static error => error.Exception?.ToString() ?? error.Message).Distinct()];
    }

    private void PlayUntil(string what, Func<bool> isReached)
    {
        for (var end = _random.Played + MostSeconds; !isReached(); _random.Move())
            if (_random.Played > end)
                throw new PlayerException($"Never came to {what}. The last moves: {_random.LastMoves}\nOn the screen:\n{player.Look()}");
        output.WriteLine($"After {_random.Moves} moves: {what}");
    }
}
