/*
 * Registers with the binder the services and action types used around events, purchases, upgrades
 * and rewards. It keeps no state: the two methods only hand types to the binder they are given and
 * can be called independently of each other.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what the screens of events, goals and rewards bring into the game.</summary>
public static class EventScreenBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IRateGameService, AndroidRateGameService>();
        binder.BindService<IRateGameSettingsService, RateGameSettingsService>();
        binder.BindService<ILocalNotificationService, LocalNotificationService>();
        // The requester is an IInjectable and not an IService like the three above, and is bound
        // with BindEach. Its request returns a completed task, so a caller that awaits it goes on
        // at once.
        binder.BindEach<INotificationsRequester, AndroidNotificationsRequester>();
    }

    /// <summary>
    /// Actions are passed as types and not as instances. A further action of these screens has to
    /// be added to this list to be bound here.
    /// </summary>
    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(UpgradeableCurrencyUpgradeEffectStartAction),
            typeof(UpgradeableCurrencyUpgradeEffectCompleteAction),
            typeof(GachaPreConfirmationAction),
            typeof(CurrencyPurchasePreConfirmationAction),
            typeof(InAppPurchasePreConfirmationAction),
            typeof(CurrencyPurchasedAction),
            typeof(CurrencyPurchaseFailedAction),
            typeof(UseTimeSkipPreConfirmationAction),
            typeof(TimeSkipActivatedAction),
            typeof(UpgradeableCurrencyDetailsAction),
            typeof(NotEnoughCurrencyAction),
            typeof(PurchaseUpgradeRequirementsPreConfirmationAction),
            typeof(PurchaseUpgradeRequirementsAction),
            typeof(UpgradeCurrencyPreConfirmationAction),
            typeof(BackButtonPressedOnActivePanelAction),
            typeof(RateUsPromptAction),
            typeof(CollectFromGeneratorAction),
            typeof(IapPurchaseDetailsInitializedAction),
            typeof(IapRedeemedAction));
}
