namespace Vessick.Presentation;

/// <summary>Whether a room shows a hand, and the hand's picture.</summary>
[Record]
public class AssignedWorkerValues
{
    [Stored] private bool display;
    [Stored] private Sprite? workerSprite;

    public bool Display => display;
    public Sprite? WorkerSprite => workerSprite;
}
