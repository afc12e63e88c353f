/*
 * Turns the typed seconds into an end time, asks the projection service for the earnings up to
 * then, and grants those that are positive. Opening the tool, or a new stage while it is open,
 * puts a suggested time in the field.
 */
using System.Globalization;

namespace Plovent.Tools;

/// <summary>Grants what the automated generators would earn in some seconds. The clock stays where it is.</summary>
public class CanvasDebugTimeSkipTool : CanvasDebugTool
{
    [Stored] public TextField _inputField = null!;

    private ICurrencyService _currencyService = null!;
    private ITimerService _timerService = null!;
    private IProjectionService _projectionService = null!;
    private IEntityResolver _entityResolver = null!;
    private bool _status;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _currencyService = resolver.Resolve<ICurrencyService>();
        _timerService = resolver.Resolve<ITimerService>();
        _projectionService = resolver.Resolve<IProjectionService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService.Subscribe<StageInitializedAction>(OnStageInitialized);
    }

    /// <summary>Suggests the time that the stage's longest goal of production stands for.</summary>
    public override void Initialize(bool active)
    {
        base.Initialize(active);
        _status = active;
        // The cast to a nullable double makes Max give null for no goals instead of throwing, and
        // null fails the test. The fraction is dropped, so 90.7 becomes "90", which has no decimal
        // separator for the culture-dependent parsing to misread.
        if (active && _entityResolver.ResolveAll<DynamicCollectCurrencyTypeGoal>().Max(goal => (double?)goal.goalData.amount) is > 0 and var seconds)
            _inputField.Text = ((long)seconds).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Passing the remembered state on renews the suggestion without opening or closing the tool.
    /// </summary>
    protected virtual void OnStageInitialized(StageInitializedAction action) => Initialize(_status);

    protected override void HandleButtonClick()
    {
        // A time that no calendar holds is as good as none.
        if (!double.TryParse(_inputField.Text, out var seconds) || !(Math.Abs(seconds) * 1000 < TimerUtil.maxTimestamp - _timerService.gameTimestamp))
        {
            PloventLog.LogWarning("Debug: Cannot parse input seconds: 0");
            return;
        }

        // Timestamps are in milliseconds, so 90 seconds add 90,000. The check above is negated so
        // that NaN, which fails every comparison, is turned away too, and it keeps this cast and
        // sum in range.
        var endTime = _timerService.gameTimestamp + (long)(seconds * 1000);
        var earnings = Array.FindAll(_projectionService.GetProjectedEarnings(endTime, refreshPayout: true), earning => earning.currencyAmount > 0);
        foreach (var earning in earnings)
            _currencyService.Grant(earning.currencyId, earning.currencyAmount);
        PloventLog.Log($"Debug: Skipping {seconds} seconds forwards granting {Amounts.Lines(earnings)}");
    }
}
