/*
 * Prepares the view of a coming battle as soon as a BattleRequestedAction arrives, and decides at
 * show time whether it can be fought. The request stores the battle data and redraws title,
 * portrait, enemy cards and tags; OnShow reads the same data for the battle button, so a request
 * must come before the panel is shown. Presses go out as clicks through the action service.
 * _leadsToBattle ties the battle press to OnHide: it blocks a second press and leaves the music
 * alone.
 */
namespace Vessick.Presentation;

/// <summary>Shows who is waiting, before the player commits to a battle. It fills itself at every request and only reports its presses.</summary>
public class BattlePreviewPanel : Panel, IInjectable
{
    /// <summary>Until this moment of the tutorial is over, a battle cannot be put off.</summary>
    public const string FTUEBattleMomentId = "BuyFirstGenerator";

    public const string MissingTagTerm = "UIStatic/BattlePreview/MissingTag";

    [Stored] public Label enemiesTitle = null!;
    [Stored] public Image heroEnemyImage = null!;

    /// <summary>Stands in place of the leader's picture.</summary>
    [Stored] public GangLineUp? gang;

    /// <summary>By lane.</summary>
    [Stored] public BattlePreviewCard[] enemyCards = [];

    [Stored, AudioGroup] public string battlePreviewMusic = "";
    [Stored] public SceneObject tagContainer = null!;
    [Stored] public SceneObject requiredTagsContainer = null!;
    [Stored] public SceneObject optionalTagsContainer = null!;
    [Stored] public List<TagFilterItem> requiredTags = [];
    [Stored] public List<TagFilterItem> optionalTags = [];
    [Stored] public BaseButton notNowButton = null!;
    [Stored] public BaseButton battleButton = null!;
    [Stored] public Tooltip whyNoBattle = null!;
    [Stored] public BaseButton tooltipButton = null!;
    [Stored] public ButtonIdentifier notNowButtonIdentifier = null!;
    [Stored] public ButtonIdentifier battleButtonIdentifier = null!;
    [Stored] public ButtonIdentifier tooltipButtonIdentifier = null!;

    /// <summary>Only there to be pointed at.</summary>
    [Stored] public ButtonIdentifier? requiredTooltipButtonIdentifier;

    /// <summary>
    /// Null before Inject and again after Deinitialise; the press handlers then report nothing.
    /// </summary>
    protected IActionService? _actionService;
    protected IResolver _resolver = null!;
    protected IBattleData _battleData = null!;

    private bool _leadsToBattle;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        SubscribeToBattleRequested();
    }

    /// <summary>The same as "Not now", where that is offered.</summary>
    public override void OnBackPressed()
    {
        // Goes by the button's own state, which SetupPanelDisplay sets, so back does nothing while
        // the tutorial hides the button.
        if (notNowButton.Object.Active)
            OnNotNowButtonPressed();
    }

    protected override void Initialise()
    {
        base.Initialise();
        battleButton.onClickActions += OnBattleButtonPressed;
        battleButton.Refused += () => whyNoBattle.Say(MissingTagTerm);
        tooltipButton.onClickActions += OnTooltipButtonPressed;
        notNowButton.onClickActions += OnNotNowButtonPressed;
    }

    protected override void Deinitialise()
    {
        // Without an earlier Inject there is nothing to unsubscribe. The field is cleared only
        // afterwards, because unsubscribing needs it.
        if (_actionService is not null)
            UnsubscribeToBattleRequested();
        _actionService = null;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        _leadsToBattle = false;
        battleButton.Interactable = CanFieldATeam();
        AudioManager.BGM.Play(battlePreviewMusic, 1);
    }

    /// <summary>The team screen may play its own music by now.</summary>
    protected override void OnHide()
    {
        if (!_leadsToBattle)
            AudioManager.BGM.Default.Resume(1);
        base.OnHide();
    }

    /// <summary>
    /// An override must be matched in UnsubscribeToBattleRequested, or its handler stays subscribed
    /// after the panel is taken down.
    /// </summary>
    protected virtual void SubscribeToBattleRequested() => _actionService!.Subscribe<BattleRequestedAction>(OnBattleRequested, 500);

    protected virtual void UnsubscribeToBattleRequested() => _actionService!.Unsubscribe<BattleRequestedAction>(OnBattleRequested);

    protected void OnBattleRequested(BattleRequestedAction action)
    {
        // A request without data throws here, before anything on the panel has changed.
        _battleData = action.BattleData ?? throw new NullReferenceException("Expected _battleData but got null.");
        SetupPanelDisplay();
    }

    protected virtual void SetupPanelDisplay()
    {
        SetTitles();
        InitializeHeroPortrait();
        InitializeEnemyCards();
        InitializeTags();
        notNowButton.Object.Active = _resolver.Resolve<IFTUEProgressService>().CheckIfFTUEMomentCompleted(FTUEBattleMomentId);
    }

    protected virtual void SetTitles() => enemiesTitle.Text = QvTranslation.Get(_battleData.BattleName);

    protected void InitializeEnemyCards()
    {
        // Cards go by lane, so an empty lane hides its card and does not move the next enemy up.
        // Lanes past the end count as empty: three opponents and five cards leave cards 3 and 4
        // hidden.
        foreach (var (lane, card) in enemyCards.Index())
        {
            var opponent = _battleData.Opponents.ElementAtOrDefault(lane);
            card.Object.Active = opponent is not null;
            if (opponent is not null)
                card.Initialize(_resolver, opponent, _battleData);
        }
    }

    protected void InitializeTags()
    {
        // Both groups are filled before the results are joined. With the calls inside the || a
        // required tag would skip the optional group, which would keep its former content.
        var hasRequired = FillGroup(requiredTagsContainer, requiredTags, TagResolution.Required);
        var hasOptional = FillGroup(optionalTagsContainer, optionalTags, TagResolution.Optional);
        tagContainer.Active = tooltipButton.Object.Active = hasRequired || hasOptional;
    }

    /// <summary>There is no way back from the team screen: nobody is let in who could not fight.</summary>
    private bool CanFieldATeam()
    {
        var fighters = _resolver.Resolve<IFighterService>();
        // Tests the whole guild and not a chosen team, since nobody has been chosen yet. An empty
        // guild is turned down without looking at the tags.
        IFighterData[] guild = [.. fighters.GetPlayerFightersForBattle(_battleData)];
        return guild.Length > 0 && fighters.ValidateBattleTags(guild, _battleData);
    }

    private void InitializeHeroPortrait()
    {
        if (_battleData.Opponents.ElementAtOrDefault(_battleData.MainOpponentIndex) is not { } hero)
            return;
        var pictures = _resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase;
        heroEnemyImage.Sprite = pictures?.TryGetCharacterFull(hero.Id, out var picture) == true ? picture : null;
        // Has to follow the new sprite, whose pivot it goes by.
        heroEnemyImage.AlignToSpritePivot();
        var databases = _resolver.Resolve<IContentAssetDatabaseProvider>();
        // The leader is left out by lane and not by id, so another enemy with the same id still
        // joins the line-up. Empty lanes are dropped.
        var others = _battleData.Opponents.Where((opponent, lane) => opponent is not null && lane != _battleData.MainOpponentIndex);
        gang?.Show(heroEnemyImage.Sprite, [.. others.Select(opponent => databases.PortraitOf(opponent!.Id))]);
    }

    private bool FillGroup(SceneObject container, List<TagFilterItem> items, TagResolution kind)
    {
        var tags = _battleData.GetAllTags(kind);
        // Items beyond the tags are hidden, and the Zip below stops at the shorter list: two tags
        // and four items fill items 0 and 1 and hide 2 and 3.
        for (var i = 0; i < items.Count; i++)
            items[i].Object.Active = i < tags.Count;
        foreach (var (item, (tag, type)) in items.Zip(tags))
            item.Configure(tag, type, _resolver.Resolve<ITagDatabase>().GetTagIcon(tag.Id, type), tag.Modifier);
        return container.Active = tags.Count > 0;
    }

    private void OnBattleButtonPressed()
    {
        if (_leadsToBattle)
            return;
        // Set before the click is reported: should the report hide the panel at once, OnHide
        // already finds it set.
        _leadsToBattle = true;
        _actionService?.ReportClick(battleButtonIdentifier);
    }

    private void OnTooltipButtonPressed() => _actionService?.ReportClick(tooltipButtonIdentifier);

    private void OnNotNowButtonPressed() => _actionService?.ReportClick(notNowButtonIdentifier);
}

/// <summary>One enemy of a battle, and how strong it is there.</summary>
public class BattlePreviewCard : Component
{
    private const string Rarity = "shrd_rarity_common";

    [Stored] public Image fighterImage = null!;
    [Stored] public Image backgroundImage = null!;
    [Stored] public Label text = null!;

    public void Initialize(IResolver resolver, IFighterData fighter, IBattleData battle)
    {
        var databases = resolver.Resolve<IContentAssetDatabaseProvider>();
        fighterImage.Sprite = databases.PortraitOf(fighter.Id);
        // The rarity is the same for each card, whoever the fighter is. Where no colour is found,
        // the background stays as it was.
        if (databases.GlobalContentAssetDatabase?.TryGetGeneratorRarityColor(Rarity, out var colour) == true)
            backgroundImage.Color = colour;
        text.Text = fighter.GetPowerForBattle(battle).ToString();
    }
}
