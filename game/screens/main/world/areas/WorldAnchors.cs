using System.Numerics;

namespace Vessick.Presentation;

/// <summary>A place in the world for one character.</summary>
[Record]
public class UpgradeableCurrencyAnchor
{
    [Stored] private string _upgradeableCurrencyId = "";
    [Stored] private SceneObject? _anchor;
    [Stored] private int _spriteSortingOrder;

    public UpgradeableCurrencyAnchor() { }

    public UpgradeableCurrencyAnchor(string upgradeableCurrencyId, SceneObject anchor, int spriteSortingOrder)
    {
        _upgradeableCurrencyId = upgradeableCurrencyId;
        _anchor = anchor;
        _spriteSortingOrder = spriteSortingOrder;
    }

    public string UpgradeableCurrencyId => _upgradeableCurrencyId;
    public SceneObject Anchor => _anchor!;
    public int SpriteSortingOrder => _spriteSortingOrder;
}

/// <summary>The places of one area in one theme.</summary>
[Record]
public class ThemeAnchorCollection
{
    public ThemeAnchorCollection() { }

    public ThemeAnchorCollection(string themeId) => ThemeId = themeId;

    [field: Stored]
    public string ThemeId { get; set; } = "";

    [field: Stored]
    public List<UpgradeableCurrencyAnchor> Anchors { get; set; } = [];
}

public static class ThemeAnchorExtensions
{
    public static ThemeAnchorCollection? GetAnchorCollection(this List<ThemeAnchorCollection> collections, string themeId)
    {
        var found = collections.Find(collection => collection.ThemeId == themeId);
        if (found is null)
            Log.Warning($"ThemeAnchorCollection with themeId {themeId} was not found in the collection.");
        return found;
    }

    public static bool HasAnchorCollectionWithTheme(this List<ThemeAnchorCollection> collections, string themeId) =>
        collections.Exists(collection => collection.ThemeId == themeId);
}

/// <summary>Knows where characters stand, and plays their upgrades there.</summary>
public interface IWorldAnchorContainer
{
    UpgradeableCurrencyAnchor? GetUpgradeableCurrencyAnchor(string upgradeableCurrencyId);
    void PlayUpgradedEffect(string upgradeableCurrencyId, int level, IModifier modifier, Action? onComplete);
}

/// <summary>The places of one area of the world, with the effect that plays at them.</summary>
public abstract class WorldAnchorContainer : RegisteredHolmBehaviour, IWorldAnchorContainer, IInjectable
{
    /// <summary>Stands below a holder that moves to the character.</summary>
    [Stored] public UpgradeableCurrencyUpgradeEffect? upgradeableCurrencyUpgradeEffect;
    [Stored] public float minUpgradeEffectLocalPositionX = -2;
    [Stored] public float maxUpgradeEffectLocalPositionX = 2;

    protected IContentAssetDatabaseProvider? _databaseProvider;

    public virtual UpgradeableCurrencyAnchor? GetUpgradeableCurrencyAnchor(string upgradeableCurrencyId) => null;

    /// <summary>Nothing happens, and nobody is told, for a character without a place here.</summary>
    public virtual void PlayUpgradedEffect(string upgradeableCurrencyId, int level, IModifier modifier, Action? onComplete)
    {
        if (!TryGetCharacterPosition(upgradeableCurrencyId, out var position) || upgradeableCurrencyUpgradeEffect?.Object.Parent is not { } holder)
            return;
        holder.Position = position;
        var local = holder.LocalPosition;
        holder.LocalPosition = local with { X = PlaceEffect(local.X) };
        // The terrace is mirrored in every other episode, and what can be read there is mirrored again.
        if (holder.WorldScale.X < 0)
            holder.LocalScale *= new Vector2(-1, 1);
        upgradeableCurrencyUpgradeEffect.PlayEffect(level, modifier, onComplete);
    }

    public virtual void Inject(IResolver resolver) => _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();

    public bool TryGetCharacterPosition(string upgradeableCurrencyId, out Vector2 position)
    {
        var anchor = GetUpgradeableCurrencyAnchor(upgradeableCurrencyId);
        position = anchor?.Anchor.Position ?? Vector2.Zero;
        return anchor is not null;
    }

    protected override void Deinitialise()
    {
        _databaseProvider = null;
        base.Deinitialise();
    }

    /// <summary>Where the effect stands, for a character at this place.</summary>
    protected virtual float PlaceEffect(float characterX) => Math.Clamp(characterX, minUpgradeEffectLocalPositionX, maxUpgradeEffectLocalPositionX);

    protected UpgradeableCurrencyAnchor? FindThemed(List<ThemeAnchorCollection> collections, string upgradeableCurrencyId)
    {
        var themeId = _databaseProvider?.CurrentContentAssetDatabase?.ThemeId ?? "";
        if (collections.GetAnchorCollection(themeId) is not { } collection)
            return null;
        var anchor = collection.Anchors.Find(anchor => anchor.UpgradeableCurrencyId == upgradeableCurrencyId);
        if (anchor is null)
            Log.Warning($"Upgrade currency with themeId {themeId}, and entityId {upgradeableCurrencyId} does not exist in the collection themeUpgradeableCurrencyAnchors.");
        return anchor;
    }
}

/// <summary>The places of those who help every room.</summary>
public class GlobalAnchorContainer : WorldAnchorContainer
{
    [Stored] public List<ThemeAnchorCollection> themeUpgradeableCurrencyAnchors = [];

    public override UpgradeableCurrencyAnchor? GetUpgradeableCurrencyAnchor(string upgradeableCurrencyId) =>
        FindThemed(themeUpgradeableCurrencyAnchors, upgradeableCurrencyId);
}

/// <summary>The places of hands whose room is not bought yet.</summary>
public class InactiveWorkerAnchorContainer : WorldAnchorContainer
{
    [Stored] public List<ThemeAnchorCollection> themeUpgradeableCurrencyAnchors = [];

    private readonly Dictionary<SceneObject, Vector2> _withoutRoom = [];

    /// <summary>Rooms stand elsewhere in every episode, and the places of their hands go with them.</summary>
    public void MoveInto(WorldGeneratorGroup rooms)
    {
        foreach (var place in themeUpgradeableCurrencyAnchors.SelectMany(static theme => theme.Anchors))
        {
            _withoutRoom.TryAdd(place.Anchor, place.Anchor.Position);
            place.Anchor.Position = rooms.FindWaitingPlace(place.UpgradeableCurrencyId) ?? _withoutRoom[place.Anchor];
        }
    }

    public override UpgradeableCurrencyAnchor? GetUpgradeableCurrencyAnchor(string upgradeableCurrencyId) =>
        FindThemed(themeUpgradeableCurrencyAnchors, upgradeableCurrencyId);

    /// <summary>Beside the hand, in the other half of its room: above is the room's name, and below its price.</summary>
    protected override float PlaceEffect(float characterX)
    {
        var middle = MathF.CopySign(TowerPieces.RoomMiddle, characterX);
        return middle + (middle - characterX) * 0.42f;
    }
}

/// <summary>The places of what was won in live events; the same in every theme.</summary>
public class PrizeAreaAnchorContainer : WorldAnchorContainer
{
    [Stored] public List<UpgradeableCurrencyAnchor> upgradeableCurrencyAnchors = [];

    public List<UpgradeableCurrencyAnchor> UpgradeableCurrencyAnchors => upgradeableCurrencyAnchors;

    public override UpgradeableCurrencyAnchor? GetUpgradeableCurrencyAnchor(string upgradeableCurrencyId)
    {
        var anchor = upgradeableCurrencyAnchors.Find(anchor => anchor.UpgradeableCurrencyId == upgradeableCurrencyId);
        if (anchor is null)
            Log.Warning($"Upgrade currency with id {upgradeableCurrencyId} does not exist in the collection upgradeableCurrencyAnchors.");
        return anchor;
    }
}

/// <summary>The places for hands in a room; each is given out once, in order.</summary>
public class WorkerAnchorContainer : RegisteredHolmBehaviour, IWorldAnchorContainer
{
    [Stored] public SceneObject[] workerTransforms = [];
    [Stored] public UpgradeableCurrencyUpgradeEffect? upgradeableCurrencyUpgradeEffect;

    /// <summary>How far from the room's middle the effect may stand without leaving the room.</summary>
    [Stored] public float maxUpgradeEffectLocalPositionX = float.MaxValue;

    private int _transformIterator;
    private IModifierService? _modifierService;
    private IActionService? _actionService;
    private GeneratorAlignment _alignment;

    public bool AllTransformsUsed => _transformIterator >= workerTransforms.Length;

    public UpgradeableCurrencyAnchor? GetUpgradeableCurrencyAnchor(string upgradeableCurrencyId) =>
        AllTransformsUsed ? null : new UpgradeableCurrencyAnchor(upgradeableCurrencyId, workerTransforms[_transformIterator++], 0);

    public void ConfigureUpgradeEffect(IModifierService modifierService, IActionService actionService, GeneratorAlignment generatorAlignment) =>
        (_modifierService, _actionService, _alignment) = (modifierService, actionService, generatorAlignment);

    /// <summary>Puts the effect where the character stands. In a mirrored room it is mirrored again, so that it can be read.</summary>
    public void ConfigureUpgradeTransform(Vector2 characterPosition)
    {
        if (upgradeableCurrencyUpgradeEffect?.Object.Parent is not { } holder)
            return;
        holder.Position = characterPosition;
        var local = holder.LocalPosition;
        holder.LocalPosition = local with { X = Math.Clamp(local.X, -maxUpgradeEffectLocalPositionX, maxUpgradeEffectLocalPositionX) };
        var scale = holder.LocalScale;
        if (_alignment == GeneratorAlignment.Right != scale.X < 0)
            holder.LocalScale = scale with { X = -scale.X };
    }

    public void PlayUpgradedEffect(string upgradeableCurrencyId, int level, IModifier modifier, Action? onComplete) =>
        upgradeableCurrencyUpgradeEffect?.PlayEffect(level, modifier, onComplete);

    public void PlayUpgradedEffect(string upgradeableCurrencyId, int level)
    {
        if (_modifierService?.GetModifier<IModifier>(upgradeableCurrencyId) is { } modifier)
            PlayUpgradedEffect(upgradeableCurrencyId, level, modifier, () => CompleteUpgradeEffects(upgradeableCurrencyId));
    }

    protected override void Deinitialise()
    {
        _modifierService = null;
        _actionService = null;
        base.Deinitialise();
    }

    private void CompleteUpgradeEffects(string upgradeableCurrencyId) => _actionService?.TellUpgradeShown(upgradeableCurrencyId);
}

internal static class UpgradeShownExtension
{
    /// <summary>Lets whoever waits for a card's upgrade go on.</summary>
    public static void TellUpgradeShown(this IActionService actionService, string upgradeableCurrencyId)
    {
        var action = actionService.Get<UpgradeableCurrencyUpgradeEffectCompleteAction>();
        action.Initialize(upgradeableCurrencyId);
        actionService.Dispatch(action);
    }
}
