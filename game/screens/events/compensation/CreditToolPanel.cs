namespace Vessick.Presentation;

/// <summary>Hands the player what makes up for something that went wrong.</summary>
public class CreditToolPanel : Panel
{
    /// <summary>Asks whether there is something of that type, and keeps it.</summary>
    public Task<bool> CheckForCredit(CreditType creditType) => Task.FromResult(false);

    public bool CheckIfCreditsAlreadyQueued() => false;

    /// <summary>Whether the currencies of something that is kept exist in the loaded content.</summary>
    public bool CheckIfCreditsCanBeResolved() => false;
}
