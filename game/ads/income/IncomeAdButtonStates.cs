/*
 * Gives the ×2 button its look in each state: whether it takes presses, its colour and its
 * localized term. The states hold no data; the button hands them the values, calls ChangeState on
 * entry and UpdateState when the shown minute changes, which only the countdown answers. Apart
 * from that, a small component reveals another object when its own is destroyed.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>What the states of the ×2 button show themselves on.</summary>
public class IncomeAdButtonValues
{
    [Stored] public BaseButton adButton = null!;

    /// <summary>The states' own switch: the button's flag belongs to the HUD, and the lock simply lies on top.</summary>
    [Stored] public CanvasGroup availability = null!;

    [Stored] public Localize countdownText = null!;
    [Stored] public Color noAdColour = Color.White;
    [Stored] public Color timerInactiveColour = Color.White;
    [Stored] public Color timerActiveColour = Color.White;

    public BaseButton AdButton => adButton;
    public Localize CountdownText => countdownText;
    public Color NoAdColour => noAdColour;
    public Color TimerInactiveColour => timerInactiveColour;
    public Color TimerActiveColour => timerActiveColour;

    /// <summary>
    /// Sets all three together, so no state keeps part of the look of the one before.
    /// </summary>
    internal void Show(bool interactable, Color colour, string term)
    {
        availability.Interactable = interactable;
        adButton.SetTargetImageColour(colour);
        countdownText.Term = term;
    }
}

public interface IAdButtonState
{
    void ChangeState(IncomeAdButtonValues values);

    /// <summary>The boost's time has moved on.</summary>
    void UpdateState(IncomeAdButtonValues values, ITimedBoost boost) { }
}

public class NoAdsAvailableState : IAdButtonState
{
    public void ChangeState(IncomeAdButtonValues values) => values.Show(false, values.NoAdColour, "UIStatic/IncomeAdButton/NoAds");
}

public class TimerInactiveState : IAdButtonState
{
    public void ChangeState(IncomeAdButtonValues values) => values.Show(true, values.TimerInactiveColour, "UIStatic/IncomeAdButton/Earn");
}

public class TimerActiveState : IAdButtonState
{
    public void ChangeState(IncomeAdButtonValues values)
    {
        // Fills the parameters before the term that uses them appears; the first tick replaces the
        // zeros.
        Write(values, TimeSpan.Zero);
        values.Show(true, values.TimerActiveColour, "UIDynamic/IncomeAdButton/Countdown");
    }

    public void UpdateState(IncomeAdButtonValues values, ITimedBoost boost) => Write(values, TimeSpan.FromMilliseconds(boost.timeRemaining));

    /// <summary>
    /// Hours and minutes are separate parts and seconds are dropped: 5,430,000 ms is written as 1
    /// and 30.
    /// </summary>
    private static void Write(IncomeAdButtonValues values, TimeSpan left)
    {
        values.CountdownText.SetParameter("HOURS", left.Hours.ToString(CultureInfo.CurrentCulture));
        values.CountdownText.SetParameter("MINUTES", left.Minutes.ToString(CultureInfo.CurrentCulture));
    }
}

/// <summary>Stands on a lock, and shows something when the lock goes.</summary>
public class Uncovers : Component
{
    [Stored] public SceneObject? hidden;

    protected override void Destroyed()
    {
        // The other object may be unset, or already gone when both are destroyed together.
        if (hidden.IsAlive())
            hidden.Active = true;
    }
}
