namespace Plovent.Implementation;

/// <summary>Something about a modifier changed. Its listeners hear every action of this family.</summary>
public abstract class ModifierAction : BaseAction
{
    public IModifier modifier { get; set; } = null!;

    public override void ResetAction() => modifier = null!;
}

public class ModifierRegisteredAction : ModifierAction
{
    public ModifierRegisteredAction() => _typesToDispatchAs = [typeof(ModifierRegisteredAction), typeof(ModifierAction)];
}

public class ModifierUnregisteredAction : ModifierAction
{
    public ModifierUnregisteredAction() => _typesToDispatchAs = [typeof(ModifierUnregisteredAction), typeof(ModifierAction)];
}

/// <summary>A modifier counts differently than before.</summary>
public abstract class ModifierChangedAction : ModifierAction
{
    protected ModifierChangedAction() => _typesToDispatchAs = [typeof(ModifierChangedAction), typeof(ModifierAction)];
}

/// <summary>A modifier began or ceased to count.</summary>
public class ModifierToggledAction : ModifierChangedAction
{
    public ModifierToggledAction() =>
        _typesToDispatchAs = [typeof(ModifierToggledAction), typeof(ModifierChangedAction), typeof(ModifierAction)];

    public bool active { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        active = false;
    }
}

/// <summary>A modifier moved to another of its amounts.</summary>
public class ModifierIndexChangedAction : ModifierChangedAction
{
    public ModifierIndexChangedAction() =>
        _typesToDispatchAs = [typeof(ModifierIndexChangedAction), typeof(ModifierChangedAction), typeof(ModifierAction)];

    public int previousIndex { get; set; }
    public int newIndex { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        previousIndex = 0;
        newIndex = 0;
    }
}
