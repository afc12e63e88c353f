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
    [Stored] private string _triggerTimeString = "";

    public OfferSavedData() { }

    public OfferSavedData(string savedId) : base(savedId) { }

    public bool Triggered => _triggered;
    public bool Shown => _shown;
    public DateTime TriggerTime { get; private set; }

    public void SetTriggered()
    {
        _triggered = true;
        TriggerTime = timerService.gameTime;
        _triggerTimeString = TriggerTime.ToString(CultureInfo.InvariantCulture);
        Save();
    }

    public void SetShown()
    {
        _shown = true;
        Save();
    }

    public override void Reset()
    {
        (_triggered, _shown, _triggerTimeString, TriggerTime) = (false, false, "", timerService.gameTime);
        base.Reset();
    }

    /// <summary>An offer that came under a clock set ahead begins now.</summary>
    public override void Load()
    {
        base.Load();
        if (!_triggered)
            return;
        if (DateTime.TryParse(_triggerTimeString, CultureInfo.InvariantCulture, out var time) && time <= timerService.gameTime)
            TriggerTime = time;
        else
            SetTriggered();
    }
}
