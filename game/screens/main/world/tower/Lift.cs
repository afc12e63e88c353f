using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The lift: dark until the first room has light, then always on its way to somebody.</summary>
public class Lift : Component, IInjectable
{
    private const float SecondsPerFloor = 0.9f;

    [Stored] public Image[] cabin = [];
    [Stored] public SceneObject passenger = null!;
    [Stored] public Color lightOff;

    private IActionService? _actionService;
    private IStartup? _startup;
    private IEntityResolver? _entityResolver;
    private Routine? _run;

    /// <summary>How many half storeys it serves.</summary>
    public int Floors { get; set; } = 1;

    public static Vector2 StopAt(int floor) => new(0, floor * TowerFrame.HalfStorey + 110);

    public void Inject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<BuyGeneratorStateAction>(OnBuyGenerator, 500);
        if (_startup is not null)
            _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
    }

    protected override void Destroyed()
    {
        _actionService?.Unsubscribe<BuyGeneratorStateAction>(OnBuyGenerator);
        if (_startup is not null)
            _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
    }

    private void OnBuyGenerator(BuyGeneratorStateAction action) => Light(true);

    /// <summary>In every tower it begins at the bottom.</summary>
    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        StopRoutine(_run);
        _run = null;
        Tweens.Kill(Object);
        Object.LocalPosition = StopAt(0);
        Light(Array.Exists(_entityResolver!.ResolveAll<IGeneratorEntity>(), static room => room.IsBought()));
    }

    private void Light(bool isOn)
    {
        passenger.Active = isOn;
        foreach (var part in cabin)
            part.ColorTo(isOn ? Color.White : lightOff, 0.4f);
        if (isOn)
            _run ??= StartRoutine(Run());
    }

    private IEnumerator Run()
    {
        var floor = 0;
        while (true)
        {
            yield return Wait.Seconds(EngineRandom.Range(4f, 9f));
            var next = EngineRandom.Range(0, Floors);
            var seconds = SecondsPerFloor * Math.Abs(next - floor);
            floor = next;
            yield return Object.LocalMoveTo(StopAt(floor), seconds).Eased(Ease.InOutSine);
        }
    }
}
