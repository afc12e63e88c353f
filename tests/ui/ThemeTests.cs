/*
 * Checks the colours that a theme gives to images and the texts that name its rooms and goals. For
 * colours, a controller on the stage's canvas receives groups of names and colours, and
 * recolourers added by AddPanel take theirs from it. For texts, a localization service is injected
 * from a small container whose asset database is a proxy with one fixed answer, and goals are
 * answered for in the same way. Only the test of the starting colours plays the real tower.
 */
using System.Reflection;
using Marrowby.Assets;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;

namespace Tests.Ui;

public sealed class ThemeTests : IDisposable
{
    private static readonly Color Night = Color.Parse("#35287A");
    private static readonly Color Coral = Color.Parse("#6B2C5E");
    private static readonly Color Grey = Color.Parse("#8C86A8");
    private static readonly Color Magenta = new(1, 0, 1);

    private readonly UiStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Everything_that_follows_the_theme_is_tinted_now_and_when_it_comes_later() => _stage.Run(() =>
    {
        var controller = _stage.Canvas.Object.Add<ThemeRecolourController>();
        var early = AddPanel("panel");
        var other = AddPanel("trim");
        // The name "panel" stands here twice on purpose. The image that already exists gets the
        // first colour, Night; one added afterwards gets the second.
        controller.ApplyThemeRecolour(new ThemeRecolourData(new("panel", Night), new("disabled", Grey), new("panel", Coral)));
        Assert.Equal(Night, early.Color);
        Assert.Equal(Color.White, other.Color);
        // Of two groups of one name a single recolouring takes the last.
        Assert.Equal(Coral, AddPanel("panel").Color);

        controller.ApplyThemeRecolour(new ThemeRecolourData(new ThemeRecolourGroup("trim", Grey)));
        // The new data has no group for this image, so it keeps the colour it had. The controller
        // itself has forgotten the group and answers magenta for a name it does not know.
        Assert.Equal(Night, early.Color);
        Assert.Equal(Grey, other.Color);
        Assert.Equal(Magenta, controller.ReturnColourFromStringId("panel"));
    });

    [Fact]
    public void The_game_starts_in_the_colours_of_the_home_tower_and_knows_those_of_the_events()
    {
        using var tower = new Screens.Main.PlayedTower();
        var controller = tower.Find<ThemeRecolourController>();
        // Without a theme id the answer comes from the colours in use; with one it comes from that
        // theme, though it is not applied.
        Assert.Equal(
            (Palette.Lamp.Base, Color.Parse("#7FE3FF")),
            tower.Player.Host.Run(() => (controller.ReturnColourFromStringId("accent"), controller.ReturnColourFromStringId("accent", "Theme0002"))));
    }

    [Fact]
    public void A_button_shows_another_group_while_it_cannot_be_pressed()
    {
        var button = _stage.AddButton("buy", default);
        _stage.Run(() =>
        {
            var controller = _stage.Canvas.Object.Add<ThemeRecolourController>();
            controller.ApplyThemeRecolour(new ThemeRecolourData(new("panel", Night), new("disabled", Grey)));
            // The group argument is left empty because a ready-made recolourer brings its own two
            // groups.
            var image = AddPanel("", new ThemeRecolourerButton { groupId = "panel", buttonDisabledGroupId = "disabled", button = button });
            Assert.Equal(Night, image.Color);
            button.Interactable = false;
            // The colour changes within the same run, without a step, and returns just as
            // directly.
            Assert.Equal(Grey, image.Color);
            button.Interactable = true;
            Assert.Equal(Night, image.Color);
        });
    }

    [Fact]
    public void Goal_texts_name_what_the_goal_is_about() => _stage.Run(() =>
    {
        var themes = new ThemeLocalizationService();
        // The theme id has to be reachable before Configure is called, since the terms below are
        // looked up under "Theme0000/".
        themes.Inject(ThemeOf("Theme0000"));
        themes.Configure();
        Texts.Library.Add("en", "Theme0000/Name/gen02", "Wig Loft");
        Texts.Library.Add("en", "Theme0000/Name/generator_any", "any room");
        Texts.Library.Add("en", "Theme0000/SpriteName/generator_any", "*");
        Assert.Equal("Wig Loft", themes.GetNameFromEntityId("gen02"));
        // A room without a name is shown by its id.
        Assert.Equal("gen03", themes.GetNameFromEntityId("gen03"));
        Assert.Equal("a, b or c", ThemeLocalizationService.GoalTargetStringBuilder(["a", "b", "c"], ", ", " or ", null));

        Assert.Equal("12.34K from Wig Loft", Localized("{amount} from {generator_name}", New<BuyGeneratorTypeGoalData>(12_345, ("_generatorId", "gen02"))));
        // A goal for any room has no id to look up. The flag leads to the terms that end in
        // "generator_any", for the name and for the sprite.
        Assert.Equal("5 from any room *", Localized("{amount} from {generator_name} {currency_sprite}", New<CollectFromGeneratorTypeGoalData>(5, ("_any", true))));
        // The amount of this goal is read as seconds: 5400 make one hour and thirty minutes.
        Assert.Equal("in 1h 30m", Localized("in {duration}", New<DynamicCollectCurrencyTypeGoalData>(5400)));

        string Localized(string text, IGoalData data)
        {
            Texts.Library.Add("en", "goal", text);
            var place = new SceneObject("goal", _stage.Canvas.Object);
            var label = place.Add<Label>();
            var localize = place.Add<Localize>();
            // Modify is set before Term, because setting the term writes the label, which is read
            // right afterwards. Each call overwrites the one term "goal" and uses a new label.
            localize.Modify = _ => themes.LocalizeGoal(Answering<IGoal>(data));
            localize.Term = "goal";
            return label.Text;
        }
    });

    private Image AddPanel(string group, ThemeRecolourer? recolourer = null)
    {
        var place = new SceneObject("panel", _stage.Canvas.Object);
        var image = place.Add<Image>();
        place.Add(recolourer ?? new ThemeRecolourer { groupId = group });
        return image;
    }

    /// <summary>
    /// Builds goal data through reflection, past constructors and fields that are not public.
    /// GetField does not return private fields of a base class, so the loop asks each type up the
    /// chain for the fields it declares itself. A name that no type declares is passed over without
    /// an error, so it must be spelled exactly.
    /// </summary>
    private static T New<T>(double amount, params (string Field, object Value)[] fields) where T : GoalData
    {
        var data = (T)Activator.CreateInstance(typeof(T), nonPublic: true)!;
        foreach (var (name, value) in fields.Append(("_amount", amount)))
            for (var type = typeof(T); type is not null; type = type.BaseType)
                type.GetField(name, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)?.SetValue(data, value);
        return data;
    }

    /// <summary>
    /// Two proxies are nested: the provider answers with a database, and the database answers with
    /// the id wherever a string is asked for.
    /// </summary>
    private static Container ThemeOf(string id)
    {
        var container = new Container();
        container.Bind<IAssetDatabaseProvider>().ToInstance(Answering<IAssetDatabaseProvider>(Answering<IAssetDatabase>(id))).AsSingleton().Conclude();
        return container;
    }

    /// <summary>
    /// T must be an interface, as DispatchProxy demands. The object made is both a T and an
    /// Answers, but the compiler cannot know that, hence the cast by way of object.
    /// </summary>
    private static T Answering<T>(object answer) where T : class
    {
        var made = DispatchProxy.Create<T, Answers>();
        ((Answers)(object)made).Answer = answer;
        return made;
    }

    /// <summary>Gives one answer to all questions of its type.</summary>
    public class Answers : DispatchProxy
    {
        public object? Answer { get; set; }

        /// <summary>
        /// The answer is given only where the return type can hold it. Otherwise a value type gets
        /// its default, such as false for a bool, and a reference type gets null.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? arguments) =>
            method!.ReturnType.IsInstanceOfType(Answer) ? Answer : method.ReturnType.IsValueType ? Activator.CreateInstance(method.ReturnType) : null;
    }
}
