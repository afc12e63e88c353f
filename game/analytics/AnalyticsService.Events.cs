/*
 * Listens to the game's actions and turns each into calls on the modules or into a general event.
 * Subscribe registers every handler through Hear, which wraps it so that a fault is logged, and
 * gathers the matching undo steps in one delegate that Unsubscribe runs. OnContentInitialized
 * keeps the current content, from which most other handlers take the source or subsource of their
 * event. Stored preferences keep milestones such as the tutorial or a finished episode from being
 * reported twice.
 */
using static Vessick.Analytics.AnalyticsConstants;

namespace Vessick.Analytics;

// Everything that is reported, and what each event says.
public partial class AnalyticsService
{
    /// <summary>
    /// Grows by one undo step for each subscription; null when nothing is subscribed.
    /// </summary>
    private Action? _unsubscribe;
    private IContent? _currentContent;

    /// <summary>What reports call the current content; none before the first one.</summary>
    private string? _settingsId;

    /// <summary>
    /// Reads "mainGame" even before any content is loaded, so it cannot tell that case apart;
    /// _settingsId can.
    /// </summary>
    private string ContentId => _currentContent.GetAnalyticsContentId();

    public void SendInterstitialAdEvent(string eventName, string details) =>
        SendEvent(ActionEvent, ActionTable(eventName, AdTriggerLocation.InterstitialAd.AsString(), ContentId, details));

    public void SendFloatingAdEvent(string eventName, string details) =>
        SendEvent(ActionEvent, ActionTable(eventName, AdTriggerLocation.FloatingAd.AsString(), ContentId, details));

    private void Subscribe()
    {
        Hear<ContentInitializedAction>(OnContentInitialized);
        Hear<CurrencyChangedAction>(OnCurrencyChanged);
        // The only subscription tied to an instance, the startup; its undo step has to name the
        // same one.
        Hear<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        Hear<AscensionCompleteStateAction>(OnAscensionCompleteStateAction);
        Hear<FTUEMomentUpdate>(OnFTUEMomentUpdate);
        Hear<DialogSequenceAnalyticsAction>(OnDialogSequenceAnalytics);
        Hear<ClaimEventRewardsStateAction>(OnClaimEventRewards);
        Hear<ClaimPvpLeaderboardRewardsStateAction>(OnClaimPvpLeaderboardRewards);
        Hear<ClaimGoalStateAction>(OnClaimGoalStateAction);
        Hear<CurrencyPurchasedAction>(OnCurrencyPurchased);
        Hear<CurrencyPurchaseFailedAction>(OnCurrencyPurchaseFailed);
        Hear<BattleContextUnloadedAction>(OnBattleContextUnloaded);
        Hear<ProgressMilestoneStateAction>(OnMilestoneProgress);
        Hear<LoadCompleteAction>(OnLoadComplete);
        Hear<AdWatchStartedAction>(OnAdWatchStarted);
        Hear<AdWatchFailedAction>(OnAdWatchFailed);
        Hear<AdWatchSuccessfulAction>(OnAdWatchSuccessful);
        Hear<AdWatchFailedAdUnavailableAction>(OnAdUnavailable);
        AdManager.OnAdComplete += OnAdWatchCompleted;
        // This event is not on the action bus, so Hear cannot undo it and the step is added by
        // hand.
        _unsubscribe += () => AdManager.OnAdComplete -= OnAdWatchCompleted;
    }

    private void Unsubscribe()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    /// <summary>The bus catches nothing: a fault in a report would end the purchase or the claim that it is about.</summary>
    private void Hear<T>(Action<T> handler, object? instance = null) where T : IAction
    {
        // The undo steps hold on to this local, so they reach the same bus even if the field has
        // been set to null.
        var bus = _actionService!;
        // The wrapper, not the handler, is what the bus knows; unsubscribing with the handler
        // would find nothing.
        Action<T> listener = action =>
        {
            try
            {
                handler(action);
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
            }
        };
        if (instance is null)
        {
            bus.Subscribe(listener);
            _unsubscribe += () => bus.Unsubscribe(listener);
        }
        else
        {
            bus.Subscribe(listener, instance);
            _unsubscribe += () => bus.Unsubscribe(listener, instance);
        }
    }

    private void OnContentInitialized(ContentInitializedAction action)
    {
        // Skipped for the first content, as there is no world to switch from. The table must be
        // made before _settingsId is overwritten: going from the main game to event "x" gives
        // source "x" and subsource "mainGame".
        if (_settingsId is not null)
        {
            var table = ActionTable("switchWorld", action.content.GetAnalyticsContentId(), _settingsId, "");
            _modules.ForEach(module => module.SendSwitchWorldEvent(table));
        }
        _currentContent = action.content;
        _settingsId = ContentId;
        _modules.ForEach(static module => module.SendInstallEvent());
        // Loading content counts as a resume and so starts the session; if one is already running,
        // no second begin event is sent.
        OnApplicationPause(false);
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        // Only the main game's stage is stored; GetUserData later reports it as the player's
        // level, also during an event.
        if (_currentContent is not (null or IEventContent))
            QvPlayerPrefs.SetInt(AnalyticsPrefs.MainGameCurrentStage, _currentContent.currentStageIndex);
    }

    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        // Every payout of every room comes by here, and what the rooms earn is never reported: leave before anything is made.
        if (action.currency.IsGameCurrency() || string.IsNullOrEmpty(action.subsource) || string.IsNullOrEmpty(_themeLocalizationService?.ThemeLocalizationKey))
            return;
        // Amounts are sent without a sign, and the list they go in tells the direction: a
        // difference of -30 becomes 30 in the spent list.
        CurrencyAmount[] amounts = [new(action.currency.staticDataId, Math.Abs(action.difference))];
        var isEarned = action.difference > 0;
        SendEventWithCurrency(null, isEarned ? amounts : null, isEarned ? null : amounts,
            string.IsNullOrEmpty(action.source) ? ContentId : action.source, action.subsource, action.details, action.transactionId, CurrencyEvent);
    }

    /// <summary>
    /// Counts on from the stored number, so the total survives a restart.
    /// </summary>
    private static void OnAdWatchCompleted() =>
        QvPlayerPrefs.SetInt(AnalyticsPrefs.NumOfAdsWatchedByUser, QvPlayerPrefs.GetInt(AnalyticsPrefs.NumOfAdsWatchedByUser) + 1);

    private void OnAdWatchStarted(AdWatchStartedAction action) => SendAdAnalyticsEvent(VideoAdStart, action);

    private void OnAdWatchSuccessful(AdWatchSuccessfulAction action) => SendAdAnalyticsEvent(VideoAdComplete, action);

    private void OnAdUnavailable(AdWatchFailedAdUnavailableAction action) => SendAdAnalyticsEvent(VideoAdUnavailable, action);

    private void OnAdWatchFailed(AdWatchFailedAction action)
    {
        SendAdAnalyticsEvent(VideoAdFailed, action);
        // An ad that failed but still carries a reward sends a second event, after the one for the
        // failure.
        if (action.CurrencyRewardAmount.currencyAmount > 0)
            SendAdAnalyticsEvent(VideoAdErrorCredit, action);
    }

    private void SendAdAnalyticsEvent(string eventName, AdWatchAction action) =>
        SendActionEvent(eventName, action.TriggeredAdLocation.AsString(), CheckForSubSourceOverride(action.TriggeredAdLocation));

    /// <summary>
    /// Ads for PvP energy belong to the arena, whatever content is loaded.
    /// </summary>
    private string CheckForSubSourceOverride(AdTriggerLocation location) => location == AdTriggerLocation.PvpEnergyAd ? "pvpBattleArena" : ContentId;

    private void OnAscensionCompleteStateAction(AscensionCompleteStateAction action)
    {
        var stageId = action.content.currentStageId;
        if (stageId == StageXXid)
            return;
        // Comes before the check for a repeated episode, and SendTutorialCompleteEvent has its own
        // check against repeats.
        if (stageId == Stage5id)
            SendTutorialCompleteEvent();
        SendActionEvent("reset", stageId, "");

        // Stage indexes start at 0 and episodes at 1, so index 4 is episode 5.
        var episode = action.content.currentStageIndex + 1;
        // An episode that is already stored ends here; its "reset" event has been sent by then,
        // but no completion or summary follows.
        if (QvPlayerPrefs.GetInt(AnalyticsPrefs.LevelCompletedKey) == episode)
            return;
        // The main game finds its next episode by this key: an event's stage must not set it back.
        if (!action.content.IsEvent())
            QvPlayerPrefs.SetInt(AnalyticsPrefs.LevelCompletedKey, episode);
        // Rounds to the nearest whole number, and a half to the even one: 2.5 gives "2" and 3.5
        // gives "4".
        var rewardTier = Text((int)MathF.Round((float)action.ascensionScore));
        foreach (var module in _modules)
        {
            module.SendLevelCompleteEvent(episode);
            module.SendContentSummaryEvent("seasonSummary", "main", rewardTier, "", action.payoutResults);
        }
    }

    private void OnClaimEventRewards(ClaimEventRewardsStateAction action)
    {
        // The tier of an event's summary is the length of its list of completed milestones.
        var milestones = Text(action.eventSettings.eventSettingsSavedData.milestoneCompletionInfo.Length);
        _modules.ForEach(module => module.SendContentSummaryEvent("eventReward", action.eventSettings.instanceId, milestones, "", action.payoutResults));
    }

    private void OnClaimPvpLeaderboardRewards(ClaimPvpLeaderboardRewardsStateAction action) => _modules.ForEach(module =>
        module.SendContentSummaryEvent("leaderboardReward", "pvpDailyBattles", Text(action.leaderboardTier), Text(action.leaderboardRank), action.payoutResults));

    private void OnClaimGoalStateAction(ClaimGoalStateAction action)
    {
        var stage = action.stage;
        // Slots count from 0 and reports from 1, so the first slot is sent as 1.
        var data = new QuestProgressionAnalyticsData(stage.staticDataId, action.goal.goalData.id, stage.stageData.id, action.Slot + 1, stage.activeGoals.Length, State: false);
        _modules.ForEach(module => module.SendQuestProgressionEvent(data));
    }

    private void OnMilestoneProgress(ProgressMilestoneStateAction action)
    {
        // Written as a negated comparison, so that progress which is not a number is turned away
        // too.
        if (_currentContent is not IEventContent content || !(action.milestone.normalizedProgress >= 1))
            return;
        // A negative index means that there is no current milestone; the total stands in for it,
        // so -1 with 5 milestones sends "5".
        var number = content.GetCurrentMilestoneIndex() is >= 0 and var index ? index : content.milestones.Length;
        var table = ActionTable("eventMilestoneComplete", Text(number), ContentId, "");
        foreach (var module in _modules)
            module.SendEventMilestoneCompleteEvent(table);
    }

    private void OnFTUEMomentUpdate(FTUEMomentUpdate update)
    {
        // Only an update with direction false is reported, and none after the tutorial is
        // complete.
        if (update.direction || QvPlayerPrefs.GetBool(AnalyticsPrefs.TutorialCompleteKey))
            return;
        // One update yields two events, first with direction true and then false, each with a
        // table of its own.
        foreach (var direction in (bool[])[true, false])
            SendEvent(TutorialEvent, new() { [Name] = update.ftueID, ["detailedName"] = "", ["step"] = update.step, ["direction"] = direction });
    }

    private void OnDialogSequenceAnalytics(DialogSequenceAnalyticsAction action) => _modules.ForEach(module => module.SendDialogSequenceEvent(action.Data));

    private void OnBattleContextUnloaded(BattleContextUnloadedAction action) =>
        _modules.ForEach(module => module.SendBattleEvent(action.BattleId, action.BattleType, action.BattleResult));

    private void OnLoadComplete(LoadCompleteAction action)
    {
        // Null has to be told apart here, since ContentId would already call it the main game.
        var location = _settingsId switch { null => "unknown", MainGame => "main", _ => "event" };
        _modules.ForEach(module => module.SendLoadCompleteEvent(action.TotalTimeInMilliseconds, location, action.LoadPhaseDatas));
    }
}
