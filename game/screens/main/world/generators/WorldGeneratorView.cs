/*
 * Binds one generator entity to its purchase and collection UI, its simulator and its sign, and
 * keeps them up to date. InitializeEntities connects the entity and the listeners, and
 * InitializeView then loads the picture, the content and the theme; CleanupView and
 * CleanupEntities undo these two. Update does nothing until _viewInitialised is set. Button
 * redraws are requested through a flag and carried out in Update, while UpdateView redraws at once
 * and also refreshes the room's notification.
 */
using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>A room of the tower: its picture, its buttons and its effects, bound to the generator that it stands for.</summary>
public partial class WorldGeneratorView : IdleGameGeneratorView<IGeneratorEntity>
{
    private const float SecondsUntilReminder = 2;

    [Stored] public WorldGeneratorPurchaseUI purchaseUI = null!;
    [Stored] public WorldGeneratorCollectionUI collectionUI = null!;
    [Stored] public GeneratorMilestoneEffect generatorMilestoneEffect = null!;
    [Stored] public UpgradeableCurrencyUpgradeEffect upgradeableCurrencyUpgradeEffect = null!;
    [Stored] public RoomSign? sign;
    /// <summary>
    /// Owned by this view: RemoveBaseSimulation destroys its object and clears the field. It is
    /// null between unloading and the next load, and stays null if no prefab was found.
    /// </summary>
    [Stored] public GeneratorSimulator? generatorSimulator;
    [Stored] public GeneratorAlignment generatorAlignment;

    /// <summary>What the room's picture is put into.</summary>
    [Stored] public SceneObject generatorSimulatorAnchor = null!;

    private ITagService _tagService = null!;
    private IDoinkerService? _doinkerService;
    private IStartup? _startup;
    private IUserSavedData _userSavedData = null!;
    private IContentAssetDatabaseProvider? _databaseProvider;
    private IContent? _content;
    /// <summary>
    /// True from the end of InitializeView until CleanupView.
    /// </summary>
    private bool _viewInitialised;
    /// <summary>
    /// Ids of the cards that automation requires, taken from the balance data in InitializeView, so
    /// that UpdateCurrencyChanged can search them without converting the list each time.
    /// </summary>
    private string[] _automateRequirementIds = [];
    private bool _updateButtons;

    public GeneratorAlignment GeneratorAlignment => generatorAlignment;

    /// <summary>The content that the room belongs to.</summary>
    public IContent? Content => _content;

    /// <summary>Where one of the room's hands is seen.</summary>
    public bool TryGetWorkerPosition(string upgradeableCurrencyId, out Vector2 position)
    {
        // Set first because the lookup below may be skipped; a false result without a simulator
        // therefore leaves the position at zero.
        position = Vector2.Zero;
        return generatorSimulator.IsAlive() && generatorSimulator.Get<WorkerAreaGroup>()?.TryGetCharacterPosition(upgradeableCurrencyId, out position) == true;
    }

    protected override void OnInject(IResolver resolver)
    {
        // The fields are filled before the base receives the resolver, so anything it starts from
        // there already finds them.
        _tagService = resolver.Resolve<ITagService>();
        _doinkerService = resolver.Resolve<IDoinkerService>();
        _startup = resolver.Resolve<IStartup>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        base.OnInject(resolver);
    }

    protected override void Deinitialise()
    {
        // The notification has to be withdrawn while the service is still held, since the field is
        // cleared a few steps below.
        if (_doinkerService is not null)
            _doinkerService.RemoveNotification(Object);
        _databaseProvider = null;
        _startup = null;
        _doinkerService = null;
        // Does nothing if CleanupView has already unloaded the simulator.
        UnloadSimulation();
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // The base takes the first half of the progress range: its 0.8 is reported as 0.4, and the
        // final call reports 1.
        yield return base.InitializeEntities(progress => onProgress?.Invoke(progress * 0.5f));
        if (_actionService is not null)
            Listen(_actionService);
        // The panner is shared by the rooms, so a touch reaches this handler wherever it falls,
        // and AnswerClick has to check the place itself. CleanupEntities removes the handler.
        CameraManager.Instance?.Panner?.OnTouch += AnswerClick;
        if (_entity is not null)
        {
            purchaseUI.Initialize(_entity);
            collectionUI.Initialize(_entity, _resolver!);
        }
        onProgress?.Invoke(1);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield return base.InitializeView(progress => onProgress?.Invoke(progress * 0.5f));
        _automateRequirementIds = Array.ConvertAll(
            _entity?.generatorBalanceData.upgradeableCurrencyAutomationRequirements ?? [], static requirement => requirement.upgradeableCurrencyId);
        // Destroys a simulator that the field already holds, without calling its Cleanup. The
        // unloading inside LoadSimulation then finds nothing left to do.
        RemoveBaseSimulation();
        yield return LoadSimulation();
        SetupContent();
        ShowTheme();
        // Set only after the picture, content and theme are in place, so Update cannot touch the
        // UI halfway through. A redraw requested earlier stays pending in _updateButtons and is
        // done in the first Update after this.
        _viewInitialised = true;
        onProgress?.Invoke(1);
    }

    protected override void CleanupView()
    {
        generatorMilestoneEffect.CleanUpGeneratorUnitHitEffects();
        UnloadSimulation();
        _automateRequirementIds = [];
        _viewInitialised = false;
    }

    protected override void CleanupEntities()
    {
        purchaseUI.Cleanup();
        collectionUI.Cleanup();
        // Has to name the same method as the subscription in InitializeEntities; otherwise touches
        // would keep reaching a room that has been cleaned up.
        CameraManager.Instance?.Panner?.OnTouch -= AnswerClick;
        if (_actionService is not null)
            StopListening(_actionService);
        base.CleanupEntities();
    }

    protected override void Update()
    {
        if (!_viewInitialised)
            return;
        // Runs every frame, unlike the buttons, which wait for a request.
        collectionUI.UpdateCollectionUI();
        if (!_updateButtons)
            return;
        // Cleared before the redraw, so that a request raised during it survives for the next
        // frame.
        _updateButtons = false;
        UpdateButtonsOnce();
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        purchaseUI.UpdateUnitText();
        // Redraws immediately and leaves the flag alone, so a request that is already pending
        // still causes one more redraw in Update.
        UpdateButtonsOnce();
        UpdateDoinkerNotification();
    }

    /// <summary>However often it is asked for, the buttons are redrawn once, in the next frame.</summary>
    protected override void UpdateButtons() => _updateButtons = true;

    protected override void UpdateRequirements() { }

    protected override void UpdatePayouts(string payout)
    {
        if (_entity is null)
            Log.Error($"Entity not set on {Object.Name}");
        else
            collectionUI.UpdatePayoutsBasedOnGeneratorType(_entity.generatorStateType, payout);
    }

    /// <summary>Only some currencies change what the room offers now.</summary>
    protected override void UpdateCurrencyChanged(string currencyId)
    {
        if (_entity is null)
            return;
        var balance = _entity.generatorBalanceData;
        // Each state lists the currencies its buttons depend on. A change of automateCurrencyId,
        // for example, asks for a redraw in "Produce" but is ignored in "AutoCollect", where the
        // room is already automated. A state not named here ignores every currency.
        var matters = _entity.generatorStateType switch
        {
            "WaitToBuy" => currencyId == balance.buyCurrencyId || Array.IndexOf(_buyRequirementIds, currencyId) >= 0,
            "Produce" or "WaitToCollect" => currencyId == balance.generatorUnitCurrencyId || currencyId == balance.automateCurrencyId
                || Array.IndexOf(_automateRequirementIds, currencyId) >= 0,
            "AutoCollect" => currencyId == balance.generatorUnitCurrencyId,
            _ => false,
        };
        if (matters)
            UpdateButtons();
    }

    /// <summary>A click beside the room's buttons shows what the room waits for: its dial, or its price.</summary>
    private void AnswerClick(Vector2 point)
    {
        // The point arrives in world coordinates and is converted to the room's own before the
        // test against its box. The object must carry a Box, because the result of Get is used
        // without a null check.
        if (_entity is null || !Object.ActiveInHierarchy || !Object.Get<Box>()!.LocalRect.Contains(Object.WorldToLocal(point)))
            return;
        AudioManager.PlayOneShot("UI_Toggle");
        if (_entity.IsBought())
            collectionUI.PopDial();
        else
            purchaseUI.PopPrice();
    }

    private void UpdateButtonsOnce()
    {
        purchaseUI.UpdateButtonsOnce();
        collectionUI.UpdateButtonsOnce();
    }

    /// <summary>Marks the room for the arrows at the edges of the view while the player can do something in it.</summary>
    private void UpdateDoinkerNotification()
    {
        if (_doinkerService is null)
            return;
        // A missing entity counts as nothing to do. A room waiting to be collected always
        // qualifies, an unbought one only if it can be bought, and the remaining states only if
        // automation is both possible and offered by the collection UI.
        var hasSomething = _entity?.generatorStateType switch
        {
            null => false,
            "WaitToCollect" => true,
            "WaitToBuy" => _entity.CanBuy(),
            _ => _entity.CanAutomate() && collectionUI.IsAutomateAvailable(),
        };
        // Runs on each UpdateView, whether or not the answer has changed since the last one.
        if (hasSomething)
            _doinkerService.AddNotification(Object);
        else
            _doinkerService.RemoveNotification(Object);
    }

    private void SetupContent()
    {
        // The id comes from the user's saved data, not from the generator, so the result is the
        // content being played at the time of InitializeView.
        _content = _entityResolver?.Resolve<IContent>(_userSavedData.contentInstanceId);
        if (_content is null)
            Log.Error($"Could not resolve content for generator: {_entity?.generatorData.id}.");
    }

    /// <summary>What the theme says of the room: its name, and the look of its money.</summary>
    private void ShowTheme()
    {
        // Needs both the entity and the content database; without either, the sign and the
        // currency pictures stay as they were.
        if (_entity is null || _databaseProvider?.CurrentContentAssetDatabase is not { } database)
            return;
        // Falls back to the generator's id when no localized name is available.
        sign?.Show(_themeLocalizationService?.GetNameFromEntityId(_entity.generatorData.id) ?? _entity.generatorData.id, ShownLevel);
        purchaseUI.ShowCurrencies(_entity, database);
        collectionUI.ShowCurrency(_entity, database);
    }
}
