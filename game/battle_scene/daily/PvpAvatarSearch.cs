using System.Collections;

namespace Vessick.Presentation;

/// <summary>Lets faces flick past, until that of the opponent stays.</summary>
public class PvpAvatarSearch : Component
{
    public const string StartTrigger = "searchStart";
    public const string FinalStateKey = "UI_PVP_OpponentAvatarSearch_Found_Idle";

    /// <summary>An animation that never ends must not keep the player on a screen without a way out.</summary>
    private const float LongestSeconds = 5;

    [Stored] public StateAnimator animator = null!;
    [Stored] public Image opponentAvatar = null!;

    /// <summary>What flicks past, and for an opponent without a face the first of them.</summary>
    [Stored] public Sprite[] faces = [];

    [Stored] public Image passingFace = null!;

    private TaskCompletionSource<bool>? _taskCompletionSource;
    private Routine? _wait;

    public void SetOpponentAvatar(Sprite? avatar) => opponentAvatar.Sprite = avatar ?? faces[0];

    public void StartAnimation()
    {
        if (_taskCompletionSource is not null || !Object.ActiveInHierarchy)
            return;
        animator.SetTrigger(StartTrigger);
        _taskCompletionSource = new TaskCompletionSource<bool>();
        _wait = StartRoutine(WaitForAnimationIE());
    }

    public Task WaitForAnimation() => _taskCompletionSource?.Task ?? Task.CompletedTask;

    public void ShowFace(int index) => passingFace.Sprite = faces[index];

    protected override void Disabled()
    {
        StopRoutine(_wait);
        animator.Reset();
        EndWait();
    }

    private IEnumerator WaitForAnimationIE()
    {
        var waited = 0f;
        do
        {
            yield return Wait.Frame;
            waited += GameTime.UnscaledDelta;
        }
        while (animator.StateName != FinalStateKey && waited < LongestSeconds);
        EndWait();
    }

    private void EndWait()
    {
        (var waiting, _taskCompletionSource, _wait) = (_taskCompletionSource, null, null);
        waiting?.SetResult(true);
    }
}
