using SkiaSharp;

namespace Engine;

/// <summary>The surfaces on which layers wait for their material. One that a picture used is kept for the next.</summary>
internal sealed class SpareSurfaces : IDisposable
{
    private readonly List<(SKSurface Surface, SKSize Size, bool WasUsed)> _spares = [];

    /// <summary>A clear surface, on the graphics card when another one is.</summary>
    public SKSurface Take(SKSurface like, SKSize size)
    {
        for (var i = 0; i < _spares.Count; i++)
        {
            var spare = _spares[i].Surface;
            if (_spares[i].Size != size || spare.Context?.Handle != like.Context?.Handle)
                continue;
            _spares.RemoveAt(i);
            spare.Canvas.ResetMatrix();
            spare.Canvas.Clear(SKColors.Transparent);
            return spare;
        }
        return SkiaPainter.NewSurface(like, size);
    }

    public void GiveBack(SKSurface surface) => _spares.Add((surface, surface.Canvas.DeviceClipBounds.Size, true));

    /// <summary>Forgets those that were not used since the last call.</summary>
    public void DropUnused()
    {
        for (var i = _spares.Count - 1; i >= 0; i--)
        {
            if (_spares[i].WasUsed)
            {
                _spares[i] = _spares[i] with { WasUsed = false };
                continue;
            }
            _spares[i].Surface.Dispose();
            _spares.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var spare in _spares)
            spare.Surface.Dispose();
        _spares.Clear();
    }
}
