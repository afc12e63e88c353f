using SkiaSharp;

namespace Engine;

/// <summary>
/// Hands pictures over to where they are drawn from, a little in every frame, while other threads decode the next ones: no frame waits for
/// a page of pictures, and what is expected is there before it is seen.
/// </summary>
internal sealed class ComingPictures
{
    /// <summary>What a frame spends on it; the page that is under way then is finished.</summary>
    private const double MostSeconds = 0.006;

    private readonly List<(AtlasPage Page, int Halvings)> _expected = [];
    private readonly GameHost _host = GameHost.Current;

    /// <summary>Keeps pages as if they were shown already.</summary>
    public void Expect(List<(AtlasPage Page, int Halvings)> pages) => _expected.AddRange(pages.Distinct());

    public void Clear() => _expected.Clear();

    /// <summary>
    /// Goes on with the pages that a frame lacks, with the first pictures of its still groups, and then with what is expected; answers
    /// whether the frame can be drawn without waiting.
    /// </summary>
    public bool Bring(DrawList drawn, IDrawTarget target, SkiaPainter painter)
    {
        // Under a clock moved by hand nothing would be gained by waiting.
        if (_host.Clock is ManualClock)
            return true;
        var end = _host.Clock.RealSeconds + MostSeconds;
        var isReady = true;
        foreach (var page in drawn.Pages)
            isReady &= IsReady(page, target, end);
        for (var i = 0; isReady && i < drawn.Count; i++)
        {
            if (drawn[i].Still is not { IsNew: true } still)
                continue;
            isReady = _host.Clock.RealSeconds <= end;
            if (isReady)
                painter.PaintAhead(still, target.Begin());
        }
        // One by one: all at once would need twice the memory.
        for (var i = 0; isReady && i < _expected.Count && IsReady(_expected[i], target, end); i++) { }
        // A frame that has handed over a large page leaves the drawing to the next.
        return isReady && _host.Clock.RealSeconds <= end;
    }

    private bool IsReady((AtlasPage Page, int Halvings) copy, IDrawTarget target, double end)
    {
        if (copy.Page.Show(copy.Halvings))
            return true;
        if (!copy.Page.IsDecoded(copy.Halvings) || _host.Clock.RealSeconds > end)
            return false;
        copy.Page.Shader(target.Begin().Context as GRContext, copy.Halvings);
        return true;
    }
}
