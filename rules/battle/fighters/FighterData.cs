namespace Vessick.BattleSystem.Simulation;

/// <summary>A fighter at one level of its weapon, with the numbers that it brings into a battle.</summary>
public class FighterData : IFighterData
{
    private const double defaultModifierValue = 1;
    private const string healthGroupId = "battle_group_health";
    private const string damageGroupId = "battle_group_damage";

    private readonly IModifierData[] _modifierDatas;

    public FighterData(IFighterDataAsset asset, IModifierData[]? modifierDatas = null, string? rarityId = null, int level = 0)
    {
        _modifierDatas = modifierDatas ?? [];
        Id = asset.Id;
        WeaponId = asset.WeaponId;
        RarityId = string.IsNullOrEmpty(rarityId) ? BattleSystemDatabase.MonsterRarityId : rarityId;
        BaseHealth = asset.Health;
        BaseDamage = asset.Damage;
        CurrentLevel = level;
        OffensiveTagIds = [.. Tag.FromLevelConstrainedTags(asset.OffensiveTagIds, level)];
        DefensiveTagIds = [.. Tag.FromLevelConstrainedTags(asset.DefensiveTagIds, level)];
        Skills = BattleSystemDatabase.GetByLevel(asset.Skills, level, (skill, unlockedAt) => new SkillData(skill, unlockedAt));
    }

    public string Id { get; }
    public string? WeaponId { get; }
    public string RarityId { get; }
    public int BaseHealth { get; }
    public int BaseDamage { get; }
    public int CurrentLevel { get; }
    public BattlePower BaseBattlePower => new(BaseDamage, BaseHealth);
    public IReadOnlyList<Tag> OffensiveTagIds { get; }
    public IReadOnlyList<Tag> DefensiveTagIds { get; }
    public IReadOnlyList<ISkillData> Skills { get; }

    public int GetHealthForBattle(IBattleData? battleData) => GetHealth(CurrentLevel, battleData);
    public int GetDamageForBattle(IBattleData? battleData) => GetDamage(CurrentLevel, battleData);
    public BattlePower GetPowerForBattle(IBattleData? battleData) => new(GetDamageForBattle(battleData), GetHealthForBattle(battleData));
    public int GetHealthByLevel(int level) => GetHealth(level, null);
    public int GetDamageByLevel(int level) => GetDamage(level, null);
    public BattlePower GetPowerByLevel(int level) => new(GetDamageByLevel(level), GetHealthByLevel(level));

    private int GetHealth(int level, IBattleData? battleData) =>
        (int)(GetWeaponFactor(healthGroupId, level) * BaseHealth * GetTagFactor(battleData?.DefensiveTags, DefensiveTagIds));

    private int GetDamage(int level, IBattleData? battleData) =>
        (int)(GetWeaponFactor(damageGroupId, level) * BaseDamage * GetTagFactor(battleData?.OffensiveTags, OffensiveTagIds));

    private double GetWeaponFactor(string groupId, int level) => string.IsNullOrEmpty(WeaponId)
        ? defaultModifierValue
        : Array.Find(_modifierDatas, modifier => modifier.modifierGroupId == groupId)?.GetAmount(level) ?? defaultModifierValue;

    private static float GetTagFactor(IReadOnlyList<IBattleTagData>? battleTags, IReadOnlyList<Tag> tags) =>
        1 + battleTags.GetModifierFromTags(tags);
}
