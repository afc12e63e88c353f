using System.Collections;

namespace Vessick.Common;

/// <summary>Runs several routines side by side and, yielded by another one, waits for all of them.</summary>
public class WaitAll : IEnumerator
{
    private readonly Action<float>? _onProgress;
    private readonly int _totalToLoad;
    private int _numLoaded;

    /// <summary>The progress is the share of routines that have finished.</summary>
    public WaitAll(Component? owner, Action<float>? onProgress, params IReadOnlyCollection<IEnumerator>? routines)
    {
        _onProgress = onProgress;
        _totalToLoad = routines?.Count ?? 0;
        if (!owner.IsAlive() || !owner.IsActiveAndEnabled)
        {
            Log.Error($"WaitAll unable to yield when associated HolmBehaviour {(owner.IsAlive() ? "is disabled" : "null")}.");
            _numLoaded = _totalToLoad;
            return;
        }
        foreach (var routine in routines ?? [])
            owner.StartRoutine(Run(routine));
    }

    public bool keepWaiting => _numLoaded < _totalToLoad;

    object? IEnumerator.Current => null;

    bool IEnumerator.MoveNext() => keepWaiting;

    void IEnumerator.Reset() => throw new NotSupportedException();

    private IEnumerator Run(IEnumerator routine)
    {
        yield return routine;
        _numLoaded++;
        _onProgress?.Invoke((float)_numLoaded / _totalToLoad);
    }
}
