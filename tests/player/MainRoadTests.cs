/*
 * Walks a new player through the early game by pressing what is on the screen. Follow is for steps
 * where the tutorial allows a single button, Press for a button that merely has to be free, and
 * PressUntil for stretches whose dialogs come in no fixed order. LearnToEarn and LearnToFight hold
 * the lessons both tests share, and earning has to come first. Amounts set with Have replace the
 * long wait for income.
 */
using Headless;
using Vessick.Simulation;

namespace Tests.Headless;

/// <summary>The way of a new player through the game, led by the tutorial's hand.</summary>
public sealed class MainRoadTests : IDisposable
{
    private const string Lumen = "mg_currency_game";

    private readonly Player _player = new(start: Player.StartWithConsents);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_new_player_is_led_from_the_first_lamp_to_the_second_episode()
    {
        LearnToEarn();

        _player.Have(40_000, Lumen);
        Press("GeneratorBuyButton_mg_stage001_gen02");
        Meet("Tobb Hask");
        ClaimGoal("mg_goal_e1_a2");
        Follow("Footer_Rooms");
        Follow("CollectionGeneratorUpgradeButton_mg_upgradeable_gen01");
        Follow("UpgradeConfirm");

        ClaimGoal("mg_goal_e1_c1");
        _player.Have(100_000, Lumen);
        Press("GeneratorBuyButton_mg_stage001_gen01");
        ClaimGoal("mg_goal_e1_b1");
        LearnToFight();

        _player.Have(1e12, Lumen);
        // The order of the names is their priority: open dialogs are dealt with before goals, and
        // buying comes last. A name that ends in an underscore stands for every button of its
        // kind.
        PressUntil("BossBattleButton", "All mine!", "Skip", "Tap", "Claim", "AutomateConfirm", "Close", "GoalClaimButton_", "GeneratorAutomateButton_", "GeneratorBuyButton_");
        Follow("BossBattleButton");
        // This battle can be put off, unlike the one of the lesson, where LearnToFight checks that
        // "PreviewNotNow" is missing.
        _player.WaitFor("PreviewNotNow");
        Press("PreviewFight");
        _player.Pick();
        Press("SelectionFight");
        _player.WatchBattle();
        Press("ResultContinue");
        // The last crates may have held a newcomer, who is introduced when there is time for it.
        PressUntil("Let’s go!", "All mine!", "Skip", "Close", "Tap");
        // PressUntil stops as soon as its first name can be pressed, without pressing it. "Let’s
        // go!" is therefore still open and is listed here among the buttons to press.
        PressUntil("GeneratorBuyButton_mg_stage002_gen01", "Let’s go!", "Close");
        _player.ClaimGoal();
        PressUntil("Footer_Store", "Close");
        Follow("Footer_Store");
        Follow("OpenGachaButton_mg_gacha_first");
        Follow("GachaOpen");
        PressUntil("OpenGachaButton_mg_gacha_free", "All mine!", "Skip", "Tap");
        Follow("OpenGachaButton_mg_gacha_free");
        Press("GachaOpen");
        PressUntil("GeneratorBuyButton_mg_stage002_gen01", "All mine!", "Skip", "Tap", "StoreClose", "Close");
        Press("GeneratorBuyButton_mg_stage002_gen01");
        EveryPressWasHeardAndTheMusicNeverBroke();
    }

    [Fact]
    public void Who_has_upgraded_alone_is_not_led_to_spend_Prisms_on_the_next_level()
    {
        LearnToEarn();
        _player.Have(40_000, Lumen);
        Press("GeneratorBuyButton_mg_stage001_gen01");
        ClaimGoal("mg_goal_e1_b1");
        ClaimGoal("mg_goal_e1_b2");
        ClaimGoal("mg_goal_e1_c1");
        // The lesson on battles begins anew after a restart in its middle.
        Follow("BossBattleButton");
        Follow("PreviewFight");
        // The lesson is broken off with one of its two cards chosen. LearnToFight then starts from
        // the battle button and chooses both.
        Follow(BattleShortcuts.Thumbnail + BattleShortcuts.CardOf("mara"));
        _player.Restart();
        LearnToFight();
        PressUntil("Footer_Rooms", "Close");
        // The first press leads back to the tower.
        Press("Footer_Rooms");
        _player.Wait(4);
        // Tobb, who has fought for the guild, is introduced.
        PressUntil("Footer_Rooms", "Close");
        // Press is used in place of Follow, because the player is now free and other buttons may
        // be open too. The pauses give a lesson time to step in and block the next button.
        foreach (var button in (string[])["Footer_Rooms", "CollectionGeneratorUpgradeButton_mg_upgradeable_gen01", "UpgradeConfirm"])
        {
            Press(button);
            _player.Wait(4);
        }

        var lessons = _player.Host.Run(static () => Preferences.GetString(GameProgressSavedData.CompletedStatusesKey));
        Assert.Contains("ftue_cards1", lessons);
        Assert.Contains("ftue_weapon1", lessons);
    }

    /// <summary>
    /// Plays the battle lesson and the weapon upgrade it leads to. Every Follow also checks that
    /// nothing else can be pressed, so the steps must keep the tutorial's order.
    /// </summary>
    private void LearnToFight()
    {
        Follow("BossBattleButton");
        _player.WaitFor("PreviewFight");
        Assert.Null(_player.Look().Find("PreviewNotNow"));
        Follow("PreviewFight");
        Follow(BattleShortcuts.Thumbnail + BattleShortcuts.CardOf("mara"));
        Follow(BattleShortcuts.Thumbnail + BattleShortcuts.CardOf("tobb"));
        Follow("SelectionFight");
        _player.WatchBattle();
        Press("ResultContinue");
        PressUntil("Footer_Garvans", "All mine!", "Skip", "Tap");
        Follow("Footer_Garvans");
        Follow("CollectionCharacterItemButton_mg_upgradeable_gen01_worker01");
        Follow("DetailsPanelWeaponUpgradeButton_mg_battle_weapon_01");
        Follow("UpgradeConfirm");
    }

    private void LearnToEarn()
    {
        Follow("GeneratorBuyButton_mg_stage001_gen01");
        Follow("GeneratorCollectButton_mg_stage001_gen01");
        Follow("GeneratorBuyButton_mg_stage001_gen01");
        Meet("Mara Quill");
        Press("GeneratorCollectButton_mg_stage001_gen01");
        Press("GeneratorCollectButton_mg_stage001_gen01");
        Follow("GoalClaimButton_mg_goal_e1_a1");
        Press("Claim");

        _player.Have(2000, Lumen);
        _player.WaitFor("Units and targets");
        Press("Got it");

        _player.Have(3000, Lumen);
        // Leaves 3001 Lumen and not 6001, as Have sets the amount.
        _player.Have(3001, Lumen);
        Follow("GeneratorAutomateButton_mg_stage001_gen01");
        Follow("AutomateConfirm");
    }

    /// <summary>
    /// Each press needs another sound at exactly the same time: a press at 12.5 seconds is not
    /// answered by a sound at 12.6. Exact comparison is meant here, so a sound that comes a step
    /// late fails.
    /// </summary>
    private void EveryPressWasHeardAndTheMusicNeverBroke()
    {
        var heard = _player.Ears.Take();
        Assert.DoesNotContain(heard, static sound => sound.Name == Ears.Cut);
        Assert.DoesNotContain(heard, press => press.IsPress && !heard.Exists(sound => !sound.IsPress && sound.Seconds == press.Seconds));
    }

    /// <summary>Waits until the tutorial leaves nothing else to press, and presses it.</summary>
    private void Follow(string button)
    {
        // The list of free controls must be just this one id. A second free control, or a longer
        // id that begins alike, keeps it waiting.
        _player.WaitUntil(() => _player.Look().Things.Where(thing => thing is { IsControl: true, Hindrance: null }).Select(thing => thing.Id).SequenceEqual([button]),
            what: $"the hand on {button}");
        // It may have come with its screen, which still rises.
        _player.Wait(0.25);
        // Looks again for the position, since the button may have moved during the pause.
        _player.Tap(_player.Look().Things.First(static thing => thing is { IsControl: true, Hindrance: null }).At);
    }

    /// <summary>
    /// Waits for the name and then for the prompt before going back, so the introduction is left
    /// only once it can be closed.
    /// </summary>
    private void Meet(string newcomer)
    {
        _player.WaitFor(newcomer);
        _player.WaitFor("Click to continue");
        _player.Wait(0.5);
        _player.Back();
    }

    /// <summary>
    /// Other buttons may be free at the same time, which Follow would not accept.
    /// </summary>
    private void Press(string button)
    {
        _player.WaitUntil(() => _player.Look().Find(button) is { Hindrance: null }, what: $"{button}, free to be pressed");
        _player.Tap(button);
    }

    private void ClaimGoal(string goal)
    {
        Press("GoalClaimButton_" + goal);
        Press("Claim");
    }

    /// <summary>Presses, again and again, the first of some buttons that can be pressed, until another one can.</summary>
    private void PressUntil(string last, params string[] buttons)
    {
        // Every poll taps one button at most and then reports failure, so the next choice is made
        // from a fresh look at the screen. The goal is tested before any tap, and when none of the
        // names fits, the poll just waits. It gives up after 300 seconds.
        _player.WaitUntil(
            () =>
            {
                var free = _player.Look().Things.Where(static thing => thing is { IsControl: true, Hindrance: null }).ToList();
                if (free.Exists(thing => Fits(thing, last)))
                    return true;
                if (Array.Find(buttons, button => free.Exists(thing => Fits(thing, button))) is { } next)
                    _player.Tap(free.Find(thing => Fits(thing, next))!.At);
                return false;
            },
            seconds: 300,
            what: last);

        // A text must match whole, an id only from its start: "GoalClaimButton_" fits
        // "GoalClaimButton_mg_goal_e1_a1".
        static bool Fits(SeenThing thing, string button) => thing.Text == button || thing.Id.StartsWith(button, StringComparison.Ordinal);
    }
}
