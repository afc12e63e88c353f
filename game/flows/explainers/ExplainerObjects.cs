using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the panel that explains a feature. It is as high as its pictures and its text need.</summary>
internal static class ExplainerObjects
{
    public static void AddTo(SceneObject dialogs)
    {
        var dialog = dialogs.AddDialog<ExplainerPanel>(width: 940, hasCross: true);
        var (panel, body) = dialog;
        panel.titleLocalize = dialog.Title.Localize;
        // The frame with its corners stands around what follows.
        foreach (var part in body.Children)
            part.GetOrAdd<LayoutElement>().IsIgnored = true;
        var column = body.Add<ColumnLayout>();
        column.Spacing = 30;
        column.Padding = new SliceMargins(38, 76, 38, 90);
        column.Alignment = new Vector2(0.5f, 1);
        body.Add<ContentFitter>();

        panel.topExplainerImage = body.AddShowcase(Palette.Brass);
        panel.topExplainerImageLayoutElement = panel.topExplainerImage.Object.Add<LayoutElement>();
        var text = body.AddText(TextLook.Message, "").Sized(792, 0);
        text.Get<LayoutElement>()!.PreferredHeight = null;
        text.Object.Add<ContentFitter>();
        panel.descriptionLocalize = text.Get<Localize>();
        panel.bottomExplainerImage = body.AddShowcase(Palette.Blue);
        panel.bottomExplainerImageLayoutElement = panel.bottomExplainerImage.Object.Add<LayoutElement>();
        panel.confirmButton = body.AddButton(ButtonKind.Primary, "UIStatic/ExplainerPanel/GotIt", textSize: 66).Sized(540, 144);
    }
}
