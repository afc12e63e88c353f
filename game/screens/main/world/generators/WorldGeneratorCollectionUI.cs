using System.Numerics;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>What a room earns: its dial, its payout, and the buttons that collect it and have it collected.</summary>
public class WorldGeneratorCollectionUI : Component
{
    /// <summary>A dial that turns faster than this, in milliseconds, would only flicker: it stands full and pulses.</summary>
    private const long ShortestVisibleCycle = 500;
    private const float JumpMilliseconds = 300;

    [Stored] public BaseButton collectButton = null!;
    [Stored] public BaseButton automateButton = null!;
    [Stored] public StateAnimator? automateAnimator;
    [Stored] public Image collectProgressDial = null!;
    [Stored] public Image collectGenerationDisplay = null!;
    [Stored] public Label collectGenerationText = null!;
    [Stored] public ButtonStateSprites affordableAutomateButtonSprites = new();
    [Stored] public ButtonStateSprites unaffordableAutomateButtonSprites = new();
    [Stored] public Image monsterIconImage = null!;

    /// <summary>Marks a room that is ready to be collected from.</summary>
    [Stored] public SceneObject rippleTransform = null!;
    [Stored] public ButtonIdentifier collectButtonIdentifier = null!;
    [Stored] public ButtonIdentifier automateButtonIdentifier = null!;
    [Stored] public ButtonStateOverrider? automateButtonStateOverrider;
    [Stored] public Label? automatePriceText;
    [Stored] public Image? automatePriceIcon;
    [Stored] public Image? payoutIcon;

    /// <summary>Rolls the payout's text to a new amount.</summary>
    [Stored] public AmountCounter? payoutCounter;

    /// <summary>Takes the place of the room's picture in the dial once the room works by itself.</summary>
    [Stored] public SceneObject? automatedMark;

    private IGeneratorEntity? _entity;
    private IResolver? _resolver;
    private bool? _canAutomate;
    private double _automatePrice;

    public void Initialize(IGeneratorEntity entity, IResolver resolver)
    {
        (_entity, _resolver) = (entity, resolver);
        collectButton.Object.Name = "CollectButton " + entity.staticDataId;
        automateButton.Object.Name = "AutomateButton " + entity.staticDataId;
        automateButton.onClickActions += HandleAutomateClick;
        collectButton.onClickActions += HandleCollectClick;
        collectButtonIdentifier.UpdateId(entity.GeneratorCollectButtonId());
        automateButtonIdentifier.UpdateId(entity.GeneratorAutomateButtonId());
        rippleTransform.Active = false;
        (_canAutomate, _automatePrice) = (null, double.NaN);
        payoutCounter?.Clear();
        UpdateAutomationButton();
    }

    public void Cleanup()
    {
        collectButtonIdentifier.Cleanup();
        automateButtonIdentifier.Cleanup();
        automateButton.onClickActions -= HandleAutomateClick;
        collectButton.onClickActions -= HandleCollectClick;
        StopPulse();
        (_entity, _resolver) = (null, null);
    }

    public void SetGeneratorSourceVisuals()
    {
        Sprite? icon = null;
        if (_entity?.generatorData.associatedUpgradeableCurrencyIds is [var card, ..])
            _resolver?.Resolve<IContentAssetDatabaseProvider>()?.CurrentContentAssetDatabase?.TryGetGeneratorIcon(card, out icon);
        monsterIconImage.Sprite = icon;
    }

    /// <summary>What the payout and the automation are paid in.</summary>
    public void ShowCurrency(IGeneratorEntity entity, IContentAssetDatabase database)
    {
        if (payoutIcon is not null && database.TryGetMediumCurrencyIcon(entity.generatorBalanceData.payoutEntityId, out var icon))
            payoutIcon.Sprite = icon;
        if (automatePriceIcon is not null && database.TryGetMediumCurrencyIcon(entity.generatorBalanceData.automateCurrencyId, out icon))
            automatePriceIcon.Sprite = icon;
    }

    /// <summary>Every frame.</summary>
    public void UpdateCollectionUI()
    {
        UpdateProgressRing();
        UpdateAutomationButton();
    }

    public void UpdateButtonsOnce()
    {
        switch (_entity?.generatorStateType)
        {
            case "WaitToBuy":
                collectButton.Hide();
                automateButton.Hide();
                Object.Active = false;
                break;
            case "Produce":
                Object.Active = true;
                collectButton.Hide();
                UpdateAutomationButton();
                break;
            case "WaitToCollect":
                Object.Active = true;
                collectButton.Show(true);
                UpdateAutomationButton();
                break;
            case "AutoCollect":
                Object.Active = true;
                collectButton.Hide();
                automateButton.Hide();
                break;
            default:
                collectButton.Hide();
                automateButton.Hide();
                Log.Error("Unhandled GeneratorState within WorldGeneratorCollectionUI");
                break;
        }
    }

    public void UpdatePayoutsBasedOnGeneratorType(string generatorStateType, string payoutString)
    {
        var isShown = generatorStateType is "Produce" or "AutoCollect" or "WaitToCollect";
        SetCollectGenerationDisplayActive(isShown);
        SetCollectGenerationText(isShown ? payoutString : "");
        if (isShown)
            rippleTransform.Active = generatorStateType == "WaitToCollect";
    }

    /// <summary>Whether the player is offered to automate the room.</summary>
    public bool IsAutomateAvailable() => automateButton.IsEnabled && automateButton.Object.Active;

    public void PopDial() => collectProgressDial.Object.Parent?.Pop();

    private void SetCollectGenerationDisplayActive(bool active) => collectGenerationDisplay.Object.Active = active;

    private void SetCollectGenerationText(string text)
    {
        if (payoutCounter is null || _entity is null || text.Length == 0)
            collectGenerationText.Text = text;
        else
            payoutCounter.Show(_entity.payoutAmount);
    }

    private void UpdateProgressRing()
    {
        if (_entity?.generatorState is not { } state)
        {
            Log.Error(_entity is null ? "Entity null on WorldGeneratorCollectionUI" : "Entity generatorState is null on WorldGeneratorCollectionUI");
            collectProgressDial.Object.Active = false;
            return;
        }
        collectProgressDial.Object.Active = true;
        var type = state.generatorStateType;
        switch (type)
        {
            case "WaitToBuy":
                collectProgressDial.FillAmount = 0;
                break;
            case "Produce" or "WaitToCollect":
                collectProgressDial.FillAmount = state.progress;
                break;
            case "AutoCollect" when _entity.duration >= ShortestVisibleCycle:
                collectProgressDial.FillAmount = state.progress;
                break;
            case "AutoCollect":
                Pulse();
                break;
            default:
                Log.Error($"The {_entity.instanceId} has a GeneratorStateType of {type} within the UpdateProgressRing method inside of the WorldGeneratorView class. This results in unexpected behaviour with the generator progress ring.");
                break;
        }
        ShowAutomation(type == "AutoCollect", state.progress);
        if (type != "AutoCollect")
            StopPulse();
    }

    /// <summary>The cogs turn once in a round, and the coin jumps at its end; both follow from the progress alone.</summary>
    private void ShowAutomation(bool isAutomated, float progress)
    {
        var isSeen = isAutomated && _entity!.duration >= ShortestVisibleCycle;
        var jump = isSeen ? MathF.Max(0, 1 - progress * _entity!.duration / JumpMilliseconds) : 0;
        if (payoutIcon is not null)
            payoutIcon.Object.LocalScale = new Vector2(1 + 0.35f * jump * jump);
        if (automatedMark is null)
            return;
        automatedMark.Active = isAutomated;
        monsterIconImage.Object.Active = !isAutomated;
        automatedMark.LocalRotation = isSeen ? -360 * progress : 0;
    }

    private void Pulse()
    {
        collectProgressDial.FillAmount = 1;
        if (Tweens.IsTweened(collectProgressDial))
            return;
        collectProgressDial.Get<ThemeRecolourer>()?.RefreshColour();
        collectProgressDial.ColorTo(Color.White, 0.75f).Eased(Ease.Linear).Looped(-1, yoyo: true);
    }

    private void StopPulse()
    {
        if (!Tweens.IsTweened(collectProgressDial))
            return;
        Tweens.Kill(collectProgressDial);
        collectProgressDial.Get<ThemeRecolourer>()?.RefreshColour();
    }

    private void UpdateAutomationButton()
    {
        if (ShouldHideAutomateButton())
        {
            if (automateButton.Object.Active)
                automateButton.Hide();
            return;
        }
        ActivateAutomationButton();
    }

    private bool ShouldHideAutomateButton() =>
        _entity is null || !_entity.IsBought() || _entity.IsAutomated() || automateButtonStateOverrider is { ActiveState: false };

    private void ActivateAutomationButton()
    {
        if (!automateButton.Object.Active)
            automateButton.Show(true);
        if (automatePriceText is not null && _automatePrice != _entity!.costToAutomate)
            automatePriceText.Text = NumberFormatter.FormatDouble(_automatePrice = _entity.costToAutomate, false);
        var canAutomate = _entity!.CanAutomate();
        if (canAutomate == _canAutomate)
            return;
        _canAutomate = canAutomate;
        automateButton.SetStateSprites(canAutomate ? affordableAutomateButtonSprites : unaffordableAutomateButtonSprites);
        automatePriceText?.Color = canAutomate ? Color.White : Palette.Unaffordable;
        automateAnimator?.SetBoolAndEnable("isAvailable", canAutomate);
    }

    private void HandleAutomateClick()
    {
        if (_entity is null)
            return;
        if (PanelManager.Instance.TryGetPanel<AutomationPanel>() is { } panel)
            panel.ShowAndSetData(_entity);
        else
            _entity.Automate();
    }

    private void HandleCollectClick()
    {
        if (_entity is null)
        {
            Log.Error("Attempted to collect from a null collector.");
            return;
        }
        var amount = _entity.payoutAmount;
        _entity.Collect(1);
        PopDial();
        OnCollectDoober(amount);
    }

    /// <summary>Flies the earnings to the counter, unless a panel hides both.</summary>
    private void OnCollectDoober(double amount)
    {
        if (!PanelManager.Instance.IsOverlayPanelOpen())
            DooberManager.Fly(new CurrencyAmount(_entity!.payoutEntity.instanceId, amount), collectButton.Object, hasCanvasOrigin: false);
    }
}
