using Plovent.IoC;
using Vessick.BattleSystem.Simulation;

namespace Headless;

/// <summary>
/// Picks and places a team as a patient player would. The same teams always fight the same battle, so after a loss
/// another order is tried, and then another team.
/// </summary>
public sealed class LineUps(IResolver resolver, IBattleData battle)
{
    /// <summary>Nobody tries them all.</summary>
    private const int MaxTeams = 12;

    private readonly IFighterResolver _fighters = resolver.Resolve<IFighterResolver>();
    private readonly IBattleSystem _battleSystem = resolver.Resolve<IBattleSystem>();
    private readonly int _lanes = resolver.Resolve<IBattleSystemDatabase>().NumLanes;

    /// <summary>The best that the first team that can win achieves; else how the strongest loses.</summary>
    public async Task<BattleResult> FightAsync()
    {
        BattleResult? best = null;
        foreach (var team in GetTeams(battle).OrderBy(team => team.GetCollectionBattlePower(battle)).Take(MaxTeams))
        {
            foreach (var lineUp in Place(team))
            {
                var result = await _battleSystem.GetBattleResultAsync(battle, lineUp);
                if (best is null || Rank(result) > Rank(best))
                    best = result;
                if (Rank(best) == team.Length)
                    break;
            }
            if (best!.Status == BattleCompletionStatus.Win)
                break;
        }
        return best ?? new BattleResult { Status = BattleCompletionStatus.Loss, RewardId = battle.LossRewardId };
    }

    /// <summary>
    /// Which part of the line-ups wins: of all there are, and of the team that the battle's tags make the strongest.
    /// And whether those win who are the strongest elsewhere, in their order.
    /// </summary>
    public async Task<(double All, double Best, IFighterData[] BestTeam, bool StrongestWin)> GetOddsAsync()
    {
        var teams = GetTeams(ranking: null).ToList();
        var odds = new List<double>();
        foreach (var team in teams)
        {
            var wins = new List<bool>();
            foreach (var lineUp in Place(team))
                wins.Add(await WinsAsync(lineUp));
            odds.Add(wins.Count(static isWon => isWon) / (double)wins.Count);
        }
        var best = teams.MinBy(team => team.GetCollectionBattlePower(battle)) ?? throw new PlayerException($"Nobody may fight in {battle.Id}.");
        return (odds.Average(), odds[teams.IndexOf(best)], best, await WinsAsync(Place(teams[0]).First()));
    }

    private async Task<bool> WinsAsync(string?[] lineUp) => (await _battleSystem.GetBattleResultAsync(battle, lineUp)).Status == BattleCompletionStatus.Win;

    /// <summary>The teams that the battle lets in, first those who are the strongest in the given battle, or elsewhere when there is none.</summary>
    private IEnumerable<IFighterData[]> GetTeams(IBattleData? ranking)
    {
        IFighterData[] guild = [.. _fighters.GetPlayerFightersForBattle(battle).OrderBy(fighter => fighter.GetPowerForBattle(ranking))];
        return Choose(guild, Math.Min(battle.PlayerFighterCount, guild.Length)).Where(team => team.Length > 0 && _fighters.ValidateBattleTags(team, battle));
    }

    private static int Rank(BattleResult result) => result.Status == BattleCompletionStatus.Win ? result.NumFightersSurvived : -1;

    private static IEnumerable<IFighterData[]> Choose(IFighterData[] guild, int count) => count == 0 ? [[]]
        : guild.SelectMany((first, index) => Choose(guild[(index + 1)..], count - 1).Select(others => (IFighterData[])[first, .. others]));

    /// <summary>Every order of a team; lanes fill from the first, without gaps.</summary>
    private IEnumerable<string?[]> Place(IFighterData[] team) => Orders(team).Select(order => (string?[])[.. order, .. new string?[_lanes - team.Length]]);

    private static IEnumerable<string[]> Orders(IFighterData[] team) => team.Length == 0 ? [[]]
        : team.SelectMany((first, index) => Orders([.. team[..index], .. team[(index + 1)..]]).Select(others => (string[])[first.Id, .. others]));
}
