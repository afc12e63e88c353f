using System.Reflection;
using Headless;
using Marrowby.Framework.Experimental;
using Marrowby.UI;
using Services;
using Tests.Headless;
using Tests.Online;
using Vessick.Presentation;

namespace Tests.Screens.Settings;

/// <summary>When the game asks for a rating, and when it leaves the player alone.</summary>
public sealed class RatingTests : IDisposable
{
    private readonly Player _player = new(start: Player.StartTaught);

    private IRateGameService Service => _player.Get<IRateGameService>();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_question_comes_once_after_its_cutscene_then_seldom_and_after_a_rating_never()
    {
        _player.WaitForLoad();
        Assert.False(MayAsk());
        _player.GoToEpisode(3);
        _player.SkipGreetings();
        _player.PlayCutscene("Ep003_05_Warm");
        _player.LeafThrough();
        // A second reason while the first one waits.
        Assert.True(_player.Host.Run(Service.TryShowingRateGamePanel));
        var questions = 0;
        for (var (turn, last) = (0, 200); turn < last; turn++)
        {
            // Offers wait for the same moment.
            _player.Wait(5, Player.LongestFrame);
            var open = _player.Host.Run(static () => PanelManager.Instance.activePanels.FindAll(static panel => panel is not HudPanel));
            if (open.Count == 0)
                continue;
            if (Assert.Single(open) is RateGamePanel && ++questions == 1)
                last = turn + 3;
            _player.Back();
        }
        Assert.Equal(1, questions);

        for (var refusals = 1; refusals < 3; refusals++)
        {
            _player.Skip(TimeSpan.FromHours(71.8));
            Assert.False(MayAsk());
            _player.Skip(TimeSpan.FromHours(0.2));
            Assert.True(MayAsk());
            _player.Host.Run(Service.DeclineShowRateGamePanel);
        }
        Assert.False(MayAskAfter(days: 55));
        Assert.True(MayAskAfter(days: 8));

        // Forgiven is forgiven once: the next start keeps the new count.
        _player.Host.Run(Service.DeclineShowRateGamePanel);
        Assert.True(MayAskAfter(days: 3));
        Assert.Equal(1, _player.Host.Run(static () => Preferences.GetInt(RateGameService.RateGamePromptCountKey)));

        // A refusal under a clock that ran a year ahead holds no longer than another.
        _player.Host.Part<LocalBackend>().JumpClock(TimeSpan.FromDays(365));
        Assert.True(MayAskAfter(days: 0));
        _player.Host.Run(Service.DeclineShowRateGamePanel);
        _player.Host.Part<LocalBackend>().JumpClock(TimeSpan.FromDays(-365));
        Assert.False(MayAskAfter(days: 0));
        Assert.True(MayAskAfter(days: 3));

        _player.SkipGreetings();
        Press("Footer_Settings");
        Press("Settings_Rate");
        Press("Confirm");
        Assert.True(_player.Shows<LinkPanel>());
        // Nobody can rate on a sign.
        Assert.True(MayAskAfter(days: 100));
        _player.Host.Run(() =>
        {
            typeof(LinksData).GetField("storeUrl", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(LinksData.Current, "https://store.invalid/game");
            Service.ShowRateGamePanel();
        });
        _player.Wait(1);
        Assert.False(MayAskAfter(days: 100));
    }

    private bool MayAsk() => _player.Host.Run(Service.CanShowPrompt);

    private bool MayAskAfter(int days)
    {
        _player.Restart(TimeSpan.FromDays(days));
        _player.WaitForLoad();
        return MayAsk();
    }

    private void Press(string button) => Machines.Press(_player, button);
}

public sealed class RatingPlaceTests
{
    [Theory]
    [InlineData(-1, false)]
    [InlineData(0, true)]
    [InlineData(9, true)]
    [InlineData(10, false)]
    public void The_first_ten_are_asked_but_nobody_without_a_score(int rank, bool isAsked) =>
        Assert.Equal(isAsked, new ClaimEventRewardTriggerData { eventsMinimumLeaderboardPosition = 10 }.IsGoodPlace(rank));
}
