/*
 * Works out the lamp's way past the rooms and moves the point it follows. Configure builds a queue
 * of positions from the room locators, puts the target on the first and aims at the second; after
 * that each UpdatePath call advances a cycle of moving, letting the visible lamp catch up, and
 * resting. When the queue runs out, the profile calls the completion callback. The variants differ
 * only in how the target moves.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Where the lamp's way passes a room.</summary>
public class FloatingAdPathLocator : Component
{
    /// <summary>How far beside the room the way begins or ends, in units: out of sight.</summary>
    private const float EndDistance = 2;

    [Stored] public SceneObject leftPathLocator = null!;
    [Stored] public SceneObject rightPathLocator = null!;

    public Vector2 GetPathPosition(bool endPoint)
    {
        // A room without a generator view counts as left. An end point lies 2 units outward: x = 5
        // becomes 7 on the right and 3 on the left.
        var isRight = Get<WorldGeneratorView>()?.generatorAlignment == GeneratorAlignment.Right;
        var beyond = !endPoint ? 0 : isRight ? EndDistance : -EndDistance;
        return (isRight ? rightPathLocator : leftPathLocator).Position + new Vector2(beyond, 0);
    }
}

/// <summary>Leads the point that the lamp follows along a path, for one appearance.</summary>
public abstract class FloatingAdMovementProfile
{
    protected FloatingAdConfiguration _config;
    protected SceneObject _moveTarget = null!;
    protected FloatingVideoAdDirectionalMotion _floatingVfx = null!;
    /// <summary>
    /// Points still ahead; the one being approached has already been taken out into nextPosition.
    /// </summary>
    protected Queue<Vector2> path = [];
    protected Vector2 nextPosition;

    private Action? _onPathComplete;

    public void Configure(FloatingAdConfiguration config, SceneObject moveTarget, FloatingVideoAdDirectionalMotion floatingVfx, Action onPathComplete)
    {
        (_config, _moveTarget, _floatingVfx) = (config, moveTarget, floatingVfx);
        _onPathComplete += onPathComplete;
        // Comes last, as building the path reads the configuration. With no rooms to visit, the
        // completion callback runs inside this call.
        Initialise();
    }

    public abstract void UpdatePath();

    public virtual void DeInitialise() => (_config, _onPathComplete) = (default, null);

    protected abstract Queue<Vector2> GenerateObjectPath();

    protected virtual void Initialise()
    {
        path = GenerateObjectPath();
        if (path.TryDequeue(out var first))
            _moveTarget.Position = first;
        SetNextPosition();
    }

    protected virtual void SetNextPosition()
    {
        // An empty queue sets nextPosition to zero, so from then on it is no longer a point of the
        // path.
        if (path.TryDequeue(out nextPosition))
            return;
        PathComplete();
        _onPathComplete?.Invoke();
    }

    protected virtual void PathComplete() { }
}

/// <summary>Goes up or down past some rooms at an even speed, and rests at each.</summary>
public class DefaultFloatingAdMovementProfile : FloatingAdMovementProfile
{
    private const float ArrivalDistance = 0.01f;
    /// <summary>
    /// Multiple of the lamp's radius: with a radius of 0.5 it has arrived within 0.55 units.
    /// </summary>
    private const float OrbArrivalRadii = 1.1f;

    private MovementState _movementState;
    private float waitTimeLeft;

    private enum MovementState { Moving = 0, WaitingForVfx = 1, WaitingAtWaypoint = 2 }

    /// <summary>
    /// Distance for this frame: 0.02 s at speed 3 gives 0.06 units. The Lerp variant reads the same
    /// number as a fraction of the way left.
    /// </summary>
    protected float Step => GameTime.Delta * _config.floatingAdData.MoveSpeed;

    public override void UpdatePath()
    {
        switch (_movementState)
        {
            case MovementState.Moving:
                Move();
                // The tolerance is for the Lerp variant, which closes in on the point without
                // landing exactly on it.
                if (Vector2.Distance(_moveTarget.Position, nextPosition) <= ArrivalDistance)
                    _movementState = MovementState.WaitingForVfx;
                break;
            case MovementState.WaitingForVfx:
                WaitForVfx();
                break;
            default:
                WaitAtWaypoint();
                break;
        }
    }

    protected override Queue<Vector2> GenerateObjectPath()
    {
        // A battle switches off all rooms at once; a room that is off by itself belongs to another episode.
        var locators = GameHost.Current.Scenes.FindAll<FloatingAdPathLocator>()
            .Where(static locator => locator.Object.Active).OrderBy(static locator => locator.Object.Position.Y).ToList();
        // Sorted from low to high, so reversing sends the lamp downwards.
        if (EngineRandom.Range(0, 2) == 0)
            locators.Reverse();
        var length = Math.Min(locators.Count, _config.floatingAdData.MaxPathLength);
        // No active rooms, or a limit of zero, gives an empty path; indexing the first room below
        // would fail.
        if (length <= 0)
            return [];
        // The start goes no higher than Count - length, so the range stays inside the list: 6
        // rooms and a length of 4 allow at most 2.
        var visited = locators.GetRange(EngineRandom.Range(0, locators.Count - length), length);
        // Three rooms make five points: out of sight beside the first, the three rooms, then out
        // of sight beside the last.
        return new([visited[0].GetPathPosition(true), .. visited.Select(static locator => locator.GetPathPosition(false)), visited[^1].GetPathPosition(true)]);
    }

    protected override void SetNextPosition()
    {
        base.SetNextPosition();
        _movementState = MovementState.Moving;
    }

    protected virtual void Move()
    {
        var way = nextPosition - _moveTarget.Position;
        // Landing on the point within one step prevents overshooting, and also avoids normalizing
        // a zero vector, which would give NaN.
        _moveTarget.Position = way.Length() <= Step ? nextPosition : _moveTarget.Position + Vector2.Normalize(way) * Step;
    }

    protected virtual void WaitForVfx()
    {
        // The visible lamp can trail the target, so the rest starts only once the lamp itself is
        // close.
        if (Vector2.Distance(_floatingVfx.VfxObjectPosition, nextPosition) > _floatingVfx.Radius * OrbArrivalRadii)
            return;
        waitTimeLeft = EngineRandom.Range(_config.floatingAdData.MinWaitAtWaypointTime, _config.floatingAdData.MaxWaitAtWaypointTime);
        _movementState = MovementState.WaitingAtWaypoint;
    }

    protected virtual void WaitAtWaypoint()
    {
        waitTimeLeft -= GameTime.Delta;
        // An empty queue means this is the end point out of sight, where no rest is needed.
        if (waitTimeLeft <= 0 || path.Count == 0)
            SetNextPosition();
    }
}

/// <summary>Sets off quickly and slows down towards each room.</summary>
public class LerpFloatingAdMovementProfile : DefaultFloatingAdMovementProfile
{
    /// <summary>
    /// Covers a share of the remaining way: with a step of 0.1, 4 units shrink to 3.6, then 3.24.
    /// The clamp keeps a long frame from passing the point.
    /// </summary>
    protected override void Move() => _moveTarget.Position = Vector2.Lerp(_moveTarget.Position, nextPosition, Math.Clamp(Step, 0, 1));
}

public static class FloatingAdMovementProfileCreator
{
    /// <summary>
    /// Any other key gives the even-speed profile. A new object is made each time, because a
    /// profile holds the state of one path.
    /// </summary>
    public static FloatingAdMovementProfile RetrieveMovementProfile(string key) =>
        key == "LerpMovementProfile" ? new LerpFloatingAdMovementProfile() : new DefaultFloatingAdMovementProfile();
}
