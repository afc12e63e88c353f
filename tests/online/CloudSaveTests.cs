/*
 * Plays a whole game against its local backend and checks when saves go to the cloud, when the
 * cloud's copy comes back and what the player is asked. The constructor gives the tower 500
 * Prisms, so 500 marks the state before a test's own changes. Restart ends the game and starts it
 * anew, and its meanwhile action runs in between, when files can be changed. Failures for a start
 * are set after Restart and before the waiting that lets the start go on.
 */
using Headless;
using Plovent.Framework;
using Services;
using Tests.Headless;
using Vessick.CloudSaves;
using Vessick.CloudSaves.ExternalCloudBehaviours;
using Vessick.Presentation;
using Vessick.Simulation;
using static Tests.Headless.Towers;

namespace Tests.Online;

/// <summary>One machine and its copy in the cloud.</summary>
public sealed class CloudSaveTests : IDisposable
{
    private readonly Player _player = new(start: Player.StartTaught);

    public CloudSaveTests()
    {
        _player.WaitForTower();
        _player.Have(500, Prisms);
    }

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_copy_is_whole_from_the_start_follows_every_fifteen_seconds_and_at_once_on_minimizing()
    {
        _player.Restart();
        _player.WaitForTower();
        _player.AssertMirrored();

        var sends = new List<DateTime>();
        for (var second = 0; second < 40; second++)
        {
            // A new amount each second means that there is something to send whenever a send is
            // due.
            _player.Have(second, Prisms);
            _player.Play(1);
            sends.Add(CloudSaveHelpers.ParseTime(_player.Cloud()[CloudSaveKeyNames.LastSavedKey])!.Value);
        }
        var times = sends.Distinct().ToList();
        // Forty seconds hold two sends fifteen seconds apart, which makes three stamps with the
        // one found first. Only the last two are compared, with a second of slack, as the first
        // gap depends on when the start sent its copy.
        Assert.Equal(3, times.Count);
        Assert.True(times[2] - times[1] >= TimeSpan.FromSeconds(14));

        _player.Have(777, Prisms);
        _player.Host.Minimize();
        // Waits in real time without stepping a frame, so the send must finish while the game is
        // minimized.
        Assert.True(SpinWait.SpinUntil(() => _player.CloudPrisms() == 777, TimeSpan.FromSeconds(60)));
    }

    [Fact]
    public void A_lost_folder_of_saves_comes_back()
    {
        // With the folder gone, the cloud is the only source, and the copy must be taken without a
        // question or an error.
        _player.Restart(meanwhile: () => Directory.Delete(_player.SaveFolder(), recursive: true));
        _player.WaitForTower();
        Assert.Equal(500, _player.Owns(Prisms));
        Assert.False(_player.Shows<AccountLinkingChoicePanel>());
        Assert.Empty(_player.Errors);
    }

    [Theory]
    [InlineData("the saves are lost while the cloud does not answer")]
    [InlineData("the save is set back")]
    public void A_save_that_may_have_lost_something_never_replaces_the_copy_unasked(string mishap)
    {
        if (mishap == "the save is set back")
        {
            // Removes only a part of the files, so a save is still found but lacks some of its
            // content.
            _player.Restart(meanwhile: () => Array.ForEach(Directory.GetFiles(_player.SaveFolder(), "Content*"), File.Delete));
        }
        else
        {
            _player.Restart(meanwhile: () => Directory.Delete(_player.SaveFolder(), recursive: true));
            // The first start finds neither saves nor cloud and begins a new tower. The second
            // start then has that tower on disk and the old one in the cloud.
            _player.Host.Part<LocalBackend>().Line.Fail("Saves.Load", BackendReason.ServiceUnavailable);
            _player.WaitForTower();
            _player.Restart();
        }
        _player.WaitFor("has lost something");
        // Asserted while the question is still open: the 500 in the cloud must not be overwritten
        // before an answer.
        Assert.Equal(500, _player.CloudPrisms());
        _player.Choose("KeepRemote");
        Assert.Equal(500, _player.Owns(Prisms));
    }

    [Fact]
    public void Preferences_and_tower_are_of_one_moment()
    {
        var copies = new HashSet<double>();
        for (var frame = 1; frame <= 1000; frame++)
        {
            _player.Have(frame, Prisms);
            // The preference and the Prisms get the same number in each frame, so a copy taken at
            // two moments would show two numbers.
            _player.Host.Run(() =>
            {
                Preferences.SetInt("MAIN_GAME_CURRENT_STAGE", frame);
                _player.Get<IActionService>().Dispatch<FTUEProgressSavedAction>();
            });
            _player.Step();
            // Looks at every tenth frame and only at amounts not seen before. The first is just
            // recorded, as it can belong to a copy sent before the loop.
            if (frame % 10 > 0 || !copies.Add(_player.CloudPrisms()) || copies.Count == 1)
                continue;
            // The quotes belong to the search: without them 30 would also be found in 300.
            Assert.Contains($"\"{_player.CloudPrisms()}\"", _player.Cloud()["PlayerPref_JS_Analytics"]);
        }
        // Makes sure that the comparison above really ran, twice.
        Assert.Equal(3, copies.Count);
    }

    [Theory]
    [InlineData("the first sign-in fails")]
    [InlineData("the session expires")]
    public void Whoever_was_signed_out_is_signed_in_again(string mishap)
    {
        var line = _player.Host.Part<LocalBackend>().Line;
        if (mishap == "the session expires")
        {
            _player.Host.Part<LocalBackend>().ExpireSession();
        }
        else
        {
            _player.Restart();
            // Fetched again, so that the failures go to the backend of the game that runs after
            // the restart.
            line = _player.Host.Part<LocalBackend>().Line;
            line.Fail("Accounts.SignIn", BackendReason.ServiceUnavailable, times: 3);
            _player.WaitForTower();
        }
        _player.Have(600, Prisms);
        // Three minutes leave time for the renewed sign-in. The 17 seconds after the next change
        // hold one fifteen-second send, which must carry the 700.
        _player.Play(180);
        _player.Have(700, Prisms);
        _player.Play(17);
        Assert.Equal(700, _player.CloudPrisms());
        Assert.True(_player.Host.Run(() => _player.Get<Vessick.Networking.INetworkConnectionStatusService>().HasConnection));
    }

    [Theory]
    [InlineData("Saves.Load")]
    [InlineData("Saves.Save")]
    public void A_cloud_that_fails_during_the_start_is_told_of(string call)
    {
        _player.Restart();
        _player.Host.Part<LocalBackend>().Line.Fail(call, BackendReason.ServiceUnavailable);
        _player.WaitUntil(_player.Shows<CloudSavesDisabledPanel>);
    }

    [Fact]
    public void A_failed_send_is_told_once_and_the_next_start_sends_everything()
    {
        _player.Host.Part<LocalBackend>().Line.Fail("Saves.Save", BackendReason.TooManyRequests);
        // Just longer than the fifteen seconds between sends, so the failing one falls into it.
        _player.Play(16);
        _player.Press("Okay");
        _player.Have(600, Prisms);
        _player.Play(20);
        Assert.False(_player.Shows<CloudSavesDisabledPanel>());
        // The cloud still has the amount from before the constructor's 500: neither the failed
        // send nor the next twenty seconds changed it.
        Assert.True(_player.CloudPrisms() < 500);

        _player.Restart();
        _player.WaitForTower();
        _player.AssertMirrored();
        Assert.Equal(600, _player.CloudPrisms());
    }

    [Theory]
    [InlineData("__Groups", "User,../preferences")]
    [InlineData("__Groups", "")]
    [InlineData("SAVEDATA_BN_Goal", "AAAA")]
    [InlineData("PlayerPref_JS_Ads", "{}")]
    [InlineData("PlayerPref_JS_Ads", """{"$rcontent": [{"playerPrefKey": "Qv_AdsEnabled", "playerPrefValue": "1", "playerPrefType": "System.Int32"}]}""")]
    public void A_copy_that_cannot_be_read_changes_nothing_and_stays_until_the_player_decides(string key, string value)
    {
        // Makes the next start take the cloud's copy, so that the spoiled key is really read.
        _player.Host.Run(() => CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(true));
        _player.Host.Run(() => Preferences.SetInt("MAIN_GAME_CURRENT_STAGE", 42));
        _player.Play(1);
        // Overwrites a single key and leaves the others whole: one unreadable part must be enough
        // to refuse the entire copy.
        var spoiling = _player.Host.Run(() => _player.Host.Part<LocalBackend>().Saves.Save(new Dictionary<string, object> { [key] = value }));
        _player.WaitUntil(() => spoiling.IsCompleted);
        _player.Restart();
        // Container can be null while the game starts, hence the comparison with true.
        _player.WaitUntil(() => _player.Container?.Resolve<ICloudSavesService>().CloudSavesResolved == true);
        // Checked before any answer is given; a copy applied halfway could have replaced the 42.
        Assert.Equal(42, _player.Host.Run(() => Preferences.GetInt("MAIN_GAME_CURRENT_STAGE")));
        _player.Press("Not yet");
        Assert.Equal(500, _player.Owns(Prisms));
        // Minimizing otherwise sends at once, so this shows that an open decision holds the send
        // back.
        _player.Minimize(TimeSpan.Zero);
        Assert.Equal(value, _player.Cloud()[key]);
    }

    [Fact]
    public void Whoever_has_not_decided_which_tower_to_keep_is_not_told_that_the_cloud_gets_this_one()
    {
        // Leaves the choice between the two towers open for the next start.
        _player.Host.Run(() => Preferences.SetInt(CloudSavesFileConflictResolver.UnresolvedKey, 1));
        _player.Restart();
        _player.Host.Part<LocalBackend>().Line.Fail("Saves.Load", BackendReason.ServiceUnavailable, times: 9);
        _player.Press("Not yet");
        _player.Play(5);
        Assert.False(_player.Shows<CloudSavesDisabledPanel>());

        _player.Restart();
        _player.Host.Part<LocalBackend>().Line.Fail("Saves.Load", BackendReason.ServiceUnavailable, times: 9);
        // Same failure as before, but now the player picks this tower and confirms it, so a cloud
        // that cannot take it has to be reported.
        _player.Press("KeepLocal");
        _player.Press("Replace it");
        _player.WaitUntil(_player.Shows<CloudSavesDisabledPanel>);
    }

    [Fact]
    public void The_mock_client_keeps_texts_and_other_values_by_the_last_part_of_their_keys()
    {
        var client = new Vessick.Networking.CloudSaves.LocalMockCloudSavesClient();
        var loading = _player.Host.Run(async () =>
        {
            // "../a" is kept as "a". Texts stay as they are, other values become JSON, so true is
            // read back as "true" and the array as ["x"].
            await client.ForceSaveItemsAsync(new() { ["../a"] = "text", ["flag"] = true, ["ids"] = new[] { "x" }, ["gone"] = "" });
            await client.ForceDeleteItemByKeyAsync("gone");
            return await client.LoadAllItemsAsync();
        });
        // Frames must go on until the task has ended; only then is Result read, so it cannot
        // block.
        _player.WaitUntil(() => loading.IsCompleted);
        Assert.Equal(new Dictionary<string, string> { ["a"] = "text", ["flag"] = "true", ["ids"] = """["x"]""" }, _player.Host.Run(() => loading.Result));
    }
}
