namespace Vessick.Presentation;

/// <summary>The fights in front of the rooms are still to come: until then their parts stand still and answer at once.</summary>
public abstract class QuietCombatPart : ISimulatorListener, IWorkerListener
{
    public virtual void Configure(ISimulatorResponses responses) { }

    public virtual void Cleanup(ISimulatorResponses responses) { }

    public virtual void Configure(IWorkerResponses responses) { }

    public virtual void Cleanup(IWorkerResponses responses) { }
}

/// <summary>The fight in front of a room that is collected by hand.</summary>
public class GeneratorCollectionCombatSequence : QuietCombatPart;

/// <summary>The fight in front of an automated room.</summary>
public class GeneratorAutomationCombatSequence : QuietCombatPart;

/// <summary>Leads from the one fight to the other when a room is automated.</summary>
public class GeneratorAutomationTransition : QuietCombatPart;

/// <summary>A figure of the world that can fight.</summary>
public abstract class CombatCharacter : Component
{
    [Stored] public Skeleton? animator;
    [Stored] public string[] idleAnimations = [];
    [Stored] public string[] blockAnimations = [];
    [Stored] public string[] basicAttackAnimations = [];
    [Stored] public CombatCharacterBeamInEffect? beamInEffect;

    public CombatCharacterBeamInEffect? BeamInEffect => beamInEffect;

    public void BeamIn() => beamInEffect?.PlayEffect();
}

/// <summary>The fighting side of a worker.</summary>
public class GarvanCombatCharacter : CombatCharacter;

/// <summary>The boss who guards a room.</summary>
public class BossCombatCharacter : CombatCharacter;
