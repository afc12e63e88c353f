using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>The screens' way to the fighters; each call builds them anew, so keep what it answers while a screen is open.</summary>
public class FighterService : IFighterService
{
    private IFighterResolver _fighterResolver = null!;

    public void Inject(IResolver resolver) => _fighterResolver = resolver.Resolve<IFighterResolver>();

    public bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null) =>
        _fighterResolver.TryGetFighterData(id, out fighterData, specificLevel);

    public IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData) =>
        _fighterResolver.GetPlayerFightersForBattle(battleData);

    public BattlePower GetExpectedPlayerBattlePowerForBattle(IBattleData battleData) =>
        new(GetPlayerFightersForBattle(battleData)
            .Select(fighter => (double)fighter.GetPowerForBattle(battleData))
            .OrderDescending()
            .Take(battleData.PlayerFighterCount)
            .Sum());

    public IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas) => _fighterResolver.GetOpponentFighters(fighterMetadatas);

    public bool ValidateBattleTags(IFighterData?[]? fighters, IBattleData battleData) => _fighterResolver.ValidateBattleTags(fighters, battleData);
}
