using Plovent.Framework;
using Vessick.BattleSystem.Simulation;
using Vessick.Presentation;

namespace Headless;

/// <summary>Short ways into a battle and through it.</summary>
public static class BattleShortcuts
{
    public const string Thumbnail = "FighterSelectionCharacterButton_";

    /// <summary>The cards of the guild's fighters, in the order of their weapons.</summary>
    private static readonly (string Name, string Room)[] Guild =
        [("mara", "01"), ("tobb", "02"), ("isolde", "03"), ("pim", "04"), ("korr", "05"), ("juno", "07"), ("bracket", "08"), ("nell", "10"), ("ambrose", "11")];

    public static string CardOf(string name) => $"mg_upgradeable_gen{Guild[IndexOf(name)].Room}_worker01";

    public static string WeaponOf(string name) => $"mg_battle_weapon_{IndexOf(name) + 1:00}";

    /// <summary>The names of those who have joined.</summary>
    public static string[] Fighters(this Player player) => player.Host.Run(() =>
        Guild.Select(static fighter => fighter.Name).Where(name => player.Get<IUpgradeableCurrency>(CardOf(name)).obtained).ToArray());

    /// <summary>Lets fighters join without an introduction, or all of them, with weapons that were upgraded so many times.</summary>
    public static void Recruit(this Player player, int upgrades, params string[] names)
    {
        player.WaitForLoad(seconds: 60);
        foreach (var name in names.Length > 0 ? names : Guild.Select(static fighter => fighter.Name))
            player.Host.Run(() => Recruit(name));
        player.Have(0, "shrd_currency_battle");

        void Recruit(string name)
        {
            var (card, weapon) = (player.Get<IUpgradeableCurrency>(CardOf(name)), player.Get<IUpgradeableCurrency>(WeaponOf(name)));
            CharacterIntroController.Instance.ShownCharacters.Enqueue(card);
            card.Add(1, "", "", "", "");
            while (weapon.level < Math.Min(upgrades, weapon.maxLevel))
            {
                weapon.Add(1000, "", "", "", "");
                player.Have(1e6, "shrd_currency_battle");
                weapon.Upgrade();
            }
        }
    }

    /// <summary>Opens the preview of any battle, whether it is due or not.</summary>
    public static void Challenge(this Player player, string battleId)
    {
        if (player.Host.Run(TriggerBattleStartFlowItemData.GetBattleIds) is var known && !known.Contains(battleId))
            throw new PlayerException($"There is no battle {battleId}. Known are: {string.Join(", ", known)}");
        var type = battleId.StartsWith("Boss", StringComparison.Ordinal) ? BattleType.Boss : BattleType.Mini;
        player.Do($$"""{"$type": "TriggerBattleStartFlowItemData", "battleType": "{{type}}", "battleId": "{{battleId}}"}""");
        player.Open(nameof(BattlePreviewPanel));
        player.Wait(0.3);
    }

    /// <summary>Tells how hard a battle is for this player.</summary>
    public static string GetOdds(this Player player, string battleId) => player.Host.Run(() =>
    {
        if (!player.Get<IBattleSystemDatabase>().TryGetBattleData(battleId, out var battle))
            throw new PlayerException($"There is no battle {battleId}.");
        var (all, best, team, strongestWin) = new LineUps(player.Container!, battle).GetOddsAsync().GetAwaiter().GetResult();
        var names = team.Select(static fighter => Guild.First(member => CardOf(member.Name) == fighter.Id).Name);
        return FormattableString.Invariant($"The strongest in their order {(strongestWin ? "win" : "lose")}. {all:P0} of all line-ups win, and {best:P0} of those of {string.Join(", ", names)}.");
    });

    /// <summary>Taps the named fighters in their order; without names, the first that are offered, until the team may fight.</summary>
    public static void Pick(this Player player, params string[] names)
    {
        foreach (var name in names)
            player.Press(Thumbnail + CardOf(name));
        if (names.Length > 0)
            return;
        player.WaitUntil(() => player.NextPick() is not null, what: "the team screen");
        while (player.NextPick() is { } pick && pick.Id != "SelectionFight")
            player.Tap(pick.At);
    }

    /// <summary>What a player who takes the strongest would press on the team screen; none elsewhere, or while there is only waiting to do.</summary>
    public static SeenThing? NextPick(this Player player) => player.Host.Run(() =>
    {
        if (player.Container is not { } game || player.Host.Scenes.Find<FighterGrid>() is null)
            return null;
        var free = player.Look().Things.Where(static thing => thing is { IsControl: true, Hindrance: null }).ToList();
        var (selection, battle) = (game.Resolve<IFighterSelectionController>(), game.Resolve<IBattleProgressService>().LastSeenBattle);
        var required = battle.GetAllTags(TagResolution.Required).FindAll(tag => selection.NumberOfSelectedFightersWithTag(tag.Tag.Id, tag.Type) == 0);
        var wanted = player.Host.Scenes.FindAll<FighterSelectionThumbnail>(includeInactive: false).Select(static thumbnail => thumbnail.FighterData)
            .Where(fighter => !selection.IsSelected(fighter))
            .OrderByDescending(fighter => required.Exists(tag => fighter.HasTag(tag.Tag.Id, tag.Type)));
        var id = selection.FighterTeamIsValid ? "SelectionFight" : Thumbnail + wanted.FirstOrDefault()?.Id;
        return free.Find(thing => thing.Id == id);
    });

    /// <summary>Plays on until the result has come to rest.</summary>
    public static void WatchBattle(this Player player, double frameSeconds = 0.1)
    {
        var result = player.Host.Run(() => player.Host.Scenes.Find<BattleResultPanel>()) ?? throw new PlayerException($"There is no battle yet. On the screen:\n{player.Look()}");
        for (var seconds = 0.0; !result.IsBeingPresented(); seconds += frameSeconds)
            player.Host.Step(seconds < 300 ? frameSeconds : throw new PlayerException($"The battle does not end:\n{player.Look()}"));
        player.Wait(0.8, 0.1);
    }

    /// <summary>Waits until a button can be pressed, and presses it.</summary>
    public static void Press(this Player player, string button)
    {
        player.WaitUntil(() => player.Look().Find(button) is { Hindrance: null }, what: button);
        player.Tap(button);
    }

    private static int IndexOf(string name) => Array.FindIndex(Guild, fighter => fighter.Name == name) is >= 0 and var index ? index
        : throw new PlayerException($"Nobody is called {name}. The guild: {string.Join(", ", Guild.Select(static fighter => fighter.Name))}");
}
