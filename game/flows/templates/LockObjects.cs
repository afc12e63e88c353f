/*
 * Covers buttons whose feature the tutorial has not reached yet. AddTo locks the trader's balloon,
 * then joins the tooltips of the locks found under the HUD in one toggle group. AddLock does the
 * covering for a given button but adds no picture, which is why AddTo puts the icon on the
 * balloon's lock itself.
 */
namespace Vessick.DependencyInjection;

/// <summary>Builds what a player meets in place of a feature that is not open yet.</summary>
internal static class LockObjects
{
    public static void AddTo(GameScene scene)
    {
        var balloon = scene.Find<TradeProvider>()!.tradeButton;
        var sign = balloon.AddLock("ftue_trader", isBelow: true).Object;
        balloon.Object.Child("Reach")!.Parent = sign;
        sign.AddPicture("icon-lock").PlaceAt(1, 0, -10, 14, 46, 46);

        // One lock speaks at a time.
        var group = new SceneObject("Locks", scene.Systems).Add<HolmToggleGroup>();
        // Runs after the trader's lock is made and takes inactive covers too; a cover added under
        // the HUD later would not join the group.
        foreach (var cover in scene.Hud.FindAllBelow<LockedFeatureButton>(includeInactive: true))
        {
            group.toolTips.Add(cover.tooltip!);
            cover.tooltipGroup = group;
        }
    }

    /// <summary>Covers a button until the tutorial comes to its feature.</summary>
    public static LockedFeatureButton AddLock(this BaseButton button, string momentId, bool isBelow) =>
        button.AddLock<LockedFeatureButton>(momentId, isBelow);

    public static T AddLock<T>(this BaseButton button, string momentId, bool isBelow) where T : LockedFeatureButton, new()
    {
        // The button stops reacting here, so that the cover laid over it, which has its own
        // Touchable, answers the press instead.
        button.ControlInteractable = false;
        var place = button.Object.AddArea("Locked");
        place.Add<Touchable>();
        var cover = place.Add<T>();
        place.Add<ButtonPressAudio>().groupId = "UI_ButtonLocked";
        cover.referenceButton = button;
        cover.featureUnlockData = HudObjects.FlowRecord<FeatureUnlockData>("FeatureUnlocks");
        cover.ftueMomentForFeatureUnlock = HudObjects.FlowRecord<MomentDataAsset>(momentId);
        cover.tooltip = AddTooltip(place, isBelow);
        return cover;
    }

    private static Tooltip AddTooltip(SceneObject owner, bool isBelow)
    {
        var tooltip = owner.AddTooltip(480, isBelow);
        tooltip.toolTipAutoCloseTime = 4;
        return tooltip;
    }
}
