using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The collection of characters: first those who work in one room, as they come first, then those who help the whole tower.</summary>
public class CharacterUpgradableCurrencyPanel : UpgradableCurrencyPanel<CharacterUpgradeableCurrencyView>
{
    [Stored] public Localize? panelTitle;

    /// <summary>Holds two labels: a title, and what those under it do.</summary>
    [Stored] public Template? sectionTitleTemplate;

    /// <summary>Holds cards.</summary>
    [Stored] public Template? sectionGroupTemplate;
    [Stored] public SceneObject? sectionParent;
    [Stored] public Template? viewTemplate;
    [Stored] public ButtonIdentifier? closeButtonIdentifier;
    [Stored] public PanelScroller? panelScroller;

    protected readonly List<SceneObject> sections = [];

    /// <summary>Told when a character or a weapon was upgraded while the collection is open.</summary>
    public Action? CurrencyUpgraded { get; set; }

    protected virtual string TitleTranslationKey => "UIDynamic/CharacterCollectionPanel/Title";

    public override IEnumerator CreateEntityViews(IUpgradeableCurrency[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(entities, onProgress);
        CreateSections();
    }

    public override void CleanupEntityViews()
    {
        base.CleanupEntityViews();
        // The cards go with the sections that they stand in.
        _entityViews = [];
        CleanupSections();
    }

    /// <summary>Shows the list from the top, or where this character's card stands.</summary>
    public void SnapToTarget(string characterId)
    {
        if (scrollRect is not null)
            scrollRect.NormalizedPosition = Vector2.One;
        foreach (var view in _entityViews)
            if (view.Entity?.instanceId == characterId && view.Object.Get<Box>() is { } card)
                panelScroller?.SnapToTarget(card);
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (panelTitle is not null)
            panelTitle.Term = TitleTranslationKey;
    }

    protected override IEnumerator CreateViews<T>(int count, Action<float>? onProgress, Action<T[]>? onComplete)
    {
        this.CreateViewsFromPrefabInstance(count, viewTemplate!.Root, sectionParent!, _resolver!, onProgress, onComplete);
        yield break;
    }

    protected virtual void CreateSections()
    {
        // The rooms of a live event have no hands.
        var hands = CreateSection(_entityViews.Any(view => !IsCurrencyGlobal(view.Entity)) ? "UIDynamic/CharacterCollectionPanel/GeneratorSection" : null);
        var helpers = CreateSection("UIDynamic/CharacterCollectionPanel/GlobalSection");
        foreach (var view in _entityViews)
            view.Object.Parent = IsCurrencyGlobal(view.Entity) ? helpers : hands;
    }

    /// <summary>Adds a group of cards at the end of the list, under a title if it has one.</summary>
    protected SceneObject CreateSection(string? terms = null)
    {
        if (terms is not null && Add(sectionTitleTemplate!).FindAllBelow<Label>(includeInactive: true) is [var title, var text])
            (title.Text, text.Text) = (QvTranslation.Get(terms + "/Title"), QvTranslation.Get(terms + "/Text"));
        return Add(sectionGroupTemplate!);

        SceneObject Add(Template template)
        {
            var section = template.Instantiate(sectionParent);
            section.Active = true;
            sections.Add(section);
            return section;
        }
    }

    protected override void SetupButtonListeners()
    {
        base.SetupButtonListeners();
        if (closeButton is not null)
            closeButton.onClickActions += ReportClosing;
    }

    protected override void CleanupButtonListeners()
    {
        if (closeButton is not null)
            closeButton.onClickActions -= ReportClosing;
        base.CleanupButtonListeners();
    }

    protected override void HandleCurrencyBeingUpgraded(IUpgradeableCurrency currency)
    {
        if (currency.IsCharacter || currency.IsBattleWeapon())
            CurrencyUpgraded?.Invoke();
    }

    private static bool IsCurrencyGlobal(IUpgradeableCurrency? currency) =>
        currency is not null && Array.Exists(currency.upgradeableCurrencyData.modifierDatas, static modifier => modifier.affectAll);

    private void CleanupSections()
    {
        for (var i = sections.Count - 1; i >= 0; i--)
            sections[i].Destroy();
        sections.Clear();
    }

    private void ReportClosing() => _actionService?.ReportClick(closeButtonIdentifier);
}

/// <summary>The collection of weapons: all cards in one group.</summary>
public class WeaponUpgradableCurrencyPanel : CharacterUpgradableCurrencyPanel
{
    protected override string TitleTranslationKey => "UIDynamic/WeaponCollectionPanel/Title";

    /// <summary>Without a tag that the game knows there are no weapons, rather than all cards.</summary>
    protected override IUpgradeableCurrency[] ApplyFilter(IUpgradeableCurrency[] entities)
    {
        var tags = GetResolvableTags();
        return tags.Length == 0 ? [] : FilterUpgradeableCurrency(entities, _tagService!.ContainsAnyTags, tags, include: true);
    }

    protected override void CreateSections()
    {
        var weapons = CreateSection();
        foreach (var view in _entityViews)
            view.Object.Parent = weapons;
    }

    private string[] GetResolvableTags() => Array.FindAll(includeAnyTags, tag => _resolver!.CanResolve<ITagData>(tag));
}
