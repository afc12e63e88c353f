namespace Marrowby.UIFlow;

/// <summary>A trigger of the game; it subscribes when it is injected.</summary>
public interface IIdleGameFlowTrigger : IFlowTrigger, IInjectable;

public interface IIdleGameTriggerCondition : ITriggerCondition, IInjectable;

public interface IIdleGameFlowItem : IFlowItem, IInjectable;
