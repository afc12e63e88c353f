/*
 * Checks, against a running game stepped through its load, which pictures and colours an id leads
 * to, when downloaded pictures appear and how ids are matched. xUnit builds a new instance for
 * each test, so the constructor's game belongs to one test and Dispose ends it. Lookups go through
 * the current content database and run inside Host.Run. The test of the skeleton figure also
 * starts a bare player of its own, because it compares saved pictures of the screen.
 */
using Headless;
using Plovent.Framework;
using Tests.Boot;
using Vessick.Assets;
using Vessick.Common;
using Vessick.Common.PlayerPrefKeys;
using Vessick.Spine;

namespace Tests.AssetDatabases;

public sealed class AssetDatabaseTests : IDisposable
{
    private readonly RunningGame _game = new(RunningGame.AnswerConsents);

    public AssetDatabaseTests() => _game.StepThroughLoad();

    /// <summary>
    /// Resolved anew at each use, and only after the load has been stepped through; the
    /// null-forgiving mark relies on that order.
    /// </summary>
    private IContentAssetDatabase Pictures => _game.Container.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase!;

    public void Dispose() => _game.Dispose();

    /// <summary>What a screen shows for an id may be a room, a person, a currency, a crate or a weapon.</summary>
    [Theory]
    [InlineData("mg_gen01", "rooms/lamp_works/icon")]
    [InlineData("mg_stage002_gen01", "rooms/lamp_works/icon")]
    [InlineData("mg_upgradeable_gen01_worker01", "portraits/mara_quill")]
    [InlineData("mg_currency_soft", "ui/currency-cogs")]
    [InlineData("mg_gacha_tin", "ui/crate-tin")]
    [InlineData("mg_battle_weapon_01", "weapons/lamp_pole")]
    public void Everything_that_can_be_won_has_a_picture(string id, string picture) => _game.Host.Run(() =>
    {
        Assert.True(Pictures.TryGetRewardIcon(id, out var sprite));
        Assert.Equal(picture, sprite!.Name);
    });

    [Fact]
    public void Rarities_colour_cards_and_what_has_none_is_white() => _game.Host.Run(() =>
    {
        var shared = Pictures.GlobalAssetDatabase;
        Assert.True(shared.TryGetRarityColor("shrd_rarity_epic", out var epic));
        Assert.Equal(Color.Parse("#B05CF0"), epic);
        Assert.True(shared.TryGetGeneratorRarityColor("shrd_rarity_epic", out _));
        // A failed lookup still fills its out value: white, so a card can be coloured without
        // looking at the result.
        Assert.False(shared.TryGetRarityColor("nothing", out var none));
        Assert.Equal(Color.White, none);
    });

    [Fact]
    public void Every_card_of_the_game_has_its_picture()
    {
        // A card counts as missing both when the lookup fails and when it succeeds with a null
        // sprite; the failure message then lists the ids.
        var missing = _game.Container.Resolve<IDataResolver>().ResolveAll<IUpgradeableCurrencyData>()
            .Where(card => !_game.Host.Run(() => Pictures.TryGetRewardIcon(card.id, out var sprite) && sprite is not null)).Select(card => card.id);
        Assert.Empty(missing);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void What_is_downloaded_stays_an_empty_place_until_its_time(int stageIndex, bool isShown)
    {
        // The stage index has to be stored before the collection loads: at 4 the reference ends
        // without an asset, at 5 with one. The load completes either way and reports no problem,
        // and the id is known even while its place is empty.
        _game.Host.Run(() => Preferences.SetInt(ProgressPrefs.CurrentStageIndex, stageIndex));
        var picture = new MultiMappedAssetReference<Sprite>(["later"], new AssetReference<Sprite>("picture:ui/logo")) { RequiresDownload = true };
        var load = _game.Host.Run(() => new[] { picture }.LoadCollection());
        _game.StepUntil(() => load.IsCompleted, "the collection");
        Assert.True(picture.HasId("later"));
        Assert.Equal(isShown, picture.AssetReference.Asset is not null);
        Assert.Empty(_game.Problems);
    }

    [Fact]
    public void A_figure_takes_the_finer_pictures_up_to_the_first_that_has_none()
    {
        using var player = new Player(start: static host => host.Run(() => host.Scenes.Kept.Add("camera").Add<Camera>().OrthographicSize = 2));
        // The picture names are read from the skeleton itself, in its own order, which the
        // comparisons below depend on.
        var (swapper, pictures) = player.Host.Run(() =>
        {
            var figure = player.Host.Scenes.Kept.Add("figure").Add<Skeleton>();
            figure.Data = (SkeletonData)Assets.System.Find("figure:tobb_hask")!;
            figure.IsSelfMoving = false;
            return (figure.Object.Add<SpineTextureSwapper>(), figure.Pictures.Select(picture => picture.Name).ToList());
        });
        // The look without swaps is the measure. Leaving out the first picture stops the swapping
        // at once, so the result is byte for byte the same; with the full list it must differ.
        var plain = LookAfter([]);
        Assert.Equal(plain, LookAfter(pictures.Skip(1)));
        Assert.NotEqual(plain, LookAfter(pictures));

        byte[] LookAfter(IEnumerable<string> swapped)
        {
            swapper.SetSwapData([.. swapped.Select(name => new TextureSwapData { originalTextureName = name, highResTexture = new("picture:ui/currency-cogs") })]);
            player.Host.Run(swapper.LoadHighResTexture);
            // A frame has to pass after the swap so that the saved picture shows it.
            player.Step();
            var file = Path.Combine(player.Host.DataFolder, "figure.png");
            player.SavePicture(file);
            return File.ReadAllBytes(file);
        }
    }

    [Fact]
    public void An_id_or_a_pattern_finds_an_asset()
    {
        var reference = new MultiMappedAssetReference<Sprite>(["hero_02"], new AssetReference<Sprite>());
        Assert.Equal([true, false, false], new[] { "hero_02", "superhero_02", "Hero_02" }.Select(reference.HasId));
        reference.AddId("hero_02");
        reference.AddFuzzySearchId("hero_0[1-3]");
        // Two ids are counted after one starting id, the same id again and one pattern.
        Assert.Equal(2, reference.Ids.Count);
        // The pattern may match inside a longer id: superhero_03 contains hero_03. The plain id
        // above matched only as a whole and in the same case.
        Assert.True(_game.Host.Run(() => reference.HasId("superhero_03")));
    }
}
