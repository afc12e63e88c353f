using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Stands in for the fights until they can be seen: the battle is computed and its outcome told.</summary>
[Record]
public class BattleStandInFlowItemData : FlowItemData<BattleStandInFlowItem>;

/// <summary>Tells the game the same as the real screens will, in the same order.</summary>
public class BattleStandInFlowItem : PanelStepFlowItem<BattleStandInFlowItemData, BattleStandInPanel>
{
    protected override void Show(BattleStandInPanel panel)
    {
        if (Resolver.Resolve<IBattleProgressService>().LastSeenBattle is not { } battle)
        {
            GiveUp("no battle was asked for.");
            return;
        }
        panel.Prepare(battle);
        panel.Show(() => Leave(panel, battle), PanelBackButtonAction.Close);
    }

    private void Leave(BattleStandInPanel panel, IBattleData battle)
    {
        if (panel.Result is { } result)
        {
            var bus = Resolver.Resolve<IActionService>();
            var type = Resolver.Resolve<IBattleProgressService>().LastSeenBattleType;
            if (type != BattleType.Boss && result.RewardId is { Length: > 0 } rewardId)
            {
                var reward = bus.Get<GrantBattleRewardStateAction>();
                reward.Initialize(rewardId);
                bus.Dispatch(reward);
            }
            var unloaded = bus.Get<BattleContextUnloadedAction>();
            unloaded.Initialize(battle.Id, type, result);
            bus.Dispatch(unloaded);
            var completed = bus.Get<BattleFlowCompletedAction>();
            completed.Initialize(battle.Id);
            bus.Dispatch(completed);
        }
        Complete();
    }
}

/// <summary>Shows both teams, and after the fight who is still standing.</summary>
public class BattleStandInPanel : Panel, IInjectable
{
    [Stored] public Localize? title;
    [Stored] public Localize? message;
    [Stored] public FramedPicture[] enemies = [];
    [Stored] public FramedPicture[] garvans = [];
    [Stored] public Image? ribbon;
    [Stored] public BaseButton? fightButton;
    [Stored] public BaseButton? laterButton;
    [Stored] public BaseButton? continueButton;

    private IResolver? _resolver;
    private LineUps? _lineUps;

    /// <summary>None until the battle was fought.</summary>
    public BattleResult? Result { get; private set; }

    public void Inject(IResolver resolver) => _resolver = resolver;

    public static void AddTo(SceneObject dialogs)
    {
        var dialog = dialogs.AddDialog<BattleStandInPanel>("", height: 1240);
        var (panel, body) = dialog;
        panel.title = dialog.Title.Localize;
        panel.ribbon = dialog.Title.Object.Get<Image>();
        panel.enemies = AddTeam(body, "UIStatic/BattleStandIn/Enemies", 96, Palette.Red);
        panel.garvans = AddTeam(body, "UIStatic/BattleStandIn/Garvans", 470, Palette.Blue);
        panel.message = body.AddText(TextLook.Message, "").Place(60, 850, 880, 170).Get<Localize>();
        panel.laterButton = body.AddButton(ButtonKind.Secondary, "UIStatic/Common/Cancel").Place(50, 1050, 320, 132);
        panel.fightButton = body.AddButton(ButtonKind.Primary, "UIStatic/BattleStandIn/Fight", "footer-battle", textSize: 62).Place(390, 1050, 560, 132);
        panel.continueButton = body.AddButton(ButtonKind.Primary, "UIStatic/BattleStandIn/Continue", textSize: 62).Place(220, 1050, 560, 132);
    }

    public void Prepare(IBattleData battle)
    {
        Result = null;
        _lineUps = new LineUps(_resolver!, battle);
        Write(title, "Battle/Name/" + battle.Id);
        Write(message, "UIStatic/BattleStandIn/Ready");
        ribbon!.Sprite = Kit.Picture("ribbon-title");
        Show(enemies, battle.Opponents, static id => Kit.Picture("portraits/" + NameOfEnemy(id)));
        Show(garvans, _lineUps.Teams.FirstOrDefault([]), FindPortrait);
        SetFought(false);
    }

    protected override void Initialise()
    {
        base.Initialise();
        fightButton!.onClickActions += Fight;
        laterButton!.onClickActions += Close;
        continueButton!.onClickActions += Close;
    }

    private async void Fight()
    {
        var result = await _lineUps!.FightAsync();
        Show(garvans, _resolver!.Resolve<IFighterResolver>().GetOpponentFighters(result.PlayerFighterMetaDatas), FindPortrait);
        Tell(result);
    }

    private void Tell(BattleResult result)
    {
        Result = result;
        var hasWon = result.Status == BattleCompletionStatus.Win;
        ribbon!.Sprite = Kit.Picture(hasWon ? "ribbon-gold" : "ribbon-defeat");
        Write(title, hasWon ? "UIStatic/BattleStandIn/Won" : "UIStatic/BattleStandIn/Lost");
        Write(message, hasWon ? "UIStatic/BattleStandIn/WonText" : "UIStatic/BattleStandIn/LostText");
        MarkFallen(garvans, result.PlayerFighterMetaDatas, BattleTeam.Player);
        MarkFallen(enemies, result.OpponentFighterMetaDatas, BattleTeam.Enemy);
        SetFought(true);

        var bus = _resolver!.Resolve<IActionService>();
        var completed = bus.Get<BattleCompletedAction>();
        completed.Initialize(result);
        bus.Dispatch(completed);
    }

    private Sprite? FindPortrait(string id)
    {
        Sprite? portrait = null;
        _resolver!.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase?.TryGetCharacterPortrait(id, out portrait);
        return portrait;
    }

    private void SetFought(bool wasFought)
    {
        fightButton!.Object.Active = laterButton!.Object.Active = !wasFought;
        continueButton!.Object.Active = wasFought;
    }

    private static FramedPicture[] AddTeam(SceneObject body, string term, float top, Hue hue)
    {
        body.AddSection(term).Place(50, top, 900, 60);
        var row = body.AddRow(16).Place(50, top + 76, 900, 270);
        row.Alignment = new Vector2(0.5f, 0.5f);
        return [.. Enumerable.Range(0, 5).Select(_ => row.Object.AddShowcase(hue).Sized(167, 230))];
    }

    private static void Show(FramedPicture[] places, IReadOnlyList<IFighterData?> team, Func<string, Sprite?> portraitOf)
    {
        var present = team.OfType<IFighterData>().ToList();
        for (var i = 0; i < places.Length; i++)
        {
            places[i].Object.Active = i < present.Count;
            places[i].picture.Color = Color.White;
            if (i < present.Count)
                places[i].picture.Sprite = portraitOf(present[i].Id);
        }
    }

    private void MarkFallen(FramedPicture[] places, FighterMetadata?[] fighters, BattleTeam team)
    {
        var healths = Result!.Rounds.Count > 0 ? Result.Rounds[^1].BattleState : null;
        var place = 0;
        for (var lane = 0; lane < fighters.Length; lane++)
            if (fighters[lane] is not null)
                places[place++].picture.Color = healths?[(int)team, lane] > 0 ? Color.White : Palette.Ink;
    }

    /// <summary>"gloam_snib_e2" is drawn as "snib".</summary>
    private static string NameOfEnemy(string id)
    {
        var name = id[(id.IndexOf('_') + 1)..];
        return name.Length > 3 && name[^3..^1] == "_e" ? name[..^3] : name;
    }

    private static void Write(Localize? text, string term) => text!.Term = term;
}
