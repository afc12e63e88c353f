using System.Collections;
using System.Numerics;

namespace Marrowby.UI;

public enum ToggleState
{
    On = 0,
    Off = 1,
}

/// <summary>Something that a tap opens and closes.</summary>
public interface IToggleable
{
    ToggleState State { get; }
    Action<IToggleable, ToggleState>? onToggled { get; set; }
    void Toggle();
}

/// <summary>A small text that opens on a tap and closes by itself, or when another one opens.</summary>
public class Tooltip : Component, IToggleable
{
    private const string Active = "tooltipActive";
    private const float EdgeMargin = 16;

    private static readonly Vector2 Padding = new(64, 52);
    private static readonly HostLocal<Tooltip?> Opened = new();

    /// <summary>Draws the tooltip above what lies beside it, however deep it stands in the tree.</summary>
    [Stored] public bool overrideSortOrder;
    [Stored] public int sortOrder;
    [Stored] public float toolTipAutoCloseTime = 2;
    [Stored] public StateAnimator? animator;
    [Stored] public Label? title;
    [Stored] public Label? description;

    /// <summary>What is shown. It moves aside when it would stick out of the screen; its arrow stays where it points.</summary>
    [Stored] public Box? bubble;
    [Stored] public Box? arrow;

    private Routine? _autoClose;
    private float? _widest;

    public ToggleState State { get; private set; } = ToggleState.Off;
    public Action<IToggleable, ToggleState>? onToggled { get; set; }

    public void SetText(string titleString, string descriptionString)
    {
        if (title is not null)
        {
            title.Text = titleString;
            title.Object.Active = titleString.Length > 0;
        }
        if (description is not null)
            description.Text = descriptionString;
        if (State == ToggleState.On)
            FitToText();
    }

    public void Say(string term)
    {
        SetText("", QvTranslation.Get(term));
        Toggle();
    }

    /// <summary>A double click opens it and does not close it again.</summary>
    public void Toggle()
    {
        if (State == ToggleState.Off || !Input.IsDoubleClick)
            Switch();
    }

    protected override void Created()
    {
        if (!overrideSortOrder)
            return;
        var canvas = Object.GetOrAdd<Canvas>();
        if (Canvas.RootOf(Object.Parent) is not { } outer)
            return;
        canvas.OverrideSorting = true;
        canvas.SortingLayer = outer.SortingLayer;
        canvas.SortingOrder = sortOrder;
    }

    /// <summary>Switched off while it is open, it is closed when it comes back: its time to close by itself is lost.</summary>
    protected override void Disabled()
    {
        if (State == ToggleState.On)
            Switch();
    }

    private void Switch()
    {
        StopRoutine(_autoClose);
        _autoClose = null;
        State = State == ToggleState.Off ? ToggleState.On : ToggleState.Off;
        animator?.SetBoolAndEnable(Active, State == ToggleState.On);
        PanelManager.onPanelShown -= GiveWay;
        var other = Opened.Value;
        Opened.Value = State == ToggleState.On ? this : other == this ? null : other;
        if (State == ToggleState.On)
        {
            if (other is { State: ToggleState.On })
                other.Toggle();
            PanelManager.onPanelShown += GiveWay;
            // What it belongs to may stand mirrored; a text must not.
            if (Object.WorldMatrix.GetDeterminant() < 0)
                Object.LocalScale *= new Vector2(-1, 1);
            FitToText();
            KeepOnScreen();
            _autoClose = StartRoutine(CloseLater());
        }
        onToggled?.Invoke(this, State);
    }

    /// <summary>A tooltip draws above its whole canvas, and would stand on a dialog that opens meanwhile.</summary>
    private void GiveWay(IPanel panel)
    {
        if (State == ToggleState.On)
            Switch();
    }

    /// <summary>It is never wider than it was built.</summary>
    private void FitToText()
    {
        if (bubble is null || description is null)
            return;
        var box = Object.GetOrAdd<Box>();
        var room = (_widest ??= box.Width) - Padding.X;
        var (head, text) = (title is { Text.Length: > 0 } ? title.PreferredSize(room) : Vector2.Zero, description.PreferredSize(room));
        box.Size = new Vector2(MathF.Max(head.X, text.X), head.Y + text.Y) + Padding;
    }

    private void KeepOnScreen()
    {
        if (bubble is null || Canvas.RootOf(Object) is not { Space: CanvasSpace.Screen } canvas)
            return;
        // Where the bubble would lie unmoved: it may still be shrunk by its animation.
        var (middle, reach) = (canvas.Object.WorldToLocal(Object.LocalToWorld(Vector2.Zero)).X, Object.GetOrAdd<Box>().Width / 2 + EdgeMargin);
        var room = canvas.Box.LocalRect;
        var aside = Math.Clamp(middle, room.Left + reach, MathF.Max(room.Left + reach, room.Right - reach)) - middle;
        bubble.AnchoredPosition = bubble.AnchoredPosition with { X = aside };
        if (arrow is not null)
            arrow.AnchoredPosition = arrow.AnchoredPosition with { X = -aside };
    }

    private IEnumerator CloseLater()
    {
        yield return Wait.Seconds(toolTipAutoCloseTime);
        _autoClose = null;
        Switch();
    }
}

/// <summary>Keeps at most one of its members open.</summary>
public class ToggleGroup
{
    private readonly HashSet<IToggleable> _targets = [];

    public void Add(IToggleable toggleable)
    {
        if (_targets.Add(toggleable))
            toggleable.onToggled += OnToggled;
    }

    public void Remove(IToggleable toggleable)
    {
        if (_targets.Remove(toggleable))
            toggleable.onToggled -= OnToggled;
    }

    /// <summary>Closes all.</summary>
    public void Reset() => CloseAllBut(null);

    private void OnToggled(IToggleable toggled, ToggleState state)
    {
        if (state == ToggleState.On)
            CloseAllBut(toggled);
    }

    private void CloseAllBut(IToggleable? kept)
    {
        foreach (var target in _targets.ToArray())
            if (target != kept && target.State == ToggleState.On)
                target.Toggle();
    }
}

/// <summary>Keeps at most one of some tooltips open.</summary>
public class HolmToggleGroup : Component
{
    [Stored] public List<Tooltip> toolTips = [];

    private readonly ToggleGroup _group = new();

    /// <summary>For good: the tooltip goes.</summary>
    public void Remove(Tooltip tooltip)
    {
        toolTips.Remove(tooltip);
        _group.Remove(tooltip);
    }

    protected override void Enabled() => toolTips.ForEach(_group.Add);

    protected override void Disabled() => toolTips.ForEach(_group.Remove);
}
