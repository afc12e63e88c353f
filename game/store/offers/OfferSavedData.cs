/*
 * Persists an offer's trigger state, shown flag and trigger time on top of the purchase record of
 * its base class. The two setters change a field and save at once. Save turns the time into
 * invariant text and Deserialize reads that text back, so the text is a copy that is refreshed on
 * saving and the DateTime is what the game reads.
 */
using System.Globalization;

namespace Vessick.Offers;

public interface IOfferSavedData : ISavedData
{
    bool Triggered { get; }
    bool Shown { get; }
    DateTime TriggerTime { get; }
    void SetTriggered();
    void SetShown();
}

public interface IPurchasableOfferSavedData : IOfferSavedData, IPurchasableEntitySavedData;

/// <summary>Whether and when an offer came, and whether the player has seen and bought it.</summary>
[Record]
public class OfferSavedData : PurchasableEntitySavedData, IPurchasableOfferSavedData
{
    [Stored] private bool _triggered;
    [Stored] private bool _shown;
    [Stored, WaitStart] private DateTime _triggerTime;
    [Stored] private string _triggerTimeString = "";

    public OfferSavedData() { }

    public OfferSavedData(string savedId) : base(savedId) { }

    public bool Triggered => _triggered;
    public bool Shown => _shown;
    public DateTime TriggerTime => _triggerTime;

    public void SetTriggered()
    {
        _triggered = true;
        _triggerTime = timerService.gameTime;
        Save();
    }

    public void SetShown()
    {
        _shown = true;
        Save();
    }

    public override void Reset()
    {
        (_triggered, _shown, _triggerTime) = (false, false, timerService.gameTime);
        base.Reset();
    }

    /// <summary>The text is the time's stored form.</summary>
    public override void Save()
    {
        // The default invariant format keeps whole seconds, so 10:15:30.7 comes back as 10:15:30.
        _triggerTimeString = _triggered ? _triggerTime.ToString(CultureInfo.InvariantCulture) : "";
        base.Save();
    }

    /// <summary>An offer whose time cannot be read begins now.</summary>
    public override bool Deserialize(out ISavedData savedData)
    {
        var found = base.Deserialize(out savedData);
        // A failed parse leaves DateTime.MinValue in the field, so the next line has to overwrite
        // it.
        if (_triggered && !DateTime.TryParse(_triggerTimeString, CultureInfo.InvariantCulture, out _triggerTime))
            _triggerTime = timerService.gameTime;
        return found;
    }
}
