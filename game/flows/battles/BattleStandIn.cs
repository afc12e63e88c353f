/*
 * Computes a battle and plays it as a short show in a dialog. The flow item starts only while a
 * battle is due; it prepares the panel with the last seen battle, shows it, and on closing reports
 * the result, if there is one, as a sequence of actions. The panel is built by AddTo and filled
 * anew by Prepare; its Fight routine waits for the computed result, shows up to five moments of it
 * and then the outcome. The flow item learns what happened from Result and WantsWeapons, which is
 * why Prepare clears both.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>Stands in for the fights until they can be seen: the battle is computed and its outcome told.</summary>
[Record]
public class BattleStandInFlowItemData : FlowItemData<BattleStandInFlowItem>, IGatedFlowItemData
{
    /// <summary>Gated, so that a battle that is asked for twice while another flow runs is fought, and paid, once.</summary>
    public bool IsDue(IResolver resolver) => resolver.Resolve<IBattleProgressService>() is { LastSeenBattle: not null } battles && battles.LastSeenBattleType switch
    {
        BattleType.Mini => battles.HasBlockingMiniBattle,
        BattleType.Boss => resolver.CurrentContent()?.currentStage is { stageSavedData.hasCompleted: false } stage && stage.CanAscend(),
        _ => true,
    };
}

/// <summary>Tells the game the same as the real screens will, in the same order, but all at once: a crash cannot part a battle from its reward.</summary>
public class BattleStandInFlowItem : PanelStepFlowItem<BattleStandInFlowItemData, BattleStandInPanel>
{
    /// <summary>
    /// IsDue is false without a last seen battle, so Show may take LastSeenBattle as present.
    /// </summary>
    public override bool ShouldActivate() => Data.IsDue(Resolver);

    protected override void Show(BattleStandInPanel panel)
    {
        var battles = Resolver.Resolve<IBattleProgressService>();
        // Both are read before the panel opens, so that the closing callback reports the battle
        // that was shown, even if the service has another by then.
        var (battle, type) = (battles.LastSeenBattle!, battles.LastSeenBattleType);
        panel.Prepare(battle, type == BattleType.Boss);
        panel.Show(
            () =>
            {
                // Result is null when the player put the battle off or computing it failed; then
                // nothing is reported.
                if (panel.Result is { } result)
                    GameHost.Current.Guard(() => Tell(battle.Id, type, result));
                // Comes after Tell, so that the battle is settled before the press on the footer
                // button is announced.
                if (panel.WantsWeapons)
                    Send<PersistentButtonClickedAction>(static press => press.Initialize("Footer_Garvans", ""));
                // Reached with or without a result, so that a battle put off does not hold up the
                // flow.
                Complete();
            },
            PanelBackButtonAction.Close);
    }

    /// <summary>
    /// Completion goes first, then the reward, then the unloading of the battle and the end of its
    /// flow. Subscribers may count on this order, so keep it.
    /// </summary>
    private void Tell(string battleId, BattleType type, BattleResult result)
    {
        Send<BattleCompletedAction>(action => action.Initialize(result));
        // A boss's RewardId is passed over here; in other battles a null or empty id grants
        // nothing.
        if (type != BattleType.Boss && result.RewardId is { Length: > 0 } rewardId)
            Send<GrantBattleRewardStateAction>(action => action.Initialize(rewardId));
        Send<BattleContextUnloadedAction>(action => action.Initialize(battleId, type, result));
        Send<BattleFlowCompletedAction>(action => action.Initialize(battleId));
    }

    /// <summary>
    /// Takes the action from the bus and fills it before dispatching, so that subscribers see its
    /// values.
    /// </summary>
    private void Send<T>(Action<T> fill) where T : IAction
    {
        var bus = Resolver.Resolve<IActionService>();
        var action = bus.Get<T>();
        fill(action);
        bus.Dispatch(action);
    }
}

/// <summary>Shows both teams, lets their health run down to the noise of a fight, and tells who is still standing.</summary>
public class BattleStandInPanel : Panel, IInjectable
{
    private const string Terms = "UIStatic/BattleStandIn/";
    /// <summary>
    /// The number of places on each side and also of figures on the stage: Pose indexes the figures
    /// up to it, so the list of positions in AddTo needs as many entries.
    /// </summary>
    private const int Lanes = 5;
    /// <summary>
    /// Strike makes a text term from each number, Blow1 to Blow5, so a higher count needs further
    /// terms.
    /// </summary>
    private const int Blows = 5;
    private const float StingSeconds = 3;

    /// <summary>
    /// One set serves both teams: the team that was posed last is the one on the stage.
    /// </summary>
    private readonly List<Skeleton> _figures = [];
    /// <summary>
    /// Indexed by the number of the BattleTeam, as is the first dimension of the health tables.
    /// </summary>
    private readonly Side[] _sides = new Side[2];
    private Caption _title = null!;
    private Localize _message = null!;
    private Rays _rays = null!;
    private Caption _blow = null!;
    private SceneObject _confetti = null!;
    private StyledButton _later = null!, _fight = null!, _weapons = null!, _onwards = null!;
    private IResolver _resolver = null!;
    private IBattleData _battle = null!;
    private bool _isBoss;
    /// <summary>
    /// True from the start of Fight until the result is stored or computing has failed; the back
    /// button is ignored meanwhile.
    /// </summary>
    private bool _isFighting;

    /// <summary>None until the battle was fought.</summary>
    public BattleResult? Result { get; private set; }

    /// <summary>The player has lost to a tenant and goes to improve the team.</summary>
    public bool WantsWeapons { get; private set; }

    public void Inject(IResolver resolver) => _resolver = resolver;

    public static void AddTo(SceneObject dialogs)
    {
        var (panel, body, title) = dialogs.AddDialog<BattleStandInPanel>("", height: 1520);
        panel._title = title;
        var glass = body.AddShowcase(Palette.Red).Place(40, 76, 920, 500).picture.Object.Parent!;
        panel._rays = glass.FindBelow<Rays>(includeInactive: true)!;
        // The first stands in the middle and before the others.
        foreach (var x in (float[])[800, 120, 680, 240, 460])
            panel._figures.Insert(0, glass.AddArea("Place").AddFigure("snib", x, 476));
        var burst = glass.AddPicture("impact-burst").PlaceAt(0.5f, 0.5f, 0, 0, 620, 480).Object;
        panel._blow = burst.Add<Caption>();
        panel._blow.label = burst.AddText(TextLook.Title.At(104), "").Fill(90, 90, 90, 90);
        panel._sides[(int)BattleTeam.Enemy] = AddSide(body, "Enemies", 598, Palette.Red, BarKind.Enemy);
        panel._sides[(int)BattleTeam.Player] = AddSide(body, "Garvans", 880, Palette.Blue, BarKind.Goal);
        panel._message = body.AddText(TextLook.Message.At(34), "").Place(50, 1160, 900, 150).Get<Localize>()!;
        panel._later = body.AddButton(ButtonKind.Secondary, "UIStatic/Common/Cancel").Place(50, 1324, 320, 132);
        panel._fight = body.AddButton(ButtonKind.Primary, Terms + "Fight", "footer-battle", textSize: 62).Place(390, 1324, 560, 132);
        // Shares its place with the fight button. That works because no call of Say asks for both.
        panel._weapons = body.AddButton(ButtonKind.Primary, Terms + "Weapons", "icon-power", textSize: 54).Place(390, 1324, 560, 132);
        panel._onwards = body.AddButton(ButtonKind.Primary, Terms + "Continue", textSize: 62).Place(220, 1324, 560, 132);
        panel._confetti = panel.Object.AddConfetti(burst: 120);
        panel._fight.Identify("PreviewFight");
        panel._onwards.Identify("ResultContinue");
        panel._fight.onClickActions += () => panel.StartRoutine(panel.Fight());
        panel._later.onClickActions += panel.Close;
        panel._onwards.onClickActions += panel.Close;
        // The wish is noted before Close is called, because closing leads to the callback that
        // reads it. Handlers run in the order they were added.
        panel._weapons.onClickActions += () => panel.WantsWeapons = true;
        panel._weapons.onClickActions += panel.Close;
    }

    /// <summary>
    /// Must run before the panel is shown: OnShow picks its music by the kind of battle, and Fight
    /// needs the battle itself. It also wipes the answers of an earlier showing.
    /// </summary>
    public void Prepare(IBattleData battle, bool isBoss)
    {
        (_battle, _isBoss, Result, WantsWeapons, _isFighting) = (battle, isBoss, null, false, false);
        Fill(BattleTeam.Enemy, battle.Opponents);
        // Previews the first line-up. Without one the list is empty and all five places are
        // hidden.
        Fill(BattleTeam.Player, new LineUps(_resolver, battle).Teams.FirstOrDefault([]));
        // The one with the most health comes first and so gets the middle figure. Empty lanes sort
        // last and are dropped by Pose.
        Pose(battle.Opponents.OrderByDescending(enemy => enemy?.BaseHealth), BattleTeam.Enemy, "idle");
        _confetti.Active = false;
        Say(QvTranslation.Get(battle.BattleName), "ribbon-title", Palette.Red, "Ready", _later, _fight);
    }

    public override void OnBackPressed()
    {
        if (!_isFighting)
            base.OnBackPressed();
    }

    protected override void OnShow()
    {
        base.OnShow();
        AudioManager.BGM.Continue(_isBoss ? "BGM_BossBattle" : "BGM_Battle");
    }

    protected override void OnHide()
    {
        AudioManager.BGM.Default.Resume();
        base.OnHide();
    }

    /// <summary>
    /// Runs as a routine over several frames. Result is set only after the last blow, so a fight
    /// that fails to compute leaves it null.
    /// </summary>
    private IEnumerator Fight()
    {
        _isFighting = true;
        // Naming no buttons hides all four, so the fight cannot be started twice or closed by a
        // button.
        Say(QvTranslation.Get(_battle.BattleName), "ribbon-title", Palette.Violet, "Fighting");
        // An empty list clears the stage for the blows.
        Pose([], BattleTeam.Enemy, "idle");
        var fight = new LineUps(_resolver, _battle).FightAsync();
        yield return Wait.For(fight);
        // Reading the result of a failed task would throw here. Instead the flag drops, the
        // failure is logged and the panel closes without a result.
        _isFighting = fight.IsCompletedSuccessfully;
        if (!_isFighting)
        {
            Log.Exception(fight.Exception!);
            Close();
            yield break;
        }
        var result = fight.Result;
        var guild = _resolver.Resolve<IFighterResolver>().GetPlayerFightersForBattle(_battle);
        // Keeps the lanes of the result: an empty lane, or an id the guild does not have, becomes
        // null.
        var team = Array.ConvertAll(result.PlayerFighterMetaDatas, lane => guild.FirstOrDefault(fighter => fighter.Id == lane?.id));
        // The team that fought may differ from the previewed one, so the places are filled again,
        // at starting health.
        Fill(BattleTeam.Player, team);
        // Without any rounds there is nothing to sample, and the outcome follows at once.
        for (var blow = 1; blow <= Blows && result.Rounds.Count > 0; blow++)
        {
            Strike(blow);
            // Spreads the blows over the rounds so that the fifth shows the last one. Twelve
            // rounds give the indexes 2, 4, 7, 9 and 11; two rounds give 0, 0, 1, 1 and 1.
            var healths = result.Rounds[(result.Rounds.Count * blow - 1) / Blows].BattleState;
            ShowHealth(BattleTeam.Player, team, healths);
            ShowHealth(BattleTeam.Enemy, _battle.Opponents, healths);
            yield return Wait.RealSeconds(0.45f);
        }
        (Result, _isFighting) = (result, false);
        ShowOutcome(team, result.Status == BattleCompletionStatus.Win);
    }

    /// <summary>
    /// Odd blows land at -150 with the heavy sound, even ones at 150 with the light one, and the
    /// last lands in the middle.
    /// </summary>
    private void Strike(int blow)
    {
        // Say has switched the burst off, so it must be switched on again.
        _blow.Object.Active = true;
        _blow.Localize!.Term = Terms + "Blow" + blow;
        _blow.Object.LocalRotation = blow % 2 == 0 ? -9 : 8;
        _blow.Object.Get<Box>()!.AnchoredPosition = new Vector2(blow == Blows ? 0 : blow % 2 == 0 ? 150 : -150, 0);
        _blow.Object.Pop();
        AudioManager.PlayOneShot(blow % 2 == 0 ? "Fight_HitLight" : "Fight_HitHeavy");
    }

    /// <summary>
    /// The player's team is posed whether it won or lost. Any status but Win counts as lost, and
    /// only a lost boss battle offers the way to the weapons.
    /// </summary>
    private void ShowOutcome(IFighterData?[] team, bool hasWon)
    {
        Pose(team.OrderByDescending(fighter => fighter?.BaseHealth), BattleTeam.Player, hasWon ? "victory" : "defeat");
        _confetti.Active = hasWon;
        AudioManager.BGM.Default.Resume(StingSeconds);
        AudioManager.PlayOneShot(hasWon ? "Sting_Victory" : "Sting_Defeat");
        if (hasWon)
            Say(Terms + "Won", "ribbon-gold", Palette.Lamp, _isBoss ? "WonBoss" : "WonText", _onwards);
        else
            Say(Terms + "Lost", "ribbon-defeat", Palette.Grey, _isBoss ? "LostBoss" : "LostText", _isBoss ? [_later, _weapons] : [_onwards]);
        _title.Object.Pop();
    }

    /// <summary>
    /// The title is used as it is given, while the message gets the common prefix. Buttons that are
    /// not named are hidden, and so is the burst of the last blow.
    /// </summary>
    private void Say(string title, string ribbon, Hue hue, string message, params BaseButton[] buttons)
    {
        _title.Localize!.Term = title;
        _title.Object.Get<Image>()!.Sprite = Kit.Picture(ribbon);
        _rays.Show(hue);
        _message.Term = Terms + message;
        _blow.Object.Active = false;
        foreach (var button in (BaseButton[])[_later, _fight, _weapons, _onwards])
            button.Object.Active = buttons.Contains(button);
    }

    /// <summary>
    /// Drops empty lanes, so the present fighters close ranks, unlike in Fill, where each keeps its
    /// lane. Those beyond the fifth are not drawn.
    /// </summary>
    private void Pose(IEnumerable<IFighterData?> fighters, BattleTeam team, string animation)
    {
        var present = fighters.OfType<IFighterData>().ToList();
        for (var i = 0; i < Lanes; i++)
        {
            var (figure, place) = (_figures[i], _figures[i].Object.Parent!);
            // The figures stand at 460, 240, 680, 120 and 800, in this order. Two of them, moved
            // by 110, stand at 570 and 350, evenly around 460.
            place.Active = i < present.Count;
            if (!place.Active)
                continue;
            // An even number stands around the middle, too.
            place.Get<Box>()!.AnchoredPosition = new Vector2(present.Count % 2 == 0 ? 110 : 0, 0);
            figure.Data = Engine.Assets.System.Find("figure:" + FigureOf(present[i], team)) as SkeletonData;
            figure.Object.LocalScale = new Vector2(team == BattleTeam.Player ? 0.82f : present[i].Id.StartsWith("tenant", StringComparison.Ordinal) ? 0.68f : 1.1f);
            // These two stand at 680 and 800, right of the middle, and are mirrored against the
            // others.
            figure.Flip = i is 2 or 4;
            // A defeat is played once and not repeated.
            figure.Set(animation, loop: animation != "defeat");
        }
    }

    /// <summary>
    /// Goes by lane: a null, or a list shorter than five, hides the place.
    /// </summary>
    private void Fill(BattleTeam team, IReadOnlyList<IFighterData?> fighters)
    {
        var side = _sides[(int)team];
        side.Power.Text = NumberFormatter.FormatDouble(fighters.GetCollectionBattlePower(_battle), false);
        for (var lane = 0; lane < Lanes; lane++)
        {
            var fighter = fighters.ElementAtOrDefault(lane);
            side.Places[lane].Portrait.Object.Parent!.Active = fighter is not null;
            if (fighter is null)
                continue;
            side.Places[lane].Portrait.picture.Sprite = Kit.Picture("portraits/" + FigureOf(fighter, team));
            ShowHealth(side.Places[lane], fighter, fighter.GetHealthForBattle(_battle), atOnce: true);
        }
    }

    /// <summary>
    /// A missing or negative health in the table counts as zero, which marks the fighter as out.
    /// </summary>
    private void ShowHealth(BattleTeam team, IReadOnlyList<IFighterData?> fighters, int?[,] healths)
    {
        for (var lane = 0; lane < fighters.Count; lane++)
            if (fighters[lane] is { } fighter)
                ShowHealth(_sides[(int)team].Places[lane], fighter, Math.Max(0, healths[(int)team, lane] ?? 0), atOnce: false);
    }

    private void ShowHealth(Place place, IFighterData fighter, int health, bool atOnce)
    {
        // The cast keeps the fraction: 30 of 120 fills a quarter of the bar, where whole numbers
        // would give 0.
        place.Health.Show((float)health / fighter.GetHealthForBattle(_battle), health.ToString(CultureInfo.CurrentCulture), atOnce);
        place.Out.Active = health == 0;
    }

    /// <summary>"gloam_snib_e2" is drawn as "snib"; a Garvan's portrait has the name of the figure.</summary>
    private string FigureOf(IFighterData fighter, BattleTeam team)
    {
        // A player's fighter without a portrait falls through to the name taken from the id.
        if (team == BattleTeam.Player && _resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase!.TryGetCharacterPortrait(fighter.Id, out var portrait))
            return Path.GetFileName(portrait!.Name);
        // An id without an underscore is kept whole, as IndexOf gives -1 and the cut starts at 0.
        var name = fighter.Id[(fighter.Id.IndexOf('_') + 1)..];
        // Exactly one character may follow the "e": "snib_e2" becomes "snib", but "snib_e12"
        // stays.
        return name is [.. var kind, '_', 'e', _] ? kind : name;
    }

    private static Side AddSide(SceneObject body, string term, float top, Hue hue, BarKind health)
    {
        var power = body.AddSection(Terms + term).Place(50, top, 900, 60).Object.AddCount("icon-power");
        var row = body.AddRow(24).Place(50, top + 68, 900, 196);
        row.Alignment = new Vector2(0.5f, 0.5f);
        return new Side(power, [.. Enumerable.Range(0, Lanes).Select(_ =>
        {
            // The portrait must stay a direct child of this area, because Fill hides an empty lane
            // through the portrait's parent, bar included.
            var place = row.Object.AddArea("Fighter").Get<Box>()!.Sized(156, 196).Object;
            var portrait = place.AddShowcase(hue).Place(3, 0, 150, 150);
            var shade = portrait.picture.Object.Parent!.AddColor(Palette.Dim).Object;
            shade.AddText(TextLook.Title.At(50).In(Palette.Red.Base), Terms + "Out").Fill(8, 8, 8, 8).Object.LocalRotation = 12;
            return new Place(portrait, place.AddBar(health, hasGhost: true).Place(0, 158, 156, 38), shade);
        })]);
    }

    private sealed record Side(Caption Power, Place[] Places);

    /// <summary>
    /// Out is the shade over the portrait, shown at zero health.
    /// </summary>
    private sealed record Place(FramedPicture Portrait, Bar Health, SceneObject Out);
}
