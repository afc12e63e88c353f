using Plovent.IoC;
using Vessick.BattleSystem.Simulation;

namespace Tests.Progression;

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

    /// <summary>The teams that the battle lets in, the strongest first.</summary>
    public IEnumerable<IFighterData[]> Teams
    {
        get
        {
            IFighterData[] guild = [.. _fighters.GetPlayerFightersForBattle(battle).OrderBy(fighter => fighter.GetPowerForBattle(battle))];
            return Choose(guild, Math.Min(battle.PlayerFighterCount, guild.Length))
                .Where(team => team.Length > 0 && _fighters.ValidateBattleTags(team, battle))
                .OrderBy(team => team.GetCollectionBattlePower(battle)).Take(MaxTeams);
        }
    }

    /// <summary>The best that the first team that can win achieves; else how the strongest loses.</summary>
    public async Task<BattleResult> FightAsync()
    {
        BattleResult? best = null;
        foreach (var team in Teams)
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

    private static int Rank(BattleResult result) => result.Status == BattleCompletionStatus.Win ? result.NumFightersSurvived : -1;

    private static IEnumerable<IFighterData[]> Choose(IFighterData[] guild, int count) => count == 0 ? [[]]
        : guild.SelectMany((first, index) => Choose(guild[(index + 1)..], count - 1).Select(others => (IFighterData[])[first, .. others]));

    /// <summary>Every order of a team; lanes fill from the first, without gaps.</summary>
    private IEnumerable<string?[]> Place(IFighterData[] team) => Orders(team).Select(order => (string?[])[.. order, .. new string?[_lanes - team.Length]]);

    private static IEnumerable<string[]> Orders(IFighterData[] team) => team.Length == 0 ? [[]]
        : team.SelectMany((first, index) => Orders([.. team[..index], .. team[(index + 1)..]]).Select(others => (string[])[first.Id, .. others]));
}
