/*
 * Switches a content's trade on or off in that content's saved data. Initialize sets the content,
 * the trade and the direction, Apply carries it out, and ResetAction clears all three while the
 * injected timer service stays. Apply needs both Inject and Initialize before it.
 */
namespace Plovent.Implementation;

/// <summary>Puts a trade on offer, or withdraws it and starts the wait for the next one.</summary>
public class ToggleActiveTradeStateAction : BaseAction, IStateAction
{
    private IStandardContent _content = null!;
    private ITrade _trade = null!;
    private bool _activated;
    private ITimerService _timerService = null!;

    public IStandardContent content => _content;
    public ITrade trade => _trade;
    public bool activated => _activated;

    public void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public void Initialize(IStandardContent standardContent, ITrade trade, bool tradeActivated)
    {
        _content = standardContent;
        _trade = trade;
        _activated = tradeActivated;
    }

    /// <summary>
    /// Only activating uses the trade; withdrawing hands over the game time instead.
    /// </summary>
    public void Apply()
    {
        if (_activated)
            _content.standardContentSavedData.Activate(_trade);
        else
            _content.standardContentSavedData.Deactivate(_timerService.gameTimestamp);
    }

    public override void ResetAction()
    {
        _content = null!;
        _trade = null!;
        _activated = false;
    }
}
