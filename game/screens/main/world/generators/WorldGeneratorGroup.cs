using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>All rooms of the episode, on both sides of the lift.</summary>
public class WorldGeneratorGroup : IdleGameGeneratorGroup<IGeneratorEntity, WorldGeneratorView>
{
    /// <summary>The tower grows with the rooms.</summary>
    [Stored] public TowerFrame? frame;

    public bool TryGetGeneratorPosition(string generatorUpgradeableCurrencyId, out Vector2 position)
    {
        var view = Array.Find(
            entityViews, view => view.Entity?.generatorData.associatedUpgradeableCurrencyIds is [var card, ..] && card == generatorUpgradeableCurrencyId);
        position = view?.Object.Position ?? Vector2.Zero;
        return view is not null;
    }

    public bool TryGetWorkerPosition(string upgradeableCurrencyId, out Vector2 position)
    {
        foreach (var view in entityViews)
            if (view.TryGetWorkerPosition(upgradeableCurrencyId, out position))
                return true;
        position = Vector2.Zero;
        return false;
    }

    /// <summary>On the floor of a hand's room, each at its own wall; none if the room is not in this tower.</summary>
    public Vector2? FindWaitingPlace(string handId)
    {
        foreach (var view in entityViews)
            if (Array.FindIndex(view.GetWorkerEntities(), hand => hand.instanceId == handId) is >= 0 and var number)
                return view.Object.Position + new Vector2(number == 0 ? -150 : 150, 14) / WorldSprite.PixelsPerUnit;
        return null;
    }

    public override IEnumerator CreateEntityViews(IGeneratorEntity[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(entities, onProgress);
        ShowNextRoom();
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _actionService?.Subscribe<BuyGeneratorStateAction>(OnBuyGenerator, 0);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<BuyGeneratorStateAction>(OnBuyGenerator);
        base.Deinitialise();
    }

    protected override void SetUpGeneratorPlacement<T>(T[] views)
    {
        base.SetUpGeneratorPlacement(views);
        frame?.Fit(views.Length);
    }

    private void OnBuyGenerator(BuyGeneratorStateAction action) => ShowNextRoom();

    /// <summary>Where the first light is on, the Gloam next door shows itself; before that there are only eyes.</summary>
    private void ShowNextRoom()
    {
        var rooms = Array.ConvertAll(entityViews, static view => view.Entity!);
        var hasLight = Array.Exists(rooms, static room => room.IsBought());
        rooms.TryGetCheapestUnpurchasedGenerator(out var next);
        foreach (var view in entityViews)
            view.ShowGloamlings(hasLight && view.Entity == next);
    }
}
