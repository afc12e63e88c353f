namespace Vessick.BattleSystem.Simulation;

public enum TagType
{
    Offense = 0,
    Defense = 1,
}

/// <summary>How a fighter attacks.</summary>
public enum OffenseTag
{
    Focused = 0,
    Tactical = 1,
    Heavy = 2,
    Fast = 3,
    Sharp = 4,
    Mystical = 5,
}

/// <summary>How a fighter holds up.</summary>
public enum DefenseTag
{
    Agility = 0,
    Grace = 1,
    Wisdom = 2,
    Bravery = 3,
}

public enum TagResolution
{
    Required = 0,
    Optional = 1,
    All = 2,
}

/// <summary>A tag of a fighter with the level that unlocks it; an id means something only together with its type.</summary>
public readonly record struct Tag(int Id, int LevelUnlockedAt, TagType TagType)
{
    public static implicit operator int(Tag tag) => tag.Id;

    public static explicit operator OffenseTag(Tag tag) =>
        tag.TagType == TagType.Offense ? (OffenseTag)tag.Id : throw new InvalidCastException();

    public static explicit operator DefenseTag(Tag tag) =>
        tag.TagType == TagType.Defense ? (DefenseTag)tag.Id : throw new InvalidCastException();

    public static IEnumerable<Tag> FromLevelConstrainedTags(IEnumerable<LevelConstrained<OffenseTag>> tags, int level) =>
        BattleSystemDatabase.GetByLevel(tags, level, (tag, unlockedAt) => new Tag((int)tag, unlockedAt, TagType.Offense));

    public static IEnumerable<Tag> FromLevelConstrainedTags(IEnumerable<LevelConstrained<DefenseTag>> tags, int level) =>
        BattleSystemDatabase.GetByLevel(tags, level, (tag, unlockedAt) => new Tag((int)tag, unlockedAt, TagType.Defense));
}
