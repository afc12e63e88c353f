/*
 * Lays out one pill per currency in a row, each with an icon and a fixed amount as text.
 */
using System.Numerics;

namespace Engine.Sample;

/// <summary>The bar of amounts at the top.</summary>
internal static class Hud
{
    public static void Build(SceneObject canvas)
    {
        var bar = canvas.Box("hud").At(new Vector2(0.5f, 1), new Vector2(0, -18), new Vector2(1040, 68));
        var row = bar.Object.Add<RowLayout>();
        row.Spacing = 16;
        row.Alignment = new Vector2(0, 0.5f);
        // The first name also picks the icon's picture. Three pills of 280 and two gaps of 16 take
        // 872 of the bar's 1040.
        foreach (var (currency, amount) in new[] { ("lumen", "1.24M"), ("cogs", "348"), ("prisms", "85") })
        {
            var pill = bar.Object.Picture(currency, "ui/panel-hud");
            pill.Box.Size = new Vector2(280, 68);
            pill.Object.Picture("icon", $"ui/currency-{currency}").Box.At(new Vector2(0, 0.5f), new Vector2(-4, 0), new Vector2(76, 76));
            // The left margin keeps the amount clear of the icon, which is 76 wide.
            pill.Object.Text(amount, Kit.Amount, TextAlign.Left).Box.Fill(left: 84, right: 16);
        }
    }
}
