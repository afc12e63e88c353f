namespace Vessick.Presentation;

/// <summary>Says what is left to do when the last goal is claimed and only the Tenant's door remains.</summary>
public class SignInPlaceOfGoals : Component
{
    [Stored] public SceneObject cards = null!;
    [Stored] public SceneObject door = null!;
    [Stored] public SceneObject sign = null!;

    protected override void LateUpdate()
    {
        var isDue = door.ActiveInHierarchy;
        for (var i = 0; i < cards.Children.Count; i++)
            isDue &= !cards.Children[i].Active;
        sign.Active = isDue;
    }
}
