using System.Numerics;

namespace Engine;

/// <summary>Tells the layout above what its object wants; what is not set is asked of the content.</summary>
public sealed class LayoutElement : Component
{
    [Stored] private float? _preferredWidth;
    [Stored] private float? _preferredHeight;
    [Stored] private float _flexible;
    [Stored] private bool _isIgnored;

    public float? PreferredWidth { get => _preferredWidth; set => Layouts.Set(Object, ref _preferredWidth, value); }

    public float? PreferredHeight { get => _preferredHeight; set => Layouts.Set(Object, ref _preferredHeight, value); }

    /// <summary>The share of the room to spare, along the line, that the object takes.</summary>
    public float Flexible { get => _flexible; set => Layouts.Set(Object, ref _flexible, value); }

    /// <summary>The layout leaves the object alone.</summary>
    public bool IsIgnored { get => _isIgnored; set => Layouts.Set(Object, ref _isIgnored, value); }
}

/// <summary>Makes its box as large as its content: a label's text, a layout's children.</summary>
public sealed class ContentFitter : LayoutPart
{
    [Stored] private bool _fitsWidth;
    [Stored] private bool _fitsHeight = true;
    [Stored] private float _maxWidth = float.PositiveInfinity;

    public bool FitsWidth { get => _fitsWidth; set => Set(ref _fitsWidth, value); }

    public bool FitsHeight { get => _fitsHeight; set => Set(ref _fitsHeight, value); }

    /// <summary>A text is broken before it gets wider than this.</summary>
    public float MaxWidth { get => _maxWidth; set => Set(ref _maxWidth, value); }

    internal override void Apply()
    {
        if (Box.Of(Object) is not { } box)
            return;
        var width = FitsWidth ? _maxWidth : box.Width;
        var size = Layouts.ContentSize(Object, width);
        box.Size = new Vector2(FitsWidth ? MathF.Min(size.X, width) : box.Width, FitsHeight ? size.Y : box.Height);
    }
}
