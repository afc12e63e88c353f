using System.Collections;

namespace Vessick.Presentation;

[Record]
public class PurchaseableTimeSkipData
{
    [Stored, GuidReference(typeof(ICurrencyData))] private string purchaseableCurrencyId = "";
    [Stored] private int softCurrencyPrice;

    public string PurchaseableCurrencyId => purchaseableCurrencyId;

    /// <summary>Paid in the hard currency, whatever its name says.</summary>
    public int SoftCurrencyPrice => softCurrencyPrice;
}

[Record]
public class TimeSkipStoreData : DataAsset
{
    [Stored] private PurchaseableTimeSkipData[] mainGamePurchasableTimeSkipData = [];
    [Stored] private PurchaseableTimeSkipData[] eventPurchasableTimeSkipData = [];

    public PurchaseableTimeSkipData[] MainGamePurchasableTimeSkipData => mainGamePurchasableTimeSkipData;
    public PurchaseableTimeSkipData[] EventPurchasableTimeSkipData => eventPurchasableTimeSkipData;
}

/// <summary>Sells time skips, and lets the player use those they have.</summary>
public class PurchaseableTimeSkipGroup : IdleGameEntityGroup<ICurrency, PurchaseableTimeSkipView>
{
    [Stored] public string hardCurrencyTagId = "";
    [Stored] public TimeSkipStoreData purchasableTimeSkipData = null!;
    [Stored] public CanvasGroup canvasGroup = null!;

    private readonly ToggleGroup _toggleGroup = new();

    public PurchaseableTimeSkipData[] GetTimeSkipData() =>
        _resolver!.CurrentContent()?.IsEvent() == true ? purchasableTimeSkipData.EventPurchasableTimeSkipData : purchasableTimeSkipData.MainGamePurchasableTimeSkipData;

    public List<string> GetTimeSkipCurrencyIds() => [.. GetTimeSkipData().Select(static row => row.PurchaseableCurrencyId)];

    public override IEnumerator CreateEntityViews(ICurrency[] entities, Action<float>? onProgress)
    {
        var costCurrency = _resolver!.Resolve<ICurrencyService>().GetCurrenciesWithTag(hardCurrencyTagId)[0];
        yield return base.CreateEntityViews(entities, StoreViews.FirstHalf(onProgress));
        var rows = GetTimeSkipData();
        for (var i = 0; i < _entityViews.Length; i++)
            _entityViews[i].ConfigureView(i, costCurrency.instanceId, rows[i].SoftCurrencyPrice, _toggleGroup);
        canvasGroup.Dim(true);
        onProgress?.Invoke(1);
    }

    public void SetCanvasGroupInteractableState(bool interactable)
    {
        foreach (var view in _entityViews)
            view.SetTimeSkipInteractableState(interactable);
        canvasGroup.Dim(interactable);
    }
}

/// <summary>One time skip. It can be bought and used once its lesson has come, and only while a room collects by itself.</summary>
public class PurchaseableTimeSkipView : PurchaseableCurrencyView
{
    private const int rewardAmount = 1;

    [Stored] public BaseButton useTimeSkipButton = null!;
    [Stored] public ButtonIdentifier useTimeSkipButtonIdentifier = null!;
    [Stored] public TimeSkipCurrencyCardView timeSkipCurrencyCard = null!;
    [Stored] public Label durationText = null!;
    [Stored] public TimeSkipButtonStateController timeSkipButtonStateController = null!;
    [Stored] public Tooltip toolTip = null!;
    [Stored] public BaseButton toolTipButton = null!;
    [Stored] public MomentDataAsset? ftueMoment;
    [Stored] public FeatureUnlockData? featureUnlockData;

    private ToggleGroup? _toggleGroup;

    /// <summary>None once they are open.</summary>
    private int? EpisodeThatOpens =>
        LockedFeatures.IsOpen(_resolver!.Resolve<IFTUEProgressService>(), ftueMoment) ? null : LockedFeatures.EpisodeOf(featureUnlockData, ftueMoment);

    public void ConfigureView(int index, string costCurrencyId, int price, ToggleGroup toggleGroup)
    {
        _toggleGroup = toggleGroup;
        toggleGroup.Add(toolTip);
        ConfigureView(rewardAmount, index, costCurrencyId, price);
    }

    public void SetTimeSkipInteractableState(bool active)
    {
        useTimeSkipButton.Interactable = active && _entity.HasTimeSkipCurrency(_currencyService);
        toolTipButton.Object.Active = !active;
        claimButton.Interactable = active;
    }

    public string GetToolTipText() => EpisodeThatOpens is { } episode ? LockedFeatures.Describe(episode) : QvTranslation.Get("UIStatic/StorePanel/TimeSkip/Tooltip");

    protected override void UpdateButtonInteractableStates()
    {
        var active = _entity is not null && EpisodeThatOpens is null && _entity.CanActiveTimeSkip(_entityResolver);
        timeSkipButtonStateController.ChangeState(active);
        SetTimeSkipInteractableState(active);
    }

    protected override void UpdateButtonIdentifiers()
    {
        base.UpdateButtonIdentifiers();
        useTimeSkipButtonIdentifier.UpdateId(_entity!.UseCurrencyButtonId());
    }

    protected override void ConfigureBundleView()
    {
        timeSkipCurrencyCard.Configure(_resolver!.Pictures().GetCurrencyLook(_entity!.instanceId), _entity, _themeLocalizationService!);
        durationText.Text = _entity.DescribeSkip();
    }

    /// <summary>Called whenever the player has more or fewer of them, and after every load.</summary>
    protected override void UpdateCurrencyText()
    {
        timeSkipCurrencyCard.UpdateOwnedText(_entity!);
        UpdateButtonInteractableStates();
    }

    protected override void Initialise()
    {
        base.Initialise();
        useTimeSkipButton.onClickActions += UseTimeSkipClicked;
        toolTipButton.onClickActions += OnToggleToolTip;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        _actionService!.Subscribe<AutomateGeneratorStateAction>(OnUsabilityChanged);
        _actionService.Subscribe<FTUEMomentUpdate>(OnUsabilityChanged);
        return base.InitializeEntities(onProgress);
    }

    protected override void CleanupEntities()
    {
        _actionService?.Unsubscribe<AutomateGeneratorStateAction>(OnUsabilityChanged);
        _actionService?.Unsubscribe<FTUEMomentUpdate>(OnUsabilityChanged);
        _toggleGroup?.Remove(toolTip);
        useTimeSkipButtonIdentifier.Cleanup();
        base.CleanupEntities();
    }

    protected override void Enabled()
    {
        base.Enabled();
        if (_entity is not null)
            UpdateButtonInteractableStates();
    }

    private void OnUsabilityChanged(IAction action) => UpdateButtonInteractableStates();

    private void OnToggleToolTip()
    {
        toolTip.SetText("", GetToolTipText());
        toolTip.Toggle();
    }

    private void UseTimeSkipClicked()
    {
        var action = _actionService!.Get<UseTimeSkipPreConfirmationAction>();
        action.Initialize(_entity, _bundleIndex);
        _actionService.Dispatch(action);
    }
}
