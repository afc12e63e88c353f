namespace Vessick.BattleSystem.Simulation;

/// <summary>A fighter as the designers wrote it: what it can do, and from which level on.</summary>
[Record]
public class FighterDataAsset : DataAsset, IFighterDataAsset
{
    /// <summary>Whether the fighter is a card that players collect; then it is known by that card and grows with its weapon.</summary>
    [Stored] private bool _hasCurrencyId;
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string _currencyId = "";
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string _weaponId = "";
    [Stored] private int _damage;
    [Stored] private int _health;
    [Stored] private LevelConstrained<SkillDataAsset>[] _skills = [];
    [Stored] private LevelConstrained<OffenseTag>[] _offensiveTagIds = [];
    [Stored] private LevelConstrained<DefenseTag>[] _defensiveTagIds = [];

    /// <summary>Fights only in the battles that name it, in place of another fighter with the same card.</summary>
    [Stored] private bool _isGuest;

    public bool IsGuest => _isGuest;
    public string Id => _hasCurrencyId ? _currencyId : _id;
    public string? WeaponId => _hasCurrencyId ? _weaponId : null;
    public int Damage => _damage;
    public int Health => _health;
    public LevelConstrained<SkillDataAsset>[] Skills => _skills;
    public LevelConstrained<OffenseTag>[] OffensiveTagIds => _offensiveTagIds;
    public LevelConstrained<DefenseTag>[] DefensiveTagIds => _defensiveTagIds;

    public Skill[] GetSkillsByLevel(int level) => BattleSystemDatabase.GetByLevel(_skills, level, (skill, _) => skill.FromData());

    public int[] GetTagsByLevel(TagType type, int level) => type switch
    {
        TagType.Offense => BattleSystemDatabase.GetByLevel(_offensiveTagIds, level, (tag, _) => (int)tag),
        TagType.Defense => BattleSystemDatabase.GetByLevel(_defensiveTagIds, level, (tag, _) => (int)tag),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}
