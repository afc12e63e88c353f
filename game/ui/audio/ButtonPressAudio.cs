/*
 * Listens to the BaseButton on the same object and turns its click and refusal events into
 * one-shot sounds. The button is looked up once on creation; enabling adds two handlers and
 * disabling removes the same two, so switching the component off and on does not double the
 * sounds.
 */
namespace Marrowby.UI;

/// <summary>Plays a sound with every click on the button beside it, and a duller one when the button is switched off.</summary>
public class ButtonPressAudio : Component
{
    [Stored, AudioGroup] public string groupId = "UI_ButtonPress";
    [Stored, AudioGroup] public string refusedGroupId = "UI_ButtonLocked";

    private BaseButton? button;

    protected override void Created()
    {
        button = Get<BaseButton>();
        if (button is not null)
            return;
        Log.Warning($"{Object.Name} has a ButtonPressAudio component, but no BaseButton. Disabling the audio component.");
        IsEnabled = false;
    }

    protected override void Enabled()
    {
        if (button is null)
            return;
        button.onClickActions += PlayButtonSound;
        button.Refused += PlayRefusal;
    }

    protected override void Disabled()
    {
        if (button is null)
            return;
        button.onClickActions -= PlayButtonSound;
        button.Refused -= PlayRefusal;
    }

    private void PlayRefusal() => AudioManager.PlayOneShot(refusedGroupId);

    /// <summary>
    /// An empty groupId plays nothing and logs a warning with the object's name instead.
    /// </summary>
    private void PlayButtonSound()
    {
        if (groupId != "")
            AudioManager.PlayOneShot(groupId);
        else
            Log.Warning($"{Object.Name} attempted to play a button sound, but no Audio Group ID was assigned.");
    }
}
