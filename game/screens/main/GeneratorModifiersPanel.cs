using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>Shows what a room earns, and which cards help it.</summary>
public class GeneratorModifiersPanel : Panel, IInjectable
{
    private const string TermFormat = "UIStatic/GeneratorModifierPanel/";

    [Stored] public Localize? title;
    [Stored] public Localize? collectionPerSecTitle;
    [Stored] public Label? collectionPerSecLabel;
    [Stored] public Label? automationTimeLabel;
    [Stored] public Label? collectionAmountLabel;

    /// <summary>The room itself.</summary>
    [Stored] public Label? generatorName;
    [Stored] public Image? generatorImage;

    /// <summary>Each stands below a place of its own, which is shown once the player has that hand.</summary>
    [Stored] public Skeleton[] hands = [];

    [Stored] public SceneObject? modifiersRoot;
    [Stored] public UpgradableCurrencyModifierRowItem? modifierRowPrefab;

    /// <summary>Stands in the list while no card helps the room.</summary>
    [Stored] public Label? emptyText;

    /// <summary>The share of the list that a press on an arrow moves.</summary>
    [Stored] public float scrollValue = 0.25f;
    [Stored] public ScrollBar? modifierScrollBar;
    [Stored] public Box? modifierViewPort;
    [Stored] public LineLayout? modifierLayoutGroup;
    [Stored] public BaseButton? upButton;
    [Stored] public BaseButton? downButton;

    /// <summary>Only cards with one of these tags are listed.</summary>
    [Stored] public string[] targetCurrencyTags = [];
    [Stored] public string[] modifierTagsToExclude = [];

    private readonly List<SceneObject> _spawnedModifiers = [];
    private float rowHeight = -1;
    private IDataResolver? _dataResolver;
    private IModifierService? _modifierService;
    private ITagService? _tagService;
    private IContentAssetDatabaseProvider? _databaseProvider;
    private IThemeLocalizationService? _themeLocalizationService;

    public virtual void Inject(IResolver resolver)
    {
        _dataResolver = resolver.Resolve<IDataResolver>();
        _modifierService = resolver.Resolve<IModifierService>();
        _tagService = resolver.Resolve<ITagService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
    }

    public void ShowAndSetData(IGeneratorEntity generatorEntity)
    {
        if (generatorEntity is null)
            throw new ArgumentNullException(nameof(generatorEntity), "generatorEntity cannot be null.");
        SetCollectionStats(generatorEntity);
        PopulateModifierSection(generatorEntity, _modifierService!.GetModifiersAffectingModifiable(generatorEntity));
        Show();
        modifierLayoutGroup?.RebuildNow();
        if (modifierViewPort?.Get<ScrollView>() is { } list)
            list.VerticalPosition = 1;
        modifierScrollBar?.SetQuietly(1);
        SetButtonInteractability();
    }

    public void OnUpButtonPressed() => Scroll(scrollValue);

    public void OnDownButtonPressed() => Scroll(-scrollValue);

    /// <summary>How a bonus is written before its amount.</summary>
    public static string GetSymbol(ModifierGroupOperation operation) => operation switch
    {
        ModifierGroupOperation.ADD => "+ ",
        ModifierGroupOperation.MULTIPLY => "x ",
        _ => "",
    };

    /// <summary>A room's card is named like the room that it makes better.</summary>
    public static string GetEntityId(IUpgradeableCurrency upgradeableCurrency) =>
        upgradeableCurrency.IsGenerator ? upgradeableCurrency.upgradeableCurrencyData.modifierDatas[0].modifiableId : upgradeableCurrency.modifierId;

    protected override void Initialise()
    {
        base.Initialise();
        if (title is not null)
            title.Term = TermFormat + "Title";
        if (upButton is not null)
            upButton.onClickActions += OnUpButtonPressed;
        if (downButton is not null)
            downButton.onClickActions += OnDownButtonPressed;
    }

    /// <summary>The list also moves under the finger and the wheel.</summary>
    protected override void LateUpdate() => SetButtonInteractability();

    protected override void Deinitialise()
    {
        _themeLocalizationService = null;
        _databaseProvider = null;
        base.Deinitialise();
        if (upButton is not null)
            upButton.onClickActions -= OnUpButtonPressed;
        if (downButton is not null)
            downButton.onClickActions -= OnDownButtonPressed;
    }

    private static void Write(Label? label, string text)
    {
        if (label is not null)
            label.Text = text;
    }

    private void SetCollectionStats(IGeneratorEntity generator)
    {
        if (collectionPerSecTitle is not null)
            collectionPerSecTitle.Term = TermFormat + "AutomationTitle";
        Write(collectionPerSecLabel, generator.generatorStateType == "AutoCollect"
            ? NumberFormatter.FormatDouble(generator.payoutAmountPerMillisecond * 1000)
            : QvTranslation.Get("UIStatic/NA"));
        Write(automationTimeLabel, Utils.TimeFormat.Round(generator.duration));
        Write(collectionAmountLabel, NumberFormatter.FormatDouble(generator.payoutAmount, true));

        var modifiableId = generator.generatorData.modifiableId;
        Write(generatorName, _themeLocalizationService!.GetNameFromEntityId(modifiableId));
        if (generatorImage is not null && _databaseProvider?.CurrentContentAssetDatabase?.TryGetGeneratorMapActive(modifiableId, out var map) == true)
            generatorImage.Sprite = map;
        ShowHands(generator.GetWorkers(_modifierService!, _tagService!));
    }

    private void ShowHands(IUpgradeableCurrency[] workers)
    {
        for (var i = 0; i < hands.Length; i++)
        {
            Template? template = null;
            if (i < workers.Length && workers[i].obtained)
                _databaseProvider?.CurrentStageAssetDatabase?.TryGetWorkerPrefab(workers[i].instanceId, out template);
            var figure = template?.Root.Get<WorkerRepresentation>()?.animator?.Data;
            hands[i].Object.Parent!.Active = figure is not null;
            if (figure is not null)
                hands[i].Data = figure;
        }
    }

    private void PopulateModifierSection(IGeneratorEntity generator, IModifier[] modifiers)
    {
        foreach (var row in _spawnedModifiers)
            row.Destroy();
        _spawnedModifiers.Clear();
        foreach (var modifier in modifiers)
        {
            if (modifier is not IUpgradeableCurrency { obtained: true } card || !_tagService!.ContainsAnyTags(card.tagDatas, targetCurrencyTags))
                continue;
            foreach (var bonus in card.modifierDataCollection.modifierDatas)
                if (!modifierTagsToExclude.Contains(bonus.modifierGroupId)
                    && (bonus.affectAll || bonus.modifiableId == generator.generatorData.modifiableId))
                    AddRow(card, bonus);
        }
        if (emptyText is not null)
            emptyText.Object.Active = _spawnedModifiers.Count == 0;
    }

    private void AddRow(IUpgradeableCurrency card, IModifierData bonus)
    {
        if (modifierRowPrefab is null || modifiersRoot is null || _databaseProvider?.CurrentContentAssetDatabase is not { } pictures)
            return;
        var row = Template.Instantiate(modifierRowPrefab, modifiersRoot);
        row.Object.Active = true;
        _spawnedModifiers.Add(row.Object);

        var operation = _dataResolver!.Resolve<IModifierGroupData>(bonus.modifierGroupId)!.operation;
        row.Configure(
            pictures, card.instanceId, bonus.modifierGroupId, Amount(card.modifierDataIndex), Amount(card.modifierDataIndex + 1),
            _themeLocalizationService!.GetNameFromEntityId(GetEntityId(card)), !card.isMaxLevel);
        row.SetGeneratorIcon(card);
        Write(row.effectLabel, QvTranslation.Get($"{TermFormat}{bonus.modifierGroupId}/{(bonus.affectAll ? "All" : "One")}"));

        string Amount(int level) => ModifierRowItem.Format(operation, bonus.GetAmount(level));
    }

    private void Scroll(float share)
    {
        if (modifierScrollBar is not null)
            modifierScrollBar.Value += share;
        SetButtonInteractability();
    }

    /// <summary>The arrows work while there is more to see their way.</summary>
    private void SetButtonInteractability()
    {
        if (modifierScrollBar is null || modifierViewPort is null)
            return;
        if (rowHeight < 0)
            rowHeight = (modifierRowPrefab?.Get<Box>()?.Height ?? 0) + (modifierLayoutGroup?.Spacing ?? 0);
        var overflows = modifierViewPort.Height <= rowHeight * _spawnedModifiers.Count;
        if (upButton is not null)
            upButton.ControlInteractable = overflows && modifierScrollBar.Value < 1;
        if (downButton is not null)
            downButton.ControlInteractable = overflows && modifierScrollBar.Value > 0;
    }
}
