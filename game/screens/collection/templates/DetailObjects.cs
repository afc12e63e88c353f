using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the details of a Garvan: the character above, the weapon below, each with its own way up.</summary>
public static class DetailObjects
{
    private const float Width = 1040;
    private const float ListWidth = 624;

    public static void AddTo(SceneObject dialogs)
    {
        var dialog = dialogs.AddDialog<UpgradableCurrencyInfoPanel>("", width: Width, hasCross: true);
        var (panel, body) = dialog;
        panel.title = dialog.Title.label;
        // It never waits for the collection from which it is opened.
        panel.displayPriority = DisplayPriority.IgnorePriority;
        body.StackParts(top: 72, bottom: 52);
        var garvan = AddPart<UpgradableCurrencyStatView>(body, "Garvan", 424, UpgradeableCurrencyInfoViewType.Character);
        var card = garvan.Object.AddGarvanCard();
        garvan.currencyView = card;
        garvan.statContainer = garvan.statsContainer!.AddStats(ListWidth).Place(372, 186, ListWidth, 100);
        card.description = garvan.statsContainer!.AddText(TextLook.Running.At(34), align: TextAlign.Left).Place(384, 16, ListWidth - 24, 154);
        panel.garvanStatView = garvan;

        var heading = body.AddSection("").Sized(Width - 96, 60);
        panel.weaponHeaderContainer = heading.Object;
        panel.subTitle = heading.label;

        var weapon = AddPart<WeaponUpgradableCurrencyStatView>(body, "Weapon", 664, UpgradeableCurrencyInfoViewType.Weapon);
        weapon.currencyView = weapon.Object.AddWeaponCard();
        weapon.statContainer = weapon.statsContainer!.AddWeaponStats(ListWidth).Place(372, 0, ListWidth, 300);
        weapon.skillTagView = weapon.statsContainer!.AddAbilities(468).Place(44, 440, Width - 88, 340);
        panel.weaponStatView = weapon;
        panel.weaponStatsContainer = weapon.Object;
        Enlarge(garvan);
        Enlarge(weapon);
    }

    /// <summary>The frame is as high as what it shows: not everybody has a weapon.</summary>
    internal static void StackParts(this SceneObject body, float top, float bottom)
    {
        foreach (var piece in body.Children)
            piece.GetOrAdd<LayoutElement>().IsIgnored = true;
        var column = body.Add<ColumnLayout>();
        column.Spacing = 18;
        column.Padding = new SliceMargins(0, bottom, 0, top);
        column.Alignment = new Vector2(0.5f, 1);
        column.FitsChildren = true;
        body.Add<ContentFitter>();
    }

    private static T AddPart<T>(SceneObject body, string name, float height, UpgradeableCurrencyInfoViewType kind) where T : UpgradableCurrencyStatView, new()
    {
        var view = body.AddArea(name).Add<T>().Sized(Width, height);
        var part = view.Object;
        view.statsContainer = part.AddArea("Stats");
        view.infoView = part.AddNeeds(kind, 400, 300);
        view.maxLevelNote = part.AddRibbon("UIStatic/Common/MaxLevel", "ribbon-gold").Place(484, 310, 400, 96).Object;
        return view;
    }

    private static void Enlarge(UpgradableCurrencyStatView view)
    {
        var card = (CharacterUpgradeableCurrencyView)view.currencyView!.Place(44, 12, 300, 400);
        // The card has led here already; the button on it shows the whole figure.
        card.cardButton!.ControlInteractable = false;
        view.viewButton = view.Object.AddIconButton("icon-search").Place(29, 76, 64, 64).Widen(96);
    }

    /// <summary>What the next level costs in bars below each other, and beside them the button that asks for it.</summary>
    public static UpgradeInfoView AddNeeds(
        this SceneObject part, UpgradeableCurrencyInfoViewType kind = UpgradeableCurrencyInfoViewType.Undefined,
        float x = 0, float y = 0, float barWidth = 316, float buttonWidth = 264, float height = 112)
    {
        var place = part.AddArea("Needs");
        var view = place.Add<UpgradeInfoView>();
        view.viewType = kind;
        view.completeSprite = Kit.Picture("bar-fill-goal");
        view.inProgressSprite = Kit.Picture("bar-fill-units");
        view.requirementViews = [AddNeed(0), AddNeed(1)];
        var button = place.AddButton(ButtonKind.Buy, "UIStatic/Upgrade/Upper", textSize: height * 0.4f).Place(x + barWidth + 16, y, buttonWidth, height);
        view.upgradeButton = button;
        view.upgradeButtonLabel = button.label;
        view.upgradeButtonLabelLocalize = button.label!.Get<Localize>();
        view.upgradeButtonIdentifier = kind switch
        {
            UpgradeableCurrencyInfoViewType.Undefined => null,
            // There is one for each room.
            UpgradeableCurrencyInfoViewType.Generator => button.Identify(sharedId: "CollectionGeneratorUpgradeButton"),
            _ => button.Identify($"DetailsPanel{kind}UpgradeButton"),
        };
        view.upgradeButtonStateOverrider = button.Object.Add<ButtonStateOverrider>();
        view.upgradeButtonStateController = button.AddUpgradeStates();
        return view;

        UpgradeRequirementView AddNeed(int number)
        {
            var bar = place.AddBar(BarKind.Units).Place(x, y + height * (0.05f + 0.5f * number), barWidth, height * 0.4f);
            var icon = bar.Object.AddPicture().PlaceAt(0, 0.5f, 0, 0, height * 0.5f, height * 0.5f);
            return new UpgradeRequirementView(bar, icon);
        }
    }

    /// <summary>Blue while something is missing that Prisms can buy.</summary>
    public static UpgradeCurrencyButtonStateController AddUpgradeStates(this StyledButton button)
    {
        var states = button.Object.Add<UpgradeCurrencyButtonStateController>();
        states.button = button;
        states.buttonStates =
        [
            State(UpgradeCurrencyButtonState.Disable, "button-disabled"),
            State(UpgradeCurrencyButtonState.CanUpgrade, "button-buy"),
            State(UpgradeCurrencyButtonState.CanPurchaseUpgrade, "button-secondary"),
        ];
        return states;

        static ButtonState<UpgradeButtonStateSetting> State(UpgradeCurrencyButtonState state, string picture) =>
            new() { Settings = new UpgradeButtonStateSetting(state, Kit.SpritesOf(picture, pressed: picture == "button-disabled" ? picture : null)) };
    }
}
