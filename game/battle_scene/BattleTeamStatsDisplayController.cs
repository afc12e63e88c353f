namespace Vessick.Presentation;

/// <summary>Remembers whose portraits stand over the fight that was asked for.</summary>
public class BattleTeamStatsDisplayController : PassiveService
{
    public Sprite? PlayerAvatar { get; set; }
    public Sprite? OpponentAvatar { get; set; }
}
