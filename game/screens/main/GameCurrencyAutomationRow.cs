using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>What it costs to let a room work by itself.</summary>
public class GameCurrencyAutomationRow : AutomationRow
{
    [Stored] public Image? currencyImage;

    private IGeneratorEntity? _generator;
    private ICurrencyService? _currencyService;

    public void Initialize(IGeneratorEntity entity, IResolver resolver)
    {
        _generator = entity;
        _currencyService = resolver.Resolve<ICurrencyService>();
        SetState();
        SetRequirementSourceVisuals(resolver);
    }

    public void SetRequirementSourceVisuals(IResolver resolver)
    {
        Sprite? currency = null;
        resolver.Resolve<IContentAssetDatabaseProvider>()?.CurrentContentAssetDatabase?.TryGetLargeOutlineCurrencyIcon(
            _generator!.generatorBalanceData.automateCurrencyId, out currency);
        if (currencyImage is not null)
            currencyImage.Sprite = currency;
    }

    public bool MeetsAutomationCosts(out double currentAmount, out double requiredAmount)
    {
        currentAmount = _currencyService!.GetCurrencyAmount(_generator!.generatorBalanceData.automateCurrencyId);
        requiredAmount = _generator.costToAutomate;
        return !_generator.IsAutomated() && currentAmount >= requiredAmount;
    }

    protected override void SetState()
    {
        SetColorTints(MeetsAutomationCosts(out var currentAmount, out var requiredAmount));
        SetLabelText(string.Format(
            CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/AutomationPanel/AutomationRow/CurrencyAmount"),
            NumberFormatter.FormatDouble(currentAmount, true), NumberFormatter.FormatDouble(requiredAmount)));
    }
}
