namespace Marrowby.UI;

/// <summary>Answers every purchase of units with a note; bought in quick succession they climb a scale.</summary>
public class UnitPurchaseAudio : Component, IInjectable
{
    /// <summary>After a longer pause the scale begins again.</summary>
    private const double SeriesSeconds = 1.2;

    [Stored, AudioGroup] public string[] notes = ["Room_UnitBuy_1", "Room_UnitBuy_2", "Room_UnitBuy_3", "Room_UnitBuy_4", "Room_UnitBuy_5"];

    private IActionService? _actionService;
    private double _lastPurchase = double.NegativeInfinity;
    private int _note;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<IncrementGeneratorUnitStateAction>(OnUnitsBought, 500);
    }

    protected override void Destroyed()
    {
        _actionService?.Unsubscribe<IncrementGeneratorUnitStateAction>(OnUnitsBought);
        _actionService = null;
    }

    private void OnUnitsBought(IncrementGeneratorUnitStateAction action)
    {
        _note = GameTime.RealSeconds - _lastPurchase > SeriesSeconds ? 0 : Math.Min(_note + 1, notes.Length - 1);
        _lastPurchase = GameTime.RealSeconds;
        // A unit target has a fanfare of its own.
        if (action.finalUnitTargetIndex == action.startingUnitTargetIndex)
            AudioManager.PlayOneShot(notes[_note]);
    }
}
