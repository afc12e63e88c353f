using Headless;
using Vessick.Presentation;

namespace Tests.Flows;

/// <summary>Plays by what is on the screen, without cheating: follows the hand, claims, buys and collects.</summary>
public sealed class Newcomer(Player player)
{
    /// <summary>Texts, ids and beginnings of ids; the first that can be pressed is.</summary>
    private static readonly string[] Wishes =
    [
        "NextFrame", "Got it", "All mine!", "Skip", "Tap", "Let’s go!", "PreviewFight", "ResultContinue", "ResultOnwards", "Not now", "Claim", "Collect", "AutomateConfirm", "UpgradeConfirm",
        "Upgrade", "Close", "Close_", "BossBattleButton", "GoalClaimButton_", "GeneratorAutomateButton_", "GeneratorCollectButton_", "GeneratorBuyButton_",
    ];

    private int _turn;
    private bool _opensCard;

    /// <summary>What can be pressed now.</summary>
    public List<SeenThing> Free() => [.. player.Look().Things.Where(static thing => thing is { IsControl: true, Hindrance: null })];

    /// <summary>The id of the button under the tutorial's hand.</summary>
    public string? Pointed() => player.Host.Run(() =>
        player.Host.Scenes.FindAll<ButtonPointer>().Find(static hand => hand.Object.ActiveInHierarchy)?.Object.FindAbove<ButtonIdentifier>()?.Id);

    /// <summary>What the newcomer would press next; none when there is only waiting to do.</summary>
    public SeenThing? Choose()
    {
        var free = Free();
        if (Pointed() is { } pointed && free.Find(thing => thing.Id == pointed) is { } shown)
            return shown;
        if (player.NextPick() is { } pick)
            return pick;
        if (VisitCards(free) is { } visit)
            return visit;
        // Money that is spent at once never buys a new room: every other while it is saved.
        var saves = _turn++ % 40 >= 20;
        return Wishes.SelectMany(wish => free.Where(thing => Fits(thing, wish)))
            .FirstOrDefault(thing => !(saves && thing.Text.StartsWith('+')) && (!thing.Id.StartsWith("GeneratorAutomate", StringComparison.Ordinal) || CanAutomate(thing)));

        static bool Fits(SeenThing thing, string wish) => thing.Text == wish || thing.Id == wish || (wish[^1] == '_' && thing.Id.StartsWith(wish, StringComparison.Ordinal));
    }

    /// <summary>Now and then the rooms, and one Garvan after the other, are looked at for upgrades.</summary>
    private SeenThing? VisitCards(List<SeenThing> free)
    {
        if (_opensCard && free.FindAll(static thing => thing.Id.StartsWith("CollectionCharacterItemButton_", StringComparison.Ordinal)) is [_, ..] cards)
        {
            _opensCard = false;
            return cards[_turn / 100 % cards.Count];
        }
        if (_turn % 50 != 49 || free.Find(thing => thing.Id == (_turn % 100 == 49 ? "Footer_Rooms" : "Footer_Garvans")) is not { } tab)
            return null;
        _opensCard = ++_turn % 100 == 0;
        return tab;
    }

    /// <summary>A player sees it by the button's colour.</summary>
    private bool CanAutomate(SeenThing button) => player.Host.Run(() => player.Host.Scenes.FindAll<WorldGeneratorCollectionUI>()
        .Exists(room => room.automateButtonIdentifier.Id == button.Id && room.automateButton.StateSprites == room.affordableAutomateButtonSprites));
}
