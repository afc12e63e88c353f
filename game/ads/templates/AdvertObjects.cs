/*
 * Builds an advert as a small stage play and starts its timeline. Add lays out the pieces while
 * the theatre is inactive, switches it on and starts a sequence: the figure walks in, the slogan
 * pops up, the figure acts while the guest arrives, the small print fades in and both take a bow.
 * Sequence and skeletons are set to unscaled time, or the frozen clock would hold them. The caller
 * gets the theatre and the fill of the bar, which nothing here moves.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Builds the puppet theatre with one advert in it, and lets the show begin. All of it runs while the game's time stands still.</summary>
internal static class AdvertObjects
{
    private const float FloorLine = 505;
    private const float WalkSeconds = 1.1f;
    /// <summary>
    /// This and the times below count from the start of the show, not from the step before.
    /// SmallPrintAt - ActAt is also the length of the guest's walk: 3.4 - 2.6 = 0.8 seconds.
    /// </summary>
    private const float SloganAt = 1.2f;
    private const float ActAt = 2.6f;
    private const float SmallPrintAt = 3.4f;
    private const float BowAt = 4.6f;

    public static (SceneObject Theatre, Image Bar) Add(SceneObject parent, AdvertData advert, Action close)
    {
        var theatre = new SceneObject("Advert", parent) { Active = false };
        var canvas = theatre.Add<Canvas>();
        (canvas.SortingLayer, canvas.SortingOrder) = (SortingLayers.Blocker, AdvertView.SortingOrder);
        theatre.Add<KeySwallower>().Back = close;
        theatre.AddColor(Palette.NightWell).TakesTouches = true;
        AddCurtains(theatre);
        var front = theatre.AddArea("Theatre");
        front.Get<Box>()!.At(new Vector2(0.5f), Vector2.Zero, Canvas.DesignSize);

        var stage = front.AddArea("Stage").Place(40, 520, 1000, 560);
        // Cuts off what lies outside the stage, which is 1000 wide, so the puppets can start
        // beyond its edges, at 1120 and -140.
        stage.Add<RectMask>();
        // The order of adding is the depth: the puppets come after the furniture and before the
        // front layer, and so walk between them.
        AddLayer("back");
        AddLayer("furniture");
        var guest = AddPuppet(stage, advert.guest, 1120, 0.8f);
        var figure = AddPuppet(stage, advert.figure, -140, 0.95f);
        guest.Flip = true;
        AddLayer("front");
        front.AddPicture("ads/advert_frame").Fill();

        var terms = $"Advert/{advert.room}/";
        front.AddText(TextLook.Title.At(84).In(Palette.Red.Shade) with { Outline = 0, Drop = 0 }, terms + "Shop").Place(210, 278, 660, 112);
        var slogan = front.AddText(TextLook.Title.At(80).In(Palette.Lamp.Light), terms + "Slogan").Place(110, 1250, 860, 250);
        var smallPrint = front.AddText(TextLook.Quiet.At(36), terms + "SmallPrint").Place(110, 1520, 860, 60);
        var bar = front.AddBar(BarKind.Episode).Place(140, 1740, 800, 44);
        front.AddText(TextLook.Quiet, "Advert/Hint").Place(60, 1800, 960, 50);
        var cross = front.AddCloseButton().Place(952, 40, 88, 88).Widen(140);
        cross.Object.Name = "CloseAdvert";
        cross.onClickActions += close;
        // Slogan and small print start at nothing, so that the sequence can grow the one and fade
        // in the other.
        slogan.Object.LocalScale = Vector2.Zero;
        smallPrint.Alpha = 0;
        theatre.Active = true;

        // The parents are moved, not the figures, so that each shadow goes along. Starting at -140
        // and moving by 140 + standsAt, the figure ends at standsAt; the guest goes from 1120 to
        // 820.
        var walker = figure.Object.Parent!;
        var visitor = guest.Object.Parent!;
        new Sequence(theatre)
            .Insert(0, walker.LocalMoveXTo(walker.LocalPosition.X + 140 + advert.standsAt, WalkSeconds).Eased(Ease.Linear))
            .CallAt(WalkSeconds, () => figure.Set("talk", loop: true))
            .CallAt(SloganAt, static () => AudioManager.PlayOneShot("UI_Notice"))
            .Insert(SloganAt, slogan.Object.ScaleTo(1, 0.3f).Eased(Ease.OutBack))
            .CallAt(ActAt, () => figure.Set(advert.act, loop: true))
            .Insert(ActAt, visitor.LocalMoveXTo(visitor.LocalPosition.X - 300, SmallPrintAt - ActAt).Eased(Ease.Linear))
            .CallAt(SmallPrintAt, () => guest.Set("talk", loop: true))
            .Insert(SmallPrintAt, smallPrint.FadeTo(1, 0.4f))
            .CallAt(BowAt, () =>
            {
                figure.Set("victory", loop: true);
                guest.Set("victory", loop: true);
            })
            .Unscaled();
        return (theatre, bar.fill!);

        void AddLayer(string layer) => stage.AddPicture($"rooms/{advert.room}/{layer}").Fill();
    }

    /// <summary>In wide windows they hang beside the stage.</summary>
    private static void AddCurtains(SceneObject theatre)
    {
        var (width, height) = (Canvas.DesignSize.X, 2 * Canvas.DesignSize.Y);
        // Each curtain is 2 widths wide and centred 1.5 widths out, so it reaches from 0.5 to 2.5
        // widths: its inner edge meets the edge of the design area.
        foreach (var side in new[] { -1, 1 })
            theatre.AddPattern("ads/curtain").PlaceAt(0.5f, 0.5f, 1.5f * side * width, 0, 2 * width, height);
        theatre.AddDusk();
        // Added after the dusk, to lie over it. Each line is 8 wide with its centre at width / 2 +
        // 4, so it begins right at the curtain's inner edge.
        foreach (var side in new[] { -1, 1 })
            theatre.AddColor(Palette.Ink).PlaceAt(0.5f, 0.5f, side * (width / 2 + 4), 0, 8, height);
    }

    private static Skeleton AddPuppet(SceneObject stage, string id, float x, float scale)
    {
        var place = new SceneObject("Puppet", stage).Place(x, FloorLine, 0, 0);
        place.AddPicture("shadow").PlaceAt(0.5f, 0.5f, 0, 0, 160 * scale, 30 * scale);
        var figure = new SceneObject("Figure", place) { LocalScale = new Vector2(scale) }.Add<Skeleton>();
        (figure.Data, figure.StartAnimation, figure.IsUnscaled) = (Engine.Assets.System.Find("figure:" + id) as SkeletonData, "walk", true);
        return figure;
    }
}
