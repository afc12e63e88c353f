/*
 * Tests the order in which panels are shown, queued, hidden and resumed, on a UiStage without the
 * rest of the game. HeardPanels write marks into one shared list: "+" for shown, "-" for hidden,
 * "~" for resumed and "?" for queued. Buttons and callbacks add their own words to it. Take
 * returns the list as one line and empties it, so an expected text covers only what happened since
 * the last Take. Work on panels runs inside the host, and animations move on only when the stage
 * is stepped.
 */
using System.Numerics;
using Marrowby.UI;

namespace Tests.Ui;

public sealed class PanelTests : IDisposable
{
    /// <summary>
    /// The trigger leads from whatever state is current into a clip of 0.2 seconds, which calls
    /// HideComplete at its very end. A hide is therefore unfinished after a step of 0.1 and
    /// finished after a further 0.2.
    /// </summary>
    private static readonly AnimatorTable Closing = new AnimatorTable()
        .Trigger("Close")
        .State("Open")
        .State("Closing", new MotionClip("Closing", 0.2f).Call(0.2f, "HideComplete"))
        .GoFromAny("Closing", "Close");

    private readonly UiStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0.08)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void The_second_click_of_a_double_click_presses_neither_what_the_first_opened_nor_what_it_uncovered(double apart)
    {
        // Both spots lie in the middle of a button: the one placed at (100, 100) measures 200 by
        // 100, which gives (200, 150).
        var (here, elsewhere) = (new Vector2(200, 150), new Vector2(200, 850));
        var panel = _stage.AddPanel("panel", DisplayPriority.IgnorePriority);
        _stage.AddButton("open", new Vector2(100, 100)).onClickActions += panel.Show;
        _stage.AddButton("other", new Vector2(100, 800));
        _stage.Run(() =>
        {
            panel.Object.Add<Box>().Fill();
            // The buttons joined the canvas after Panels did. Moving Panels to the last place
            // among its siblings puts the open panel above them, so that a tap meets the panel
            // first.
            _stage.Panels.SiblingIndex = int.MaxValue;
        });
        // The close button stands exactly over the open button, so both clicks of a pair land on
        // one spot whichever of the two is on top.
        _stage.AddButton("close", new Vector2(100, 100), panel.Object).onClickActions += panel.Close;
        _stage.Step();

        DoubleClick();
        // A second press would add "close -panel" here. The name comes before "+panel" because
        // AddButton hooks up its own listener before the test adds Show.
        Assert.Equal("open +panel", _stage.Take());
        Wait(0.5);
        DoubleClick();
        Assert.Equal("close -panel", _stage.Take());
        // Who goes on elsewhere means it.
        _stage.Tap(elsewhere);
        Assert.Equal("other", _stage.Take());

        void DoubleClick()
        {
            _stage.Tap(here);
            Wait(apart);
            _stage.Tap(here);
        }

        void Wait(double seconds)
        {
            // Time passes in whole steps of 0.03, so a wait is rounded up: 0.08 takes three steps,
            // 0.09 seconds in all.
            for (; seconds > 0; seconds -= 0.03)
                _stage.Step(0.03);
        }
    }

    [Fact]
    public void Waiting_panels_come_by_priority_and_of_several_highest_the_last_comes_first()
    {
        var first = _stage.AddPanel("first");
        var (a, b, c, d) = (_stage.AddPanel("A", DisplayPriority.High), _stage.AddPanel("B", DisplayPriority.Highest),
            _stage.AddPanel("C", DisplayPriority.Highest), _stage.AddPanel("D", DisplayPriority.High));
        _stage.Run(() =>
        {
            foreach (var panel in new[] { first, a, b, c, d })
                panel.Show();
        });
        // Only the first panel finds the screen free. The others are queued, whatever their
        // priority, and do not push it out.
        Assert.Equal("+first ?A ?B ?C ?D", _stage.Take());

        // The panels are closed in the order in which they are expected to come up, so each Close
        // meets the panel that is on show.
        foreach (var panel in new[] { first, c, b, a, d })
            _stage.Run(panel.Close);
        // B and C share the highest priority and C, the later one, comes first. A and D share the
        // lower one and A, the earlier, comes first. A panel out of the queue is marked as shown
        // and resumed, one shown directly only as shown.
        Assert.Equal("-first +C ~C -C +B ~B -B +A ~A -A +D ~D -D", _stage.Take());
        Assert.False(_stage.Host.Run(() => PanelManager.HasActivePanels));
    }

    [Fact]
    public void A_panel_without_priority_opens_above_at_once_and_wakes_what_slept_beneath()
    {
        var screen = _stage.AddPanel("screen");
        var popup = _stage.AddPanel("popup", DisplayPriority.IgnorePriority);
        _stage.Run(() =>
        {
            screen.Show();
            popup.Show();
        });
        Assert.False(screen.Object.Active);
        // Asleep is not the same as gone: the object is switched off, yet the panel still counts
        // as presented and returns once the popup closes.
        Assert.True(screen.IsBeingPresented());
        _stage.Run(popup.Close);
        Assert.True(screen.Object.Active);
        // It never heard that it was hidden, so it is not shown a second time.
        Assert.Equal("+screen +popup -popup ~screen", _stage.Take());
    }

    [Fact]
    public void Partners_are_up_together()
    {
        var host = _stage.AddPanel("host");
        var above = _stage.AddPanel("above");
        var partner = _stage.AddPanel("partner", DisplayPriority.Low);
        var other = _stage.AddPanel("other", DisplayPriority.High);
        _stage.Run(() =>
        {
            // The links must be set before the panels are shown, since they decide at that moment
            // who may join whom. This one lets a panel of the same priority open over the host
            // instead of queueing.
            above.panelCanOverlapAtAnyTime = host;
            partner.panelCanOverlapAtSameTime = other;
            host.Show();
            partner.Show();
            other.Show();
            above.Show();
        });
        Assert.Equal("+host ?partner ?other +above", _stage.Take());
        Assert.Same(above, PanelDisplayed);
        _stage.Run(above.Close);
        Assert.Same(host, PanelDisplayed);
        Assert.True(host.Object.Active);
        _stage.Take();
        _stage.Run(host.Close);
        // The higher priority brings "other" up first, and its partner follows at once despite its
        // low priority. Only the partner, which ends on top, is resumed.
        Assert.Equal("-host +other +partner ~partner", _stage.Take());
    }

    [Fact]
    public void The_world_stands_still_while_the_topmost_panel_that_is_not_modal_asks_for_it()
    {
        var pausing = _stage.AddPanel("pausing", DisplayPriority.IgnorePriority);
        var lively = _stage.AddPanel("lively", DisplayPriority.IgnorePriority);
        var modal = _stage.AddPanel("modal", DisplayPriority.IgnorePriority, PanelShowType.Modal);
        pausing.pauseTime = modal.pauseTime = true;

        // Each change runs and is measured before the next. The modal panel asks for a pause but
        // leaves the scale at 1; "pausing" brings 0 and "lively" above it 1 again. Hiding the
        // modal one changes nothing, hiding "lively" uncovers the pause, and hiding the last one
        // ends it.
        Assert.Equal([1f, 0, 1, 1, 0, 1], new Action[] { () => modal.Show(), () => pausing.Show(), () => lively.Show(), modal.Hide, lively.Hide, pausing.Hide }
            .Select(change => _stage.Host.Run(() =>
            {
                change();
                return TimeScale.Current;
            })));
    }

    [Fact]
    public void Whoever_waits_for_the_end_may_show_the_panel_anew()
    {
        var panel = _stage.AddPanel("panel");
        _stage.Run(() =>
        {
            // The close action outlives the Hide on the next line: "closed" is heard only after a
            // back press has ended the second showing and its callback has begun the third.
            panel.ShowWithCloseAction(() => _stage.Heard.Add("closed"), PanelBackButtonAction.Close);
            panel.Hide();
            panel.Show(() => panel.Show(() => _stage.Heard.Add("hidden"), PanelBackButtonAction.Ignore), PanelBackButtonAction.Close);
            panel.OnBackPressed();
            panel.OnBackPressed();
            panel.Hide();
        });
        // The panel let go of the first showing before the second one began; "ignore" kept it up.
        Assert.Equal("+panel -panel +panel -panel +panel ~panel closed -panel hidden", _stage.Take());
        Assert.False(panel.IsBeingPresented());
    }

    [Fact]
    public void An_animated_panel_is_gone_when_its_animation_has_ended_or_was_cut_short()
    {
        var panel = AddAnimated();
        _stage.Run(() => panel.Show(() => _stage.Heard.Add("hidden"), PanelBackButtonAction.Close));
        _stage.Step();
        _stage.Run(panel.Close);
        // While the clip runs the object stays switched on, but the manager has already stopped
        // counting the panel as active.
        Assert.True(panel.Object.Active);
        Assert.False(_stage.Host.Run(() => PanelManager.HasActivePanels));
        _stage.Step(0.1);
        // Halfway through the clip neither the hide mark nor the callback has come; both wait for
        // the end.
        Assert.Equal("+panel", _stage.Take());
        _stage.Step(0.2);
        Assert.Equal("-panel hidden", _stage.Take());

        _stage.Run(() => panel.Show(() => _stage.Heard.Add("hidden"), PanelBackButtonAction.Close));
        _stage.Step();
        _stage.Run(() =>
        {
            panel.Hide();
            // Switching off the parent stops the clip before its call at 0.2 can come. The hide
            // must then finish at once, within this run, or the callback would never be heard.
            _stage.Panels.Active = false;
        });
        Assert.Equal("+panel -panel hidden", _stage.Take());
        Assert.False(panel.IsBeingPresented());
    }

    [Fact]
    public void A_panel_that_is_shown_while_it_closes_comes_back()
    {
        var panel = AddAnimated();
        _stage.Run(() => panel.Show(() => _stage.Heard.Add("first"), PanelBackButtonAction.Close));
        _stage.Step();
        _stage.Run(() =>
        {
            panel.Hide();
            panel.Show(() => _stage.Heard.Add("second"), PanelBackButtonAction.Close);
        });
        _stage.Step(0.1);
        _stage.Step(0.2);
        // The running hide is carried through first, with its own callback, and only then is the
        // panel shown again. The second request is kept until then and not lost.
        Assert.Equal("+panel -panel first +panel", _stage.Take());
        Assert.True(panel.Object.Active);

        // Shown and hidden again within the animation: it stays away.
        _stage.Step();
        _stage.Run(() =>
        {
            panel.Hide();
            panel.Show(() => _stage.Heard.Add("third"), PanelBackButtonAction.Close);
            panel.Hide();
        });
        _stage.Step(0.1);
        _stage.Step(0.2);
        // The third showing never happened, so there is no "+panel", but its callback is still
        // called. Whoever asked for a panel hears of its end even if it never came up.
        Assert.Equal("-panel second third", _stage.Take());
        Assert.False(panel.Object.Active);
    }

    [Fact]
    public void A_panel_that_a_listener_sends_away_as_it_comes_holds_nobody_up()
    {
        var (unwanted, next) = (_stage.AddPanel("unwanted"), _stage.AddPanel("next"));
        _stage.Run(() =>
        {
            // The listener is called for both panels and sends only one away. The other must pass
            // through it unharmed.
            PanelManager.onPanelShown += panel => (panel == unwanted ? panel : null)?.Hide();
            unwanted.Show();
            next.Show();
        });
        // The unwanted panel is hidden without ever having been marked as shown. The next one has
        // no "?", so nothing was left in its way.
        Assert.Equal("-unwanted +next", _stage.Take());
    }

    [Fact]
    public void A_panel_that_makes_room_does_not_call_the_next_one_in_between()
    {
        var shop = _stage.AddPanel("shop", showType: PanelShowType.EnabledButHidden);
        var waiting = _stage.AddPanel("waiting");
        var message = _stage.AddPanel("message", DisplayPriority.IgnorePriority);
        _stage.Run(() =>
        {
            shop.Show();
            waiting.Show();
            message.Show();
        });
        // The shop leaves the screen when the message comes, which frees a place for a moment. The
        // waiting panel must not take it, or "+waiting" would stand between the two.
        Assert.Equal("+shop ?waiting -shop +message", _stage.Take());
        _stage.Run(message.Close);
        // The waiting panel follows the message; the shop, once it has made room, does not return.
        Assert.Equal("-message +waiting ~waiting", _stage.Take());
    }

    [Theory]
    [InlineData(PanelShowType.Normal)]
    [InlineData(PanelShowType.Modal)]
    public void Waiting_panels_that_were_asked_for_twice_leave_everybody_awake(PanelShowType last)
    {
        HeardPanel[] panels = [_stage.AddPanel("A"), _stage.AddPanel("B"), _stage.AddPanel("C", showType: last)];
        _stage.Run(() =>
        {
            foreach (var panel in panels)
            {
                // By the second request a panel that was queued is brought up over the one on
                // show, so B lies above A and C above B before any is closed.
                panel.Show();
                panel.Show();
            }
        });
        _stage.Take();
        foreach (var panel in panels.Reverse())
        {
            // The panel uncovered by the last Close must be awake again before its own turn comes.
            Assert.True(panel.Object.Active);
            _stage.Run(panel.Close);
        }
        // B and A are resumed and not shown, which proves that they were already up. The result is
        // the same whether the last panel is normal or modal.
        Assert.Equal("-C ~B -B ~A -A", _stage.Take());
    }

    [Fact]
    public void A_panel_that_is_always_there_is_not_hidden()
    {
        var bar = _stage.AddPanel("bar", showType: PanelShowType.AlwaysShow);
        var panel = _stage.AddPanel("panel", DisplayPriority.IgnorePriority);
        _stage.Run(() =>
        {
            panel.Show();
            bar.Show();
            bar.Hide();
            PanelManager.Instance.CloseAllPanels();
        });
        Assert.True(bar.Object.Active);
        // Neither its own Hide nor CloseAllPanels leaves a "-bar"; only the ordinary panel goes.
        Assert.Equal("+panel +bar -panel", _stage.Take());
    }

    [Fact]
    public void Panels_are_found_by_their_class_and_by_its_bases()
    {
        // The quit panel is made before the other one, which matters below: both are Panels, and
        // the search by that base class gives this one.
        var quit = _stage.Host.Run(() => new SceneObject("QuitPanel", _stage.Panels) { Active = false }.Add<QuitPanel>());
        var panel = _stage.AddPanel("panel");
        _stage.Run(() =>
        {
            panel.Show(PanelBackButtonAction.QuitGame);
            Assert.Same(panel, PanelManager.Instance.GetPanel<HeardPanel>());
            Assert.Same(quit, PanelManager.Instance.GetPanel<Panel>());
            Assert.Throws<InvalidOperationException>(() => PanelManager.Instance.GetPanel<TestPanel>());
            panel.displayPriority = DisplayPriority.IgnorePriority;
            // With this priority the quit panel opens above at once. With an ordinary one it could
            // be queued behind the panel on show, and the last check would fail.
            quit.displayPriority = DisplayPriority.IgnorePriority;
            panel.OnBackPressed();
        });
        Assert.True(quit.Object.Active);
    }

    [Fact]
    public void Nobody_waits_for_a_destroyed_panel()
    {
        var doomed = _stage.AddPanel("doomed");
        var next = _stage.AddPanel("next");
        _stage.Run(() =>
        {
            doomed.Show();
            doomed.Object.DestroyNow();
            next.Show();
        });
        // A destroyed panel is not marked as hidden, and "next" is shown without being queued, so
        // the place on the screen was given up.
        Assert.Equal("+doomed +next", _stage.Take());
    }

    private IPanel? PanelDisplayed => _stage.Host.Run(() => PanelManager.Instance.PanelDisplayed);

    private HeardPanel AddAnimated()
    {
        var panel = _stage.AddPanel("panel");
        panel.HideWithAnimation = true;
        // The table is in place before the first Show, so that every hide of this panel has a clip
        // to wait for.
        _stage.Run(() => panel.Object.Add<StateAnimator>().Table = Closing);
        return panel;
    }
}
