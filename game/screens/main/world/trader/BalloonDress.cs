namespace Vessick.Presentation;

/// <summary>Puts a figure into the balloon that hangs in her wardrobe.</summary>
public class BalloonDress : Component
{
    protected override void Enabled()
    {
        var figure = Get<Skeleton>();
        figure?.SetPart("backdrop", "balloon");
        figure?.SetPart("front", "basket");
    }
}
