using System.Collections;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>
/// Lists what a card does at its level and at the next one, a row for each of its modifiers. After an upgrade the values can roll to
/// where they are now.
/// </summary>
public class UpgradableCurrencyStatContainer : UpgradableCurrencySubView
{
    [Stored] public SceneObject? modifierRowParent;

    /// <summary>The first row; the others are its copies.</summary>
    [Stored] public SceneObject? modifierRowPrototype;
    [Stored] public bool showCurrentLevelOnly;
    [Stored] public float animationTimeInSeconds = 0.75f;
    [Stored] public float postAnimWaitTimeInSeconds = 0.5f;

    protected readonly List<(ModifierRowItem Row, IModifierData Data)> _spawnedModifierRows = [];
    protected IDataResolver? _dataResolver;
    protected IContentAssetDatabaseProvider? _databaseProvider;
    protected IContentAssetDatabase? _contentAssetDatabase;

    private IThemeLocalizationService? _themeLocalizationService;
    private int? _defaultSiblingIndex;
    private Routine? _upgradeRoutine;

    /// <summary>Where the rows begin among what else the list holds.</summary>
    protected int DefaultSiblingIndex => _defaultSiblingIndex ??= modifierRowPrototype?.SiblingIndex ?? 0;

    /// <summary>Shows how the last upgrade changed the values, which have changed already.</summary>
    public void PlayUpgradeEffects(Action? onComplete)
    {
        if (!Object.ActiveInHierarchy)
        {
            onComplete?.Invoke();
            return;
        }
        StopRoutine(_upgradeRoutine);
        _upgradeRoutine = StartRoutine(UpgradeEffect(onComplete));
    }

    public override void Refresh()
    {
        if (_data is null)
            return;
        foreach (var (row, data) in _spawnedModifierRows)
            ConfigureRowItem(_data, row, data);
    }

    /// <summary>One step of the rolling values: the offsets say between which levels, counted from the card's own.</summary>
    protected virtual void OnUpgradeEffectTick(float share, int previousOffset, int nextOffset, bool isCurrentValue)
    {
        var level = _data.modifierDataIndex;
        foreach (var (row, data) in _spawnedModifierRows)
        {
            var (from, to) = GetModifierAmounts(data, Math.Max(0, level + previousOffset), level + nextOffset);
            Roll(row, GetGroup(data), from, to, share, isCurrentValue);
        }
    }

    /// <summary>What else the upgrade has brought, once the values have settled.</summary>
    protected virtual IEnumerator PostUpgradeEffectIE()
    {
        yield break;
    }

    protected virtual void DestroyModifierRows()
    {
        foreach (var (row, _) in _spawnedModifierRows)
            if (row.Object != modifierRowPrototype)
                row.Object.Destroy();
        _spawnedModifierRows.Clear();
    }

    protected virtual void CreateModifierRows()
    {
        DestroyModifierRows();
        if (modifierRowPrototype is null)
            return;
        var first = DefaultSiblingIndex;
        var datas = _data?.modifierDataCollection?.modifierDatas ?? [];
        modifierRowPrototype.Active = datas.Length > 0;
        for (var i = 0; i < datas.Length; i++)
        {
            var place = i == 0 ? modifierRowPrototype : Template.Instantiate(modifierRowPrototype, modifierRowParent);
            place.SiblingIndex = first + 1 + i;
            var row = place.Get<ModifierRowItem>()!;
            ConfigureRowItem(_data!, row, datas[i]);
            _spawnedModifierRows.Add((row, datas[i]));
        }
    }

    protected virtual void ConfigureRowItem(IUpgradeableCurrency card, ModifierRowItem row, IModifierData data)
    {
        var (previous, next) = GetModifierAmounts(data, card.modifierDataIndex, card.modifierDataIndex + 1);
        ShowRow(card, row, data.modifierGroupId, GetModifierTexts(GetGroup(data), previous, next));
        if (row.effectLabel is not null)
            row.effectLabel.Text = DescribeEffect(data);
    }

    protected virtual (double Previous, double Next) GetModifierAmounts(IModifierData data, int previousIndex, int nextIndex) =>
        (data.GetAmount(previousIndex), data.GetAmount(nextIndex));

    protected virtual (string Previous, string Next) GetModifierTexts(IModifierGroupData? group, double previous, double next)
    {
        return group is null
            ? (NumberFormatter.FormatDouble(previous), NumberFormatter.FormatDouble(next))
            : (ModifierRowItem.Format(group.operation, previous), ModifierRowItem.Format(group.operation, next));
    }

    /// <summary>What gets better, for rows that have room to say it.</summary>
    protected virtual string DescribeEffect(IModifierData data) => data.affectAll
        ? QvTranslation.Get("UIStatic/StatContainer/AllRooms")
        : _themeLocalizationService?.GetNameFromEntityId(data.modifiableId) ?? "";

    protected void ShowRow(IUpgradeableCurrency card, ModifierRowItem row, string iconId, (string Previous, string Next) texts)
    {
        if (_contentAssetDatabase is not null)
            row.Configure(_contentAssetDatabase, iconId, texts.Previous, texts.Next, !showCurrentLevelOnly && !card.isMaxLevel);
    }

    /// <summary>Writes a value on its way from one level to another, on the side of the row that is rolling.</summary>
    protected void Roll(ModifierRowItem row, IModifierGroupData? group, double from, double to, float share, bool isCurrentValue)
    {
        var value = from + (to - from) * Math.Clamp(share, 0, 1);
        var (previous, next) = isCurrentValue ? GetModifierTexts(group, value, to) : GetModifierTexts(group, from, value);
        row.SetLevelTexts(previous, next);
    }

    protected IModifierGroupData? GetGroup(IModifierData data) => _dataResolver?.Resolve<IModifierGroupData>(data.modifierGroupId);

    protected override void ResolveDependencies(IResolver resolver)
    {
        _dataResolver = resolver.Resolve<IDataResolver>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
    }

    protected override void SetVisualState()
    {
        _contentAssetDatabase = _databaseProvider?.CurrentContentAssetDatabase;
        CreateModifierRows();
    }

    protected override void Disabled() => _upgradeRoutine = null;

    private IEnumerator UpgradeEffect(Action? onComplete)
    {
        yield return RollValues(-1, 0, isCurrentValue: true);
        // After the highest level there is none to roll to.
        if (_data.isMaxLevel)
            Refresh();
        else
            yield return RollValues(0, 1, isCurrentValue: false);
        yield return PostUpgradeEffectIE();
        yield return Wait.RealSeconds(postAnimWaitTimeInSeconds);
        _upgradeRoutine = null;
        onComplete?.Invoke();
    }

    private IEnumerator RollValues(int previousOffset, int nextOffset, bool isCurrentValue)
    {
        for (var elapsed = 0f; elapsed <= animationTimeInSeconds;)
        {
            // A dialog may have paused the game.
            elapsed += GameTime.UnscaledDelta;
            OnUpgradeEffectTick(elapsed / animationTimeInSeconds, previousOffset, nextOffset, isCurrentValue);
            yield return Wait.EndOfFrame;
        }
    }
}

/// <summary>Shows the level too: what an upgrade is about to change, or has just changed.</summary>
public class ConfirmationStatContainer : UpgradableCurrencyStatContainer
{
    [Stored] public ModifierRowItem? levelRowItem;

    public override void Refresh()
    {
        base.Refresh();
        LevelRow.Show(levelRowItem, _data, _contentAssetDatabase);
    }

    protected override void CreateModifierRows()
    {
        base.CreateModifierRows();
        LevelRow.Show(levelRowItem, _data, _contentAssetDatabase);
        if (levelRowItem is not null)
            levelRowItem.Object.SiblingIndex = 0;
    }

    protected override void OnUpgradeEffectTick(float share, int previousOffset, int nextOffset, bool isCurrentValue)
    {
        LevelRow.Roll(levelRowItem, _data, nextOffset);
        base.OnUpgradeEffectTick(share, previousOffset, nextOffset, isCurrentValue);
    }
}

/// <summary>A row with a card's level and the next, as players count them.</summary>
internal static class LevelRow
{
    public static void Show(ModifierRowItem? row, IUpgradeableCurrency? card, IContentAssetDatabase? pictures)
    {
        if (card is not null && pictures is not null)
            row?.Configure(pictures, card.instanceId, TextOf(card.level), TextOf(card.level + 1), showUpgrade: !card.isMaxLevel);
    }

    public static void Roll(ModifierRowItem? row, IUpgradeableCurrency card, int nextOffset) =>
        row?.SetLevelTexts(TextOf(card.level), TextOf(card.level + nextOffset));

    private static string TextOf(int level) =>
        QvTranslation.Say("UIDynamic/UpgradeConfirmation/Level", level + 1);
}
