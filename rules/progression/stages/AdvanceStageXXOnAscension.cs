namespace Vessick.Simulation;

/// <summary>Leaves the holding stage for the first stage that the player has not completed.</summary>
public class AdvanceStageXXOnAscension : AdvanceStageStateAction
{
    public AdvanceStageXXOnAscension() => _typesToDispatchAs = [typeof(AdvanceStageXXOnAscension), typeof(AdvanceStageStateAction)];

    public override void Apply()
    {
        AscendCurrentStage();
        if (_content is StandardContent standardContent)
            MoveTo(standardContent.GetNextStageIDLastCompleted());
        else
            Log.Error("Unable to get StandardContent");
    }
}
