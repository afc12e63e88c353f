namespace Vessick.BattleSystem.Simulation;

/// <summary>One combatant inside one simulation.</summary>
public class Fighter
{
    private const int AsWritten = -1;

    public Fighter() { }

    /// <summary>A fighter without regard to any player; without a level it has all its skills and tags.</summary>
    public Fighter(FighterDataAsset asset, BattleTeam team, int lane, int damage = AsWritten, int health = AsWritten, int level = AsWritten)
    {
        var unlockedUpTo = level == AsWritten ? int.MaxValue : level;
        Damage = damage == AsWritten ? asset.Damage : damage;
        Health = MaxHealth = health == AsWritten ? asset.Health : health;
        Skills = asset.GetSkillsByLevel(unlockedUpTo);
        OffensiveTagIds = asset.GetTagsByLevel(TagType.Offense, unlockedUpTo);
        DefensiveTagIds = asset.GetTagsByLevel(TagType.Defense, unlockedUpTo);
        Team = team;
        Lane = lane;
        Metadata = new FighterMetadata { id = asset.Id, level = level };
    }

    /// <summary>What everything that it does is measured by: hits and heals alike.</summary>
    public int Damage { get; set; }

    /// <summary>0 means out of the battle.</summary>
    public int Health { get; set; }

    public int MaxHealth { get; set; }

    /// <summary>Tried in this order on every turn; a stun puts others in front.</summary>
    public Skill[] Skills { get; set; } = [];

    public IReadOnlyList<int> OffensiveTagIds { get; set; } = [];
    public IReadOnlyList<int> DefensiveTagIds { get; set; } = [];
    public BattleTeam Team { get; set; }
    public int Lane { get; set; }
    public List<StatusEffect> StatusEffects { get; } = [];
    public FighterMetadata Metadata { get; set; } = new();

    public void AddStatusEffect(StatusEffectType type, int expiryRound, List<StatusEffectResult> results)
    {
        StatusEffects.Add(new StatusEffect(type, expiryRound));
        results.Add(new StatusEffectResult(type, StatusEffectChange.Added));
    }

    /// <summary>Ends what lasts until this round.</summary>
    public void UpdateStatusEffects(int roundIndex, List<StatusEffectResult> results)
    {
        for (var i = 0; i < StatusEffects.Count;)
        {
            var effect = StatusEffects[i];
            if (effect.expiryRound != roundIndex)
            {
                i++;
                continue;
            }
            StatusEffects.RemoveAt(i);
            results.Add(new StatusEffectResult(effect.type, StatusEffectChange.Removed));
        }
    }
}
