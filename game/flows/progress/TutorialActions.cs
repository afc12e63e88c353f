namespace Vessick.Simulation;

/// <summary>A moment of the tutorial started (direction true) or ended.</summary>
public abstract class FTUEProgressAction : BaseAction
{
    public string? ftueID { get; set; }
    public bool direction { get; set; }
    public int step { get; set; }

    public override void ResetAction()
    {
        ftueID = null;
        direction = false;
        step = 0;
    }
}

public class FTUEMomentUpdate : FTUEProgressAction;

/// <summary>The tutorial's progress was written to the preferences.</summary>
public class FTUEProgressSavedAction : BaseAction
{
    public override void ResetAction() { }
}
