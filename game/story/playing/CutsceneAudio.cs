/*
 * Ties sound to the course of a cutscene: one component plays a single sound when a sequence
 * completes, the other fades the background music out, pauses it, and brings it back when the
 * sequence stops. Both take their subscriptions in Inject and drop them in Destroyed. In the
 * second, control runs from OnPlayAction to OnStorySequenceStopped and Return, with _hasGivenWay
 * telling Return whether there is anything to bring back.
 */
namespace Vessick.Presentation;

/// <summary>The last page of a cutscene is heard as it turns.</summary>
public class CutsceneCompleteAudio : Component, IInjectable
{
    [Stored, AudioGroup] public string storySequenceCompleteSound = "";

    private IActionService? _actionService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
    }

    protected override void Destroyed() => _actionService?.Unsubscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);

    private void OnStorySequenceCompleted(StorySequenceCompletedAction action) => AudioManager.PlayOneShot(storySequenceCompleteSound);
}

/// <summary>Has the tower's music give way to a cutscene, and go on afterwards from where it was.</summary>
public class CutsceneGameMusicMute : Component, IInjectable
{
    private const float GivingWaySeconds = 0.3f;
    private const float ReturningSeconds = 1;

    [Stored] public bool playRegularGameAudioDuringLeanIns;

    private IStorySequenceService? _storySequenceService;
    private IActionService? _actionService;
    private IStartup? _startup;
    /// <summary>
    /// Set when OnPlayAction turns the music down and cleared in Return; without it, Return would
    /// resume music that had not given way here.
    /// </summary>
    private bool _hasGivenWay;

    public void Inject(IResolver resolver)
    {
        _storySequenceService = (IStorySequenceService)resolver.Resolve<IPlotPointService>();
        _storySequenceService.OnPlayAction += OnPlayAction;
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _actionService.Subscribe<StorySequenceStoppedAction>(OnStorySequenceStopped);
    }

    protected override void Destroyed()
    {
        // Inject sets _startup before _actionService, so _startup is there whenever this call goes
        // through.
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService?.Unsubscribe<StorySequenceStoppedAction>(OnStorySequenceStopped);
        _storySequenceService?.OnPlayAction -= OnPlayAction;
        // Destroyed in the middle of a cutscene, the component would otherwise leave the music
        // silent and paused.
        Return();
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => _storySequenceService!.MuteStorySequenceMusic(!AudioManager.MusicEnabled);

    private void OnPlayAction(IStorySequencePlayer player, IStorySequenceScript? script, IStorySequenceTranslation translation)
    {
        // With the flag set, a script named "Tower_LI" leaves the music alone, but "Tower_li" does
        // not, since the match heeds case.
        if (!AudioManager.MusicEnabled || script is null || (playRegularGameAudioDuringLeanIns && script.Name.Contains("_LI", StringComparison.Ordinal)))
            return;
        _hasGivenWay = true;
        // The pause waits for the end of the fade, so the music is not cut off while still
        // audible.
        AudioManager.BGM.TurnTo(0, GivingWaySeconds)?.OnComplete(AudioManager.PauseBGM);
    }

    private void OnStorySequenceStopped(StorySequenceStoppedAction action)
    {
        if (AudioManager.MusicEnabled && PanelManager.Instance.TryGetPanel<NextEpisodePanel>()?.ShouldResumeDefaultMusic() == true)
            AudioManager.BGM.Default.Resume(ReturningSeconds);
        Return();
    }

    private void Return()
    {
        if (!_hasGivenWay)
            return;
        // Cleared first, so a second stop, or destruction after a stop, does nothing more.
        _hasGivenWay = false;
        AudioManager.ResumeBGM();
        AudioManager.BGM.TurnTo(1, ReturningSeconds);
    }
}
