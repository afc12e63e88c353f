/*
 * Listens for both kinds of battle request and keeps the two portraits until
 * BattleTeamStatsDisplay reads them. Inject must run before Initialize, which subscribes through
 * the injected service; Cleanup takes the same handlers off. A request that is taken up ends in
 * Remember, which replaces both portraits together.
 */
namespace Vessick.Presentation;

/// <summary>Remembers whose portraits stand over the fight that was asked for: its scene comes later than the request.</summary>
public class BattleTeamStatsDisplayController : IService
{
    private IActionService _actionService = null!;
    private IPlayerProfileService _playerProfileService = null!;
    private IContentAssetDatabaseProvider _databaseProvider = null!;

    public Sprite? PlayerAvatar { get; set; }
    public Sprite? OpponentAvatar { get; set; }

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _playerProfileService = resolver.Resolve<IPlayerProfileService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _actionService.Subscribe<BattleRequestedAction>(OnBattleRequested, 500);
        _actionService.Subscribe<PvpBattleRequestedAction>(OnPvpBattleRequested, 500);
    }

    public void Cleanup()
    {
        _actionService.Unsubscribe<BattleRequestedAction>(OnBattleRequested);
        _actionService.Unsubscribe<PvpBattleRequestedAction>(OnPvpBattleRequested);
    }

    private void OnPvpBattleRequested(PvpBattleRequestedAction action) => Remember(action.MatchData.OpponentAvatar);

    private void OnBattleRequested(BattleRequestedAction action)
    {
        // A daily battle is left to OnPvpBattleRequested, whose action carries the opponent's
        // avatar; handling it here as well could overwrite that. Without battle data, or with
        // nobody in the main lane, the opponent's portrait becomes null.
        if (action.BattleType != BattleType.DailyPvp)
            Remember(action.BattleData?.Opponents.ElementAtOrDefault(action.BattleData.MainOpponentIndex) is { } main ? FindPortrait(main.Id) : null);
    }

    /// <summary>
    /// The player's own avatar is asked for again each time, so a changed one appears with the next
    /// request.
    /// </summary>
    private void Remember(Sprite? opponent) => (PlayerAvatar, OpponentAvatar) = (_playerProfileService.TryGetAvatar(out var own) ? own : null, opponent);

    /// <summary>
    /// Prefers the avatar from the global database and falls back on the character portrait, which
    /// can be null as well.
    /// </summary>
    private Sprite? FindPortrait(string id) =>
        _databaseProvider.GlobalContentAssetDatabase?.TryGetAvatarPortrait(id, out var avatar) == true ? avatar : _databaseProvider.PortraitOf(id);
}
