using Vessick.Common.Exceptions;

namespace Vessick.Presentation;

/// <summary>One named look of the HUD: what of it can be seen, and which of three buttons answer.</summary>
[Record]
public class HudStateData : DataAsset
{
    [Stored] private string _hudStateId = "";
    [Stored] private bool _hudVisible = true;
    [Stored] private bool _backgroundFooterVisible;
    [Stored] private bool _backgroundGoalsVisible;
    [Stored] private bool _currencyVisible;
    [Stored] private bool _episodeVisible;
    [Stored] private bool _goalVisible;
    [Stored] private bool _milestoneVisible;
    [Stored] private bool _rightBarVisible;
    [Stored] private bool _footerPanelVisible;
    [Stored] private bool _eventTabVisible;
    [Stored] private bool _offerAreaVisible;
    [Stored] private bool _doinkersVisible;
    [Stored] private bool _battleHubButtonActive;
    [Stored] private bool _incomeAdButtonActive;
    [Stored] private bool _battleButtonActive;
    [Stored] private bool _debugSpacerEnabled;

    public string HudStateId => _hudStateId;

    /// <summary>The whole HUD.</summary>
    public bool HudVisible => _hudVisible;
    public bool BackgroundFooterVisible => _backgroundFooterVisible;
    public bool BackgroundGoalsVisible => _backgroundGoalsVisible;
    public bool CurrencyVisible => _currencyVisible;
    public bool EpisodeVisible => _episodeVisible;

    /// <summary>A pending battle hides the goals all the same.</summary>
    public bool GoalVisible => _goalVisible;
    public bool MilestoneVisible => _milestoneVisible;
    public bool RightBarVisible => _rightBarVisible;
    public bool FooterPanelVisible => _footerPanelVisible;
    public bool EventTabVisible => _eventTabVisible;
    public bool OfferAreaVisible => _offerAreaVisible;

    /// <summary>The arrows to what waits outside the view.</summary>
    public bool DoinkersVisible => _doinkersVisible;
    public bool BattleHubButtonActive => _battleHubButtonActive;
    public bool IncomeAdButtonActive => _incomeAdButtonActive;
    public bool BattleButtonActive => _battleButtonActive;

    /// <summary>Players never see the spacer, whatever a state asks for.</summary>
    public bool DebugSpacerEnabled => _debugSpacerEnabled;
}

/// <summary>The states of the HUD by their ids.</summary>
public class HudStateCollection
{
    private readonly Dictionary<string, HudStateData> _hudStateDatas = new(StringComparer.Ordinal);

    public HudStateCollection(IReadOnlyList<HudStateData> hudStateDatas)
    {
        foreach (var data in hudStateDatas)
            if (!_hudStateDatas.TryAdd(data.HudStateId, data))
                throw new DuplicateIdException($"Duplicate Id; '{data.HudStateId}' exists within hudStateData");
    }

    public HudStateData GetState(string hudStateId) => _hudStateDatas.TryGetValue(hudStateId, out var data)
        ? data
        : throw new MissingIdException($"Id; '{hudStateId}' does not exist in collection _hudStateDatas");
}

/// <summary>Shows and hides the parts of the HUD as a named state asks.</summary>
public class HudStateDisplayer
{
    public const string DefaultState = "Default";

    [Stored] public CanvasGroup? hudCanvasGroup;
    [Stored] public CanvasGroup? backgroundFooterCanvasGroup;
    [Stored] public CanvasGroup? backgroundGoalsCanvasGroup;
    [Stored] public CanvasGroup? currencyCanvasGroup;
    [Stored] public CanvasGroup? episodeCanvasGroup;
    [Stored] public CanvasGroup? goalCanvasGroup;
    [Stored] public CanvasGroup? milestoneCanvasGroup;
    [Stored] public CanvasGroup? rightBarCanvasGroup;
    [Stored] public CanvasGroup? footerPanelCanvasGroup;
    [Stored] public CanvasGroup? eventTabCanvasGroup;
    [Stored] public CanvasGroup[] offerAreaCanvasGroups = [];
    [Stored] public CanvasGroup? doinkerCanvasGroup;
    [Stored] public BaseButton? battleHubButton;
    [Stored] public BaseButton? incomeAdButton;
    [Stored] public Touchable? battleButtonTouchable;
    [Stored] public SceneObject? footerDebugSpacer;
    [Stored] public List<HudStateData> hudStateData = [];

    /// <summary>Stands in the place of the goals while a battle bars the way.</summary>
    [Stored] public SceneObject? goalLockedSign;

    private HudStateCollection? _hudStateCollection;
    private bool _goalDisplayAccessLocked;
    private bool _isAside;

    /// <summary>The state that was asked for last.</summary>
    public string ActiveStateId { get; private set; } = "";

    public void Initialize()
    {
        _hudStateCollection = new HudStateCollection(hudStateData);
        DisplayState(DefaultState);
    }

    public void Deinitialize() => _hudStateCollection = null;

    public void DisplayState(string hudStateId)
    {
        if (_hudStateCollection is null)
            return;
        ActiveStateId = hudStateId;
        var state = _hudStateCollection.GetState(hudStateId);

        hudCanvasGroup?.SetVisibility(state.HudVisible && !_isAside);
        backgroundFooterCanvasGroup?.SetVisibility(state.BackgroundFooterVisible);
        backgroundGoalsCanvasGroup?.SetVisibility(state.BackgroundGoalsVisible);
        currencyCanvasGroup?.SetVisibility(state.CurrencyVisible);
        episodeCanvasGroup?.SetVisibility(state.EpisodeVisible);
        milestoneCanvasGroup?.SetVisibility(state.MilestoneVisible);
        rightBarCanvasGroup?.SetVisibility(state.RightBarVisible);
        footerPanelCanvasGroup?.SetVisibility(state.FooterPanelVisible);
        eventTabCanvasGroup?.SetVisibility(state.EventTabVisible);
        doinkerCanvasGroup?.SetVisibility(state.DoinkersVisible);
        foreach (var offerArea in offerAreaCanvasGroups)
            offerArea.SetVisibility(state.OfferAreaVisible);
        RefreshGoalDisplay();

        // The buttons' own switches belong to their screens: nobody is told of this one.
        if (battleHubButton is not null)
            battleHubButton.ControlInteractable = state.BattleHubButtonActive;
        if (incomeAdButton is not null)
            incomeAdButton.ControlInteractable = state.IncomeAdButtonActive;
        if (battleButtonTouchable is not null)
            battleButtonTouchable.TakesTouches = state.BattleButtonActive;
        if (footerDebugSpacer is not null)
            footerDebugSpacer.Active = false;
    }

    /// <summary>A battle has the whole screen; the state is kept for afterwards.</summary>
    public void StandAside(bool isAside)
    {
        _isAside = isAside;
        DisplayState(ActiveStateId);
    }

    public void RefreshGoalDisplay()
    {
        if (_hudStateCollection is null)
            return;
        var isAskedFor = _hudStateCollection.GetState(ActiveStateId).GoalVisible;
        goalCanvasGroup?.SetVisibility(isAskedFor && !_goalDisplayAccessLocked);
        if (goalLockedSign is not null)
            goalLockedSign.Active = isAskedFor && _goalDisplayAccessLocked;
    }

    /// <summary>A locked goal display stays hidden in every state.</summary>
    public void SetGoalDisplayAccessLocked(bool locked)
    {
        _goalDisplayAccessLocked = locked;
        RefreshGoalDisplay();
    }
}

/// <summary>Marks the field of a record that names a HUD state.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class HudStateIdAttribute : Attribute;
