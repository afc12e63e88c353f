using System.Net;
using System.Net.Mail;

namespace Vessick.Networking;

public interface ICustomerSupport
{
    /// <summary>The player's words, followed by what is needed to find them and their game.</summary>
    string CreateMessage(string message, string? userId);

    /// <summary>Hands a mail to the system's mail program; the player sends it.</summary>
    void SendEmailUsingMailTo(string subject, string body);

    /// <summary>Sends a mail past the player's own program, and does not wait for it.</summary>
    void SendEmailUsingSmtp(string from, string subject, string body);
}

/// <summary>Writes to the people who help players.</summary>
public class CustomerSupportManager : PersistentSingleton<CustomerSupportManager>, ICustomerSupport
{
    [Stored] public string appEmail = "";
    [Stored] public string smtpHost = "";
    [Stored] public int smtpPort = 123;
    [Stored] public bool smtpIsEncrypted = true;

    /// <summary>Never stored with the game.</summary>
    public NetworkCredential? SmtpCredential { private get; set; }

    public string CreateMessage(string message, string? userId) => string.Join(Environment.NewLine,
        message, "", AppDetails.PlayerIdLine(userId), AppDetails.Line("UIStatic/Version", AppDetails.ClientVersion), AppDetails.Line("UIStatic/AssetVersion", AppDetails.AssetVersion));

    public void SendEmailUsingMailTo(string subject, string body) => Links.Mail(appEmail, subject, body);

    public void SendEmailUsingSmtp(string from, string subject, string body) => Send(from, subject, body).Forget();

    private async Task Send(string from, string subject, string body)
    {
        using var client = new SmtpClient(smtpHost, smtpPort) { Credentials = SmtpCredential, EnableSsl = smtpIsEncrypted };
        await client.SendMailAsync(from, appEmail, subject, body);
    }
}
