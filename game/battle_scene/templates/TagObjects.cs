namespace Vessick.DependencyInjection;

/// <summary>Builds a battle's tags in their three sizes, and the small card on which all of its screens show a fighter.</summary>
internal static class TagObjects
{
    /// <summary>As many as a battle may name: all of its screens have room for them.</summary>
    public const int MostTags = 3;

    private static readonly TextStyle Factor = TextLook.Name.At(28).In(Palette.Green.Light);

    /// <summary>Beside a fighter.</summary>
    public static TagFilterItem AddChip(SceneObject parent, float size)
    {
        var chip = AddItem(parent, 0, 0, size);
        chip.modifierText = chip.Object.AddText(Factor).PlaceAt(0.5f, 0, 0, 15, 96, 34);
        return chip;
    }

    /// <summary>With its name, on the preview.</summary>
    public static TagFilterItem AddPlate(SceneObject parent)
    {
        var plate = AddItem(parent, 10, 17, 46, Surface.Night).Sized(300, 88).Stretched();
        plate.nameText = plate.Object.AddText(TextLook.Strong.At(32), align: TextAlign.Left).Fill(62, 0, 86, 6);
        plate.modifierText = plate.Object.AddText(Factor, align: TextAlign.Right).PlaceAt(1, 0.5f, -47, 3, 76, 44);
        (plate.tooltipButton, plate.tooltip) = (MakeButton(plate.Object), plate.Object.AddTooltip(520));
        return plate;
    }

    /// <summary>Counts the team's carriers and narrows the list to them.</summary>
    public static TagFilterItem AddFilter(SceneObject parent)
    {
        var filter = AddItem(parent, 12, 10, 62, Surface.Inset).Sized(250, 84);
        filter.nameText = filter.Object.AddText(TextLook.Strong.At(26), align: TextAlign.Left).Place(82, 8, 158, 34);
        filter.quantityText = filter.Object.AddText(TextLook.Strong.At(27), align: TextAlign.Left).Place(82, 40, 76, 36);
        filter.modifierText = filter.Object.AddText(Factor.At(26), align: TextAlign.Right).Place(156, 40, 80, 36);
        filter.highlightBorderImage = filter.Object.AddPicture("card-selected").Fill(-8, -8, -8, -8);
        filter.highlightBorderImage.IsEnabled = false;
        filter.filterButton = MakeButton(filter.Object);
        return filter;
    }

    /// <summary>A button without a plate of its own.</summary>
    public static CardButton MakeButton(SceneObject place)
    {
        place.Add<Touchable>();
        var button = place.Add<CardButton>();
        place.Add<ButtonPressAudio>();
        return button;
    }

    /// <summary>A portrait in the colour of its rarity, over a foot of some height for what there is to say.</summary>
    public static (SceneObject Card, Image Background, Image Portrait) AddFighterCard(this SceneObject parent, float width, float height, float foot)
    {
        var card = parent.AddArea("Fighter").Get<Box>()!.PlaceAt(0.5f, 0.5f, 0, 0, width, height).Sized(width, height).Object;
        card.AddPicture("window", Palette.Ink).Fill();
        card.AddPicture("window", Palette.NightWell).Fill(5, 5, 5, 5);
        var window = card.AddWindow().Fill(5, 5, 5, foot);
        var glass = window.picture.Object.Parent!;
        var background = glass.AddColor(Palette.Common.Base);
        var rays = glass.AddPicture("rays", Palette.Ink.WithAlpha(0.2f)).Fill();
        (rays.KeepAspect, background.Object.SiblingIndex, rays.Object.SiblingIndex) = (false, 0, 1);
        // Its edges cut through shoulders and weapons: they lie beneath the frame.
        var side = MathF.Max(width, height - foot) - 8;
        window.picture.PlaceAt(0.5f, 0.5f, 0, 0, side, side).KeepAspect = true;
        return (card, background, window.picture);
    }

    private static TagFilterItem AddItem(SceneObject parent, float x, float y, float icon, Surface? surface = null)
    {
        var place = parent.AddArea("Tag").Get<Box>()!.PlaceAt(0.5f, 0.5f, 0, 0, icon, icon).Object;
        place.Active = false;
        if (surface is { } plate)
            place.AddSurface(plate).Fill();
        var item = place.Add<TagFilterItem>();
        item.offenseTagIconImage = place.AddArea("Offense").AddPicture().Place(x, y, icon, icon);
        item.defenseTagIconImage = place.AddArea("Defense").AddPicture().Place(x, y, icon, icon);
        return item;
    }
}
