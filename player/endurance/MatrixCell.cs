/*
 * Runs one scripted session on a folder of its own and turns what it sees into lines of Faults and
 * a Story. Play owns the player and hands over to Judge, which takes its steps in a fixed order:
 * set up, LetHappen, PressOn, TryGoHome, Remains. Purses read between these steps tell what the
 * presses cost and what the whole session changed. The panels heard in LetHappen collect in _came
 * and are held against the column's expectations near the end. The steps share _player and
 * _commands, so none of them works before Play and Judge have set these.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Marrowby.Systems;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Services;
using Vessick.Common;
using Vessick.Presentation;

namespace Headless;

/// <summary>
/// One row with one column: opens something, lets something happen, presses what was about to be pressed, goes home, waits a minute in
/// the tower, and says what is wrong then.
/// </summary>
internal sealed partial class MatrixCell(MatrixTable.Row row, MatrixTable.Column column, string folder)
{
    private const double Frame = Player.LongestFrame;
    /// <summary>
    /// Bounds only the presses; TryGoHome allows four times as many rounds, 360, since some of them
    /// merely wait.
    /// </summary>
    private const int MostPresses = 90;
    private const int SecondsOfQuiet = 60;

    /// <summary>
    /// Type names of the panels shown since LetHappen began to listen, repeats included.
    /// </summary>
    private readonly List<string> _came = [];
    private readonly List<string> _story = [];
    private Player _player = null!;
    private Commands _commands = null!;

    /// <summary>Each begins with its kind; "matrix.txt" explains them.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>What was open, and what came.</summary>
    public string Story => string.Join(", ", _story);

    /// <summary>
    /// Lets no exception out: each becomes a fault beside those already found, so one broken cell
    /// does not stop the others.
    /// </summary>
    public void Play()
    {
        try
        {
            // The player is disposed before Play returns, also after an exception, because the
            // caller deletes the folder next.
            using (_player = new Player(folder, Player.StartTaught) { LowestKept = LogLevel.Error })
                Judge();
        }
        catch (PlayerException impossible)
        {
            // A command of the set-up or of the column could not be carried out. Those of the
            // row's presses never get here, as PressOn catches them.
            Faults.Add("CANNOT " + Short(impossible.Message));
        }
        catch (Exception thrown)
        {
            Faults.Add("ERROR " + Short(thrown.ToString()));
        }
    }

    private bool IsInEvent => _player.Host.Run(() => _player.Container?.CurrentContent() is IEventContent);

    /// <summary>
    /// False outside an event, too, so it cannot stand for "not in an event".
    /// </summary>
    private bool IsEventOver => _player.Host.Run(() => _player.Container?.CurrentContent() is IEventContent { eventSettings.isActive: false });

    private string Panels => _player.Host.Run(() => !PanelManager.Exists ? "" : string.Join(" > ", PanelManager.Instance.activePanels
        .Where(static panel => panel.ShowType != PanelShowType.AlwaysShow).Select(static panel => panel.GetType().Name)));

    /// <summary>The lamp that floats by may lie half beneath a bar.</summary>
    private bool IsHome => new RandomPlayer(_player, 1).IsInTower
        || (Panels.Length == 0 && _player.Shown<LoadingPanel>() is null && _player.Look() is var view && view.Find("Footer_Settings") is { Hindrance: null } && view.Find("Footer_Store#2") is { Hindrance: null });

    private void Judge()
    {
        _commands = new Commands(_player, TextWriter.Null);
        _player.WaitForLoad();
        _player.SkipGreetings();
        // The order matters: the guest comes back, the column prepares its ground, and only then
        // the row opens what is to be disturbed.
        Array.ForEach([.. row.Guest.Return, .. column.Before, .. row.Steps], _commands.Run);
        var opened = Panels;
        _story.Add("open: " + opened);
        // Taken after the set-up, so that neither its costs nor its errors are charged to the
        // column.
        var (purse, errors) = (Purse(), _player.Errors.Count());

        LetHappen();
        // Both must be read before the presses, which may spend something or leave the event.
        var (before, wasOver) = (Purse(), IsEventOver);
        PressOn();
        var after = Purse();

        // Who has gone home by himself needs no notice.
        var isAway = !IsInEvent;
        // Going home again every 5 seconds clears away what comes up during the minute. The
        // condition calls TryGoHome once more at second 60, after the last wait, so Remains looks
        // at a game that has just been brought home. A failure ends the loop with a single STUCK.
        for (var second = 0; TryGoHome() && second < SecondsOfQuiet; second += 5)
            _player.Wait(5, Frame);
        _story.Add("came: " + string.Join(' ', _came));
        // A wanted "SomePanel" counts for every row, "guest:SomePanel" only for rows of that guest
        // that were still in an event after the presses. A panel that was open from the beginning
        // counts as told.
        foreach (var panel in column.Expected.Select(static wanted => wanted.Split(':')).Where(wanted => wanted.Length == 1 || (wanted[0] == row.Guest.Name && !isAway)))
            if (!_came.Contains(panel[^1]) && !opened.Contains(panel[^1], StringComparison.Ordinal))
                Faults.Add("UNTOLD " + panel[^1]);
        CheckDeal(before, after, wasOver);
        if (Remains() is { Length: > 0 } remains)
            Faults.Add("LEFT " + remains);
        if (Change(purse, Purse()) is { Length: > 0 } change)
            _story.Add("purse: " + change);
        Faults.AddRange(_player.Errors.Skip(errors).Where(error => !EnduranceRun.IsDue(error.Message, hasNetwork: false, hasClockJumped: false))
            .Select(static error => "ERROR " + Short(error.Exception?.ToString() ?? error.Message)).Distinct());
    }

    private void LetHappen()
    {
        // Kept for comparison: a column's steps may start the game anew, which gives the player
        // another host that the first listener does not hear.
        var host = _player.Host;
        Listen();
        Array.ForEach(column.Steps, _commands.Run);
        _player.Wait(4, Frame);
        if (host != _player.Host)
        {
            // A start of the game in between has shown its own panels.
            Listen();
            _came.AddRange(Panels.Split(" > "));
        }
        _story.Add("then: " + Panels);
        if (IsEventOver && Panels.EndsWith(nameof(WelcomeBackPanel), StringComparison.Ordinal))
            Faults.Add("BURIED by what the rooms of an event earned that is over");
        // The greeting after a sleep lies over everything else; what is beneath it is what this is about.
        for (var greeting = 0; greeting < 3 && _player.Shown<WelcomeBackPanel>() is not null; greeting++)
        {
            _player.Back();
            _player.Wait(1, Frame);
        }
        CheckTexts();

        void Listen() => _player.Host.Run(() => PanelManager.onPanelShown += panel => _came.Add(panel.GetType().Name));
    }

    private void CheckTexts()
    {
        // What is only passing is no fault.
        var (texts, blemishes) = (Read(), _player.FindBlemishes());
        // The wait lies between two readings, and only what stands in both is reported. With
        // nothing suspicious the second reading follows at once.
        if (blemishes.Count > 0 || texts.Exists(Overdue().IsMatch))
            _player.Wait(3, Frame);
        Faults.AddRange(blemishes.Intersect(_player.FindBlemishes()).Select(static blemish => "BLEMISH " + blemish));
        // Behind the notice of its end an event keeps the last second.
        if (!IsEventOver)
            Faults.AddRange(texts.Intersect(Read()).Where(static text => Overdue().IsMatch(text)).Select(static text => "COUNTDOWN " + text));
        // The search begins at the colon that Read puts behind the place, so a panel's own name
        // cannot raise this fault.
        if (IsInEvent)
            Faults.AddRange(texts.Where(static text => !AboutTheGuild().IsMatch(text) && AboutTheTower().IsMatch(text[text.IndexOf(':', StringComparison.Ordinal)..])).Select(static text => "PLACE " + Short(text)));

        List<string> Read() => [.. _player.Look().Things.Select(static thing => $"{thing.Place}: {thing.Text}")];
    }

    private void PressOn()
    {
        try
        {
            Array.ForEach(row.Presses, _commands.Run);
        }
        catch (PlayerException)
        {
            // What was about to be pressed may rightly have gone. The remaining presses are
            // dropped, and the cell goes on.
            _story.Add("nothing to press any more");
        }
        _player.Wait(2, Frame);
    }

    /// <summary>
    /// Looks only at the presses. If one entry falls from 100 to 80 while another rises from 2 to
    /// 3, that is a fair deal; the fall alone is a fault. Once the event was over, any fall is one,
    /// whatever was gained.
    /// </summary>
    private void CheckDeal(Dictionary<string, double> before, Dictionary<string, double> after, bool wasOver)
    {
        if (!after.Any(entry => entry.Value < before.GetValueOrDefault(entry.Key)))
            return;
        if (wasOver)
            Faults.Add("PAID AFTER THE END " + Change(before, after));
        // An Hourglass pays in the tower's own money, and perhaps only after another dialog.
        else if (!_came.Contains(nameof(TimeSkipEffectPanel)) && !after.Any(entry => entry.Value > before.GetValueOrDefault(entry.Key)))
            Faults.Add("PAID FOR NOTHING " + Change(before, after));
    }

    /// <summary>With Escape, and where that does nothing with what looks like the way out.</summary>
    private bool TryGoHome()
    {
        // Every round counts as a wait, but only PressWayOut counts as a press, so loading and
        // advertisements use up no presses, yet cannot hold the loop forever.
        for (var (presses, waits) = (0, 0); presses < MostPresses && waits < 4 * MostPresses; waits++)
        {
            if (IsHome)
            {
                // Home must still be home half a second later, since a panel may be just about to
                // open.
                _player.Wait(0.5, Frame);
                if (IsHome)
                    return true;
            }
            else if (_player.Container is null || _player.Shown<LoadingPanel>() is not null || _player.Host.Part<LocalAdNetwork>().IsShowing)
            {
                _player.Wait(1, Frame);
            }
            else
            {
                PressWayOut(presses++);
                _player.Wait(1.5, Frame);
            }
        }
        Faults.Add($"STUCK in {Panels}: {Short(_player.Look().ToString())}");
        return false;
    }

    /// <summary>
    /// A pick that is asked for goes first, then the confirmation of an account link. Otherwise two
    /// Escapes are followed by one tap, at numbers 2, 5, 8. Where no Id looks like a way out,
    /// number / 3 gives 0, 1, 2, so that the taps go round all free controls.
    /// </summary>
    private void PressWayOut(int number)
    {
        var free = _player.Look().Things.Where(static thing => thing is { IsControl: true, Hindrance: null }).ToList();
        if (_player.NextPick() is { } pick)
            _player.Tap(pick.At);
        else if (free.Find(static thing => thing is { Place: nameof(AccountLinkConfirmationPanel), Id: "Confirm" }) is { } confirm)
            _player.Tap(confirm.At);
        else if (number % 3 == 2 && free.Count > 0)
            _player.Tap((free.Find(static thing => WayOut().IsMatch(thing.Id)) ?? free[number / 3 % free.Count]).At);
        else
            _player.Back();
    }

    /// <summary>What is up, waits or runs although nobody can see it.</summary>
    private string Remains() => _player.Host.Run(() =>
    {
        if (!PanelManager.Exists)
            return "";
        var waiting = _player.Host.Scenes.FindAll<Panel>().Where(static panel => PanelManager.Instance.IsQueued(panel)).Select(static panel => "waiting: " + panel.GetType().Name);
        var step = _player.Container?.Resolve<IUIFlowService>().ActiveFlow?.GetNonCompositeActiveFlowItem()?.GetType().Name;
        // Empty parts are dropped, so a clean end gives "", which Judge takes for no fault.
        return string.Join(' ', waiting.Prepend(step ?? "").Prepend(Panels).Where(static part => part.Length > 0));
    });

    /// <summary>All that is worth something in another minute, too.</summary>
    private Dictionary<string, double> Purse() => _player.Host.Run(() =>
    {
        var purse = new Dictionary<string, double>();
        foreach (var currency in _player.Container?.ResolveAll<ICurrency>(static currency => !currency.IsGameCurrency()) ?? [])
        {
            purse[currency.instanceId] = currency.Get();
            // The level has an entry of its own, so that an upgrade shows as a gain against what
            // was paid for it.
            if (currency is IUpgradeableCurrency card)
                purse[currency.instanceId + " level"] = card.level;
        }
        return purse;
    });

    /// <summary>
    /// Leaves out entries that were not there before; a fall from 100 to 80 reads "-20" behind its
    /// key.
    /// </summary>
    private static string Change(Dictionary<string, double> before, Dictionary<string, double> after) => string.Join(' ', after
        .Where(entry => before.TryGetValue(entry.Key, out var had) && Math.Abs(entry.Value - had) > 0.001)
        .Select(entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Key} {entry.Value - before[entry.Key]:+0.#;-0.#}")));

    /// <summary>
    /// Puts everything on one line, as the report gives each fault a line, and cuts it after 700
    /// characters.
    /// </summary>
    private static string Short(string text) => Spaces().Replace(text, " ") is { Length: > 700 } longer ? longer[..700] + "…" : Spaces().Replace(text, " ");

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();

    /// <summary>
    /// Finds "0s", "-5m" or "-1:30" standing alone or behind ": " or "· ". Neither "10s" nor "5m
    /// 0s" fits, as time is left there.
    /// </summary>
    [GeneratedRegex(@"(^|: |· )(0s|-\d+ ?[smhdw]?|-\d+:\d+|0m 0s)($| )")]
    private static partial Regex Overdue();

    /// <summary>What speaks of the whole account, wherever it is opened.</summary>
    [GeneratedRegex($"^({nameof(AccountLinkingChoicePanel)}|{nameof(LinkPanel)}):")]
    private static partial Regex AboutTheGuild();

    [GeneratedRegex(@"\b(Lumen|Cogs?|Medals?|battles?|episodes?|Tenants?|move up|moving up|weapons?)\b", RegexOptions.IgnoreCase)]
    private static partial Regex AboutTheTower();

    /// <summary>
    /// Tied to the beginning only: "Close_" fits every Id that starts so.
    /// </summary>
    [GeneratedRegex("^(KeepLocal|Confirm|Close_|Okay|GoHome|ResultNotNow|ResultContinue|ResultOnwards|PvpExit|PvpPreviewNotNow|PreviewNotNow|GachaOpen|Tap|Skip|Claim)")]
    private static partial Regex WayOut();
}
