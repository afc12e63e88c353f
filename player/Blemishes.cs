using System.Globalization;
using System.Text.RegularExpressions;
using Marrowby.UI;
using Vessick.Presentation;

namespace Headless;

/// <summary>Proofreads all that is drawn, also what a list has scrolled out of sight. Sizes are those of the design.</summary>
internal static partial class Blemishes
{
    private const float SmallestAtADesk = 11;

    /// <summary>The workbench is read by developers at a desk: its letters are small, and it shows ids.</summary>
    private static bool IsWorkbench => Canvas.DesignSize == Plovent.Tools.Workbench.DesignSize;

    /// <summary>Beyond this, ink lines are seen to go soft.</summary>
    private const float LargestStretch = 1.5f;

    public static List<string> Find(GameHost host)
    {
        var found = new List<string>();
        foreach (var drawn in host.Part<DrawOrder>().Things)
        {
            if (drawn.Alpha * drawn.Visual.Alpha < 0.5f)
                continue;
            var blemish = drawn.Visual switch
            {
                Label label => Of(label, IsCutOff(drawn), IsWorkbench ? SmallestAtADesk : TextLook.Smallest),
                Image image => Of(image, ScaleOf(drawn)),
                _ => null,
            };
            if (blemish is not null)
                found.Add($"{ScreenView.PlaceOf(drawn.Visual.Object)}: {blemish}");
        }
        return [.. found.Distinct()];
    }

    private static string? Of(Label label, bool isCutOff, float smallestText) => ScreenView.TextOf(label) switch
    {
        null => null,
        var text when !IsWorkbench && !IsPlayersName(label) && !text.StartsWith("https://", StringComparison.Ordinal) && Untranslated().IsMatch(label.Text.Contains('<') ? InlinePictures().Replace(text, "") : text) =>
            $"\"{text}\" is no text for a player",
        var text when label.Overflows => $"\"{text}\" does not fit its box",
        var text when CrowdsItsButton(label) => $"\"{text}\" is too wide for its button",
        var text when isCutOff => $"\"{text}\" reaches beyond the screen",
        var text when label.FittedSize < smallestText - 0.01f => string.Create(CultureInfo.InvariantCulture, $"\"{text}\" is only {label.FittedSize:0.#} high"),
        _ => null,
    };

    /// <summary>A price in a row takes the room that it needs, and pushes its coin over the rim.</summary>
    private static bool CrowdsItsButton(Label label) =>
        label.Object.Parent is { } row && row.Get<RowLayout>() is { } layout && row.FindAbove<StyledButton>() is not null
        && row.Children.Where(static part => part.Active).Sum(part => part.Get<Box>()!.Width + layout.Spacing) - layout.Spacing > row.Get<Box>()!.Width + 1;

    /// <summary>Players call themselves what they like.</summary>
    private static bool IsPlayersName(Label label) => label.Object.FindAbove<LeaderboardRowItem>()?.nameText == label;

    private static string? Of(Image image, float scale)
    {
        if (image.Sprite is not { } sprite)
            return null;
        if (sprite.Page is null)
            return $"the picture {sprite.Name} is missing";
        // A backdrop has to cover whatever the screen is.
        if (sprite.IsSoft || sprite.Page == Shapes.Solid.Page || image.Tiled || !sprite.Slices.IsEmpty || sprite.Size.X >= Canvas.DesignSize.X)
            return null;
        var pixels = (sprite.LargeCopy ?? sprite).Source;
        var stretch = scale * MathF.Min(image.PictureRect.Width / pixels.Width, image.PictureRect.Height / pixels.Height);
        return stretch > LargestStretch ? string.Create(CultureInfo.InvariantCulture, $"{sprite.Name} is blown up {stretch:0.0} times") : null;
    }

    /// <summary>The tower and lists may be scrolled out of sight; what else a panel says may not.</summary>
    private static bool IsCutOff(DrawnThing drawn)
    {
        if (drawn.Visual.Object.FindAbove<IPanel>() is null || drawn.Visual.Object.FindAbove<ScrollView>() is not null)
            return false;
        var area = drawn.Visual.LocalBounds.Transformed(ScreenView.PlaceOnScreen(drawn));
        return area.Left < -1 || area.Bottom < -1 || area.Right > Screen.Size.X + 1 || area.Top > Screen.Size.Y + 1;
    }

    private static float ScaleOf(DrawnThing drawn)
    {
        var design = Screen.Size / Canvas.DesignSize;
        return MathF.Sqrt(MathF.Abs(ScreenView.PlaceOnScreen(drawn).GetDeterminant())) / MathF.Min(design.X, design.Y);
    }

    /// <summary>A term, an id, a placeholder that nobody filled, or a number that is none.</summary>
    [GeneratedRegex(@"[A-Za-z]{3}/[A-Za-z]{2}|[a-z0-9]_[a-z0-9]|[{}]|\bNaN\b|∞")]
    private static partial Regex Untranslated();

    [GeneratedRegex(@"\([^ ]*\)")]
    private static partial Regex InlinePictures();
}
