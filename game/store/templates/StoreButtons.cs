namespace Vessick.DependencyInjection;

/// <summary>Builds the two ways into the store: its tab, and the plus beside the currencies.</summary>
internal static class StoreButtons
{
    public static ShopButton AddTab(SceneObject footer)
    {
        var store = FooterObjects.AddTab<ShopButton>(footer, 0, "Store", "footer-store");
        store.buttonIdentifier = store.Identify("Footer_Store");
        foreach (var isShowcase in (bool[])[true, false])
        {
            var mark = store.look!.Object.Child("Icon")!.AddPicture("badge-alert").PlaceAt(1, 1, -8, -8, 52, 52).Object;
            mark.Active = false;
            var badge = mark.Add<TimedGachaNotification>();
            (badge.isShowcaseGacha, badge.ftueMomentForFeatureUnlock) = (isShowcase, HudObjects.FlowRecord<MomentDataAsset>("ftue_store"));
        }
        FooterObjects.Lock(store, "ftue_store");
        return store;
    }

    public static void AddPlus(SceneObject header, FooterDisplay display)
    {
        var plus = header.AddIconButton("icon-plus", ButtonKind.Buy).Place(868, 29, 60, 60).Widen(92);
        display.shopNotifButton = plus;
        display.shopNotifButtonIdentifier = plus.Identify("Footer_Store");
        // Whoever looks for the way to the store finds the tab.
        display.shopNotifButtonIdentifier.selfConfigure = false;
        FooterObjects.Lock(plus, "ftue_store", hasMark: false);
    }
}
