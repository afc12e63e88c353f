using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Has everything that one camera shows drawn into the frame's list.</summary>
internal ref struct ViewRecorder(DrawList list, Brush brush, CameraView view, Vector2 screen)
{
    // The screen's own pixels count from the lower left corner, the graphics library's from the upper left.
    private readonly Matrix3x2 _screenToTarget = new(1, 0, 0, -1, 0, screen.Y);
    private readonly Matrix3x2 _worldToTarget = view.Camera is null ? default : view.Camera.WorldToScreenMatrix * new Matrix3x2(1, 0, 0, -1, 0, screen.Y);
    private MaskScope? _pictureMask;
    private Matrix3x2 _pictureMaskToTarget;
    private MaskScope? _clipOf;
    private SKRect _clip;

    public void Record(List<DrawnThing> things)
    {
        var hasPasses = view.Camera is { Passes.Count: > 0 };
        if (hasPasses)
            list.Add(DrawKind.BeginPasses, list.Screen).Camera = view.Camera;
        if (view.Camera?.Background is { } background)
            list.Add(DrawKind.Fill, list.Screen).Color = Brush.ToSkia(background, background.A);
        _clip = list.Screen;
        for (var i = view.First; i < view.End; i++)
            Draw(things[i]);
        SwitchMask(null, default);
        if (hasPasses)
            EndPasses(view.Camera!);
    }

    private void Draw(DrawnThing thing)
    {
        var toTarget = thing.Camera is null ? _screenToTarget : _worldToTarget;
        if (thing.Mask != _clipOf)
            SwitchMask(thing.Mask, toTarget);
        if (_clip.Width <= 0 || _clip.Height <= 0)
            return;
        brush.Begin(thing, toTarget, _clip);
        try
        {
            thing.Visual.Draw(brush);
        }
        catch (Exception exception)
        {
            // It would fail again in every frame.
            Log.Exception(exception);
            thing.Visual.IsEnabled = false;
        }
    }

    private void SwitchMask(MaskScope? mask, in Matrix3x2 toTarget)
    {
        _clipOf = mask;
        _clip = list.Screen;
        MaskScope? picture = null;
        for (var at = mask; at is not null; at = at.Outer)
        {
            var area = at.Area.Transformed(at.Place * toTarget);
            _clip = SKRect.Intersect(_clip, new SKRect(area.Left, area.Bottom, area.Right, area.Top));
            if (at.Picture is not null)
                picture ??= at;
        }
        if (picture == _pictureMask)
            return;
        if (_pictureMask is not null)
            brush.Mask(DrawKind.EndMask, _pictureMask, _pictureMaskToTarget);
        (_pictureMask, _pictureMaskToTarget) = (picture, toTarget);
        if (picture is not null)
            brush.Mask(DrawKind.BeginMask, picture, toTarget);
    }

    private readonly void EndPasses(Camera camera)
    {
        for (var i = 0; i < camera.Passes.Count; i++)
        {
            var isLast = i == camera.Passes.Count - 1;
            var command = list.Add(isLast ? DrawKind.EndPasses : DrawKind.Pass, list.Screen);
            command.Material = camera.Passes[i];
            command.MaterialVersion = command.Material.Version;
        }
    }
}
