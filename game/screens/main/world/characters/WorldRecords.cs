namespace Vessick.Presentation;

/// <summary>How much a card gives to one group of modifiers.</summary>
public readonly record struct ModifierGroupAmount(string modifierGroup, double amount);

/// <summary>A card as the world knows it.</summary>
public readonly record struct UpgradeableCurrencyInfo(
    string entityId, string rarityId, bool obtained, ModifierGroupAmount[] modifierAmounts, bool isGenerator, string modifierId);

/// <summary>Whether a room shows a hand, and the hand's picture.</summary>
[Record]
public class AssignedWorkerValues
{
    [Stored] private bool display;
    [Stored] private Sprite? workerSprite;

    public bool Display => display;
    public Sprite? WorkerSprite => workerSprite;
}

/// <summary>What moves in a room while nothing happens, and when it is collected from.</summary>
[Record]
public class SimulationAnimations
{
    [Stored] private MotionClip? collect;
    [Stored] private MotionClip? idle;

    public MotionClip? Collect => collect;
    public MotionClip? Idle => idle;
}
