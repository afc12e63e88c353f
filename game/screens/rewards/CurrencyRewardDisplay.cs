using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Names a reward that is still to be won.</summary>
public class CurrencyRewardDisplayBase : Component, IInjectable
{
    [Stored] public Localize? nameText;

    protected ICurrencyService? currencyService;

    public virtual void Inject(IResolver resolver) => currencyService = resolver.Resolve<ICurrencyService>();

    public virtual void Configure(ICurrencyReward currencyReward) { }

    public void SetNameLoc(string term)
    {
        if (nameText is not null)
            nameText.Term = term;
    }

    protected override void Destroyed() => currencyService = null;
}

/// <summary>Also tells how much it can be: "x5", "x5-10", or "up to 10!".</summary>
public class CurrencyRewardDisplay : CurrencyRewardDisplayBase
{
    [Stored] public Image? currencyImage;
    [Stored] public Label? count;
    [Stored] public bool showMinAndMax = true;

    public override void Configure(ICurrencyReward currencyReward) =>
        SetMinMax(DooberManager.ToWholeNumber(currencyReward.currencyRewardData.min), DooberManager.ToWholeNumber(currencyReward.currencyRewardData.max));

    public void SetMinMax(int min, int max)
    {
        if (count is null)
            return;
        count.Text = !showMinAndMax ? string.Create(CultureInfo.CurrentCulture, $"{QvTranslation.Get("UIStatic/StorePanel/UpTo")} {max}!")
            : min == max ? string.Create(CultureInfo.CurrentCulture, $"x{min}")
            : string.Create(CultureInfo.CurrentCulture, $"x{min}-{max}");
    }
}
