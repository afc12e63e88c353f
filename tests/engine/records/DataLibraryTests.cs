/*
 * Checks how DataLibrary turns JSON record files into linked objects and how it words mistakes in
 * them. The tests hand in-memory files to Read, which has to resolve references by name whatever
 * the order, wrap a GoodData record in a GoodDataAsset, and ask the lookup given to the
 * constructor for a name such as "picture:coin". xUnit makes a new instance of the class for each
 * test case, so no records carry over from one case to the next.
 */
using System.Text;

namespace Tests;

public class DataLibraryTests
{
    private readonly DataLibrary _library = new(id => id == "picture:coin" ? s_coin : null);

    private static readonly Sprite s_coin = new("coin", System.Numerics.Vector2.One);

    [Fact]
    public void Records_refer_to_one_another_in_any_order_and_across_files()
    {
        var read = _library.Read(
        [
            File("a.json", """[{ "$type": "ShelfAsset", "$name": "shelf", "goods": ["lamp", "rope"], "sign": "picture:coin", "notes": [""] }]"""),
            File("b.json", """
                [
                  { "$type": "GoodData", "id": "rope", "price": 2 },
                  { "$type": "GoodData", "$comment": "sells well", "id": "lamp", "price": 1e30 },
                ]
                """),
        ]);

        var shelf = Assert.IsType<ShelfAsset>(read[0]);
        Assert.Equal("shelf", shelf.Name);
        Assert.Same(s_coin, shelf.Sign);
        Assert.Equal(["lamp", "rope"], shelf.Goods.Select(good => good.Data.Id));
        // The prices follow the order of the shelf's goods, lamp then rope, while b.json lists
        // rope first.
        Assert.Equal([1e30, 2], shelf.Goods.Select(good => good.Data.Price));
        Assert.Same(shelf.Goods[0], _library.Find<GoodDataAsset>("lamp"));
        Assert.Equal(3, read.Count);
    }

    [Theory]
    [InlineData("""[{"$type":"ShelfAsset","goods":["lamp"]}]""", """shelves.json: Line 1: there is no GoodDataAsset "lamp".""")]
    [InlineData("""[{"$type":"ShelfAsset","sign":"shelf"},{"$type":"ShelfAsset","$name":"shelf"}]""", """shelves.json: Line 1: "shelf" is a ShelfAsset, not a Sprite.""")]
    [InlineData("[{\"$type\":\"GoodData\",\n\"id\":\"a\",\n\"prize\":1}]", """shelves.json: Line 3: GoodData has no field "prize".""")]
    [InlineData("""[{"$type":"GoodData","id":"a"},{"$type":"GoodData","id":"a"}]""", """shelves.json: Line 1: there is another record "a".""")]
    [InlineData("""[{"$type":"FileStream"}]""", """shelves.json: Line 1: "FileStream" is no registered record.""")]
    public void A_mistake_in_content_is_named_with_its_place(string json, string error)
    {
        Assert.Equal(error, Assert.Throws<RecordException>(() => _library.Read([File("shelves.json", json)])).Message);
        // The next try finds nothing half-read in its way.
        _library.Read([File("shelves.json", """[{"$type":"GoodData","id":"a"},{"$type":"ShelfAsset","$name":"shelf"}]""")]);
    }

    private static RecordFile File(string name, string json) => new(name, Encoding.UTF8.GetBytes(json));

    [Record]
    public class GoodData
    {
        [Stored] private string _id = "";
        [Stored] private double _price;

        public string Id => _id;

        public double Price => _price;
    }

    /// <summary>
    /// A record with "$type" GoodData comes out of Read as one of these, and the id in its data is
    /// the name by which shelves and Find reach it.
    /// </summary>
    [Record]
    public class GoodDataAsset : DataAsset
    {
        [Stored] private GoodData _data = new();

        public GoodData Data => _data;
    }

    [Record]
    public class ShelfAsset : DataAsset
    {
        [Stored] private GoodDataAsset[] _goods = [];
        [Stored] private Sprite? _sign;
        [Stored] private string[] _notes = [];

        public GoodDataAsset[] Goods => _goods;

        public Sprite? Sign => _sign;

        public string[] Notes => _notes;
    }
}
