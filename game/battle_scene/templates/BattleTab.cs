namespace Vessick.DependencyInjection;

/// <summary>Builds the footer's way into the battle hub.</summary>
internal static class BattleTab
{
    public static FooterButton AddTo(SceneObject footer, FooterDisplay display, HudStateDisplayer states)
    {
        var battle = FooterObjects.AddTab<BattleHubButton>(footer, 3, "Battle", "footer-battle");
        display.battleHubButton = states.battleHubButton = battle;
        display.battleHubButtonIdentifier = battle.Identify("Footer_Battle");
        FooterObjects.Lock(battle, "ftue_daily");
        battle.upgradeableCurrencyTags = ["shrd_tag_battle_weapon"];
        return battle;
    }
}
