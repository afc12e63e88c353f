namespace Vessick.Presentation;

/// <summary>A lesson on something that only rooms which run by themselves can use. It waits for the first of them.</summary>
[Record]
public class AutomationLessonFlowItemData : CompositeFTUEFlowItemData
{
    public override bool IsDue(IResolver resolver) => base.IsDue(resolver) && resolver.Resolve<IGeneratorService>().HasActiveAutomatedGenerator();
}
