using Services;
using Vessick.Networking;

namespace Tests.Online;

public class AccountTests : IDisposable
{
    private readonly OnlineHost _game = new();
    private readonly UserAuthenticationService _service;
    private readonly List<ExternalAuthenticationLinkResponse> _responses = [];

    public AccountTests()
    {
        _service = _game.Host.Run(() => new UserAuthenticationService());
        _service.LinkIdentityProviderResponse += _responses.Add;
        _game.Backend.GameAccount.Holder = "player";
        _game.Await(_service.PerformInitialAuthentication);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_account_of_the_platform_is_connected_and_remembered()
    {
        var player = _game.Player!.PlayerId;
        Assert.Equal(ExternalAuthenticationLinkResponse.FirstTimeNewUser, Link());
        Assert.Equal(player, _game.Player.PlayerId);
        Assert.True(_game.Host.Run(_service.IsUserAuthenticatedAndIdentityProviderLinked));
        Assert.Equal("guild account", _game.Host.Run(AuthenticatorPresentationUtils.GetActiveIdentityProviderString));
    }

    /// <summary>What was still to be saved for the one player must not be written over the save of the other.</summary>
    [Fact]
    public void Who_has_played_elsewhere_is_signed_in_there_and_nothing_is_written_over_their_save()
    {
        Link();
        var owner = _game.Player!.PlayerId;
        Save("progress", "episode 5");
        _game.Await(() => _game.Authentication.RegisterUsernamePassword("owner", "secret"));
        _game.Await(() => _game.Authentication.LogInApple(_game.Backend.IssueProof(ExternalIdentity.DeviceAccount, "a new player")));
        Assert.NotEqual(owner, _game.Player.PlayerId);
        Save("progress", "episode 1");

        _game.Host.Run(_service.AttemptLinkExternalIdentityProvider);
        Assert.True(_service.IsLinkingIdentityProvider);
        var late = _game.Host.Run(() => _game.CloudSaves.ForceSaveItemsAsync(new() { ["progress"] = "episode 1, later" }));
        Assert.Equal(ExternalAuthenticationLinkResponse.SignedIntoExistingAccount, Response());
        Assert.ThrowsAny<OperationCanceledException>(() => _game.Await(() => late));

        Assert.Equal(owner, _game.Player.PlayerId);
        Assert.Equal("episode 5", _game.Await(_game.CloudSaves.LoadAllItemsAsync)["progress"]);
        Save("progress", "episode 6");
        Assert.Equal("episode 6", _game.Await(_game.CloudSaves.LoadAllItemsAsync)["progress"]);
    }

    [Theory]
    [InlineData("no account", ExternalAuthenticationLinkResponse.IdentityProviderAuthenticationFailed)]
    [InlineData("Accounts.GetServerCode", ExternalAuthenticationLinkResponse.IdentityProviderAuthenticationFailed)]
    [InlineData("Accounts.Link", ExternalAuthenticationLinkResponse.Unsuccessful)]
    public void A_failed_attempt_is_told_and_can_be_repeated(string what, ExternalAuthenticationLinkResponse expected)
    {
        if (what == "no account")
            _game.Backend.GameAccount.Holder = null;
        else
            _game.Backend.Line.Fail(what, BackendReason.TooManyRequests);
        Assert.Equal(expected, Link());
        Assert.False(_service.IsLinkingIdentityProvider);

        _game.Backend.GameAccount.Holder = "player";
        Assert.Equal(ExternalAuthenticationLinkResponse.FirstTimeNewUser, Link());
        // Saves that waited go on.
        Save("progress", "kept");
    }

    /// <summary>The start signs in again and again until there is a connection.</summary>
    [Fact]
    public void A_change_of_player_is_told_once_however_often_the_start_was_repeated()
    {
        var changes = new List<string>();
        _service.OnAuthenticationChange += changes.Add;
        _game.Await(_service.PerformInitialAuthentication);
        _game.Await(_service.PerformInitialAuthentication);
        changes.Clear();
        _game.Await(() => _game.Authentication.AuthenticateAnonymously(false));
        Assert.Equal([_game.Player!.PlayerId], changes);
    }

    private ExternalAuthenticationLinkResponse Link()
    {
        _game.Host.Run(_service.AttemptLinkExternalIdentityProvider);
        return Response();
    }

    private ExternalAuthenticationLinkResponse Response()
    {
        for (var left = 100; _responses.Count == 0 && left > 0; left--)
            _game.Host.Step(0.02);
        var response = Assert.Single(_responses);
        _responses.Clear();
        return response;
    }

    private void Save(string key, string value) => _game.Await(() => _game.CloudSaves.ForceSaveItemsAsync(new() { [key] = value }));
}
