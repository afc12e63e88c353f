/*
 * Walks the running game between screens by clicking its buttons, as coroutines whose real-time
 * waits let the game go on between steps. Press rests on Reach, which looks about once a second
 * and clears what stands in the way until one of the named buttons is free, then clicks it. The
 * Leave routines expect the screen they leave to be open or about to open, and wait at the end for
 * a button that lies beyond it. No state is kept here: scenes and buttons are looked up anew when
 * a step needs them.
 */
using System.Collections;
using Headless;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Benchmarks;

/// <summary>Finds the way from the busy tower to other screens and back, by their buttons, in a window's own time.</summary>
internal static class Visitor
{
    private static SceneManager Scenes => GameHost.Current.Scenes;

    public static IEnumerator ReachTower() => Reach("Footer_Garvans");

    public static IEnumerator EnterStore()
    {
        yield return Press("Footer_Store#2", "Footer_Store");
        foreach (var item in (StoreItem[])[StoreItem.IAP, StoreItem.SoftCurrency, StoreItem.FreeGacha])
        {
            Scenes.Find<StandardStorePanel>()!.SnapToTarget(item);
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>Live events begin with the sixth episode, behind the download.</summary>
    public static IEnumerator EnterEvent()
    {
        if (Find("EventEnter") is null)
        {
            Scenes.Find<GameStartup>()!.AdvanceStageWithDownload();
            yield return Reach("EventEnter");
            BusyTower.RunAllRooms();
        }
        // A click on EventEnter may lead to either button, or to neither yet, so it is repeated
        // until one of them is free.
        while (Find("EventStart", "EventHome") is null)
            yield return Press("EventEnter");
        if (Find("EventStart") is not null)
            yield return Press("EventStart");
        yield return Press("EventMilestones");
        PanelManager.Instance.HideAllPanels();
        yield return Wait.RealSeconds(1);
    }

    public static IEnumerator LeaveEvent()
    {
        yield return Press("EventHome");
        yield return Press("GoHome");
        yield return Reach("EventEnter");
    }

    public static IEnumerator LeaveStore()
    {
        Scenes.Find<StandardStorePanel>()!.Close();
        yield return ReachTower();
    }

    public static IEnumerator LeaveBattle()
    {
        yield return Wait.Until(Scenes.Find<BattleResultPanel>()!.IsBeingPresented);
        yield return Press("ResultNotNow", "ResultContinue");
        yield return ReachTower();
    }

    private static IEnumerator Press(params string[] buttons)
    {
        yield return Reach(buttons);
        Click(Find(buttons)!);
        yield return Wait.RealSeconds(2);
    }

    public static void GiveCrate()
    {
        var game = Scenes.Find<GameStartup>()!.context!.container;
        foreach (var payout in game.Resolve<IRewardService>().CalculateRewards(["mg_gacha_lantern"], 1))
            game.Resolve<ICurrencyService>().AddCurrencyAmount(payout.currencyId, payout.currencyAmount, "", "", "", "");
    }

    public static void Click(string button) => Click(Find(button)!);

    /// <summary>
    /// The hit test counts Y from the opposite edge: on a screen 720 high, a button at 100 is
    /// tested at 620. The click goes to whatever button is found at that point, and nothing happens
    /// if there is none.
    /// </summary>
    private static void Click(SeenThing button) =>
        Input.HitTest(button.At with { Y = Screen.Size.Y - button.At.Y })?.FindAbove<BaseButton>()?.InvokeOnClickedActions();

    /// <summary>Closes whatever greets the player until one of the buttons can be pressed.</summary>
    private static IEnumerator Reach(params string[] buttons)
    {
        for (var tries = 0; tries < 120; tries++)
        {
            // The wait comes before the first look, so a Press takes at least three seconds: one
            // here and two after its click.
            yield return Wait.RealSeconds(1);
            if (Find(buttons) is not null)
                yield break;
            if (Scenes.Find<DownloadWarningPanel>() is { } warning && warning.IsBeingPresented())
                warning.Close();
            if (Find("Close") is { } close)
            {
                Click(close);
                continue;
            }
            // The first three rounds only wait or close things; story is skipped from the fourth
            // on, and only while it may be told.
            if (tries < 3 || !ScreenTurns.Current.MayTellStory)
                continue;
            PanelManager.Instance.HideAllPanels();
            Scenes.Find<GameStartup>()!.context!.container.Resolve<IUIFlowService>().ActiveFlow?.GetNonCompositeActiveFlowItem()?.Complete();
        }
        Console.WriteLine($"{buttons[0]} does not come:\n{new ScreenView(GameHost.Current)}");
        GameHost.Current.Quit();
    }

    /// <summary>
    /// The order of the names is the order of preference: "Footer_Store#2" wins over "Footer_Store"
    /// when both are free.
    /// </summary>
    private static SeenThing? Find(params string[] buttons) => buttons.Select(new ScreenView(GameHost.Current).Find).FirstOrDefault(static button => button is { Hindrance: null });
}
