/// <summary>How a text goes to a new number.</summary>
public enum TextChangeStyle
{
    Instant = 0,
    Tween = 1,

    /// <summary>Counts on while the game is paused.</summary>
    TweenUnscaled = 2,

    /// <summary>Keeps the first number as it is.</summary>
    Frozen = 3,
}

/// <summary>
/// Shows observable numbers inside a text: "{Wallet.Coins} coins". The first of them can count up to its new value.
/// </summary>
public class ObserverText : Component
{
    [Stored] private string formatString = "";
    [Stored] private TextChangeStyle changeStyle;
    [Stored] private float tweenTime = 0.5f;

    private readonly List<(string Placeholder, Observable<int> Observable)> replacements = [];
    private readonly Observable<int> value = new(0);
    private Label? text;
    private Tween? tween;
    private bool initilized;

    /// <summary>The number that is shown now in the first place.</summary>
    public int Value => value.Value;

    public TextChangeStyle ChangeStyle
    {
        get => changeStyle;
        set
        {
            if (changeStyle == value)
                return;
            changeStyle = value;
            OnValueChanged();
        }
    }

    public float TweenTime
    {
        get => tweenTime;
        set => tweenTime = value;
    }

    public string FormatString
    {
        get => formatString;
        set
        {
            initilized = true;
            Bind(value);
            OnValueChanged();
        }
    }

    /// <summary>Shows one number and nothing else.</summary>
    public void SetFormatString(Observable<int> observable) => SetFormatString("{0}", observable);

    /// <summary>The whole format text stands for the number.</summary>
    public void SetFormatString(string format, Observable<int> observable)
    {
        initilized = true;
        ClearReplacements();
        formatString = format;
        Observe(format, observable);
        OnValueChanged();
    }

    public void SetValue(int newValue)
    {
        value.Value = newValue;
        AsIf(TextChangeStyle.Instant, OnValueChanged);
    }

    public void ForceUpdate() => OnValueChanged();

    private Label Text => text ??= Get<Label>() ?? throw new ArgumentNullException(nameof(text));

    protected override void Started() => BindOnFirstUse();

    protected override void Destroyed() => ClearReplacements();

    protected virtual void OnValueChanged()
    {
        BindOnFirstUse();
        tween?.Kill();
        tween = null;
        if (replacements.Count == 0)
        {
            Text.Text = formatString;
            return;
        }

        var target = replacements[0].Observable.Value;
        if (changeStyle is TextChangeStyle.Tween or TextChangeStyle.TweenUnscaled)
        {
            CountTo(target);
            return;
        }
        if (changeStyle == TextChangeStyle.Instant)
            value.Value = target;
        UpdateText();
    }

    private void BindOnFirstUse()
    {
        if (initilized)
            return;
        initilized = true;
        Bind(formatString);
        AsIf(changeStyle == TextChangeStyle.Frozen ? TextChangeStyle.Frozen : TextChangeStyle.Instant, OnValueChanged);
    }

    private void Bind(string format)
    {
        ClearReplacements();
        formatString = format;
        for (var position = 0; ;)
        {
            var open = format.IndexOf('{', position);
            var close = open < 0 ? -1 : format.IndexOf('}', open);
            if (close < 0)
                return;
            position = close + 1;
            var placeholder = format[open..position];
            if (!replacements.Exists(known => known.Placeholder == placeholder))
                Observe(placeholder, FindOrReport(placeholder[1..^1]));
        }
    }

    private void Observe(string placeholder, Observable<int> observable)
    {
        observable.AddObserver(OnValueChanged);
        replacements.Add((placeholder, observable));
    }

    private static Observable<int> FindOrReport(string name)
    {
        try
        {
            return Observable<int>.Find(name);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return new Observable<int>(-1);
        }
    }

    private void ClearReplacements()
    {
        value.Value = 0;
        for (var i = replacements.Count - 1; i >= 0; i--)
            replacements[i].Observable.RemoveObserver(OnValueChanged);
        replacements.Clear();
    }

    private void CountTo(int target)
    {
        var start = value.Value;
        tween = Tweens.To(() => 0, Show, 1, tweenTime).On(this).Unscaled(changeStyle == TextChangeStyle.TweenUnscaled);

        void Show(float share)
        {
            value.Value = (int)Math.Round(start + ((double)target - start) * share);
            UpdateText();
        }
    }

    private void UpdateText()
    {
        var shown = formatString;
        for (var i = replacements.Count - 1; i >= 0; i--)
            shown = shown.Replace(replacements[i].Placeholder, (i == 0 ? value : replacements[i].Observable).Value.ToString("N0"));
        Text.Text = shown;
    }

    private void AsIf(TextChangeStyle style, Action act)
    {
        var configured = changeStyle;
        changeStyle = style;
        act();
        changeStyle = configured;
    }
}
