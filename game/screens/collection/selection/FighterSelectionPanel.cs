/*
 * Runs the choice of a team before a battle and starts the fight. ShowAndSetData fills the cards
 * and tag filters; taps on a card go to the shared IFighterSelectionController, whose events come
 * back here and update cards, tag counts, team size and the fight button. That button starts the
 * Fight routine, which locks the input, fetches the battle's result and hands it to the
 * BattlePlayer, or unlocks again if that fails. Inject has to run before ShowAndSetData, and an
 * unloaded battle context empties and hides the panel.
 */
using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The lower half of the battle's screen while the team is chosen: the fighters, the battle's tags, and the button that starts the fight.</summary>
public class FighterSelectionPanel : Panel, IInjectable
{
    private const int CardsInRow = 5;

    /// <summary>A few cards fill the row, but no more than the room below it allows.</summary>
    private const float LargestCard = 1.6f;

    [Stored] public SceneObject thumbnailsParent = null!;
    [Stored] public Template fighterThumbnailTemplate = null!;
    [Stored] public ScrollView cardScrollView = null!;
    [Stored] public BaseButton fightButton = null!;

    /// <summary>Says over the fight's button what the team still lacks.</summary>
    [Stored] public Tooltip whyNotYet = null!;

    [Stored] public BaseButton shopButton = null!;
    [Stored] public ButtonIdentifier buttonIdentifier = null!;
    [Stored] public ButtonIdentifier shopButtonIdentifier = null!;
    /// <summary>Gives way to the most filters that there can be.</summary>
    [Stored] public SceneObject? title;

    [Stored] public Label teamSizeText = null!;
    [Stored] public TagFilterItem[] tagFilterItems = [];
    [Stored] public RowLayout tagFilterLayoutGroup = null!;
    [Stored] public TagCategoryTextItem requiredTagCategoryTextItem = null!;
    [Stored] public TagCategoryTextItem optionalTagCategoryTextItem = null!;
    [Stored, AudioGroup] public string fighterSelectionMusic = "";

    /// <summary>
    /// A pool that only grows: cards are hidden and filled again instead of being destroyed.
    /// _offered is the front part of it that is in use.
    /// </summary>
    private readonly List<FighterSelectionThumbnail> fighterThumbnails = [];
    private List<FighterSelectionThumbnail> _offered = [];
    /// <summary>
    /// Matched to tagFilterItems by index, which is why the two are walked together with Zip.
    /// </summary>
    private List<(IBattleTagData Tag, TagType Type)> orderedTagData = [];
    private IResolver _resolver = null!;
    /// <summary>
    /// Also tells whether Inject has run: Deinitialise lets go of the controller only while this is
    /// set.
    /// </summary>
    private IActionService? _actionService;
    private IFighterSelectionController _fighterSelectionController = null!;
    private IBattleData? _battleData;
    /// <summary>
    /// True from the press on the fight button until the start fails or the next battle is shown.
    /// After a successful start it stays true, so the closing panel takes no more presses.
    /// </summary>
    private bool _isStarting;

    /// <summary>Keeps the list at its top, where the tutorial's hand points.</summary>
    public bool LockCardScrollView
    {
        get => !cardScrollView.IsEnabled;
        set
        {
            // 1 is the top of the list. Unlocking leaves the position as it is.
            if (value)
                cardScrollView.VerticalPosition = 1;
            cardScrollView.IsEnabled = !value;
        }
    }

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded, 500);
        _fighterSelectionController = resolver.Resolve<IFighterSelectionController>();
        _fighterSelectionController.OnFighterSelected += OnFighterSelected;
        _fighterSelectionController.OnFighterDeselected += OnFighterDeselected;
        _fighterSelectionController.OnFighterReplaced += OnFighterReplaced;
        _fighterSelectionController.OnFiltersChanged += OnFiltersChanged;
        _fighterSelectionController.OnPlayerFighterSpawned += OnPlayerFighterSpawned;
        fightButton.onClickActions += OnFightButtonClicked;
        fightButton.Refused += SayWhyNotYet;
        shopButton.onClickActions += OnShopButtonPressed;
    }

    public void ShowAndSetData(IReadOnlyCollection<IFighterData> fighters, IBattleData battleData)
    {
        FinishClosing();
        _battleData = battleData;
        // A battle with explicit fighters decides their order itself; otherwise they are sorted by
        // power, the weakest first.
        var keepsOrder = battleData.PlayerFighterResolutionStrategy == PlayerFighterResolutionStrategy.Explicit;
        FillThumbnails(keepsOrder ? [.. fighters] : [.. fighters.OrderBy(static fighter => fighter.GetPowerForBattle(null))], battleData);
        AudioManager.BGM.Play(fighterSelectionMusic, 1);
        Show();
        ConfigureTagFilters(battleData);
        // Has to follow the filling of cards and filters, since it unlocks the offered cards and
        // refreshes the counts through both lists.
        SetStarting(false);
        cardScrollView.VerticalPosition = 1;
    }

    /// <summary>Nobody walks out on a battle.</summary>
    public override void OnBackPressed() { }

    protected override void Initialise()
    {
        base.Initialise();
        requiredTagCategoryTextItem.Label.Term = "UIStatic/FighterSelectionPanel/Required";
        optionalTagCategoryTextItem.Label.Term = "UIStatic/FighterSelectionPanel/Optional";
    }

    protected override void Deinitialise()
    {
        if (_actionService is not null)
        {
            _fighterSelectionController.OnFighterSelected -= OnFighterSelected;
            _fighterSelectionController.OnFighterDeselected -= OnFighterDeselected;
            _fighterSelectionController.OnFighterReplaced -= OnFighterReplaced;
            _fighterSelectionController.OnFiltersChanged -= OnFiltersChanged;
            _fighterSelectionController.OnPlayerFighterSpawned -= OnPlayerFighterSpawned;
            _actionService.Unsubscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded);
        }
        _actionService = null;
        base.Deinitialise();
    }

    private void FillThumbnails(List<IFighterData> fighters, IBattleData battleData)
    {
        while (fighterThumbnails.Count < fighters.Count)
            fighterThumbnails.Add(fighterThumbnailTemplate.Instantiate<FighterSelectionThumbnail>(thumbnailsParent));
        // Hiding also drops the subscriptions and button handlers of the last battle, even on
        // cards that are not needed this time.
        fighterThumbnails.ForEach(static thumbnail => thumbnail.Hide());
        _offered = fighterThumbnails[..fighters.Count];
        // Four cards give 5 / 4 = 1.25; three would give 1.67 and are held at 1.6; five or more
        // stay at 1. With no fighters the float division yields infinity, which is held at 1.6
        // too, and does not throw.
        thumbnailsParent.LocalScale = new Vector2(Math.Clamp((float)CardsInRow / fighters.Count, 1, LargestCard));
        foreach (var (thumbnail, fighter) in _offered.Zip(fighters))
        {
            // The card of a test fighter is looked up by the id that IsTestFighter hands out, not
            // by the fighter's own.
            var card = _resolver.Resolve<IEntityResolver>().Resolve<IUpgradeableCurrency>(fighter.IsTestFighter(out var testId) ? testId! : fighter.Id);
            thumbnail.Init(_resolver.Resolve<ITagDatabase>(), _resolver.Resolve<IContentAssetDatabaseProvider>(), _resolver.Resolve<IThemeLocalizationService>());
            thumbnail.ShowAndSetData(_fighterSelectionController, card, fighter, battleData, _resolver);
        }
    }

    private void ConfigureTagFilters(IBattleData battleData)
    {
        // True sorts before false here and the sort is stable, so required tags lead and each
        // group keeps the battle's order. Tags beyond the number of filter items are cut off at
        // the end, which hits the optional ones first.
        orderedTagData = [.. battleData.GetAllTags(TagResolution.All).OrderByDescending(static tag => tag.Tag.Required).Take(tagFilterItems.Length)];
        for (var i = 0; i < tagFilterItems.Length; i++)
            tagFilterItems[i].Object.Active = i < orderedTagData.Count;
        // The selected count of 0 is only a start; RefreshTeam writes the real one when
        // ShowAndSetData calls SetStarting.
        foreach (var (item, (tag, type)) in tagFilterItems.Zip(orderedTagData))
            item.Configure(_fighterSelectionController, tag, type, _resolver.Resolve<ITagDatabase>().GetTagIcon(tag.Id, type), tag.Modifier, 0, RequiredCount(tag));
        title?.Active = orderedTagData.Count < tagFilterItems.Length;
        // The captions are placed from the positions and widths of the boxes, so the layout has to
        // be settled before those are read.
        tagFilterLayoutGroup.RebuildNow();
        PlaceCaption(requiredTagCategoryTextItem, isRequired: true);
        PlaceCaption(optionalTagCategoryTextItem, isRequired: false);
    }

    /// <summary>
    /// Centres the caption over its group and gives its line the group's width, gaps included.
    /// Three boxes 100 wide at 0, 110 and 220 with a spacing of 10 give a centre of 110 and a line
    /// of 320. An empty group hides the caption, and Average, which throws on an empty list, is not
    /// reached.
    /// </summary>
    private void PlaceCaption(TagCategoryTextItem caption, bool isRequired)
    {
        var group = tagFilterItems.Zip(orderedTagData).Where(pair => pair.Second.Tag.Required == isRequired).Select(static pair => pair.First.Get<Box>()!).ToList();
        if (group.Count == 0)
            caption.Hide();
        else
            caption.Show(group.Average(static box => box.AnchoredPosition.X), group.Sum(static box => box.Width) + tagFilterLayoutGroup.Spacing * (group.Count - 1));
    }

    private static int RequiredCount(IBattleTagData tag) => tag.Required ? 1 : 0;

    /// <summary>
    /// Compares references, not ids, and gives null for a fighter without a card on offer; the
    /// callers then skip the card.
    /// </summary>
    private FighterSelectionThumbnail? ThumbnailOf(IFighterData fighter) => _offered.Find(thumbnail => thumbnail.FighterData == fighter);

    private void OnFighterSelected(IFighterData fighter)
    {
        ThumbnailOf(fighter)?.OnFighterSelected();
        RefreshTeam();
    }

    private void OnFighterDeselected(IFighterData fighter)
    {
        ThumbnailOf(fighter)?.OnFighterDeselected();
        RefreshTeam();
    }

    /// <summary>A new level may bring a tag.</summary>
    private void OnFighterReplaced(IFighterData old, IFighterData upgraded) => RefreshTeam();

    private void OnPlayerFighterSpawned(IFighterData fighter)
    {
        // A fighter who arrives while the fight is starting must not unlock a card that
        // SetStarting has just locked.
        if (!_isStarting)
            ThumbnailOf(fighter)?.OnFighterSpawned();
    }

    /// <summary>
    /// Only shows or hides cards. Nothing here takes a fighter out of the team because the card is
    /// filtered away.
    /// </summary>
    private void OnFiltersChanged()
    {
        foreach (var thumbnail in _offered)
            thumbnail.Object.Active = _fighterSelectionController.MatchesFilters(thumbnail.FighterData);
    }

    /// <summary>
    /// An empty place in SelectedFighters is null, so only filled ones are counted: two chosen for
    /// three places read as 2 / 3.
    /// </summary>
    private void RefreshTeam()
    {
        foreach (var (item, (tag, type)) in tagFilterItems.Zip(orderedTagData))
            item.RefreshCount(_fighterSelectionController.NumberOfSelectedFightersWithTag(tag.Id, type), RequiredCount(tag));
        teamSizeText.Text = $"{_fighterSelectionController.SelectedFighters.Count(static fighter => fighter is not null)} / {_battleData?.PlayerFighterCount}";
        fightButton.Interactable = !_isStarting && _fighterSelectionController.FighterTeamIsValid;
    }

    private void SetStarting(bool isStarting)
    {
        // Set before RefreshTeam, which reads it to decide whether the fight button can be
        // pressed.
        _isStarting = isStarting;
        _offered.ForEach(thumbnail => thumbnail.SetInteractable(!isStarting));
        RefreshTeam();
    }

    private void OnShopButtonPressed()
    {
        if (!_isStarting)
            _actionService?.ReportClick(shopButtonIdentifier);
    }

    private void SayWhyNotYet()
    {
        var chosen = _fighterSelectionController.SelectedFighters.Count(static fighter => fighter is not null);
        // The team cannot outgrow the cards on offer: with 3 places but only 2 cards, two chosen
        // fighters count as full, and the missing tag is given as the reason.
        if (!_isStarting)
            whyNotYet.Say(chosen < Math.Min(_battleData!.PlayerFighterCount, _offered.Count) ? "UIStatic/FighterSelectionPanel/NotFull" : BattlePreviewPanel.MissingTagTerm);
    }

    private void OnFightButtonClicked()
    {
        // A second press during the start would run another Fight beside the first.
        if (!_isStarting)
            StartRoutine(Fight());
    }

    /// <summary>The panel stays until the replay runs: if anything fails before that, the player can choose again.</summary>
    private IEnumerator Fight()
    {
        SetStarting(true);
        // A valid team may still have to wait until the controller can start. The wait also ends
        // when the team becomes invalid, as the panel would otherwise stay locked.
        yield return Wait.Until(() => _fighterSelectionController.CanStartBattle || !_fighterSelectionController.FighterTeamIsValid);
        var start = _fighterSelectionController.CanStartBattle ? StartBattle() : null;
        if (start is not null)
            yield return start;
        // Covers a start that was not made, one that failed and one that was cancelled. Each time
        // the cards and the button are unlocked.
        if (start is not { IsCompletedSuccessfully: true })
        {
            SetStarting(false);
            yield break;
        }
        // Cleanup instead of Hide: the cards let go of their handlers but stay visible while the
        // panel goes.
        fighterThumbnails.ForEach(static thumbnail => thumbnail.Cleanup());
        _actionService?.ReportClick(buttonIdentifier);
        Hide();
    }

    private async Task StartBattle()
    {
        // Empty places stay in the array as null, so each id keeps its position in the team.
        string?[] team = [.. _fighterSelectionController.SelectedFighters.Select(static fighter => fighter?.Id)];
        var result = await _resolver.Resolve<IBattleSystem>().GetBattleResultAsync(_battleData!, team);
        // If there is no BattlePlayer this throws, and like a failed request above, the exception
        // ends in the task, where Fight sees it and unlocks the panel.
        GameHost.Current.Scenes.Find<BattlePlayer>()!.StartBattle(result);
    }

    private void OnBattleContextUnloaded(BattleContextUnloadedAction action)
    {
        // RefreshTeam copes with a missing battle, and with _offered emptied as well, later events
        // of the controller find no card to change.
        _battleData = null;
        _offered = [];
        fighterThumbnails.ForEach(static thumbnail => thumbnail.Hide());
        if (IsBeingPresented())
            Hide();
    }
}
