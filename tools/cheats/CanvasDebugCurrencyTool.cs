/*
 * Grants the amount in the text field to the chosen currency, or to all upgradeable ones.
 * OnPloventInitialized fills the list and attaches the check for typed characters; Use parses the
 * finished text and grants through the currency service.
 */
namespace Plovent.Tools;

/// <summary>Grants a typed amount of a currency, or of every card.</summary>
public partial class CanvasDebugCurrencyTool : CanvasDebugListTool
{
    private const string ALL_UPGRADEABLE_OPTION = "All Upgradeable Currencies";

    [Stored] public TextField _inputField = null!;

    private ICurrencyService _currencyService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _currencyService = resolver.Resolve<ICurrencyService>();
    }

    protected override void OnPloventInitialized(PloventInitializedAction action)
    {
        // Splits the ids by kind. A lookup gives an empty sequence for a missing key, so either
        // kind may be absent.
        var ids = _currencyService.GetAllCurrencies().ToLookup(currency => currency is IUpgradeableCurrency, currency => currency.staticDataId);
        _dropdown.SetOptions([.. ids[false], ALL_UPGRADEABLE_OPTION, .. ids[true].Order()]);
        _inputField.Check = ValidateInput;
    }

    /// <summary>
    /// The character is tested as if it were added at the end. After "1.5" a K is accepted, but
    /// after "1.5K" a 2 is not, since no digit may follow the suffix.
    /// </summary>
    protected virtual char ValidateInput(string text, int charIndex, char charAdded) => Amount().IsMatch(text + charAdded) ? charAdded : '\0';

    protected override void Use(string option)
    {
        if (!Common.NumberFormatter.TryParse(_inputField.Text, out var amount))
        {
            PloventLog.Log($"Debug: {_inputField.Text} is an invalid value");
            return;
        }

        // Keeps an amount too large for a double finite before it reaches the currency service.
        if (double.IsInfinity(amount))
            amount = double.MaxValue;
        if (option != ALL_UPGRADEABLE_OPTION)
        {
            _currencyService.Grant(option, amount);
            PloventLog.Log($"Debug: Granting Currency {option} x{amount:N0}");
            return;
        }

        // Each card receives the full amount, not a share of it.
        foreach (var card in _currencyService.GetAllCurrencies<IUpgradeableCurrency>())
            _currencyService.Grant(card.instanceId, amount);
        PloventLog.Log($"Debug: Granting {ALL_UPGRADEABLE_OPTION} x{amount:N0}");
    }

    [System.Text.RegularExpressions.GeneratedRegex("(^[0-9]+[.,]?[0-9]*)($|[a-zKMBT]+$)")]
    private static partial System.Text.RegularExpressions.Regex Amount();
}
