/*
 * Keeps power, health and portraits of both teams on screen, from the choice of fighters to the
 * end of the battle. Inject hooks it to the team selection, whose events recompute the player's
 * health; the player's power changes only when a caller updates, adds to or clears it. Health
 * changes pass through SetTotalHealth, which stores the new value at once and lets text and bar
 * catch up. The display is hidden while the store panel is open, and closing the store does not
 * bring it back once the battle is complete.
 */
using System.Collections;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>The two bars above a battle: who fights, how strong the team is, and how much of its health is left.</summary>
public class BattleTeamStatsDisplay : Component, IInjectable
{
    private const float healthBarAnimationDuration = 0.5f;

    /// <summary>How far the bars rise at the end, in heights of the screen.</summary>
    private const float SlideOut = 0.2f;

    [Stored] public BattlePlayer battlePlayer = null!;
    [Stored] public Side garvans = new();
    [Stored] public Side enemies = new();

    private IFighterSelectionController? _fighterSelectionController;
    private IActionService? _actionService;
    private IBattleProgressService _battleProgressService = null!;
    private BattleTeamStatsDisplayController? _controller;
    /// <summary>
    /// What the label shows now, which can lag behind TeamPower while amounts come in. With 80
    /// shown and a team of 100, adding 30 stops at 100.
    /// </summary>
    private double _displayedGarvanBattlePower;
    private bool _isBattleOver;

    /// <summary>
    /// Worked out from the current selection at every read, and 0 until the selection controller is
    /// injected.
    /// </summary>
    private double TeamPower => _fighterSelectionController?.SelectedFighters.GetCollectionBattlePower(_battleProgressService.LastSeenBattle) ?? 0d;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<BattleCompletedAction>(OnBattleComplete, 500);
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
        _controller = resolver.Resolve<BattleTeamStatsDisplayController>();
        _fighterSelectionController = resolver.Resolve<IFighterSelectionController>();
        _fighterSelectionController.OnFighterSelected += OnPlayerFighterSelectionChange;
        _fighterSelectionController.OnFighterDeselected += OnPlayerFighterSelectionChange;
        _fighterSelectionController.OnFighterReplaced += OnPlayerFighterReplaced;
        ShowAvatars();
    }

    public void ClearGarvanStats(bool animate)
    {
        ShowGarvanPower(0);
        ConfigureGarvanStats(0, 0, animate);
    }

    public void UpdateGarvanTeamBattlePower() => ShowGarvanPower(TeamPower);

    /// <summary>Never shows more than the team has, however the amounts arrive.</summary>
    public void AddGarvanBattlePower(double amount) => ShowGarvanPower(Math.Min(_displayedGarvanBattlePower + amount, TeamPower));

    public void ConfigureEnemyStats(double totalPower, int totalHealth)
    {
        enemies.ShowPower(totalPower);
        // Has to be set before the display is refreshed, because text and bar are both measured
        // against MaxHealth.
        enemies.MaxHealth = enemies.Health = totalHealth;
        SetTotalHealth(enemies, totalHealth, animate: false);
    }

    /// <summary>
    /// currentHealth is where the count starts and maxHealth where it ends, so the team stands at
    /// full health afterwards. With a maximum of 450 and a current health of 300, the bar goes from
    /// two thirds to full.
    /// </summary>
    public void ConfigureGarvanStats(int maxHealth, int currentHealth, bool animate)
    {
        (garvans.MaxHealth, garvans.Health) = (maxHealth, currentHealth);
        SetTotalHealth(garvans, maxHealth, animate);
    }

    /// <summary>Healing subtracts less than nothing.</summary>
    public void SubtractHealth(int amount, BattleTeam team)
    {
        // Works from the stored health and not from the number on screen, so quick hits add up:
        // 100 less 30 and then less 20 gives 50, even while the first count is running. Any other
        // team is ignored.
        if (team switch { BattleTeam.Player => garvans, BattleTeam.Enemy => enemies, _ => null } is { } side)
            SetTotalHealth(side, side.Health - amount, animate: true);
    }

    protected override void Created()
    {
        ClearGarvanStats(animate: false);
        // These last until Destroyed and not just while the object is enabled: the display must
        // hear the store panel close while it is itself inactive.
        battlePlayer.onEndingBattle += OnEndingBattle;
        PanelManager.onPanelShown += OnPanelShown;
        PanelManager.onPanelHidden += OnPanelHidden;
    }

    /// <summary>A count that was cut short by the store is brought to its end.</summary>
    protected override void Enabled()
    {
        ShowAvatars();
        garvans.ShowHealth(garvans.Health);
    }

    protected override void Destroyed()
    {
        _actionService?.Unsubscribe<BattleCompletedAction>(OnBattleComplete);
        battlePlayer.onEndingBattle -= OnEndingBattle;
        PanelManager.onPanelShown -= OnPanelShown;
        PanelManager.onPanelHidden -= OnPanelHidden;
        if (_fighterSelectionController is null)
            return;
        _fighterSelectionController.OnFighterSelected -= OnPlayerFighterSelectionChange;
        _fighterSelectionController.OnFighterDeselected -= OnPlayerFighterSelectionChange;
        _fighterSelectionController.OnFighterReplaced -= OnPlayerFighterReplaced;
    }

    private void ShowAvatars()
    {
        garvans.ShowAvatar(_controller?.PlayerAvatar);
        enemies.ShowAvatar(_controller?.OpponentAvatar);
    }

    private void ShowGarvanPower(double power) => garvans.ShowPower(_displayedGarvanBattlePower = power);

    private void SetTotalHealth(Side side, int health, bool animate)
    {
        var before = side.Health;
        side.Health = health;
        // Ends the running count and fill, or the old and the new would write to the same text and
        // bar.
        StopRoutine(side.Count);
        Tweens.Kill(side.healthFill);
        // An inactive object cannot run the count, so text and bar are then set directly.
        if (animate && Object.ActiveInHierarchy)
        {
            side.Count = StartRoutine(CountHealth(side, before, health));
            side.healthFill.FillAmount = side.ShareOf(before);
            side.healthFill.FillTo(side.ShareOf(health), healthBarAnimationDuration);
        }
        else
        {
            side.ShowHealth(health);
            side.healthFill.FillAmount = side.ShareOf(health);
        }
    }

    private static IEnumerator CountHealth(Side side, int from, int to)
    {
        // Every number is a new text: a few of them look like all.
        const int steps = 6;
        // time goes from 0 to 1 over the whole duration; shown starts at -1 so that the first pass
        // writes a number.
        for (var (time, shown) = (0f, -1); time < 1;)
        {
            time = MathF.Min(1, time + GameTime.Delta / healthBarAnimationDuration);
            // The left side is read before the assignment, so the former step is compared with the
            // new one. From 100 to 40, half the time is step 3 and shows 70; the last pass has
            // time 1 and step 6, and so ends on the target.
            if (shown != (shown = (int)(time * steps)))
                side.ShowHealth((int)float.Lerp(from, to, time));
            yield return Wait.Frame;
        }
    }

    private void OnPlayerFighterSelectionChange(IFighterData fighter) =>
        ConfigureGarvanStats(_fighterSelectionController!.SelectedFighters.GetCollectionHealth(_battleProgressService.LastSeenBattle), garvans.Health, animate: true);

    /// <summary>
    /// The total is taken from the whole selection, so the fighter who left is not needed.
    /// </summary>
    private void OnPlayerFighterReplaced(IFighterData old, IFighterData upgraded) => OnPlayerFighterSelectionChange(upgraded);

    private void OnPanelShown(IPanel panel)
    {
        if (panel is BattleStorePanel)
            Object.Active = false;
    }

    private void OnPanelHidden(IPanel panel)
    {
        if (panel is BattleStorePanel)
            Object.Active = !_isBattleOver;
    }

    /// <summary>
    /// The target is reckoned from where the bars stand: on a screen 1000 high they move by 200.
    /// </summary>
    private void OnEndingBattle(BattleResult result) =>
        Object.MoveYTo(Object.Position.Y + SlideOut * Screen.Size.Y, battlePlayer.EndBattleDuration).Eased(Ease.InQuart);

    private void OnBattleComplete(BattleCompletedAction action) => (_isBattleOver, Object.Active) = (true, false);

    /// <summary>The bar of one team.</summary>
    public sealed class Side
    {
        [Stored] public Image healthFill = null!;
        [Stored] public Label healthText = null!;
        [Stored] public Label powerDisplay = null!;
        [Stored] public Image avatarImage = null!;
        [Stored] public SceneObject avatarContainer = null!;
        [Stored] public SceneObject fallbackAvatarContainer = null!;

        internal int MaxHealth { get; set; }
        internal int Health { get; set; }
        internal Routine? Count { get; set; }

        /// <summary>
        /// 45 of 180 gives 0.25; a side that has no maximum yet gets 0 and no division by zero.
        /// </summary>
        internal float ShareOf(int health) => MaxHealth >= 1 ? (float)health / MaxHealth : 0;

        internal void ShowHealth(int health)
        {
            const int room = NumberFormatter.Room;
            // Each number has a buffer of its own, since both must hold until the text is written.
            healthText.Write($"{NumberFormatter.Format(stackalloc char[room], health)} / {NumberFormatter.Format(stackalloc char[room], MaxHealth)}");
        }

        internal void ShowPower(double power) => powerDisplay.Text = new BattlePower(power).ToString();

        internal void ShowAvatar(Sprite? avatar) => (avatarImage.Sprite, avatarContainer.Active, fallbackAvatarContainer.Active) = (avatar, avatar is not null, avatar is null);
    }
}
