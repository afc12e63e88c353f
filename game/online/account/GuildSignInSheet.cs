/*
 * Answers the local backend's question for an account name with what the player types or picks.
 * LoadPanel hands Ask to the backend; each call of Ask rebuilds the list of known names, shows the
 * sheet and returns a task. Signing in completes that task with the name, while hiding or tearing
 * down the sheet completes it with null. The first of these wins, so the waiting side gets exactly
 * one answer.
 */
using Services;

namespace Vessick.Presentation;

/// <summary>The sheet of the stand-in platform: it asks for the name of a guild account, new or known, and for no password.</summary>
public class GuildSignInSheet : WiredPanel
{
    [Stored] public TextField nameInput = null!;
    [Stored] public BaseButton signInButton = null!;
    [Stored] public SceneObject nobodyKnown = null!;

    /// <summary>A sleeping child of the list, from which a button for each known account is copied.</summary>
    [Stored] public StyledButton knownAccount = null!;

    /// <summary>
    /// The copies made by the last Ask, kept so that the next one can destroy them; the template
    /// itself is never in here.
    /// </summary>
    private readonly List<SceneObject> _known = [];
    /// <summary>
    /// The question now open or last answered; null until Ask has first shown the sheet.
    /// </summary>
    private TaskCompletionSource<string?>? _answer;

    public override void LoadPanel() => GameHost.Current.Part<LocalBackend>().GameAccount.Sheet = Ask;

    protected override void Initialise()
    {
        base.Initialise();
        // Judged on the trimmed text, so a name of spaces alone keeps the button off.
        nameInput.ValueChanged = _ => signInButton.Interactable = TypedName.Length > 0;
        nameInput.Submitted = _ => signInButton.Clicked();
        // Angle brackets are replaced by the null character and letters are lowered, so "Anna" and
        // "anna" give the same name.
        nameInput.Check = static (_, _, typed) => typed is '<' or '>' ? '\0' : char.ToLowerInvariant(typed);
        Wires.Add(signInButton, SignIn);
    }

    protected override void Deinitialise()
    {
        // Without this, whoever awaits the sheet would wait forever if it is torn down while open.
        _answer?.TrySetResult(null);
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        nameInput.Text = "";
        signInButton.Interactable = false;
        nameInput.Focus();
    }

    protected override void OnHide() => _answer?.TrySetResult(null);

    private string TypedName => nameInput.Text.Trim();

    private Task<string?> Ask(IReadOnlyList<string> known)
    {
        // The backend keeps the delegate and may call it after the panel is gone; null then means
        // no name was given.
        if (!this.IsAlive())
            return Task.FromResult<string?>(null);
        // Must come before _answer is replaced: an OnHide still due from the last closing would
        // complete the new question with null.
        FinishClosing();
        _known.ForEach(static button => button.Destroy());
        _known.Clear();
        foreach (var name in known)
        {
            var button = Template.Instantiate(knownAccount, knownAccount.Object.Parent);
            (button.Object.Name, button.label!.Text, button.Object.Active) = ("Known", name, true);
            // Only fills in the name; the player still has to press the sign-in button.
            button.onClickActions += () => nameInput.Text = name;
            _known.Add(button.Object);
        }
        nobodyKnown.Active = known.Count == 0;
        // The waiting code is not run inside TrySetResult, so SignIn gets to close the panel
        // first.
        _answer = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        Show();
        return _answer.Task;
    }

    private void SignIn()
    {
        // Set before closing, because OnHide then tries to set null, which TrySetResult ignores
        // once there is a name.
        _answer?.TrySetResult(TypedName);
        ClosePanel();
    }
}
