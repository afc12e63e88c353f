using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Has everything that the cameras show drawn into a frame's list.</summary>
internal sealed class Recorder
{
    private readonly Brush _brush = new();
    private readonly List<OpenScope> _open = [];
    private DrawList _list = null!;
    private List<DrawnThing> _things = null!;
    private float _designPixel;
    private SKRect _picture;

    /// <summary>What something else covers wholly is left out, unless it is asked for.</summary>
    public void Record(DrawOrder order, DrawList list, bool withCovered = false)
    {
        var screen = Screen.Size;
        list.Begin(screen);
        _list = list;
        _designPixel = Canvas.ScreenScale(screen);
        _brush.IsScreenSmall = AtlasPage.HalvingsFor(_designPixel) > 0;
        var views = order.Views;
        _things = order.List;
        // Whatever lies behind something that covers the whole screen costs nothing, even if it moves.
        var (firstView, firstThing) = withCovered ? (0, views[0].First) : FindCover(views, new Rect(0, 0, screen.X, screen.Y));
        for (var i = firstView; i < views.Count; i++)
            Record(views[i], i == firstView ? firstThing : views[i].First, new Matrix3x2(1, 0, 0, -1, 0, screen.Y));
    }

    /// <summary>Writes down all that lies below an object as it would look at some scale, whether or not it can be seen now.</summary>
    public void Rehearse(SceneObject below, float scale, DrawList list)
    {
        list.BeginApart();
        foreach (var visual in below.FindAllBelow<Visual>(includeInactive: true))
        {
            _brush.Begin(list, new DrawnThing { Visual = visual, PixelSize = visual.PixelSize }, Matrix3x2.CreateScale(scale), list.Screen, alpha: 1);
            visual.Draw(_brush);
        }
    }

    private (int View, int Thing) FindCover(List<CameraView> views, in Rect screen)
    {
        for (var view = views.Count - 1; view >= 0; view--)
        {
            if (views[view].Camera is { Background.A: >= 1 })
                return (view, views[view].First);
            if (views[view].Camera is { Passes.Count: > 0 } or { PictureAspect: not null })
                continue;
            for (var i = views[view].End - 1; i >= views[view].First; i--)
                if (_things[i].Visual.IsSolid && _things[i].Covers(screen))
                    return (view, i);
        }
        return (0, views[0].First);
    }

    /// <summary>The screen's own pixels count from the lower left corner, those that are drawn from the upper left.</summary>
    private void Record(in CameraView view, int first, in Matrix3x2 screenToTarget)
    {
        var passes = view.Camera?.Passes;
        // It lies in the middle, so it is the same whichever way y points.
        _picture = view.Camera is { PictureAspect: not null } framed ? SKRectI.Round(framed.Picture.ToSkia()) : _list.Screen;
        if (_picture != _list.Screen && view.Camera?.Background is { } around)
            _list.Add(DrawKind.Fill, _list.Screen, _list.Screen).Color = Brush.ToSkia(around);
        for (var i = 0; i < passes?.Count; i++)
            if (passes[i].HasEffect)
                _list.BeginLayer();
        if (view.Camera?.Background is { } background)
            _list.Add(DrawKind.Fill, _picture, _picture).Color = Brush.ToSkia(background);

        var worldToTarget = view.Camera is null ? screenToTarget : view.Camera.WorldToScreenMatrix * screenToTarget;
        for (var i = first; i < view.End; i++)
        {
            Draw(i, _things[i].Camera is null ? screenToTarget : worldToTarget);
        }
        CloseAllBut(null);

        for (var i = 0; i < passes?.Count; i++)
            if (passes[i].HasEffect)
                EndLayer(passes[i], _picture);
    }

    private void Draw(int index, in Matrix3x2 worldToTarget)
    {
        var thing = _things[index];
        CloseAllBut(thing.Scope);
        Open(thing.Scope, index, worldToTarget);
        var (clip, alpha, toTarget) = _open.Count > 0 ? (_open[^1].Clip, _open[^1].Alpha, _open[^1].ToTarget) : (_picture, 1, worldToTarget);
        if (clip.Width <= 0 || clip.Height <= 0 || alpha <= 0)
            return;
        var material = thing.Visual.Material is { HasEffect: true } effect ? effect : null;
        if (material is not null)
            _list.BeginLayer();
        _brush.Begin(_list, thing, toTarget, clip, alpha);
        try
        {
            thing.Visual.Draw(_brush);
        }
        catch (Exception exception)
        {
            // It would fail again in every frame.
            Log.Exception(exception);
            thing.Visual.IsEnabled = false;
        }
        if (material is not null)
            EndLayer(material, thing.Visual.LocalBounds.Transformed(PlaceOf(thing.Visual.Object.WorldMatrix, toTarget)).ToSkia());
    }

    private void EndLayer(Material material, in SKRect area)
    {
        if (_list.EndLayer(SKColors.White, material.Reach * _designPixel) is not { } end)
            return;
        if (_picture != _list.Screen && !_list.IsApart)
            end.Clip = _picture;
        var time = material.Program.LivesOn ? (float)(GameTime.RealSeconds % 600) : 0;
        end.Effect = new LayerEffect(material, material.Version, area, _designPixel, time);
    }

    /// <summary>Closes the groups and masks that a scope does not lie in.</summary>
    private void CloseAllBut(DrawScope? scope)
    {
        while (_open.Count > 0 && scope?.IsWithin(_open[^1].Scope) != true)
        {
            var last = _open[^1];
            _open.RemoveAt(_open.Count - 1);
            if (last.Around is not null)
                EndStill(last);
            if (!last.HasLayer || _list.EndLayer(Brush.White(last.LayerAlpha)) is not { } end)
                continue;
            if (last.Scope is { Picture: { } mask, Area: { } area })
            {
                Brush.Mask(end, mask.Sprite, area, PlaceOf(last.Scope.Place, last.ToTarget));
                _list.Need(end);
            }
        }
    }

    /// <summary>Opens the groups and masks that a thing lies in, from the outside.</summary>
    private void Open(DrawScope? scope, int thing, in Matrix3x2 worldToTarget)
    {
        if (scope is null || (_open.Count > 0 && _open[^1].Scope == scope))
            return;
        Open(scope.Outer, thing, worldToTarget);
        var (clip, alpha, toTarget) = _open.Count > 0 ? (_open[^1].Clip, _open[^1].Alpha, _open[^1].ToTarget) : (_picture, 1, worldToTarget);
        var opened = new OpenScope { Scope = scope, Clip = clip, Alpha = alpha, LayerAlpha = 1, ToTarget = toTarget };
        if (scope.Area is { } area)
            opened.Clip = SKRect.Intersect(clip, area.Transformed(PlaceOf(scope.Place, toTarget)).ToSkia());
        if (scope.Still is { } still && !_list.IsApart)
            BeginStill(still, ref opened);
        if (scope.Group is { } group)
            opened.Alpha *= group.Alpha;
        // Things that fade together fade as one picture; a single thing needs none.
        var fades = scope.Group is not null && opened.Alpha is > 0 and < 1
            && thing + 1 < _things.Count && _things[thing + 1].Scope?.IsWithin(scope) == true;
        if (fades)
            (opened.Alpha, opened.LayerAlpha) = (1, opened.Alpha);
        opened.HasLayer = fades || scope.Picture is not null;
        if (opened.HasLayer)
            _list.BeginLayer();
        _open.Add(opened);
    }

    /// <summary>What follows is drawn around the group's own place, wherever that is.</summary>
    private void BeginStill(StillGroup still, ref OpenScope opened)
    {
        var place = opened.Scope.Place * opened.ToTarget;
        opened.At = new SKPoint(MathF.Round(place.M31), MathF.Round(place.M32));
        if (opened.Alpha <= 0 || !still.IsSeen(opened.Clip, opened.At, place))
        {
            opened.Clip = SKRect.Empty;
            return;
        }
        (opened.Around, opened.ClipAround, opened.LayerAlpha) = (_list, opened.Clip, opened.Alpha);
        _list = still.Begin();
        (opened.Clip, opened.Alpha) = (_list.Screen, 1);
        opened.ToTarget *= Matrix3x2.CreateTranslation(-place.M31, -place.M32);
    }

    private void EndStill(in OpenScope closed)
    {
        closed.Around!.Pages.AddRange(_list.Pages);
        _list = closed.Around;
        var still = closed.Scope.Still!;
        var (bounds, version) = still.End();
        if (bounds.IsEmpty)
            return;
        bounds.Offset(closed.At);
        var command = _list.Add(DrawKind.Still, closed.ClipAround, bounds);
        (command.Still, command.StillVersion, command.Color) = (still, version, Brush.White(closed.LayerAlpha));
    }

    private Matrix3x2 PlaceOf(in Matrix3x2 world, in Matrix3x2 toTarget) => _list.IsApart ? StillGroup.Settle(world * toTarget) : world * toTarget;

    private struct OpenScope
    {
        public DrawScope Scope;
        public SKRect Clip;
        public float Alpha;
        public bool HasLayer;
        public float LayerAlpha;
        public Matrix3x2 ToTarget;

        /// <summary>The list that goes on when a group that is drawn apart ends, and where in it the group lies.</summary>
        public DrawList? Around;
        public SKRect ClipAround;
        public SKPoint At;
    }
}
