namespace Marrowby.UIFlow;

/// <summary>What takes the screen for itself and holds back all that is not its own.</summary>
public enum ScreenHolder
{
    Load,
    Cutscene,
    Battle,
}

/// <summary>When a flow may have the screen.</summary>
public enum Turn
{
    /// <summary>Waits for the end of a battle. Its steps that show something also wait for a load and a cutscene.</summary>
    Tower,

    /// <summary>The same, and it waits for open dialogs: its screen does not queue, and would lie over them.</summary>
    Screen,

    /// <summary>The same as the tower's, but after a full row or another lesson the player first gets the tower back.</summary>
    Lesson,

    /// <summary>Like the tower's, but also in a battle: the battle's own steps, its lesson, and what its buttons open.</summary>
    Battle,

    /// <summary>What the end of the game has cut off: it comes before the cutscenes of the new start.</summary>
    Leftover,

    /// <summary>What nobody asked for, an offer or the rating: it waits for everything, also across a load, until the player has only the tower.</summary>
    Leisure,

    /// <summary>Waits for nothing but the flow before it: what starts a cutscene, or must be answered during a load.</summary>
    Always,

    /// <summary>What cannot wait for the end of a lesson: it passes even the flow that runs. Its steps only open a panel.</summary>
    AtOnce,
}

/// <summary>The one place that knows who waits for whom. One thing shows at a time, and nothing that waits is lost.</summary>
public sealed class ScreenTurns
{
    /// <summary>Between whatever the player closed and what nobody asked for.</summary>
    private const float BreathSeconds = 1;

    /// <summary>So many cutscenes, reveals and introductions may follow one another.</summary>
    private const int LongestRow = 3;

    /// <summary>A shorter glimpse of the tower ends no row.</summary>
    private const float SecondsBetweenRows = 3;

    private readonly Dictionary<object, ScreenHolder> _holds = [];
    private readonly List<Action> _waiting = [];
    private float _quietSeconds;
    private float _promisedSeconds;
    private float _watchedSeconds;
    private int _row;
    private bool _followsLesson;

    /// <summary>A battle's screens follow one another: it is over when a frame ends without any, and none of its flows is left.</summary>
    private bool _isBattleOn;

    public ScreenTurns() => GameHost.Current.During(FrameStage.LateUpdate, Update);

    /// <summary>Every frame: who waits for a turn asks again.</summary>
    public event Action? Ticked;

    public static ScreenTurns Current => GameHost.Current.Part<ScreenTurns>();

    /// <summary>Whether a lesson, a flow or a panel has the player's eye; the game's flows answer while they are armed.</summary>
    public Func<bool>? IsPlayerBusy { get; set; }

    /// <summary>Whether a dialog is open; the screens of the footer are none.</summary>
    public Func<bool>? IsDialogOpen { get; set; }

    /// <summary>Whether a flow with that turn runs or waits.</summary>
    public Func<Turn, bool>? HasFlow { get; set; }

    /// <summary>The turn of the flow that runs; one that waits may wait for a cutscene.</summary>
    public Func<Turn?>? TurnOfFlow { get; set; }

    /// <summary>Whether a panel, a hand, a pan or an effect may begin. A cutscene that waits for something does not hold that up.</summary>
    public bool MayShow => !IsHeldBy(ScreenHolder.Load) && (!IsHeldBy(ScreenHolder.Cutscene) || !IsStoryNext);

    /// <summary>Whether a cutscene may begin.</summary>
    public bool MayTellStory => IsStoryNext && _watchedSeconds <= 0;

    /// <summary>Whether enough has come for now: what can wait does, until the player has had the tower again.</summary>
    public bool IsRowFull => _row >= LongestRow;

    /// <summary>Whether a newcomer or a new room may be introduced.</summary>
    public bool MayIntroduce => IsQuiet && !IsRowFull;

    /// <summary>A cutscene has begun, or a flow presents a panel or an offer.</summary>
    public void CountInRow() => (_row, _quietSeconds) = (_row + 1, 0);

    public void NoteEndOfLesson() => (_followsLesson, _quietSeconds) = (true, 0);

    /// <summary>The player has had the tower again. An offer takes its breath anew: whoever waited to be taught or introduced comes first.</summary>
    public void EndRow() => (_row, _followsLesson, _quietSeconds) = (0, false, 0);

    public void Hold(ScreenHolder holder, object owner)
    {
        _holds[owner] = holder;
        _isBattleOn |= holder == ScreenHolder.Battle;
    }

    public void Release(object owner) => _holds.Remove(owner);

    public bool IsHeldBy(ScreenHolder holder) => _holds.ContainsValue(holder);

    /// <summary>Whether a flow may begin.</summary>
    public bool HasCome(Turn turn) => turn switch
    {
        Turn.Tower => !IsBattleOn,
        Turn.Screen => !IsBattleOn && IsDialogOpen?.Invoke() != true,
        Turn.Lesson => !IsBattleOn && !IsRowFull && !_followsLesson,
        Turn.AtOnce => !IsBattleOn && _holds.Count == 0,
        Turn.Leisure => _quietSeconds >= BreathSeconds && _promisedSeconds <= 0 && MayIntroduce,
        _ => true,
    };

    /// <summary>The player gets the tower for this long, not counting what lies over it, before anything is offered.</summary>
    public void PromiseTower(float seconds) => _promisedSeconds = seconds;

    /// <summary>Something happens that the player has just paid for or won: for this long no cutscene covers it.</summary>
    public void LetWatch(float seconds) => _watchedSeconds = MathF.Max(_watchedSeconds, seconds);

    /// <summary>Calls back at once, or when neither a load nor a cutscene has the screen; in the order of asking.</summary>
    public void WhenMayShow(Action show)
    {
        if (MayShow && _waiting.Count == 0)
            show();
        else
            _waiting.Add(show);
    }

    /// <summary>A cutscene also waits for a crate: that shows the newcomer, who then has a say.</summary>
    private bool IsStoryNext =>
        !IsHeldBy(ScreenHolder.Load) && !IsHeldBy(ScreenHolder.Battle) && TurnOfFlow?.Invoke() is not (Turn.Battle or Turn.Leftover);

    private bool IsBattleOn => _isBattleOn || IsBattleNext;

    /// <summary>
    /// A battle's screen waits behind a dialog: a flow that began now would wait behind that screen, and hold up its buttons.
    /// Behind a screen of the footer it does not count, since a flow closes those.
    /// </summary>
    private bool IsBattleNext => PanelManager.Exists
        && PanelManager.Instance.IsAnyQueued(static panel => (panel as Component)?.Get<ScreenHold>() is { holder: ScreenHolder.Battle })
        && (PanelManager.Instance.PanelDisplayed is null || IsDialogOpen?.Invoke() == true);

    private bool IsQuiet => _holds.Count == 0 && IsPlayerBusy?.Invoke() != true;

    private void Update()
    {
        _watchedSeconds = Math.Max(0, _watchedSeconds - GameTime.UnscaledDelta);
        _isBattleOn = _isBattleOn && (IsHeldBy(ScreenHolder.Battle) || HasFlow?.Invoke(Turn.Battle) == true);
        while (_waiting.Count > 0 && MayShow)
        {
            var show = _waiting[0];
            _waiting.RemoveAt(0);
            GameHost.Current.Guard(show);
        }
        if (IsQuiet)
        {
            _quietSeconds += GameTime.UnscaledDelta;
            _promisedSeconds = Math.Max(0, _promisedSeconds - GameTime.UnscaledDelta);
            if ((_row > 0 || _followsLesson) && _quietSeconds >= SecondsBetweenRows)
                EndRow();
        }
        else
        {
            _quietSeconds = 0;
        }
        Ticked?.Invoke();
    }
}

/// <summary>Holds the screen for as long as its object is switched on.</summary>
public class ScreenHold : Component
{
    [Stored] public ScreenHolder holder;

    protected override void Enabled() => ScreenTurns.Current.Hold(holder, this);

    protected override void Disabled() => ScreenTurns.Current.Release(this);
}
