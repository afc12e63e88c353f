namespace Headless;

/// <summary>What can be typed to see any battle at once.</summary>
internal sealed class BattleCommands : ICommandSet
{
    public string Help =>
        """
        recruit UPGRADES [NAME...]    lets fighters join, or all, with weapons upgraded so many times: recruit 1 mara tobb isolde
        battle ID                 opens the preview of any battle: battle BossBattle_Ep001
        pick [NAME...]            taps fighters on the team screen, or the strongest until the team may fight
        watch                     plays on until the battle's result
        daily                     fights a daily battle, from the tower to the hub
        odds ID                   how many line-ups would win that battle with the weapons of now
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command, rest.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case ("recruit", [var upgrades, .. var names]): player.Recruit((int)Commands.NumberIn(upgrades), names); return true;
            case ("battle", [var id]): player.Challenge(id); return true;
            case ("pick", var names): player.Pick(names); return true;
            case ("watch", []): player.WatchBattle(1.0 / 60); return true;
            case ("daily", []): player.FightDaily(); return true;
            case ("odds", [var id]): output.WriteLine(player.GetOdds(id)); return true;
            default: return false;
        }
    }
}
