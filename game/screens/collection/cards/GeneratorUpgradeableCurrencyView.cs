/*
 * Draws a room's card by adding room pictures, workers and a production view to the flow inherited
 * from UpgradableCurrencyView. The base Initialize wraps the entity through CreateViewCurrency,
 * hands the wrapper to the sub-views and sets the containers; UpdateSourceVisuals then looks up
 * sprites by the entity's id and finds the workers. Later changes arrive as actions and end in
 * RefreshSubViews, which skips a hidden card until Enabled calls it again. Both paths meet in
 * SetContainerVisibility, which reads _viewCurrency, so the card must be injected and initialised
 * before its pictures are filled in.
 */
namespace Vessick.Presentation;

/// <summary>The card of a room: the room with those who work in it, what it earns, and what makes it better.</summary>
public class GeneratorUpgradeableCurrencyView : UpgradableCurrencyView
{
    [Stored] public UpgradableCurrencyLockedView? lockedView;
    [Stored] public GeneratorProductionView? productionView;
    [Stored] public SceneObject? upgradeInfoContainer;
    [Stored] public SceneObject? lockedInfoContainer;
    [Stored] public SceneObject? maxLevelContainer;
    [Stored] public SceneObject? newContainer;
    [Stored] public Image? monsterImage;
    [Stored] public Image? monsterIconImage;
    [Stored] public Image? portraitImage;
    [Stored] public Image? generatorImage;

    // Two places for those who work in the room.
    [Stored] public SceneObject[] workerParentTransform = [];
    /// <summary>
    /// Matched to workerParentTransform by index. This array and workerTintables need an entry for
    /// each place that can be filled, while workerShadowImages may be shorter.
    /// </summary>
    [Stored] public Image[] workerImages = [];
    [Stored] public Image[] workerShadowImages = [];
    [Stored] public UpgradableCurrencyCardTintable[] workerTintables = [];

    private IModifierService? _modifierService;
    private ITagService? _tagService;

    public override bool UpdateSourceVisuals()
    {
        // Without an entity or a current picture database nothing is touched and the caller gets
        // false; UpgradableCurrencyPanel switches such a card off.
        if (_entity is null || _resolver?.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase is not { } pictures)
            return false;
        var id = _entity.instanceId;
        SetSprite(monsterImage, pictures.TryGetCharacterFull(id, out var monster), monster, id);
        // The pivot is that of the sprite just set, so this has to follow SetSprite, and it is
        // skipped when even the placeholder gave nothing.
        if (monsterImage?.Sprite is not null)
            monsterImage.AlignSpritePivot();
        SetSprite(monsterIconImage, pictures.TryGetGeneratorIcon(id, out var icon), icon, id);
        SetSprite(portraitImage, pictures.TryGetCharacterPortrait(id, out var portrait), portrait, id);
        SetSprite(generatorImage, pictures.TryGetGeneratorMapActive(id, out var map), map, id);
        UpdateWorkerSourceVisuals(pictures, _entity);
        return true;
    }

    public override void CleanupSourceVisuals()
    {
        foreach (var image in new[] { monsterImage, monsterIconImage, portraitImage, generatorImage })
            if (image is not null)
                image.Sprite = null;
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _modifierService = resolver.Resolve<IModifierService>();
        _tagService = resolver.Resolve<ITagService>();
        // The card tells what the room earns, which boosts change too.
        _actionService?.Unsubscribe<ModifierToggledAction>(OnModifierToggled);
        // Because the handler was just removed, a second injection still leaves one subscription
        // and one refresh per toggle.
        _actionService?.Subscribe<ModifierToggledAction>(OnModifierToggled, 500);
    }

    protected override void Deinitialise()
    {
        // With ?. a missing service would skip the removal silently, so the handler goes first,
        // before the base class is taken down.
        _actionService?.Unsubscribe<ModifierToggledAction>(OnModifierToggled);
        _modifierService = null;
        _tagService = null;
        base.Deinitialise();
    }

    /// <summary>The list is sorted: in the next episode another card may show this room, and needs the id of its button.</summary>
    protected override void CleanupView()
    {
        upgradeInfoView?.upgradeButtonIdentifier?.Cleanup();
        base.CleanupView();
    }

    /// <summary>
    /// GeneratorViewCurrency widens obtained: a card already seen, or one whose room is in a state
    /// other than "Null" or "WaitToBuy", counts as owned even if the currency itself says no.
    /// Containers and tints go by that answer, not by the entity's.
    /// </summary>
    protected override ViewCurrency CreateViewCurrency(IUpgradeableCurrency currency) => new GeneratorViewCurrency(currency, _resolver!);

    protected override void InitializeSubViews(ViewCurrency viewCurrency)
    {
        currencyLevelView?.Initialize(viewCurrency, _resolver!);
        upgradeInfoView?.Initialize(viewCurrency, _resolver!);
        lockedView?.Initialize(viewCurrency, _resolver!);
        productionView?.Initialize(viewCurrency, _resolver!);
    }

    /// <summary>
    /// OnContentCleared calls this after it has set _viewCurrency and _entity to null, so nothing
    /// here may rely on them.
    /// </summary>
    protected override void ResetSubViews()
    {
        currencyLevelView?.Cleanup();
        upgradeInfoView?.Cleanup();
        lockedView?.Cleanup();
        productionView?.Cleanup();
    }

    protected override void RefreshSubViews()
    {
        if (_viewCurrency is null || !Object.ActiveInHierarchy)
            return;
        currencyLevelView?.Refresh();
        upgradeInfoView?.Refresh();
        lockedView?.Refresh();
        productionView?.Refresh();
        SetContainerVisibility();
    }

    protected override void SetContainerVisibility()
    {
        // Unlike RefreshSubViews this does not ask whether the card can be seen, since Initialize
        // and UpdateWorkerSourceVisuals may call it on a card that is still hidden.
        if (_viewCurrency is not { } currency)
            return;
        var isObtained = currency.obtained;
        // An owned room below its maximum shows the upgrade part, an owned one at its maximum
        // shows the maximum part instead, and one not owned shows the locked part.
        Show(upgradeInfoContainer, isObtained && !currency.isMaxLevel);
        Show(lockedInfoContainer, !isObtained);
        Show(maxLevelContainer, currency.isMaxLevel);
        // Comparing with true also covers a missing progress service: null counts as not seen, so
        // the mark shows.
        Show(newContainer, isObtained && _currencyProgressService?.HasSeenCurrency(currency) != true);
        SetTint(isObtained ? Color.White : RoomPictures.LightOff);
        // Places that have not been given a worker yet are skipped. A worker is lit only when both
        // it and the room are owned; an owned worker in a room that is not owned stays in ink.
        foreach (var hand in workerTintables)
            if (hand.UpgradeableCurrency is { currencyData: not null } worker)
                hand.Tint(worker.obtained && isObtained ? Color.White : Palette.Ink);
        HideHideables(!isObtained);

        static void Show(SceneObject? part, bool isShown)
        {
            if (part is not null)
                part.Active = isShown;
        }
    }

    private void OnModifierToggled(ModifierToggledAction action) => RefreshSubViews();

    private void UpdateWorkerSourceVisuals(IContentAssetDatabase pictures, IUpgradeableCurrency card)
    {
        var workers = GetWorkers(card);
        // With two places and one worker, place 0 is switched on and filled, and place 1 is
        // switched off.
        for (var i = 0; i < workerParentTransform.Length; i++)
        {
            workerParentTransform[i].Active = i < workers.Count;
            if (i < workers.Count)
                UpdateWorkerSprites(pictures, i, workers[i]);
        }
        // The tints depend on the workers just handed to workerTintables, so they are set again
        // once the loop is done.
        SetContainerVisibility();
    }

    /// <summary>Those who work in the room, or would if it were in the tower.</summary>
    private List<IUpgradeableCurrency> GetWorkers(IUpgradeableCurrency card)
    {
        // A room that has a generator entity is asked which modifiers affect it; without one, the
        // workers are worked out from the card's data. Either list may hold other modifiers, so
        // the worker check, the type and the number of places narrow it afterwards.
        var modifiers = card.GetGenerator(_entityResolver!) is { } generator
            ? GetActiveGeneratorWorkerModifiers(generator)
            : GetInactiveGeneratorWorkerModifiers(card);
        return [.. modifiers.Where(modifier => modifier.IsModifierWorker(_tagService!)).OfType<IUpgradeableCurrency>().Take(workerParentTransform.Length)];
    }

    private IEnumerable<IModifier> GetActiveGeneratorWorkerModifiers(IGeneratorEntity generator) => _modifierService!.GetModifiersAffectingModifiable(generator);

    /// <summary>
    /// Compares first entries only: if the card's first modifier data targets R, the upgradeable
    /// modifiers whose own first entry targets R are returned, and the card itself may be among
    /// them. A card without entries gives an empty list.
    /// </summary>
    private IModifier[] GetInactiveGeneratorWorkerModifiers(IUpgradeableCurrency card) =>
        card.upgradeableCurrencyData.modifierDatas is not [var own, ..]
            ? []
            : Array.FindAll(_modifierService!.GetAllModifiersOfType<IUpgradeableCurrency>(), other =>
                other.upgradeableCurrencyData.modifierDatas is [var first, ..] && first.modifiableId == own.modifiableId);

    private void UpdateWorkerSprites(IContentAssetDatabase pictures, int place, IUpgradeableCurrency worker)
    {
        SetSprite(workerImages[place], pictures.TryGetCharacterFull(worker.instanceId, out var figure), figure, worker.instanceId);
        workerTintables[place].UpgradeableCurrency = worker;
        // The worker's own colour needs both worker and room to be owned. While _viewCurrency is
        // null the pattern fails and the shadow turns to ink.
        if (place < workerShadowImages.Length)
            workerShadowImages[place].Color = worker.obtained && _viewCurrency is { obtained: true } ? ShadowOf(pictures, worker) : Palette.Ink;
    }

    private static Color ShadowOf(IContentAssetDatabase pictures, IUpgradeableCurrency worker)
    {
        if (!pictures.TryGetCharacterData(worker.instanceId, out var look))
            Log.Warning($"CharacterAssetData not found for Worker Entity {worker.instanceId}, using placeholder instead.");
        // If the failed lookup left look null, the warning is followed by ink rather than by an
        // exception.
        return look?.ColorPalette.primaryColour ?? Palette.Ink;
    }
}
