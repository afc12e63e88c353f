namespace Vessick.BattleSystem.Simulation;

/// <summary>A tag that a battle names: fighters that carry it are stronger or weaker there, or one of them is required.</summary>
public interface IBattleTagData
{
    int Id { get; }
    bool Required { get; }

    /// <summary>A factor: 1 changes nothing, 1.25 adds a quarter.</summary>
    float Modifier { get; }
}

[Record]
public class OffenseBattleTagData : IBattleTagData
{
    [Stored] public OffenseTag id;
    [Stored] public bool required;
    [Stored] public float modifier;

    public int Id => (int)id;
    public bool Required => required;
    public float Modifier => modifier;
}

[Record]
public class DefenseBattleTagData : IBattleTagData
{
    [Stored] public DefenseTag id;
    [Stored] public bool required;
    [Stored] public float modifier;

    public int Id => (int)id;
    public bool Required => required;
    public float Modifier => modifier;
}
