using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Somebody in the scenery, who starts at a click on the window or the cabin around them.</summary>
public class Onlooker : Component
{
    /// <summary>Holds them, at its natural size.</summary>
    [Stored] public SceneObject holder = null!;
    [Stored, AudioGroup] public string sound = "";

    public void AnswerClick(Vector2 point)
    {
        if (!Object.Get<Box>()!.LocalRect.Contains(Object.WorldToLocal(point)))
            return;
        AudioManager.PlayOneShot(sound);
        holder.Pop();
    }
}
