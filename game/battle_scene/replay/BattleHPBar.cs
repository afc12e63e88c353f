using System.Numerics;

namespace Vessick.Presentation;

public enum BattleHPBarVisibility
{
    OPAQUE = 0,
    TRANSPARENT = 1,
    HIDDEN = 2,
}

/// <summary>A fighter's health. What was lost or gained shows for a moment as a ghost, and a notch stands for every so many points.</summary>
public class BattleHPBar : Component
{
    [Stored] public Box healthObjectRectTransform = null!;
    [Stored] public Image healthFill = null!;
    [Stored] public Image healthGhostFill = null!;
    [Stored] public Image outline = null!;
    [Stored] public CanvasGroup canvasGroup = null!;
    [Stored] public float healthGhostDuration;
    [Stored] public float healthFillEaseTime;
    [Stored] public float healthGhostFillEaseTime;
    [Stored] public float outlineFlashTime;
    [Stored] public Ease healthEase;
    [Stored] public Ease healthGhostEase;
    [Stored] public int segmentHealth = 100;
    [Stored] public Image segmentTemplate = null!;
    [Stored] public Color outlineFlashColour = Color.White;
    [Stored] public float transparentAlpha;
    [Stored] public float healthbarModifierScaleFactor = 0.1f;
    [Stored] public float newSegmentPositionPercentThreshold = 0.95f;

    private readonly List<Image> dividers = [];
    private Color? originalOutlineColour;
    private float? _originalWidth;
    private Sequence? _change;
    private int? lastHealth;

    public void SetupHPBar(int health, int maxHealth)
    {
        originalOutlineColour ??= outline.Color;
        UpdateHealth(health, maxHealth, 1);
        CleanupDividers();
        var segments = (int)MathF.Round((float)maxHealth / segmentHealth);
        // Many are thin, or they would cover the colour between them.
        var thickness = Math.Min(segmentTemplate.Box.SizeDelta.X, healthObjectRectTransform.SizeDelta.X / segments / 4);
        for (var i = 1; i <= segments; i++)
        {
            var share = health == 0 ? 0 : Math.Clamp((float)i * segmentHealth / health, 0, 1);
            if (share > newSegmentPositionPercentThreshold)
                continue;
            var divider = Template.Instantiate(segmentTemplate, outline.Object);
            // By its anchors, so that it keeps its share while the bar widens.
            (divider.Box.AnchorMin, divider.Box.AnchorMax) = (new Vector2(share, 0), new Vector2(share, 1));
            (divider.Box.AnchoredPosition, divider.Box.SizeDelta) = (Vector2.Zero, new Vector2(thickness, 0));
            divider.Object.Active = true;
            dividers.Add(divider);
        }
    }

    /// <summary>The first value is only noted.</summary>
    public void UpdateHealth(int health, int maxHealth, float speedMultiplier)
    {
        if (lastHealth is { } before && before != health)
            AnimateHealthBar(health < before, (float)health / maxHealth, speedMultiplier);
        lastHealth = health;
    }

    /// <summary>Who is stronger in this battle than elsewhere has a wider bar.</summary>
    public void SetHPBarSize(float maxModifiedHealth, float baseHealth, float resizeTime)
    {
        var bar = healthObjectRectTransform;
        _originalWidth ??= bar.SizeDelta.X;
        Tweens.Kill(bar);
        bar.SizeTo(bar.SizeDelta with { X = _originalWidth.Value * (1 + maxModifiedHealth / baseHealth * healthbarModifierScaleFactor) }, resizeTime).Eased(Ease.OutQuart);
    }

    public void SetVisibility(BattleHPBarVisibility visibility)
    {
        if (!Enum.IsDefined(visibility))
            return;
        Object.Active = visibility != BattleHPBarVisibility.HIDDEN;
        canvasGroup.Alpha = visibility switch { BattleHPBarVisibility.OPAQUE => 1, BattleHPBarVisibility.TRANSPARENT => transparentAlpha, _ => 0 };
    }

    public void CleanupDividers()
    {
        foreach (var divider in dividers)
            divider.Object.Destroy();
        dividers.Clear();
    }

    public void CleanupHPBar() => CleanupDividers();

    private void AnimateHealthBar(bool isLoss, float share, float speedMultiplier)
    {
        _change?.Kill(complete: true);
        _change = new Sequence(this) { Speed = speedMultiplier };
        SetupHPTween(_change, isLoss, share);
        SetupOutlineFlashTween(_change, outline, originalOutlineColour ?? outline.Color);
        foreach (var divider in dividers)
            SetupOutlineFlashTween(_change, divider, segmentTemplate.Color);
    }

    private void SetupHPTween(Sequence change, bool isLoss, float share)
    {
        var (first, second) = isLoss ? (healthFill, healthGhostFill) : (healthGhostFill, healthFill);
        change.Append(first.FillTo(share, healthFillEaseTime).Eased(healthEase))
            .Interval(healthGhostDuration)
            .Append(second.FillTo(share, healthGhostFillEaseTime).Eased(healthGhostEase));
    }

    private void SetupOutlineFlashTween(Sequence change, Image image, Color original)
    {
        var half = outlineFlashTime / 2;
        change.Insert(0, image.ColorTo(outlineFlashColour, half).Eased(Ease.InOutQuad))
            .Insert(half, image.ColorTo(original, half).Eased(Ease.InOutQuad));
    }
}
