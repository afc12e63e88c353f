namespace Vessick.Presentation;

/// <summary>What kind of thing flies to the HUD as a reward.</summary>
public enum DooberType
{
    Game = 0,
    Hard = 1,
    Soft = 2,
    Generator = 3,
    Character = 4,
    Battle = 5,
    Weapon = 6,
    TimeSkip = 7,
}

/// <summary>Tells from a currency's id to which counter its icons fly.</summary>
public static class DooberTypeConverter
{
    public const DooberType DefaultDooberType = DooberType.Generator;

    /// <summary>The first one that is part of an id counts.</summary>
    private static readonly (string Key, DooberType Type)[] currencyIdSetContains =
    [
        ("currency_game", DooberType.Game),
        ("currency_soft", DooberType.Soft),
        ("currency_hard", DooberType.Hard),
        ("worker", DooberType.Character),
        ("global", DooberType.Character),
        ("associate", DooberType.Character),
        ("prize", DooberType.Character),
        ("currency_battle", DooberType.Battle),
        ("battle_weapon", DooberType.Weapon),
        ("currency_timeskip", DooberType.TimeSkip),
    ];

    public static DooberType CurrencyIdToDooberType(string currencyId)
    {
        ArgumentNullException.ThrowIfNull(currencyId);
        foreach (var (key, type) in currencyIdSetContains)
            if (currencyId.Contains(key, StringComparison.Ordinal))
                return type;
        return DefaultDooberType;
    }
}

/// <summary>One icon on its way to the HUD.</summary>
public class Doober : Component
{
    [Stored] public DooberType dooberType;
    [Stored] public Image? dooberImage;
    [Stored] public Label? amountText;

    public void SetSprite(Sprite? sprite)
    {
        if (dooberImage is not null)
            dooberImage.Sprite = sprite;
    }

    public void SetText(string text)
    {
        if (amountText is not null)
            amountText.Text = text;
    }
}
