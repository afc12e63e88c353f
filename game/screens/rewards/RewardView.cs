namespace Vessick.Presentation;

/// <summary>How far the opening of a crate has come.</summary>
public enum RewardViewState
{
    Hidden = 0,

    /// <summary>The crate waits for a tap.</summary>
    Shown = 1,

    /// <summary>One prize after the other.</summary>
    RewardSequence = 2,

    /// <summary>All prizes at once, to be sent to their counters.</summary>
    Claimable = 3,
}

/// <summary>
/// Reveals what a crate or another reward holds, one payout after the other. The player owns all of it already: nothing is granted here.
/// </summary>
public class RewardView : IdleGameCanvasView
{
    [Stored] public StateAnimator? rewardsAnimator;
    [Stored] public RewardViewItemContainer itemContainer = null!;
    [Stored] public CardsRemainingContainer? cardsRemainingContainer;

    private RewardViewState _state;
    private IReward? _reward;
    private CurrencyAmount[] _payouts = [];
    private string[] _firstCards = [];
    private int _rewardSequenceIndex;
    private bool isShowingCardsRemaining;
    private IContentAssetDatabaseProvider? _databaseProvider;

    /// <summary>Told with the currency of each payout that comes up.</summary>
    public event Action<string>? CurrencyIDChanged;

    public RewardViewAnimationHandler? AnimationHandler { get; private set; }

    public RewardViewState State => _state;

    public int CardsRemainingCount => _payouts.Length - 1 - _rewardSequenceIndex;

    public bool ShouldTransitionToClaimable => _rewardSequenceIndex >= _payouts.Length;

    /// <summary>An unopened crate remembers what was new in it, and what it was earned with.</summary>
    public void Configure(IReward reward, CurrencyAmount[] payouts, UnopenedCrate? unopened)
    {
        _reward = reward;
        _firstCards = unopened?.firstCards ?? [];
        itemContainer.ShowBonus(unopened?.bonus ?? 0);
        _payouts = payouts.ConcatenateDuplicates();
        _rewardSequenceIndex = 0;
        SetState(RewardViewState.Shown);
        GachaAssetData? crate = null;
        _databaseProvider?.CurrentContentAssetDatabase?.TryGetGachaData(reward.instanceId, out crate);
        itemContainer.ShowCrate(crate);
        ShowCurrentPayout();
    }

    public void SetState(RewardViewState state)
    {
        _state = state;
        ConfigureRewardViewToState();
    }

    /// <summary>The panel slept beneath another one, and its animator begins anew: where there is nothing left to open, the crate must not come back.</summary>
    public void Resume()
    {
        if (_state == RewardViewState.Claimable)
            AnimationHandler!.ShowClaimableItemsScreen();
    }

    public void Hide()
    {
        HideCardsRemaining();
        SetState(RewardViewState.Hidden);
        itemContainer.CurrencyAmountMultipleView?.Cleanup();
        _reward = null;
        _payouts = [];
        _rewardSequenceIndex = 0;
    }

    /// <summary>The currency of the payout that is shown now.</summary>
    public string CurrentPayout() => ShouldTransitionToClaimable ? "" : _payouts[_rewardSequenceIndex].currencyId;

    protected override void OnInject(IResolver resolver) => _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();

    protected override void Initialise()
    {
        base.Initialise();
        itemContainer.TapButton!.onClickActions += ProgressRewardSequence;
        itemContainer.TapItemButton!.onClickActions += ProgressRewardSequence;
        itemContainer.ClaimButton!.onClickActions += Claim;
        AnimationHandler = new RewardViewAnimationHandler(rewardsAnimator!);
        AnimationHandler.CurrencyRewardHiddenAnimationPlayed += ShowNextPayout;
    }

    protected override void Deinitialise()
    {
        itemContainer.TapButton!.onClickActions -= ProgressRewardSequence;
        itemContainer.TapItemButton!.onClickActions -= ProgressRewardSequence;
        itemContainer.ClaimButton!.onClickActions -= Claim;
        if (AnimationHandler is not null)
            AnimationHandler.CurrencyRewardHiddenAnimationPlayed -= ShowNextPayout;
        AnimationHandler = null;
        base.Deinitialise();
    }

    private void ConfigureRewardViewToState()
    {
        itemContainer.SetState(_state);
        if (itemContainer.RewardIdText is { } name)
            name.Text = _state == RewardViewState.Hidden ? "" : NameOf(_reward!.instanceId);
        if (_state != RewardViewState.Claimable)
            return;
        HideCardsRemaining();
        itemContainer.CurrencyAmountMultipleView?.Display(_payouts, _resolver!, _firstCards);
    }

    private void ProgressRewardSequence()
    {
        if (_reward is null)
            throw new InvalidOperationException("_reward is null when the TapItemButton was clicked.");
        if (ShouldTransitionToClaimable)
        {
            ShowAll();
            return;
        }
        if (_state != RewardViewState.RewardSequence)
            SetState(RewardViewState.RewardSequence);
        AnimationHandler!.UpdateAnimations(userPressedScreen: true, displayCurrencyRewards: true);
        AnimationHandler.PrepareItem(IsLegendary());
        ShowCardsRemaining(_reward);
    }

    private void ShowNextPayout()
    {
        // The player skipped the rest while a prize was leaving.
        if (_state != RewardViewState.RewardSequence)
            return;
        _rewardSequenceIndex++;
        if (ShouldTransitionToClaimable)
        {
            ShowAll();
            return;
        }
        ShowCurrentPayout();
        AnimationHandler!.PrepareItem(IsLegendary());
        cardsRemainingContainer?.UpdateLabel(CardsRemainingCount);
    }

    private void ShowCurrentPayout()
    {
        if (ShouldTransitionToClaimable)
            return;
        var payout = _payouts[_rewardSequenceIndex];
        itemContainer.CurrencyAmountView?.Initialize(payout, _resolver!, isFirst: _firstCards.Contains(payout.currencyId));
        itemContainer.SetPrizeLight(LightOf(payout.currencyId), IsLegendary());
        CurrencyIDChanged.Each(payout.currencyId);
    }

    private void ShowAll()
    {
        SetState(RewardViewState.Claimable);
        AnimationHandler!.UpdateAnimations(userPressedScreen: false, displayCurrencyRewards: false);
        AnimationHandler.ShowClaimableItemsScreen();
    }

    /// <summary>Each prize flies from its card to where it is kept.</summary>
    private void Claim()
    {
        if (_reward is null)
            throw new InvalidOperationException("_reward is null when the ClaimButton was clicked.");
        // The panel takes a moment to close; nothing flies twice.
        itemContainer.ClaimButton!.Object.Active = false;
        var cards = itemContainer.CurrencyAmountMultipleView?.Views;
        for (var i = 0; i < _payouts.Length; i++)
            DooberManager.Fly(_payouts[i], i < cards?.Count ? cards[i].Object : Object);
        PanelManager.Instance.HidePanel<RewardPanel>();
    }

    private void ShowCardsRemaining(IReward reward)
    {
        if (cardsRemainingContainer is null || _payouts.Length < 2)
            return;
        if (!isShowingCardsRemaining)
        {
            isShowingCardsRemaining = true;
            cardsRemainingContainer.Configure(reward, _payouts);
            cardsRemainingContainer.onSkipCards += ShowAll;
        }
        cardsRemainingContainer.UpdateLabel(CardsRemainingCount);
    }

    private void HideCardsRemaining()
    {
        if (cardsRemainingContainer is not null)
        {
            cardsRemainingContainer.onSkipCards -= ShowAll;
            cardsRemainingContainer.Hide();
        }
        isShowingCardsRemaining = false;
    }

    /// <summary>Cards shine in the light of their rarity, currencies in their own.</summary>
    private Color LightOf(string currencyId) => itemContainer.CurrencyAmountView?.Currency is IUpgradeableCurrency card
        ? CardFrame.HueOf(card.currencyData.rarityId).Light
        : (_databaseProvider?.CurrentContentAssetDatabase).GetCurrencyLook(currencyId).ForegroundColor;

    private bool IsLegendary() =>
        itemContainer.CurrencyAmountView?.Currency is IUpgradeableCurrency card && card.currencyData.rarityId.EndsWith("legendary", StringComparison.Ordinal);

    private string NameOf(string id) =>
        QvTranslation.Get(_resolver!.Resolve<IThemeLocalizationService>().DynamicName, QvTranslation.Get("UIStatic/RewardView/Title"), [id]);
}

/// <summary>Shows a reward that was granted. Only the player's own claim closes it.</summary>
public class RewardPanel : Panel
{
    [Stored] public RewardView rewardView = null!;

    public void Configure(IReward reward, CurrencyAmount[] payouts, UnopenedCrate? crate = null) => rewardView.Configure(reward, payouts, crate);

    public override void OnBackPressed() { }

    protected override void OnResume()
    {
        base.OnResume();
        rewardView.Resume();
    }

    protected override void OnHide()
    {
        rewardView.Hide();
        base.OnHide();
    }
}
