using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>Sells a room, and then its units: as many as the player can pay for up to the next unit target.</summary>
public class WorldGeneratorPurchaseUI : Component
{
    /// <summary>Whoever moves into a new room has landed by then, and is seen in its light.</summary>
    private const float SecondsToMoveIn = CombatCharacterBeamInEffect.beamMovementDurationSeconds + 1.6f;

    [Stored] public GeneratorUIBuyButton buyButton = null!;
    [Stored] public Label generatorBuyPriceText = null!;
    [Stored] public Label unitBuyAmountText = null!;
    [Stored] public SceneObject unitBuyAmountIcon = null!;
    [Stored] public GeneratorUIUnitSlider uiUnitSlider = null!;

    /// <summary>Seen when every unit target is reached.</summary>
    [Stored] public SceneObject unitMaxDisplay = null!;
    [Stored] public Label unitAmountText = null!;
    [Stored] public Label? unitTargetText;
    [Stored] public ButtonIdentifier buyButtonIdentifier = null!;
    [Stored] public ButtonStateOverrider? buyButtonStateOverrider;
    [Stored] public Image? generatorCurrencyIcon;
    [Stored] public Image? unitCurrencyIcon;

    private IGeneratorEntity? _entity;

    // What the button shows now: its texts are written only when they change.
    private (double Price, int Units) _offer = (double.NaN, 0);

    public void Initialize(IGeneratorEntity entity)
    {
        _entity = entity;
        _offer = (double.NaN, 0);
        buyButton.Object.Name = "BuyButton " + entity.staticDataId;
        buyButton.onClickActions += HandleBuyClick;
        buyButton.Refused += PopPrice;
        buyButtonIdentifier.UpdateId(entity.GeneratorBuyButtonId());
        UpdateUnitText();
    }

    public void Cleanup()
    {
        buyButtonIdentifier.Cleanup();
        buyButton.onClickActions -= HandleBuyClick;
        buyButton.Refused -= PopPrice;
        _entity = null;
    }

    /// <summary>What the room and its units are paid in.</summary>
    public void ShowCurrencies(IGeneratorEntity entity, IContentAssetDatabase database)
    {
        if (generatorCurrencyIcon is not null && database.TryGetMediumCurrencyIcon(entity.generatorBalanceData.buyCurrencyId, out var price))
            generatorCurrencyIcon.Sprite = price;
        if (unitCurrencyIcon is not null && database.TryGetMediumCurrencyIcon(entity.generatorBalanceData.generatorUnitCurrencyId, out var unitPrice))
            unitCurrencyIcon.Sprite = unitPrice;
    }

    public void UpdateUnitText()
    {
        if (_entity is null)
            return;
        var savedData = _entity.generatorEntitySavedData;
        unitAmountText.Text = savedData.generatorUnit.ToString(CultureInfo.InvariantCulture);
        if (unitTargetText is not null)
            unitTargetText.Text = _entity.HasReachedAllUnitTargets()
                ? ""
                : $"/{_entity.generatorUnitTargetSequence.generatorUnitTargets[savedData.generatorUnitTargetHit].generatorUnitAmount}";
    }

    public void UpdateButtonsOnce()
    {
        switch (_entity?.generatorStateType)
        {
            case "WaitToBuy":
                SetupPurchaseButtons(forUnits: false);
                ShowControls(sellsUnits: false);
                unitBuyAmountText.Text = "";
                unitMaxDisplay.Active = false;
                break;
            case "Produce" or "WaitToCollect" or "AutoCollect":
                SetupPurchaseButtons(forUnits: true);
                ShowControls(sellsUnits: true);
                break;
            default:
                ShowCrewUnitsBar(false);
                buyButton.Hide();
                Log.Error("Unhandled GeneratorState within WorldGeneratorPurchaseUI");
                break;
        }
    }

    public void PopPrice() => buyButton.face?.Object.Pop();

    public void UnitSliderReset() => UnitSliderUpdate(0);

    private void ShowControls(bool sellsUnits)
    {
        ShowCrewUnitsBar(sellsUnits);
        generatorBuyPriceText.Object.Active = !sellsUnits;
        unitBuyAmountIcon.Active = sellsUnits;
    }

    private void SetupPurchaseButtons(bool forUnits)
    {
        if (!forUnits)
        {
            Offer(GeneratorHelpers.GetBuyButtonState(_entity!), _entity!.costToBuy, 0);
            return;
        }
        var units = GeneratorHelpers.GetAffordableUnits(_entity!);
        if (units >= 1 && !_entity!.CanIncrementGeneratorUnit(units))
            units = 0;
        Offer(GeneratorHelpers.StateForUnits(units), TotalCrewUnitCost(Math.Max(1, units)), Math.Max(1, units));
        ConfigureProgressSlider(units);
    }

    private void Offer(GeneratorBuyButtonState state, double price, int units)
    {
        var text = buyButton.buyPriceText.Text;
        if (_offer != (price, units))
        {
            _offer = (price, units);
            text = double.IsFinite(price) ? NumberFormatter.FormatDouble(price, false) : "";
            generatorBuyPriceText.Text = text;
            unitBuyAmountText.Text = units > 0 ? $"+{units}" : "";
        }
        buyButton.SetBuyButton(state, text, buyButtonStateOverrider);
        generatorBuyPriceText.Color = buyButton.buyPriceText.Color;
    }

    private double TotalCrewUnitCost(int units) =>
        _entity is null ? double.PositiveInfinity : units < 1 ? 0 : _entity.GetIncrementGeneratorUnitCost(units, applyModifiers: true);

    private void ConfigureProgressSlider(int affordableUnits)
    {
        var sequence = _entity!.generatorUnitTargetSequence;
        unitMaxDisplay.Active = sequence.GetGeneratorUnitTargetIndex(_entity.generatorEntitySavedData.generatorUnit) >= sequence.generatorUnitTargets.Length;
        uiUnitSlider.ConfigureSlider(_entity.CalculateGeneratorUnitTargetProgress(0), _entity.CalculateGeneratorUnitTargetProgress(affordableUnits));
    }

    private void ShowCrewUnitsBar(bool show) => uiUnitSlider.Object.Active = show;

    private void UnitSliderMax() => uiUnitSlider.MaxUnitBuySequence();

    private void UnitSliderUpdate(float progress) => uiUnitSlider.UpdateCurrentUnitsBarFillAmount(progress);

    private void HandleBuyClick()
    {
        if (_entity is null)
            Log.Error("Entity is null within HandleBuyClick.");
        else if (_entity.IsBought())
            HandleBuyMaxUnitsClick(_entity);
        else
            Open(_entity);
    }

    private static void Open(IGeneratorEntity room)
    {
        ScreenTurns.Current.LetWatch(SecondsToMoveIn);
        room.Buy();
    }

    private void HandleBuyMaxUnitsClick(IGeneratorEntity entity)
    {
        var savedData = entity.generatorEntitySavedData;
        var targets = entity.generatorUnitTargetSequence.generatorUnitTargets;
        var units = GeneratorHelpers.GetAffordableUnits(entity);
        if (units < 1)
        {
            Log.Info("Unable to purchase less than 1 unit");
            return;
        }
        if (savedData.generatorUnitTargetHit < targets.Length && units == targets[savedData.generatorUnitTargetHit].generatorUnitAmount - savedData.generatorUnit)
            UnitSliderMax();
        entity.IncrementGeneratorUnit(units);
        unitAmountText.Object.Parent?.Pop();
        UnitSliderUpdate(entity.CalculateGeneratorUnitTargetProgress(0));
    }
}
