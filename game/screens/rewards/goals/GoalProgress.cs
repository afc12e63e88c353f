using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>How far a goal is, as the player reads it.</summary>
public readonly record struct ShownGoalProgress(double Current, double Target, float Share)
{
    /// <summary>More digits and letters than these are too small to read on a goal's card.</summary>
    private const int Readable = 11;

    public static ShownGoalProgress Of(IGoal goal) => goal is GetUpgradesForCurrencyTypeGoal
        ? new(CurrentProgressionUpgradeableCurrency(goal), TargetProgressionUpgradeableCurrency(goal), (float)NormalizedProgressUpgradeableCurrency(goal))
        : new(Math.Min(goal.currentProgression, goal.goalSavedData.targetProgression), goal.goalSavedData.targetProgression, (float)goal.normalizedProgress);

    /// <summary>Cards are shown one level higher than they are counted, so a goal about a card's level is, too.</summary>
    public static double CurrentProgressionUpgradeableCurrency(IGoal goal) => goal.currentProgression + 1;

    public static double TargetProgressionUpgradeableCurrency(IGoal goal) => goal.targetProgression + 1;

    public static double NormalizedProgressUpgradeableCurrency(IGoal goal) =>
        CurrentProgressionUpgradeableCurrency(goal) / TargetProgressionUpgradeableCurrency(goal);

    /// <summary>On a long way the decimals of what is done give way: the bar shows them.</summary>
    public override string ToString()
    {
        var target = NumberFormatter.FormatDouble(Target);
        if (Current >= Target)
            return $"{target}/{target}";
        var current = NumberFormatter.FormatDouble(Current, true);
        if (current.Length + target.Length > Readable)
            current = NumberFormatter.FormatDouble(Current, 0, true);
        return $"{current}/{target}";
    }
}

/// <summary>Draws how far a goal is.</summary>
public class GoalProgress : Component
{
    [Stored] public Bar? progressBar;
    [Stored] public Label? goalProgressText;

    private IGoal? goal;

    public void Configure(IGoal shownGoal) => goal = shownGoal;

    public void UpdateProgressBar()
    {
        if (goal is not null)
            progressBar?.Show(ShownGoalProgress.Of(goal).Share);
    }

    public void UpdateProgressText()
    {
        if (goal is not null && goalProgressText is not null)
            goalProgressText.Text = ShownGoalProgress.Of(goal).ToString();
    }

    public void Cleanup()
    {
        progressBar?.Show(0, atOnce: true);
        goal = null;
    }
}

/// <summary>Writes what a goal asks for, with its names and numbers.</summary>
public static class GoalTexts
{
    /// <summary>A goal without a description shows its id.</summary>
    public static void Describe(Localize localize, Label text, IGoalData goalData, IThemeLocalizationService names)
    {
        if (QvTranslation.CheckMakeTerm(names.DynamicGoalDescription, out var term, goalData.id))
        {
            localize.Term = term;
            return;
        }
        localize.Term = "";
        text.Text = "Goal ID: " + goalData.id;
    }

    /// <summary>The term of one line that says what to press for this kind of goal.</summary>
    public static string HowTo(IGoalData goalData, ICurrencyService currencies) => "GoalHowTo/" + goalData switch
    {
        BuyGeneratorTypeGoalData => "Evict",
        GetGeneratorUnitsForGeneratorTypeGoalData or GetGeneratorUnitsForGeneratorsGoalData or GetGeneratorUnitsForAllGeneratorsGoalData
            or GetTotalGeneratorUnitsGoalData => "Units",
        HitGeneratorUnitTargetsGoalData => "Targets",
        AutomateGeneratorsGoalData or AutomateGeneratorTypeGoalData => "Automate",
        CollectFromGeneratorTypeGoalData or CollectFromCollectorTypeGoalData => "Collect",
        GetUpgradesForCurrencyTypeGoalData or UpgradeCurrenciesWithTagsGoalData or UpgradeAnyCurrencyGoalData => "Upgrade",
        CollectUpgradeableCurrencyTypeGoalData or (CollectCurrenciesWithTagsGoalData and not IDynamicGoalData) => "Cards",
        SpendCurrencyTypeGoalData spent when currencies.GetCurrency(spent.currencyId)?.IsTimeSkipCurrency() == true => "Hourglass",
        SpendCurrencyTypeGoalData or SpendCurrenciesWithTagsGoalData => "Spend",
        MakeAnyTradeGoalData or MakeTradeTypeGoalData => "Trade",
        CollectRewardTypeGoalData => "Crate",
        _ => "Earn",
    };

    /// <summary>Fills the text that is on its way to the label.</summary>
    public static void Fill(Localize localize, IGoal? goal, IThemeLocalizationService? names)
    {
        if (goal is not null && localize.Translation.Length > 0)
            names?.LocalizeGoal(goal);
    }
}
