using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Shakes a camera. It is out of its place only while a frame is drawn, so whoever moves it meanwhile notices nothing.</summary>
public static class CameraShake
{
    /// <summary>The magnitude is in world units; every frame tells the share of the time that has passed.</summary>
    public static IEnumerator Run(Camera camera, float magnitude, float seconds, Action<float>? progress = null)
    {
        for (var time = 0f; time < seconds; time += GameTime.Delta)
        {
            var offset = new Vector2(EngineRandom.Range(-magnitude, magnitude), EngineRandom.Range(-magnitude, magnitude));
            camera.Object.Position += offset;
            progress?.Invoke(time / seconds);
            try
            {
                yield return Wait.EndOfFrame;
            }
            finally
            {
                camera.Object.Position -= offset;
            }
            yield return Wait.Frame;
        }
    }
}
