using System.Collections;

namespace Vessick.Networking;

/// <summary>Tries to show a banner every few real seconds, until one is there.</summary>
internal sealed class BannerSearch
{
    private const float PauseSeconds = 3;

    private Routine? _routine;

    public void Start(Component owner, Func<bool> tryShow)
    {
        Stop();
        _routine = owner.StartRoutine(Search(tryShow));
    }

    public void Stop() => _routine?.Stop();

    private static IEnumerator Search(Func<bool> tryShow)
    {
        while (!tryShow())
            yield return Wait.RealSeconds(PauseSeconds);
    }
}
