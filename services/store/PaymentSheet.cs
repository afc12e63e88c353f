using System.Numerics;

namespace Services;

/// <summary>The store's own question, above everything and plainly not a part of the game. The game stands still while it is read.</summary>
public sealed class PaymentSheet : Component
{
    private const float Width = 960;

    private static readonly Color Ink = Color.Parse("#202327");
    private static readonly Color Quiet = Color.Parse("#5E646C");
    private static readonly Color Accent = Color.Parse("#1E6B52");

    private Action? _cancel;

    internal static void Show(StoreProduct product, Action pay, Action cancel)
    {
        var root = GameHost.Current.Scenes.Active.Add(nameof(PaymentSheet));
        var canvas = root.Add<Canvas>();
        (canvas.SortingLayer, canvas.SortingOrder) = (SortingLayers.Blocker, 900);
        var sheet = root.Add<PaymentSheet>();
        sheet._cancel = cancel;

        AddPlate(root, "Shade", Color.Black.WithAlpha(0.7f)).Get<Box>()!.Fill(-20, -20, -20, -20);
        var paper = AddPlate(root, "Sheet", Color.White);
        paper.Get<Box>()!.At(new Vector2(0.5f), Vector2.Zero, new Vector2(Width, 900));
        AddText(paper, Say("Title"), 32, Quiet, 44, 50, TextAlign.Left);
        Put(AddPlate(paper, "Line", Color.Parse("#D8DBDF")), 112, 3);
        AddText(paper, Texts.Find("Store/Product/" + product.ProductId) ?? product.ProductId, 44, Ink, 146, 70, TextAlign.Left).Box.Width = Width - 340;
        paper.Children[^1].Get<Box>()!.AnchoredPosition -= new Vector2(110, 0);
        AddText(paper, product.LocalizedPriceString, 44, Ink, 146, 70, TextAlign.Right);
        Put(AddPlate(paper, "Notice", Color.Parse("#E5F3EC")), 256, 280);
        AddText(paper, Say("PlayMoney"), 54, Accent, 276, 240, TextAlign.Center).Box.Width = Width - 180;
        AddButton(paper, "Pay", Accent, Color.White, 584).Clicked = () => sheet.Answer(pay);
        AddButton(paper, "Cancel", Color.Parse("#ECEEF0"), Ink, 728).Clicked = () => sheet.Answer(cancel);
    }

    protected override void Enabled() => TimeScale.Pause(this);

    protected override void Disabled() => TimeScale.Release(this);

    protected override void Update()
    {
        if (Input.WasBackPressed && _cancel is not null)
            Answer(_cancel);
    }

    private static string Say(string term) => Texts.Find("Store/Sheet/" + term) ?? term;

    private static SceneObject AddPlate(SceneObject parent, string name, Color color)
    {
        var place = new SceneObject(name, parent);
        place.Add<Box>();
        var plate = place.Add<Image>();
        (plate.Sprite, plate.Color) = (Shapes.Solid, color);
        return place;
    }

    private static void Put(SceneObject thing, float top, float height) =>
        thing.GetOrAdd<Box>().At(new Vector2(0.5f, 1), new Vector2(0, -top - height / 2), new Vector2(Width - 120, height), new Vector2(0.5f));

    private static Label AddText(SceneObject parent, string text, float size, Color color, float top, float height, TextAlign align)
    {
        var place = new SceneObject("Text", parent);
        Put(place, top, height);
        var label = place.Add<Label>();
        (label.Style, label.Align, label.Text) = (new TextStyle { Font = "Nunito-Bold", Size = size, LineHeight = size * 1.25f, Color = color }, align, text);
        return label;
    }

    private static Button AddButton(SceneObject paper, string name, Color color, Color textColor, float top)
    {
        var place = AddPlate(paper, name, color);
        Put(place, top, 120);
        AddText(place, Say(name), 42, textColor, 0, 120, TextAlign.Center);
        return place.Add<Button>();
    }

    private void Answer(Action answer)
    {
        Object.Active = false;
        Object.Destroy();
        answer();
    }
}
