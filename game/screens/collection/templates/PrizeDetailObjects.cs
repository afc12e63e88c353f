namespace Vessick.DependencyInjection;

/// <summary>Builds the dialog that explains a card: its picture in the light of its rarity, and below that as much as there is to say.</summary>
internal static class PrizeDetailObjects
{
    private const float Width = 1000;
    private const float Inner = 920;

    public static void AddTo(SceneObject dialogs)
    {
        var dialog = dialogs.AddDialog<RewardDetailPanel>(width: Width);
        var (panel, body) = dialog;
        // It never waits for the list of rewards or the details from which it is opened.
        panel.displayPriority = DisplayPriority.IgnorePriority;
        body.StackParts(top: 76, bottom: 56);
        panel.rareModal = AddModal(body, dialog.Title.label, Palette.Blue);
        panel.epicModal = AddModal(body, dialog.Title.label, Palette.Violet);
        panel.legendaryModal = AddModal(body, dialog.Title.label, Palette.Legendary);
    }

    private static RewardDetailContainer AddModal(SceneObject body, Label title, Hue hue)
    {
        var column = body.AddColumn(20);
        column.StretchesAcross = false;
        var parts = column.Object;
        parts.Active = false;
        var modal = parts.Add<RewardDetailContainer>();
        modal.titleText = title;
        AddPictures(parts, modal, hue);
        modal.descriptionText = parts.AddText(TextLook.Running.At(32)).Sized(Inner, 84);
        modal.characterStatContainer = AddPart(parts, "Character").AddFacts(Inner);
        modal.itemStatContainer = AddPart(parts, "Item").AddFacts(Inner);

        var weapon = parts.AddArea("Weapon").Get<Box>()!.Sized(Inner, 224).Object;
        modal.weaponStatContainer = weapon.AddWeaponFacts(Inner - 220).Place(220, 0, Inner - 220, 224);
        modal.weaponIcon = AddCardIcon(weapon).Place(4, 4, 196, 216);
        modal.skillTagView = parts.AddAbilities((Inner - 16) / 2);
        modal.primaryButton = parts.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 54).Sized(440, 124);
        return modal;
    }

    private static SceneObject AddPart(SceneObject parts, string name)
    {
        var part = parts.AddColumn();
        part.StretchesAcross = false;
        part.Object.Name = name;
        return part.Object;
    }

    private static void AddPictures(SceneObject parts, RewardDetailContainer modal, Hue hue)
    {
        var window = parts.AddShowcase(hue).Sized(Inner, 540);
        var glass = window.picture.Object.Parent!;
        modal.characterImage = window.picture.Fill(24, 24, 24, 24);
        modal.itemImage = AddPicture(glass);
        modal.weaponImageContainer = glass.AddArea("Weapon");
        modal.weaponImage = AddPicture(modal.weaponImageContainer);
        modal.rarityLoc = window.Object.AddPicture("pill").Place(22, 22, 240, 58).Object.AddText(TextLook.Strong.At(28), "").Fill(20, 0, 20, 0).Get<Localize>();

        static Image AddPicture(SceneObject place)
        {
            var picture = place.AddPicture().Fill(48, 48, 48, 48);
            picture.KeepAspect = true;
            return picture;
        }
    }

    private static CardIcon AddCardIcon(SceneObject parent)
    {
        var window = parent.AddWindow();
        var (place, glass) = (window.Object, window.picture.Object.Parent!);
        place.Name = "Partner";
        var icon = place.Add<CardIcon>();
        icon.baseButton = place.MakePressable();
        icon.cardBackground = glass.AddColor(Color.White);
        icon.cardBackground.Object.SiblingIndex = 0;
        icon.characterIcon = window.picture;
        icon.weaponIcon = glass.AddPicture().Fill(10, 10, 10, 10);
        icon.characterIcon.KeepAspect = icon.weaponIcon.KeepAspect = true;
        place.AddPicture("icon-swap").PlaceAt(1, 0, -22, 22, 64, 64);
        return icon;
    }
}
