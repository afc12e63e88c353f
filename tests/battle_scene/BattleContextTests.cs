using Tests.Progression;
using Vessick.BattleSystem.Simulation;

namespace Tests.BattleScene;

/// <summary>What a battle shows is there before its scene opens, and gone after it.</summary>
public sealed class BattleContextTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly BattleContextDatabase _database = new();

    private readonly BattleContextDatabaseData _data = Tower.Read<BattleContextDatabaseData>("""
        {"battleBackgroundReferences": [
          {"ids": ["battle", "other"], "assetReference": "picture:backgrounds/battle_ep001"},
          {"ids": ["broken"], "assetReference": "template:nothing"}]}
        """);

    public BattleContextTests() => _database.SetData(_data);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_background_is_loaded_once_and_released()
    {
        var progress = new List<float>();
        Load("battle", progress.Add);
        Load("battle", progress.Add);
        Assert.Equal([1], progress);
        _host.Run(() =>
        {
            Assert.True(_database.TryGetBattleBackground("battle", out var background));
            Assert.Equal(("backgrounds/battle_ep001", AssetState.Loaded), (background.Asset!.Name, background.State));
            Assert.False(_database.TryGetBattleBackground("nowhere", out _));

            _database.UnloadAssets();

            Assert.Equal(AssetState.None, background.State);
        });
        Load("other", progress.Add);
        Assert.Equal([1, 1], progress);
    }

    [Fact]
    public void A_background_that_cannot_be_loaded_bars_no_battle()
    {
        Load("broken", null);
        Load("nowhere", _ => Assert.Fail("There is nothing to load."));
    }

    [Fact]
    public void What_is_released_on_the_way_is_not_kept() => _host.Run(() =>
    {
        var loading = _database.LoadAssets(new BattleData { Id = "battle" });
        _database.TryGetBattleBackground("battle", out var background);
        _database.UnloadAssets();
        _host.Step(0.1);
        Assert.True(loading.IsCompletedSuccessfully);
        Assert.Equal((null, AssetState.None), (background!.Asset, background.State));
    });

    [Theory]
    [InlineData("""{"id": "gloam_snib_e1"}""", "gloam_snib_e1")]
    [InlineData("""{"hasCurrencyId": true, "currencyId": "mara", "weaponId": "pole"}""", "mara_PvP")]
    public void A_Garvan_on_the_other_side_has_an_object_of_its_own(string fighter, string id) =>
        Assert.Equal(id, BattleContextDatabase.GetFighterLookupId(new FighterData(Tower.Read<FighterDataAsset>(fighter))));

    private void Load(string battleId, Action<float>? onProgress)
    {
        var loading = _host.Run(() => _database.LoadAssets(new BattleData { Id = battleId }, onProgress));
        _host.Step(0.1);
        Assert.True(loading.IsCompletedSuccessfully);
    }
}
