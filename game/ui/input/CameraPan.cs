using System.Numerics;

namespace Marrowby.UI;

/// <summary>Moves the world's camera with the finger or the wheel, within bounds made from what stands in the world.</summary>
public class CameraPan : RegisteredHolmBehaviour, IInjectable, IScrollHandler, IPointerClickHandler
{
    private const float SlowestSpeed = 0.001f;
    private const float Nothing = 1e-10f;

    // Of the way that the wheel asked for, each second takes this much (as a power of e).
    private const float WheelGlide = 14;

    /// <summary>The world objects whose pictures make up the bounds.</summary>
    [Stored] public SceneObject[] boundsIncludedObjects = [];
    [Stored] public Vector3 boundsPadding;

    /// <summary>A negative part means no limit.</summary>
    [Stored] public Vector3 maxBoundsExtents = new(-1);

    /// <summary>Where the camera stands after a load run.</summary>
    [Stored] public SceneObject? defaultCameraPosition;

    /// <summary>How wide the rubber band at the edges is.</summary>
    [Stored] public Vector2 elasticSize;

    /// <summary>Seconds in which the camera springs back, roughly.</summary>
    [Stored] public float elasticity = 0.1f;

    /// <summary>The share of the speed that is left after a second.</summary>
    [Stored] public float decelerationRate = 0.135f;
    [Stored] public bool lockHorizontal = true;
    [Stored] public bool lockVertical;

    /// <summary>World units that one notch of the wheel moves.</summary>
    [Stored] public float scrollTest = 1;

    private readonly CameraBounds _bounds = new();
    private Camera? _mainCamera;
    private IActionService? _actionService;
    private IStartup? _startup;
    private Vector2 _velocity;
    private Vector2 _previousPosition;
    private float _currentScrollDelta;
    private bool _wasDragging;

    /// <summary>A click on the world itself, in world coordinates.</summary>
    public event Action<Vector2>? OnTouch;

    public bool IsTweening => _mainCamera is not null && (Tweens.IsTweened(_mainCamera) || Tweens.IsTweened(_mainCamera.Object));

    /// <summary>Where the camera stands; writing it ends all movement.</summary>
    public Vector2 Point
    {
        get => _mainCamera?.Object.LocalPosition ?? Vector2.Zero;
        set
        {
            CancelAllMovement();
            MoveCamera(value);
        }
    }

    public void Setup(Camera mainCamera) => _mainCamera = mainCamera;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        if (_startup is not null)
            _actionService?.Subscribe<AsyncLoadCompleteAction>(MoveCameraToDefaultPosition, _startup, 500);
    }

    public void CancelAllMovement()
    {
        KillZoom();
        KillMove();
        ResetVelocity();
        _currentScrollDelta = 0;
    }

    public void KillMove()
    {
        if (_mainCamera is not null)
            Tweens.Kill(_mainCamera.Object);
    }

    public void KillZoom()
    {
        if (_mainCamera is not null)
            Tweens.Kill(_mainCamera);
    }

    public void MoveTo(Vector2 point, float duration) => Move(point, duration, MoveCamera);

    /// <summary>Moves up or down only, no further than where it can stay, and reports its arrival; a later move cancels it silently.</summary>
    public void MoveTo(Vector2 point, float duration, Action? onComplete)
    {
        if (_mainCamera is not null)
            Move(point - CalculateOffset(point), duration, to => MoveCamera(new Vector2(Point.X, to.Y)), onComplete);
    }

    public void MoveCameraToDefaultPosition()
    {
        if (_mainCamera is not null && defaultCameraPosition is not null)
            _mainCamera.Object.Position = defaultCameraPosition.Position;
    }

    public void ResetVelocity() => _velocity = Vector2.Zero;

    /// <summary>Measures the world anew; call it when something was built into it.</summary>
    public void UpdateCameraBounds()
    {
        _bounds.Enclose(Object.Position, boundsIncludedObjects, boundsPadding, maxBoundsExtents);
        MoveCameraToDefaultPosition();
    }

    public void OnScroll(PointerEvent pointer) => _currentScrollDelta += pointer.Scroll.Y * scrollTest * TimeScale.Current;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_mainCamera is not null && !pointer.IsDragging)
            OnTouch.Each(_mainCamera.ScreenToWorld(pointer.Position));
    }

    protected override void Deinitialise()
    {
        _mainCamera = null;
        if (_startup is not null)
            _actionService?.Unsubscribe<AsyncLoadCompleteAction>(MoveCameraToDefaultPosition, _startup);
        _actionService = null;
        base.Deinitialise();
    }

    protected override void Update()
    {
        if (_mainCamera is null)
            return;
        var point = Point;
        if (IsTweening)
        {
            (_previousPosition, _velocity, _wasDragging, _currentScrollDelta) = (point, Vector2.Zero, false, 0);
            return;
        }
        if (!InputHandler.Exists)
        {
            PloventLog.LogError("No InputHandler exists, unable to track touch");
            return;
        }
        var seconds = GameTime.UnscaledDelta;
        var isTouching = ReadTouches(ref point, out var drag);
        if (isTouching)
        {
            _currentScrollDelta = 0;
            Drag(point, drag, seconds);
        }
        else if (_currentScrollDelta != 0)
        {
            Scroll(point, seconds);
        }
        else
        {
            Release(point, seconds);
        }
    }

    /// <summary>Whether the world is touched, and how far the fingers dragged it, in pixels. A paused world does not follow.</summary>
    private bool ReadTouches(ref Vector2 point, out Vector2 drag)
    {
        var input = InputHandler.Instance;
        var (isTouching, dragging) = (false, 0);
        drag = Vector2.Zero;
        for (var i = 0; i < input.TouchCount; i++)
        {
            var touch = input.GetTouch(i);
            isTouching |= touch.Valid;
            if (!touch.Valid || !touch.Dragging)
                continue;
            dragging++;
            drag += touch.DeltaPosition * TimeScale.Current;
        }
        if (dragging == 0)
            return isTouching;
        drag /= dragging;
        if (lockHorizontal)
            (drag.X, point.X) = (0, defaultCameraPosition?.Position.X ?? point.X);
        else if (lockVertical)
            (drag.Y, point.Y) = (0, defaultCameraPosition?.Position.Y ?? point.Y);
        return isTouching;
    }

    private void Drag(Vector2 point, Vector2 drag, float seconds)
    {
        // First to where the finger really holds the world, then as far as the rubber band lets the camera follow.
        var seen = CalculateOffset(point);
        var held = point - seen + new Vector2(
            lockHorizontal ? 0 : CameraBounds.RubberDeltaInverse(seen.X, elasticSize.X),
            lockVertical ? 0 : CameraBounds.RubberDeltaInverse(seen.Y, elasticSize.Y));
        held += ScreenDeltaToWorldDelta(drag);
        var overshoot = CalculateOffset(held);
        point = held - overshoot + new Vector2(
            lockHorizontal ? 0 : CameraBounds.RubberDelta(overshoot.X, elasticSize.X),
            lockVertical ? 0 : CameraBounds.RubberDelta(overshoot.Y, elasticSize.Y));
        MoveCamera(point);
        if (!_wasDragging)
            _velocity = Vector2.Zero;
        if (seconds > 0)
            _velocity = Vector2.Lerp(_velocity, (point - _previousPosition) / seconds, MathF.Min(1, seconds * 10));
        (_wasDragging, _previousPosition) = (true, point);
    }

    private void Scroll(Vector2 point, float seconds)
    {
        var axis = lockVertical ? Vector2.UnitX : Vector2.UnitY;
        // The way ends where the world does: the camera comes to rest there and does not run into it.
        _currentScrollDelta -= Vector2.Dot(axis, CalculateOffset(point + axis * _currentScrollDelta));
        var step = _currentScrollDelta * (1 - MathF.Exp(-WheelGlide * seconds));
        if (MathF.Abs(_currentScrollDelta) < 0.01f)
            step = _currentScrollDelta;
        _currentScrollDelta -= step;
        point += axis * step;
        MoveCamera(point);
        (_velocity, _wasDragging, _previousPosition) = (Vector2.Zero, false, point);
    }

    private void Release(Vector2 point, float seconds)
    {
        var offset = CalculateOffset(point);
        (_wasDragging, _previousPosition) = (false, point);
        if (offset.LengthSquared() < Nothing && _velocity.LengthSquared() < Nothing)
        {
            _velocity = Vector2.Zero;
            return;
        }
        if (!lockHorizontal)
            point.X = Glide(point.X, offset.X, ref _velocity.X, seconds);
        if (!lockVertical)
            point.Y = Glide(point.Y, offset.Y, ref _velocity.Y, seconds);
        MoveCamera(point);
        _previousPosition = point;
    }

    /// <summary>Springs back into the allowed area, or goes on ever more slowly within it.</summary>
    private float Glide(float at, float offset, ref float velocity, float seconds)
    {
        if (seconds <= 0)
            return at;
        if (offset != 0)
            return SmoothDamp(at, at - offset, ref velocity, elasticity, seconds);
        velocity *= MathF.Pow(decelerationRate, seconds);
        if (MathF.Abs(velocity) < SlowestSpeed)
            velocity = 0;
        return at + velocity * seconds;
    }

    /// <summary>One step of a critically damped spring: it comes to rest at the target without swinging past it.</summary>
    private static float SmoothDamp(float at, float target, ref float velocity, float smoothSeconds, float seconds)
    {
        var rate = 2 / MathF.Max(0.0001f, smoothSeconds);
        var left = MathF.Exp(-rate * seconds);
        var distance = at - target;
        var pull = (velocity + rate * distance) * seconds;
        velocity = (velocity - rate * pull) * left;
        return target + (distance + pull) * left;
    }

    private Vector2 CalculateOffset(Vector2 point) => _bounds.OffsetOf(point, elasticSize, _mainCamera!);

    /// <summary>The camera moves against the finger, so that the world stays under it.</summary>
    private Vector2 ScreenDeltaToWorldDelta(Vector2 delta) => delta * (-2 * _mainCamera!.OrthographicSize / Screen.Size.Y);

    private void Move(Vector2 point, float duration, Action<Vector2> step, Action? onComplete = null)
    {
        KillMove();
        if (_mainCamera is null)
            return;
        var tween = Tweens.To(() => Point, step, point, duration).On(_mainCamera.Object);
        if (onComplete is not null)
            tween.OnComplete(onComplete);
        if (duration <= 0)
            tween.Complete();
    }

    private void MoveCameraToDefaultPosition(AsyncLoadCompleteAction action) => MoveCameraToDefaultPosition();

    private void MoveCamera(Vector2 point) => _mainCamera!.Object.LocalPosition = point;
}
