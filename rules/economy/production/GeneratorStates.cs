/*
 * Provides the two states in which no cycle runs: before purchase and after a finished cycle. They
 * hold no data and only report fixed answers, so entering, leaving and refreshing the timer do
 * nothing. ProduceState moves a collector to WaitToCollectState when its timer ends.
 */
namespace Plovent.Implementation;

/// <summary>Not bought yet.</summary>
public class WaitToBuyState : IWaitToBuyState
{
    public string generatorStateType => "WaitToBuy";
    public bool canBuy => true;
    public bool canIncrementGeneratorUnit => false;
    public bool canCollect => false;
    public bool canAutomate => false;
    public float progress => 0;

    public void Enter(IBaseCollectorEntity entity, IGeneratorState? previousState)
    {
    }

    public void Exit(IGeneratorState? nextState)
    {
    }

    public void RefreshTimer()
    {
    }
}

/// <summary>A cycle is over and its earnings wait for the player.</summary>
public class WaitToCollectState : IWaitToCollectState
{
    public string generatorStateType => "WaitToCollect";
    public bool canBuy => false;
    public bool canIncrementGeneratorUnit => true;
    public bool canCollect => true;
    public bool canAutomate => true;
    /// <summary>
    /// Matches the 1 that ProduceState sets at its end, so progress does not jump when the state
    /// changes.
    /// </summary>
    public float progress => 1;

    public void Enter(IBaseCollectorEntity entity, IGeneratorState? previousState)
    {
    }

    public void Exit(IGeneratorState? nextState)
    {
    }

    public void RefreshTimer()
    {
    }
}
