using Headless;
using Vessick.BattleSystem.Simulation;
using Vessick.Common.PlayerPrefKeys;
using Vessick.Presentation;

namespace Tests.BattleScene;

public sealed class ReplayTests : Arena
{
    private const double Frame = 1.0 / 60;

    [Fact]
    public void Who_strikes_is_drawn_before_the_target_and_behind_whoever_stands_nearer()
    {
        Player.Recruit(1, "mara", "tobb", "isolde");
        Enter(Landlord);
        _ = Begin("mara", "isolde", "tobb");
        Player.WaitUntil(() => Grid.PlayerFighterCharacters[0]?.body.LocalPosition.X > 1, what: "the first blow");
        var (striker, enemies) = (Grid.PlayerFighterCharacters[0]!, Grid.EnemyFighterCharacters);
        var drawn = Player.Host.Run(() => Player.Host.Part<DrawOrder>().Things.Select(static thing => thing.Visual).ToList());
        FighterCharacterController[] fromBehind = [enemies[0]!, striker, enemies[1]!];
        Assert.Equal(fromBehind, fromBehind.OrderBy(fighter => drawn.IndexOf(fighter.animator)));
    }

    [Fact]
    public void Both_teams_take_their_places_before_anybody_strikes()
    {
        Player.Recruit(1, "mara", "tobb", "isolde");
        Enter(Landlord);
        Player.Pick();
        Player.WaitUntil(() => Tower.Find<FighterSelectionPanel>().fightButton.Interactable, what: "the team");
        Player.Wait(1);
        var mara = Grid.PlayerFighterCharacters[0]!;
        var chosen = mara.Object.Position;
        Player.Press("SelectionFight");
        var way = new List<float>();
        PlayUntil(() =>
        {
            way.Add(mara.Object.Position.Y);
            return Grid.HaveTakenPlaces;
        }, Frame);
        Assert.Equal(way.OrderDescending(), way);
        Assert.InRange(way.Zip(way.Skip(1), static (from, to) => from - to).Max(), 0, (chosen.Y - way[^1]) / 4);
        Assert.Equal(0, mara.body.LocalPosition.X);
        PlayUntil(() => mara.body.LocalPosition.X > 1);
    }

    [Fact]
    public void The_landlord_takes_under_half_a_minute_with_a_breath_between_all_blows()
    {
        Player.Recruit(1, "mara", "tobb", "isolde");
        Enter(Landlord);
        var logged = Player.Log.Count;

        var result = Watch(Begin(), Frame);

        Assert.InRange(result.Duration, 20, 28);
        var blows = Player.Ears.Take().Where(static sound => sound.Name.StartsWith("Fight_Hit", StringComparison.Ordinal)).Select(static sound => sound.Seconds).ToList();
        Assert.InRange(blows.Zip(blows.Skip(1), static (first, next) => next - first).Min(), 0.5, 1);
        Assert.DoesNotContain(Player.Log.Skip(logged), static entry => entry.Level >= LogLevel.Warning);
    }

    [Fact]
    public void Double_speed_opens_in_episode_six_and_halves_one_fight_but_not_its_end()
    {
        var locked = FightSnib(stageIndex: 4, tapsDouble: true);
        var fast = FightSnib(stageIndex: 5, tapsDouble: true);
        var next = FightSnib(stageIndex: 5, tapsDouble: false);

        Assert.Equal((1, 2, 1), (locked.SpeedMultiplier, fast.SpeedMultiplier, next.SpeedMultiplier));
        Assert.Equal((next.Duration - 1.5) / 2 + 1.5, fast.Duration, 0.3);

        BattleResult FightSnib(int stageIndex, bool tapsDouble)
        {
            Player.Host.Run(() => Preferences.SetInt(ProgressPrefs.CurrentStageIndex, stageIndex));
            Enter(Snib);
            var battle = Begin();
            Player.Press(tapsDouble ? "Speed2" : "Speed1");
            Player.Wait(0.2);
            Assert.Equal(stageIndex < 5, Sees("pisode 6"));
            Watch(battle, Frame);
            Press("ResultContinue", "Tap", "Skip", "All mine!");
            return battle.Result;
        }
    }

    [Fact]
    public void Nell_gets_up_in_colour_with_her_bar()
    {
        Player.Recruit(2);
        Enter("BossBattle_Ep006");
        Begin("mara", "nell", "tobb", "korr", "bracket");
        Player.WaitFor("Speed1");
        var nell = Grid.PlayerFighterCharacters[1]!;

        PlayUntil(() => nell.IsDefeated && nell.sulkEffect!.Active);
        Assert.Equal((false, "defeat", true), (nell.hpBar.Object.Active, nell.animator.Current()!.Animation, nell.animator.Color != Color.White));
        PlayUntil(() => !nell.IsDefeated);
        Player.Wait(0.7);

        Assert.Equal((true, Color.White), (nell.hpBar.Object.Active, nell.animator.Color));
        Assert.Equal(0.4, nell.hpBar.healthFill.FillAmount, 0.01);
    }

    [Fact]
    public void An_action_that_cannot_be_shown_is_logged_and_the_battle_goes_on()
    {
        Enter(Snib);
        Player.Pick();
        Player.Wait(1, 0.1);
        var round = new BattleRound(0, 5);
        round.Actions.Add(new BattleAction { Id = "skill_strike", CurrentFighterState = new FighterState(new Fighter { Team = BattleTeam.Invalid }, false, null) });
        round.Actions.Add(new BattleAction { Id = "skill_strike", CurrentFighterState = new FighterState(new Fighter { Team = BattleTeam.Player }, false, null) });

        Player.Host.Run(() => Tower.Find<BattlePlayer>().StartBattle(new BattleResult { Rounds = [round] }));
        Player.WatchBattle();

        Assert.Equal(2, Player.Errors.Count());
    }

    [Fact]
    public void A_made_up_result_opens_the_result_with_everybody_out()
    {
        Player.Recruit(0);
        Enter(Landlord);

        Player.Host.Run(() => Tower.Find<BattleOptions>().TriggerCompletionAction(didWin: false));
        Player.Wait(2, 0.1);

        Assert.Equal(3, Player.Look().Things.Count(static thing => thing.Text == "Out!"));
    }

    [Fact]
    public void Every_battle_of_the_tower_is_shown_to_the_healths_and_poses_that_it_was_decided_with_and_leaves_nothing_behind()
    {
        Player.Recruit(3);
        var scenes = new List<WeakReference>();
        var battles = Player.Host.Run(TriggerBattleStartFlowItemData.GetBattleIds);
        foreach (var (index, id) in battles.Where(static id => id.Contains("_Ep", StringComparison.Ordinal)).Index())
        {
            Enter(id);
            var logged = Player.Log.Count;
            string[] guild = ["korr", "mara", "tobb", "isolde", "pim", "bracket", "juno", "nell", "ambrose"];
            var battle = Begin(id == Snib ? [] : [.. guild.Skip(index % 2 * 4).Take(Lanes.Count())]);
            Player.WaitFor("Speed1");
            Player.Host.Run(() => Tower.Find<BattlePlayer>().SetSpeedMultiplier(4));
            var healths = Watch(battle).Rounds[^1].BattleState;

            foreach (var team in (BattleTeam[])[BattleTeam.Player, BattleTeam.Enemy])
            {
                for (var lane = 0; lane < 5; lane++)
                {
                    var fighter = Grid.GetFighterCharacter(team, lane);
                    Assert.Equal((id, healths[(int)team, lane]), (id, fighter?.GetCurrentHealth()));
                    if (fighter is not null)
                        Assert.Equal((id, fighter.IsDefeated ? "defeat" : "victory", default), (id, fighter.animator.Current()!.Animation, System.Numerics.Vector2.Round(fighter.body.LocalPosition * 100)));
                }
            }
            Assert.DoesNotContain(Player.Log.Skip(logged), static entry => entry.Level >= LogLevel.Warning);
            var shown = Player.Look().Find("ResultContinue") is null ? Grid.EnemyFighterCharacters : Grid.PlayerFighterCharacters;
            Assert.Equal(
                shown.OfType<FighterCharacterController>().Select(static fighter => ("portraits/" + fighter.Object.Name, fighter.IsDefeated)),
                Tower.Find<BattleResultPanel>().Object.FindAllBelow<CharacterBattleView>().Select(static card => (card.portraitImage.Sprite!.Name, card.defeatedOverlay.Active)));
            scenes.Add(new WeakReference(Grid));
            LeaveWithoutReward();
        }
        GC.Collect();
        Assert.DoesNotContain(scenes.SkipLast(2), static scene => scene.IsAlive);
    }

    [Fact]
    public void Every_fighter_has_the_animations_and_the_words_of_its_skills() => Player.Host.Run(() =>
    {
        var fighters = TemplateBuilders.Names().Where(static name => name.StartsWith("fighters/", StringComparison.Ordinal))
            .Select(static name => Template.Named(name)!.Root.Get<FighterCharacterController>()!).ToList();
        var words = fighters.SelectMany(static fighter => fighter.SkillAnimationSequencePairs).SelectMany(static skill => skill.skillActions).Select(static step => step.SoundWord?.Term);

        Assert.Empty(fighters.SelectMany(static fighter => fighter.FindFaults()));
        Assert.All(words.OfType<string>(), static term => Assert.NotNull(Texts.Find(term)));
    });

    private void PlayUntil(Func<bool> condition, double frameSeconds = 0.1)
    {
        for (var frames = 0; !condition(); frames++)
        {
            Assert.True(frames < 1000, "It did not come about.");
            Player.Host.Step(frameSeconds);
        }
    }

    /// <summary>A tenant's would move the guild up.</summary>
    private void LeaveWithoutReward()
    {
        Player.Host.Run(() =>
        {
            Tower.Find<BattleResultPanel>().Hide();
            var actions = Tower.Resolve<Plovent.Framework.IActionService>();
            var closed = actions.Get<BattleCompletedAction>();
            closed.Initialize(new BattleResult { Status = BattleCompletionStatus.Closed });
            actions.Dispatch(closed);
        });
        Player.Wait(0.6, 0.1);
    }
}
