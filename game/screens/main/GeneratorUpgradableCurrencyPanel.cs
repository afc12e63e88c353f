using System.Collections;
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>The collection of rooms: first what can be upgraded, then those of this episode, then those of the others.</summary>
public class GeneratorUpgradableCurrencyPanel : UpgradableCurrencyPanel<GeneratorUpgradeableCurrencyView>
{
    [Stored] public Label? panelTitle;
    [Stored] public ButtonIdentifier? closeButtonIdentifier;
    [Stored] public PanelScroller? panelScroller;

    /// <summary>The headings of the two sections. One section alone needs none.</summary>
    [Stored] public SceneObject? hereTitle;
    [Stored] public SceneObject? elsewhereTitle;

    public override IEnumerator CreateEntityViews(IUpgradeableCurrency[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(entities, onProgress);
        CreateSections();
    }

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

    /// <summary>What can be upgraded stands above both headings, unless the first of them holds for all of it.</summary>
    private void CreateSections()
    {
        var entities = _resolver!.Resolve<IEntityResolver>();
        var upgradable = _entityViews.Where(static view => view.Entity?.CanUpgrade() == true).OrderByDescending(IsHere).ToArray();
        if (Array.TrueForAll(upgradable, IsHere))
            upgradable = [];
        var sections = _entityViews.Except(upgradable).ToLookup(IsHere);
        _entityViews = [.. upgradable, .. sections[true], .. sections[false]];
        Arrange(null, upgradable);
        Arrange(hereTitle, sections[true]);
        Arrange(elsewhereTitle, sections[false]);

        bool IsHere(GeneratorUpgradeableCurrencyView view) => view.Entity is { } room && entities.GetGeneratorOfCard(room.instanceId) is not null;

        void Arrange(SceneObject? title, IEnumerable<GeneratorUpgradeableCurrencyView> cards)
        {
            if (title is not null)
                (title.Active, title.SiblingIndex) = (sections.Count > 1, int.MaxValue);
            foreach (var card in cards)
                card.Object.SiblingIndex = int.MaxValue;
        }
    }

    private void UpdatePanelTitleText()
    {
        if (panelTitle is not null)
            panelTitle.Text = string.Format(
                CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/GeneratorCollectionPanel/Title"),
                entityViews.Count(static view => view.Entity?.obtained == true), entityViews.Length);
    }

    private void FirePersistentButtonAction() => _actionService?.ReportClick(closeButtonIdentifier);
}
