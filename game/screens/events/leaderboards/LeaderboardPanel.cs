/*
 * Fetches the scores of one leaderboard whenever it is shown and lays them out in two groups, the
 * first places apart from the rest. SetDataAndShow stores the id, OnShow starts Fetch through
 * NewestAnswer, and LayOut or the error state follows when the answer arrives. Rows of other
 * players come from a pool that survives between showings, while the player has a fixed row in the
 * list and a pinned copy whose button scrolls to it. OnHide drops the pending answer and stops the
 * scrolling.
 */
using System.Collections;
using Harrowdell.Networking.Interfaces;

namespace Vessick.Presentation;

/// <summary>Lists a leaderboard, of an event or of the day, as the server has it each time the panel is shown.</summary>
public class LeaderboardPanel : Panel, ILeaderboardPanel, IInjectable
{
    public const int MaxLeaderboardResults = 200;
    public const int MaxTopTierPlayers = 3;

    [Stored] public Sprite[] badgeSprites = [];
    [Stored] public Sprite? unknownAvatar;
    [Stored] public ScrollView listRect = null!;
    [Stored] public float scrollToCurrentPlayerTimeInSeconds = 1;
    [Stored] public Template rowItemPrefab = null!;
    [Stored] public SceneObject topTierGroup = null!;
    [Stored] public SceneObject mainTierGroup = null!;
    [Stored] public LeaderboardRowItem currentPlayerRowItem = null!;

    /// <summary>The player's row once more, always in sight.</summary>
    [Stored] public LeaderboardRowItem pinnedCurrentPlayerBadge = null!;
    [Stored] public BaseButton pinnedCurrentPlayerButton = null!;
    [Stored] public SceneObject fetchingContainer = null!;
    [Stored] public SceneObject errorContainer = null!;

    /// <summary>
    /// Grows to the largest number of other players seen so far and is never shrunk; rows not
    /// needed are switched off by LayOut.
    /// </summary>
    private readonly List<LeaderboardRowItem> _rowInstances = [];
    private readonly NewestAnswer _answer = new();
    private IFactory<ILeaderboardService> _leaderboardFactory = null!;
    private IEventLeaderboardSubmissionCacheService _waitingScores = null!;
    private IContentAssetDatabaseProvider _databaseProvider = null!;
    private IUserAuthenticationService _authenticationService = null!;
    private IResolver _resolver = null!;
    /// <summary>
    /// Not null exactly while a scroll is under way, which is what keeps a second one from
    /// starting.
    /// </summary>
    private Routine? _lerpToCurrentPlayerRoutine;
    private string _leaderboardId = "";

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _leaderboardFactory = resolver.Resolve<IFactory<ILeaderboardService>>();
        _waitingScores = resolver.Resolve<IEventLeaderboardSubmissionCacheService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _authenticationService = resolver.Resolve<IUserAuthenticationService>();
    }

    public void SetDataAndShow(string leaderboardId)
    {
        // Stored before Show, because OnShow reads it to decide between fetching and the error
        // state.
        _leaderboardId = leaderboardId;
        Show();
    }

    /// <summary>
    /// Further clicks during a scroll do nothing, as two routines would both write the list's
    /// position.
    /// </summary>
    public void ScrollToCurrentUser() => _lerpToCurrentPlayerRoutine ??= StartRoutine(LerpToCurrentPlayer());

    protected override void OnShow()
    {
        pinnedCurrentPlayerButton.onClickActions += ScrollToCurrentUser;
        if (string.IsNullOrEmpty(_leaderboardId))
        {
            ShowState(errorContainer);
            return;
        }
        ShowState(fetchingContainer);
        // A failure in Fetch, including one while waiting scores are flushed, ends in the error
        // state. Answers to an earlier showing are ignored.
        _answer.Ask(Fetch, LayOut, _ => ShowState(errorContainer));
    }

    protected override void OnHide()
    {
        pinnedCurrentPlayerButton.onClickActions -= ScrollToCurrentUser;
        _answer.Drop();
        StopRoutine(_lerpToCurrentPlayerRoutine);
        // A stopped routine never reaches its own last line, so the field is cleared here;
        // otherwise the pinned button would do nothing at the next showing.
        _lerpToCurrentPlayerRoutine = null;
    }

    protected override void Deinitialise()
    {
        _answer.Drop();
        base.Deinitialise();
    }

    /// <summary>An event's score that still waits to be sent goes first: the player looks for what they have now.</summary>
    private async Task<IReadOnlyCollection<ILeaderboardEntry>> Fetch()
    {
        await _waitingScores.Flush();
        return await _leaderboardFactory.Instance.GetLeaderboardScoresForUser(_leaderboardId, MaxLeaderboardResults, 0);
    }

    private void LayOut(IReadOnlyCollection<ILeaderboardEntry> entries)
    {
        var playerId = _authenticationService.GetCurrentUserId();
        // place counts all entries, pooled only those of other players. They start equal and
        // differ once the player's own entry has been met.
        var (place, pooled) = (0, 0);
        foreach (var entry in entries)
        {
            var avatar = entry.GetAvatarSprite(_databaseProvider.GlobalContentAssetDatabase) ?? unknownAvatar;
            var isPlayer = entry.PlayerId == playerId;
            var row = isPlayer ? currentPlayerRowItem : PooledRow(pooled++);
            // place is still the zero-based position here, as it is raised only in the SetData
            // call below. With a limit of 3, positions 0, 1 and 2 go to the top group and position
            // 3 opens the main one.
            row.Object.Parent = place < MaxTopTierPlayers ? topTierGroup : mainTierGroup;
            // Each row moves to the end of its group in turn, so reused rows end up in the order
            // of the entries and not in the order they were created.
            row.Object.SiblingIndex = int.MaxValue;
            row.Object.Active = true;
            row.ShowWhatCounts(_resolver);
            // Positions beyond the last badge sprite yield null, and the row then hides its badge.
            row.SetData(entry, avatar, badgeSprites.ElementAtOrDefault(place++));
            if (isPlayer)
                pinnedCurrentPlayerBadge.SetData(entry, avatar, null);
        }
        // Rows left from a longer list are switched off and kept: after 50 other players and now
        // 30, the last 20 disappear.
        foreach (var row in _rowInstances.Skip(pooled))
            row.Object.Active = false;

        pinnedCurrentPlayerBadge.ShowWhatCounts(_resolver);
        ShowState(entries.Count > 0 ? listRect.Object : errorContainer);
        // Has to follow ShowState, which switches the pinned badge on with the list. Five entries
        // with the player among them give place 5 and pooled 4, so both rows show; without the
        // player both counts are 5 and both rows hide.
        pinnedCurrentPlayerBadge.Object.Active = currentPlayerRowItem.Object.Active = place > pooled;
        // Brings a list that was scrolled at the last showing back to its top.
        listRect.NormalizedPosition = listRect.NormalizedPosition with { Y = 1 };
    }

    /// <summary>
    /// Expects indexes to be asked for in sequence from 0, so that index is at most the number of
    /// rows and one new row is always enough.
    /// </summary>
    private LeaderboardRowItem PooledRow(int index)
    {
        if (index == _rowInstances.Count)
            _rowInstances.Add(rowItemPrefab.Instantiate<LeaderboardRowItem>(mainTierGroup)!);
        return _rowInstances[index];
    }

    private void ShowState(SceneObject container)
    {
        fetchingContainer.Active = container == fetchingContainer;
        errorContainer.Active = container == errorContainer;
        // The pinned badge follows the list, so it is hidden while fetching and on an error.
        listRect.Object.Active = pinnedCurrentPlayerBadge.Object.Active = container == listRect.Object;
    }

    private IEnumerator LerpToCurrentPlayer()
    {
        var start = listRect.NormalizedPosition;
        var target = ScrollRectUtilities.ScrollToRectVertical(listRect, currentPlayerRowItem.Get<Box>()!, 0.5f, 1);
        for (var share = 0f; share < 1;)
        {
            yield return Wait.Frame;
            // Uses unscaled time, so a changed time scale does not affect the scroll. The cap at 1
            // makes the last step land exactly on the target.
            share = Math.Min(1, share + GameTime.UnscaledDelta / scrollToCurrentPlayerTimeInSeconds);
            // Eases in and out: a share of 0.25 covers about 0.16 of the way, 0.5 covers half and
            // 1 all of it.
            listRect.NormalizedPosition = start with { Y = float.Lerp(start.Y, target, share * share * (3 - 2 * share)) };
        }
        _lerpToCurrentPlayerRoutine = null;
    }
}
