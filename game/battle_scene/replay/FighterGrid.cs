/*
 * Keeps both teams on their lanes. Inject finds the battle, lays out the lanes and places the
 * enemies; after that the events of the selection controller bring player fighters in, take them
 * out or upgrade them. Data, figure and arrival of a player's lane sit at the same index in three
 * arrays, the data from the moment of the pick, the figure once beam and loading are done.
 * HandleStartBattle lets _way run from 0 to 1, and LayOut places everybody by it, also when the
 * screen changes its size. Fighters ask here for their team, their lane and their targets.
 */
using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The lanes of both teams: puts the enemies on theirs, beams in whom the player picks, and knows who stands where.</summary>
public class FighterGrid : Component, IInjectable
{
    private const float SecondsToTakePlaces = 0.4f;

    [Stored] public FighterGridConfig config = null!;
    [Stored] public Camera battleSceneCamera = null!;
    [Stored] public BattlePlayer battlePlayer = null!;
    [Stored] public FighterGridPosition[] playerTeamPositions = [];
    [Stored] public FighterGridPosition[] enemyTeamPositions = [];
    [Stored] public BattleTeamStatsDisplay battleTeamStatsDisplay = null!;
    [Stored] public SceneObject backgroundTransform = null!;
    [Stored] public BattleCommotion commotion = null!;
    [Stored, AudioGroup] public string beamInSound = "";

    private IResolver _resolver = null!;
    private IBattleContextDatabase _battleContextDatabase = null!;
    private IFighterSelectionController? _fighterSelectionController;
    private IBattleData _battle = null!;
    /// <summary>
    /// A lane is taken as soon as its data is set, although its figure may still be null.
    /// </summary>
    private IFighterData?[] playerFighterDatas = [];
    private FighterCharacterController?[] playerFighterCharacters = [];
    private FighterCharacterController?[] enemyFighterCharacters = [];
    /// <summary>
    /// Kept so that a fighter deselected during its beam does not arrive afterwards.
    /// </summary>
    private Routine?[] _arrivals = [];
    private bool _hasBattleStarted;

    /// <summary>How far everybody has gone from where they stood while the team was chosen to where they fight.</summary>
    private float _way;

    /// <summary>By lane, none where nobody stands.</summary>
    public IReadOnlyList<FighterCharacterController?> PlayerFighterCharacters => playerFighterCharacters;

    public IReadOnlyList<FighterCharacterController?> EnemyFighterCharacters => enemyFighterCharacters;
    public Camera BattleSceneCamera => battleSceneCamera;

    /// <summary>Whether both teams have arrived where they fight.</summary>
    public bool HaveTakenPlaces => _way >= 1;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        // LayOut and SetupFighters read the battle, so it has to be known before they run.
        _battle = resolver.Resolve<IBattleProgressService>().LastSeenBattle!;
        _battleContextDatabase = resolver.Resolve<IBattleContextDatabase>();
        _fighterSelectionController = resolver.Resolve<IFighterSelectionController>();
        _fighterSelectionController.OnFighterSelected += OnPlayerFighterSelected;
        _fighterSelectionController.OnFighterDeselected += OnPlayerFighterDeselected;
        _fighterSelectionController.OnFighterReplaced += OnPlayerFighterReplaced;
        UpdateGridPositionAvailability();
        // The lanes get place and scale before anybody is put on them. No figures exist yet, and
        // LayOut does not ask for them until the battle has started.
        LayOut();
        SetupFighters();
    }

    public void HandleStartBattle()
    {
        // Set before the walk begins, so that each step of it takes the fighters' idle positions
        // along.
        _hasBattleStarted = true;
        foreach (var position in playerTeamPositions.Concat(enemyTeamPositions))
            position.OnBattleStart();
        Tweens.To(static () => 0, TakePlaces, 1, SecondsToTakePlaces).Eased(Ease.InOutCubic).On(this);
    }

    /// <summary>
    /// Null for an empty lane and for an index outside the team; a team other than the two throws.
    /// </summary>
    public FighterCharacterController? GetFighterCharacter(BattleTeam team, int laneIndex) =>
        OfTeam(team, playerFighterCharacters, enemyFighterCharacters).ElementAtOrDefault(laneIndex);

    /// <summary>
    /// Unlike GetFighterCharacter, this throws for an index outside the lanes.
    /// </summary>
    public SceneObject GetGridPositionTransform(BattleTeam team, int laneIndex) => OfTeam(team, playerTeamPositions, enemyTeamPositions)[laneIndex].Object;

    /// <summary>
    /// Goes by the slots alone, so a fighter that has not been put into one is Invalid.
    /// </summary>
    public BattleTeam GetBattleTeam(FighterCharacterController fighter) =>
        playerFighterCharacters.Contains(fighter) ? BattleTeam.Player : enemyFighterCharacters.Contains(fighter) ? BattleTeam.Enemy : BattleTeam.Invalid;

    /// <summary>
    /// IndexOf gives -1 for the team the fighter is not in, so the larger number is its lane: -1
    /// and 2 give 2. A fighter in neither team gets -1.
    /// </summary>
    public int GetLaneIndex(FighterCharacterController fighter) => Math.Max(Array.IndexOf(playerFighterCharacters, fighter), Array.IndexOf(enemyFighterCharacters, fighter));

    protected override void Created() => Screen.Info.Resized += LayOut;

    protected override void Destroyed()
    {
        Screen.Info.Resized -= LayOut;
        // If Inject has not run, there are no events to leave.
        if (_fighterSelectionController is null)
            return;
        _fighterSelectionController.OnFighterSelected -= OnPlayerFighterSelected;
        _fighterSelectionController.OnFighterDeselected -= OnPlayerFighterDeselected;
        _fighterSelectionController.OnFighterReplaced -= OnPlayerFighterReplaced;
    }

    private static T OfTeam<T>(BattleTeam team, T player, T enemy) => team switch
    {
        BattleTeam.Player => player,
        BattleTeam.Enemy => enemy,
        _ => throw new ArgumentOutOfRangeException(nameof(team), team, null),
    };

    private void TakePlaces(float way)
    {
        _way = way;
        LayOut();
    }

    /// <summary>While the team is chosen, everybody stands closer and further up, above the cards.</summary>
    private void LayOut()
    {
        var aspect = battleSceneCamera.Aspect;
        // Half the visible height in world units: 1080 pixels at a canvas scale of 1.5 are 720,
        // and with 100 pixels to a unit that makes 3.6.
        battleSceneCamera.OrthographicSize = Screen.Size.Y / Canvas.ScreenScale(Screen.Size) / 2 / WorldSprite.PixelsPerUnit;
        backgroundTransform.LocalScale = new Vector2(config.BackgroundScale.At(aspect));
        // The offset fades with the walk: whole at 0, half at 0.5, gone where the fight takes
        // place.
        backgroundTransform.LocalPosition = new Vector2(0, (1 - _way) * config.BackgroundSelectionViewVerticalOffset.At(aspect));
        // Both teams are laid out for the larger one: three against five uses five on either side.
        var lanes = Math.Max(_battle.PlayerFighterCount, _battle.Opponents.Count);
        // Halfway between a scale of 0.8 and one of 1 the fighters stand at 0.9, before the
        // nearness is counted in.
        var scale = float.Lerp(config.StrategyFighterScale.At(aspect), config.BattleFighterScale.At(aspect), _way) * config.GetNearness(lanes);
        foreach (var team in (ReadOnlySpan<BattleTeam>)[BattleTeam.Player, BattleTeam.Enemy])
        {
            var positions = OfTeam(team, playerTeamPositions, enemyTeamPositions);
            for (var lane = 0; lane < positions.Length; lane++)
            {
                var place = positions[lane].Object;
                place.Position = Vector2.Lerp(
                    config.GetStrategyPositionForIndex(team, lane, lanes, aspect), config.GetBattlePositionForIndex(team, lane, lanes, aspect), _way);
                // Of five lanes, lane 0 lies five offsets deep and lane 4 one. With a positive
                // offset the later lanes are nearer, and the depth of a fighter's move is reckoned
                // from these values.
                place.LocalDepth = config.DepthOffset * (positions.Length - lane);
                place.LocalScale = new Vector2(team == BattleTeam.Enemy && lane == _battle.MainOpponentIndex ? scale * config.BossScaleModifier : scale);
                // The idle position is a place in the world, so it is out of date as soon as the
                // lanes move.
                if (_hasBattleStarted)
                    GetFighterCharacter(team, lane)?.SetIdleBattlePosition();
            }
        }
    }

    private void UpdateGridPositionAvailability()
    {
        // The first free lane is also the one that OnPlayerFighterSelected fills, so both must
        // search in the same order. With lanes 0 and 2 taken, 1 is available, and 3 and 4 are not.
        var isFirst = true;
        foreach (var position in playerTeamPositions)
        {
            if (position.CurrentState == FighterGridPositionState.Occupied)
                continue;
            if (isFirst)
                position.SetAvailable();
            else
                position.SetUnavailable();
            isFirst = false;
        }
    }

    private void SetupFighters()
    {
        // Sized by the battle and not by the number of positions: lanes beyond it are hidden and
        // have no slot that a pick could fill.
        playerFighterDatas = new IFighterData?[_battle.PlayerFighterCount];
        playerFighterCharacters = new FighterCharacterController?[_battle.PlayerFighterCount];
        _arrivals = new Routine?[_battle.PlayerFighterCount];
        enemyFighterCharacters = new FighterCharacterController?[_battle.Opponents.Count];
        for (var lane = 0; lane < playerTeamPositions.Length; lane++)
            playerTeamPositions[lane].Object.Active = lane < _battle.PlayerFighterCount;
        // An enemy lane stays hidden if it has no opponent or if the figure could not be placed.
        for (var lane = 0; lane < enemyTeamPositions.Length; lane++)
            enemyTeamPositions[lane].Object.Active = _battle.Opponents.ElementAtOrDefault(lane) is { } opponent && TryPlaceEnemy(lane, opponent);
        // Counts all opponents, also one whose figure could not be placed.
        battleTeamStatsDisplay.ConfigureEnemyStats(_battle.Opponents.GetCollectionBattlePower(_battle), _battle.Opponents.GetCollectionHealth(_battle));
    }

    private bool TryPlaceEnemy(int lane, IFighterData opponent)
    {
        var key = BattleContextDatabase.GetFighterLookupId(opponent);
        if (FindObject(key) is not { } handle)
            return false;
        // Enemies are placed without waiting, so their assets must be loaded by now. A missing one
        // is logged and costs its lane, while the others are still placed.
        if (handle.Asset is not { } template)
        {
            Log.Error($"Excepted fighter with {key} to be pre-loaded.");
            return false;
        }
        Place(template, enemyTeamPositions[lane], ref enemyFighterCharacters[lane], opponent);
        enemyTeamPositions[lane].SetOccupied(null, null);
        return true;
    }

    private AssetReference<Template>? FindObject(string key)
    {
        if (!_battleContextDatabase.TryGetBattleFighterObject(key, out var handle))
            Log.Error($"There is no battle object for the fighter {key}.");
        // Null after the error is logged; TryPlaceEnemy and BeamIn both take that as having no
        // figure.
        return handle;
    }

    /// <summary>A fighter asks for its team and its lane while it is set up.</summary>
    private void Place(Template template, FighterGridPosition position, ref FighterCharacterController? slot, IFighterData data)
    {
        // The slot is filled through the ref before Initialise, which at once asks the grid for
        // team and lane. If the caller stored the figure afterwards, its team would still be
        // Invalid and its canvas would throw.
        slot = template.Instantiate(position.CharacterParent).FindBelow<FighterCharacterController>(includeInactive: true)!;
        slot.Initialise(this, battleTeamStatsDisplay, _resolver, data, _battle, battlePlayer);
    }

    private void OnPlayerFighterSelected(IFighterData fighter)
    {
        // The first lane without data; with a full team the pick is ignored.
        var lane = Array.IndexOf(playerFighterDatas, null);
        if (lane < 0)
            return;
        playerFighterDatas[lane] = fighter;
        // No removal is offered during the arrival; OfferRemoval adds it once the figure stands
        // there.
        playerTeamPositions[lane].SetOccupied(fighter, null);
        UpdateGridPositionAvailability();
        _arrivals[lane] = StartRoutine(BeamIn(lane, FindObject(fighter.Id)));
    }

    /// <summary>An upgrade may replace the lane's fighter meanwhile. Who does not arrive leaves the team, or the fight would wait for ever.</summary>
    private IEnumerator BeamIn(int lane, AssetReference<Template>? handle)
    {
        AudioManager.PlayOneShot(beamInSound);
        yield return Wait.Seconds(playerTeamPositions[lane].PlayBeamInEffect());
        // Loading goes on during the beam, so this waits just for what is left. A missing handle
        // is not Loading either and goes straight on to the deselecting.
        while (handle?.State == AssetState.Loading)
            yield return Wait.Frame;
        if (handle?.Asset is { } template)
            InstantiateFighter(lane, template);
        else
            _fighterSelectionController!.DeselectFighter(playerFighterDatas[lane]!);
    }

    private void InstantiateFighter(int lane, Template template)
    {
        // Read now and not at the pick, since an upgrade during the beam has put other data into
        // the lane.
        var fighter = playerFighterDatas[lane]!;
        Place(template, playerTeamPositions[lane], ref playerFighterCharacters[lane], fighter);
        // Has to follow Place, because Initialise starts the idle animation that the landing
        // replaces.
        playerFighterCharacters[lane]!.Land();
        OfferRemoval(lane);
        _fighterSelectionController!.FighterSpawned(fighter);
    }

    /// <summary>
    /// Needs the figure for its colour and hands over the data the lane holds now. After an upgrade
    /// it has to be called again, or the former fighter would be the one on offer.
    /// </summary>
    private void OfferRemoval(int lane) =>
        playerTeamPositions[lane].SetOccupied(playerFighterDatas[lane], _fighterSelectionController!.DeselectFighter, playerFighterCharacters[lane]!.IndicatorColor);

    private void OnPlayerFighterDeselected(IFighterData fighter)
    {
        var lane = Array.IndexOf(playerFighterDatas, fighter);
        if (lane < 0)
            return;
        // Otherwise BeamIn would go on for a lane whose data is null by then.
        StopRoutine(_arrivals[lane]);
        // There is no figure yet if the fighter was still arriving.
        playerFighterCharacters[lane]?.DeInitialise();
        battleTeamStatsDisplay.UpdateGarvanTeamBattlePower();
        playerFighterCharacters[lane]?.Object.Destroy();
        (playerFighterDatas[lane], playerFighterCharacters[lane]) = (null, null);
        // The lane must stop counting as occupied before the free lanes are marked: if 0 to 2 were
        // taken and 1 leaves, 1 becomes available and 3 no longer is.
        playerTeamPositions[lane].SetAvailable();
        UpdateGridPositionAvailability();
    }

    private void OnPlayerFighterReplaced(IFighterData old, IFighterData upgraded)
    {
        var lane = Array.IndexOf(playerFighterDatas, old);
        if (lane < 0)
            return;
        playerFighterDatas[lane] = upgraded;
        // Still in the beam: InstantiateFighter will take the new data by itself.
        if (playerFighterCharacters[lane] is not { } character)
            return;
        character.UpdateFighterData(upgraded);
        OfferRemoval(lane);
        battleTeamStatsDisplay.UpdateGarvanTeamBattlePower();
    }
}
