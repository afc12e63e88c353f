using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the arrows to what waits outside the view. They stand in the lift shaft, below full screens and above the goals.</summary>
internal static class ArrowObjects
{
    public static void AddTo(SceneObject area)
    {
        var manager = area.Add<DoinkerManager>();
        // A room is out of sight once the goals cover its buttons, before they reach its middle.
        manager.downDoinkerOffset = 0.25f;
        (manager.doinkerUp, manager.doinkerUpButtonIdentifier, manager.doinkerUpCanvasGroup) = AddArrow(area, "Up", 1, -306);
        (manager.doinkerDown, manager.doinkerDownButtonIdentifier, manager.doinkerDownCanvasGroup) = AddArrow(area, "Down", 0, 506);
    }

    private static (BaseButton, ButtonIdentifier, CanvasGroup) AddArrow(SceneObject area, string direction, float end, float y)
    {
        var place = new SceneObject(direction, area);
        place.Add<Box>().At(new Vector2(0.5f, end), new Vector2(0, y), new Vector2(96, 96), new Vector2(0.5f));
        var group = place.Add<CanvasGroup>();
        var button = place.AddPlate<StyledButton>("button-round", "Arrow " + direction, "button-round").Fill();
        button.face!.Object.AddPicture("arrow-" + direction.ToLowerInvariant()).PlaceAt(0.5f, 0.5f, 0, -3, 62, 62);
        place.AddBadge().ShowAlert();
        var identifier = button.Object.Add<ButtonIdentifier>();
        identifier.button = button;
        identifier.id = identifier.SharedButtonId = "Arrow_" + direction;
        // Until something waits.
        (group.Alpha, group.Interactable, group.BlocksTouches) = (0, false, false);
        place.Add<ClipPlayer>().Add(RoomMotion.Beat).PlaysAtStart = true;
        return (button, identifier, group);
    }
}
