namespace Plovent.Implementation;

[Record]
public class TagData : ITagData
{
    [Stored] private string _id = Guid.NewGuid().ToString();

    public TagData() { }

    public TagData(string id) => _id = id;

    public string id => _id;
}

[Record]
public class RarityData : TagData, IRarityData
{
    [Stored] private double _defaultExchangeValue = 1;

    public RarityData() { }

    public RarityData(string id, double defaultExchangeValue) : base(id) => _defaultExchangeValue = defaultExchangeValue;

    public double defaultExchangeValue => _defaultExchangeValue;
}

/// <summary>Chooses things by their tags: those with any of them, or with all.</summary>
[Record]
public class TagConsumerData : ITagConsumerData
{
    [Stored, GuidReference(typeof(ITagData))] private string[] _targetTagIds = [];
    [Stored] private bool _targetAll;

    public TagConsumerData() { }

    public TagConsumerData(bool targetsAll, string[] targetTagIds)
    {
        _targetAll = targetsAll;
        _targetTagIds = targetTagIds;
    }

    public string[] targetTagIds => _targetTagIds;
    public bool targetAll => _targetAll;
}

[Record]
public class TagDataAsset : RecordAsset<TagData>, ITagDataAsset<TagData>;

[Record]
public class RarityDataAsset : RecordAsset<RarityData>, ITagDataAsset<RarityData>, IRarityDataAsset<RarityData>;

/// <summary>A fault about a tag.</summary>
public class TagException : Exception
{
    public readonly ITagData? tag;

    public TagException(string message) : base(message) { }

    public TagException(ITagData tag, string message) : base(message) => this.tag = tag;

    public TagException(string message, Exception innerException) : base(message, innerException) { }
}

public class TagNotFoundException(string message) : TagException(message);
