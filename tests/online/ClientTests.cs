/*
 * Runs the cloud save, cloud code, leaderboard and authentication clients against a backend that
 * the test can make fail. xUnit builds a new instance of the class for each test case, so every
 * case has a fresh OnlineHost that Dispose closes. Work is started inside the host with Run, while
 * Await also brings back a task's result or its exception. Failures are set on Backend.Line under
 * the name of a backend call and hit the client that next makes that call.
 */
using Harrowdell.Networking.AmbrelGameServices;
using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;
using Services;
using Vessick.Networking;
using static Services.BackendReason;

namespace Tests.Online;

public class ClientTests : IDisposable
{
    private readonly OnlineHost _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The three words of a row are the middles of the exception names for cloud saves, cloud code
    /// and leaderboards. One reason may differ by client: NotFound gives Configuration,
    /// TooManyRequests and DataNotFound.
    /// </summary>
    [Theory]
    [InlineData(NoInternetConnection, "Unavailable", "Unavailable", "Unavailable")]
    [InlineData(ServiceUnavailable, "Unavailable", "Unavailable", "Unavailable")]
    [InlineData(ProjectIdMissing, "Configuration", "Configuration", "BadRequest")]
    [InlineData(PlayerIdMissing, "Configuration", "Configuration", "BadRequest")]
    [InlineData(InvalidArgument, "Configuration", "CloudExecution", "BadRequest")]
    [InlineData(AccessTokenMissing, "Authentication", "Authentication", "Authentication")]
    [InlineData(Unauthorized, "Authentication", "Authentication", "Authentication")]
    [InlineData(TooManyRequests, "TooManyRequests", "TooManyRequests", "TooManyRequests")]
    [InlineData(NotFound, "Configuration", "TooManyRequests", "DataNotFound")]
    [InlineData(KeyLimitExceeded, "Catastrophic", "Unknown", "Unknown")]
    [InlineData(Conflict, "Unknown", "Unknown", "Unknown")]
    [InlineData(ScriptError, "Unknown", "CloudExecution", "Unknown")]
    [InlineData(SubscriptionError, "Unknown", "Configuration", "Unknown")]
    [InlineData(LeaderboardNotTiered, "Unknown", "Unknown", "Configuration")]
    [InlineData(EntryNotFound, "Unknown", "Unknown", "DataNotFound")]
    [InlineData(ScoreSubmissionRequired, "Unknown", "Unknown", "LeaderboardNotSubmitted")]
    [InlineData(Unknown, "Unknown", "Unknown", "Unknown")]
    public void Each_refusal_has_its_exception(BackendReason reason, string cloudSave, string cloudCode, string leaderboard)
    {
        _game.Backend.Line.Fail("Saves.LoadAll", reason);
        _game.Backend.Line.Fail("Functions.GetServerTimeAsTicks", reason);
        _game.Backend.Line.Fail("Leaderboards.GetPlayerScore", reason);

        Check(cloudSave, () => _game.CloudSaves.LoadAllItemsAsync());
        // These two names end in the backend call Functions.GetServerTimeAsTicks, which was set to
        // fail above.
        Check(cloudCode, () => NetworkInitializer.CloudCodeClient!.CallCloudCodeEndpoint("ServerUtilityModule", "GetServerTimeAsTicks"));
        Check(leaderboard, () => NetworkInitializer.LeaderboardClient!.GetPlayerScore("lb_daily_battle"));

        void Check(string expected, Func<Task> call)
        {
            // ThrowsAny accepts a derived type, so the next assertion compares the name of the
            // exact type: "Unavailable" must be NetworkingUnavailableException.
            var failure = Assert.ThrowsAny<NetworkingException>(() => _game.Await(call));
            Assert.Equal($"Networking{expected}Exception", failure.GetType().Name);
            // Several reasons share one outer exception, such as NoInternetConnection and
            // ServiceUnavailable, so only the inner one still tells them apart.
            Assert.Equal(reason, Assert.IsType<BackendException>(failure.InnerException).Reason);
        }
    }

    [Fact]
    public void Saves_go_in_chunks_and_stop_at_the_first_that_fails()
    {
        // 45 items make chunks of 20, 20 and 5. Two digits in each key make the order by text the
        // same as the order of insertion, which the comparison of keys below relies on.
        var items = Enumerable.Range(0, 45).ToDictionary(i => $"key{i:00}", i => (object)i.ToString(System.Globalization.CultureInfo.InvariantCulture));
        var saving = _game.Host.Run(() => _game.CloudSaves.ForceSaveItemsAsync(items));
        // Set only after the save has begun, so the first chunk gets through and the second fails.
        // Set before it, the failure would hit the first chunk and nothing would be stored.
        _game.Backend.Line.Fail("Saves.Save", TooManyRequests);
        Assert.Throws<NetworkingTooManyRequestsException>(() => _game.Await(() => saving));
        // Just key00 to key19 are there: the second chunk failed and the third was not sent after
        // it.
        Assert.Equal(items.Keys.Take(20), _game.Await(_game.CloudSaves.LoadAllItemsAsync).Keys);

        // The failure was used up by one call, so the same save now succeeds. Keys already stored
        // are overwritten, which gives 45 items and not 65.
        _game.Await(() => _game.CloudSaves.ForceSaveItemsAsync(items));
        Assert.Equal(45, _game.Await(_game.CloudSaves.LoadAllItemsAsync).Count);
        Assert.Contains(_game.Log, entry => entry.Message == "NexoCloudSavesClient :: Posting chunk from index 40, size 5");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_expired_session_is_renewed_once_before_a_call(bool renewalFails)
    {
        // Remembered now because the player has no id once the session has expired.
        var player = _game.Player?.PlayerId;
        _game.Backend.ExpireSession();
        Assert.Null(_game.Player?.PlayerId);
        if (renewalFails)
            _game.Backend.Line.Fail("Accounts.SignIn", TooManyRequests);

        if (renewalFails)
        {
            // The failure is the sign-in's own; the items are never asked for.
            Assert.Equal(BackendArea.Accounts, Assert.Throws<BackendException>(() => _game.Await(_game.CloudSaves.LoadAllItemsAsync)).Area);
            return;
        }
        // This player never saved anything, so an empty result means that the load itself went
        // through after the renewal.
        Assert.Empty(_game.Await(_game.CloudSaves.LoadAllItemsAsync));
        Assert.Equal(player, _game.Player?.PlayerId);
    }

    [Fact]
    public void A_failed_sign_in_is_fatal_only_when_it_was_said_to_be()
    {
        var fatal = new List<string>();
        ((INetworkingErrorHandler)_game.Authentication).OnFatalNetworkingError += fatal.Add;
        // Unlike a failure set with Fail, this lasts for both attempts below.
        _game.Backend.Line.IsServerUp = false;
        Assert.False(_game.Await(() => _game.Authentication.AuthenticateAnonymously(false)));
        Assert.Empty(fatal);
        Assert.False(_game.Await(() => _game.Authentication.AuthenticateAnonymously(true)));
        // A sign-in that fails returns false and does not throw. With true it also raises the
        // event twice, in this order.
        Assert.Equal(["Sign in failed.", "An error occurred while signing in."], fatal);
    }

    [Fact]
    public void Identities_belong_to_one_player_and_can_be_taken_back()
    {
        var first = _game.Player?.PlayerId;
        Assert.Equal(ExternalAuthConnectionResponse.ConnectionDoesntExist, _game.Await(_game.Authentication.UnlinkApple));
        Assert.Equal(ExternalAuthConnectionResponse.AddedConnection, _game.Await(() => _game.Authentication.LinkApple(Proof())));
        // HasLinkedProviders is read only after this call has brought it up to date.
        _game.Await(_game.Authentication.UpdateHasLinkedWithIdentityProviders);
        Assert.True(_game.Authentication.HasLinkedProviders);

        _game.Await(() => _game.Authentication.RegisterUsernamePassword("first", "secret"));
        // An identity that nobody has linked signs in a different player, from whose side the
        // first player's identity is tried next.
        _game.Await(() => _game.Authentication.LogInApple(_game.Backend.IssueProof(ExternalIdentity.DeviceAccount, "somebody else")));
        Assert.NotEqual(first, _game.Player?.PlayerId);
        // Takes away the second player's own identity first, so that the next link can only be
        // refused because "mara" belongs to the first player.
        _game.Await(_game.Authentication.UnlinkApple);
        Assert.Equal(ExternalAuthConnectionResponse.ConnectedToOtherAccount, _game.Await(() => _game.Authentication.LinkApple(Proof())));
        // A text that the backend did not issue as a proof is a plain failure, not a conflict.
        Assert.Equal(ExternalAuthConnectionResponse.Failed, _game.Await(() => _game.Authentication.LinkApple("made up")));

        // The refused link took nothing away: the same identity still leads to the first player.
        Assert.Equal(ExternalAuthConnectionResponse.SignedIn, _game.Await(() => _game.Authentication.LogInApple(Proof())));
        Assert.Equal(first, _game.Player?.PlayerId);
        Assert.Equal(ExternalAuthConnectionResponse.RemovedConnection, _game.Await(_game.Authentication.UnlinkApple));

        string Proof() => _game.Backend.IssueProof(ExternalIdentity.DeviceAccount, "mara");
    }

    [Theory]
    [InlineData(null, null, 0)]
    [InlineData("""{"PlayerAvatar": "pim"}""", "pim", 0)]
    [InlineData("""{"PlayerAvatar": 7}""", null, 1)]
    [InlineData("broken", null, 1)]
    public void A_row_without_readable_metadata_is_still_a_row(string? metadata, string? avatar, int errors)
    {
        // Missing metadata is no error, but a value that is not a string (7) and text that is not
        // JSON each log one and leave the avatar null.
        var row = _game.Host.Run(() => new NexoLeaderboardEntry("id", "Mara", 0, 7, null, null, metadata));
        Assert.Equal(avatar, row.Metadata?["PlayerAvatar"]);
        Assert.Equal((DateTime.MinValue, 7), (row.UpdatedTime, row.Score));
        Assert.Equal(errors, _game.Log.Count(entry => entry.Level == LogLevel.Error));
    }

    [Fact]
    public void There_is_one_client_of_each_kind()
    {
        var first = _game.Host.Run(() => NexoCloudCodeClient.Instance);
        // A second component on a new object must destroy itself and leave the first as Instance.
        var second = _game.Host.Run(() => _game.Host.Scenes.Kept.Add("second").Add<NexoCloudCodeClient>());
        Assert.False(second.IsAlive());
        Assert.Same(first, _game.Host.Run(() => NexoCloudCodeClient.Instance));
    }
}
