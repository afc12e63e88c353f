/*
 * Tests the hands that point at buttons, the ids by which buttons are found, and the covers on
 * locked features. The constructor puts an id manager, the hand's prefab and a canvas into the
 * stage's scene; AddButton then makes buttons on that canvas. Tests of flows arm a pointer step
 * behind OnGain, start it with Gain, and read from Take whether the flow got past that step. Back
 * stands in for the player's back key.
 */
using System.Numerics;
using Marrowby.UI;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Flows;

public sealed class PointerTests : IDisposable
{
    /// <summary>
    /// Gain grants 1 of this same currency; the two ids must stay alike or no flow here starts.
    /// </summary>
    private const string OnGain = """{"$type": "CurrencyIncreasedUIFlowTrigger", "currencyTypeDependant": true, "currencyId": "mg_currency_game"}""";
    /// <summary>
    /// Begins with a comma because it is put behind another step. "it" is heard only when that
    /// first step has ended or been given up.
    /// </summary>
    private const string ThenTell = """, {"$type": "AmbrelEventFlowItemData"}""";

    private readonly FlowStage _stage = new();
    private readonly SceneObject _canvas;

    /// <summary>
    /// Must run before any AddButton or Find, since those rely on the id manager and the canvas
    /// made here.
    /// </summary>
    public PointerTests() => _canvas = _stage.Tower.Run(() =>
    {
        GameHost.Current.Scenes.Active.Add("Buttons").Add<ButtonIdManager>();
        GameHost.Current.Scenes.Active.Add("Hands").Add<CommonUI>().buttonPointerPrefab = Template.Named("tutorial/hand")!;
        return GameHost.Current.Scenes.Active.Add("Canvas").Add<Canvas>().Object;
    });

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void An_id_belongs_to_the_button_that_took_it_last()
    {
        var (first, second) = (AddButton("Footer_Rooms"), AddButton("Footer_Rooms"));
        Assert.Same(second, Find("Footer_Rooms"));
        // The first button lost its id to the second, so cleaning it up must not take the id from
        // its new owner.
        _stage.Run(first.Get<ButtonIdentifier>()!.Cleanup);
        Assert.Same(second, Find("Footer_Rooms"));
        _stage.Run(() => second.Get<ButtonIdentifier>()!.UpdateId("Footer_Store"));
        Assert.Equal((null, second), (Find("Footer_Rooms"), Find("Footer_Store")));
        // A plain search for the old id finds nobody after the change, yet the search by shared id
        // still leads to the button.
        Assert.Same(second, _stage.Tower.Run(() => ButtonIdManager.Instance.GetButtonIdentifierWithSharedId("Footer_Rooms"))!.GetButton());
        _stage.Run(second.Object.DestroyNow);
        Assert.Null(Find("Footer_Store"));
    }

    /// <summary>
    /// The order is 500 plus the offset, kept within 1 and 1000: 600 would give 1100 and becomes
    /// 1000, -600 would give -100 and becomes 1.
    /// </summary>
    [Theory]
    [InlineData(0, 500)]
    [InlineData(600, 1000)]
    [InlineData(-600, 1)]
    public void What_is_lifted_lies_above_every_blocker_and_comes_back_down(int offset, int order) => _stage.Run(() =>
    {
        var pointer = new PointerController();
        var place = new SceneObject("Card", _canvas);
        // This object has a canvas of its own, which must get its old layer and order back. The
        // card has none, so the one it is given has to be gone after Cleanup.
        var other = new SceneObject("Plate", _canvas).Add<Canvas>();
        pointer.Initialise(place, CommonUI.Instance.ButtonPointerPrefab, [new(other.Object, offset), new(place, 7)]);
        pointer.ApplyBlockerExcluders();
        Assert.Equal((SortingLayers.Blocker, order, true), (other.SortingLayer, other.SortingOrder, other.OverrideSorting));
        Assert.Equal(507, place.Get<Canvas>()!.SortingOrder);
        pointer.Cleanup();
        Assert.Equal((SortingLayers.Default, 0, false), (other.SortingLayer, other.SortingOrder, other.OverrideSorting));
        Assert.Null(place.Get<Canvas>());
    });

    [Fact]
    public void The_hand_waits_for_its_button_follows_it_and_ends_with_one_press()
    {
        _stage.Arm(OnGain, """{"$type": "StandardUIPointerFlowItemData", "targetButtonId": "Footer_Rooms"}""" + ThenTell);
        Gain();
        // The step starts without its button and has to wait; the button comes only after half a
        // second.
        _stage.Tower.Sleep(0.5);
        var button = AddButton("Footer_Rooms");
        _stage.Tower.Sleep(0.1);
        Assert.NotNull(HandOn(button));

        // A new button takes over the id while the step is running, and the hand must move to it
        // without the flow going on.
        _stage.Run(button.Object.Destroy);
        button = AddButton("Footer_Rooms");
        var presses = 0;
        button.onClickActions += () => presses++;
        _stage.Tower.Sleep(0.1);
        Assert.NotNull(HandOn(button));
        Assert.Equal("", _stage.Take());

        // The first step back presses the button and ends the step. The second finds nothing to
        // consume it, so presses stays at 1.
        Back();
        Back();
        Assert.Equal((1, "it"), (presses, _stage.Take()));
        _stage.Tower.Sleep(0.1);
        Assert.Null(HandOn(button));
        _stage.Run(button.InvokeOnClickedActions);
        Assert.Equal("", _stage.Take());
    }

    /// <summary>
    /// With no setting the step is still waiting after 4 and over by 6, so the second wait is 2.
    /// With the setting it is over at once, and nothing more is heard later. The setting starts
    /// with a comma as it goes behind another property.
    /// </summary>
    [Theory]
    [InlineData("", 4, 6)]
    [InlineData(""", "completeIfButtonNonInteractive": true""", 0, 0)]
    public void A_button_that_cannot_be_pressed_holds_up_nobody_for_long(string settings, double stillWaits, double isOver)
    {
        AddButton("Footer_Rooms").Interactable = false;
        _stage.Arm(OnGain, $$"""{"$type": "StandardUIPointerFlowItemData", "targetButtonId": "Footer_Rooms"{{settings}}}""" + ThenTell);
        Gain();
        _stage.Tower.Wait(stillWaits);
        Assert.Equal(stillWaits > 0 ? "" : "it", _stage.Take());
        _stage.Tower.Wait(isOver - stillWaits);
        Assert.Equal(stillWaits > 0 ? "it" : "", _stage.Take());
    }

    [Theory]
    [InlineData("""{"$type": "StandardUIPointerFlowItemData", "targetButtonId": "Footer_Store"}""")]
    [InlineData("""{"$type": "CameraPanToGeneratorFlowItemData", "upgradeableCurrencyId": "mg_upgradeable_gen01", "duration": 1}""")]
    [InlineData("""{"$type": "EnableButtonFlowItemData", "buttonId": "Footer_Store"}""")]
    [InlineData("""{"$type": "StandardUIShowPointerFlowItemData", "targetButtonId": "Footer_Store"}""")]
    public void A_step_without_its_target_is_given_up(string step)
    {
        _stage.Arm(OnGain, step + ThenTell);
        Gain();
        // Nothing with these targets exists on the stage, so the closing step is heard only if the
        // one before gives up within 3.
        _stage.Tower.Wait(3);
        Assert.Equal("it", _stage.Take());
    }

    [Fact]
    public void A_hand_that_only_shows_goes_with_the_next_press()
    {
        var button = AddButton("Footer_Rooms");
        // Footer_Store is not there, so the hand goes to the second id. The flow does not wait for
        // a press; the hand stays behind until one comes.
        _stage.Arm(OnGain, """{"$type": "StandardUIShowPointerFlowItemData", "targetButtonIds": ["Footer_Store", "Footer_Rooms"]}""" + ThenTell);
        Gain();
        Assert.Equal("it", _stage.Take());
        Assert.NotNull(HandOn(button));
        _stage.Run(button.InvokeOnClickedActions);
        _stage.Tower.Sleep(0.1);
        Assert.Null(HandOn(button));
    }

    [Fact]
    public void A_button_without_a_screen_of_its_own_reports_its_presses()
    {
        var button = AddButton("Footer_Rooms");
        _stage.Arm("""{"$type": "PersistentButtonClickedUIFlowTrigger", "buttonId": "Footer_Rooms"}""");
        _stage.Run(() =>
        {
            // Kept inactive until its fields are set and its services injected, so that it wakes
            // with everything in place.
            var place = new SceneObject("Reporter", _canvas) { Active = false };
            var reporter = place.Add<PersistentButtonClickedActionTrigger>();
            (reporter.triggerButton, reporter.buttonIdentifier) = (button, button.Get<ButtonIdentifier>()!);
            reporter.Inject(_stage.Tower.Container);
            place.Active = true;
            button.InvokeOnClickedActions();
            // The press after this must go unreported: one "it" for two presses.
            place.DestroyNow();
            button.InvokeOnClickedActions();
        });
        Assert.Equal("it", _stage.Take());
    }

    [Fact]
    public void A_lock_names_its_episode_and_goes_when_its_moment_starts()
    {
        var button = AddButton("Footer_Store");
        var cover = _stage.Tower.Run(() =>
        {
            button.Interactable = false;
            var cover = button.Object.AddArea("Locked").Add<LockedFeatureButton>();
            cover.featureUnlockData = Progression.Tower.Read<FeatureUnlockData>(
                """{"featuresUnlockedAtEpisodes": [{"momentData": {"id": "store"}, "episodeUnlocked": 2}]}""");
            cover.ftueMomentForFeatureUnlock = cover.featureUnlockData.FeaturesUnlockedAtEpisodes[0].MomentData;
            (cover.referenceButton, cover.tooltip) = (button, cover.Object.AddTooltip());
            cover.Inject(_stage.Tower.Container);
            return cover;
        });
        // Loading ends twice, and a single press must still leave the tooltip On.
        _stage.EndLoadRun();
        _stage.EndLoadRun();
        _stage.Run(cover.InvokeOnClickedActions);
        Assert.Equal((ToggleState.On, "Opens during episode 2"), (cover.tooltip!.State, cover.tooltip.description!.Text));

        // Starting the moment that the cover was given destroys the cover and makes the button
        // under it interactable again.
        _stage.Run(() => _stage.Tutorial.StartFTUEMoment("store"));
        _stage.Tower.Sleep(0.1);
        Assert.Equal((false, true), (cover.IsAlive(), button.Interactable));
    }

    /// <summary>
    /// The id is configured right away, so a second button with the same id takes it from the
    /// first.
    /// </summary>
    private BaseButton AddButton(string id) => _stage.Tower.Run(() =>
    {
        var place = new SceneObject(id, _canvas);
        place.Add<Box>().Size = new Vector2(200, 100);
        var button = place.Add<BaseButton>();
        button.Identify(id).Configure();
        return button;
    });

    private BaseButton? Find(string id) => _stage.Tower.Run(() => ButtonIdManager.Instance.GetButtonIdentifier(id))?.GetButton();

    /// <summary>
    /// The hand is looked for below the button's own object; null means that it is gone or sits on
    /// another button.
    /// </summary>
    private static ButtonPointer? HandOn(BaseButton button) => button.Object.FindBelow<ButtonPointer>();

    /// <summary>
    /// Does nothing when no flow is active or when the active step does not consume going back.
    /// </summary>
    private void Back() => _stage.Run(() => (_stage.Flows.ActiveFlow?.GetNonCompositeActiveFlowItem() as Harrowdell.UIFlow.IConsumesBackActionInput)?.ConsumeBackActionInput());

    private void Gain() => _stage.Run(() => _stage.Tower.Grant("mg_currency_game", 1));
}
