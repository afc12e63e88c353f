using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>One value of something that can be upgraded, now and after the next upgrade.</summary>
public class ModifierRowItem : Component
{
    [Stored] public Label? previousModifierLabel;
    [Stored] public Label? nextModifierLabel;
    [Stored] public Image? modifierIconImage;

    /// <summary>What the value is about.</summary>
    [Stored] public Label? effectLabel;
    [Stored] public Image? upgradeIcon;
    [Stored] public SceneObject? maxLevelBadge;

    protected IContentAssetDatabase? _contentAssetDatabase;

    public bool ShowUpgradedValue { get; private set; }

    /// <summary>How a bonus is written. What it adds is rounded up.</summary>
    public static string Format(ModifierGroupOperation operation, double amount) =>
        GeneratorModifiersPanel.GetSymbol(operation) + (operation == ModifierGroupOperation.MULTIPLY ? FormatFactor(amount) : NumberFormatter.FormatDouble(amount));

    /// <summary>Factors are small: rounded up, 1.05 would promise the double, and cut off it would read as nothing.</summary>
    public static string FormatFactor(double factor) => factor < 1000 ? factor.ToString("0.##", CultureInfo.CurrentCulture) : NumberFormatter.FormatDouble(factor);

    public virtual void Configure(IContentAssetDatabase contentAssetDatabase, string iconId, string prevLevel, string nextLevel, bool showUpgrade)
    {
        _contentAssetDatabase = contentAssetDatabase;
        ShowUpgradedValue = showUpgrade;
        SetLevelTexts(prevLevel, nextLevel);
        SetModifierIcon(iconId);
        Show(nextModifierLabel?.Object, showUpgrade);
        Show(upgradeIcon?.Object, showUpgrade);
        Show(maxLevelBadge, !showUpgrade);
    }

    public void SetLevelTexts(string prevLevel, string nextLevel)
    {
        if (previousModifierLabel is not null)
            previousModifierLabel.Text = prevLevel;
        if (nextModifierLabel is not null)
            nextModifierLabel.Text = nextLevel;
    }

    protected virtual void SetModifierIcon(string iconId)
    {
        if (modifierIconImage is not null && _contentAssetDatabase!.TryGetModifierIconWithFallbacks(iconId, out var icon))
            modifierIconImage.Sprite = icon;
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part is not null)
            part.Active = isShown;
    }
}

/// <summary>A row that names the card that the value comes from.</summary>
public class UpgradableCurrencyModifierRowItem : ModifierRowItem
{
    [Stored] public Label? upgradableCurrencyLabel;
    [Stored] public Image? upgradableCurrencyImage;

    /// <summary>The room that the card helps.</summary>
    [Stored] public Image? generatorImage;

    public void Configure(
        IContentAssetDatabase contentAssetDatabase, string upgradableCurrencyId, string modifierId, string prevLevel, string nextLevel, string currencyName, bool showUpgrade)
    {
        Configure(contentAssetDatabase, modifierId, prevLevel, nextLevel, showUpgrade);
        if (upgradableCurrencyLabel is not null && currencyName.Length > 0)
            upgradableCurrencyLabel.Text = currencyName;
        if (upgradableCurrencyImage is null)
            return;
        if (contentAssetDatabase.TryGetCharacterHead(upgradableCurrencyId, out var icon) || contentAssetDatabase.TryGetGeneratorIcon(upgradableCurrencyId, out icon))
            upgradableCurrencyImage.Sprite = icon;
        else
            Log.Error($"Id; {upgradableCurrencyId} was not able to set the upgradable currency icon within the SetUpgradableCurrencyIcon method.");
    }

    public void SetGeneratorIcon(IUpgradeableCurrency upgradeableCurrency)
    {
        if (generatorImage is null || upgradeableCurrency.upgradeableCurrencyData.modifierDatas is not [var first, ..])
            return;
        if (_contentAssetDatabase?.TryGetGeneratorIcon(first.modifiableId, out var icon) == true)
            generatorImage.Sprite = icon;
        else if (!upgradeableCurrency.IsGlobalCurrency())
            return;
        generatorImage.Object.Active = true;
    }
}

/// <summary>The power that a fighter has now. It needs no picture and promises nothing.</summary>
public class BattlePowerRowItem : ModifierRowItem
{
    public override void Configure(IContentAssetDatabase contentAssetDatabase, string iconId, string prevLevel, string nextLevel, bool showUpgrade)
    {
        if (previousModifierLabel is not null)
            previousModifierLabel.Text = prevLevel;
    }
}

/// <summary>The power that a fighter has now and after the next upgrade, beside the picture that the row was made with.</summary>
public class BattlePowerModifierRowItem : ModifierRowItem
{
    protected override void SetModifierIcon(string iconId) { }
}
