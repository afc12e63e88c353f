using System.Globalization;

namespace Vessick.Presentation;

/// <summary>The collection of rooms.</summary>
public class GeneratorUpgradableCurrencyPanel : UpgradableCurrencyPanel<GeneratorUpgradeableCurrencyView>
{
    [Stored] public Label? panelTitle;
    [Stored] public ButtonIdentifier? closeButtonIdentifier;
    [Stored] public PanelScroller? panelScroller;

    /// <summary>Brings the room's card into the middle of the list.</summary>
    public void SnapToTarget(string generatorId)
    {
        foreach (var view in entityViews)
            if (view.Entity?.instanceId == generatorId && view.Object.Get<Box>() is { } card)
                panelScroller?.SnapToTarget(card);
    }

    protected override void OnShow()
    {
        UpdatePanelTitleText();
        base.OnShow();
    }

    protected override void SetupButtonListeners()
    {
        base.SetupButtonListeners();
        if (closeButton is not null)
            closeButton.onClickActions += FirePersistentButtonAction;
    }

    protected override void CleanupButtonListeners()
    {
        if (closeButton is not null)
            closeButton.onClickActions -= FirePersistentButtonAction;
        base.CleanupButtonListeners();
    }

    protected override void HandleCurrencyBeingUpgraded(IUpgradeableCurrency currency) { }

    private void UpdatePanelTitleText()
    {
        if (panelTitle is not null)
            panelTitle.Text = string.Format(
                CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/GeneratorCollectionPanel/Title"),
                entityViews.Count(static view => view.Entity?.obtained == true), entityViews.Length);
    }

    private void FirePersistentButtonAction() => _actionService?.ReportClick(closeButtonIdentifier);
}
