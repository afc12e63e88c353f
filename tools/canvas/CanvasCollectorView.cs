/*
 * Shows a collector that can be bought and then collected by hand, and decides whether its row is
 * visible. InitializeEntities resolves the upgradeable currencies named by the buy requirements
 * once and keeps them in an array. Their available and obtained flags then drive both the
 * visibility of the row and the text of the buy button. When such a currency becomes available or
 * is obtained, Refresh sets the visibility first and redraws second.
 */
namespace Plovent.Tools;

/// <summary>The row of a collector. It is hidden while it asks for a card that the player knows nothing of.</summary>
public class CanvasCollectorView : CanvasBaseCollectorView<ICollectorEntity>
{
    [Stored] public SceneObject _collectContainer = null!;

    private IUpgradeableCurrency[] _buyRequirementUpgradeableCurrencies = [];

    protected override IEnumerator LoadSequence(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // The visibility is set after the whole base sequence has run, because it reads the array
        // that InitializeEntities fills.
        yield return base.LoadSequence(onProgress, onComplete);
        SetViewState();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield return base.InitializeEntities(Step(onProgress, 0, 2));
        SetBuyRequirementUpgradeableCurrencies();
        // Without required cards the row's visibility cannot change, so there is nothing to listen
        // for.
        if (_buyRequirementUpgradeableCurrencies.Length == 0)
            yield break;
        Listen<CurrencyAvailableAction>(OnCurrencyAvailable);
        Listen<CurrencyObtainedAction>(OnCurrencyObtained);
    }

    protected override void Update()
    {
        // Update can run while the row has no entity. The read of generatorState relies on a
        // manual collector having a state.
        if (_entity is not null && isManual)
            _progressSlider.Value = entity.generatorState!.progress;
    }

    protected virtual void SetBuyRequirementUpgradeableCurrencies() => _buyRequirementUpgradeableCurrencies =
        Array.ConvertAll(buyRequirements, requirement => _entityResolver!.Resolve<IUpgradeableCurrency>(requirement.upgradeableCurrencyId));

    protected virtual void OnCurrencyAvailable(CurrencyAvailableAction action) => Refresh();

    protected virtual void OnCurrencyObtained(CurrencyObtainedAction action) => Refresh();

    /// <summary>
    /// TrueForAll is true for an empty array, so a collector without requirements is shown. A card
    /// that is obtained but not available keeps the row visible too; the buy button then names the
    /// stage to wait for.
    /// </summary>
    protected virtual void SetViewState() => Object.Active = Array.TrueForAll(_buyRequirementUpgradeableCurrencies, card => card.available || card.obtained);

    protected override void UpdateView()
    {
        // A hidden row is not redrawn, so whoever shows it again has to call this afterwards, as
        // Refresh does.
        if (Object.Active)
            base.UpdateView();
    }

    protected override void UpdateButtons()
    {
        if (!isForSale && !isManual)
            return;
        // Three cases: an owned collector has no buy button, one that waits for a card of a later
        // stage has a disabled button naming that stage, and otherwise the button shows the price
        // and is usable if CanBuy agrees.
        if (!isForSale)
            HideButton(_buyButton);
        else if (Array.Exists(_buyRequirementUpgradeableCurrencies, ComesLater))
            SetupButton(_buyButton, false, "Available at " + (CalculateAvailableStageId() ?? "no known stage"));
        else
            SetupButton(_buyButton, entity.CanBuy(), $"Buy Collector ({Amounts.Cost(entity.costToBuy)} {entity.collectorBalanceData.buyCurrencyId})");
        _collectContainer.Active = _progressSlider.Object.Active = isManual;
        UpdateOwnerButtons();
    }

    protected override void UpdateRequirements() => CreateRequirementViews(isForSale ? buyRequirements : []);

    protected override void UpdateSliderText(string payoutText) => _progressSlider.Caption().Text = payoutText;

    /// <summary>The first stage by which all cards that it asks for are in play.</summary>
    protected virtual string? CalculateAvailableStageId()
    {
        // The set shrinks from stage to stage. With a and b missing, a first stage that offers a
        // leaves b, and a second that offers b empties the set, so the second stage's id is
        // returned. The result depends on the order of stageIds.
        var missing = _buyRequirementUpgradeableCurrencies.Where(ComesLater).Select(card => card.staticDataId).ToHashSet();
        foreach (var stage in _dataResolver.ResolveAll<IStageData>(content.contentData.stageIds))
        {
            missing.ExceptWith(stage.availableCurrencyIds);
            if (missing.Count == 0)
                return stage.id;
        }

        PloventLog.LogWarning(
            "<b>ICollectorEntity</b> has upgradeableCurrencyBuyRequirements IUpgradeableCurrencys that will never be made Available by any IStage or IContent");
        // UpdateButtons turns this null into the words "no known stage".
        return null;
    }

    /// <summary>
    /// The player has the card, but the current stage does not offer it. The pattern is also false
    /// for null.
    /// </summary>
    private static bool ComesLater(IUpgradeableCurrency card) => card is { obtained: true, available: false };

    /// <summary>
    /// The order matters: UpdateView does nothing while Object.Active is false, so a row that has
    /// just become visible would otherwise keep its old texts.
    /// </summary>
    private void Refresh()
    {
        SetViewState();
        UpdateView();
    }
}
