/*
 * Checks in which order flows get the screen when battles, cutscenes, loads and lessons compete
 * for it. The constructor makes one flow for each value of Turn, named after it, and Arm gives
 * each a trigger on a button. Ask sends the presses that start flows, Play lets time pass, and
 * Take tells which flows ran and in what order.
 */
using Headless;
using Marrowby.UIFlow;
using Vessick.Presentation;

namespace Tests.Flows;

/// <summary>Who waits for whom on the screen.</summary>
public sealed class ScreenTurnsTests : IDisposable
{
    private readonly FlowStage _stage = new();

    public ScreenTurnsTests()
    {
        // Turns has to be filled before Arm, which makes its flows from the keys.
        foreach (var turn in Enum.GetValues<Turn>())
            _stage.Turns[turn.ToString()] = turn;
        Arm();
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(ScreenHolder.Battle, "Battle Always", "Tower Leisure")]
    [InlineData(ScreenHolder.Cutscene, "", "Tower Battle Always Leisure")]
    [InlineData(ScreenHolder.Load, "", "Tower Battle Always Leisure")]
    public void What_holds_the_screen_lets_only_its_own_pass_and_nothing_is_lost(ScreenHolder holder, string meanwhile, string afterwards)
    {
        _stage.Run(() => ScreenTurns.Current.Hold(holder, this));
        // Leisure is asked for first but expected last, so the order heard follows the turns and
        // not the asking.
        Ask("Leisure", "Tower", "Battle", "Always");
        Play(3);
        Assert.Equal(meanwhile, _stage.Take());
        _stage.Run(() => ScreenTurns.Current.Release(this));
        Play(3);
        Assert.Equal(afterwards, _stage.Take());
    }

    [Fact]
    public void A_battle_keeps_its_turn_between_two_of_its_screens()
    {
        _stage.Run(() => ScreenTurns.Current.Hold(ScreenHolder.Battle, this));
        Ask("Tower");
        // Tower has been waiting and the screen is free, yet a Battle asked for right now still
        // goes first; Tower follows within a second.
        _stage.Run(() => ScreenTurns.Current.Release(this));
        Ask("Battle");
        Assert.Equal("Battle", _stage.Take());
        Play(1);
        Assert.Equal("Tower", _stage.Take());
    }

    [Theory]
    [InlineData(2, false, "Lesson", "")]
    [InlineData(3, false, "", "Lesson")]
    [InlineData(0, true, "", "Lesson")]
    public void A_lesson_gives_the_tower_back_first_after_a_full_row_or_another_lesson(int row, bool followsLesson, string soon, string later)
    {
        _stage.Run(() =>
        {
            // Two in a row leave room for the lesson within 2 seconds. Three, or a lesson just
            // ended, put it off to the next 2.
            for (var i = 0; i < row; i++)
                ScreenTurns.Current.CountInRow();
            if (followsLesson)
                ScreenTurns.Current.NoteEndOfLesson();
        });
        Ask("Lesson");
        Play(2);
        Assert.Equal(soon, _stage.Take());
        Play(2);
        Assert.Equal(later, _stage.Take());
    }

    [Theory]
    [InlineData("Always")]
    [InlineData("Leftover")]
    public void What_starts_a_cutscene_or_comes_before_it_does_not_wait_for_it(string turn)
    {
        _stage.Run(() => ScreenTurns.Current.Hold(ScreenHolder.Cutscene, this));
        Ask(turn);
        Assert.Equal(turn, _stage.Take());
    }

    [Fact]
    public void An_offer_outlasts_a_load_and_waits_until_the_player_has_had_the_tower()
    {
        var isBusy = true;
        _stage.Run(() =>
        {
            ScreenTurns.Current.IsPlayerBusy = () => isBusy;
            ScreenTurns.Current.PromiseTower(10);
        });
        Ask("Leisure");
        // These 20 seconds do not count towards the promised 10, as the player is busy throughout.
        Play(20);
        // Arming again clears the flow service as a load would; the Leisure asked for earlier must
        // survive it.
        Arm();
        isBusy = false;
        // After 9 free seconds the promise still holds; 2 more make 11, and the offer comes.
        Play(9);
        Assert.Equal("", _stage.Take());
        Play(2);
        Assert.Equal("Leisure", _stage.Take());
    }

    [Fact]
    public void The_player_is_at_leisure_only_with_nothing_but_the_tower()
    {
        using var player = new Player(start: Player.StartTaught);
        player.WaitFor("Evict!");
        player.WaitUntil(static () => ScreenTurns.Current.HasCome(Turn.Leisure), 5);
        player.Tap("Footer_Rooms");
        player.Wait(2);
        // With the rooms open, the tower is no longer all there is, so leisure is over.
        Assert.False(player.Host.Run(static () => ScreenTurns.Current.HasCome(Turn.Leisure)));
    }

    private void Arm() => _stage.Arm([.. _stage.Turns.Keys.Select(flow =>
        (flow, $$"""{"$type": "PersistentButtonClickedUIFlowTrigger", "buttonId": "{{ButtonOf(flow)}}"}""", """{"$type": "AmbrelEventFlowItemData"}"""))]);

    /// <summary>
    /// Turns without a line of their own, such as Always, share the last button. A second flow on
    /// the same button would start with it, so a turn that a test asks for needs its own.
    /// </summary>
    private static string ButtonOf(string flow) => flow switch
    {
        "Tower" => "Footer_Rooms",
        "Screen" => "PvpDailyBattle",
        "Lesson" => "EventEnter",
        "Battle" => "Footer_Battle",
        "Leftover" => "EventHome",
        "Leisure" => "Footer_Store",
        "AtOnce" => "Footer_Garvans",
        _ => "Footer_Settings",
    };

    private void Ask(params string[] flows)
    {
        foreach (var flow in flows)
            _stage.Dispatch<PersistentButtonClickedAction>(action => action.Initialize(ButtonOf(flow), ButtonOf(flow)));
    }

    private void Play(int seconds)
    {
        // Time passes in quarters of a second, so Play(3) makes 12 short sleeps and the turns are
        // looked at in between.
        for (var frame = 0; frame < seconds * 4; frame++)
            _stage.Tower.Sleep(0.25);
    }
}
