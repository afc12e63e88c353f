/*
 * Tracks who is picked for a battle and who of them has spawned, and tells listeners through
 * callbacks. OnBattleContextLoaded starts afresh, sets the team size and opens the selection
 * panel; selecting, replacing and deselecting then change single slots of _selectedFighters.
 * _hasSpawned runs parallel to it by index, so both must keep the same length and order. The
 * battle can start once the team is full, its tags are valid and as many have spawned as are
 * selected.
 */
namespace Vessick.Presentation;

/// <summary>Holds the team that is being chosen for a battle, and the tags that the list of fighters is narrowed to.</summary>
public class FighterSelectionController : IFighterSelectionController
{
    private readonly List<(int TagId, TagType Type)> _currentFilters = [];
    private IBattleProgressService _battleProgressService = null!;
    private IBattleSystemDatabase _battleSystemDatabase = null!;
    private IFighterService _fighterService = null!;
    private IBattleData? _currentBattleData;
    private IFighterData?[] _selectedFighters = [];
    private bool[] _hasSpawned = [];
    /// <summary>
    /// How many fighters make a full team. The arrays have a slot for each lane, so slots can stay
    /// empty in a full team.
    /// </summary>
    private int _teamSize;

    public Action<IFighterData>? OnFighterSelected { get; set; }
    public Action<IFighterData>? OnFighterDeselected { get; set; }
    public Action<IFighterData, IFighterData>? OnFighterReplaced { get; set; }
    public Action<IFighterData>? OnPlayerFighterSpawned { get; set; }
    public Action? OnFiltersChanged { get; set; }

    public IReadOnlyList<IFighterData?> SelectedFighters => _selectedFighters;

    public bool FighterTeamIsValid => IsFull && _fighterService.ValidateBattleTags(_selectedFighters, _currentBattleData!);

    /// <summary>
    /// Comparing the counts is enough, because DeselectFighter clears the flag together with the
    /// slot. Three selected and two spawned is not ready.
    /// </summary>
    public bool CanStartBattle => _hasSpawned.Count(static hasSpawned => hasSpawned) == SelectedCount && FighterTeamIsValid;

    private int SelectedCount => _selectedFighters.Count(static fighter => fighter is not null);

    private bool IsFull => SelectedCount > 0 && SelectedCount == _teamSize;

    public void Inject(IResolver resolver)
    {
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
        _battleSystemDatabase = resolver.Resolve<IBattleSystemDatabase>();
        _fighterService = resolver.Resolve<IFighterService>();
    }

    public void Initialize(Action<IService>? callback = null) => Begin(_battleProgressService.LastSeenBattle);

    public void Cleanup() => _currentBattleData = null;

    public void OnBattleContextLoaded(IBattleData battleData)
    {
        // Wipes the former choice, and so has to come before the panel opens on the new battle.
        Begin(battleData);
        var fighters = _fighterService.GetPlayerFightersForBattle(battleData);
        // A guild that is smaller than the battle's team fights with all it has.
        _teamSize = Math.Min(battleData.PlayerFighterCount, fighters.Count);
        PanelManager.Instance?.GetPanel<FighterSelectionPanel>()?.ShowAndSetData(fighters, battleData);
    }

    public void SelectFighter(IFighterData fighter)
    {
        // Takes the lowest free slot: if lane 1 was emptied while lane 0 is held, the next fighter
        // goes to lane 1. A full team, or a fighter who is already in it, changes nothing and
        // raises no event.
        if (IsFull || IsSelected(fighter) || Array.IndexOf(_selectedFighters, null) is not (>= 0 and var slot))
            return;
        _selectedFighters[slot] = fighter;
        // Raised after the slot is set, so a listener that reads SelectedFighters finds the new
        // team.
        OnFighterSelected?.Invoke(fighter);
    }

    public void ReplaceFighter(IFighterData oldFighter, IFighterData newFighter)
    {
        if (SlotOf(oldFighter) is not { } slot)
            return;
        _selectedFighters[slot] = newFighter;
        OnFighterReplaced?.Invoke(oldFighter, newFighter);
    }

    public void DeselectFighter(IFighterData fighter)
    {
        if (SlotOf(fighter) is not { } slot)
            return;
        (_selectedFighters[slot], _hasSpawned[slot]) = (null, false);
        OnFighterDeselected?.Invoke(fighter);
    }

    public void FighterSpawned(IFighterData fighter)
    {
        // A fighter who was deselected before spawning has no slot and marks nothing, yet the
        // event below is still raised.
        if (SlotOf(fighter) is { } slot)
            _hasSpawned[slot] = true;
        OnPlayerFighterSpawned?.Invoke(fighter);
    }

    public bool IsSelected(IFighterData fighter) => SlotOf(fighter) is not null;

    public int NumberOfSelectedFightersWithTag(int tagId, TagType tagType) => _selectedFighters.Count(fighter => fighter.HasTag(tagId, tagType));

    public void AddFilter(int tagId, TagType tagType)
    {
        // Duplicates are kept: a pair that was added twice has to be removed twice.
        _currentFilters.Add((tagId, tagType));
        OnFiltersChanged?.Invoke();
    }

    public void RemoveFilter(int tagId, TagType tagType)
    {
        _currentFilters.Remove((tagId, tagType));
        OnFiltersChanged?.Invoke();
    }

    public bool HasFilter(int tagId, TagType tagType) => _currentFilters.Contains((tagId, tagType));

    public void ClearFilters()
    {
        _currentFilters.Clear();
        OnFiltersChanged?.Invoke();
    }

    /// <summary>
    /// A fighter needs every tag in the filters, not just one of them. With no filters everyone
    /// matches.
    /// </summary>
    public bool MatchesFilters(IFighterData fighter) => _currentFilters.TrueForAll(filter => fighter.HasTag(filter.TagId, filter.Type));

    private int? SlotOf(IFighterData fighter) => Array.IndexOf(_selectedFighters, fighter) is >= 0 and var slot ? slot : null;

    private void Begin(IBattleData? battleData)
    {
        _currentFilters.Clear();
        _currentBattleData = battleData;
        // New arrays and not cleared ones, so a list taken from SelectedFighters earlier keeps
        // showing the former team and has to be fetched again.
        _selectedFighters = new IFighterData?[_battleSystemDatabase.NumLanes];
        _hasSpawned = new bool[_selectedFighters.Length];
    }
}
