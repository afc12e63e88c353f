using System.Numerics;
using Plovent.Framework;
using Vessick.Common;
using Vessick.Presentation;

namespace Tests.Screens.Main;

/// <summary>The small things that screens and the world are furnished with, each alone.</summary>
public sealed class FurnishingTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_filling_picture_is_held_empty_and_then_runs_from_its_start_to_its_end()
    {
        var image = _host.Run(() =>
        {
            var place = Asleep();
            var filler = place.Add<TweenImageFillAmount>();
            (filler.image, filler.startValue, filler.duration, filler.hideAnimationInitially) = (place.Add<Image>(), 0.2f, 1.5f, 0.5f);
            place.Active = true;
            return filler.image;
        });
        foreach (var (seconds, fill) in new[] { (0.4, 0), (0.6, 0.6), (0.6, 1) })
        {
            Step(seconds);
            Assert.Equal(fill, image.FillAmount, 0.02);
        }
    }

    [Theory]
    [InlineData(0, 5, 5)]
    [InlineData(3, 1, 1)]
    public void A_lid_follows_its_path_or_stays_where_it_is_without_one(int points, float x, float y)
    {
        var lid = _host.Run(() =>
        {
            var path = _host.Scenes.Active.Add("Crate").Add<FollowPathVFX>();
            path.lid = new SceneObject("Lid", path.Object) { LocalPosition = new Vector2(5) };
            path.pathPoints = [.. new[] { Vector2.Zero, Vector2.UnitY, Vector2.One }.Take(points)];
            path.FollowPath();
            return path.lid;
        });
        Step(1.1);
        Assert.Equal(new Vector2(x, y), lid.LocalPosition);
    }

    [Theory]
    [InlineData(" ", 0)]
    [InlineData("_Unknown", 0)]
    [InlineData("_Effect", 0.7f)]
    public void An_animation_drives_only_a_parameter_that_the_material_has(string parameter, float expected)
    {
        var material = _host.Run(() =>
        {
            var place = Asleep();
            var control = place.Add<ControlShaderFloatParameterVFX>();
            control.rendererComponent = place.Add<Image>();
            control.rendererComponent.Material = new Material(Shaders.Picture);
            control.rendererComponent.Material.Set("_Effect", 0);
            (control.parameterName, control.propertyControl) = (parameter, 0.7f);
            place.Active = true;
            return control.rendererComponent.Material;
        });
        Step(0.05);
        Assert.Equal((expected, false), (material.GetFloat("_Effect"), material.Has("_Unknown")));
    }

    [Fact]
    public void The_player_is_reminded_of_the_first_of_the_cheapest_rooms_that_only_money_keeps_away()
    {
        IGeneratorEntity[] rooms = [Room(1, isBought: true), Room(9, isBought: false), Room(5, isBought: false), Room(5, isBought: false)];
        Assert.True(rooms.TryGetCheapestUnpurchasedGenerator(out var cheapest));
        Assert.Same(rooms[2], cheapest);
        Assert.False(rooms[..1].TryGetCheapestUnpurchasedGenerator(out _));

        rooms = [Room(1, isBought: true, hasCards: false), Room(2, isBought: true, canPay: true), Room(3, isBought: false), Room(8, isBought: true), Room(7, isBought: true)];
        Assert.True(rooms.TryGetCheapestGenToAutomateWithCurrency(out cheapest));
        Assert.Same(rooms[4], cheapest);

        static IGeneratorEntity Room(double price, bool isBought, bool hasCards = true, bool canPay = false) => Answering.With<IGeneratorEntity>(question => question switch
        {
            "get_costToBuy" or "get_costToAutomate" => price,
            "IsBought" => isBought,
            "MeetsAutomationUnlockRequirements" => hasCards,
            "CanAutomate" => canPay,
            _ => null,
        });
    }

    [Fact]
    public void What_is_pinned_to_a_figure_goes_along_with_it()
    {
        using var tower = new PlayedTower();
        var (figure, pin, shadow) = tower.Player.Host.Run(() =>
        {
            var figure = tower.Player.Host.Scenes.Active.Add("Figure").Add<Skeleton>();
            figure.Data = Engine.Assets.System.Find("figure:mara_quill") as SkeletonData;
            figure.Object.Position = new Vector2(3, 4);
            var pin = tower.Player.Host.Scenes.Active.Add("Pin").Add<ImprovedBoneFollower>();
            (pin.boneName, pin.offset, pin.skeletonRenderer) = ("hip", new Vector3(0, 1, 0), figure);
            var shadow = figure.Object.Add<CharacterShadow>();
            (shadow.skeletonRenderer, shadow.shadowTransform) = (figure, new SceneObject("Shadow", figure.Object));
            figure.IsSelfMoving = false;
            // The body is halfway between the heights at which the shadow is largest and smallest.
            shadow.shadowTransform.LocalPosition = new Vector2(9, figure.Bone("hip")!.LocalPosition.Y - 4.5f);
            return (figure, pin, shadow.shadowTransform);
        });
        tower.Player.Wait(1);
        Assert.Equal(figure.BonePosition("hip") + Vector2.UnitY, pin.Object.Position);
        Assert.Equal(0.75, shadow.LocalScale.X, 0.02);
        Assert.NotEqual(9, shadow.LocalPosition.X);
    }

    private SceneObject Asleep()
    {
        var place = _host.Scenes.Active.Add("Place");
        place.Active = false;
        return place;
    }

    private void Step(double seconds)
    {
        for (var left = seconds; left > 0.005; left -= 0.01)
            _host.Step(0.01);
    }
}
