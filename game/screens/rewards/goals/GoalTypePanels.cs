namespace Vessick.Presentation;

/// <summary>Shows what a goal is about.</summary>
public interface IGoalPanelView
{
    void UpdateSourceAssets(IContentAssetDatabase contentAssetDatabase, string id);
    void Display();
    void Hide();
}

public static class IGoalPanelViewExtensions
{
    public static void SetActive(this IGoalPanelView view, bool active)
    {
        if (active)
            view.Display();
        else
            view.Hide();
    }
}

/// <summary>A plain picture.</summary>
public class StandardGoalPanelView : IGoalPanelView
{
    [Stored] public SceneObject? goalPresentationStandard;
    [Stored] public Image? goalIconImage;

    public void UpdateSourceAssets(IContentAssetDatabase contentAssetDatabase, string id)
    {
        contentAssetDatabase.TryGetGoalIcon(id, out var icon);
        if (goalIconImage is not null)
            goalIconImage.Sprite = icon;
    }

    public void Display() => goalPresentationStandard!.Active = true;

    public void Hide() => goalPresentationStandard!.Active = false;
}

/// <summary>A room with the one who works there.</summary>
public class GeneratorGoalPanelView : IGoalPanelView
{
    [Stored] public SceneObject? goalPresentationGenerator;
    [Stored] public Image? monsterImage;
    [Stored] public Image? generatorIconImage;
    [Stored] public Image? generatorMapImage;

    public void UpdateSourceAssets(IContentAssetDatabase contentAssetDatabase, string id)
    {
        contentAssetDatabase.TryGetCharacterFull(id, out var monster);
        if (monsterImage is not null)
        {
            monsterImage.Sprite = monster;
            monsterImage.AlignToSpritePivot();
        }
        contentAssetDatabase.TryGetGeneratorIcon(id, out var icon);
        if (generatorIconImage is not null)
            generatorIconImage.Sprite = icon;
        contentAssetDatabase.TryGetGeneratorMapActive(id, out var map);
        if (generatorMapImage is not null)
            generatorMapImage.Sprite = map;
    }

    public void Display() => goalPresentationGenerator!.Active = true;

    public void Hide() => goalPresentationGenerator!.Active = false;
}

/// <summary>Tells the player what a goal asks for.</summary>
public abstract class GoalTypePanel : Panel, IInjectable
{
    [Stored] public BaseButton? confirmButton;
    [Stored] public GoalProgress? goalProgress;
    [Stored] public Localize? goalLocalize;
    [Stored] public Label? goalText;
    [Stored] public Label? howTo;
    [Stored] public Label? generatorName;
    [Stored] public StandardGoalPanelView standardView = new();
    [Stored] public GeneratorGoalPanelView generatorView = new();

    protected IGoalData? _goalData;
    protected IContentAssetDatabaseProvider? _databaseProvider;
    protected IThemeLocalizationService? _themeLocalizationService;
    private ICurrencyService? _currencyService;
    private IGoal? _goal;

    public virtual void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
    }

    public void Show(IGoal? goal, Action? hideAction)
    {
        if (goal is null)
        {
            Log.Error("Invalid Goal. Unable to display GoalTypePanel.");
            return;
        }
        _goal = goal;
        _goalData = goal.goalData;
        Show(hideAction, PanelBackButtonAction.Close);
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (confirmButton is not null)
            confirmButton.onClickActions += HandleConfirmButton;
        if (goalLocalize is not null)
            goalLocalize.Modify += OnModifyLocalize;
    }

    protected override void Deinitialise()
    {
        if (confirmButton is not null)
            confirmButton.onClickActions -= HandleConfirmButton;
        if (goalLocalize is not null)
            goalLocalize.Modify -= OnModifyLocalize;
        _currencyService = null;
        _databaseProvider = null;
        _themeLocalizationService = null;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        if (_goal is not null && _goalData is not null)
        {
            goalProgress?.Configure(_goal);
            howTo?.Text = _themeLocalizationService!.Explain(GoalTexts.HowTo(_goalData, _currencyService!));
            // A goal about cards of all rooms has no room to show.
            var showsRoom = _goalData.IsGeneratorTheme() && _goalData is not UpgradeCurrenciesWithTagsGoalData;
            IGoalPanelView view = showsRoom ? generatorView : standardView;
            SetActiveDisplay(view);
            UpdateSourceAssets(_goalData, view);
            if (goalLocalize is not null && goalText is not null)
            {
                GoalTexts.Describe(goalLocalize, goalText, _goalData, _themeLocalizationService!);
                goalLocalize.Refresh();
            }
        }
        base.OnShow();
    }

    protected override void OnHide()
    {
        if (goalLocalize is not null)
            goalLocalize.Term = "";
        if (goalText is not null)
            goalText.Text = "";
        goalProgress?.Cleanup();
        base.OnHide();
    }

    protected virtual void UpdateSourceAssets(IGoalData goalData, IGoalPanelView view)
    {
        var themeId = goalData.GetThemeId();
        if (_databaseProvider?.CurrentContentAssetDatabase is { } pictures)
            view.UpdateSourceAssets(pictures, themeId);
        goalProgress?.UpdateProgressBar();
        goalProgress?.UpdateProgressText();
        if (generatorName is not null && goalData.IsGeneratorTheme() && themeId.Length > 0)
            generatorName.Text = _themeLocalizationService!.GetNameFromEntityId(themeId);
    }

    private void SetActiveDisplay(IGoalPanelView view)
    {
        generatorView.SetActive(view == generatorView);
        standardView.SetActive(view == standardView);
    }

    private void OnModifyLocalize(Localize localize) => GoalTexts.Fill(localize, _goal, _themeLocalizationService);

    private void HandleConfirmButton()
    {
        _goal = null;
        _goalData = null;
        Hide();
    }
}

/// <summary>Introduces a kind of goal that the player has not met before; it has no cross, only its one button.</summary>
public class GoalNewPanel : GoalTypePanel
{
    protected override void HandleCloseButton() { }
}

/// <summary>Explains a goal again, and what it pays.</summary>
public class GoalProgressPanel : GoalTypePanel
{
    [Stored] public Image? rewardIconImage;
    [Stored] public Label? rewardText;

    private IRewardService? _rewardService;
    private ICurrencyService? _currencyService;

    public override void Inject(IResolver resolver)
    {
        _rewardService = resolver.Resolve<IRewardService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        base.Inject(resolver);
    }

    protected override void Deinitialise()
    {
        _rewardService = null;
        _currencyService = null;
        base.Deinitialise();
    }

    protected override void UpdateSourceAssets(IGoalData goalData, IGoalPanelView view)
    {
        base.UpdateSourceAssets(goalData, view);
        var rewardId = _rewardService?.GetReward<IReward>(goalData.rewardId)?.GetRewardId() ?? "";
        Sprite? icon = null;
        _databaseProvider?.CurrentContentAssetDatabase?.TryGetRewardIcon(rewardId, out icon);
        if (rewardIconImage is not null)
            rewardIconImage.Sprite = icon;
        var name = _themeLocalizationService!.GetNameFromEntityId(rewardId);
        var isCard = _currencyService!.IsLoaded(rewardId) && _currencyService.GetCurrency(rewardId) is IUpgradeableCurrency;
        rewardText?.Text = isCard ? QvTranslation.Say("UIDynamic/GoalProgressPanel/Cards", name) : name;
    }
}
