using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>The base of triggers for cards that the player receives for the first time.</summary>
public abstract class CardObtainedFlowTrigger : GameFlowTrigger<CurrencyObtainedAction>
{
    public sealed override bool ShouldTrigger(CurrencyObtainedAction action) =>
        action.obtained && action.currency is IUpgradeableCurrency card && ShouldTrigger(card);

    protected abstract bool ShouldTrigger(IUpgradeableCurrency card);

    /// <summary>The fighter that a weapon belongs to; none for any other card.</summary>
    protected static string? FighterIdOf(IUpgradeableCurrency card) =>
        (card.upgradeableCurrencyData as IWeaponUpgradeableCurrencyData)?.garvanUpgradeableCurrencyId;
}

/// <summary>A character, or one certain fighter; its weapon counts as well.</summary>
[Record]
public class NewCharacterObtainedUIFlowTrigger : CardObtainedFlowTrigger
{
    [Stored] private bool characterDependant;
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string characterId = "";

    /// <summary>Fires after the newcomer's introduction, and tells the flow who it is.</summary>
    [Stored] private bool followsIntroduction;

    protected override void OnAction(CurrencyObtainedAction action)
    {
        if (!followsIntroduction)
            base.OnAction(action);
        else if (ShouldTrigger(action) && action.currency is IUpgradeableCurrency card && CharacterIntroController.Instance.IntroQueue.Contains(card))
            CharacterIntroController.Instance.WhenThereIsTime(() => Fire(new EntityIdItemTriggerData(card.instanceId)));
    }

    protected override bool ShouldTrigger(IUpgradeableCurrency card) =>
        characterDependant ? CheckIfCurrencyIsCorrectCharacter(card) || CheckIfCurrencyIsCorrectCharacterWeapon(card) : card.IsCharacter;

    private bool CheckIfCurrencyIsCorrectCharacter(IUpgradeableCurrency card) => card.instanceId == characterId;

    private bool CheckIfCurrencyIsCorrectCharacterWeapon(IUpgradeableCurrency card) => FighterIdOf(card) == characterId;
}

/// <summary>Somebody new, who then waits to be introduced. Who brings a weapon along is introduced in its place.</summary>
[Record]
public class NewGarvanObtainedUIFlowTrigger : CardObtainedFlowTrigger
{
    /// <summary>On this stage nobody is introduced before that moment of the tutorial is over.</summary>
    [Stored, GuidReference(typeof(IStageData))] private string stageId = "";
    [Stored, GuidReference(typeof(MomentDataAsset))] private string afterFtueId = "";

    public override void Cleanup()
    {
        CharacterIntroController.Instance.DismissWaiting();
        base.Cleanup();
    }

    protected override void Listen()
    {
        base.Listen();
        ListenTo<AsyncLoadCompleteAction>(OnAsyncLoadComplete, Resolver.Resolve<IStartup>());
    }

    protected override void OnAction(CurrencyObtainedAction action)
    {
        if (ShouldTrigger(action))
            FireWhenThereIsTime();
    }

    protected override bool ShouldTrigger(IUpgradeableCurrency card)
    {
        var introductions = CharacterIntroController.Instance;
        if (introductions.ContainsCurrency(card) || card.IsGenerator || card.IsVehicleCurrency() || card.IsDecorCurrency())
            return false;
        var newcomer = card.IsCharacter ? card : FindFighter(FighterIdOf(card));
        // A weapon may be found before the one who can use it: nobody is welcomed who is not there.
        if (newcomer is not { obtained: true } || introductions.ContainsCurrency(newcomer))
            return false;
        introductions.AddToQueue(newcomer);
        return true;
    }

    private bool IsLessonDue => Content.IsOnStage(stageId) && !Resolver.Resolve<IFTUEProgressService>().CheckIfFTUEMomentCompleted(afterFtueId);

    private void FireWhenThereIsTime() =>
        CharacterIntroController.Instance.WhenThereIsTime(() => Fire(), mustWait: () => IsLessonDue || !ScreenTurns.Current.MayIntroduce);

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        foreach (var card in CharacterIntroController.Instance.PutOff)
            if (ShouldTrigger(card))
                FireWhenThereIsTime();
    }

    private IUpgradeableCurrency? FindFighter(string? id)
    {
        var entityResolver = Resolver.Resolve<IEntityResolver>();
        return id is not null && entityResolver.CanResolve<IUpgradeableCurrency>(id) ? entityResolver.Resolve<IUpgradeableCurrency>(id) : null;
    }
}

/// <summary>A card with a place of its own in the tower, which the flow can show.</summary>
public abstract class PlacedCardObtainedFlowTrigger : CardObtainedFlowTrigger
{
    protected override IItemTriggerData[] DataFor(CurrencyObtainedAction action) => [new EntityIdItemTriggerData(action.currency.instanceId)];
}

[Record]
public class NewVehicleObtainedUIFlowTrigger : PlacedCardObtainedFlowTrigger
{
    protected override bool ShouldTrigger(IUpgradeableCurrency card) => card.IsVehicleCurrency();
}

[Record]
public class NewDecorObtainedUIFlowTrigger : PlacedCardObtainedFlowTrigger
{
    protected override bool ShouldTrigger(IUpgradeableCurrency card) => card.IsDecorCurrency();
}

/// <summary>A room was bought whose kind the player has never had: it waits to be introduced. In live events every room is new once.</summary>
[Record]
public class NewMonsterStartedUIFlowTrigger : GameFlowTrigger<BuyGeneratorStateAction>
{
    /// <summary>What the player had when the content was loaded.</summary>
    private HashSet<IUpgradeableCurrency> _monstersAlreadySeen = [];

    public override bool ShouldTrigger(BuyGeneratorStateAction action)
    {
        var entityResolver = Resolver.Resolve<IEntityResolver>();
        if (action.generatorEntity.generatorData.associatedUpgradeableCurrencyIds is not [var id, ..] || !entityResolver.CanResolve<IUpgradeableCurrency>(id))
            return false;
        var card = entityResolver.Resolve<IUpgradeableCurrency>(id);
        var introductions = CharacterIntroController.Instance;
        if (!card.IsGenerator || introductions.ContainsCurrency(card) || (Content is not IEventContent && _monstersAlreadySeen.Contains(card)))
            return false;
        introductions.AddToQueue(card);
        return true;
    }

    public override void Cleanup()
    {
        _monstersAlreadySeen = [];
        CharacterIntroController.Instance.DismissWaiting();
        base.Cleanup();
    }

    protected override void OnAction(BuyGeneratorStateAction action)
    {
        if (ShouldTrigger(action))
            FireWhenThereIsTime();
    }

    protected override void Listen()
    {
        base.Listen();
        ListenTo<AsyncLoadCompleteAction>(OnAsyncLoadComplete, Resolver.Resolve<IStartup>());
        PrepareListOfSeenMonsters(Resolver);
    }

    private void FireWhenThereIsTime() => CharacterIntroController.Instance.WhenThereIsTime(() => Fire(), mustWait: () => !ScreenTurns.Current.MayIntroduce);

    /// <summary>A room of an episode that was left meanwhile is introduced when it is bought again.</summary>
    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        foreach (var card in CharacterIntroController.Instance.PutOff)
            if (Content?.currentStage.generatorEntities.Any(room => room.IsBought() && room.generatorData.associatedUpgradeableCurrencyIds.FirstOrDefault() == card.instanceId) == true)
            {
                CharacterIntroController.Instance.AddToQueue(card);
                FireWhenThereIsTime();
            }
    }

    private void PrepareListOfSeenMonsters(IResolver resolver) =>
        _monstersAlreadySeen = [.. resolver.ResolveAll<IUpgradeableCurrency>()
            .Where(static card => card is { IsGenerator: true, obtained: true }).Except(CharacterIntroController.Instance.PutOff)];
}
