/*
 * Turns a weapon's health and damage modifiers into rows for the fighter named by the weapon's
 * data, and adds a power row computed from both. While the rows are configured, GetModifierAmounts
 * reads the fighter's values and keeps each pair in a field; GetPowers later joins the two pairs
 * for the power row. The power row therefore depends on both modifiers having been read first, and
 * shows nothing new until they have. The confirmation variant wraps the same steps with a level
 * row and ends the upgrade effect with the skill tag.
 */
using System.Collections;
using Plovent.Tools.Common;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>A value at one level and at the next.</summary>
public readonly record struct ModifierStatChange(double Prev, double Next);

/// <summary>
/// What a weapon makes of the Garvan who carries it: health, damage and the power that comes of both; below them what both of them can do.
/// </summary>
public class WeaponUpgradableCurrencyStatContainer : UpgradableCurrencyStatContainer
{
    private const string PowerIconId = "shrd_group_currency_ascension_power_product";

    /// <summary>The power alone, for lists of current values.</summary>
    [Stored] public BattlePowerRowItem? battlePowerRowItemTemplate;
    [Stored] public BattlePowerModifierRowItem? battlePowerModifierRowItemTemplate;
    [Stored] public string healthGroupId = "battle_group_health";
    [Stored] public string damageGroupId = "battle_group_damage";
    [Stored] public SkillTagRowItem? skillTagView;

    private ModifierRowItem? _rowItemInstance;
    /// <summary>
    /// This and _healthChange are filled as a side effect of GetModifierAmounts and emptied by
    /// DestroyModifierRows; null means that the modifier has not been read for the present rows.
    /// </summary>
    private ModifierStatChange? _damageChange;
    private ModifierStatChange? _healthChange;
    private IFighterService? _fighterService;
    private IFighterData? _fighterData;

    public override void Refresh()
    {
        base.Refresh();
        // Runs after the base refresh, so that pairs which GetModifierAmounts stores during it are
        // the ones the power is computed from.
        ConfigurePowerRow();
    }

    public override void Cleanup()
    {
        // ConfigureRowItem uses the service without a null check, so after this
        // ResolveDependencies has to run again before rows are configured.
        _fighterService = null;
        base.Cleanup();
    }

    protected override void ResolveDependencies(IResolver resolver)
    {
        base.ResolveDependencies(resolver);
        _fighterService = resolver.Resolve<IFighterService>();
    }

    protected override void CreateModifierRows()
    {
        base.CreateModifierRows();
        // Only the chosen template matters: with showCurrentLevelOnly set and no
        // battlePowerRowItemTemplate there is no power row, even if the other template is
        // assigned.
        ModifierRowItem? template = showCurrentLevelOnly ? battlePowerRowItemTemplate : battlePowerModifierRowItemTemplate;
        if (template is not null)
        {
            _rowItemInstance = Template.Instantiate(template, modifierRowParent);
            _rowItemInstance.Object.Active = true;
            // The instance must be assigned first, because ConfigurePowerRow returns without
            // effect when it is null. If health or damage is still unread here, the row stays
            // unfilled until a later Refresh.
            ConfigurePowerRow();
            _rowItemInstance.Object.SiblingIndex = DefaultSiblingIndex;
        }
        // Moved to the end after the power row has been placed, so that the tag stays below the
        // rows.
        if (skillTagView is not null)
            skillTagView.Object.SiblingIndex = int.MaxValue;
    }

    protected override void DestroyModifierRows()
    {
        base.DestroyModifierRows();
        _rowItemInstance?.Object.Destroy();
        _rowItemInstance = null;
        // Both pairs go together with the rows; otherwise the next power row could combine values
        // of the weapon shown before.
        _damageChange = _healthChange = null;
    }

    protected override void ConfigureRowItem(IUpgradeableCurrency card, ModifierRowItem row, IModifierData data)
    {
        var owner = (card.upgradeableCurrencyData as IWeaponUpgradeableCurrencyData)?.garvanUpgradeableCurrencyId;
        // Set before the base call, so that amounts asked for during it come from the fighter of
        // this card and not of the previous one.
        _fighterData = _fighterService!.TryGetFighterData(owner, out var fighter) ? fighter : null;
        base.ConfigureRowItem(card, row, data);
    }

    /// <summary>
    /// Needs _fighterData from ConfigureRowItem. The indexes go to the fighter unchanged: with 4
    /// and 5, Prev is the value for level 4 and Next the one for level 5. A group other than the
    /// two configured ids throws, since no fighter value belongs to it.
    /// </summary>
    protected override (double Previous, double Next) GetModifierAmounts(IModifierData data, int previousIndex, int nextIndex)
    {
        if (data.modifierGroupId == healthGroupId)
            _healthChange = new ModifierStatChange(_fighterData!.GetHealthByLevel(previousIndex), _fighterData.GetHealthByLevel(nextIndex));
        else if (data.modifierGroupId == damageGroupId)
            _damageChange = new ModifierStatChange(_fighterData!.GetDamageByLevel(previousIndex), _fighterData.GetDamageByLevel(nextIndex));
        else
            throw new IndexOutOfRangeException(data.modifierGroupId + " is invalid");
        // The branch above has just stored the pair for this group, so the value read here is
        // there even when the other pair is still null.
        var change = data.modifierGroupId == healthGroupId ? _healthChange!.Value : _damageChange!.Value;
        return (change.Prev, change.Next);
    }

    /// <summary>
    /// The group is ignored, which is why ConfigurePowerRow may pass null for the power, a value
    /// without a modifier group.
    /// </summary>
    protected override (string Previous, string Next) GetModifierTexts(IModifierGroupData? group, double previous, double next) =>
        (NumberFormatter.FormatDouble(previous), NumberFormatter.FormatDouble(next));

    protected override string DescribeEffect(IModifierData data) => QvTranslation.Get("UIStatic/BattleStat/" + data.modifierGroupId);

    protected override void OnUpgradeEffectTick(float share, int previousOffset, int nextOffset, bool isCurrentValue)
    {
        base.OnUpgradeEffectTick(share, previousOffset, nextOffset, isCurrentValue);
        // The pattern matches only when GetPowers returns a value, so the power rolls along with
        // the other rows only once both pairs are known.
        if (_rowItemInstance is not null && GetPowers() is var (from, to))
            Roll(_rowItemInstance, null, from, to, share, isCurrentValue);
    }

    private void ConfigurePowerRow()
    {
        if (_rowItemInstance is not null && _data is not null && GetPowers() is var (previous, next))
            ShowRow(_data, _rowItemInstance, PowerIconId, GetModifierTexts(null, previous, next));
    }

    /// <summary>
    /// Power is computed separately for each level, from damage and health of that same level: Prev
    /// with Prev, Next with Next. One missing pair makes the whole result null rather than a power
    /// from half the values.
    /// </summary>
    private (double Previous, double Next)? GetPowers() => _damageChange is { } damage && _healthChange is { } health
        ? (new BattlePower(damage.Prev, health.Prev).power, new BattlePower(damage.Next, health.Next).power)
        : null;
}

/// <summary>Shows the level too, and unveils what the new level has unlocked.</summary>
public class WeaponConfirmationStatContainer : WeaponUpgradableCurrencyStatContainer
{
    [Stored] public ModifierRowItem? levelRowItem;

    public override void Initialize(IUpgradeableCurrency data, IResolver resolver)
    {
        // Initialized before the base, so that the tag already has its data when the base sets up
        // the container.
        skillTagView?.Initialize(data, resolver);
        base.Initialize(data, resolver);
    }

    public override void Refresh()
    {
        base.Refresh();
        LevelRow.Show(levelRowItem, _data, _contentAssetDatabase);
    }

    protected override void CreateModifierRows()
    {
        LevelRow.Show(levelRowItem, _data, _contentAssetDatabase);
        base.CreateModifierRows();
    }

    protected override void OnUpgradeEffectTick(float share, int previousOffset, int nextOffset, bool isCurrentValue)
    {
        // Only the offset of the next value is passed on; the share that drives the power row
        // plays no part in the level.
        LevelRow.Roll(levelRowItem, _data, nextOffset);
        base.OnUpgradeEffectTick(share, previousOffset, nextOffset, isCurrentValue);
    }

    /// <summary>
    /// With a skill tag its effect takes the place of the base routine; the base one runs only when
    /// there is no tag to play.
    /// </summary>
    protected override IEnumerator PostUpgradeEffectIE() => skillTagView?.PlayUpgradeEffect() ?? base.PostUpgradeEffectIE();
}
