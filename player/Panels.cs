using System.Text;
using Harrowdell.UIFlow;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Vessick.DependencyInjection;

namespace Headless;

/// <summary>Short ways to a panel, whatever leads to it in the game, and away from it.</summary>
public static class Panels
{
    /// <summary>Opens a panel by the name of its class.</summary>
    public static void Open(this Player player, string panel) => player.Host.Run(() =>
    {
        var panels = player.Host.Scenes.Find<PanelManager>()?.Object.FindAllBelow<IPanel>(includeInactive: true) ?? [];
        (panels.Find(known => known.GetType().Name == panel) ?? throw new PlayerException($"There is no panel {panel} here.")).Show(PanelBackButtonAction.Close);
    });

    /// <summary>Takes one step of a flow, written as in the content.</summary>
    public static void Do(this Player player, string step) => player.Host.Run(() =>
    {
        var records = Engine.Assets.System.Data.Read([new RecordFile(step, Encoding.UTF8.GetBytes($"[{step}]"))]);
        var data = records.OfType<IFlowItemData>().FirstOrDefault() ?? throw new PlayerException("This is no step of a flow: " + step);
        var item = new IdleGameFlowItemBuilder(player.Game).BuildItem(data);
        item.Initialize(data, static () => { });
        UIFlowUtilities.AttemptItemActivation(item);
    });

    /// <summary>The panel of a class that is on the screen, if any.</summary>
    public static TPanel? Shown<TPanel>(this Player player) where TPanel : class, IPanel =>
        player.Host.Run(() => player.Host.Scenes.FindAll<TPanel>().Find(static panel => panel.IsBeingPresented()));

    public static bool Shows<TPanel>(this Player player) where TPanel : class, IPanel => player.Shown<TPanel>() is not null;

    /// <summary>Closes what is open, and what comes after it.</summary>
    public static void CloseAll(this Player player)
    {
        for (var i = 0; i < 5; i++)
        {
            player.Wait(0.5, Player.LongestFrame);
            player.Host.Run(() => PanelManager.Instance.CloseAllPanels());
        }
    }
}
