using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Madam Ledger in her balloon: she comes to the terrace when she has something to offer.</summary>
internal static class TraderObjects
{
    private static readonly AnimatorTable Flight = new AnimatorTable()
        .Bool("tradeAvailable")
        .State("Away", entered: static animator => animator.Object.Child("Balloon")!.Active = false)
        .State("Arrive", new MotionClip("Arrive", 2.4f)
            .Show("Balloon", (0, true))
            .Move<SceneObject>("Balloon", SetX, Ease.OutCubic, (0, 520), (2.4f, 0))
            .Move<SceneObject>("Balloon", SetY, Ease.OutQuad, (0, -240), (2.4f, 0)))
        .State("Hover", new MotionClip("Hover", 5, ClipWrap.Loop)
            .Show("Balloon", (0, true))
            .Move<SceneObject>("Balloon", SetX, Ease.InOutSine, (0, 0), (1.6f, 10), (4, -8), (5, 0))
            .Move<SceneObject>("Balloon", SetY, Ease.InOutSine, (0, 0), (2.5f, 16), (5, 0)))
        .State("Leave", new MotionClip("Leave", 1.8f)
            .Move<SceneObject>("Balloon", SetX, Ease.InCubic, (0, 0), (1.8f, 620))
            .Move<SceneObject>("Balloon", SetY, Ease.InQuad, (0, 0), (1.8f, 420)))
        .Go("Away", "Arrive", "tradeAvailable")
        .GoAtEnd("Arrive", "Hover")
        .Go("Hover", "Leave", "!tradeAvailable")
        .Go("Arrive", "Leave", "!tradeAvailable")
        .GoAtEnd("Leave", "Away");

    public static SceneObject AddTo(SceneObject tower)
    {
        var place = new SceneObject("Trader", tower);
        var canvas = new SceneObject("Canvas", place) { LocalPosition = new Vector2(136, -104) / WorldSprite.PixelsPerUnit }.Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.SortingOrder = -5;
        canvas.Box.Size = Vector2.Zero;
        var sky = canvas.Object;
        var animator = sky.Add<StateAnimator>();
        animator.Table = Flight;
        var trader = sky.Add<TradeProvider>();
        trader.animator = animator;

        var balloon = TowerObjects.Point("Balloon", sky);
        var figure = new SceneObject("Madam Ledger", balloon) { LocalScale = new Vector2(0.27f) }.Add<Skeleton>();
        figure.Data = Engine.Assets.System.Find("figure:madam_ledger") as SkeletonData;
        figure.Flip = true;
        figure.Object.Add<BalloonDress>();

        // The whole balloon can be pressed, not only the sign on it.
        var button = balloon.AddPlate<StyledButton>("button-round", "Trade", "button-round").PlaceAt(0.5f, 0.5f, -76, 50, 84, 84);
        button.Object.AddArea("Reach").Add<Touchable>().PlaceAt(0.5f, 0.5f, 76, 90, 180, 300);
        button.face!.Object.AddPicture("icon-swap").Fill(8, 2, 8, 2);
        trader.tradeButton = button;
        return place;
    }

    private static void SetX(SceneObject o, float x) => o.LocalPosition = o.LocalPosition with { X = x };

    private static void SetY(SceneObject o, float y) => o.LocalPosition = o.LocalPosition with { Y = y };
}
