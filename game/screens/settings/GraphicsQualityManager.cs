/*
 * Lowers the drawing resolution of phones when the singleton initialises. The level is derived
 * first, from the platform and its memory, and then turned into a target density to which the
 * screen is scaled. High leaves the screen alone and is given only to devices that aren't phones.
 */
using System.Globalization;
using System.Numerics;
using Services;

namespace Vessick.Presentation;

/// <summary>Has a phone draw no more dots than its memory is good for. A desktop draws all of them.</summary>
public class GraphicsQualityManager : AutoPersistentSingleton<GraphicsQualityManager>
{
    public const int LowQualityDPI = 250;
    public const int MediumQualityDPI = 350;

    private const int MostMegabytesOfLow = 4099;

    public enum QualityLevel
    {
        Low = 0,
        Medium = 1,
        High = 2,
    }

    public QualityLevel qualityLevel { get; private set; } = QualityLevel.High;

    public static void Init() => AutoInstantiateOnBeforeSceneLoad();

    protected override void Initialise()
    {
        base.Initialise();
        qualityLevel = DetermineQualityLevelByEnv();
        ApplyQualityLevel(qualityLevel);
    }

    private static QualityLevel DetermineQualityLevelByEnv()
    {
        if (!Platform.Current.IsPhone)
            return QualityLevel.High;
        // Missing or unreadable memory figures leave isKnown false and end in Medium, as does a
        // figure of zero or less. The bound is inclusive: 4099 gives Low, 4100 Medium.
        var isKnown = long.TryParse(Platform.Current.QueryMemory()?.GetValueOrDefault(IPlatform.TotalMemoryKey), CultureInfo.InvariantCulture, out var megabytes);
        return isKnown && megabytes is > 0 and <= MostMegabytesOfLow ? QualityLevel.Low : QualityLevel.Medium;
    }

    private static void ApplyQualityLevel(QualityLevel level)
    {
        if (level != QualityLevel.High)
            AdjustScreenResolutionByDPI(level == QualityLevel.Low ? LowQualityDPI : MediumQualityDPI);
        Log.Info($"{nameof(GraphicsQualityManager)} Quality level applied: {level}");
    }

    private static void AdjustScreenResolutionByDPI(int target)
    {
        var (density, before) = (Platform.Current.DotsPerInch, Screen.Size);
        if (density == 0)
        {
            Log.Info("GraphicsQualityManager Screen dpi is not available so cannot adjust resolution.");
            return;
        }
        if (density < target)
        {
            Log.Info($"{nameof(GraphicsQualityManager)} Screen resolution not adjusted becuase native screen dpi is already lower than target dpi: {target}");
            return;
        }
        // Both sides shrink by the same factor, which keeps the shape apart from the fractions cut
        // off by the casts. At 420 dots per inch and a target of 350, 1080 x 2400 becomes 900 x
        // 2000. The check above rules out enlarging; a density equal to the target keeps the size.
        var (width, height) = ((int)(before.X * target / density), (int)(before.Y * target / density));
        Screen.Info.Resize(new Vector2(width, height));
        Log.Info($"{nameof(GraphicsQualityManager)} Screen dimensions changed from: {before.X} x {before.Y}, DPI: {density} to: {width} x {height}, DPI: {target}");
    }
}
