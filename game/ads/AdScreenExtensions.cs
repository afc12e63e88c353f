namespace Vessick.Presentation;

/// <summary>What the screens around ads have in common.</summary>
internal static class AdScreenExtensions
{
    /// <summary>Leaves it to a flow to answer a press.</summary>
    public static void DispatchButtonClicked(this IActionService actionService, ButtonIdentifier button)
    {
        var action = actionService.Get<PersistentButtonClickedAction>();
        action.Initialize(button.Id, "");
        actionService.Dispatch(action);
    }

    public static Sprite? FindAdIcon(this IResolver resolver, string currencyId) =>
        resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase?.TryGetMediumOutlineCurrencyIcon(currencyId, out var icon) == true ? icon : null;
}
