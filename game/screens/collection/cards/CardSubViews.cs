using System.Globalization;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>A part of a card that shows one thing about its currency.</summary>
public abstract class UpgradableCurrencySubView : IdleGameSubView<IUpgradeableCurrency>
{
    /// <summary>A panel is seen before it is filled, and the card that it showed last may have gone with another tower.</summary>
    protected override void Enabled()
    {
        if (_data is { currencySavedData: null })
            Cleanup();
    }
}

/// <summary>What a card's mark says.</summary>
public enum BreadcrumbState
{
    New = 0,
    Upgrade = 1,
}

/// <summary>The mark on a card that has something to offer.</summary>
public class UpgradableCurrencyBreadcrumbView : UpgradableCurrencySubView
{
    private const string newAnimatorId = "isNew";
    private const string upgradeAnimatorId = "isUpgrade";

    [Stored] public StateAnimator? animator;

    private BreadcrumbState _state;

    public void SetState(BreadcrumbState state) => _state = state;

    public override void Cleanup()
    {
        _state = BreadcrumbState.New;
        base.Cleanup();
    }

    protected override void ResolveDependencies(IResolver resolver) { }

    protected override void SetVisualState()
    {
        if (_data is null || animator is null || !Object.Active)
            return;
        animator.SetBool(newAnimatorId, _state == BreadcrumbState.New);
        animator.SetBool(upgradeAnimatorId, _state == BreadcrumbState.Upgrade);
    }
}

/// <summary>The level on a card, on a badge that says whether it can rise now, later or never again.</summary>
public class UpgradableCurrencyLevelView : UpgradableCurrencySubView
{
    [Stored] public SceneObject? defaultState;
    [Stored] public SceneObject? upgradeState;
    [Stored] public SceneObject? maxState;
    [Stored] public Label? defaultLabel;
    [Stored] public Label? upgradeLabel;
    [Stored] public Label? maxLabel;

    /// <summary>On a prize: who has not joined yet will do so at level 1, not at 0.</summary>
    [Stored] public bool showsLevelToCome;

    public void UpdateVisualState() => SetVisualState();

    protected override void ResolveDependencies(IResolver resolver) { }

    protected override void SetVisualState()
    {
        if (_data is null)
            return;
        var isMax = _data.obtained && _data.isMaxLevel;
        var canUpgrade = _data.obtained && !isMax && _data.CanUpgrade();
        var level = (_data.obtained || showsLevelToCome ? _data.level + 1 : _data.level).ToString(CultureInfo.InvariantCulture);
        Show(defaultState, defaultLabel, !isMax && !canUpgrade);
        Show(upgradeState, upgradeLabel, canUpgrade);
        Show(maxState, maxLabel, isMax);

        void Show(SceneObject? badge, Label? label, bool isShown)
        {
            if (badge is not null)
                badge.Active = isShown;
            if (label is not null)
                label.Text = level;
        }
    }
}

/// <summary>Tells where a card that the player does not have can be found.</summary>
public class UpgradableCurrencyLockedView : UpgradableCurrencySubView
{
    [Stored] public Label? unlockText;

    private IContent? _content;
    private IDataResolver? _dataResolver;

    public override void Cleanup()
    {
        _content = null;
        _dataResolver = null;
        base.Cleanup();
    }

    /// <summary>The card that the episodes list.</summary>
    protected virtual string? GetCurrencyId() => _data.staticDataId;

    protected override void ResolveDependencies(IResolver resolver)
    {
        _content = resolver.Resolve<IContent>(resolver.Resolve<IUserSavedData>().contentInstanceId);
        _dataResolver = resolver.Resolve<IDataResolver>();
    }

    protected override void SetVisualState()
    {
        if (_data is null || _content is null || _dataResolver is null || unlockText is null)
            return;
        var stage = GetCurrencyUnlockStage();
        unlockText.Text = IsCurrencyUnlocked(stage)
            ? QvTranslation.Get("UIStatic/UpgradeableCurrency/Unobtained")
            : QvTranslation.Say("UIDynamic/LockedInfoView/Title", stage);
    }

    private bool IsCurrencyUnlocked(int unlockStage) => _content!.currentStageIndex + 1 >= unlockStage;

    /// <summary>The number of the first episode that brings the card; what no episode lists can be found from the start.</summary>
    private int GetCurrencyUnlockStage()
    {
        var id = GetCurrencyId();
        var stageIds = _content?.contentData?.stageIds ?? [];
        for (var i = 0; i < stageIds.Length; i++)
            if (_dataResolver!.Resolve<IStageData>(stageIds[i])?.availableCurrencyIds.Contains(id) == true)
                return i + 1;
        return 1;
    }
}

/// <summary>A weapon is found where its Garvan is.</summary>
public class WeaponUpgradableCurrencyLockedView : UpgradableCurrencyLockedView
{
    protected override string? GetCurrencyId() => (_data.upgradeableCurrencyData as IWeaponUpgradeableCurrencyData)?.garvanUpgradeableCurrencyId;
}

/// <summary>The banner across a card.</summary>
public class UpgradableCurrencyBannerView : Component
{
    [Stored] public Localize? label;

    public void Configure(string term)
    {
        if (label is not null)
            label.Term = term;
    }
}
