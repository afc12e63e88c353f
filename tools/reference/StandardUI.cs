namespace Plovent.Tools;

/// <summary>The canvas of a game with cutscenes: none starts under a dialog, and that of an ascension plays before the stage changes.</summary>
public class StandardUI : CanvasUI
{
    /// <summary>A dialog has to be up before a condition that hears the same action starts its cutscene.</summary>
    protected override int dialogPriority => 750;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);

        // The dialog outlives a reset, which injects everything again.
        _dialog.onDialogOpened -= OnDialogOpened;
        _dialog.onAllDialogsClosed -= OnAllDialogsClosed;
        _dialog.onDialogOpened += OnDialogOpened;
        _dialog.onAllDialogsClosed += OnAllDialogsClosed;
    }

    protected override void OnAscend(AscensionCompleteStateAction action)
    {
        if (_resolver!.ResolveAll<AscensionCompleteActivationCondition>().Length == 0)
            base.OnAscend(action);
        else
            ShowAscension(action, () => _actionService.Subscribe<PlotPointSequenceEndedAction>(OnPlotPointSequenceEnded));
    }

    protected virtual void OnDialogOpened() => AllowPlayback(false);

    protected virtual void OnAllDialogsClosed() => AllowPlayback(true);

    protected virtual void OnPlotPointSequenceEnded(PlotPointSequenceEndedAction action)
    {
        _actionService.Unsubscribe<PlotPointSequenceEndedAction>(OnPlotPointSequenceEnded);
        _startup.SwitchStage();
    }

    private void AllowPlayback(bool canPlay)
    {
        var action = _actionService.Get<SetPlotPointPlaybackAvailabilityAction>();
        action.canPlay = canPlay;
        _actionService.Dispatch(action);
    }
}
