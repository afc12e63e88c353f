using ContentBuilder;
using SkiaSharp;

namespace Tests.Content;

public sealed class ContentBuildTests : IDisposable
{
    private const string Square = """<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30" fill="#ff0000"/></svg>""";

    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    private string Target => Path.Combine(_folder, "built");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Only_bundles_whose_sources_changed_are_built_again()
    {
        Write("ui/red.svg", Square);
        Write("sounds/coin.ogg", "clink");
        Assert.Equal(["sounds", "ui"], Build().Order());
        Assert.Empty(Build());

        Write("sounds/coin.ogg", "clonk");
        Assert.Equal(["sounds"], Build());
        File.Delete(Path.Combine(_folder, "source", "ui", "red.svg"));
        Build();

        var store = new ContentStore(Target);
        Assert.Equal("clonk"u8, store.Read("sounds/coin.ogg")!);
        Assert.Empty(store.Catalogue.Pictures);
    }

    [Fact]
    public void Pictures_keep_their_pixels_size_and_margins_on_the_shared_page()
    {
        Write("ui/red.svg", Square);
        Write("ui/blue.svg", Square.Replace("#ff0000", "#0000ff").Replace("40", "7"));
        Write("ui/slices.json", """{"slices": {"red": {"left": 1, "top": 2, "right": 3, "bottom": 4}}}""");
        Build();

        using var host = new GameHost();
        var assets = host.Run(() => new AssetSystem(Target));
        var red = assets.Picture("ui/red");
        Assert.Equal((40, 30), (red.Size.X, red.Size.Y));
        Assert.Equal(new SliceMargins(1, 4, 3, 2), red.Slices);
        foreach (var (name, color) in new[] { ("ui/red", 0xFFFF0000), ("ui/blue", 0xFF0000FF) })
        {
            var sprite = assets.Picture(name);
            using var pixels = SKBitmap.Decode(assets.Read(sprite.Page!.Name));
            // One pixel beyond each edge belongs to the picture too, so that stretching it shows no seam.
            foreach (var (x, y) in new[] { (sprite.Source.Left - 1, sprite.Source.Top - 1), (sprite.Source.Right, sprite.Source.Bottom) })
                Assert.Equal(color, (uint)pixels.GetPixel(x, y));
        }
    }

    [Theory]
    [InlineData("width=\"40\" height=\"30\"", true)]
    [InlineData("width=\"20\" height=\"30\"", false)]
    [InlineData("width=\"40\" height=\"15\"", false)]
    public void Only_a_picture_without_edges_does_with_half_its_pixels(string painted, bool isSoft)
    {
        Write("ui/red.svg", Square.Replace("rect width=\"40\" height=\"30\"", "rect " + painted));
        Build();
        Assert.Equal(isSoft, Assert.Single(new ContentStore(Target).Pictures).IsSoft);
    }

    [Theory]
    [InlineData(400)]
    [InlineData(20)]
    [InlineData(10)]
    [InlineData(4)]
    public void A_picture_is_read_when_it_is_shown_in_any_size_and_forgotten_when_it_was_long_unseen(float size)
    {
        Write("ui/red.svg", Square);
        Build();
        using var stage = new EngineLayer.Stage();
        var complaints = new List<LogEntry>();
        stage.Host.Logged += complaints.Add;
        var image = stage.Square(stage.Canvas().Object, Color.White, size);
        stage.Host.Run(() => image.Sprite = new AssetSystem(Target).Picture("ui/red"));
        Assert.Equal(EngineLayer.Stage.Red, Look());

        File.Delete(Directory.GetFiles(Target, "ui-*.bundle").Single());
        stage.Host.Step(61);
        Assert.Equal(EngineLayer.Stage.Red, Look());
        stage.Host.Step(61);
        stage.Host.Step(61);
        Assert.NotEqual(EngineLayer.Stage.Red, Look());
        Assert.Contains("cannot be read", Assert.Single(complaints).Message);

        Color Look() => stage.Look(new System.Numerics.Vector2(540, 960))[0];
    }

    [Fact]
    public void A_missing_picture_is_told_once_and_found_as_a_placeholder()
    {
        Write("ui/red.svg", Square);
        Build();
        using var host = new GameHost();
        var complaints = new List<LogEntry>();
        host.Logged += complaints.Add;
        host.Run(() =>
        {
            var assets = new AssetSystem(Target);
            Assert.Same(assets.Picture("ui/none"), assets.Find("picture:ui/none"));
            Assert.Null(assets.Picture("ui/none").Page);
        });
        Assert.Contains("ui/none", Assert.Single(complaints).Message);
    }

    [Fact]
    public void A_picture_that_cannot_be_drawn_is_refused_by_name()
    {
        Write("ui/torn.svg", "<svg");
        var problem = Assert.Single(ContentProblem.In(Assert.ThrowsAny<Exception>(Build)));
        Assert.EndsWith("torn.svg", problem.File);
    }

    [Theory]
    [InlineData("""{"$type": "CurrencyRewardData", "id": "prize", "currencyId": "gold", "min": 1, "max": 1}""", "\"prize\": there is no ICurrencyData \"gold\"")]
    [InlineData("""{"$type": "CurrencyRewardData", "id": "prize", "currencyId": "coins", "min": 3, "max": 1}""", "\"prize\": Invalid amount in CurrencyRewardData min: 3, max: 1")]
    [InlineData("""{"$type": "CurrencyData", "id": "silver", "tagIds": ["coins"]}""", "\"silver\": there is no ITagData \"coins\"")]
    [InlineData("""{"$type": "CurrencyData", "id": "silver", "colour": 3}""", "Line 1: CurrencyData has no field \"colour\".")]
    [InlineData("""{"$type": "GeneratorSpeedModifierFormulaData", "id": "speed", "formula": "max( ( base / haste ) , 0.5 )"}""", "\"speed\": there is no IModifierGroupData \"haste\"")]
    [InlineData("""{"$type": "GeneratorSpeedModifierFormulaData", "id": "speed", "formula": "( base / 2"}""", "\"speed\": a bracket lacks its other half: ( base / 2")]
    [InlineData("""{"$type": "TimedBoostData", "id": "tea", "boostModifierDatas": [], "durationInSeconds": 60, "maxDurationInSeconds": 60}""", "\"tea\": it lacks its boostModifierDatas")]
    [InlineData("""{"$type": "ModifierGroupData", "id": "g5"}""", "\"g5\": formulas would read this id as a number or as their base amount")]
    [InlineData("""{"$type": "SkillDataAsset", "id": "strike", "targetSelector": {"$type": "EnemiesSelector"}}""", "\"strike\": the skill does nothing: it has no action")]
    [InlineData("""{"$type": "FlowData", "$name": "Open", "flowType": "Open", "flowItemDatas": [{"$type": "StartFTUEFlowItemData"}]}""", "\"Open\": StartFTUEFlowItemData names no moment.")]
    [InlineData("""{"$type": "FlowData", "$name": "Open", "flowType": "Open", "flowItemDatas": [{"$type": "PanelFlowItemData", "panel": "Quid"}]}""", "Line 1: there is no IPanel \"Quid\".")]
    [InlineData("""{"$type": "FlowTriggerData", "$name": "t", "flowType": "Open", "trigger": {"$type": "PersistentButtonClickedUIFlowTrigger", "buttonId": "Footer_Nowhere"}}""", "\"t\": there is no button \"Footer_Nowhere\" in ButtonIds.cs")]
    public void A_record_that_the_game_could_not_use_is_refused_with_its_file_and_id(string record, string message)
    {
        // As some editors save it: with the mark of its encoding.
        Write("main/currencies.json", "\uFEFF" + """[{"$type": "CurrencyData", "id": "coins"}]""");
        Write("main/other.json", $"[{record}]");
        var problem = Assert.Single(ContentProblem.In(Assert.ThrowsAny<Exception>(Build)));
        Assert.EndsWith("other.json", problem.File);
        Assert.Equal(message, problem.Message);
    }

    [Theory]
    [InlineData("main/stages.json", ", \"mg_stage001_gen03\"", "", "generators.json", "\"mg_stage001_gen03\": it stands in no episode", false)]
    [InlineData("main/stages.json", "\"mg_upgradeable_gen03\", ", "", "cards.json", "\"mg_upgradeable_gen03\": it stands in no episode")]
    [InlineData("main/stages.json", ", \"mg_battle_weapon_03\"", "", "weapons.json", "\"mg_battle_weapon_03\": it stands in no episode")]
    [InlineData("presentation/Theme0000/database.json", "\"mg_battle_weapon_03\"", "\"other\"", "database.json", "\"mg_battle_weapon_03\" is missing in weaponCardReferences")]
    [InlineData("presentation/Theme0000/stages/mg_stage001.json", "\"mg_gen03\"", "\"other\"", "mg_stage001.json", "\"mg_gen03\" is missing in generatorPrefabReferences")]
    [InlineData("presentation/Theme0000/stages/mg_stage001.json", "gen03_worker01", "other", "mg_stage001.json", "\"mg_upgradeable_gen03_worker01\" is missing in workerPrefabReferences")]
    [InlineData("server/players.json", "mg_upgradeable_gen01_worker01", "fighter_mara", "players.json", "no fighter has the id \"fighter_mara\"")]
    [InlineData("presentation/Theme0000/database.json", "\"mg_upgradeable_gen03\"", "\"other\"", "database.json", "\"mg_upgradeable_gen03\" is missing in characterPortraitReferences")]
    [InlineData("texts/de/names/rooms.json", "/mg_stage001_gen03", "/mg_stage001_gen02", "generators.json", "there is no text \"Theme0000/Name/mg_stage001_gen03\" in texts/de/")]
    [InlineData("story/Ep003/Ep003_01_Soot.json", "\"outTop\"", "\"away\"", "Ep003_01_Soot.json", "frame 3: there is no effect \"away\"")]
    [InlineData("story/Ep003/Ep003_01_Soot.json", "\"blink\"", "\"sly\"", "Ep003_01_Soot.json", "frame 4: there is no animation \"Face/sly\"")]
    [InlineData("texts/de/dialogue/Ep003.json", "Soot_02", "Soot_01", "Ep003_01_Soot.json", "frame 2: there is no text \"Dialogue/Ep003_01_Soot_02\" in texts/de/")]
    [InlineData("main/stages.json", "\"numberOfGoalsRequired\": 12", "\"numberOfGoalsRequired\": 13", "stages.json", "\"mg_stage001\": it asks for 13 goals")]
    [InlineData("main/goals.json", "\"mg_copies_gen01_2\", \"generatorId\": \"mg_gen02\"", "\"mg_copies_gen01_2\", \"generatorId\": \"mg_gen09\"", "goals.json", "\"mg_goal_e1_a2\": \"mg_stage001\" has no room \"mg_gen09\"")]
    [InlineData("main/goals.json", "\"mg_reward_cogs_40\", \"tagConsumerData\": {\"targetTagIds\": [\"shrd_tag_generator\"]}", "\"mg_reward_cogs_40\", \"tagConsumerData\": {\"targetTagIds\": [\"shrd_tag_battle_weapon\"]}", "goals.json", "\"mg_goal_e4_c1\": there is an icon only for")]
    [InlineData("main/generator_balances.json", "\"costToBuy\": 50, \"buyCurrencyId\": \"mg_currency_game\"", "\"costToBuy\": 50", "generator_balances.json", "\"mg_stage001_gen01_balance\": it lacks its buyCurrencyId")]
    [InlineData("main/generator_balances.json", "\"costToBuy\": 50,", "\"costToBuy\": -50,", "generator_balances.json", "\"mg_stage001_gen01_balance\": its costToBuy is less than 0")]
    [InlineData("main/generator_balances.json", "\"basePayoutAmount\": 7.1", "\"basePayoutAmount\": -7.1", "generator_balances.json", "\"mg_stage001_gen01_balance\": its basePayoutAmount is less than 0")]
    [InlineData("main/generator_balances.json", "\"mg_gen01\", \"modifierGroupId\": \"shrd_group_payout_target\", \"amounts\": [1, 2, 4, 8, 16, 48, 96, 192, 384, 1152, 2304, 6912]", "\"mg_gen01\", \"modifierGroupId\": \"shrd_group_payout_target\", \"amounts\": [1, 2, 4]", "generator_balances.json", "3 amounts, and the 11 unit targets of \"mg_stage001_gen01\" need 12", false)]
    [InlineData("presentation/Theme0000/stages/mg_stage001.json", "rooms/soup_kitchen", "rooms/mitten_mill", "mg_stage001.json", "\"rooms/mitten_mill\" is needed before episode 6")]
    [InlineData("presentation/Theme0000/database.json", "rooms/soup_kitchen/icon", "rooms/mitten_mill/icon", "database.json", "\"rooms/mitten_mill/icon\" is needed before episode 6")]
    [InlineData("story/Ep003/Ep003_01_Soot.json", "story_flue", "story_lighthouse", "Ep003_01_Soot.json", "\"backgrounds/story_lighthouse\" is needed before episode 6")]
    [InlineData("texts/de/battle/words.json", "Word/Bonk", "Word/Bong", "context.json", "there is no text \"Battle/Word/Bonk\" in texts/de/", false)]
    [InlineData("main/offers.json", "[\n", "[{\"$type\": \"GoalCompleteOfferConditionData\", \"id\": \"late\", \"goalId\": \"mg_goal_e1_a1\", \"targetStage\": \"mg_stage002\"},\n", "offers.json", "\"late\": \"mg_stage002\" has no goal \"mg_goal_e1_a1\"")]
    [InlineData("story/Ep001/Ep001_03_FirstBattle.json", "\"count\": 4", "\"count\": 40", "Ep001_03_FirstBattle.json", "it waits for 40 goals, and \"mg_stage001\" has 12")]
    [InlineData("events/lighthouse/offers.json", "\"milestoneNumber\": 5", "\"milestoneNumber\": 50", "offers.json", "\"lh_oc_milestone\": it waits for milestone 50, and \"lh_stage_1\" has ")]
    [InlineData("texts/de/goals/main.json", "e1_a2\": \"{generator_name}", "e1_a2\": \"{currency_sprite}", "goals.json", "\"mg_goal_e1_a2\": its text in texts/de/ has \"{currency_sprite}\"")]
    [InlineData("texts/en/screens/main.json", "{\n", "{\n\"UIStatic/Only/Here\": \"Only here\",\n", "main.json", "\"UIStatic/Only/Here\" is missing in texts/de/")]
    public void A_room_an_episode_a_cutscene_or_a_text_that_lacks_something_is_refused_with_the_file_and_the_id(
        string changed, string text, string replacement, string blamed, string message, bool isAlone = true)
    {
        foreach (var file in ContentFiles.In(Path.Combine(ContentStore.FindFolder()!, "..", "..", "content")))
        {
            // Of pictures and sounds only the names count here.
            var content = file.Name.EndsWith(".json", StringComparison.Ordinal) ? File.ReadAllText(file.Path) : "";
            Write(file.Name, file.Name == changed ? content.Replace(text, replacement) : content);
        }
        var problems = ContentProblem.In(Assert.ThrowsAny<Exception>(Build));
        Assert.Contains(problems, problem => problem.File.EndsWith(blamed, StringComparison.Ordinal) && problem.Message.Contains(message, StringComparison.Ordinal));
        Assert.True(problems.Count == 1 || !isAlone, string.Join('\n', problems));
    }

    private IReadOnlyList<string> Build() => ContentBuild.Run(Path.Combine(_folder, "source"), Target);

    private void Write(string name, string text)
    {
        var path = Path.Combine(_folder, "source", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
