using Vessick.Balancing;

namespace Vessick.Simulation;

/// <summary>The game's entity loader: also loads the store's card pools whenever their data arrives.</summary>
public class GameEntityLoaderService : EntityLoaderService
{
    private IEntityResolver _entityResolver = null!;

    /// <summary>Listens from here on: pools may arrive before the services are initialized.</summary>
    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService!.Subscribe<StaticDataAddedAction>(OnStaticDataAdded);
        _actionService.Subscribe<StaticDataRemovedAction>(OnStaticDataRemoved);
    }

    public override void Cleanup()
    {
        _entityResolver = null!;
        _actionService?.Unsubscribe<StaticDataAddedAction>(OnStaticDataAdded);
        _actionService?.Unsubscribe<StaticDataRemovedAction>(OnStaticDataRemoved);
        base.Cleanup();
    }

    private void OnStaticDataAdded(StaticDataAddedAction action) => this.LoadEntitiesOf<IUpgradeableCurrencyPool, IUpgradeableCurrencyPoolData>(action);

    private void OnStaticDataRemoved(StaticDataRemovedAction action) =>
        this.UnloadEntitiesOf<IUpgradeableCurrencyPool, IUpgradeableCurrencyPoolData>(action, _entityResolver);
}
