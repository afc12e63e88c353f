namespace Vessick.PlayerProfile;

/// <summary>How the player appears to others.</summary>
public class PlayerProfileService : PassiveService, IPlayerProfileService
{
    public string? AvatarId => null;

    public bool TryGetAvatar(out Sprite? sprite)
    {
        sprite = null;
        return false;
    }
}
