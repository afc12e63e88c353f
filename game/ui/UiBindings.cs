/*
 * Hands the given binder two interface-to-class pairs and a list of action types; both methods are
 * stateless, create none of these objects themselves and do not call each other.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what the screens' framework brings into the game.</summary>
public static class UiBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IUIFlowService, UIFlowService>();
        binder.BindService<IThemeLocalizationService, ThemeLocalizationService>();
    }

    /// <summary>
    /// Nothing is discovered here: a new action class joins only by its own typeof entry. The
    /// abstract UpgradeableCurrencyPresentationAction is represented by its two concrete
    /// subclasses.
    /// </summary>
    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(BackButtonPressedOnActivePanelAction),
            typeof(CollectFromGeneratorAction),
            typeof(RateUsPromptAction),
            typeof(UseTimeSkipPreConfirmationAction),
            typeof(TimeSkipActivatedAction),
            typeof(UpgradeCurrencyPreConfirmationAction),
            typeof(PurchaseUpgradeRequirementsPreConfirmationAction),
            typeof(UpgradeableCurrencyDetailsAction),
            typeof(PurchaseUpgradeRequirementsAction),
            typeof(UpgradeableCurrencyUpgradeEffectStartAction),
            typeof(UpgradeableCurrencyUpgradeEffectCompleteAction));
}
