using System.Numerics;

namespace Tests.EngineLayer;

public class ControlTests : ScreenTest
{
    private readonly List<object> _heard = [];

    [Fact]
    public void A_button_calls_its_listeners_in_order_unless_it_or_a_group_above_is_off()
    {
        var place = Add("button", 100, 100, 100, 100);
        var (button, group) = Host.Run(() => (place.Add<Button>(), Canvas.Object.Add<CanvasGroup>()));
        button.Clicked += () => _heard.Add("first");
        button.Clicked += () => _heard.Add("second");
        Tap(150, 150);
        Assert.Equal(["first", "second"], _heard);
        group.Interactable = false;
        Tap(150, 150);
        group.Interactable = true;
        button.ControlInteractable = false;
        Tap(150, 150);
        Host.Run(button.Click);
        Assert.Equal(2, _heard.Count);
    }

    [Fact]
    public void A_button_tints_its_picture_by_its_state()
    {
        var place = Add("button", 100, 100, 100, 100);
        var (button, group) = Host.Run(() =>
        {
            var button = place.Add<Button>();
            button.TargetGraphic = place.Get<TouchArea>();
            button.Colors = new ControlColors { Normal = Grey(1), Highlighted = Grey(2), Pressed = Grey(3), Disabled = Grey(4) };
            return (button, Canvas.Object.Add<CanvasGroup>());
        });
        AssertGrey(1);
        Move(150, 150);
        AssertGrey(2);
        Press(150, 150);
        AssertGrey(3);
        Move(10, 10);
        AssertGrey(1);
        Release(10, 10);
        Host.Run(() => group.Interactable = false);
        AssertGrey(4);

        void AssertGrey(int step) => Assert.Equal(Grey(step), button.TargetGraphic!.Color);

        static Color Grey(int step) => new(step / 10f, 0, 0);
    }

    [Fact]
    public void A_toggle_turns_with_each_press_and_tells_only_changes()
    {
        var place = Add("toggle", 100, 100, 100, 100);
        var toggle = Host.Run(() =>
        {
            var made = place.Add<Toggle>();
            made.Mark = new SceneObject("on", place);
            made.OffMark = new SceneObject("off", place);
            return made;
        });
        toggle.ValueChanged += on => _heard.Add(on);
        Tap(150, 150);
        Assert.Equal((true, false), (toggle.Mark!.Active, toggle.OffMark!.Active));
        Host.Run(() =>
        {
            toggle.IsOn = true;
            toggle.SetQuietly(false);
        });
        Tap(150, 150);
        Tap(150, 150);
        Assert.Equal([true, true, false], _heard);
    }

    [Fact]
    public void A_slider_keeps_its_value_between_its_ends()
    {
        var slider = Host.Run(() => new SceneObject("slider").Add<Slider>());
        slider.ValueChanged += value => _heard.Add(value);
        (slider.Min, slider.Max) = (10, 20);
        Assert.Equal((10f, 0f), (slider.Value, slider.Share));
        slider.Value = 99;
        slider.Value = 99;
        slider.Value = float.NaN;
        slider.WholeNumbers = true;
        slider.Value = 12.6f;
        slider.Max = 11;
        Assert.Equal([10f, 20f, 10f, 13f, 11f], _heard);
        (slider.Min, slider.Max) = (0, 0);
        Assert.Equal((0f, 0f), (slider.Value, slider.Share));
    }

    [Fact]
    public void A_slider_follows_the_finger_wherever_it_goes()
    {
        var track = Add("track", 100, 100, 400, 50);
        var slider = Host.Run(() =>
        {
            var made = track.Add<Slider>();
            made.Fill = new SceneObject("fill", track).Add<Box>().Fill();
            made.Handle = new SceneObject("handle", track).Add<Box>().At(new Vector2(0.5f), Vector2.Zero, new Vector2(50));
            return made;
        });
        Press(200, 125);
        Assert.Equal(0.25f, slider.Value);
        Move(400, 900);
        Assert.Equal((0.75f, 300f), (slider.Value, slider.Fill!.Width));
        Assert.Equal(400, Host.Run(() => slider.Handle!.Object.Position.X));
        Move(900, 125);
        Release(900, 125);
        Assert.Equal(1, slider.Value);
        slider.ControlInteractable = false;
        Tap(200, 125);
        Assert.Equal(1, slider.Value);
    }

    [Fact]
    public void A_dropdown_opens_a_list_and_closes_with_a_choice_or_a_press_elsewhere()
    {
        var place = Add("language", 100, 500, 300, 50);
        var dropdown = Host.Run(() =>
        {
            var made = place.Add<Dropdown>();
            made.Caption = new SceneObject("caption", place).Add<Label>();
            made.List = new SceneObject("list", place) { Active = false };
            made.List.Add<Box>().At(Vector2.Zero, new Vector2(0, -150), new Vector2(300, 150));
            made.Row = Add("row", made.List, 0, 0, 300, 50);
            made.Row.Active = false;
            made.Row.Add<Button>();
            new SceneObject("text", made.Row).Add<Label>();
            made.Add("English");
            made.Add("Deutsch");
            return made;
        });
        dropdown.ValueChanged += value => _heard.Add(value);
        Assert.Equal("English", dropdown.Caption!.Text);
        Tap(200, 520);
        Assert.True(dropdown.IsOpen);
        Assert.Equal(3, dropdown.List!.Children.Count);
        Host.Run(() => dropdown.List.Children[2].Get<Button>()!.Click());
        Assert.Equal(("Deutsch", 1, false), (dropdown.Caption.Text, dropdown.Value, dropdown.IsOpen));
        Tap(200, 520);
        Tap(900, 900);
        Assert.False(dropdown.IsOpen);
        Tap(200, 520);
        Hit(Key.Up);
        Hit(Key.Enter);
        Assert.Equal([1, 0], _heard);
        Host.Run(() =>
        {
            dropdown.Value = 1;
            dropdown.Clear();
            Assert.Equal(("", 1), (dropdown.Caption.Text, dropdown.Value));
            dropdown.Add("Polski");
            dropdown.Add("Magyar");
        });
        Assert.Equal("Magyar", dropdown.Caption.Text);
    }
}
