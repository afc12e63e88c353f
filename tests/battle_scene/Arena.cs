using Headless;
using Tests.Screens.Main;
using Vessick.BattleSystem.Simulation;
using Vessick.Presentation;

namespace Tests.BattleScene;

/// <summary>The real game, with short ways into any battle.</summary>
public abstract class Arena : IDisposable
{
    protected const string Snib = "MiniBattle_Ep001_01";
    protected const string Landlord = "BossBattle_Ep001";
    protected const string Medals = "shrd_currency_battle";

    protected readonly PlayedTower Tower = new();

    public void Dispose()
    {
        Tower.Dispose();
        GC.SuppressFinalize(this);
    }

    protected Player Player => Tower.Player;

    protected FighterGrid Grid => Tower.Find<FighterGrid>();

    protected IEnumerable<string?> Lanes => Grid.PlayerFighterCharacters.Select(static fighter => fighter?.FighterData.Id);

    protected void Enter(string battleId)
    {
        Player.Challenge(battleId);
        Player.Press("PreviewFight");
        Player.WaitUntil(() => Player.NextPick() is not null, what: "the team screen");
        Player.Wait(0.3, 0.1);
    }

    /// <summary>Picks a team and presses "Fight"; the task ends with the battle.</summary>
    protected Task<BattleResult> Begin(params string[] team)
    {
        var ended = new TaskCompletionSource<BattleResult>();
        Tower.Find<BattlePlayer>().onEndingBattle += ended.SetResult;
        Player.Pick(team);
        Player.Press("SelectionFight");
        return ended.Task;
    }

    protected BattleResult Fight(params string[] team) => Watch(Begin(team));

    protected BattleResult Watch(Task<BattleResult> battle, double frameSeconds = 0.1)
    {
        Player.WatchBattle(frameSeconds);
        return battle.Result;
    }

    protected void Press(params string[] buttons)
    {
        foreach (var button in buttons)
        {
            Player.Wait(0.5, 0.1);
            Player.Press(button);
        }
    }

    protected bool Sees(string text) => Player.Look().Things.Any(thing => thing.Text.Contains(text, StringComparison.Ordinal));
}
