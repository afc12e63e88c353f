namespace Vessick.Simulation;

/// <summary>Lets an ad drift through the tower now and then; none does yet.</summary>
public class FloatingAdService : PassiveService, IFloatingAdService
{
    public void OverrideFloatingAdData(FloatingAdData floatingAdData) { }
}
