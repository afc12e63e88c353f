/*
 * Puts fake ads on a canvas and passes each button press back to the code that asked for the
 * button. Two singletons, one in each namespace, hold a static list of drawers; a redraw destroys
 * the old canvas and runs the drawers against a new one, so a fake appears or vanishes by what its
 * drawer decides at that moment. Registering does not draw by itself: a Redraw has to follow.
 * FakeAdDrawing wraps this for a single fake, with one flag for being registered and one for being
 * up.
 */
using System.Collections;
using System.Numerics;

namespace Vessick.Networking
{
    /// <summary>The plain canvas on which a fake ad lets a tester choose how it ends.</summary>
    public sealed class FakeAdOverlay
    {
        /// <summary>
        /// Share of the screen height. The reported height and the drawn strip both come from it,
        /// so they agree: 1920 pixels give 288.
        /// </summary>
        public const float BannerShare = 0.15f;

        private const float FontShare = 0.035f;
        private const float FetchSeconds = 1;

        private readonly SceneObject _canvas;

        private FakeAdOverlay(SceneObject canvas) => _canvas = canvas;

        public static int BannerHeight => (int)(Screen.Size.Y * BannerShare);

        /// <summary>Empties the canvas of a host and has its fakes fill it anew.</summary>
        public static void Fill(Component host, Action<FakeAdOverlay>? fakes)
        {
            host.Object.Child("Fake ad")?.Destroy();
            var canvas = new SceneObject("Fake ad", host.Object).Add<Canvas>();
            (canvas.SortingLayer, canvas.SortingOrder) = (SortingLayers.Blocker, AdvertView.SortingOrder);
            fakes.Each(new FakeAdOverlay(canvas.Object));
        }

        /// <summary>A fake is there a second of game time after it was asked for.</summary>
        public static void Fetch(Action onFetched)
        {
            Routine.StartKept(Later());

            IEnumerator Later()
            {
                yield return Wait.Seconds(FetchSeconds);
                onFetched();
            }
        }

        /// <summary>Covers the screen in black and shares it out among buttons, from the top down.</summary>
        public void AddChoices(params (string Text, Action Press)[] choices)
        {
            // The plates leave gaps between them, and this cover catches the touches that land
            // there.
            _canvas.AddColor(new Color(0, 0, 0)).TakesTouches = true;
            // Escape would close the panel beneath, which waits for the outcome.
            _canvas.Add<KeySwallower>();
            // Three choices start at 0, 1/3 and 2/3 and are 1/3 high. Without the cast, integer
            // division would start them all at 0.
            for (var i = 0; i < choices.Length; i++)
                AddButton(choices[i].Text, (float)i / choices.Length, 1f / choices.Length, choices[i].Press);
        }

        /// <summary>
        /// Runs from 0.85 to the bottom edge, without the cover and key swallower of AddChoices, so
        /// the rest of the screen stays usable.
        /// </summary>
        public void AddBanner(Action press) => AddButton("Fake Banner Ad", 1 - BannerShare, BannerShare, press);

        /// <summary>
        /// Top and height are shares counted from the top, while anchors count from the bottom: top
        /// 0.85 and height 0.15 become anchors 0 and 0.15.
        /// </summary>
        private void AddButton(string text, float top, float height, Action press)
        {
            var plate = _canvas.AddColor(Palette.Grey.Shade).Fill(4, 4, 4, 4);
            plate.TakesTouches = true;
            plate.Object.Name = text;
            (plate.Box.AnchorMin, plate.Box.AnchorMax) = (new Vector2(0, 1 - top - height), new Vector2(1, 1 - top));
            var size = (int)(Screen.Size.X * FontShare) / Canvas.ScreenScale(Screen.Size);
            plate.Object.AddText(TextLook.Strong.At(size)).Fill().Text = text;
            plate.Object.Add<BaseButton>().onClickActions += press;
        }
    }

    /// <summary>Shows the fake rewarded ad.</summary>
    public class FakeAdManager : PersistentSingleton<FakeAdManager>
    {
        private static readonly HostLocal<Action<FakeAdOverlay>?> onGuiCalls = new();

        public static bool CreateManager()
        {
            if (!Exists)
                Utils.AutoInstantiate.FromScript<FakeAdManager>();
            if (!Exists)
                Log.Error("FakeAdManager failed to load!");
            return Exists;
        }

        /// <summary>
        /// Adding the same drawer twice would draw it twice, so callers remember the result. False
        /// means nothing was added, and a later call may try again.
        /// </summary>
        public static bool Register(Action<FakeAdOverlay> draw)
        {
            if (CreateManager())
                onGuiCalls.Value += draw;
            return Exists;
        }

        /// <summary>
        /// Removing a drawer that was never added changes nothing; the redraw then clears what it
        /// had put up.
        /// </summary>
        public static void UnRegister(Action<FakeAdOverlay> draw)
        {
            onGuiCalls.Value -= draw;
            Redraw();
        }

        public static void Redraw()
        {
            if (Exists)
                FakeAdOverlay.Fill(Instance, onGuiCalls.Value);
        }
    }
}

namespace Harrowdell.Ads
{
    /// <summary>Shows the other fake ads.</summary>
    public class FakeAdOnGUI : Harrowdell.Utils.PersistentSingleton<FakeAdOnGUI>
    {
        private static readonly HostLocal<Action<FakeAdOverlay>?> onGuiCalls = new();

        public static void Register(Action<FakeAdOverlay> draw)
        {
            if (Instance is null)
                GameHost.Current.Scenes.Kept.Add(nameof(FakeAdOnGUI)).Add<FakeAdOnGUI>();
            onGuiCalls.Value += draw;
        }

        public static void UnRegister(Action<FakeAdOverlay> draw)
        {
            onGuiCalls.Value -= draw;
            Redraw();
        }

        public static void Redraw()
        {
            if (Instance is { } host)
                FakeAdOverlay.Fill(host, onGuiCalls.Value);
        }
    }

    /// <summary>What one fake puts on that canvas while it is up.</summary>
    internal sealed class FakeAdDrawing(Action<FakeAdOverlay> draw)
    {
        private bool registered;
        private bool drawFakeAd;

        /// <summary>
        /// The flag is set first because Redraw runs Draw at once and reads it. Show(false) before
        /// the first Show(true) touches nothing, as there is no registration yet.
        /// </summary>
        public void Show(bool isUp)
        {
            drawFakeAd = isUp;
            if (isUp && !registered)
                FakeAdOnGUI.Register(Draw);
            registered |= isUp;
            if (registered)
                FakeAdOnGUI.Redraw();
        }

        /// <summary>
        /// Stays registered after hiding and then adds nothing, so showing again needs no second
        /// registration.
        /// </summary>
        private void Draw(FakeAdOverlay overlay)
        {
            if (drawFakeAd)
                draw(overlay);
        }
    }
}
