namespace Plovent.Implementation;

/// <summary>A crate of slots; each is drawn once, in order.</summary>
[Record]
public class GachaRewardData : IGachaRewardData
{
    [Stored] private string _id = "";
    [Stored] private GachaSlot[] _gachaSlots = [];

    public GachaRewardData()
    {
    }

    public GachaRewardData(string id, params GachaSlot[] gachaSlots)
    {
        _id = id;
        _gachaSlots = gachaSlots;
    }

    public string id => _id;
    public IGachaSlot[] gachaSlots => _gachaSlots;

    public IEntity CreateEntity(string instanceId) => new GachaReward(instanceId, _id);
}

/// <summary>One prize of a crate, drawn from its items.</summary>
[Record]
public class GachaSlot : IGachaSlot
{
    [Stored] private GachaItem[] _gachaItems = [];

    public GachaSlot()
    {
    }

    public GachaSlot(params GachaItem[] gachaItems) => _gachaItems = gachaItems;

    public IGachaItem[] gachaItems => _gachaItems;
}

/// <summary>A reward that a slot may yield, and how likely.</summary>
[Record]
public class GachaItem : IGachaItem
{
    [Stored, GuidReference(typeof(IRewardData))] private string _rewardId = "";
    [Stored] private int _weight;

    public GachaItem()
    {
    }

    public GachaItem(string rewardId, int weight)
    {
        _rewardId = rewardId;
        _weight = weight;
    }

    public string rewardId => _rewardId;
    public int randomWeight => _weight;
}

[Record]
public class GachaRewardDataAsset : RewardDataAsset<GachaRewardData>;
