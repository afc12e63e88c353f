namespace Vessick.Presentation;

/// <summary>
/// The characters and rooms that wait to be introduced; each is introduced once while the game runs. Who still waits when the tower is
/// left, or the game ends, is introduced after a later load.
/// </summary>
public class CharacterIntroController : PersistentSingleton<CharacterIntroController>, IInjectable
{
    private const double GlanceSeconds = 0.1;

    /// <summary>Between what the player was busy with and the introduction.</summary>
    private const double BreathSeconds = 0.6;

    [Stored] public string[] identifiersRequiringOffset = [];

    private IEntityResolver? _entityResolver;
    private ICurrencyService? _currencyService;
    private IStorySequenceService? _story;
    private Task _lastInLine = Task.CompletedTask;
    private int _dismissals;

    public Queue<IUpgradeableCurrency> IntroQueue { get; } = [];

    /// <summary>All that were queued and not dismissed.</summary>
    public Queue<IUpgradeableCurrency> ShownCharacters { get; private set; } = [];

    /// <summary>Whose introduction is to be shown next.</summary>
    public IUpgradeableCurrency? Currency { get; set; }

    /// <summary>Who was queued before the last load, has not been introduced, and is not queued again.</summary>
    public IUpgradeableCurrency[] PutOff =>
        [.. (SavedData?.stillToShowIds ?? []).Where(_entityResolver!.CanResolve<IUpgradeableCurrency>).Select(_entityResolver.Resolve<IUpgradeableCurrency>).Where(card => !ContainsCurrency(card))];

    /// <summary>The cards that it knows do not outlive the scene.</summary>
    protected override bool DontDestroy => false;

    public virtual void Inject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _story = (IStorySequenceService)resolver.Resolve<IPlotPointService>();
    }

    public void AddToQueue(IUpgradeableCurrency currency)
    {
        SavedData?.AddStillToShow(currency.instanceId);
        IntroQueue.Enqueue(currency);
        ShownCharacters.Enqueue(currency);
        Currency ??= currency;
    }

    public void AddToQueue(IEnumerable<IUpgradeableCurrency> currencies)
    {
        foreach (var currency in currencies)
            AddToQueue(currency);
    }

    /// <summary>
    /// Begins the introductions in the order in which they were asked for, and none while a new room or a collection has the player's eye.
    /// A flow cannot do this waiting: all others would wait with it.
    /// </summary>
    public void WhenThereIsTime(Action begin, Func<bool>? mustWait = null) => (_lastInLine = BeginAfter(_lastInLine, begin, mustWait)).Forget();

    public void DequeueCurrency() => IntroQueue.TryDequeue(out _);

    public bool HasCurrency(out IUpgradeableCurrency? currency) => IntroQueue.TryPeek(out currency);

    public bool ContainsCurrency(IUpgradeableCurrency currency) => IntroQueue.Contains(currency) || ShownCharacters.Contains(currency);

    public void NoteIntroduced(IUpgradeableCurrency currency) => SavedData?.RemoveStillToShow(currency.instanceId);

    /// <summary>Forgets who waits, not who was seen.</summary>
    public void ClearQueue() => IntroQueue.Clear();

    /// <summary>Cards go with their content while this object stays.</summary>
    public void DismissWaiting()
    {
        ShownCharacters = new(ShownCharacters.Except(IntroQueue));
        ClearQueue();
        Currency = null;
        _dismissals++;
    }

    public void UpdateQueuedCurrency()
    {
        DequeueCurrency();
        HasCurrency(out var next);
        Currency = next;
    }

    public bool RequiresOffset(string identifier) => Array.IndexOf(identifiersRequiringOffset, identifier) >= 0;

    public void AddCharacter(string characterId, double amount, string source, string subSource)
    {
        if (_entityResolver?.Resolve<IUpgradeableCurrency>(characterId) is { } character)
            _currencyService?.AddCurrencyAmount(character.instanceId, amount, source, subSource, "", "");
    }

    public IUpgradeableCurrency[] GetAllCharacters() =>
        Array.FindAll(GetAllCards(), static card => card.IsCharacter && !card.IsVehicleCurrency() && !card.IsDecorCurrency());

    public IUpgradeableCurrency[] GetAllGenerators() => Array.FindAll(GetAllCards(), static card => card.IsGenerator);

    protected override void Deinitialise()
    {
        _entityResolver = null;
        _currencyService = null;
        _story = null;
        base.Deinitialise();
    }

    /// <summary>None between two contents.</summary>
    private IPlotPointSequenceCollectionSavedData? SavedData => _story?.characterIntroductionCollectionData?.savedData;

    private IUpgradeableCurrency[] GetAllCards() => _entityResolver?.ResolveAll<IUpgradeableCurrency>() ?? [];

    private async Task BeginAfter(Task earlier, Action begin, Func<bool>? mustWait)
    {
        var dismissals = _dismissals;
        await earlier;
        // Who comes with a room arrives before its light does.
        await GameTime.Delay(GlanceSeconds);
        while (IsBusy())
        {
            while (IsBusy())
                await GameTime.Delay(GlanceSeconds);
            await GameTime.Delay(BreathSeconds);
        }
        if (dismissals == _dismissals)
            begin();

        bool IsBusy() => mustWait?.Invoke() == true || !ScreenTurns.Current.MayShow || !ScreenTurns.Current.HasCome(Turn.Tower)
            || GameHost.Current.Scenes.Find<HudPanel>()?.ShowsNavigationPanel() == true
            || GameHost.Current.Scenes.FindAll<GeneratorSimulator>().Exists(static room => room.isPurchase);
    }
}

public class ShowCharacterIntroAction : BaseAction
{
    public IUpgradeableCurrency? UpgradeableCurrency { get; set; }

    public void Initialise(IUpgradeableCurrency? upgradeableCurrency) => UpgradeableCurrency = upgradeableCurrency;

    public override void ResetAction() => UpgradeableCurrency = null;
}
