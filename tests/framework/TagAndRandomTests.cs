/*
 * Tests two services: tags, which are compared by id and used to find bound entities, and random
 * draws. Tags must first be loaded through the data loader, and entities bound in the container,
 * before the tag service can find them. Faults such as an unknown tag or a negative range do not
 * throw; they are collected in _game.Reports while the call still returns. Random tests rely on
 * seeds or on wide bands, so their outcome does not hang on luck.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;

namespace Tests.Framework;

public class TagAndRandomTests
{
    private readonly TestGame _game = new();

    /// <summary>
    /// Asking for no tags at all gives false, even for "all", where an empty condition might be
    /// expected to hold. In the second row x is missing, which fails "all" but leaves "any" true
    /// through a.
    /// </summary>
    [Theory]
    [InlineData("a b", "a b", true, true)]
    [InlineData("a b", "a x", false, true)]
    [InlineData("a b", "x", false, false)]
    [InlineData("a b", "", false, false)]
    [InlineData("", "a", false, false)]
    public void Tags_are_compared_by_id(string carried, string wanted, bool all, bool any) => _game.Run(() =>
    {
        _game.Container.Resolve<IDataLoaderService>().LoadData([new TagData("a"), new TagData("b")]);
        var tags = _game.Container.Resolve<ITagService>();
        // New objects with the ids of the loaded tags, so a comparison by reference would fail
        // here.
        var carriedTags = Array.ConvertAll(Ids(carried), id => (ITagData)new TagData(id));

        Assert.Equal(all, tags.ContainsAllTags(carriedTags, Ids(wanted)));
        Assert.Equal(any, tags.ContainsAnyTags(carriedTags, Ids(wanted)));
        Assert.Equal(any, tags.ContainsTargetTags(carriedTags, tags.GetTags(Ids(wanted)), requireAll: false));
    });

    [Fact]
    public void Tagged_entities_come_in_binding_order() => _game.Run(() =>
    {
        var tags = (TagService)_game.Container.Resolve<ITagService>();
        _game.Container.Resolve<IDataLoaderService>().LoadData([new TagData("a"), new TagData("b")]);
        // Entity 2 carries a tag that was never loaded, and entity 3 names its tags in reverse, so
        // neither may disturb the results.
        foreach (var (id, carried) in new[] { ("1", "a"), ("2", "c"), ("3", "b a") })
            _game.Container.Bind<Thing>().ToInstance(new Thing(id, Ids(carried))).ToId(id).AsCached().Conclude();

        Assert.Equal(["1", "3"], tags.GetTaggedEntitiesWithAnyTags<Thing>(["a", "b"]).Select(thing => thing.instanceId));
        Assert.Equal(["3"], tags.GetTaggedEntitiesWithAllTags<Thing>(["a", "b"]).Select(thing => thing.instanceId));
        Assert.Equal(["1", "3"], tags.GetTaggedEntitiesWithTag<Thing>("a").Select(thing => thing.instanceId));
        Assert.Null(tags.GetTag("x"));
        // Only the direct request for x is reported; the entity queries before it, unloaded c
        // included, leave no exception.
        Assert.Equal("Tag id: x not found", Assert.Single(_game.Reports.Exceptions).Message);
    });

    [Fact]
    public void Draws_follow_the_weights()
    {
        var random = new RandomService();
        // The fixed seed makes the 20,000 draws the same in each run.
        random.InitializeRandom(7);
        Weight[] weights = [new(1), new(0), null!, new(3)];
        var drawn = Enumerable.Range(0, 20_000).Select(_ => random.GetRandomWeightedElement(weights)!.randomWeight).ToList();

        // The weights sum to 4, so weight 1 should come up in a quarter of the draws, 5000. The
        // band of 300 either way is almost five standard deviations.
        Assert.InRange(drawn.Count(weight => weight == 1), 4_700, 5_300);
        Assert.DoesNotContain(0, drawn);
        // Without a positive weight there is nothing to draw, and the result is null, as for an
        // empty list.
        Assert.Null(random.GetRandomWeightedElement<Weight>([new(0)]));
        Assert.Null(random.GetRandomWeightedElement<Weight>([]));
    }

    [Fact]
    public void A_seed_repeats_the_series_that_follows_it() => _game.Run(() =>
    {
        var random = new RandomService();
        random.Initialize();
        // The third argument seeds the generator, and the two calls without a seed continue from
        // there. The elements are evaluated in order, so both series must match in full.
        int[] Series() => [random.GetRandomInt(0, 1000, 42), random.GetRandomInt(0, 1000), random.GetRandomInt()];
        Assert.Equal(Series(), Series());
        Assert.InRange(random.GetRandomSeed(), 0, int.MaxValue - 1);
        // Equal bounds give the bound itself, although the upper one is otherwise excluded.
        Assert.Equal(5, random.GetRandomInt(5, 5));
    });

    [Fact]
    public void A_range_below_zero_is_reported_and_drawn_from() => _game.Run(() =>
    {
        var random = _game.Container.Resolve<IRandomService>();
        // The upper bound is exclusive, so 2 never appears and 1 is the highest result.
        Assert.All(Enumerable.Range(0, 50), _ => Assert.InRange(random.GetRandomInt(-3, 2), -3, 1));
        // One report for each draw: the complaint is repeated and does not stop the number from
        // being drawn.
        Assert.Equal(50, _game.Reports.Exceptions.Count);
        Assert.Equal("min must be greater than 0 and cannot be greater than max.", _game.Reports.Exceptions[0].Message);
    });

    /// <summary>
    /// Dropping empty entries turns an empty text into an empty array instead of one holding an
    /// empty id.
    /// </summary>
    private static string[] Ids(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private sealed record Weight(int randomWeight) : IRandomWeighted;

    /// <summary>
    /// Uses one id for both its data and its instance, which lets the tests name the expected
    /// entities directly.
    /// </summary>
    private sealed class Thing(string id, string[] tags) : ITaggedEntity
    {
        public string staticDataId => id;
        public string instanceId => id;
        public ITagData[] tagDatas { get; } = Array.ConvertAll(tags, tag => (ITagData)new TagData(tag));

        public void Inject(IResolver resolver) { }
        public void Initialize() { }
        public void Cleanup(IEntityLoaderService entityLoaderService) { }
    }
}
