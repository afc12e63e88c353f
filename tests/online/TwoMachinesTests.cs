/*
 * Plays one account on several machines and checks that neither a tower nor its cloud copy is
 * replaced unless the player chose so. The first machine owns 120 prisms, and others are started
 * from it and sign in to the same account. Where two towers differ, the account linking panel asks
 * for KeepRemote or KeepLocal. The number of prisms tells whose tower a machine or the cloud
 * holds, so the tests give each side its own number.
 */
using Headless;
using Marrowby.UI;
using Services;
using Tests.Headless;
using Vessick.PlayerProfile;
using Vessick.Presentation;
using Vessick.Simulation;
using static Tests.Headless.Towers;

namespace Tests.Online;

/// <summary>Two towers and one account.</summary>
public sealed class TwoMachinesTests : IDisposable
{
    private readonly Player _a = new(start: Player.StartTaught);
    private readonly List<Player> _others = [];

    public TwoMachinesTests()
    {
        _a.WaitForTower();
        _a.Have(120, Prisms);
    }

    public void Dispose()
    {
        // The other machines were started from the first one, so they are closed before it.
        _others.ForEach(static other => other.Dispose());
        _a.Dispose();
    }

    [Fact]
    public void The_tower_goes_from_machine_to_machine_only_as_the_player_chooses()
    {
        _a.MoveUpTo(4);
        _a.SignInByTheSheet("mara");
        _a.Press("Okay");
        _a.AssertMirrored();

        // The newcomer is in the middle of the first lessons.
        var b = Join(Player.StartWithConsents, Machines.SignInByTheSheet);
        // The panel has to show both sides of the choice: the newcomer's episode 1 and the stored
        // episode 4 with its 120 prisms.
        Assert.All(new[] { "Episode 1", "Episode 4", "120" }, text => Assert.Contains(b.Look().Things, thing => thing.Place == nameof(AccountLinkingChoicePanel) && thing.ToString().Contains(text)));
        b.Press("KeepRemote");
        // Taking the remote tower first warns of the one that will be lost. Going back must leave
        // the choice open, so that it can be made again.
        b.WaitFor("in episode 1, will be lost");
        b.Press("Go back");
        b.Choose("KeepRemote");
        Assert.Equal((4, 120), (b.Episode(), b.Owns(Prisms)));
        Assert.Equal((Lessons(_a), Avatar(_a)), (Lessons(b), Avatar(b)));
        // The second machine moves on to 130 and the first then insists on its own 120. The third
        // machine finds 120, which shows that the choice of the first replaced the copy.
        b.Have(130, Prisms);
        b.Restart();

        _a.Restart();
        _a.Choose("KeepLocal");
        _a.AssertMirrored();

        var c = Join(Player.StartWithConsents);
        c.Choose("KeepRemote");
        Assert.Equal((4, 120), (c.Episode(), c.Owns(Prisms)));
        Assert.Empty(_a.Errors.Concat(b.Errors).Concat(c.Errors));

        static string? Avatar(Player player) => player.Host.Run(() => player.Get<IPlayerProfileService>().AvatarId);

        static string Lessons(Player player) => player.Host.Run(() => Preferences.GetString(GameProgressSavedData.CompletedStatusesKey));
    }

    [Fact]
    public void A_game_that_is_still_open_is_refused_and_asked_and_a_kill_only_repeats_the_question()
    {
        _a.SignIn("mara");
        var b = Join(Player.StartTaught);
        b.Have(7, Prisms);
        b.Choose("KeepLocal");
        // From here on the first machine holds an outdated tower. Neither playing, going back, a
        // kill nor minimizing may change this copy, because the question stays unanswered.
        var copy = b.Cloud();
        Assert.Equal(7, b.CloudPrisms());

        _a.Have(121, Prisms);
        _a.Play(17);
        Assert.True(_a.Shows<AccountLinkingChoicePanel>());
        // Going back does not count as an answer, so the panel must still be there.
        _a.Back();
        Assert.True(_a.Shows<AccountLinkingChoicePanel>());
        _a.Restart(killed: true);
        _a.WaitFor("KeepRemote");
        _a.Play(17);
        _a.Minimize(TimeSpan.Zero);
        Assert.Equal(copy, b.Cloud());
        Assert.False(_a.Shows<CloudSavesDisabledPanel>());
    }

    /// <summary>The server fails from the sign-in on, and is well again at the next start.</summary>
    [Theory]
    [InlineData("Accounts.SignIn")]
    [InlineData("Accounts.Link")]
    [InlineData("Accounts.GetPlayerName")]
    [InlineData("Saves.Load")]
    [InlineData("Saves.LoadAll")]
    [InlineData("Saves.Save")]
    public void Whatever_call_fails_neither_tower_is_lost_without_a_choice(string call)
    {
        _a.MoveUpTo(2);
        _a.SignIn("mara");
        _a.AssertMirrored();
        // KeepRemote comes first because it leaves the cloud at 120, and the second round starts
        // from that number again.
        foreach (var (choice, chosen) in new[] { ("KeepRemote", 120.0), ("KeepLocal", 9.0) })
        {
            using var b = _a.StartAnotherMachine(Player.StartTaught);
            b.WaitForTower();
            b.Have(7, Prisms);
            var line = b.Host.Part<LocalBackend>().Line;
            // Set before the sign-in, so that the sign-in and all the play up to the restart meet
            // the failing call.
            line.Fail(call, BackendReason.ServiceUnavailable, 99);
            b.SignIn("mara");
            b.Play(5);
            Assert.Equal((7, 120), (b.Owns(Prisms), _a.CloudPrisms()));
            // Whether the question appears while the server fails depends on the call, so both
            // ways are followed.
            var isAsked = b.Shows<AccountLinkingChoicePanel>();
            if (isAsked)
                b.Choose(choice);
            // A tower that is still the machine's own gets a new number. After the restart 9 shows
            // that progress made during the failure was kept, where 7 would mean a step back.
            if (b.Owns(Prisms) == 7)
                b.Have(9, Prisms);
            b.Play(20);
            var isThere = b.Owns(Prisms) == 120;
            // The stored 120 may have changed only if the player was asked and chose the local
            // tower.
            Assert.True(_a.CloudPrisms() == 120 || (isAsked && choice == "KeepLocal"));

            line.Fail(call, BackendReason.ServiceUnavailable, times: 0);
            b.Restart();
            b.WaitForTower();
            Assert.Equal(isThere ? 120 : 9, b.Owns(Prisms));
            // The failure may or may not have let the sign-in through. It is repeated only where
            // the account is not linked yet.
            if (!b.Host.Run(() => b.Get<Vessick.Networking.IUserAuthenticationService>().IsUserAuthenticatedAndIdentityProviderLinked()))
                b.SignIn("mara");
            b.Play(5);
            if (b.Shows<AccountLinkingChoicePanel>())
                b.Choose(choice);
            b.AssertMirrored();
            Assert.Equal((chosen, chosen), (b.Owns(Prisms), b.CloudPrisms()));
        }
    }

    [Fact]
    public void An_older_folder_asks_before_it_replaces_the_copy_and_a_kill_during_a_send_does_not()
    {
        var backup = Directory.CreateTempSubdirectory("backup").FullName;
        // Copied while the game is stopped, so the backup is a complete state: episode 1 with 120
        // prisms.
        _a.Restart(meanwhile: () => Copy(_a.Folder, backup));
        _a.WaitForTower();
        _a.MoveUpTo(3);
        _a.AssertMirrored();
        // The kill comes 0, 1, 2 and 3 frames after the window is restored, so it meets the send
        // at different points. No round may lead to a question, since the tower is the same one.
        // The last round leaves 133.
        for (var frames = 0; frames < 4; frames++)
        {
            _a.Have(130 + frames, Prisms);
            _a.Play(1);
            _a.Host.Minimize();
            _a.Host.Restore();
            _a.Step(frames);
            _a.Restart(killed: true);
            _a.WaitForTower();
            _a.Play(1);
            Assert.False(_a.Shows<AccountLinkingChoicePanel>());
        }
        _a.AssertMirrored();

        _a.Restart(meanwhile: () =>
        {
            Directory.Delete(_a.SaveFolder(), recursive: true);
            Copy(backup, _a.Folder);
        });
        Directory.Delete(backup, recursive: true);
        _a.WaitFor("KeepRemote");
        _a.Play(17);
        // The older folder is in play, yet the copy still holds 133 while the question is open.
        Assert.Equal((1, 120, 133), (_a.Episode(), _a.Owns(Prisms), _a.CloudPrisms()));
        _a.Choose("KeepRemote");
        Assert.Equal((3, 133), (_a.Episode(), _a.Owns(Prisms)));

        // The backend's file is left out, because going back to the older folder must not take the
        // cloud back with it.
        static void Copy(string from, string to) => Folders.Copy(from, to, static file => !file.Contains(LocalBackend.FileName, StringComparison.Ordinal));
    }

    [Fact]
    public void A_tower_of_the_sixth_episode_comes_through_the_download()
    {
        _a.MoveUpTo(5);
        // Ends the fifth episode, so that the next start is in the sixth and has to go through the
        // download.
        _a.Host.Run(() => _a.Content().EndAscension(0));
        _a.Restart();
        Download(_a);
        _a.SignIn("mara");
        _a.AssertMirrored();

        var b = Join(Player.StartTaught);
        // The choice and its confirmation are pressed one by one, because the download warning
        // follows and must be closed before the tower can appear.
        b.Press("KeepRemote");
        b.Press("Replace it");
        Download(b);
        Assert.Equal(6, b.Episode());
        b.AssertMirrored();
        Assert.False(b.Shows<AccountLinkingChoicePanel>());
        Assert.Empty(b.Errors);

        static void Download(Player player)
        {
            player.WaitUntil(player.Shows<DownloadWarningPanel>);
            player.Host.Run(() => PanelManager.Instance.FindPanel<DownloadWarningPanel>()!.Close());
            player.WaitForTower();
            player.CloseAll();
        }
    }

    /// <summary>
    /// Returns with the question open and unanswered, so the account must already have a copy that
    /// differs from the new tower. The machine is listed before the first wait, so that it is
    /// closed even if a wait fails.
    /// </summary>
    private Player Join(Action<GameHost> start, Action<Player, string>? signIn = null)
    {
        var other = _a.StartAnotherMachine(start);
        _others.Add(other);
        other.WaitForTower();
        if (signIn is null)
            other.SignIn("mara");
        else
            signIn(other, "mara");
        other.WaitFor("KeepRemote");
        other.Play(1);
        return other;
    }
}
