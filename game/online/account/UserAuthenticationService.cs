using Harrowdell.Networking.AmbrelGameServices;

namespace Vessick.Networking;

/// <summary>Signs the player in quietly at the start, connects the platform's account when asked, and deletes the account.</summary>
public class UserAuthenticationService : IUserAuthenticationService
{
    private bool isLinkingIdentityProvider;

    public event Action<string>? OnAuthenticationChange;

    public IAuthenticationIdentityProvider AuthenticationIdentityProvider { get; } = new GooglePlayGamesIdentityProvider();

    public Action<ExternalAuthenticationLinkResponse>? LinkIdentityProviderResponse { get; set; }

    public Action? AttemptingToLinkIdentityProvider { get; set; }

    public bool IsLinkingIdentityProvider => isLinkingIdentityProvider;

    public virtual void Inject(IResolver resolver) { }

    public virtual void Initialize(Action<IService>? callback = null) { }

    public virtual void Cleanup()
    {
        if (NetworkInitializer.AuthenticationClient is { } client)
            client.onAuthChange -= OnAuthChange;
    }

    public bool IsUserAuthenticated() => NetworkInitializer.AuthenticationClient?.IsAuthenticated == true;

    public bool IsUserAuthenticatedAndIdentityProviderLinked() =>
        IsUserAuthenticated() && AuthenticationIdentityProvider.IsAuthenticated() && NetworkInitializer.AuthenticationClient!.HasLinkedProviders;

    public string? GetCurrentUserId() => NetworkInitializer.AuthenticationClient?.UserId;

    public string? GetCurrentUserName() => NetworkInitializer.AuthenticationClient?.UserName;

    public string? GetUserAccessToken() => NetworkInitializer.AuthenticationClient?.AccessToken;

    public async Task PerformInitialAuthentication()
    {
        await LogInAnonymously();
        if (NetworkInitializer.AuthenticationClient is not { } client)
            return;
        await client.UpdateHasLinkedWithIdentityProviders();
        // The start may sign in again and again until there is a connection: each change is told once all the same.
        client.onAuthChange -= OnAuthChange;
        client.onAuthChange += OnAuthChange;
    }

    public Task LogInAnonymously() => NetworkInitializer.AuthenticationClient?.AuthenticateAnonymously(false) ?? Task.CompletedTask;

    public Task<bool> DeleteUserAccount() => NetworkInitializer.AuthenticationClient?.DeleteUserAccount() ?? Task.FromResult(false);

    public void AttemptLinkExternalIdentityProvider()
    {
        if (isLinkingIdentityProvider)
        {
            Log.Error("[UserAuthenticationService Error: Already trying link identity provider]");
            return;
        }
        isLinkingIdentityProvider = true;
        CloudWriteHold.Current.Begin(this);
        AttemptingToLinkIdentityProvider.Each();
        AuthenticationIdentityProvider.ManualAuthenticationResponse += OnManualAuthentication;
        AuthenticationIdentityProvider.StartManualAuthentication(null);
    }

    private void OnAuthChange(string userId) => OnAuthenticationChange?.Invoke(userId);

    private async void OnManualAuthentication(bool isAuthenticated)
    {
        AuthenticationIdentityProvider.ManualAuthenticationResponse -= OnManualAuthentication;
        var response = isAuthenticated ? await Link() : ExternalAuthenticationLinkResponse.IdentityProviderAuthenticationFailed;
        isLinkingIdentityProvider = false;
        // Whoever hears that the player has another save decides what becomes of the two before anything is written again.
        LinkIdentityProviderResponse.Each(response);
        CloudWriteHold.Current.End(this);
    }

    /// <summary>An attempt that breaks off counts as one without success: the player can try again.</summary>
    private async Task<ExternalAuthenticationLinkResponse> Link()
    {
        try
        {
            var response = await AuthenticationIdentityProvider.LinkToAuthenticationClient();
            await NetworkInitializer.AuthenticationClient!.UpdateHasLinkedWithIdentityProviders();
            return response;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return ExternalAuthenticationLinkResponse.Unsuccessful;
        }
    }
}

public static class AuthenticatorPresentationUtils
{
    /// <summary>What the player calls the account that can be connected.</summary>
    public static string GetActiveIdentityProviderString() => QvTranslation.Get("UIStatic/AuthenticationServices/Google");
}
