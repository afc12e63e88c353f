using System.Numerics;
using Plovent.Tools.Common;

namespace Marrowby.UI;

/// <summary>An amount that counts up to its new value instead of jumping; the picture beside it pops.</summary>
public class AmountCounter : Component
{
    private const float Seconds = 0.5f;
    private const int Steps = 12;

    [Stored] public Label? text;
    [Stored] public Image? icon;

    /// <summary>How long a gain is counted, if it must keep pace with coins that fly here.</summary>
    [Stored] public float gainSeconds;

    private double _from;
    private double _target;
    private double _shown = double.NaN;
    private Tween? _run;

    /// <summary>The amount that the counter shows or counts to.</summary>
    public double Amount => _target;

    public void Show(double amount, bool atOnce = false)
    {
        if (amount == _target && !double.IsNaN(_shown))
            return;
        _run?.Kill();
        var isFirst = double.IsNaN(_shown);
        // A steady stream of income keeps the number running, not the picture jumping.
        var pops = amount > _target && _shown == _target;
        _from = isFirst ? amount : _shown;
        _target = amount;
        if (atOnce || isFirst || !Object.ActiveInHierarchy)
        {
            Write(amount);
            return;
        }
        var awaitsCoins = gainSeconds > 0 && amount > _from;
        _run = Tweens.To(static () => 0f, ShowShare, 1, awaitsCoins ? gainSeconds : Seconds).Eased(awaitsCoins ? Ease.Linear : Ease.OutQuad).Unscaled().On(this);
        if (pops)
            Pop();
    }

    /// <summary>Shows nothing until the next amount, which is there at once.</summary>
    public void Clear()
    {
        _run?.Kill();
        _shown = double.NaN;
        if (text is not null)
            text.Text = "";
    }

    /// <summary>The picture grows for a moment: something has arrived.</summary>
    public void Pop()
    {
        if (Object.ActiveInHierarchy)
            icon?.Object.Pop();
    }

    protected override void Disabled()
    {
        _run?.Kill();
        if (!double.IsNaN(_shown))
            Write(_target);
        if (icon is not null)
            icon.Object.LocalScale = Vector2.One;
    }

    /// <summary>A dozen texts are enough for the eye. The first comes at once: a quick stream of gains begins the run anew again and again.</summary>
    private void ShowShare(float share) => Write(share >= 1 ? _target : _from + (_target - _from) * (MathF.Ceiling(share * (Steps - 1)) / Steps));

    private void Write(double amount)
    {
        if (_shown == amount)
            return;
        _shown = amount;
        text?.Write(NumberFormatter.Format(stackalloc char[NumberFormatter.Room], amount, roundDown: true));
    }
}
