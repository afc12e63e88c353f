namespace Vessick.BattleSystem.Simulation;

/// <summary>The pictures of the battle tags.</summary>
[Record]
public class TagDatabaseData : DataAsset
{
    [Stored] private OffenseTagVisuals[] _offenseTagVisuals = [];
    [Stored] private DefenseTagVisuals[] _defenseTagVisuals = [];

    public OffenseTagVisuals[] offenseTagVisuals => _offenseTagVisuals;
    public DefenseTagVisuals[] defenseTagVisuals => _defenseTagVisuals;
}

[Record]
public struct OffenseTagVisuals
{
    [Stored] public OffenseTag tag;
    [Stored] public Sprite icon;
}

[Record]
public struct DefenseTagVisuals
{
    [Stored] public DefenseTag tag;
    [Stored] public Sprite icon;
}

/// <summary>Knows the icon of every battle tag.</summary>
public class TagDatabase : ITagDatabase
{
    private TagDatabaseData? _tagDatabaseData;

    public void SetData(TagDatabaseData? data) => _tagDatabaseData = data;

    public Sprite? GetTagIcon(int tagId, TagType tagType)
    {
        var icon = tagType switch
        {
            TagType.Offense => Array.Find(_tagDatabaseData?.offenseTagVisuals ?? [], visuals => (int)visuals.tag == tagId).icon,
            TagType.Defense => Array.Find(_tagDatabaseData?.defenseTagVisuals ?? [], visuals => (int)visuals.tag == tagId).icon,
            _ => throw new ArgumentOutOfRangeException(nameof(tagType)),
        };
        if (icon is null)
            Log.Error($"Tag {TagName(tagId, tagType)} was not found");
        return icon;
    }

    public static string TagName(int tagId, TagType tagType) => tagType switch
    {
        TagType.Offense => $"{(OffenseTag)tagId}",
        TagType.Defense => $"{(DefenseTag)tagId}",
        _ => throw new ArgumentOutOfRangeException(nameof(tagType)),
    };
}
